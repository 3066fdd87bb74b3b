/*
 * Plays the summon show from the player's side against the practice server: buying or using ten
 * companions, opening them by touch or all at once, summoning again, and leaving it by its button,
 * by travel or by a lost line. The shared fixture hands out diamonds and turns skipping off before
 * a test begins. Tests wait for a state of the show before they press what belongs to it, because
 * its panel and stage are reached only while it runs. Where a test ends the show,
 * ExpectWorldIsBack checks that the game has its screen and music again.
 */
#include "client/model/creatures/Creatures.h"
#include "client/model/social/Chat.h"
#include "features/shop/summon/GachaEventPanel.h"
#include "features/shop/summon/SingleReveal.h"
#include "features/shop/summon/SkipMode.h"
#include "features/shop/summon/SummonShow.h"
#include "features/shop/summon/SummonStage.h"
#include "platform/render/Views.h"
#include "platform/scene/Scene.h"
#include "platform/storage/StoredSettings.h"
#include "platform/window/Input.h"
#include "practice/Pictures.h"
#include "practice/game/items/BagPlay.h"
#include "practice/game/world/Travel.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Shop.h"

namespace {

constexpr uint32_t kDiamonds = 1, kTenCompanions = 232012, kPet = 5001;

struct SummonTest : BagPlay {
    void SetUp() override {
        BagPlay::SetUp();
        // One summon costs 270, so this pays for 37 of them. IsPaidOnceWhateverGoesWrong works out
        // what was spent from the same number, so the two have to change together.
        Give(kDiamonds, 10'000);
        // The setting is no member of the fixture, so a test that turned it on could otherwise
        // pass it on to the next.
        SummonSkip::Set(false);
    }
    Pictures pictures{practice.world};
    // Dereferences the panel unchecked, so it may be called only while the show has it open.
    // IsClosable and UntilStones ask Running() first for that reason.
    static GachaEventPanel& Panel() { return *UIMgr::GetPanel<GachaEventPanel>(); }
    static bool IsClosable() { return SummonShow::Running() && Panel().closeBtn.IsVisible(); }
    // The button that opens all stands for stones that lie ready. False means that they didn't
    // come in time.
    bool UntilStones() {
        return practice.Until([] { return SummonShow::Running() && Panel().openAllBtn.IsVisible(); }, kFrame);
    }
    // Where a place of the stage is seen.
    platform::Vector2 PointOf(int place) {
        const SummonStage& stage = *platform::Scenes::FindComponent<SummonStage>();
        // Aims 0.6 above the position of the place, not at the position itself.
        const platform::Vector3 seen =
            stage.Eye().ToScreen(stage.Place(place)->Position() + platform::Vector3{0, 0.6f, 0});
        // The camera answers in pixels, but the pointer calls take the units of the interface.
        return ui::Screen::Main()->FromPixels({seen.x, seen.y});
    }
    // Down and up follow with no time between them, so this is a tap and never counts as holding.
    void TouchPlace(int place) {
        const platform::Vector2 at = PointOf(place);
        ui::Screen::Main()->PointerDown(0, at);
        ui::Screen::Main()->PointerUp(0, at);
    }
    void ExpectWorldIsBack() {
        EXPECT_TRUE(practice.Until([] { return !SummonShow::Running() && ports::IsInGameActive(); }));
        // Asks for the scene first, so the stage is looked up only in a scene that exists.
        EXPECT_FALSE(platform::Scenes::Exists(SummonStage::kScene) && platform::Scenes::FindComponent<SummonStage>());
        EXPECT_FALSE(UIMgr::isOpenPanel<GachaEventPanel>());
        EXPECT_TRUE(SoundMgr::instance()->ContainsLayer(eSoundLayer::BGM));
    }
};

// The last one that the shop shows: ten companions, one of them of high grade.
TEST_F(SummonTest, TheyComeOutUnderThePlayersHandAndAgain) {
    const auto see = [&](const char* name, double after) {
        Wait(after);
        pictures.Take(name);
    };
    // Later counts are compared with this one, so it doesn't matter how many creatures the
    // character starts with.
    const size_t before = NetData::GetPetDatas().size();
    UIMgr::OpenPanel<UICashShopPanel>(0u, false);
    see("summon-shop", 1);
    Press("buyBtn");
    ASSERT_TRUE(practice.Until([] { return SummonShow::Running() != nullptr; }, kFrame));
    see("summon-film", 3.5);
    Press("skipBtn");
    ASSERT_TRUE(UntilStones());
    // The ten belong to the player before a single stone is opened; opening only shows them.
    EXPECT_EQ(NetData::GetPetDatas().size(), before + 10);
    for (const auto& line : NetData::GetChatInfos(false)) EXPECT_NE(line->Msg, "") << "a companion without a name";
    see("summon-stones", 0.5);

    // A tap is enough for an ordinary stone.
    TouchPlace(3);
    ASSERT_TRUE(practice.Until([] { return SummonShow::Running()->OpenCount() == 1; }, kFrame));
    see("summon-one", 1);

    // This place leads to the altar instead, where a tap opens nothing and the hand has to stay
    // down.
    TouchPlace(10);
    see("summon-altar", 1);
    ui::Screen& screen = *ui::Screen::Main();
    screen.PointerDown(0, screen.Size() / 2);
    Wait(1);
    screen.PointerUp(0, screen.Size() / 2);
    // Leaves time for a wrong opening to show itself before the count is checked.
    Wait(4);
    EXPECT_EQ(SummonShow::Running()->OpenCount(), 1u) << "somebody let go too early";
    // The hand stays down for 3.5 seconds in all: 2 inside see, which waits before it takes the
    // picture, and 1.5 after it.
    screen.PointerDown(0, screen.Size() / 2);
    see("summon-hold", 2);
    Wait(1.5);
    screen.PointerUp(0, screen.Size() / 2);
    see("summon-great", 2);
    see("summon-great-card", 2.5);
    ASSERT_TRUE(practice.Until([] { return SummonShow::Running()->OpenCount() == 2; }, kFrame));

    Press("openAllBtn");
    ASSERT_TRUE(practice.Until([] { return IsClosable(); }, kFrame));
    see("summon-cards", 0.5);

    // Read after the first purchase, so that the check below sees the price of the second one
    // alone.
    const uint64_t diamonds = Owned(kDiamonds);
    Press("retryBtn");
    see("summon-again", 0.5);
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([&] { return NetData::GetPetDatas().size() == before + 20; }, kFrame));
    EXPECT_EQ(Owned(kDiamonds), diamonds - 270);
    ASSERT_TRUE(UntilStones());
    Press("openAllBtn");
    ASSERT_TRUE(practice.Until([] { return IsClosable(); }, kFrame));
    Press("closeBtn");
    ExpectWorldIsBack();
    EXPECT_TRUE(UIMgr::isOpenPanel<UICashShopPanel>());
}

// What was paid for is offered, not paid for again.
TEST_F(SummonTest, WithFullPlacesWhatWasBoughtIsOffered) {
    // The loop below stops at 190 creatures. The first ten bought make it 200, and the next ten
    // find no place.
    constexpr size_t kMost = 200;
    SummonSkip::Set(true);
    while (Mine().state.listPetInfo.size() < kMost - 10) practice::GivePet(Me(), kPet);
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    UIMgr::OpenPanel<UICashShopPanel>(0u, false);
    // ASSERT_TRUE in a lambda leaves only the lambda: the failure is recorded, but the test itself
    // goes on.
    const auto seeAll = [this] {
        ASSERT_TRUE(UntilStones());
        Press("openAllBtn");
        ASSERT_TRUE(practice.Until([] { return IsClosable(); }, kFrame));
    };
    Press("buyBtn");
    seeAll();
    const uint64_t diamonds = Owned(kDiamonds);
    Press("retryBtn");
    Press("twoBtnYesComp");
    // The purchase is paid, but with no room its item stays in the bag unopened.
    ASSERT_TRUE(practice.Until([&] { return Owned(kTenCompanions) == 1; }, kFrame));
    EXPECT_EQ(Owned(kDiamonds), diamonds - 270);
    Wait(6);
    pictures.Take("summon-full");
    Press("retryBtn");
    Wait(2);
    UIMgr::OpenPanel<UICashShopPanel>(0u, false);  // its card uses it, too
    Wait(6);
    Press("buyBtn");
    Wait(2);
    // Neither the button for another try nor the card in the shop may pay again or use up the
    // item, so both numbers are as before.
    EXPECT_EQ(Owned(kDiamonds), diamonds - 270);
    EXPECT_EQ(Owned(kTenCompanions), 1u);
}

TEST_F(SummonTest, NothingElseIsUsedUpWhileStonesAreClosed) {
    SummonSkip::Set(true);
    // One is used here and one by the retry button, so one of the three must be left at the end.
    Give(kTenCompanions, 3);
    UILogic::OnTypeActionUse(kTenCompanions, 1, 0);
    ASSERT_TRUE(UntilStones());
    Press("openAllBtn");
    ASSERT_TRUE(practice.Until([] { return IsClosable(); }, kFrame));
    Press("retryBtn");
    ASSERT_TRUE(UntilStones());
    // Long enough for a further summon to start by itself, if anything would start one.
    Wait(6);
    EXPECT_FALSE(Panel().retryBtn.IsVisible());
    EXPECT_EQ(Owned(kTenCompanions), 1u);
}

// Shows of a single creature, which nothing starts yet.
TEST_F(SummonTest, ACreatureAloneComesOutUnderAHandThatStays) {
    Give(kTenCompanions, 1);
    UILogic::OnTypeActionUse(kTenCompanions, 1, 0);
    ASSERT_TRUE(UntilStones());
    // The summon above serves only to bring up the stage; the single show needs the view on its
    // altar.
    platform::Scenes::FindComponent<SummonStage>()->LookAtAltar();
    const SummonedCreature creature{.tid = kPet, .grade = 1};
    // Counts the callbacks of both shows, so it must read 1 after the first and 2 after the
    // second.
    int done = 0;
    auto& open = *platform::Scenes::FindComponent<GachaEventGradeOpen>();
    EXPECT_FALSE(open.IsActive());
    open.StartEvent(creature, [&done] { ++done; });
    Wait(1);
    pictures.Take("summon-alone");
    const auto hold = [&](double seconds) {
        ui::Screen& screen = *ui::Screen::Main();
        const platform::Vector2 middle = screen.Size() / 2;
        // Input takes pixels while PointerDown takes interface units, so the same point is passed
        // on in both forms.
        platform::Input::Push({.kind = platform::InputEvent::Kind::PointerMove, .position = screen.ToPixels(middle)});
        screen.PointerDown(0, middle);
        Wait(seconds);
        screen.PointerUp(0, middle);
        Wait(0.2);
    };
    // Two seconds are too short and 3.2 are enough, so the time needed lies between them.
    hold(2);
    EXPECT_EQ(done, 0);
    hold(3.2);
    EXPECT_EQ(done, 1);
    Wait();
    EXPECT_FALSE(open.IsActive());

    auto& end = *platform::Scenes::FindComponent<GachaEventGradeEnd>();
    end.StartEvent(creature, [&done] { ++done; });
    // This show needs no hand: it still runs after 10.5 seconds and has ended by itself a second
    // later.
    Wait(10.5);
    EXPECT_TRUE(end.IsActive());
    EXPECT_EQ(done, 1);
    Wait(1);
    EXPECT_FALSE(end.IsActive());
    EXPECT_EQ(done, 2);
}

// Whatever has been reached.
TEST_F(SummonTest, TravelEndsIt) {
    // Taken in turn by trip % 2, so each journey leads to another stage than the one before.
    constexpr uint32_t kStages[] = {102, 101};
    // Each entry lets the show get further before the journey: just begun, in its film, at the
    // stones, at the altar, and with everything open.
    const std::function<void()> reached[] = {[] {}, [this] { Wait(1); }, [this] { UntilStones(); },
                                             [this] {
                                                 UntilStones();
                                                 TouchPlace(10);
                                                 Wait(1);
                                             },
                                             [this] {
                                                 UntilStones();
                                                 Press("openAllBtn");
                                                 practice.Until([] { return IsClosable(); }, kFrame);
                                             }};
    int trip = 0;
    for (const auto& reach : reached) {
        SCOPED_TRACE(trip);
        Give(kTenCompanions, 1);
        UILogic::OnTypeActionUse(kTenCompanions, 1, 0);
        ASSERT_TRUE(practice.Until([] { return SummonShow::Running() != nullptr; }, kFrame));
        reach();
        // If the show had already ended by itself, the journey would prove nothing.
        ASSERT_TRUE(SummonShow::Running());
        practice::Travel(Me(), kStages[trip++ % 2], {});
        ExpectWorldIsBack();
    }
}

TEST_F(SummonTest, ALostLineEndsItsFilmToo) {
    Give(kTenCompanions, 1);
    UILogic::OnTypeActionUse(kTenCompanions, 1, 0);
    ASSERT_TRUE(practice.Until([] { return SummonShow::Running() != nullptr; }, kFrame));
    Wait(0.5);
    // The summon has had its answer by now, so it is the answer to the potion that gets cut.
    practice.server->game.faults.Misbehave("res_UseStackableItem", Fault::Cut);
    UILogic::OnTypeActionUse(kPotion, 1, 0);
    // Waits for the game to stop being active first. Waiting only for its return would succeed at
    // once, before the line is lost.
    ASSERT_TRUE(practice.Until([] { return !ports::IsInGameActive(); }, kFrame));
    ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
    ExpectWorldIsBack();
}

TEST_F(SummonTest, IsPaidOnceWhateverGoesWrong) {
    SummonSkip::Set(true);
    // Taken once before all faults, as are the diamonds, so the sum at the end covers every round
    // so far.
    const size_t pets = NetData::GetPetDatas().size();
    ForEachFault({"res_ShopBuy", "res_UseStackableItem"}, [&] {
        UIMgr::PanelsAllClose();
        UIMgr::OpenPanel<UICashShopPanel>(0u, false);
        Wait(6);  // between two summons
        Press("buyBtn");
        Wait(3);
        EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver() && Agree(); }, kFrame));
        Wait(3);
        // A fault may keep the show from starting, so its buttons are pressed only if it runs.
        if (SummonShow::Running()) {
            Press("openAllBtn");
            ASSERT_TRUE(practice.Until([] { return IsClosable(); }, kFrame));
            Press("closeBtn");
        }
        ExpectWorldIsBack();
        // What was paid for is there: as creatures, or as the item that brings them.
        const size_t summons = size_t(10'000 - Owned(kDiamonds)) / 270;
        // With 540 diamonds spent there were 2 summons, which must add up to 20: as 20 new
        // creatures, or as 10 and one item still in the bag.
        EXPECT_EQ(NetData::GetPetDatas().size() + 10 * Owned(kTenCompanions), pets + 10 * summons);
    });
}

TEST_F(SummonTest, ARareOneIsAMomentToAskForAReview) {
    for (const auto& quest : Mine().state.listQuestNormalInfo)
        if (quest->quest_tid == 1001) quest->quest_tid = 1006;
    // The quests were changed directly in the server's state, so the player logs in again for the
    // client to receive them.
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    const auto visit = [&](uint32_t best) {
        UIMgr::OpenPanel<UICashShopPanel>(0u, false);
        Wait();
        // Set while the shop is open, because closing it is the moment that the test looks at.
        SummonShow::bestPolymorph = best;
        Press("closeBtn");
        return platform::StoredSettings::GetInt("WasShowingReviewPopup");
    };
    // The stored flag would stay set, so the case that must not set it comes first.
    EXPECT_FALSE(visit(2));
    EXPECT_TRUE(visit(3));
}

}  // namespace
