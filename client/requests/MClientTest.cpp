#include "client/requests/MClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "client/requests/Guild.h"
#include "client/requests/Items.h"
#include "client/requests/TestServer.h"
#include "client/requests/Trade.h"
#include "platform/base/Log.h"
#include "platform/scene/TestWorld.h"
#include "protocol/MessageTable.h"
#include "protocol/enum_error.h"

namespace {

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;
using testing::ElementsAre;

struct MClientTest : testing::Test, platform::Entity {
    // Notes each reply: its name alone for an answer, with the code for an error.
    template <class Answer>
    OnReply<Answer> Note(std::string name) {
        return {
            this, [this, name](const Reply<Answer>& reply) {
                replies.push_back(reply ? name : name + " " + std::to_string(int(eServerErrorCode(reply.error->Code))));
            }};
    }
    void Equip(const char* name) { MClient::OnReqEquipment(1, {}, 0, Note<ResEquip>(name)); }
    void Frames(int count) {
        while (count-- > 0) world.Frame();
    }

    platform::TestWorld world;
    TestServer server;
    std::vector<std::string> replies;
};

TEST_F(MClientTest, OneQueuedRequestIsOutAtATime) {
    Equip("a");
    MClient::OnReqGuildInfo(Note<ResGuildInfo>("b"));
    Frames(3);
    EXPECT_EQ(server.sent.size(), 1u);
    MClient::OnReqUseUniqueItem(5);
    EXPECT_EQ(server.sent.size(), 2u) << "this one doesn't queue";

    server.Send<ResEquip>();
    EXPECT_THAT(replies, ElementsAre("a"));
    Frames(2);
    EXPECT_EQ(server.sent.size(), 3u);
    world.Play(MClient::kPatience + 0.1);
    Equip("c");
    Frames(2);
    EXPECT_EQ(server.sent.size(), 4u) << "no longer held up by the one without an answer";
    server.Send<ResGuildInfo>();
    EXPECT_THAT(replies, ElementsAre("a", "b")) << "a late answer still counts";
}

TEST_F(MClientTest, AnswersReachTheirOwnRequests) {
    for (bool cash : {true, false}) {
        MClient::OnReqShopBuy(1, 1, 1, cash,
                              {this, [this](const auto&) { replies.push_back(MClient::isCash ? "cash" : "coins"); }});
        world.Play(MClient::kPatience + 0.1);
    }
    ASSERT_EQ(server.sent.size(), 2u);
    for (int i = 0; i < 3; ++i) server.Send<ResShopBuy>();  // one more than was asked for
    EXPECT_THAT(replies, ElementsAre("cash", "coins"));
}

TEST_F(MClientTest, ACallbackMayFailOrAskAgain) {
    MClient::OnReqEquipment(1, {}, 0, {this, [this](const auto&) {
                                           Equip("again");
                                           throw std::runtime_error("a fault in a panel");
                                       }});
    Frames(1);
    server.Send<ResEquip>();
    Frames(2);
    ASSERT_EQ(server.sent.size(), 2u);
    server.Send<ResEquip>();
    EXPECT_THAT(replies, ElementsAre("again"));
}

TEST_F(MClientTest, EveryFailureIsAReply) {
    Equip("refused");
    Frames(1);
    server.Refuse("req_Equip", eServerErrorCode::Equip_WrongPostion);
    Frames(2);

    server.isConnected = false;
    Equip("offline");
    Frames(3);
    server.isConnected = true;

    Equip("out");
    Equip("waiting");
    Frames(1);
    MClient::ReStart();
    Frames(1);

    Equip("forgotten");
    world.Play(MClient::kGrace + 1, 0.1);
    EXPECT_THAT(replies, ElementsAre("refused 21", "offline -1", "out -1", "waiting -1", "forgotten -1"));
}

TEST_F(MClientTest, ARoutineWaitsForTheReply) {
    platform::Routines::Start([](std::vector<std::string>* replies) -> platform::Routine {
        auto reply = co_await MClient::OnReqGuildSearch("Harbour");
        replies->push_back(reply ? "found" : "none");
    }(&replies));
    Frames(1);
    EXPECT_EQ(*server.Last<ReqGuildSearch>().GuildName, "Harbour");
    server.Send<ResGuildSearch>();
    Frames(1);
    EXPECT_THAT(replies, ElementsAre("found"));
}

// Whatever the server does with the requests, each gets one reply, and the queue never stands still.
TEST_F(MClientTest, SurvivesAServerThatDelaysDropsRepeatsAndReorders) {
    platform::Log::SetLevel(platform::LogLevel::Error);
    const unsigned seed = std::random_device()();
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    const auto chance = [&](double of) { return std::uniform_real_distribution<>(0, 1)(random) < of; };

    std::vector<int> count(300);
    for (size_t i = 0; i < count.size(); ++i) {
        const auto counted = [&count, i](const auto&) { ++count[i]; };
        if (i % 3 == 0) MClient::OnReqEquipment(1, {}, 0, {this, counted});
        if (i % 3 == 1) MClient::OnReqGuildInfo({this, counted});
        if (i % 3 == 2) MClient::OnReqUseUniqueItem(1, {this, counted});
    }
    std::multimap<double, Vud::MessageType> answers;  // by when they are due
    size_t seen = 0;
    for (double end = 1e9, now = 0; now < end; now = platform::Clock::Time()) {
        for (; seen < server.sent.size(); ++seen)
            for (int copies = chance(0.1) ? 0 : chance(0.1) ? 2 : 1; copies > 0; --copies)
                answers.emplace(now + (chance(0.2) ? 10 : 1) * chance(0.9), server.sent[seen].type);
        for (; !answers.empty() && answers.begin()->first <= now; answers.erase(answers.begin())) {
            const std::string name(Vud::MessageTable::Lookup(answers.begin()->second));
            if (chance(0.2))
                server.Refuse(name, eServerErrorCode::GameServerError);
            else if (name == "req_Equip")
                server.Send<ResEquip>();
            else if (name == "req_GuildInfo")
                server.Send<ResGuildInfo>();
            else
                server.Send<ResUseUniqueItem>();
        }
        if (seen == count.size() && end == 1e9) end = now + 2 * MClient::kGrace;
        world.Frame(0.1);
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
    EXPECT_THAT(count, testing::Each(1));
}

}  // namespace
