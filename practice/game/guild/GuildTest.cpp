#include <gmock/gmock.h>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/items/Items.h"
#include "client/requests/GuildRaid.h"
#include "features/guild/lobby/UIGuild_LobbyPanel.h"
#include "features/guild/panel/UIGuild_GuildPanel.h"
#include "features/guild/raid/UIGuildAttackPanel.h"
#include "features/guild/union/UnionWindows.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/Storage.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/party/MyParty.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;

namespace {

struct GuildTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    static bool IsIn() { return NetData::GetGuildDataGsn(); }
    void OpenGuild() {
        Press("menuListBtn");
        Press("guildBtn");
        Wait();
    }
    void Open(eGuildTab tab) {
        UIMgr::Close<UIGuild_GuildPanel>();
        UIMgr::OpenPanel<UIGuild_GuildPanel>(tab);
        Wait();
        ClosePopups();  // the notice
    }
    void ClosePopups() {
        while (UIMgr::GetLastSiblingAndEnablePanel() != UIMgr::GetPanel<UIGuild_GuildPanel>()) {
            UIMgr::GetLastSiblingAndEnablePanel()->Close();
            Wait(0.3);
        }
    }
    // The row of that guild, in the lobby's list.
    GuildRow& RowOf(std::string_view name) {
        GuildRow* found = nullptr;
        practice.Until(
            [&] {
                const auto panel = UIMgr::GetPanel<UIGuild_LobbyPanel>();
                for (GuildRow* row : panel->guilds.GetItemList())
                    if (row->nameText.Value().find(name) != std::string::npos) found = row;
                return found;
            },
            kFrame);
        if (!found) throw ui::test::Missed("no row of " + std::string(name));
        return *found;
    }
    void Found(std::string_view name) {
        DropItem(Me(), 2, 10'000);
        UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        Press("createBtn");
        Type("nameInput", name);
        Press("createOkBtn");
        ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
        Wait();
    }
};

}  // namespace

TEST_F(GuildTest, IsJoinedAndLeft) {
    OpenGuild();
    Look("guild-lobby");
    ui::test::Press(RowOf("Lantern Watch").firstBtn);
    ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIGuild_LobbyPanel>());
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "Lantern Watch");
    EXPECT_GT(NetData::GetGuildMemberDatasCnt(), 3);
    Look("guild-info-member");
    Press("leaveBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !IsIn() && !UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "");
}

TEST_F(GuildTest, IsFoundedAndRun) {
    const uint64_t gold = NetData::GetStackableItemCount(2);
    Found("Ravenclad");
    EXPECT_EQ(NetData::GetGuildDataName(), "Ravencla") << "eight letters";
    EXPECT_EQ(NetData::GetStackableItemCount(2), gold + 10'000 - 500);
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetGuildName(), "Ravencla");
    Look("guild-info-master");

    Press("attendanceBtn");
    ASSERT_TRUE(practice.Until([] { return NetData::GetGuildAttendanceCntData().TodayCnt == 1; }, kFrame));
    PressUntil("touchInfoText", [] { return Reach("noticeBtn"); });
    EXPECT_FALSE(Reach("attendanceBtn")) << "once a day";
    Press("noticeBtn");
    Type("noticeInput", "Bring torches.");
    Press("noticeBtn");
    ASSERT_TRUE(practice.Until([] { return NetData::GetGuildDataNotice() == "Bring torches."; }, kFrame));
}

TEST_F(GuildTest, TradesWithItsMembers) {
    UIMgr::OpenPanel<UIGuild_LobbyPanel>();
    Wait();
    ui::test::Press(RowOf("Lantern Watch").firstBtn);
    ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    DropItem(Me(), 2, 1000);
    Open(eGuildTab::Storage);
    Look("guild-storage");
    const auto panel = UIMgr::GetPanel<UIGuild_GuildPanel>();
    ui::test::Press(panel->storagePage.views[1]);
    Wait();
    Look("guild-sales");
    const uint64_t scrolls = NetData::GetStackableItemCount(210201);
    Press("actionBtn");  // of the last one
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetStackableItemCount(210201) == scrolls + 2; }, kFrame));
    Wait();
    for (int view = 2; view < 6; ++view) {
        ui::test::Press(panel->storagePage.views[view]);
        Wait();
        Look("guild-storage-" + std::to_string(view));
    }
}

