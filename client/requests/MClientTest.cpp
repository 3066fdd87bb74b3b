/*
 * Tests the request queue, the matching of answers and the failure replies against a fake server
 * and a simulated clock. The fixture's Note records each reply as text, Frames and Play move time
 * on, and the server object records what was sent and answers or refuses on demand. Requests leave
 * and local failures are told inside frames, so tests step the world between asking and checking.
 * The later tests replay whole streams of traffic, with lost, late, repeated and reordered
 * answers.
 */
#include "client/requests/MClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <memory>
#include <random>

#include "client/requests/Guild.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "client/requests/TestServer.h"
#include "client/requests/World.h"
#include "platform/base/Log.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "protocol/MessageTable.h"
#include "protocol/enum_error.h"
#include "startup/reconnect/Ports.h"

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
                // An answer to "a" is noted as "a", a refusal with code 21 as "a 21".
                replies.push_back(reply ? name : name + " " + std::to_string(int(eServerErrorCode(reply.error->Code))));
            }};
    }
    void Equip(const char* name) { MClient::OnReqEquipment(1, {}, 0, Note<ResEquip>(name), true); }
    void Frames(int count) {
        while (count-- > 0) world.Frame();
    }

    platform::TestWorld world;
    TestServer server;
    std::vector<std::string> replies;
};

TEST_F(MClientTest, OneQueuedRequestIsOutAtATime) {
    // Takes the only turn in the queue, so the guild request behind it stays unsent through three
    // frames.
    Equip("a");
    MClient::OnReqGuildInfo(Note<ResGuildInfo>("b"));
    Frames(3);
    EXPECT_EQ(server.sent.size(), 1u);
    for (int i = 0; i < 27; ++i) MClient::OnReqUseUniqueItem(5);
    EXPECT_EQ(server.sent.size(), 28u) << "these don't queue";

    server.Send<ResEquip>();
    EXPECT_THAT(replies, ElementsAre("a"));
    // Two frames are needed: the first notices that the turn is free, the second sends the guild
    // request.
    Frames(2);
    EXPECT_EQ(server.sent.size(), 29u);
    // Past kPatience the unanswered guild request loses its turn but stays among the sent ones,
    // which is why its answer below still reaches it.
    world.Play(MClient::kPatience + 0.1);
    Equip("c");
    Frames(2);
    EXPECT_EQ(server.sent.size(), 30u) << "no longer held up by the one without an answer";
    server.Send<ResGuildInfo>();
    EXPECT_THAT(replies, ElementsAre("a", "b")) << "a late answer still counts";
}

// Whether the sword is gone nobody knows then, and a new sign-in brings what is there.
TEST_F(MClientTest, ConnectsAnewWhenAThingsFateIsUnknown) {
    // Static, so that the captureless lambdas below can reach it, and set to zero for repeated
    // runs.
    static int reconnections;
    reconnections = 0;
    const platform::TestBind active{ports::IsInGameActive, [] { return true; }};
    // Holding the main player is taken as the sign that a reconnection has begun.
    const platform::TestBind begins{ports::HoldMainPlayer, [] { ++reconnections; }};
    const auto lose = [this](auto ask) {
        ask();
        // 31 seconds in small steps, so the request leaves, outlives kGrace and has its loss
        // handled in the frames after.
        world.Play(MClient::kGrace + 1, 0.1);
        return reconnections;
    };
    // Losing a mere question leaves nothing in doubt, so no reconnection follows.
    EXPECT_EQ(lose([] { MClient::OnReqGuildInfo(); }), 0);
    const auto dismantle = [] { MClient::ReqDisassembleEquip(5, {}, {}); };
    EXPECT_EQ(lose(dismantle), 1);
    dismantle();
    // Lets the request go out, so that the refusal finds it.
    Frames(2);
    server.Refuse("req_DecompositionEquip", eServerErrorCode::IsLocked);
    // Asks nothing new and only lets the time run out: the count stays at the 1 from before.
    EXPECT_EQ(lose([] {}), 1) << "a refusal is an answer";
}

