#include "client/model/social/Party.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Party.h"
#include "practice/PlayTest.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "rules/party/MyParty.h"

using namespace practice;

namespace {

constexpr uint32_t kAnyPurpose = 100;

struct PartyTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    bool Counts(int members) {
        return practice.Until([=] { return UIPartyManager::GetMemberCount() == members; }, kFrame);
    }
};

}  // namespace

TEST_F(PartyTest, NeighboursJoinByThemselvesAndTheirBarsFall) {
    MClient::OnReqCreateParty(kAnyPurpose, 1, 99, true);
    ASSERT_TRUE(Counts(3));
    EXPECT_TRUE(UIPartyManager::IsLeader());
    EXPECT_TRUE(NetData::GetPartySignupList().empty());

    const uint64_t other = NetData::GetPartyInfoCharacters().back()->Cuid;
    const auto [actor, stage] = WhereIs(*practice.server, other);
    ASSERT_TRUE(actor) << "who joins comes to the leader";
    ChangeHealth(*stage, *actor, -100);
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

TEST_F(PartyTest, ANewSignInIsInNoParty) {
    MClient::OnReqCreateParty(kAnyPurpose, 1, 99, false);
    ASSERT_TRUE(Counts(1));
    practice.server->game.CutConnections();
    PressUntil("gameStartBtn", [&] { return !practice.server->game.Players().empty() && ActorOf(Me()); });
    EXPECT_TRUE(practice.Until([] { return !UIPartyManager::hasNormalParty(); }));
}

TEST_F(PartyTest, TakesWhoSignsUpIntoANeighboursParty) {
    const auto reply = practice.Await([]() -> platform::Task<bool> {
        const auto list = co_await MClient::OnReqPartyList(kAnyPurpose);
        if (!list || list->party_list.size() < 3) co_return false;
        co_return bool(co_await MClient::OnReqPartySignup({int64_t(list->party_list[0]->party_oid)}));
    }());
    ASSERT_TRUE(reply && *reply);
    EXPECT_TRUE(Counts(3)) << "Bertram, Fenja and the player";
    EXPECT_FALSE(UIPartyManager::IsLeader());
}
