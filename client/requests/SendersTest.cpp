/*
 * Checks which messages the senders produce, when they refuse to send, and what happens to the
 * answers. The fixture replaces the ports with lambdas that read from or record into the global
 * `game`, while TestServer collects outgoing messages and feeds answers back. A test sets the
 * state, calls a sender, advances the simulated world where time or frames matter, and then
 * compares the sent messages, the recorded calls or what the callbacks saw. Since `game` and
 * NetData are global, the fixture resets the first on entry and calls NetData's teardown on exit.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "client/model/Model.h"
#include "client/model/contents/Quests.h"
#include "client/model/pvp/Battles.h"
#include "client/model/shop/BuyLimits.h"
#include "client/requests/Battles.h"
#include "client/requests/Contents.h"
#include "client/requests/Creatures.h"
#include "client/requests/GMCommands.h"
#include "client/requests/Guild.h"
#include "client/requests/Items.h"
#include "client/requests/Party.h"
#include "client/requests/Social.h"
#include "client/requests/TestServer.h"
#include "client/requests/Trade.h"
#include "client/requests/World.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"

namespace {

using namespace projectvosk_messages;
using testing::ElementsAre;
using testing::IsEmpty;

struct {
    ports::MainPlayer player;
    bool isTaunted, isActive, isJoystickMoved;
    std::vector<std::string> calls;
} game;

// Answers the ports for one test.
struct SendersTest : testing::Test, platform::Entity, platform::TestBinds {
    SendersTest() {
        // Assigning a whole new value also empties `calls` and clears the flags left out here, so
        // nothing carries over from the previous test.
        game = {.player = {.isUsable = true, .cuid = 7, .position = {1, 2, 3}}, .isActive = true};
        Answer(ports::GetMainPlayer, [] { return game.player; });
        Answer(ports::IsMainPlayerTaunted, [] { return game.isTaunted; });
        Answer(ports::IsInGameActive, [] { return game.isActive; });
        Answer(ports::IsJoystickMove, [] { return game.isJoystickMoved; });
        Answer(ports::CameraYaw, [] { return 90.f; });
        Answer(ports::IsRouletteItem, [](uint32_t item) { return item == 5; });
        Answer(ports::IsItemUseRefused, [](uint32_t item) { return item == 6; });
        Answer(ports::OpenItemRoulette,
               [](uint32_t item) { game.calls.push_back("roulette " + std::to_string(item)); });
        Answer(ports::ShowToastMessage, [](bool, std::string_view) { game.calls.push_back("toast"); });
        Answer(ports::OnSetCurrentQuestEffect, [](uint32_t) { game.calls.push_back("effect"); });
        Answer(ports::OpenQuestDialogThenTutorial, [](uint32_t, uint32_t) { game.calls.push_back("dialog"); });
        Answer(ports::StartTutorial, [](uint32_t) { game.calls.push_back("tutorial"); });
    }
    ~SendersTest() override { NetData::DestroyGameObject(); }

    platform::TestWorld world;
    gamedata::TestTables tables;
    // Declared last and so destroyed first: its destructor restarts MClient while the world and
    // the tables still exist.
    TestServer server;
};

TEST_F(SendersTest, MovesOnlyWhenThePlayerMay) {
    // The camera's yaw of 90 degrees turns the stick's forward (0, 0, 1) into (1, 0, 0).
    MClient::ReqJoyStickMove(true, {0, 0, 1});
    ASSERT_EQ(server.sent.size(), 1u);
    const auto& direction = *server.Last<ReqSetMoveDirection>().DirectionVector;
    EXPECT_NEAR(direction.x, 1, 1e-6) << "forward is where the camera looks";
    EXPECT_NEAR(direction.z, 0, 1e-6);

    NetData::QuestAutoType = eQuestAutoType::AutoMove;
    game.isTaunted = true;
    MClient::ReqJoyStickMove(true, {0, 0, 1});
    MClient::ReqSetMovePosition({1, 1, 1});
    MClient::ReqSetAttackTarget(3);
    // The taunt stopped all three calls, so the count is still 1 from the first move.
    EXPECT_EQ(server.sent.size(), 1u);
    MClient::ReqJoyStickMove(false, {});
    EXPECT_EQ(server.sent.size(), 2u) << "stopping is always allowed";

    game.isTaunted = false;
    game.isJoystickMoved = true;
    MClient::ReqSetMovePosition({1, 1, 1});
    EXPECT_EQ(server.sent.size(), 2u);
    // The refused call returned before it touched the quest mode.
    EXPECT_EQ(*NetData::QuestAutoType, eQuestAutoType::AutoMove);
    game.isJoystickMoved = false;
    MClient::ReqSetMovePosition({1, 1, 1});
    EXPECT_EQ(server.sent.size(), 3u);
    EXPECT_EQ(*NetData::QuestAutoType, eQuestAutoType::None) << "a player who walks there leaves the quest's way";
}

TEST_F(SendersTest, UsesItemsOrSaysWhyNot) {
    std::vector<std::string> replies;
    const auto use = [&](uint32_t item, bool isForced) {
        MClient::OnReqUseStackableItem(
            item, 2, MClient::kNoTarget, isForced,
            {this, [&](const auto& reply) { replies.push_back(reply ? "used" : "refused"); }});
    };
    // Item 5 is a roulette item: unforced, it opens the roulette, and the callback still hears of
    // a refusal.
    use(5, false);
    game.player.isDying = true;
    use(5, false);
    use(6, false);
    EXPECT_THAT(replies, ElementsAre("refused", "refused", "refused"));
    EXPECT_THAT(game.calls, ElementsAre("roulette 5", "toast"));
    EXPECT_THAT(server.sent, IsEmpty());

    // Forcing gets past the refusals above: the same roulette item goes out although the player is
    // still marked as dying.
    use(5, true);
    ASSERT_EQ(server.sent.size(), 1u);
    // kNoTarget leaves the field out of the message, which differs from sending a target of 0.
    EXPECT_FALSE(server.Last<ReqUseStackableItem>().TargetOID.Specified());
}

TEST_F(SendersTest, AnAnswerIsHandledWithWhatItsOwnRequestWasAbout) {
    // Battles 1 and 2 map to modes 40 and 42; battle 3 has no row.
    tables.Set("Battle_Info", R"([{"TID": 1, "ContentsType": 40}, {"TID": 2, "ContentsType": 42}])");
    std::vector<std::string> seen;
    // Reads the shared state while an answer is being handled, so each entry shows which request
    // that answer was matched with.
    const auto see = [&](const auto&) {
        seen.push_back(std::string(MClient::GetPieceComposeState() ? "composed" : "used") +
                       (MClient::isCash ? " cash " : " coins ") + std::to_string(NetData::buyCount) + " in " +
                       std::to_string(int(*NetData::m_CurrentPvpRankingModeType)));
    };
    MClient::OnReqUseStackableItem(1, 2, MClient::kNoTarget, true, {this, see});
    MClient::OnReqPieceItemCompose(1, 1, {this, see});
    MClient::OnReqShopBuy(1, 3, 1, true, {this, see});
    MClient::OnReqShopBuy(1, 4, 1, false, {this, see});
    for (uint32_t battle : {1, 2, 3}) MClient::OnReqBattleRanking(battle, {this, see});
    world.Play(5 * MClient::kPatience + 1);
    ASSERT_EQ(server.sent.size(), 7u) << "all are out, and none was answered";

    // Using and composing are both answered by this message, so the first one goes to the use and
    // the second to the compose, in the order they were asked.
    ResUseStackableItem used;
    used.Tid = 1;
    for (int i = 0; i < 3; ++i) server.Send(used);  // one more than was asked for
    // Two purchases and three rankings are waiting; the surplus answer of each type finds no
    // request and adds no entry to `seen`.
    for (int i = 0; i < 3; ++i) server.Send<ResShopBuy>();
    for (int i = 0; i < 4; ++i) server.Send<ResBattleRanking>();
    EXPECT_THAT(
        seen, ElementsAre("used coins 2 in 0", "composed coins 2 in 0", "composed cash 3 in 0", "composed coins 4 in 0",
                          "composed coins 4 in 40", "composed coins 4 in 42", "composed coins 4 in 42"))
        << "the last battle is unknown, so the mode stays";
}

TEST_F(SendersTest, WhatTheyWorkOutByThemselves) {
    tables.Set("Monster", R"([{"TID": 1}])");
    // Each case pairs a call with the dump of the message it should send, or with "nothing" when
    // it should send none.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { MClient::OnReqSendChat(6, "hello", "Ann"); },
         R"(ReqSendChat {Type: eChattingType_Whisper, Msg: (hidden), TargetNickName: "Ann"})"},
        {[] { MClient::OnReqPartySignup({}); }, "ReqPartySignup {is_single_signup: true}"},
        {[] { MClient::OnReqPartySignup({4}); }, "ReqPartySignup {party_oid_list: [4], is_single_signup: true}"},
        {[] {
             // From two parties on it is no longer a single signup; none or one still counts as
             // single.
             MClient::OnReqPartySignup({4, 5});
         },
         "ReqPartySignup {party_oid_list: [4, 5], is_single_signup: false}"},
        {[] { MClient::OnReqUseBoxStackableItem(1, 2, 0, false, 0); },
         "ReqUseStackableItem {Tid: 1, Cnt: 2, TargetOID: 0, SelectionTid: 0}"},
        {[] { MClient::OnReqUseWorldStackableItem(1, 2, MClient::kNoTarget); },
         "ReqUseWorldStackableItem {Tid: 1, Cnt: 2}"},
        {[] {
             // Each pair of numbers becomes an entry of Materials: {2, 3} gives key 2 with
             // MaterialTid 3.
             MClient::OnReqPetPotentialEnchant(1, {{2, 3}, {4, 5}}, 6);
         },
         "ReqPetEnchantPotential {Request: {Gsn: 1, Materials: [{key: 2, value: {MaterialTid: 3}}, "
         "{key: 4, value: {MaterialTid: 5}}], Cnt: 6}}"},
        {[] { MClient::OnReqGuildMemberAppoint(1ull << 40, projectvosk_enum::eGuildPosition::GuildPosition_Member); },
         "ReqGuildMemberAppoint {TargetCuid: 1099511627776, Position: GuildPosition_Member}"},
        {[] { MClient::OnReqGMCommandSummonMonster(1, 90, true); },
         "ReqGMCommand_SummonMoster {monster_tid: 1, spawn_direction: true, directrion: {x: 0, y: 90, z: 0}}"},
        {[] { MClient::OnReqGMCommandSummonMonster(2, 90, true); }, "nothing"},
    };
    for (const auto& [call, expected] : cases) {
        server.sent.clear();
        call();
        world.Frame();
        EXPECT_EQ(server.sent.empty() ? "nothing" : server.sent.back().message->Dump(), expected);
        // The request was never answered; a restart keeps it from lingering into the next case.
        MClient::ReStart();
    }
}

TEST_F(SendersTest, AnAcceptedQuestBeginsWithItsDialogOrTutorial) {
    tables.Set("Quest_Info", R"([{"TID": 1, "QuestType": 1, "AcceptDirect": 9, "LinkTutorial": 8},
                                 {"TID": 2, "QuestType": 11, "LinkTutorial": 8}])");
    // Quest 1 shows the effect and then the dialog, with no separate tutorial call although it
    // links one. Quest 2, of type 11 and without AcceptDirect, goes to its tutorial with neither.
    const std::vector<std::string> expected[] = {{"effect", "dialog"}, {"tutorial"}};
    for (uint32_t quest : {1, 2}) {
        game.calls.clear();
        MClient::QuestAccept(quest);
        world.Frame();
        ResQuestAccept accepted;
        accepted.quest_info.Ensure().quest_tid = quest;
        server.Send(accepted);
        world.Frame();
        world.Frame();
        EXPECT_EQ(game.calls, expected[quest - 1]);
    }
}

}  // namespace
