/*
 * Plays parties through the client's own requests against a practice server in the same process,
 * and compares what the client believes with what the server holds. Tests wait for conditions,
 * because neighbours answer after a delay and notices arrive later than the request. Some tests
 * change the server's party directly to reach a state quickly, and then check that the client
 * follows. The fixture supplies a run with a party in it and a way to cut and restore the
 * connection.
 */
#include "client/model/social/Party.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Contents.h"
#include "client/requests/Party.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/party/MyParty.h"

using namespace practice;

namespace {

constexpr uint32_t kAnyPurpose = 100;

struct PartyTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        // Tests use the player's actor unchecked, so none may begin before it exists.
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    struct Run : Instance {
        explicit Run(PracticeServer& server) : Instance(server, 102) {}
        void Describe(Player&) override {}
    };
    // With two neighbours.
    std::shared_ptr<Run> FoundPartyInRun() {
        MClient::OnReqCreateParty(kAnyPurpose, 1, 99, true);
        // EXPECT instead of ASSERT, because ASSERT can't be used in a function that returns a
        // value.
        EXPECT_TRUE(Counts(3));
        const auto run = std::make_shared<Run>(*practice.server);
        Start(run, {{.cuid = Me().character->Cuid()}});
        // The player has to be in the run before the neighbours are brought along, since they are
        // placed at his actor's position.
        EXPECT_TRUE(practice.Until([&] { return IsIn(*run); }));
        Party& party = *PartyOf(*practice.server, Me().character->Cuid());
        ChangeState(*practice.server, party, projectvosk_enum::ePartyState::ePartyState_InMode);
        BringAlong(*practice.server, party, *run->stage, ActorOf(Me())->position);
        // The caller holds the run, so its stage can still be compared after the connection was
        // cut.
        return run;
    }
    // There is no actor while he is between stages or signed out, so that is asked first.
    bool IsIn(const Run& run) { return ActorOf(Me()) && StageOf(Me()) == run.stage.get(); }
    void CutTheLine() {
        practice.server->game.CutConnections();
        // Without this wait the old player, not yet dropped, could satisfy the condition below at
        // once, and nothing would have been tested.
        ASSERT_TRUE(Comes([this] { return practice.server->game.Players().empty(); }));
        PressWhatUntil(
            [] {  // also by way of the title
                ui::Node* start = Reach("gameStartBtn");
                return start ? start : Reach("loginButton");
            },
            [this] { return !practice.server->game.Players().empty() && ActorOf(Me()); }, "coming back");
    }
    bool Counts(int members) {
        // Reads the client's count, so it also waits for the server's notice to arrive.
        return practice.Until([=] { return UIPartyManager::GetMemberCount() == members; }, kFrame);
    }
};

}  // namespace

TEST_F(PartyTest, NeighboursJoinByThemselvesAndTheirBarsFall) {
    // With true at the end the tests count on two neighbours joining, which makes three; with
    // false the founder stays alone.
    MClient::OnReqCreateParty(kAnyPurpose, 1, 99, true);
    ASSERT_TRUE(Counts(3));
    EXPECT_TRUE(UIPartyManager::IsLeader());
    // Whoever was taken in must no longer be listed as asking.
    EXPECT_TRUE(NetData::GetPartySignupList().empty());

    const uint64_t other = NetData::GetPartyInfoCharacters().back()->Cuid;
    const auto [actor, stage] = WhereIs(*practice.server, other);
    ASSERT_TRUE(actor) << "who joins comes to the leader";
    ChangeHealth(*stage, *actor, -100);
    // The server's members tick notices the lower health and tells the party; the client's bar
    // must follow without a request.
    EXPECT_TRUE(practice.Until([=] {
        const auto& health = *NetData::GetPartyCharacterData(other)->HpInfo;
        return health.CurHp < health.MaxHp;
    }));

    MClient::OnReqKickPartyMember(other);
    EXPECT_TRUE(Counts(2));
    MClient::OnReqLeaveParty();
    EXPECT_TRUE(practice.Until([] { return !UIPartyManager::hasNormalParty(); }));
    EXPECT_FALSE(PartyOf(*practice.server, NetData::GetCharInfoCuid()));
}

