#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "login/characters/UICharacterSelectPanel.h"
#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "platform/base/Log.h"
#include "platform/ui/Hand.h"
#include "practice/TestPractice.h"
#include "startup/core/GameCoreManager.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/panel/Walker.h"

namespace {

// Plays on the real screens, from the first one on: what can't be pressed by a hand can't be pressed here.
class LobbyTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToLobby([this] { walker.Step(); }));
    }

    // The topmost widget of that name that a hand can reach now.
    static ui::Node* Reach(std::string_view name, ui::Node& node = *ui::Screen::Main()) {
        if (!node.IsSwitchedOn()) return nullptr;
        const auto children = node.Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (ui::Node* found = Reach(name, **child)) return found;
        if (node.Name() != name || !ui::test::CoverOf(node).empty()) return nullptr;
        auto* button = dynamic_cast<ui::Button*>(&node);
        return !button || button->IsInteractable() ? &node : nullptr;
    }
    // The place of that character in the list; without a name the first free one.
    static ui::Node* Slot(std::string_view name) {
        UICharacterSelectPanel* panel = UIMgr::GetPanel<UICharacterSelectPanel>();
        ui::Node* slot = nullptr;
        if (panel)
            panel->slotGrid.ForEachShown([&](UICharacterListSlot& row) {
                const bool isFree = row.emptyText.IsVisible();
                if (!slot && ui::test::CoverOf(row.btn).empty() &&
                    (name.empty() ? isFree : !isFree && row.nickName.Value() == name))
                    slot = &row.btn;
            });
        return slot;
    }
    template <class Find>
    ui::Node& Await(std::string_view name, Find find) {
        ui::Node* found = nullptr;
        if (!practice.Until([&] { return (found = find()); }, kFrame))
            throw ui::test::Missed(std::string(name) + " can't be pressed");
        return *found;
    }

    void Press(std::string_view name) {
        ui::test::Press(Await(name, [&] { return Reach(name); }));
    }
    void Choose(std::string_view name = {}) {
        ui::test::Press(Await(name, [&] { return Slot(name); }));
        practice.world.Frame();
    }
    void Create(std::string_view name) {
        Press("decisionButton");
        ui::Node& field = Await("inputField", [] { return Reach("inputField"); });
        ui::test::Type(static_cast<ui::InputField&>(field), name);
        Press("okButton");
        EXPECT_TRUE(Arrives(name));
    }
    // Until the list shows that somebody is to be deleted, or that nobody is.
    void AwaitDeletion(bool isPending) {
        EXPECT_TRUE(practice.Until([=] { return bool(Reach("deleteTimeText")) == isPending; }, kFrame));
    }
    static bool IsInTown() { return platform::Scenes::Active()->Name() == "Brookvale"; }
    bool Arrives(std::string_view name) {
        return practice.Until(IsInTown, kFrame) && NetData::GetCharInfoNickName() == name;
    }

    // Once for each answer and each way in which it can go wrong.
    template <class Walk>
    void ForEachFault(std::initializer_list<const char*> answers, Walk walk) {
        platform::Log::SetLevel(platform::LogLevel::Off);
        for (const char* answer : answers)
            for (Fault fault :
                 {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
                const bool isRequested = answer[0] == '/' || std::string_view(answer).starts_with("res_");
                if (fault == Fault::Fail && !isRequested) continue;
                SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
                auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
                faults.Misbehave(answer, fault);
                walk();
                EXPECT_TRUE(faults.AreOver());
                faults.Clear();
            }
        platform::Log::SetLevel(platform::LogLevel::Info);
    }

    // Once a second, and before it whatever stands in the way: a message, or the title after a lost connection.
    template <class Goal>
    void PressUntil(const char* name, Goal isReached) {
        double next = 0;
        const auto press = [&] {
            if (isReached()) return true;
            if (platform::Clock::Time() < next) return false;
            next = platform::Clock::Time() + 1;
            for (const char* button : {"onBtnComp", "twoBtnYesComp", "ReLoginBtn", "screenTouchBtn", name})
                if (ui::Node* found = Reach(button)) return ui::test::Press(*found), false;
            return false;
        };
        if (!practice.Until(press, kFrame)) throw ui::test::Missed(std::string(name) + " doesn't lead on");
    }

    static constexpr double kFrame = 0.05;
    static constexpr uint64_t kAccount = 1001;  // the first that signs in
    TestPractice practice;
    Walker walker;
};

}  // namespace

TEST_F(LobbyTest, LeadsIntoTheWorldAndBackByItsButtons) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Press("backBtn");
    Choose();
    Create("Heron");
    Press("backBtn");
    Choose("Otter");
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    Choose("Otter");
    Press("loginButton");
    Press("twoBtnYesComp");
    AwaitDeletion(false);
    Choose("Otter");
    Press("loginButton");
    EXPECT_TRUE(Arrives("Otter"));
}

