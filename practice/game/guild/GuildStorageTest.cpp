/*
 * Follows what a guild owns, from raid loot through claiming, selling, sharing and deleting to the
 * money spent on slots and skills. Buttons are pressed in the client while the server's Guild
 * object is read, and sometimes changed, directly, so a test can check both sides or make another
 * member act in between. The server changes first and the client learns of it later, which is why
 * many steps poll or wait before the next press. Founding a guild gives a test one whose stock and
 * members it controls.
 */
#include "client/model/contents/Dungeons.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/guild/GuildStorage.h"
#include "client/model/items/Items.h"
#include "client/requests/GuildRaid.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/boss/UIDungeonCommonBossInfoPopup.h"
#include "features/guild/skills/SkillPage.h"
#include "features/guild/storage/GuildSales.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "hud/battle/SharedTargets.h"
#include "hud/panel/UIHUDPanel.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/GuildPlay.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Storage.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/guild/GuildRaids.h"
#include "ui/popup/FadeInOut.h"
#include "world/units/UnitBase.h"

using namespace practice;

namespace {

// Gold is the same item 2 that Found drops for the player.
constexpr uint32_t kGold = 2, kScroll = 210201, kPotion = 220102;

struct GuildStorageTest : GuildPlay {
    // Opens the window anew before choosing the view, so choices made in an earlier view are gone.
    // The tests use 0 for the stock, 1 for sales, 2 for proceeds, 3 for fresh loot and 4 for past
    // loot.
    void ShowView(int view) {
        Open(eGuildTab::Storage);
        ui::test::Press(Window().storagePage.views[view]);
        Wait();
    }
};

}  // namespace

TEST_F(GuildStorageTest, TradesWithItsMembers) {
    Join("Lantern Watch");
    DropItem(Me(), kGold, 1000);
    Open(eGuildTab::Storage);
    Look("guild-storage");
    ui::test::Press(Window().storagePage.views[1]);
    Wait();
    Look("guild-sales");
    // Counted beforehand because the player may own some already; the sale that is bought holds
    // two.
    const uint64_t scrolls = NetData::GetStackableItemCount(kScroll);
    Press("actionBtn");  // of the last one
    Look("guild-buying");
    Press("buyBtn");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetStackableItemCount(kScroll) == scrolls + 2; }, kFrame));
    Wait();
    for (int view = 2; view < 6; ++view) {
        ui::test::Press(Window().storagePage.views[view]);
        Wait();
        Look("guild-storage-" + std::to_string(view));
    }
}

TEST_F(GuildStorageTest, ARaidThatWasSleptThroughTakesNoOtherDaysPlace) {
    constexpr uint32_t kDen = 5501;
    Found("Ravens");
    GiveGuildExp(*GuildOf(Me()), 9000);
    DropItem(Me(), kGold, 5000);
    Open(eGuildTab::GuildRaid);
    Press("openBtn");
    Press("enterBtn");
    // The instance doesn't exist until the player has entered, so its presence is checked before
    // its phase.
    ASSERT_TRUE(Comes([this] { return InstanceOf(Me()) && InstanceOf(Me())->phase == Instance::Phase::Play; }));
    const auto state = [] { return UIGuildManager::GetGuildDungeonState(kDen, true); };
    // Nine hours carry the clock over the daily reset while the raid is still being fought. It
    // must neither be ended by that nor use up the new day's raid.
    practice.world.clock.Advance(9 * 3600);  // past the reset
    Wait(2);
    EXPECT_EQ(InstanceOf(Me())->phase, Instance::Phase::Play);
    EXPECT_EQ(state(), eGuildRaidState::Open) << "it goes on";
    InstanceOf(Me())->LeadBack();
    // Once the old raid is over, the guild may open another one, so yesterday's didn't count for
    // today.
    EXPECT_TRUE(Comes([&] { return state() == eGuildRaidState::OpenPossible; }));
}