TEST_F(MClientTest, ACallbackMayFailOrAskAgain) {
    // The callback asks before it throws, so the new request is already queued when the fault is
    // caught.
    MClient::OnReqEquipment(1, {}, 0, {this, [this](const auto&) {
                                           Equip("again");
                                           throw std::runtime_error("a fault in a panel");
                                       }});
    Frames(1);
    server.Send<ResEquip>();
    // One frame frees the turn and one sends the new request, which makes two sent in all.
    Frames(2);
    ASSERT_EQ(server.sent.size(), 2u);
    server.Send<ResEquip>();
    EXPECT_THAT(replies, ElementsAre("again"));
}

TEST_F(MClientTest, EveryFailureIsAReplyAndEndsTheWaiting) {
    static int waiting;
    waiting = 0;
    const platform::TestBind indicator{ports::EnableIndicatorByServer,
                                       [](bool on, std::string_view, double) { waiting = on ? waiting + 1 : 0; }};
    Equip("refused");
    Frames(1);
    EXPECT_EQ(waiting, 1);
    server.Refuse("req_Equip", eServerErrorCode::Equip_WrongPostion);
    EXPECT_EQ(waiting, 0);
    Frames(2);

    // The server now takes nothing, so the request fails on this side: one frame tries to send it,
    // a later one tells the failure.
    server.isConnected = false;
    Equip("offline");
    Frames(3);
    server.isConnected = true;

    Equip("out");
    Equip("waiting");
    // Sends only the first of the two, so ReStart meets one request that is out and one still in
    // the queue.
    Frames(1);
    MClient::ReStart();
    Frames(1);
    EXPECT_EQ(waiting, 0);

    Equip("forgotten");
    // Longer than kGrace, so the request has already got its error when the real answer comes, and
    // that answer finds nobody.
    world.Play(MClient::kGrace + 1, 0.1);
    EXPECT_EQ(waiting, 0);
    server.Send<ResEquip>();  // too late
    EXPECT_THAT(replies, ElementsAre("refused 21", "offline -1", "out -1", "waiting -1", "forgotten -1"));
}

TEST_F(MClientTest, ALostAnswerShiftsTheOthersOnlyForAWhile) {
    Equip("lost");
    Frames(1);
    // Counts the lost request as answered already, so the loop below never answers it.
    size_t answered = server.sent.size();
    // 400 steps of 0.1 seconds make 40 seconds, longer than kGrace, with a new request each
    // second. The first of them waits until the lost one has used up its 3 seconds, and from then
    // on the lost one is passed over in the matching.
    for (int i = 0; i < 400; ++i) {
        if (i % 10 == 0) Equip(std::to_string(i / 10).c_str());
        world.Frame(0.1);
        for (; answered < server.sent.size(); ++answered) server.Send<ResEquip>();
    }
    // The 40 numbered requests and the lost one each get a reply; that the last is 39 shows that
    // the answers have caught up.
    EXPECT_EQ(replies.size(), 41u);
    EXPECT_EQ(replies.back(), "39");
}

// Skills used at a steady pace. Each answer tells which use it is for, as none does in play.
struct Stream {
    const char* name;
    // Both in seconds: between two uses, and from a use to its answer.
    double interval, delay;
    int lost = -1;     // this use gets no answer
    double stall = 0;  // seconds during which nothing arrives
    // How many answers may reach the wrong use before the test fails.
    int mostWrong = 0;
};
struct StreamTest : MClientTest, testing::WithParamInterface<Stream> {};

