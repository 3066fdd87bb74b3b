/*
 * Lists the guild raids as rows and marks with a dot those that the player can open or enter.
 * GuildRaidPage::Refresh gathers the dungeon ids and hands them to the scroll, which has
 * GuildRaidRow::Show draw each row from the state that UIGuildManager and NetData give at that
 * moment. Show also sets the click handlers anew, with the values just read. The requests of all
 * rows go through the page's one OneRequest.
 */
#include "features/guild/raid/RaidPage.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Guild.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildRaids.h"
#include "rules/guild/MyGuild.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

class UIGuildAttackPanel;

using namespace GameCoreGroupLowData;
using platform::Format;
using platform::TimeSpan;
using enum eEventType;

// The names are those of the members of GuildRaidRow. openBtn and enterBtn take the same place at
// the right, so Show has to keep exactly one of them active.
static const ui::LayoutFile rowLayout{"GuildRaidRow", R"(
    size   0x116 plate
    left   10,0    bossImage~picture 168x96
    left   196,-14 nameText~text.name 300x28
    left   196,16  bossText~text.caption 300x22
    left   500,0   infoBtn~button.sign:help @36
    left   560,-13 stateText~text.name 250x24
    left   560,14  timeText~text.caption 250x22
    right  160,0   priceText~text.cell 180x24
    right  14,0    openBtn~button.gold 132x46
    right  14,0    enterBtn~button.gold 132x46
)"};

// Those that the player can open or go to.
static ReddotMgr::Rule badge{
    eReddotContentsType::GuildDungeon,
    {ItemAdd, ItemUpdate, ItemDelete, GuildMemberAppoint, GuildDungeonInfoUpdate, LeaveGuild, TimeUpdate},
    [] {
        ReddotMgr::Values values;
        // Set before the early return, so that the time of the next change is passed on even
        // without a guild or while raids are closed to the player.
        values.NextUpdateTime = UIGuildManager::SecondsUntilRaidsChange();
        if (!UIGuildManager::IsGuildSpecified() || !GetContentsIsOpenByContentsType(eContentsType::GuildRaid))
            return values;
        for (const auto* row : GetStageDungeonInfoListByContentsType(eContentsType::GuildRaid)) {
            const eGuildRaidState state = UIGuildManager::GetGuildDungeonState(row->TID, true);
            const bool isEnough =
                NetData::GetStackableItemCount(row->ActiveConditionItem) >= row->ActiveConditionItemCount;
            // Two cases earn a dot: the raid may be opened and the player holds the price, or it
            // is open and he isn't in it already. With a price of 100, 100 held is enough and 99
            // isn't. The ids are the ones Show gives to CreateReddotObject.
            if ((state == eGuildRaidState::OpenPossible && isEnough) ||
                (state == eGuildRaidState::Open && NetData::m_CurrentStageTid != row->TID))
                values.main.push_back(row->TID);
        }
        return values;
    }};

// Gives title and name, or the name alone if the monster has no title or its title has no text:
// "Lord" and "Karn" make "Lord  Karn". No monster gives an empty string.
static std::string BossName(const MonsterTable* monster) {
    if (!monster) return {};
    const std::string_view title = monster->Title.empty() ? "" : GetLocaleByTid(monster->Title);
    return Format(title.empty() ? "{1}" : "{0}  {1}", title, GetLocaleByTid(monster->Name));
}

static std::string TimeLeft(platform::DateTime end) {
    // An end that has passed counts as zero, so the text doesn't run into negative numbers while
    // the state still waits to change.
    const TimeSpan left = std::max(end - ServerTime::Now(), TimeSpan());
    const int64_t seconds = int64_t(left.TotalSeconds());
    // Below an hour the text has minutes and seconds, from an hour on hours as well: 3599 seconds
    // give 59 and 59, 3725 give 1, 2 and 5.
    const std::string time =
        seconds < 3600 ? GetLocaleFormatByTid("CommonUI_0852", seconds / 60, seconds % 60)
                       : GetLocaleFormatByTid("CommonUI_0854", seconds / 3600, seconds / 60 % 60, seconds % 60);
    return Format("{0}{1}", GetLocaleByTid("CommonUI_1428"), time);
}

