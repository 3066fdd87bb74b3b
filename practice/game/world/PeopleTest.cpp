/*
 * Plays the client against the practice server and checks how people in the world behave: a person
 * who is visited by a click or by a tutorial, and pets that come and go with their owners. The
 * tests start in the town and mostly place the player through the server, then let frames pass
 * until units, panels or texts show the result. Nothing is there at once, so a unit has to be
 * waited for before its position is read. The last test checks little and takes pictures to look
 * at.
 */
#include "gamedata/rows/Npc_InfoTable.h"
#include "platform/base/Log.h"
#include "platform/models/ModelView.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Text.h"
#include "platform/window/Input.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "rules/quest/QuestEvents.h"
#include "ui/doors/Shop.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/people/PetBase.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Distance;
using platform::Vector3;

namespace {

struct PeopleTest : PlayTest {
    static constexpr uint32_t kMira = 1;

    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }

    // Null until the client has the unit and has finished setting it up, which is why the tests
    // wait for it before they use the pointer.
    static UnitBase* Person(uint32_t tid) {
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->InitDone() && unit->GetNpcData() && unit->GetNpcData()->TID == tid) return unit;
        return nullptr;
    }
    // Stands there as the server has it.
    void PutMe(Vector3 at) {
        Player& player = *practice.server->game.Players().at(0);
        practice::Travel(player, 101, at);
        ASSERT_TRUE(practice.Until(
            [&] {
                // The server needs an actor for the player, the client has to be in the game, and
                // its own unit has to be near the place. The order matters: MyUnit is asked only
                // once the first two hold.
                return practice::ActorOf(player) && ports::IsInGameActive() && Distance(MyUnit().Position(), at) < 3;
            },
            kFrame));
    }
    // Also of what gives way to the HUD for now.
    static std::string Words(const ui::Node& node) {
        // Depth first, with a space after each text, so words of neighbouring nodes don't run
        // together. The text of `node` itself is not included, only what is below it.
        std::string words;
        for (const ui::Node* child : node.Children()) {
            if (auto* text = dynamic_cast<const ui::Text*>(child)) words += text->Value() + " ";
            words += Words(*child);
        }
        return words;
    }
    void Click(Vector3 at) {
        ui::Screen& screen = *ui::Screen::Main();
        // From the world to pixels, by the camera of this moment; a click made while the camera
        // still moves would miss.
        const Vector3 seen = InGameCameraMgr::GetCurrentCamera()->ToScreen(at);
        platform::Input::Push({.kind = platform::InputEvent::Kind::PointerMove, .position = {seen.x, seen.y}});
        // A frame passes between the move and the press, so that the pointer has arrived before
        // anything is pressed.
        practice.world.Frame();
        // The pointer event takes pixels, the screen's own calls take its units, hence the
        // conversion.
        const ui::Vector2 point = screen.FromPixels({seen.x, seen.y});
        screen.PointerDown(0, point);
        screen.PointerUp(0, point);
    }

    Pictures pictures{practice.world};
};

}  // namespace

TEST_F(PeopleTest, MiraSpeaksToWhoComesNearAndIsVisitedFromAfar) {
    PutMe({1, 0, 0});
    ASSERT_TRUE(practice.Until([] { return Person(kMira); }, kFrame));
    EXPECT_TRUE(practice.Until(
        [] { return Words(*UIMgr::GetUIUnitNameListParent()).find("Mira") != std::string::npos; }, kFrame));
    // Either word will do, as what she says may hold only one of them.
    const auto isSpeaking = [] {
        const std::string words = Words(*UIMgr::GetUIUnitChatListParent());
        return words.find("kettle") != words.npos || words.find("curdles") != words.npos;
    };
    EXPECT_FALSE(isSpeaking());

    // Until the shop's window exists, a word in the log tells that it was asked for.
    static bool isAskedFor;
    // The listener captures nothing and so can reach only a static, which would keep its value if
    // the test ran again in the same process.
    isAskedFor = false;
    const auto before = platform::Log::SetListener([](platform::LogLevel, const char*, std::string_view text) {
        isAskedFor |= text.find("NpcShopPanelNew") != text.npos;
    });
    const Vector3 mira = Person(kMira)->Position();
    // Further than the 3.6 asked for below, so coming that near proves a walk.
    ASSERT_GT(Distance(MyUnit().Position(), mira), 5);
    // The end is computed once, when the lambda is made. The result is ignored because only the
    // passing of two seconds matters.
    practice.Until([end = platform::Clock::Time() + 2] { return platform::Clock::Time() > end; },
                   kFrame);  // the camera arrives
    Click(mira + Vector3{0, 1, 0});
    ASSERT_TRUE(practice.Until([&] { return Distance(MyUnit().Position(), mira) < 3.6f; }, kFrame)) << "she is visited";
    EXPECT_TRUE(practice.Until([] { return isAskedFor || UIMgr::isOpenPanel<NpcShopPanelNew>(); }, kFrame));
    // Put back before the remaining waits, so that the listener doesn't outlive its purpose and
    // later tests log as before.
    platform::Log::SetListener(before);
    EXPECT_TRUE(practice.Until(isSpeaking, kFrame)) << "and speaks";
    EXPECT_TRUE(practice.Until([&] { return !isSpeaking(); }, kFrame)) << "and is silent again";
}

