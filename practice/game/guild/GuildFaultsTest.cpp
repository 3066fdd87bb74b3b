/*
 * Plays guild actions through their windows while the server's answers go astray, and checks that
 * each action takes effect and is paid for once. ForEachFault repeats a round for the named
 * answers: the round puts the state back, notes the balances and calls PressWhatUntil with a
 * function that finds the next button and a condition that ends it. The finders go by the present
 * state rather than a fixed order, since a new connection can close windows midway. The conditions
 * compare exact amounts, mostly on both server and client, so a double payment can't fulfil them.
 * The first test instead makes lists fail and asks for them again.
 */
#include "client/model/guild/GuildRaid.h"
#include "client/model/guild/Union.h"
#include "client/model/items/Items.h"
#include "features/guild/panel/GuildPopups.h"
#include "features/guild/raid/UIGuildAttackPanel.h"
#include "features/guild/skills/SkillPage.h"
#include "features/guild/union/UnionWindows.h"
#include "practice/game/guild/GuildPlay.h"
#include "practice/game/guild/Storage.h"
#include "practice/game/guild/Unions.h"

using namespace practice;

namespace {

constexpr uint32_t kGold = 2, kScroll = 210201;

// An answer is lost, late or doubled: whatever is paid for is paid once, and both sides agree.
struct GuildFaultsTest : GuildPlay {
    // The guild's window, once the player is back in the world; a new connection closes it.
    static bool Shows(eGuildTab tab) {
        // True only if the window was open already. The call that opens it still returns false, so
        // its buttons are looked for at the next attempt. A window that is already open is
        // accepted whatever its tab.
        if (UIMgr::isOpenPanel<UIGuild_GuildPanel>()) return true;
        if (Reach("menuListBtn")) UIMgr::OpenPanel<UIGuild_GuildPanel>(tab);
        return false;
    }
    // Also while the connection is lost.
    Guild* GuildThere() { return Guilds::Of(*practice.server).FindOf(Mine().Cuid()); }
    // Server and client must both show the exact sum. For a gain, the caller adds it to goldBefore
    // and passes a price of 0, as the attendance test does with its 100 gold.
    bool HasPaid(uint64_t goldBefore, uint64_t price) {
        return CountOf(Mine(), kGold) == goldBefore - price && ports::IsInGameActive() &&
               NetData::GetStackableItemCount(kGold) == goldBefore - price;
    }
};

}  // namespace

TEST_F(GuildFaultsTest, ListsThatDidntComeAreAskedForAgain) {
    auto& faults = practice.server->game.faults;
    // One list is refused and the other never answered; both have to end in the same button to ask
    // again.
    faults.Misbehave("res_GuildGetRecommendation", Fault::Fail);
    faults.Misbehave("res_GuildGetTotalRanking", Fault::Drop);
    OpenGuild();
    const auto panel = UIMgr::GetPanel<UIGuild_LobbyPanel>();
    // Takes the least number of guilds that the list must show before the button counts as having
    // worked; after that the button has to be gone.
    const auto asksAgain = [&](size_t guilds) {
        Await("againBtn");
        Look("guilds-missing");
        PressUntil("againBtn", [&] { return panel->guilds.GetItemList().size() >= guilds; });
        EXPECT_FALSE(Reach("againBtn"));
    };
    asksAgain(3);
    // The second tab fills the same list, so the same steps serve for the ranking, with its own
    // number of guilds.
    ui::test::Press(panel->mainTab[2]);
    asksAgain(4);
}

