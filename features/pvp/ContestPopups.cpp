/*
 * Fills the windows for a contest's ranking, for the rewards of its places and for a reward just
 * taken. The ranking window turns the chosen filter into a list of entries, hands that to its
 * scroll and fills the player's own row apart from it. The rewards window gets its content type
 * when it is opened and reads the game tables, while the result window reads what the model holds
 * of the last reward. Requests are not sent from here, so the data must have come before a window
 * opens.
 */
#include "features/pvp/ContestPopups.h"

#include <cstdlib>

#include "client/model/guild/Guild.h"
#include "client/model/social/Friends.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_RankTable.h"
#include "platform/text/Format.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using Entries = RecordList<NetData::BattleRankingInfoData>;

namespace {

PanelFactory<UICartelRankingPopup> rankingFactory;
PanelFactory<UICartelRewardPopUp> rewardFactory;
PanelFactory<UICartelRewardResultPopUp> resultFactory;

// The names before the ~ are those the slot's members are constructed with; renaming one means
// changing both.
const ui::LayoutFile place{"UIBattleFieldRankingSlot", R"(
    size      0x54    plate
    left      8,0     rankText~text.value 80x28
    left      90,0    RankNumText~text.muted 44x20
    left      138,0   classImage@32~medal
    left      180,-10 nameText~text.name 160x24
    left      180,11  severText~text.muted 160x20
    left      342,0   row 6  guildMark@20 guildNameText~text.line
    right     112,0   row 6  power@18 battlePowerText~text.value
    right     14,0    ScoreText~text.value 86x26
)"};
// The offsets from the left and right repeat those of the ranking slot, which keeps the headings
// above their columns. Move them together.
const ui::LayoutFile rankingHeads{"UICartelRankingPopup.heads", R"(
    size      0x26
    left      8,0     rankLocale~text.muted.centre 80x24
    left      180,0   characterLocale~text.muted 150x24
    left      342,0   guildLocale~text.muted
    right     112,0   combatPowerLocale~text.muted
    right     14,0    scoreLocale~text.muted 86x24
)"};
const ui::LayoutFile rewardHeads{"UICartelRewardPopUp.heads", R"(
    size      0x26
    left      16,0    rankLocale~text.muted
    left      226,0   rankingRewardLocale~text.muted
)"};
// As high as a ranking slot, since it holds one.
const ui::LayoutFile own{"UICartelRankingPopup.own", R"(
    size      0x54
    fill      0,0     MyRanking
)"};
const ui::LayoutFile band{"UIBattleFieldRewardSlot", R"(
    size      0x84    plate
    left      16,0    rankText~text.name 200x26
    right     6,0     rewards~none 340x72
)"};

// The order is that of the filter's keys in AwakeInit, because the number of the selected tab is
// compared with these values.
enum Filter { kAll, kFriends, kGuild };
// Friends are matched by nickname against the ranking already loaded, so a friend who isn't in it
// is left out, and the result follows the order of the friend list. The guild's entries are looked
// up by the guild's name.
Entries EntriesOf(int filter) {
    Entries entries;
    switch (filter) {
        case kFriends:
            for (const auto& each : NetData::GetFriendDataMsgs())
                for (const auto& entry : NetData::GetBattleRankingInfoDataList())
                    if (entry->nickname == std::string_view(each->NickName)) entries.push_back(entry);
            return entries;
        case kGuild:
            return NetData::GetBattleRankingGuildDataList(NetData::GetGuildDataName());
        default:
            return NetData::GetBattleRankingInfoDataList();
    }
}

}  // namespace

void UIBattleFieldRankingSlot::InitData(const NetData::BattleRankingInfoData& entry) {
    ShowFighter({.name = std::string(entry.nickname),
                 .characterTid = entry.character_tid,
                 .serverId = entry.server_id,
                 .guildName = std::string(entry.guild_name),
                 .guildBack = entry.guild_back_id,
                 .guildMark = entry.guild_icon_id,
                 .power = entry.combat_power_point});
    rankText.Set(uint32_t(entry.rank));
    ScoreText.Set(Format("{0:N0}", entry.score));
    // Both are made signed before subtracting, so that a fall stays negative. From 12 to 9 gives 3
    // and "▲3"; from 9 to 12 gives -3 and "▼3"; no change gives "-".
    const int64_t risen = int64_t(entry.prev_rank) - int64_t(entry.rank);
    // Without a previous rank there is nothing to compare with: 0 and then 5 would give "▼5", so
    // the text is hidden.
    RankNumText.SetActive(entry.prev_rank);
    RankNumText.Set(!risen ? "-" : Format(risen > 0 ? "▲{0}" : "▼{0}", std::abs(risen)));
    RankNumText.SetColor(risen > 0 ? ui::colour::kGood : risen < 0 ? ui::colour::kBad : ui::colour::kMute);
}