// Its master does whatever there is to do.
TEST_F(GuildTest, ShowsItsWindows) {
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    GiveGuildExp(guild, 9000);
    Stock(*practice.server, guild);
    DropItem(Me(), 2, 100'000);
    Open(eGuildTab::Info);
    for (const char* button : {"donationBtn", "rewardsBtn", "benefitBtn", "buffBtn", "markBtn", "alertBtn"}) {
        Press(button);
        Look(std::string("guild-") + button);
        ClosePopups();
    }
    Press("donationBtn");
    Press("donateBtn");  // of the last one
    EXPECT_TRUE(practice.Until([&] { return guild.members[0]->SpecialDonationCnt == 1; }, kFrame));
    ClosePopups();

    Open(eGuildTab::Members);
    ASSERT_TRUE(practice.Until([&] { return guild.members.size() > 1 || !guild.applicants.empty(); }, kFrame));
    Wait();
    Look("guild-members");
    Press("joinBtn");
    Look("guild-joining");
    ClosePopups();

    Open(eGuildTab::Skills);
    Look("guild-skills");
    Press("enchantBtn");
    Look("guild-skill-enchant");
    ClosePopups();
    Open(eGuildTab::Storage);
    Look("guild-storage-master");
    Open(eGuildTab::Ranking);
    Look("guild-ranking");
}

TEST_F(GuildTest, RaidsInParties) {
    UIMgr::OpenPanel<UIGuild_LobbyPanel>();
    ui::test::Press(RowOf("Lantern Watch").firstBtn);
    ASSERT_TRUE(practice.Until([] { return IsIn(); }, kFrame));
    MClient::OnReqGuildRaiderEnter();
    ASSERT_TRUE(practice.Until([] { return NetData::HaveGuildRaidPary(); }, kFrame));
    UIMgr::OpenPanel<UIGuildAttackPanel>();
    Wait();
    const auto panel = UIMgr::GetPanel<UIGuildAttackPanel>();
    const auto raiders = [] { return UIPartyManager::GetPartyMember(false).size(); };
    Press("callBtn");
    ASSERT_TRUE(practice.Until([&] { return raiders() >= 3; }, kFrame)) << "its neighbours come";
    Wait(3);
    const auto cell = [&](size_t party, int slot) -> ui::Node& {
        return panel->parties.GetItemList().at(party)->cells[slot].pressBtn;
    };
    ui::test::Press(cell(0, 1));
    ui::test::Press(cell(1, 0));
    ASSERT_TRUE(practice.Until([] { return NetData::GetGuildRaidPartyInfos().size() == 2; }, kFrame));
    Wait();
    Look("raid-board");
    ui::test::Press(cell(1, 0));
    const size_t before = raiders();
    Press("exileBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return raiders() < before; }, kFrame));
    Press("exitBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !NetData::HaveGuildRaidPary(); }, kFrame));
}

TEST_F(GuildTest, BeatsABoss) {
    constexpr uint32_t kDen = 5501;
    Found("Ravens");
    Guild& guild = *GuildOf(Me());
    GiveGuildExp(guild, 9000);
    DropItem(Me(), 2, 5000);
    Open(eGuildTab::GuildRaid);
    Look("guild-raids");
    Press("openBtn");
    Wait(2);
    Look("guild-raid-open");
    Press("enterBtn");
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me()) && StageOf(Me())->tid == kDen; }, kFrame));
    ASSERT_TRUE(practice.Until([&] { return InstanceOf(Me())->phase == Instance::Phase::Play; }, kFrame));
    for (const auto& [id, actor] : StageOf(Me())->All())
        if (actor->Is(eActorType::Monster)) HealthOf(*actor).CurHp = 0;
    EXPECT_TRUE(practice.Until([&] { return !guild.storage.drops.empty(); }, kFrame)) << "its loot waits at home";
    EXPECT_EQ(guild.storage.fights.at(0).members.size(), 1u);
}

TEST_F(GuildTest, StandsWithOthers) {
    Found("Ravens");
    DropItem(Me(), 2, 5000);
    UIMgr::OpenPanel<GuildUnionAdminPopup>();
    Type("searchInput", "pact");
    Press("searchBtn");
    const auto panel = UIMgr::GetPanel<GuildUnionAdminPopup>();
    ASSERT_TRUE(practice.Until([&] { return !panel->rows.GetItemList().empty(); }, kFrame));
    Look("union-search");
    Press("createOkBtn");
    Type("nameInput", "Nightfriends");
    Look("union-founding");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIGuildManager::IsUnionMaster(); }, kFrame));

    Wait();
    Press("firstBtn");  // of the neighbours' guild that asks by itself
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return NetData::GetUnionMemberInfos().size() == 2; }, kFrame));
    ui::test::Press(panel->pages[1]);
    Wait();
    Look("union-members");
    Press("firstBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return !UIGuildManager::IsUnionMaster(); }, kFrame));
    Press("leaveCancelBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return !UIGuildManager::IsUnionSpecified(); }, kFrame));
}

// An answer is lost, late or doubled: nothing is paid for twice, and both sides agree.
TEST_F(GuildTest, SellsOnceWhateverGoesWrong) {
    constexpr uint32_t kGold = 2, kScroll = 210201;
    Found("Ravens");
    DropItem(Me(), kGold, 10'000);
    UIMgr::Close<UIGuild_GuildPanel>();
    Guild& guild = *GuildOf(Me());
    ForEachFault({"res_GuildStorageItemBuy"}, [&] {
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
            if (views.Selected() == 1) return Reach("actionBtn");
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