TEST_F(GuildFaultsTest, RewardAttendanceOnce) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    ForEachFault({"res_GuildAttendance"}, [&] {
        auto& me = *guild.members[0];
        // Makes today's attendance possible again for each round. Only the date goes back, while
        // presentToday keeps growing, so the check at the end compares with the guild's count and
        // not with 1.
        me.AttendanceDT = 0;
        const uint64_t gold = CountOf(Mine(), kGold);
        PressWhatUntil(
            [&]() -> ui::Node* {
                // The reward message comes first, as the round ends only once it has been
                // dismissed.
                if (ui::Node* reward = Reach("touchInfoText")) return reward;
                // Once the server has the attendance, nothing more is pressed and the round waits
                // for the client to learn of it.
                if (!Shows(eGuildTab::Info) || me.AttendanceDT) return nullptr;
                // Another answer about the former day may come at any time.
                if (auto* mine = NetData::GetGuildMemberData(me.Cuid); mine && mine->AttendanceDT) {
                    // The server's date was cleared behind the client's back, so the client's copy
                    // is cleared to match, and the event makes the window take notice.
                    mine->AttendanceDT = 0;
                    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
                }
                return Reach("attendanceBtn");
            },
            [&] { return me.AttendanceDT && HasPaid(gold + 100, 0) && !Reach("touchInfoText"); });
        EXPECT_EQ(NetData::GetGuildAttendanceCntData().TodayCnt, guild.presentToday);
    });
}