// From the boss to the storage, to a buyer, and back as money.
TEST_F(GuildStorageTest, BeatsABossAndSellsItsLoot) {
    constexpr uint32_t kDen = 5501;
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    GiveGuildExp(guild, 9000);
    DropItem(Me(), kGold, 5000);
    Open(eGuildTab::GuildRaid);
    Look("guild-raids");
    ui::test::Press(Window().raidPage.raids.At(0)->infoBtn);
    Look("guild-raid-boss");
    UIMgr::GetPanel<UIDungeonCommonBossInfoPopup>()->tabs.Select(1);
    Look("guild-raid-loot");
    ClosePopups();
    Press("openBtn");
    Wait(2);
    Look("guild-raid-open");
    Press("enterBtn");
    // The player has no actor while he changes stages, so that is asked first.
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me()) && StageOf(Me())->tid == kDen; }, kFrame));
    ASSERT_TRUE(practice.Until([&] { return InstanceOf(Me())->phase == Instance::Phase::Play; }, kFrame));
    // Being in the instance doesn't make one a raider; the raid is entered separately, before a
    // common target is named.
    MClient::OnReqGuildRaiderEnter();
    ASSERT_TRUE(practice.Until([] { return NetData::HaveGuildRaidPary(); }, kFrame));
    // The boss strikes first, and under the curtain nobody can be named.
    ASSERT_TRUE(Comes([] {
        return UIMgr::isOpenPanel<UIHUDPanel>() && !UIMgr::isOpenPanel<FadeInOut>() && MyUnit().GetAttackTargetUnit();
    }));
    ui::test::Press(UIMgr::GetPanel<UIHUDPanel>()->hudShareTarget.guildAttackGroup.button);
    EXPECT_TRUE(practice.Until([] { return ShareTargetMgr::GetRaidTarget() != 0; }, kFrame)) << "whom all shall fight";
    Look("guild-raid-fight");
    practice.world.clock.Advance(3 * 3600);  // with the machine asleep
    Wait(2);
    EXPECT_EQ(InstanceOf(Me())->phase, Instance::Phase::Play);
    // The end of the run must have moved along with the three hours that were skipped, or the
    // fight would be over by the client's clock.
    EXPECT_GT(NetData::runLimit->end, ServerTime::Now());
    const auto& gates = StageOf(Me())->plan.gates;
    ASSERT_FALSE(gates.empty()) << "its scene has stairs";
    // Puts the player right on the first gate of the stage, which would lead elsewhere in ordinary
    // play.
    InstanceOf(Me())->MoveTo(Me(), StageOf(Me())->OnGround({gates[0].x, 0, gates[0].z}));
    Wait();
    EXPECT_EQ(StageOf(Me())->tid, kDen) << "they don't lead out of the fight";
    // Health is set to nothing directly, and the server then has to notice the deaths, hand out
    // the loot and lead everyone back.
    for (const auto& [id, actor] : StageOf(Me())->All())
        if (actor->Is(eActorType::Monster)) HealthOf(*actor).CurHp = 0;
    ASSERT_TRUE(practice.Until([&] { return !guild.storage.drops.empty(); }, kFrame)) << "its loot waits at home";
    EXPECT_EQ(guild.storage.fights.at(0).members.size(), 1u);
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me()) && StageOf(Me())->tid != kDen; }, kFrame));
    Await("menuListBtn");

    ShowView(3);
    // Watches the server's storage, where the forty potions arrive before the client has heard of
    // them.
    PressUntil("actionBtn", [&] { return CountInStorage(guild, kPotion) == 40; });
    Wait();  // until the answer has come
    ui::test::Press(Window().storagePage.views[4]);
    Wait();
    Look("guild-past-loot");
    Press("contributionBtn");
    Look("guild-contributions");
    ClosePopups();

    Admit(*practice.server, guild, FindSomebody(*practice.server, "Corvin"));  // who buys it
    ShowView(0);
    PressCell(kPotion);
    Look("guild-thing");
    Press("dismantleBtn");
    // The whole stack is offered for a total of 1000, not 1000 apiece.
    Press("maxBtn");
    Type("totalInput", "1000");
    Look("guild-selling");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([&] { return guild.storage.sales.size() == 1; }, kFrame));
    // Goods leave the storage when they are offered, not when they are bought, so they can't be
    // sold or used twice.
    EXPECT_EQ(CountInStorage(guild, kPotion), 0u);
    ASSERT_TRUE(practice.Until([&] { return guild.storage.sales[0]->SellType == 1; }, 0.2)) << "somebody buys it";
    ShowView(2);
    Press("allOkBtn");
    const uint64_t gold = CountInStorage(guild, kGold);
    // Of the price of 1000 the guild receives 950, as a twentieth is kept back. The next line
    // waits for the client to show the same sum.
    ASSERT_TRUE(practice.Until([&] { return CountInStorage(guild, kGold) == gold + 950; }, kFrame));
    EXPECT_TRUE(practice.Until([&] { return NetData::GetGuildStorageStackableItemCnt(kGold) == gold + 950; }, kFrame));
}

