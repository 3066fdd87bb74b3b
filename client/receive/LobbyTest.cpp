/*
 * Sends the lobby's answers through a test server and looks at what the model and the ports hold
 * afterwards. One test follows the account's characters through sign-in, creation, deletion and
 * its cancelling, each step building on the one before. The other checks the order of what happens
 * on a kick. The fixture destroys the model's state after each test, so that no characters are
 * carried over.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/character/Characters.h"
#include "client/receive/LoginEvents.h"
#include "client/receive/Ports.h"
#include "client/requests/TestServer.h"
#include "client/time/ServerTime.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/reconnect/Ports.h"

namespace {

using namespace projectvosk_messages;
using testing::ElementsAre;

// Is an Entity itself, so that it can be named as the owner of a listener's callback.
struct LobbyTest : testing::Test, platform::Entity {
    // The body runs before the members are destroyed, so the world and the server still exist
    // here.
    ~LobbyTest() override { NetData::DestroyGameObject(); }
    static std::vector<uint64_t> Characters() {
        std::vector<uint64_t> cuids;
        for (auto* character : NetData::GetCharacterInfos()) cuids.push_back((*character)->Cuid);
        return cuids;
    }
    template <class List>
    static void Add(List& list, uint64_t cuid) {
        auto& character = protocol::Add(list);
        character.Cuid = cuid;
        character.DeleteDT = NetData::characterDT;
    }
    platform::TestWorld world;
    TestServer server;
};

TEST_F(LobbyTest, KnowsTheAccountsCharacters) {
    for (uint64_t cuid : {3, 1}) {  // the second sign-in replaces the first
        ResGameServerLogin login;
        login.ServerDt = 1'700'000'000'000;
        login.UserSlotInfo.Ensure();
        Add(login.CharSelectionInfos, cuid);
        server.Send(login);
    }
    EXPECT_EQ(ServerTime::NowMilliseconds(), 1'700'000'000'000);
    EXPECT_THAT(Characters(), ElementsAre(1));

    ResCreateCharacter created;
    // The answer holds just the new character, yet 1 must still be there after it.
    Add(created.CharSelectionInfos, 2);
    server.Send(created);
    EXPECT_THAT(Characters(), ElementsAre(1, 2));

    std::vector<uint64_t> refreshed;
    // Registered after the creation, so that the list holds what the deletion and its cancelling
    // tell, one refresh each.
    EventListner::RegisterListner(events::CharacterSelectPanelRefresh,
                                  {this, [&](uint64_t cuid) { refreshed.push_back(cuid); }});
    ResDeleteCharacter deleted;
    deleted.Cuid = 1;
    // 100 000 000 000 ms after the server time set above, about 1157 days, so the deletion still
    // lies ahead.
    deleted.DeleteDT = 1'800'000'000'000;
    server.Send(deleted);
    EXPECT_EQ(NetData::GetCharSelectionInfo(1)->unityStateType, UnitStateType::DELETESTANDBY);
    ResDeleteCharacterCancel kept;
    kept.Cuid = 1;
    server.Send(kept);
    EXPECT_EQ(NetData::GetCharSelectionInfo(1)->unityStateType, UnitStateType::NONE);
    EXPECT_THAT(refreshed, ElementsAre(1, 1));
}

TEST_F(LobbyTest, WhoIsKickedIsNotConnectedAgain) {
    // Static because the binds below take lambdas without captures. It outlives the test, hence
    // the clearing.
    static std::vector<std::string> calls;
    calls.clear();
    const platform::TestBind popup{ports::SetPopup, [](PopupRequest) { calls.push_back("told"); }};
    const platform::TestBind close{ports::CloseConnection, [] { calls.push_back("closed"); }};
    server.Send<NotiSeverKick>();
    EXPECT_THAT(calls, ElementsAre("told", "closed"));
    EXPECT_TRUE(GameCoreManager::instance()->isNotReconnection);
}

}  // namespace
