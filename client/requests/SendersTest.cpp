#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/requests/Contents.h"
#include "client/requests/Items.h"
#include "client/requests/TestServer.h"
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
        game = {.player = {.isUsable = true, .cuid = 7, .position = {1, 2, 3}}, .isActive = true};
        Answer(ports::GetMainPlayer, [] { return game.player; });
        Answer(ports::IsMainPlayerEndTaunt, [] { return !game.isTaunted; });
        Answer(ports::IsInGameActive, [] { return game.isActive; });
        Answer(ports::IsJoystickMove, [] { return game.isJoystickMoved; });
        Answer(ports::CameraYaw, [] { return 90.f; });
        Answer(ports::IsRouletteItem, [](uint32_t item) { return item == 5; });
        Answer(ports::IsItemUsePossible, [](uint32_t item) { return item != 6; });
        Answer(ports::OpenItemRoulette,
               [](uint32_t item) { game.calls.push_back("roulette " + std::to_string(item)); });
        Answer(ports::ShowToastMessage, [](bool, std::string_view) { game.calls.push_back("toast"); });
        Answer(ports::OnSetCurrentQuestEffect, [](uint32_t) { game.calls.push_back("effect"); });
        Answer(ports::OpenQuestDialogThenTutorial, [](uint32_t, uint32_t) { game.calls.push_back("dialog"); });
        Answer(ports::StartTutorial, [](uint32_t) { game.calls.push_back("tutorial"); });
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
};

TEST_F(SendersTest, MovesOnlyWhenThePlayerMay) {
    MClient::ReqJoyStickMove(true, {0, 0, 1});
    ASSERT_EQ(server.sent.size(), 1u);
    const auto& direction = *server.Last<ReqSetMoveDirection>().DirectionVector;
    EXPECT_NEAR(direction.x, 1, 1e-6) << "forward is where the camera looks";
    EXPECT_NEAR(direction.z, 0, 1e-6);

    game.isTaunted = true;
    MClient::ReqJoyStickMove(true, {0, 0, 1});
    MClient::ReqSetMovePosition({1, 1, 1});
    MClient::ReqSetAttackTarget(3);
    EXPECT_EQ(server.sent.size(), 1u);
    MClient::ReqJoyStickMove(false, {});
    EXPECT_EQ(server.sent.size(), 2u) << "stopping is always allowed";

    game.isTaunted = false;
    game.isJoystickMoved = true;
    MClient::ReqSetMovePosition({1, 1, 1});
    EXPECT_EQ(server.sent.size(), 2u);
}

TEST_F(SendersTest, UsesItemsOrSaysWhyNot) {
    std::vector<std::string> replies;
    const auto use = [&](uint32_t item, bool isForced) {
        MClient::OnReqUseStackableItem(
            item, 2, MClient::kNoTarget, isForced,
            {this, [&](const auto& reply) { replies.push_back(reply ? "used" : "refused"); }});
    };
    use(5, false);
    game.player.isDying = true;
    use(5, false);
    use(6, false);
    EXPECT_THAT(replies, ElementsAre("refused", "refused", "refused"));
    EXPECT_THAT(game.calls, ElementsAre("roulette 5", "toast"));
    EXPECT_THAT(server.sent, IsEmpty());

    use(5, true);
    ASSERT_EQ(server.sent.size(), 1u);
    EXPECT_FALSE(server.Last<ReqUseStackableItem>().TargetOID.Specified());
    MClient::OnReqPieceItemCompose(1, 1);
    std::vector<bool> composed;
    for (int i = 0; i < 2; ++i) {
        server.Send<ResUseStackableItem>();
        composed.push_back(MClient::GetPieceComposeState());
    }
    EXPECT_THAT(composed, ElementsAre(false, true)) << "each answer with its own request";
}

TEST_F(SendersTest, AnAcceptedQuestBeginsWithItsDialogOrTutorial) {
    tables.Set("Quest_Info", R"([{"TID": 1, "QuestType": 1, "AcceptDirect": 9, "LinkTutorial": 8},
                                 {"TID": 2, "QuestType": 11, "LinkTutorial": 8}])");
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