// Each answer on the way goes wrong once, in every way.
TEST_F(LobbyTest, LeadsWhoeverPressesTheObviousIntoTownWhateverGoesWrong) {
    ForEachFault({"/login-third-party-sign", "/login/gameserver", "extension", "_sc_redirect", "_cs_redirect_connect",
                  "res_SelectContentsServer", "res_GameServerLogin", "res_CreateCharacter", "res_CharacterLogin",
                  "res_EnterWorld"},
                 [this] {
                     FSM_SceneState::instance()->ActionLoginState();
                     EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }));
                     if (Account* account = practice.server->accounts.Find(kAccount)) account->characters.clear();

                     const double start = platform::Clock::Time();
                     EXPECT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
                     EXPECT_LT(platform::Clock::Time() - start, 60);
                 });
}

TEST_F(LobbyTest, DeletesAndKeepsCharactersWhateverGoesWrong) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    ForEachFault({"res_logout_character_select", "res_DeleteCharacter", "res_DeleteCharacterCancel"}, [this] {
        PressUntil("backBtn", [] { return Reach("deleteBtn"); });
        PressUntil("deleteBtn", [] { return Reach("deleteTimeText"); });
        PressUntil("loginButton", [] { return Reach("deleteBtn"); });
        PressUntil("loginButton", IsInTown);
    });
}

TEST_F(LobbyTest, ComesBackToTheTitleFromAQueueAndFromSilentServers) {
    Press("allConfirmBtn");
    practice.server->login.queue = 1000;
    Press("screenTouchBtn");
    Await("closeBtn", [] { return Reach("closeBtn"); });
    UIMgr::CloseLastPanel();  // as the back key does
    Await("screenTouchBtn", [] { return Reach("screenTouchBtn"); });

    practice.server->login.queue = 0;
    practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, 3);
    Press("serverBtn");
    Press("connetServerBtn");
    Await("onBtnComp", [] { return Reach("onBtnComp"); });
    UIMgr::CloseLastPanel();
    Press("screenTouchBtn");
    Create("Otter");
}

TEST_F(LobbyTest, SignsInAnewAfterALogOutThatFollowsAnUnreachableServer) {
    Press("allConfirmBtn");
    Press("serverBtn");
    Press("slotSelectBtn");  // the last that shows, which has no door
    Press("connetServerBtn");
    practice.world.Frame();
    ASSERT_TRUE(practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }, kFrame));
    UIMgr::CloseLastPanel();

    Press("LogoutBtn");
    for (int frame = 0; frame < 100; ++frame) practice.world.Frame();  // the lobby begins anew
    Press("screenTouchBtn");
    Create("Otter");
}

TEST_F(LobbyTest, LetsGoOfTheOnlyCharacterWhenItsTimeIsOver) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    Press("backBtn");
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    practice.server->accounts.Find(kAccount)->characters[0]->deleteDT = Accounts::Now() + 30'000;
    Press("exitIcon");
    Press("screenTouchBtn");
    AwaitDeletion(true);

    Await("onBtnComp", [] { return Reach("onBtnComp"); });
    UIMgr::CloseLastPanel();
    Press("createButton");
    Create("Heron");
}

TEST_F(LobbyTest, ConnectsAgainWhenTheLineIsCutOnTheWayOut) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown() && ports::IsInGameActive(); }, kFrame));
    for (Fault fault : {Fault::Cut, Fault::Drop}) {
        practice.server->game.faults.Misbehave("res_logout_character_select", fault);
        const double start = platform::Clock::Time();
        Press("backBtn");
        Press("backBtn");
        EXPECT_LT(platform::Clock::Time() - start, 30);
        Press("loginButton");
        EXPECT_TRUE(practice.Until([] { return IsInTown() && ports::IsInGameActive(); }, kFrame));
    }
}

TEST_F(LobbyTest, LetsTestersNameTheAccount) {
    practice.server->login.faults.Misbehave("/login-third-party-sign", Fault::Fail, 100);
    Press("allConfirmBtn");
    Press("onBtnComp");  // of the message that there was no signing in
    practice.server->login.faults.Clear();
    GameCoreManager::isTestMode = true;
    Press("ReLoginBtn");
    GameCoreManager::isTestMode = false;
    auto& field = static_cast<ui::InputField&>(Await("inputField", [] { return Reach("inputField"); }));
    field.Set("");
    ui::test::Type(field, "Tester 9!");
    Press("okButton");
    Await("screenTouchBtn", [] { return Reach("screenTouchBtn"); });
    EXPECT_EQ(NetworkLogic::LastLoginAccountID(), "Tester9");
}
