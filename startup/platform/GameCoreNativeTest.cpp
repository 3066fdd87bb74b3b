/*
 * Tests the bridge against ScriptedServices, which takes the place of the publisher and the
 * device. Where a test needs certain answers, it writes replies in the order in which the requests
 * will take them, lets the world play so that the routines advance, and checks what was asked or
 * told. The fixture installs the script through OutsideServices::Use and puts the former services
 * back afterwards.
 */
#include "startup/platform/GameCoreNative.h"

#include <gmock/gmock.h>

#include <deque>

#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/platform/Ports.h"

using Request = OutsideServices::Request;
using platform::Task;
using testing::ElementsAre;

namespace {

// Answers what a test wrote down, else with success, and remembers what it was asked.
class ScriptedServices final : public OutsideServices {
public:
    Task<Reply> Ask(Request request, std::string argument) override {
        asked.push_back(request);
        // The two push requests are recorded but take no scripted reply: AutoLogin starts them
        // beside the sign-in, where they would use up an answer meant for another request. With no
        // replies left the answer is a success with player 0.
        if (request == Request::ReadPushConsent || request == Request::AskPushPermission || replies.empty())
            co_return Reply();
        Reply reply = replies.front();
        replies.pop_front();
        co_return reply;
    }
    Task<Permission> AskPermission(std::string name) override {
        permissions.push_back(name);
        // Never AlreadyGranted, so each start asks for the three permissions again.
        co_return Permission::Denied;
    }
    void Track(std::string_view event, std::string_view token) override { events.emplace_back(event); }
    void StartCrashReports() override {}
    bool CallActivity(std::string_view method, std::string_view text) override {
        calls.emplace_back(method);
        // True keeps the replies of SendNativeMessage waiting; false would drop them at once.
        return true;
    }

    std::deque<Reply> replies;
    std::vector<Request> asked;
    std::vector<std::string> permissions, events, calls;
};

class GameCoreNativeTest : public testing::Test {
protected:
    GameCoreNativeTest() {
        // Static, so a player from an earlier test would otherwise be answered from memory.
        GameCoreNative::PrevPaxoLoginData.reset();
        auto made = std::make_unique<ScriptedServices>();
        services = made.get();
        before = OutsideServices::Use(std::move(made));
    }
    ~GameCoreNativeTest() override { OutsideServices::Use(std::move(before)); }

    // The player's id after signing in; 0 when it failed.
    int64_t SignIn() {
        // Stays -1 when done is never called, which tells that case from a failed sign-in with 0.
        int64_t id = -1;
        native->PaxoAutoLogin({native, [&](bool success, const auto&, const auto& player) {
                                   id = success && player ? player->playerId : 0;
                               }});
        world.Play(0.1);
        return id;
    }
    static OutsideServices::Reply Player(int64_t id, bool success = true, int32_t code = 0) {
        return {.success = success, .code = code, .player = {.playerId = id}};
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    std::unique_ptr<OutsideServices> before;
    ScriptedServices* services;
    GameCoreNative* native = GameCoreManager::instance()->GetGameCoreNative();
};

}  // namespace

TEST_F(GameCoreNativeTest, SignsInByItselfAndAsksOnlyWhereItMust) {
    services->replies = {Player(5)};
    EXPECT_EQ(SignIn(), 5);
    services->asked.clear();
    EXPECT_EQ(SignIn(), 5);  // from memory
    EXPECT_THAT(services->asked, ElementsAre());

    // The silent reply answers AutoSignIn, and Player(8) is there for SignIn. Code -7 with id 6
    // signs in as 6, while the same code with id 0 needs the player.
    const struct {
        OutsideServices::Reply silent;
        bool asksPlayer;
    } cases[] = {
        {Player(6, false, -7), false},  // a known player in spite of an error
        {Player(6, false, -1200046), true},
        {Player(6, false, -1200007), true},
        {Player(0, false, -7), true},
    };
    for (const auto& [silent, asksPlayer] : cases) {
        // Signs out before the replies are written, or SignOut would take the silent one. This
        // also empties the memory, so that AutoSignIn is asked again.
        native->Logout();
        services->asked.clear();
        services->replies = {silent, Player(8)};
        EXPECT_EQ(SignIn(), asksPlayer ? 8 : 6) << silent.code;
    }
    native->Logout();
    services->replies = {Player(0, false), Player(0, false)};
    EXPECT_EQ(SignIn(), 0);
}

TEST_F(GameCoreNativeTest, EndsTheProgramWhenThePublisherAsksForIt) {
    services->replies = {{.success = false, .exit = true}};
    // AutoLogin returns without calling done when the program has to end, hence -1.
    EXPECT_EQ(SignIn(), -1);
    EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
}

TEST_F(GameCoreNativeTest, StartUpTriesAgainWhenThePlayerWants) {
    static int popups;
    popups = 0;
    platform::TestBind popup{ports::SetPopup, [](PopupRequest request) {
                                 ++popups;
                                 request.ok();
                             }};
    const OutsideServices::Reply down{.success = false};
    // Set-up fails, then succeeds; maintenance fails, which leads back to set-up; then both
    // succeed. Each of the two failures opens a popup.
    services->replies = {down, {}, down, {}, {}};
    GameCoreManager::instance()->Init({}, {});
    world.Play(5);
    EXPECT_THAT(services->asked, ElementsAre(Request::SetUp, Request::SetUp, Request::CheckMaintenance, Request::SetUp,
                                             Request::CheckMaintenance));
    EXPECT_EQ(popups, 2);
}

TEST_F(GameCoreNativeTest, AsksForPermissionsAfterANoticeThatComesOnce) {
    static int notices;
    notices = 0;
    platform::TestBind notice{ports::ShowPermissionNotice, [](platform::Bound<void()> confirmed) {
                                  ++notices;
                                  confirmed();
                              }};
    for (int start = 1; start <= 2; ++start) {
        native->Run(native->PermissionCheckUpdate());
        world.Play(1);
        EXPECT_EQ(notices, 1);
        // Each start adds three refusals: 3 after the first, 6 after the second, with the notice
        // still at 1.
        EXPECT_EQ(services->permissions.size(), size_t(start) * 3);
    }
}

TEST_F(GameCoreNativeTest, GivesAnAnswerOfTheDeviceToAllWhoWaitForIt) {
    std::string heard;
    auto ask = [&] {
        native->SendNativeMessage("battery", "", {native, [&](std::string_view value) { heard += value; }});
    };
    ask();
    ask();
    // Dropped for two slashes, for none, for the name log, and because nobody waits for clock.
    for (const char* ignored : {"battery/5/0", "battery", "log/x", "clock/9"}) native->NativeCallFun(ignored);
    EXPECT_EQ(heard, "");
    native->NativeCallFun("battery/7");
    native->NativeCallFun("battery/8");
    // Both waiters hear the 7 and are taken out with it, so the 8 finds nobody.
    EXPECT_EQ(heard, "77");
}

TEST_F(GameCoreNativeTest, SendsOnlyKnownMilestones) {
    for (const char* name : {"lv05", "lv11", "2nd_class_quest", "transform_poten_55"}) native->SendTrakkaEvent(name);
    EXPECT_THAT(services->events, ElementsAre("lv05", "2nd_class_quest"));
}