// Draws the raid with this id. The click handlers keep a reference to asking, so it has to live as
// long as the row can be pressed.
void GuildRaidRow::Show(uint32_t tid, OneRequest& asking) {
    using enum eGuildRaidState;
    const Stage_DungeonTable& row = *GetStageDungeonInfoByTid(tid);
    const auto stages = GetStageInfoDungeonsByGroup(row.DungeonGroup);
    // The first stage of the group stands for the whole raid: its boss, its time limit and its
    // record are what the row shows.
    const Stage_DungeonSubTable* step = stages.empty() ? nullptr : GetStageDungeonSubInfoByDungeonStage(stages[0]->TID);
    if (!step) return;
    const eGuildRaidState state = UIGuildManager::GetGuildDungeonState(tid, true);
    nameText.SetText(GetLocaleByTid(row.DungeonName));
    if (state == Lock)
        nameText.OnColorChanger(6);
    else
        nameText.OnColorChangerByGrade(row.DungeonGrade);
    bossImage.SetSprite(row.DungeonImage);
    bossImage.SetGrey(state == Lock || state == None);
    infoBtn.OnClick(ui::Sound::Press,
                    [view = BossView{.step = step->TID, .contents = uint32_t(eContentsType::GuildRaid)}] {
                        UIMgr::OpenPanel<UIDungeonCommonBossInfoPopup>(view);
                    });
    bossText.Set(BossName(gamedata::Find<MonsterTable>(step->Boss)));

    // May be null, so the times below are read only after a check.
    const auto* record = NetData::GetGuildDungeonInfoByStageId(step->DungeonStage);
    const bool isWon = UIGuildManager::IsRaidWon(tid);
    const uint32_t level = UIGuildManager::GuildLevelOfRaid(tid);
    const auto* before = gamedata::Find<MonsterTable>(row.OpenClearMonster);
    // The first case that fits wins. The three running states come first, then what keeps the raid
    // shut, in order: guild level, the boss to be beaten before, a raid already won, and last
    // whether this player may open it. A guild of level 3 reads of the required level 5 even if
    // the earlier boss is also unbeaten.
    stateText.Set(state == OpenPossible                  ? std::string(GetLocaleByTid("CommonUI_0729"))
                  : state == Open                        ? std::string(GetLocaleByTid("CommonUI_0728"))
                  : state == RaidEndDelayTime            ? std::string(GetLocaleByTid("CommonUI_0736"))
                  : NetData::GetGuildDataLevel() < level ? GetLocaleFormatByTid("CommonUI_0732", level)
                  : !UIGuildManager::IsKillBoss(row.OpenClearMonster)
                      ? GetLocaleFormatByTid("CommonUI_0731", before ? GetLocaleByTid(before->Name) : "")
                  : isWon ? std::string(GetLocaleByTid("CommonUI_0730"))
                  : UIGuildManager::GetAuthority(GuildAuthorityType::GuildDungeonOpen)
                      ? std::string(GetLocaleByTid("GuildUI_RaidShut"))
                      : std::string(GetLocaleByTid("GuildUI_RaidLeaders")));

    timeText.SetActive(record && (state == Open || state == RaidEndDelayTime));
    // An open raid ends its ClearTime, in milliseconds, after it was opened: opened at 20:00 with
    // 1,800,000, it shows 20 minutes left at 20:10.
    if (record && state == Open)
        timeText.Set(TimeLeft(ServerTime::ToDatatime(record->OpenDT) + TimeSpan::FromMilliseconds(step->ClearTime)));
    // After the win the count runs from ClearDT instead, and this length comes from the config in
    // seconds, not milliseconds.
    if (record && state == RaidEndDelayTime)
        timeText.Set(TimeLeft(ServerTime::ToDatatime(record->ClearDT) +
                              TimeSpan::FromSeconds(ConfigNumber(config::SecondsAfterARaid))));

    const Item_InfoTable* item = GetItemInfoByTid(row.ActiveConditionItem);
    const bool isEnough = NetData::GetStackableItemCount(row.ActiveConditionItem) >= row.ActiveConditionItemCount;
    // The price only matters while the raid can be opened, and without an item row there is no
    // name to print.
    priceText.SetActive(state == OpenPossible && item);
    if (item) priceText.SetText(Format("{0} {1:N0}", GetLocaleByTid(item->ItemName), row.ActiveConditionItemCount));
    priceText.OnColorChanger(isEnough ? 0 : 1);
    openBtn.SetActive(state == OpenPossible);
    // isEnough is the answer from when the row was drawn. Without enough of the item the press
    // sends no request but tells the port about the item instead.
    openBtn.OnClick(ui::Sound::Press, [tid, isEnough, item = uint32_t(row.ActiveConditionItem), &asking] {
        if (isEnough)
            asking.Run([tid] { return MClient::OnReqGuildDungeonOpen(tid); });
        else
            Tell(ports::ShowGetItemContentsLinkPanel, item);
    });
    // In every state but OpenPossible this button fills the place, though it can be pressed only
    // while the raid is open.
    enterBtn.SetActive(state != OpenPossible);
    enterBtn.SetKey(state == Open ? "CommonUI_0733" : "CommonUI_0734");
    enterBtn.SetInteractable(state == Open);
    enterBtn.OnClick(ui::Sound::Press, [tid, &asking] {
        asking.Run([tid] { return Patiently(MClient::OnReqGuildDungeonEnterMode(tid)); });
    });
    // Both buttons carry the same id, since the badge rule reports a raid by its id whether it is
    // to be opened or entered.
    for (ui::Button* button : {&openBtn, &enterBtn})
        UIMgr::CreateReddotObject(button, {eReddotContentsType::GuildDungeon}, {tid});
}

GuildRaidPage::GuildRaidPage(Node* parent, const char* name) : View(parent, name) {
    helpBtn.OnClick(ui::Sound::Press, [] {
        UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("CommonUI_0725"),
                                                         GetLocaleByTid("CommonUI_0726"));
    });
    boardBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIGuildAttackPanel>(); });
}

void GuildRaidPage::Refresh() {
    constexpr int kRaids = 3;
    // The board closes itself for anyone outside a raid party, so its button shows only to those
    // in one.
    boardBtn.SetActive(NetData::HaveGuildRaidPary());
    std::vector<uint32_t> shown;
    // The view type alone isn't enough: rows whose DungeonLock isn't GuildRaidOn are left out.
    for (const auto* row : GetStageDungeonInfoListByViewType(kRaids))
        if (row->DungeonLock == eDungeonLock::GuildRaidOn) shown.push_back(row->TID);
    // Counted before the call, because shown is moved into the callback there and the order in
    // which arguments are evaluated isn't fixed: a size read inside the call could be 0.
    const int count = int(shown.size());
    raids.SetScrollItems(
        count, [this, shown = std::move(shown)](int at, GuildRaidRow& row) { row.Show(shown[size_t(at)], asking); },
        false);
}