TEST_P(StreamTest, AnswersReachTheirOwnRequest) {
    constexpr uint32_t kUses = 60;
    const Stream& play = GetParam();
    // The stall begins between two uses, after number 20. At 0.5 seconds a use that is 10.2
    // seconds in, and a stall of 4 seconds holds back the answers to uses 21 to 28, which then
    // arrive together.
    const double start = platform::Clock::Time(), stalledAt = start + 20.4 * play.interval;
    int wrong = 0;
    uint32_t used = 0;
    std::multimap<double, uint32_t> answers;
    while (used < kUses || !answers.empty()) {
        const double now = platform::Clock::Time();
        if (used < kUses && now >= start + used * play.interval) {
            // CurHp carries the number of the use, so each callback can tell whether it got its
            // own answer. An error reply isn't counted as wrong.
            MClient::OnReqUseSkill(used, 0, {this, [&wrong, used](const Reply<ResUseSkill>& reply) {
                                                 wrong += reply && reply->CurHp != used;
                                             }});
            if (int(used) != play.lost) answers.emplace(now + play.delay, used);
            ++used;
        }
        const bool isStalled = now > stalledAt && now < stalledAt + play.stall;
        // The map is sorted by due time, so the loop stops at the first answer that isn't due yet.
        for (; !isStalled && !answers.empty() && answers.begin()->first <= now; answers.erase(answers.begin())) {
            ResUseSkill answer;
            answer.CurHp = answers.begin()->second;
            server.Send(answer);
        }
        world.Frame(0.02);
    }
    EXPECT_LE(wrong, play.mostWrong);
}
// The values after the name are interval, delay, lost use, stall and tolerated mistakes. The
// stalled streams pass -1 to lose nothing, and only the slow play with a lost answer may go wrong
// once.
INSTANTIATE_TEST_SUITE_P(All, StreamTest,
                         testing::Values(Stream{"Steady", 0.5, 0.1}, Stream{"LongDelays", 0.5, 1.3},
                                         Stream{"OneLost", 1, 0.1, 20}, Stream{"OneLostInFastPlay", 0.5, 0.1, 20},
                                         Stream{"OneLostInSlowPlay", 4, 0.1, 20, 0, 1},
                                         Stream{"OneLostOnASlowLine", 1.5, 0.6, 20}, Stream{"Stalled", 0.5, 0.1, -1, 4},
                                         Stream{"StalledOnASlowLine", 0.5, 0.7, -1, 4}),
                         [](const auto& info) { return info.param.name; });

TEST_F(MClientTest, AUsedItemIsToldByItsName) {
    // No frame passes between these, so all three are out when the first answer comes.
    for (const uint32_t item : {11u, 12u, 13u})
        MClient::OnReqUseStackableItem(item, 1, MClient::kNoTarget, true,
                                       Note<ResUseStackableItem>(std::to_string(item)));
    ResUseStackableItem answer;
    for (const uint32_t item : {12u, 13u}) {  // the first answer is lost
        // The item's Tid decides: the answer for 12 must skip the older request for 11, although
        // both expect the same kind of answer.
        answer.Tid = item;
        server.Send(answer);
    }
    EXPECT_THAT(replies, ElementsAre("12", "13"));
}

TEST_F(MClientTest, ARefusedStepIsTheLatest) {
    const platform::TestBind calm{ports::IsMainPlayerTaunted, [] { return false; }};
    const platform::TestBind active{ports::IsInGameActive, [] { return true; }};
    // Sending the second step drops the first without a reply, since steps have no answer and
    // silence means success.
    for (const char* step : {"first", "second"}) {
        MClient::ReqSetMovePosition({}, Note<protocol::Message>(step));
        world.Play(1);
    }
    server.Refuse("req_SetMovePosition", eServerErrorCode::GameServerError);
    // Finds no request left, so it adds no second reply.
    server.Refuse("req_SetMovePosition", eServerErrorCode::GameServerError);
    EXPECT_THAT(replies, ElementsAre("second -1"));
}

TEST_F(MClientTest, ARoutineWaitsForTheReply) {
    // The list is passed as a parameter because the lambda is gone after this statement, while the
    // coroutine keeps its parameters until it ends.
    platform::Routines::Start([](std::vector<std::string>* replies) -> platform::Routine {
        auto reply = co_await MClient::OnReqGuildSearch("Harbour");
        replies->push_back(reply ? "found" : "none");
    }(&replies));
    Frames(1);
    EXPECT_EQ(*server.Last<ReqGuildSearch>().GuildName, "Harbour");
    server.Send<ResGuildSearch>();
    // The routine goes on in a frame, not within the server's Send.
    Frames(1);
    EXPECT_THAT(replies, ElementsAre("found"));
}