TEST_F(PartyTest, FourDontFitIntoTheTowerOfThree) {
    using projectvosk_enum::eContentsType;
    constexpr uint32_t kTower = 38;
    MClient::OnReqCreateParty(kAnyPurpose, 1, 99, false);
    ASSERT_TRUE(Counts(1));
    Party& party = *PartyOf(*practice.server, Me().character->Cuid());
    // Joined on the server directly, which spares the delay with which invited neighbours answer.
    for (const char* name : {"Rowan", "Tilda", "Marit"}) Join(*practice.server, party, FindNeighbour(name)->id);
    ASSERT_TRUE(Counts(4));
    const auto isRefused = [this](auto ask) {
        // The request is passed as a parameter, not captured: a coroutine keeps its parameters,
        // while the captures of a temporary lambda are gone after its first pause.
        const auto code = practice.Await([](auto ask) -> platform::Task<int32_t> {
            const auto reply = co_await ask();
            co_return reply.error ? int32_t(projectvosk_enum::eServerErrorCode(reply.error->Code)) : 0;
        }(ask));
        // Only this one error counts as refused, so the two EXPECT_FALSE at the end would also
        // accept a different error.
        return code == int32_t(projectvosk_enum::eServerErrorCode::Party_MemberCount);
    };
    const auto* floor = GameCoreGroupLowData::GetStageTowerInfoByFloor(kTower, 1);
    ASSERT_TRUE(floor);
    const auto change = [] { return MClient::OnReqChangePartyGoal(int32_t(kTower), 1, 99, false); };
    const auto enter = [floor] {
        return MClient::ReqPartyEnterModeAgree(eContentsType::eContentsType_ProofTower, floor->TID, 0);
    };
    EXPECT_TRUE(isRefused(change));
    EXPECT_TRUE(isRefused(enter));
    // A refused change must leave the old goal in place.
    EXPECT_EQ(party.goal, kAnyPurpose);
    // From four members to three, after which the same two requests must pass. The new goal is set
    // first and then entered.
    Leave(*practice.server, party.members.back(), true);
    EXPECT_FALSE(isRefused(change));
    EXPECT_FALSE(isRefused(enter));
}

TEST_F(PartyTest, TeleportsToAMemberWithinItsRun) {
    const auto run = FoundPartyInRun();
    const uint64_t other = NetData::GetPartyInfoCharacters().back()->Cuid;
    GiveStack(Me(), uint32_t(GameCoreGroupLowData::GetConfigValue1_Tid(90212)), 1000);

    const auto reply = practice.Await([](uint64_t who) -> platform::Task<bool> {
        co_return bool(co_await MClient::OnReqTeleportToPartyMember(who));
    }(other));
    // The first part says that an answer came in time, the second that it was a success.
    ASSERT_TRUE(reply && *reply);
    // Compares the very stage, so landing in another copy of the same map would fail.
    EXPECT_TRUE(practice.Until([&] { return IsIn(*run); })) << "still in the run";
    EXPECT_EQ(InstanceOf(Me()), run.get());

    MClient::OnReqLeaveParty();
    ASSERT_TRUE(practice.Until([] { return !UIPartyManager::hasNormalParty(); }));
    // The members tick skips a party of neighbours alone, so it can't be what clears this.
    EXPECT_FALSE(WhereIs(*practice.server, other).actor->companion) << "nobody follows who has left";
}

TEST_F(PartyTest, KeepsThePlaceOfWhoIsAwayForAMinute) {
    MClient::OnReqCreateParty(kAnyPurpose, 1, 99, true);
    ASSERT_TRUE(Counts(3));
    // Twice, so that coming back once is shown not to use up the right to the place.
    for (int times : {1, 2}) {
        SCOPED_TRACE(times);
        CutTheLine();
        EXPECT_TRUE(Counts(3));
        EXPECT_TRUE(UIPartyManager::IsLeader());
    }
    // The exit button is inside the menu, so the menu is opened first if the button can't be
    // reached.
    const auto leave = [] {
        ui::Node* exit = Reach("menuListExitBtn");
        return exit ? exit : Reach("menuListBtn");
    };
    PressWhatUntil(
        leave, [this] { return practice.server->game.Players().empty(); }, "leaving");
    // A little more than the minute for which the place is kept.
    Wait(62);
    // The player has left the server by now, so the cuid comes from the saved character.
    EXPECT_FALSE(PartyOf(*practice.server, Mine().Cuid()));
    ASSERT_TRUE(practice.WalkIntoTown());
    Wait(2);
    EXPECT_FALSE(UIPartyManager::hasNormalParty());
}

TEST_F(PartyTest, ARunKeepsItsPartyThroughACutLine) {
    const auto run = FoundPartyInRun();
    CutTheLine();
    ASSERT_TRUE(practice.Until([&] { return IsIn(*run); }));
    EXPECT_TRUE(Counts(3));
    EXPECT_TRUE(UIPartyManager::IsLeader());
}

