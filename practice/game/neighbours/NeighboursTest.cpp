/*
 * Tests the neighbours in three settings. The hunt fixture puts six of them into an arena with
 * chosen monsters and records whom they attack. The town fixture follows one of them through
 * travel, death and return on a practice server. The invitation test needs neither, as it fills in
 * a bare Character by hand.
 */
#include "practice/game/neighbours/Neighbours.h"

#include "practice/PlayTest.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/world/Arena.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/record_guild.h"
#include "protocol/record_item.h"

using namespace practice;

namespace {

struct NeighboursTest : PlayTest {
    // The wait matters because the test dereferences ActorOf(Me()). A fatal failure here keeps the
    // test body from running.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
};

struct NeighboursHuntTest : Arena {
    NeighboursHuntTest() {
        // The first six rows of the table, all put near the player.
        for (const Neighbour& each : AllNeighbours().first(6)) Bring(stage, each, me->position);
    }
    // One that comes again, as those do that live there.
    uint64_t AddWild(uint32_t tid, float away) {
        Actor& added = AddMonster(tid, away);
        // An empty follower is enough to set it apart from what AddMonster leaves behind, and the
        // first test depends on that difference.
        added.follower = [](Stage&) {};
        added.fighting.swingsAt = 1e9;  // it only suffers
        return added.Id();
    }
    // Whom they choose in five minutes.
    std::set<uint64_t> Prey() {
        // Each of the 300 rounds passes one second, notes the targets and hands Attack a 0. So
        // they have to choose again and again, and one long fight can't hide their other choices.
        // The set merges repeats.
        std::set<uint64_t> prey;
        for (int second = 0; second < 300; ++second) {
            Pass(1);
            // A neighbour is an actor of the player type without a player behind it, which keeps
            // the tester's own target out of the result.
            for (const auto& [id, actor] : stage.All())
                if (!actor->player && actor->Is(eActorType::Player) && actor->fighting.target) {
                    prey.insert(actor->fighting.target);
                    Attack(stage, *actor, 0);
                }
        }
        return prey;
    }
};

}  // namespace

TEST_F(NeighboursHuntTest, LeaveToOthersWhatIsTheirs) {
    constexpr uint32_t kRat = 1001, kGreymane = 1007;
    // The distances are 1, 2, 3 and 12, and the one expected first is the farthest. Nearness alone
    // would give a different answer.
    const uint64_t placed = AddMonster(kRat, 1).Id(), fought = AddWild(kRat, 2), greymane = AddWild(kGreymane, 3),
                   rat = AddWild(kRat, 12);
    me->fighting.swingsAt = 1e9;  // its fight has no end
    Attack(stage, *me, fought);
    EXPECT_EQ(Prey(), std::set{rat});

    // The same monster that they left alone a moment ago becomes their prey, since the one they go
    // with now fights it.
    Attack(stage, *me, greymane);
    for (const auto& [id, actor] : stage.All())
        if (actor->Is(eActorType::Player) && !actor->player) actor->companion = me->Id();
    EXPECT_EQ(Prey(), std::set{greymane}) << "whoever goes with a player helps him";

    // The companions are released first, or they would still follow the player's fight instead of
    // choosing for themselves.
    for (const auto& [id, actor] : stage.All()) actor->companion = 0;
    for (const uint64_t id : {fought, greymane, rat}) stage.Remove(id);  // each would take the one that is nearest to it
    stage.isInstance = true;
    EXPECT_EQ(Prey(), std::set{placed}) << "there all fight the same";
}

TEST_F(NeighboursTest, TurnsUpAnywhereAndReturnsAsTheSameAfterADeath) {
    const Neighbour& tancred = *FindNeighbour("tancred");
    EXPECT_EQ(FindNeighbour(tancred.id), &tancred);
    EXPECT_FALSE(FindNeighbour("Nobody"));
    // A neighbour's name can't be taken by a player.
    EXPECT_THROW(CheckName(Me(), "Tancred"), Refused);

    constexpr uint32_t kCellar = 102;
    Travel(Me(), kCellar, {});
    // The arrival has to be awaited, because the stage and the actor are dereferenced right after
    // it.
    ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    Stage& stage = *StageOf(Me());
    ASSERT_EQ(stage.tid, kCellar);
    Bring(stage, tancred, ActorOf(Me())->position);
    // His table id is also his actor's id, so it serves for looking him up in what the player sees
    // and on the stage.
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me())->sees.contains(tancred.id); }));

    ChangeHealth(stage, *stage.Find(tancred.id), -100'000);
    // Called for meanwhile, it stands there at once, and its body's removal doesn't take it away.
    Actor& again = Bring(stage, tancred, ActorOf(Me())->position);
    again.mind = {};
    const double end = platform::Clock::Time() + 20;
    // This wait ends either after 20 seconds or as soon as he vanishes, and both count as success.
    // The check after it tells the two apart.
    EXPECT_TRUE(practice.Until([&] { return platform::Clock::Time() > end || !stage.Find(tancred.id); }, kFrame));
    ASSERT_TRUE(stage.Find(tancred.id));
    // The same address means that he stayed, and wasn't removed and put there anew.
    EXPECT_EQ(stage.Find(tancred.id), &again);
    ChangeHealth(stage, again, -100'000);
    // The body has to go first. Without this wait the next one would be met at once by the body
    // that still lies there.
    EXPECT_TRUE(practice.Until([&] { return !stage.Find(tancred.id); }, kFrame));
    EXPECT_TRUE(practice.Until([&] { return stage.Find(tancred.id); }, kFrame));
}

TEST(LetsInviteTest, KeepsOutOnlyWhomTheOptionsMean) {
    using enum projectvosk_enum::eGameOptionType;
    constexpr uint64_t kFriend = 7, kStranger = 8, kGuild = 70, kOther = 71;
    Character invited;
    protocol::Add(invited.state.listFriendDataMsg).Cuid = kFriend;
    invited.state.GuildTotalInfo.Ensure().GuildInfo.Ensure().Gsn = kGuild;
    // Options add up from here to the end, so each check depends on the ones turned on before it.
    const auto turnOn = [&](projectvosk_enum::eGameOptionType type) {
        auto& option = protocol::Add(invited.state.listGameOptionInfo);
        option.GameOptionType = type;
        option.OptionValue = 1;
    };
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kStranger, 0));
    turnOn(eGameOptionType_NotPartyInvitation);
    // Without an exception the refusal keeps out even a friend from the same guild.
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kFriend, kGuild));
    // Refusing parties leaves the other kinds of invitation open.
    EXPECT_TRUE(LetsInvite(invited, Invitation::Friend, kStranger, 0));
    turnOn(eGameOptionType_NotPartyInvitationFriendExclude);
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kFriend, 0));
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kStranger, kGuild));
    turnOn(eGameOptionType_NotPartyInvitationGuildExclude);
    EXPECT_TRUE(LetsInvite(invited, Invitation::Party, kStranger, kGuild));
    // The exception asks for the same guild, 70, so an inviter from 71 stays out.
    EXPECT_FALSE(LetsInvite(invited, Invitation::Party, kStranger, kOther));
}