// Sets the same texts as InitData, because the player's row is filled again at each Refresh and
// may still show an earlier entry.
void UIBattleFieldRankingSlot::InitMyData() {
    ShowFighter(Myself());
    RankNumText.SetActive(false);
    rankText.Set(0);
    ScoreText.Set("-");
}

void UICartelRankingPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // Choosing a tab only refreshes; the entries are picked there from what is loaded.
    filter.SetKeys({"CommonUI_0085", "CommonUI_0164", "PCCreationUI_0005"}, [this](int) { Refresh(); });
}

void UICartelRankingPopup::LateInit() {
    filter.SelectSilent(kAll);
    const Contest* contest = CurrentContest();
    titleText.SetKey(contest ? contest->rankingTitle : "CommonUI_0167");
    // Opening the ranking counts as looking at the rank, which ends its badge until the rank
    // changes.
    if (contest) LookedAtRanking(*contest);
}

void UICartelRankingPopup::Refresh() {
    Entries entries = EntriesOf(filter.Selected());
    emptyText.SetActive(entries.empty());
    // The list is captured by value, so the slots can be filled after this method has returned.
    m_RondoVerticalRect.SetScrollItems(int(entries.size()), [entries](int at, UIBattleFieldRankingSlot& slot) {
        slot.InitData(*entries[size_t(at)]);
    });
    // Looked up by name apart from the filter, so the player's row stays the same whichever tab is
    // chosen.
    if (const auto* mine = NetData::GetBattleRankingInfoData(Myself().name))
        MyRanking.InitData(*mine);
    else
        MyRanking.InitMyData();
}

// A band that ends with 0 is open.
static std::string PlacesOf(const gamedata::List<uint32_t>& range) {
    // A range of 1 to 1 names one place, 2 to 10 names both ends, and 101 to 0 names only its
    // start. Equal ends are tested first.
    const uint32_t first = range.Get(0), last = range.Get(1);
    return first == last ? GetLocaleFormatByTid("ContestUI_008", first)
           : last        ? GetLocaleFormatByTid("ContestUI_009", first, last)
                         : GetLocaleFormatByTid("ContestUI_010", first);
}

// Shows one band for each row that the tables have for this content type.
void UICartelRewardPopUp::LateInit(uint32_t contentsType) {
    const auto rows = GetBattleRankLowTableType(contentsType);
    rewardScroll.SetScrollItems(int(rows.size()), [rows](int at, UIBattleFieldRewardSlot& slot) {
        const Battle_RankTable& row = *rows[size_t(at)];
        slot.rankText.Set(PlacesOf(row.InfoRankRange));
        // Types and values are paired by index, and the shorter list decides: three types with two
        // values show two items. The inner function keeps a reference to the table's row, not to
        // the local list of rows.
        slot.rewards.SetScrollItems(
            int(std::min(row.RewardType.size(), row.RewardValue.size())), [&row](int at, InvenObject& cell) {
                const InvenSlotData item(row.RewardType[size_t(at)], row.RewardValue[size_t(at)]);
                cell.Init_View(item);
                // The item is copied into the handler, as the local one is gone by the time of a
                // click.
                cell.OnClick(ui::Sound::Item, [item] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = item}); });
            });
    });
}

void UICartelRewardResultPopUp::Refresh() {
    const Contest* contest = CurrentContest();
    // Without a current contest the window still opens, under a general title.
    titleText.SetKey(contest ? contest->name : "CommonUI_0281");
    const auto& reward = NetData::GetBattleRankRewardData();
    rankText.Set(Format("{0}", int64_t(reward.rank)));
    scoreText.Set(Format("{0}", int64_t(reward.score)));
    // A copy for the scroll's function, which must not depend on this local reference.
    const auto items = reward.reward_item_info;
    rewards.SetScrollItems(int(items.size()), [items](int at, InvenObject& cell) {
        const auto& item = *items[size_t(at)];
        cell.Init_View(item.item_tid, uint64_t(item.inc_count));
    });
}
