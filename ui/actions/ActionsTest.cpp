/*
 * Drives teleports, walks, friend requests and saved options against a server whose answers each
 * test gives by hand. An action is begun, world.Frame or world.Play lets time pass for whatever
 * waits, then the test reads what was sent, what the model holds or which ports were called. The
 * fixture sets up tables, player and clock anew for every test, and the results of a move gather
 * as signs in one string.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"
#include "client/model/social/Friends.h"
#include "client/requests/TestServer.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "platform/ui/Hand.h"
#include "protocol/enum_error.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"
#include "protocol/message_social.h"
#include "startup/reconnect/Ports.h"
#include "ui/actions/SocialActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUpPanel.h"

using namespace projectvosk_messages;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ActionsTest : testing::Test, platform::Entity {
    // Static, as the answer to GetMainPlayer reads it without a capture; a change in the middle of
    // a test is thus seen at the next question.
    static inline ports::MainPlayer player;
    platform::TemporaryFolders folders;
    ui::Screen screen;
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    Heard heard;
    std::string said;

    ActionsTest() {
        ui::Screen::Main(&screen);
        ServerTime::InitServerTime(1'700'000'000'000);
        platform::StoredSettings::DeleteAll();
        // Being static, it would carry over from the test before, so it is set whole here.
        player = {.isUsable = true, .cuid = 7, .state = eUnitState::Idle};
        heard.Answer(ports::GetMainPlayer, [] { return player; });
        heard.Port<ports::StartEffect>().Port<ports::StartAutoMove>().Port<ports::ShowToastMessage>();
        tables.Set("Item_Info", R"([{"TID": 1, "ItemKind": 1, "InventoryType": 1}])");
        // Teleport 10 costs 60 of item 1 and stays in stage 5, where the player is; 11 has no
        // price and leads to stage 6, which asks for levels 30 to 50.
        tables.Set("Teleport_Info", R"([{"TID": 10, "PriceItemID": 1, "PriceItemCount": 60, "TeleportPoint": 100},
                                        {"TID": 11, "TeleportPoint": 101}])");
        tables.Set("Teleport_Point", R"([{"TID": 100, "StageID": 5, "TeleportPoint": "1;2;3"},
                                         {"TID": 101, "StageID": 6, "TeleportPoint": "4;5;6"}])");
        tables.Set("Stage_Info", R"([{"TID": 5}, {"TID": 6, "EntranceType": 2, "EntranceLevel": "30;50"}])");
        NetData::m_CurrentStageTid = 5;
        NetData::AddItemData(1, 100, true);
    }
    ~ActionsTest() override {
        NetData::DestroyGameObject();
        platform::StoredSettings::DeleteAll();
        // Members go after this body, so the screen is still alive here and Main isn't left
        // pointing to a dead one.
        ui::Screen::Main(nullptr);
    }
    // One sign for each report, in the order they come: + for on its way, - for refused.
    UITeleportHelper::Done Say() {
        return {this, [this](bool isOnItsWay) { said += isOnItsWay ? '+' : '-'; }};
    }
    void Teleport() {
        UITeleportHelper::OnServerTeleport(eUITeleportMoveType::Teleport, 10, nullptr, Say());
        world.Frame();
    }
};

TEST_F(ActionsTest, ATeleportIsPaidAndHoldsTheWorldBackUntilOneHasLeft) {
    UITeleportHelper::OnUseTeleport(10, false, true, eUITeleportMoveType::Teleport, Say());
    // The first call still waits for a yes to the price, so this one is turned down at once,
    // before any frame has passed.
    UITeleportHelper::OnUseTeleport(10, false, true, eUITeleportMoveType::Teleport, Say());
    EXPECT_EQ(said, "-") << "the second press";
    world.Frame();
    ui::test::Press(static_cast<UIPopUpPanel&>(*UIMgr::GetRaw("UIPopUpMoneyPanel")).twoBtnYesComp);
    world.Frame();
    EXPECT_EQ(server.Last<ReqTeleportByInfoTid>().Tid, 10u);
    EXPECT_TRUE(NetClientData::isTeleport());

    ResTeleportByInfoTid answer;
    answer.TeleportResultInfo.Ensure().CostItemTid = 1;
    // The answer gives what is left, not what was taken: 100 - 60 = 40.
    answer.TeleportResultInfo->SetItemCount = 40;
    server.Send(answer);
    EXPECT_EQ(NetData::GetStackableItemCount(1), 40u);
    world.Frame();
    EXPECT_EQ(said, "-+");
    EXPECT_TRUE(NetClientData::isTeleport());
    // The flag outlasts the report of success and is gone within 0.4 seconds.
    world.Play(0.4);
    EXPECT_FALSE(NetClientData::isTeleport());
    EXPECT_TRUE(NetClientData::isTeleportSound) << "for the arrival";
}

TEST_F(ActionsTest, ATeleportThatFailsLetsTheWorldGoOn) {
    Teleport();
    server.Refuse("req_TeleportByInfoTid", projectvosk_enum::eServerErrorCode{1});
    world.Frame();
    EXPECT_FALSE(NetClientData::isTeleport() || NetClientData::isTeleportSound);

    Teleport();
    // The wait for an answer is given up between 9 and 10.5 seconds.
    world.Play(9);
    EXPECT_TRUE(NetClientData::isTeleport());
    world.Play(1.5);  // no answer at all
    EXPECT_FALSE(NetClientData::isTeleport());

    server.sent.clear();
    player.isUsable = false;
    Teleport();
    EXPECT_THAT(server.sent, IsEmpty());
    EXPECT_FALSE(NetClientData::isTeleport());
}

TEST_F(ActionsTest, AnotherStageHasItsGate) {
    // Quest 900 can bar stage 5, but only once BarsItsStage says so: the same call may(5, 1) then
    // turns from true to false.
    tables.Set("Config", R"([{"TID": 8003, "ConfigValue_1": "900;5"}])");
    const auto may = [](uint32_t stage, uint32_t level) {
        NetData::SetCharInfoMaxAchieveLevel(level);
        return UITeleportHelper::isMovePossibleQuestStage(stage, true);
    };
    // Level 30 is let in and 29 isn't; 51 is beyond the upper bound of 50.
    EXPECT_FALSE(may(6, 29));
    EXPECT_TRUE(may(6, 30));
    EXPECT_FALSE(may(6, 51));
    EXPECT_FALSE(may(7, 30)) << "there is no such stage";
    EXPECT_TRUE(may(5, 1));
    heard.Answer(ports::BarsItsStage, [](uint32_t quest) { return quest == 900; });
    EXPECT_FALSE(may(5, 1));
}

TEST_F(ActionsTest, AWalkBeginsOnceTheFightIsOver) {
    const auto walk = [&](uint32_t teleport) {
        UITeleportHelper::OnUseTeleport(teleport, false, false, eUITeleportMoveType::AutoMove, Say());
    };
    player.state = eUnitState::Attack;
    walk(10);
    world.Play(1);
    EXPECT_EQ(said, "");
    // While the fight goes on nothing is reported; once the player is idle, 0.2 seconds are enough
    // to begin.
    player.state = eUnitState::Idle;
    world.Play(0.2);
    EXPECT_EQ(said, "+");
    EXPECT_THAT(heard.Take(), ElementsAre("StartAutoMove"));

    player.state = eUnitState::Attack;
    walk(10);
    // Here the fight doesn't end, and the walk begins all the same within 5 seconds.
    world.Play(5);
    EXPECT_EQ(said, "++") << "it doesn't wait for ever";
    walk(11);
    EXPECT_EQ(said, "++-") << "nobody walks to another stage";
}

TEST_F(ActionsTest, WhoCannotBecomeAFriendIsNotAsked) {
    tables.Set("Config", R"([{"TID": 90104, "ConfigValue_1": 1}])");
    NetData::GetCharInfo().NickName = "Rowan";
    const auto add = [](const char* name, int relation) {
        auto request = protocol::New<NetData::FriendReadyDataMsgData>();
        request->Cuid = uint64_t(100 + relation);
        request->NickName = name;
        request->RelationState = projectvosk_enum::eRelationState(relation);
        NetData::AddFriendReadyList(request);
    };
    add("Bram", 1);
    const auto isAsked = [&](const char* name) {
        server.sent.clear();
        UILogic::TryFriendRequireAdd(name);
        world.Frame();
        return !server.sent.empty();
    };
    // The player's own name, recognized in spite of the small letter.
    EXPECT_FALSE(isAsked("rowan"));
    EXPECT_FALSE(isAsked("Bram")) << "who asked already";
    EXPECT_TRUE(isAsked("Mira"));
    MClient::ReStart();
    // Unlike Bram's relation of 1, a 0 counts toward the limit of 1 from Config, so Mira, who
    // could be asked before, can't be now.
    add("Ivo", 0);
    EXPECT_FALSE(isAsked("Mira")) << "one request is the limit";
}

// The value changes before the server has answered, and a refusal brings back what it last
// confirmed: at first no entry at all, later the 1.
TEST_F(ActionsTest, ARefusedOptionIsTakenBack) {
    const auto type = projectvosk_enum::eGameOptionType(1);
    const auto value = [&] { return uint32_t(NetData::GetGameOptionInfo(type)->OptionValue); };
    UILogic::OnReqSaveGameOption(type, 1);
    world.Frame();
    server.Refuse("req_save_game_option", projectvosk_enum::eServerErrorCode{1});
    EXPECT_FALSE(NetData::GetGameOptionInfo(type)) << "the server never told it";
    UILogic::OnReqSaveGameOption(type, 1);
    EXPECT_EQ(value(), 1u);
    world.Play(0.5);
    server.Send(ResSaveGameOption());
    UILogic::OnReqSaveGameOption(type, 0);
    EXPECT_EQ(value(), 0u);
    world.Play(0.5);
    server.Refuse("req_save_game_option", projectvosk_enum::eServerErrorCode{1});
    EXPECT_EQ(value(), 1u);
}

}  // namespace