// Whatever the server does with the requests, each gets one reply, and the queue never stands still.
TEST_F(MClientTest, SurvivesAServerThatDelaysDropsRepeatsAndReorders) {
    // Dropped answers would otherwise fill the log with warnings; the old level returns before the
    // final checks.
    platform::Log::SetLevel(platform::LogLevel::Error);
    const unsigned seed = std::random_device()();
    // Prints the seed with a failure, so the run can be repeated with it.
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    const auto chance = [&](double of) { return std::uniform_real_distribution<>(0, 1)(random) < of; };

    // Expected is 1 once asked while the owner lives, and is frozen when the owner goes.
    struct Asker {
        std::unique_ptr<platform::Entity> owner = std::make_unique<platform::Entity>();
        int replies = 0, expected = 0;
    };
    // The numbers form groups: 0 to 199 ask at the start and 300 to 499 after the reset, and the
    // first hundred of each ask 200 further on from their callbacks. So each asker asks at most
    // once.
    std::vector<Asker> askers(600);
    std::function<void(size_t)> ask = [&](size_t i) {
        Asker& asker = askers[i];
        // Without an owner the callback must not run, so no reply is expected.
        asker.expected = asker.owner ? 1 : 0;
        const auto answered = [&, i](const auto&) {
            ++askers[i].replies;
            if (i % 300 < 100) ask(i + 200);  // from within the callback
        };
        if (i % 3 == 0) MClient::OnReqEquipment(1, {}, 0, {asker.owner.get(), answered});
        if (i % 3 == 1) MClient::OnReqGuildInfo({asker.owner.get(), answered});
        if (i % 3 == 2) MClient::OnReqUseUniqueItem(1, {asker.owner.get(), answered});
    };
    for (size_t i = 0; i < 200; ++i) ask(i);

    std::multimap<double, Vud::MessageType> answers;  // by when they are due
    size_t seen = 0;
    bool wasReset = false;
    double lastSent = platform::Clock::Time();
    // Ends only after 60 seconds without a new request, enough for each one still out to pass
    // kGrace.
    for (double now = lastSent; now < lastSent + 2 * MClient::kGrace; now = platform::Clock::Time()) {
        // Of the requests, 10 percent get no answer, 9 percent get two and the rest one.
        for (; seen < server.sent.size(); ++seen, lastSent = now)
            for (int copies = chance(0.1) ? 0 : chance(0.1) ? 2 : 1; copies > 0; --copies) {
                // The longest delays reach 60 seconds, twice kGrace, so some answers come after
                // their request was given up.
                const double longest = chance(0.02) ? 2 * MClient::kGrace : chance(0.2) ? 10 : 1;
                answers.emplace(now + std::uniform_real_distribution<>(0, longest)(random), server.sent[seen].type);
            }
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
        if (chance(0.02)) {
            Asker& gone = askers[size_t(std::uniform_int_distribution<>(0, 599)(random))];
            gone.owner.reset();
            // The asker keeps the replies it has: 1 if it was answered already, otherwise 0 for
            // good.
            gone.expected = gone.replies;
        }
        // The exchange runs only once more than 100 requests were seen, so the reset happens once,
        // with traffic under way.
        if (seen > 100 && !std::exchange(wasReset, true)) {  // a new connection: what was asked before is lost
            MClient::ReStart();
            answers.clear();
            for (size_t i = 300; i < 500; ++i) ask(i);
        }
        world.Frame(0.1);
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
    // Catches both a reply that never came and one that came twice.
    for (size_t i = 0; i < askers.size(); ++i) EXPECT_EQ(askers[i].replies, askers[i].expected) << i;
}

}  // namespace