TEST_F(GuildStorageTest, ARaidBringsWhatItsWindowLists) {
    using namespace GameCoreGroupLowData;
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    std::set<uint32_t> powers;  // of gear
    for (const auto* raid : GetStageDungeonInfoListByContentsType(eContentsType::GuildRaid)) {
        const auto* boss = GetMonsterByTid(GetStageDungeonSubInfoByDungeonStage(raid->DungeonGroup)->Boss);
        // What the window promises is the boss's ordinary drops together with its extra ones. Both
        // sides are sets, so repeated entries and repeated finds don't matter.
        std::set<uint32_t> listed, found;
        for (const auto* reward : GetRewardsOfDropGroup(boss->ItemDropID)) listed.insert(reward->DropRewardID);
        for (const auto* extra : GetDropExtrasByGroup(boss->BossExtraDropGroup)) listed.insert(extra->ExtraRewardID);
        // Draws until everything listed has turned up, at most 5000 times. A thing that isn't
        // listed can never be removed from the found set, so one such find makes the comparison
        // fail.
        for (int time = 0; time < 5000 && found != listed; ++time) {
            // Emptied before each draw, so that the check below proves that this very draw brought
            // something.
            guild.storage.drops.clear();
            AddLoot(*practice.server, guild, boss->TID, {{Mine().Cuid(), 1}});
            ASSERT_FALSE(guild.storage.drops.empty()) << raid->TID;
            for (const auto& drop : guild.storage.drops) {
                found.insert(drop->ItemId);
                // Only things with a serial number of their own have a power drawn for them; the
                // others are left out, as their zero would spoil the last check.
                if (drop->ItemGsn) powers.insert(drop->PowerId);
            }
        }
        EXPECT_EQ(found, listed) << raid->TID;
    }
    EXPECT_GT(powers.size(), 1u) << "it is drawn";
    EXPECT_FALSE(powers.contains(0));
}

TEST_F(GuildStorageTest, GrowsAndIsTidiedUp) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    // Stock fills the guild with known goods, among them 60,000 gold, from which the sums below
    // are reckoned.
    Stock(*practice.server, guild);
    ShowView(0);
    PressCell(0);
    Press("btnPlus");
    Look("guild-slots");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([&] { return guild.info->StorageSlotCnt == 2; }, kFrame));
    // The new slot cost 1000, paid by the guild and not by the player, which leaves 59,000.
    EXPECT_EQ(CountInStorage(guild, kGold), 60'000u - 1000);

    PressCell(kScroll);
    Press("deleteBtn");
    Wait();
    PressCell(kScroll);
    Wait();
    PressCell(kScroll);  // the second press takes it
    Press("maxBtn");
    Press("okBtn");
    Look("guild-deleting");
    Press("DeleteButton");
    EXPECT_TRUE(practice.Until([&] { return CountInStorage(guild, kScroll) == 0; }, kFrame));
    ClosePopups();

    PressCell(kGold);
    Press("magicGiveBtn");  // shares it out
    Look("guild-sharing");
    Press("pressBtn");
    Press("okBtn");
    Look("guild-shares");
    // The founder is the sole member, so the largest share is all that remains: 60,000 less the
    // 1000 for the slot. His own gold is read before the shares are confirmed.
    const uint64_t gold = CountOf(Mine(), kGold);
    Press("maxBtn");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return CountOf(Mine(), kGold) == gold + 59'000; }, kFrame));
}