TEST_F(GuildFaultsTest, DonateOnce) {
    constexpr uint32_t kPotion = 220101;
    Found("Ravens");
    DropItem(Me(), kGold, 10'000);
    Guild& guild = *GuildOf(Me());
    ForEachFault({"res_GuildDonation"}, [&] {
        // Otherwise the rounds would add up to the daily limit and the donation would be refused.
        guild.members[0]->NormalDonationCnt = 0;
        const uint64_t gold = CountOf(Mine(), kGold), potions = CountOf(Mine(), kPotion);
        PressWhatUntil(
            [&]() -> ui::Node* {
                // After the server has counted the donation, only the reward message may be
                // pressed, never the donation button again.
                if (guild.members[0]->NormalDonationCnt) return Reach("touchInfoText");
                if (Reach("donateBtn")) return &UIMgr::GetPanel<UIGuild_GuildDonationPopup>()->rows.At(0)->donateBtn;
                if (ui::Node* button = Reach("donationBtn")) return button;
                if (Reach("menuListBtn")) UIMgr::OpenPanel<UIGuild_GuildPanel>(eGuildTab::Info);
                return nullptr;
            },
            [&] {
                // A donation made twice would count 2 and take 400 gold, so this would never hold
                // and the round would fail.
                return guild.members[0]->NormalDonationCnt == 1 && ports::IsInGameActive() && !Reach("touchInfoText") &&
                       NetData::GetStackableItemCount(kGold) == gold - 200 &&
                       NetData::GetStackableItemCount(kPotion) == potions + 2;
            });
        EXPECT_EQ(CountOf(Mine(), kGold), gold - 200);
    });
}

TEST_F(GuildFaultsTest, BuyOnce) {
    Found("Ravens");
    DropItem(Me(), kGold, 10'000);
    UIMgr::Close<UIGuild_GuildPanel>();
    Guild& guild = *GuildOf(Me());
    ForEachFault({"res_GuildStorageItemBuy"}, [&] {
        // Every round starts from the same stock, without its first sale, so what is bought is the
        // same each time: two scrolls for 90 gold.
        guild.storage.sales.clear();
        Stock(*practice.server, guild);
        guild.storage.sales.erase(guild.storage.sales.begin());
        const uint64_t gold = CountOf(Mine(), kGold), scrolls = CountOf(Mine(), kScroll);
        const auto buyBtn = []() -> ui::Node* {
            if (!UIMgr::isOpenPanel<UIGuild_GuildPanel>()) {  // a new connection closes it
                if (Reach("menuListBtn")) UIMgr::OpenPanel<UIGuild_GuildPanel>(eGuildTab::Storage);
                return nullptr;
            }
            ui::Tabs& views = UIMgr::GetPanel<UIGuild_GuildPanel>()->storagePage.views;
            // Looked for from the last step back to the first: the purchase itself, then the
            // sale's button in the second view, then the tab that leads there.
            if (ui::Node* buyBtn = Reach("buyBtn")) return buyBtn;
            if (views.Selected() == 1) return Reach("actionBtn");
            // The tab is pressed only when it is on the screen and nothing lies over it.
            return views[1].GetScreen() && ui::test::CoverOf(views[1]).empty() ? &views[1] : nullptr;
        };
        PressWhatUntil(buyBtn, [&] {
            return CountOf(Mine(), kScroll) == scrolls + 2 && ports::IsInGameActive() &&
                   NetData::GetStackableItemCount(kScroll) == scrolls + 2 &&
                   NetData::GetStackableItemCount(kGold) == gold - 90;
        });
        UIMgr::Close<UIGuild_GuildPanel>();
    });
}

TEST_F(GuildFaultsTest, OpenARaidOnce) {
    constexpr uint32_t kDen = 5501;
    Found("Ravens");
    DropItem(Me(), kGold, 20'000);
    Guild& guild = *GuildOf(Me());
    // Opening asks for a guild level, which a newly founded guild has to gain first.
    GiveGuildExp(guild, 9000);
    UIMgr::Close<UIGuild_GuildPanel>();
    ForEachFault({"res_GuildDungeonOpen"}, [&] {
        // With no entry left, the raid counts as never opened, so its reset doesn't stand in the
        // way of the next round.
        guild.raids.clear();
        const uint64_t gold = CountOf(Mine(), kGold);
        PressWhatUntil(
            [&] {
                if (guild.raids.empty()) NetData::RemoveGuildDungeonInfo(kDen);  // that of the last round
                return Shows(eGuildTab::GuildRaid) ? Reach("openBtn") : nullptr;
            },
            [&] { return HasPaid(gold, 1000) && NetData::GetGuildDungeonInfoByStageId(kDen); });
        UIMgr::Close<UIGuild_GuildPanel>();
    });
}

// An answer that never came is asked after, so nobody stands before a window that only refuses him.
TEST_F(GuildFaultsTest, JoinAndLeave) {
    const auto joinBtn = []() -> ui::Node* {
        if (!UIMgr::isOpenPanel<UIGuild_LobbyPanel>()) {
            // The lobby is opened only while the client believes it is in no guild, so a join that
            // has succeeded isn't tried again.
            if (!IsIn() && Reach("menuListBtn")) UIMgr::OpenPanel<UIGuild_LobbyPanel>();
            return nullptr;
        }
        for (GuildRow* row : UIMgr::GetPanel<UIGuild_LobbyPanel>()->guilds.GetItemList())
            if (row->nameText.Value().ends_with("Lantern Watch")) return Reach("firstBtn", *row);
        return nullptr;
    };
    const auto join = [&] {
        // Clears what the server keeps about former leavings, as each round joins again right
        // after the last one left.
        Guilds::Of(*practice.server).leftDT.clear();
        // Both the client and the server have to agree on the membership before the round goes on.
        PressWhatUntil(joinBtn, [&] { return IsIn() && GuildThere() && ports::IsInGameActive(); });
    };
    ForEachFault({"res_GuildJoinDirect", "res_GuildWithdraw"}, [&] {
        join();
        PressWhatUntil([&] { return IsIn() && Shows(eGuildTab::Info) ? Reach("leaveBtn") : nullptr; },
                       [&] { return !IsIn() && !GuildThere() && ports::IsInGameActive(); });
    });
    // The last round ended outside the guild, and the raid party below needs a member.
    join();
    ForEachFault({"res_GuildRaiderEnter", "res_GuildRaiderLeave"}, [&] {
        // Windows left open by the former round could cover the raid button.
        UIMgr::PanelsAllClose();
        PressWhatUntil([] { return NetData::HaveGuildRaidPary() ? nullptr : Reach("guildRaidBtn"); },
                       [] { return NetData::HaveGuildRaidPary() && ports::IsInGameActive(); });
        PressWhatUntil(
            []() -> ui::Node* {
                if (!NetData::HaveGuildRaidPary()) return nullptr;
                // The panel may have been closed by a new connection, so it is opened again
                // whenever it is missing.
                if (!UIMgr::isOpenPanel<UIGuildAttackPanel>()) UIMgr::OpenPanel<UIGuildAttackPanel>();
                return Reach("exitBtn");
            },
            [] { return !NetData::HaveGuildRaidPary() && ports::IsInGameActive(); });
    });
}

TEST_F(GuildFaultsTest, FoundAUnionOnce) {
    Found("Ravens");
    // Each union costs 5000, so this lasts for twenty rounds.
    DropItem(Me(), kGold, 100'000);
    ForEachFault({"res_CreateUnion", "res_UnionDestroy"}, [&] {
        const uint64_t gold = CountOf(Mine(), kGold);
        PressWhatUntil(
            [&]() -> ui::Node* {
                // As soon as the client knows of a union, nothing more is pressed, so a second one
                // can't be founded by the test itself.
                if (NetData::GetUnionGsn()) return nullptr;
                if (auto popup = UIMgr::GetPanel<GuildUnionCreatePopup>(); popup && popup->isActiveObj()) {
                    // Set at every attempt, because a popup that was opened anew has lost the
                    // name.
                    popup->nameInput.Set("Nightfriends");
                    return Reach("okBtn");
                }
                // Reached from the administration popup; it leads to the popup with the name,
                // which is looked for first above.
                if (ui::Node* createBtn = Reach("createOkBtn")) return createBtn;
                if (Reach("menuListBtn") || Reach("unionBtn")) UIMgr::OpenPanel<GuildUnionAdminPopup>();
                return nullptr;
            },
            [&] { return HasPaid(gold, 5000) && UIGuildManager::IsUnionMaster(); });
        PressWhatUntil(
            []() -> ui::Node* {
                if (ui::Node* leaveBtn = Reach("leaveCancelBtn")) return leaveBtn;
                if (NetData::GetUnionGsn() && (Reach("menuListBtn") || Reach("unionBtn")))
                    UIMgr::OpenPanel<GuildUnionAdminPopup>();
                return nullptr;
            },
            [&] {
                // The union must be gone on the server as well, not just from the client's view.
                return !UIGuildManager::IsUnionSpecified() && ports::IsInGameActive() &&
                       !UnionOf(*practice.server, *GuildThere());
            });
    });
}

TEST_F(GuildFaultsTest, EnhanceASkillOnce) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    Stock(*practice.server, guild);
    UIMgr::Close<UIGuild_GuildPanel>();
    ForEachFault({"res_GuildSkillEnchant"}, [&] {
        // Cleared on both sides, or the client would still show the level from the last round and
        // the condition could hold too early.
        guild.skills.clear();
        NetData::SetGuildSkillInfo({});
        const uint64_t gold = CountInStorage(guild, kGold);
        // The level as the client knows it, or 0 while it has no entry for the group.
        const auto step = [] {
            const auto* skill = NetData::GetGuildSkillInfoBySkillGroup(1);
            return skill ? uint32_t(skill->SkillLevel) : 0;
        };
        PressWhatUntil(
            [&]() -> ui::Node* {
                // Once the server has the skill, the button is left alone, as another press would
                // buy the next level.
                return Shows(eGuildTab::Skills) && guild.skills.empty() ? Reach("enchantBtn") : nullptr;
            },
            [&] {
                // The 500 gold come from the guild's storage, not from the player, so HasPaid
                // can't be used here.
                return step() == 1 && ports::IsInGameActive() &&
                       NetData::GetGuildStorageStackableItemCnt(kGold) == gold - 500;
            });
        EXPECT_EQ(CountInStorage(guild, kGold), gold - 500);
        Wait(5);
        UIMgr::Close<UIGuildSkillEnchantPanel>();
        UIMgr::Close<UIGuild_GuildPanel>();
    });
}