TEST_F(PartyTest, TakesWhoSignsUpIntoANeighboursParty) {
    const auto reply = practice.Await([]() -> platform::Task<bool> {
        const auto list = co_await MClient::OnReqPartyList(kAnyPurpose);
        // The neighbours found three parties of their own when the server starts ticking; fewer
        // means the list isn't complete.
        if (!list || list->party_list.size() < 3) co_return false;
        co_return bool(co_await MClient::OnReqPartySignup({int64_t(list->party_list[0]->party_oid)}));
    }());
    ASSERT_TRUE(reply && *reply);
    // The reply only confirms the request. Joining follows when AnswerSignup runs 2 seconds later,
    // so the count is waited for.
    EXPECT_TRUE(Counts(3)) << "Bertram, Fenja and the player";
    EXPECT_FALSE(UIPartyManager::IsLeader());
}

TEST_F(PartyTest, WhoLeadsNextAnswersThoseWhoAskedBefore) {
    constexpr uint64_t kGone = 77;
    const uint64_t me = Me().character->Cuid();
    // The leader's id belongs to nobody in the game, so there is no client that could answer a
    // signup for him.
    Party& party = Found(*practice.server, kGone, kAnyPurpose, 1, 99);
    Join(*practice.server, party, me);
    projectvosk_messages::NotiPartySignupAccept admitted;
    admitted.party_info = InfoOf(*practice.server, party);
    // Founded and joined on the server alone, the party has to be made known to the client by
    // hand.
    Me().Send(admitted);
    const uint64_t rowan = FindNeighbour("Rowan")->id;
    auto& asks = protocol::Add(party.signups);
    asks.cuid = rowan;
    asks.character_level = 5;
    // The leadership passes to the player while the signup is still open. The neighbour must then
    // be taken in without a press from the test.
    Leave(*practice.server, kGone);
    ASSERT_TRUE(Comes([] { return UIPartyManager::IsLeader(); }));
    EXPECT_TRUE(Comes([=] { return NetData::GetPartyCharacterData(rowan); }));
}

TEST_F(PartyTest, WhoAskedAndHasGoneLeavesTheListThoughTakingHimIsRefused) {
    constexpr uint64_t kGone = 77;
    MClient::OnReqCreateParty(kAnyPurpose, 99, 99, false);
    ASSERT_TRUE(Counts(1));
    projectvosk_messages::NotiAddPartySignupList asks;
    protocol::Add(asks.party_signupinfo_list).cuid = kGone;
    // The same applicant is put on the server's list and sent to the client, so that both sides
    // start out equal.
    PartyOf(*practice.server, Me().character->Cuid())->signups = asks.party_signupinfo_list;
    Me().Send(asks);
    const auto reply = practice.Await(
        []() -> platform::Task<bool> { co_return bool(co_await MClient::OnReqPartySignupAccept(kGone, true)); }());
    // An answer must come and must be a refusal; no answer at all would fail here too.
    EXPECT_TRUE(reply && !*reply);
    EXPECT_TRUE(Comes([] { return NetData::GetPartySignupList().empty(); }));
}

TEST_F(PartyTest, BothSidesAgreeWhoIsInItWhateverGoesWrong) {
    const uint64_t me = Me().character->Cuid();
    const auto isAgreed = [=, this](bool isIn) {
        const auto& players = practice.server->game.Players();
        // Client and server are each compared with the wanted state, so it isn't enough that they
        // agree on the wrong one. The negations turn the pointer into a bool.
        return !players.empty() && ActorOf(*players[0]) && ports::IsInGameActive() &&
               UIPartyManager::hasNormalParty() == isIn && !PartyOf(*practice.server, me) == !isIn;
    };
    // Also over a new connection, or a new sign-in.
    const auto askUntil = [&](bool isIn, auto ask) {
        PressWhatUntil(
            [&]() -> ui::Node* {
                for (const char* button : {"gameStartBtn", "loginButton"})
                    if (ui::Node* found = Reach(button)) return found;
                // Asks only while the client's view differs from the wanted one. It returns no
                // button, since the request itself is the step; buttons of the title come first,
                // because a fault may have led back there.
                if (ports::IsInGameActive() && UIPartyManager::hasNormalParty() != isIn) ask();
                return nullptr;
            },
            [&] { return isAgreed(isIn); }, "asking");
    };
    // The body runs once per fault, and founding and leaving must both come to rest in agreement
    // before the next one begins.
    ForEachFault({"res_CreateParty", "res_LeaveParty"}, [&] {
        askUntil(true, [] { MClient::OnReqCreateParty(kAnyPurpose, 1, 99, false); });
        askUntil(false, [] { MClient::OnReqLeaveParty(); });
        Wait(5);  // what was asked twice would leave the next party
    });
}