TEST_F(PeopleTest, ATutorialSendsThePlayerToAPerson) {
    PutMe({1, 0, 0});
    ASSERT_TRUE(practice.Until([] { return Person(kMira) && ports::IsInGameActive(); }, kFrame));
    const Vector3 mira = Person(kMira)->Position();
    ASSERT_GT(Distance(MyUnit().Position(), mira), 5);
    // The event carries the person's TID and there is no click, so the walk comes from the
    // tutorial's event alone.
    EventListner::TriggerEvent(events::OnTutorialNPCTalkEvent, uint32_t(kMira));
    EXPECT_TRUE(practice.Until([&] { return Distance(MyUnit().Position(), mira) < 3.6f; }, kFrame));
}

TEST_F(PeopleTest, PetsFollowTheirOwnersAndGoWithThem) {
    // An owner counts only when the pet itself is there, not merely when the actor's data names
    // one.
    const auto owner = []() -> UnitBase* {
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->GetActorBaseInfo()->PetTid && unit->InitDone() && unit->GetPet()) return unit;
        return nullptr;
    };
    ASSERT_TRUE(practice.Until([&] { return owner(); }, kFrame));
    // Counts models in the scenes instead of asking units, so a pet left behind by an owner who is
    // gone would still be found.
    const auto pets = [] {
        int count = 0;
        for (const auto* view : platform::Scenes::FindComponents<platform::ModelView>())
            count += view->IsLive() && view->Model() && view->Model()->name.starts_with("Pet_");
        return count;
    };
    EXPECT_TRUE(practice.Until([&] { return pets() > 0; }, kFrame));
    GoBack();
    ASSERT_TRUE(practice.Until([] { return Reach("loginButton"); }, kFrame));
    // The login button is waited for first; before that the world may still be on its way out.
    EXPECT_EQ(pets(), 0);
}

TEST_F(PeopleTest, Pictures) {
    if (!Pictures::Folder()) GTEST_SKIP() << "for the eye alone";
    const auto picture = [&](const char* name, double seconds) {
        practice.Until([end = platform::Clock::Time() + seconds] { return platform::Clock::Time() > end; }, kFrame);
        pictures.Take(name);
    };
    PutMe({1, 0, 0});
    ASSERT_TRUE(practice.Until([] { return Person(kMira); }, kFrame));
    picture("people-1", 3);
    Click(Person(kMira)->Position() + Vector3{0, 1, 0});
    picture("people-2", 1);
    picture("people-3", 3);

    PutMe({80, 0, 20});
    uint64_t rat = 0;
    // Takes the id and not the pointer, since the unit may be gone some frames later. If several
    // monsters are within 25, the last in the list is taken.
    practice.Until([&] {
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->GetMonsterData() && unit->InitDone() && Distance(unit->Position(), MyUnit().Position()) < 25)
                rat = unit->GetSuid();
        return rat != 0;
    });
    MyUnit().SetTarget(rat);
    MyUnit().SetTarget(rat);
    practice.Until([&] { return MyUnit().GetUnitState() == eUnitState::Attack; }, kFrame);
    // Each picture waits 0.35 seconds first, so the four cover the first 1.4 seconds or so of the
    // fight.
    for (const char* name : {"fight-1", "fight-2", "fight-3", "fight-4"}) picture(name, 0.35);
}