TEST_F(GuildStorageTest, FollowsWhatChangesMeanwhile) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    Stock(*practice.server, guild);
    ShowView(1);
    Press("actionBtn");
    // The sale is closed on the server while the client still shows its question. Cancelling then
    // comes too late, and the client has to drop the sale from its list.
    Sold(guild, guild.storage.sales.back(), FindSomebody(*practice.server, "Corvin"));  // he was faster
    Press("cancelBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([] { return UIGuildManager::GetValidGuildStorageSellInfoList().size() == 1; }));
    DropItem(Me(), kGold, 1000);
    Press("actionBtn");
    // The other of the two sales goes the same way while its buying window is open, so that window
    // must close by itself.
    Sold(guild, guild.storage.sales.front(), FindSomebody(*practice.server, "Corvin"));  // and again
    Press("buyBtn");
    EXPECT_TRUE(Comes([] { return UIGuildManager::GetValidGuildStorageSellInfoList().empty() && !Reach("buyBtn"); }));
    Wait();
    EXPECT_TRUE(Reach("closeBtn", Window())) << "nothing more to buy, so its window is gone";

    ShowView(0);
    PressCell(kScroll);
    Press("deleteBtn");
    Wait();
    PressCell(kScroll);
    Wait();
    PressCell(kScroll);
    // The count starts at one, so two presses make three. The cell then shows the nine that would
    // be left, though nothing has been deleted yet.
    for (int more = 1; more < 3; ++more) Press("btnPlus");
    Press("okBtn");
    Wait();
    Look("guild-three-chosen");
    EXPECT_EQ(static_cast<InvenObject*>(CellOf(kScroll))->Face().text, "x9") << "of twelve";

    Open(eGuildTab::Skills);
    Press("activateOkBtn");
    Press("okBtn");
    ASSERT_TRUE(Comes([] { return NetData::GetGuildSkillInfoBySkillGroup(1); }));
    Wait();
    EXPECT_FALSE(Reach("activateOkBtn"));
    // Shortens the client's own record to three more seconds, so the button must return by the
    // passing of time, without word from the server.
    NetData::GetGuildSkillInfoBySkillGroup(1)->ExpireDT = ServerTime::NowMilliseconds() + 3000;
    EXPECT_TRUE(Comes([] { return Reach("activateOkBtn"); })) << "it has ended";

    Press("activateOkBtn");
    // Now the server's record runs for another minute while the client still offers activation.
    // The answer has to correct the client and take the button away.
    guild.skills[0]->ExpireDT = Accounts::Now() + 60'000;  // somebody else activated it
    Press("okBtn");
    EXPECT_TRUE(Comes([] { return !Reach("activateOkBtn"); }));
    ShowView(0);
    PressCell(kScroll);
    Press("dismantleBtn");
    Press("maxBtn");
    // The window offers all twelve when nine vanish on the server. The offer is refused, but the
    // window stays and corrects its count to three.
    TakeFromStorage(guild, kScroll, 9);
    Press("okBtn");
    ASSERT_TRUE(Comes([] { return UIMgr::GetPanel<UIGuild_SellSignUpPopup>()->count.Count() == 3; })) << "refused";
    // With the last three gone there is nothing left to offer, so this time both the cell and the
    // window disappear.
    TakeFromStorage(guild, kScroll, 3);
    Press("okBtn");
    EXPECT_TRUE(Comes([] { return !CellOf(kScroll) && !UIMgr::isOpenPanel<UIGuild_SellSignUpPopup>(); }));
}

TEST_F(GuildStorageTest, WhatNobodyDidInTimeComesHome) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    Stock(*practice.server, guild);
    Sold(guild, guild.storage.sales[0], FindSomebody(*practice.server, "Corvin"));
    const uint64_t gold = CountInStorage(guild, kGold);
    ComeBackAfter(8);
    Open(eGuildTab::Storage);
    // The storage held twelve scrolls, and the two of the unsold offer came back to them.
    EXPECT_TRUE(Comes([] { return NetData::GetGuildStorageStackableItemCnt(kScroll) == 14; })) << "two weren't bought";
    EXPECT_TRUE(Comes([=] { return NetData::GetGuildStorageStackableItemCnt(kGold) > gold; })) << "nobody collected it";
    EXPECT_TRUE(Comes([] { return NetData::GetGuildStorageStackableItemCnt(kPotion) == 40; })) << "a monster left it";
    EXPECT_TRUE(GuildOf(Me())->storage.sales.size() == 1 && GuildOf(Me())->storage.settled.size() == 1);
    ComeBackAfter(1);
    EXPECT_TRUE(GuildOf(Me())->storage.sales.empty()) << "what is settled is told no longer";
    // The settled sale leaves the list of sales but remains in the guild's records.
    EXPECT_TRUE(GuildOf(Me())->storage.settled.size() == 1 && GuildOf(Me())->storage.sold.size() == 1);
}

TEST_F(GuildStorageTest, PaysForSkills) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    Stock(*practice.server, guild);
    const auto before = StatsOf(Mine());
    Open(eGuildTab::Skills);
    Press("enchantBtn");
    Wait();
    auto& panel = *UIMgr::GetPanel<UIGuildSkillEnchantPanel>();
    // Levels count from zero, so the third button stands for level 2, which is what the server is
    // asked about below.
    ui::test::Press(panel.levels.btns[2]);
    Press("autoEnchantBtn");
    ASSERT_TRUE(practice.Until([&] { return !guild.skills.empty() && guild.skills[0]->SkillLevel == 2; }, kFrame))
        << "up to the third level";
    // Automatic enchanting goes on by itself, so time is given for a step too many to show before
    // the level and the price are checked.
    Wait(5);
    Look("guild-skill-enchanted");
    EXPECT_EQ(guild.skills[0]->SkillLevel, 2u) << "and no further";
    // The guild paid 1500 in all, which leaves 58,500; a further step would show here as well.
    EXPECT_EQ(CountInStorage(guild, kGold), 60'000u - 500 - 1000);
    ClosePopups();
    Press("activateOkBtn");
    Look("guild-skill-activation");
    Press("okBtn");
    // Compared with the player's stats from before the skill was bought, and read on the server,
    // so the effect is real and not just displayed.
    EXPECT_TRUE(practice.Until([&] { return StatsOf(Mine()) != before; }, kFrame)) << "it strengthens";
    Wait(2);
    Look("guild-skill-active");
}
