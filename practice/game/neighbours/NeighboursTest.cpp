#include "practice/game/neighbours/Neighbours.h"

#include "practice/PlayTest.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/record_guild.h"
#include "protocol/record_item.h"

using namespace practice;

namespace {

struct NeighboursTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
};

}  // namespace

TEST_F(NeighboursTest, TurnsUpAnywhereAndReturnsAsTheSameAfterADeath) {
    const Neighbour& tancred = *FindNeighbour("tancred");
    EXPECT_EQ(FindNeighbour(tancred.id), &tancred);
    EXPECT_FALSE(FindNeighbour("Nobody"));
    EXPECT_THROW(CheckName(Me(), "Tancred"), Refused);

    constexpr uint32_t kCellar = 102;
    Travel(Me(), kCellar, {});
    ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    Stage& stage = *StageOf(Me());
    ASSERT_EQ(stage.tid, kCellar);
    Bring(stage, tancred, ActorOf(Me())->position);
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me())->sees.contains(tancred.id); }));

    ChangeHealth(stage, *stage.Find(tancred.id), -100'000);
    // Called for meanwhile, it stands there at once, and its body's removal doesn't take it away.
    Actor& again = Bring(stage, tancred, ActorOf(Me())->position);
    again.mind = {};
    const double end = platform::Clock::Time() + 20;
    EXPECT_TRUE(practice.Until([&] { return platform::Clock::Time() > end || !stage.Find(tancred.id); }, kFrame));
    ASSERT_TRUE(stage.Find(tancred.id));
    EXPECT_EQ(stage.Find(tancred.id), &again);
    ChangeHealth(stage, again, -100'000);
    EXPECT_TRUE(practice.Until([&] { return !stage.Find(tancred.id); }, kFrame));
    EXPECT_TRUE(practice.Until([&] { return stage.Find(tancred.id); }, kFrame));
}

TEST(LetsInviteTest, KeepsOutOnlyWhomTheOptionsMean) {
    using enum projectvosk_enum::eGameOptionType;
    constexpr uint64_t kFriend = 7, kStranger = 8, kGuild = 70, kOther = 71;
    Character invited;
    protocol::Add(invited.state.listFriendDataMsg).Cuid = kFriend;
    invited.state.GuildTotalInfo.Ensure().GuildInfo.Ensure().Gsn = kGuild;
    const auto turnOn = [&](projectvosk_enum::eGameOptionType type) {
        auto& option = protocol::Add(invited.state.listGameOptionInfo);
        option.GameOptionType = type;
        option.OptionValue = 1;
    };
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kStranger, 0));
    turnOn(eGameOptionType_NotPartyInvitation);
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kFriend, kGuild));
    EXPECT_TRUE(LetsInvite(invited, Invitation::Friend, kStranger, 0));
    turnOn(eGameOptionType_NotPartyInvitationFriendExclude);
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kFriend, 0));
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kStranger, kGuild));
    turnOn(eGameOptionType_NotPartyInvitationGuildExclude);
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kStranger, kGuild));
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kStranger, kOther));
}
