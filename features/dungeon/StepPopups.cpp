/*
 * Lists the steps of a dungeon and lets the player enter one, alone or with a party.
 * DungeonStepPopup holds what both windows share: ShowSteps sets the dungeon, refreshes and then
 * scrolls, while Refresh fills the rows. The rune window adds tabs, opening days and a common
 * reward count, and moves on to an open dungeon when the day changes. Crest dungeons use that
 * window as well, so its code must cope with a dungeon that has no tab.
 */
#include "features/dungeon/StepPopups.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/guild/GuildRaid.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/time/OpenHours.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Dungeon.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/services/DungeonInfoUpdate.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIDungeonAccessoryDungeonPopup> accessoryFactory;
static PanelFactory<UIDungeonRuneDungeonPopup> runeFactory;

namespace {

const ui::LayoutFile layout{"UIDungeonCommonListSlot", R"(
    size         300x412  plate
    top          0,10     imgDungeon~picture 280x130
    top          0,150    txtTitle~text.card 276x32
    topleft      16,190   txtPower~text.body 268x26
    topleft      16,218   txtRewardLimit~text.body 268x26
    top          0,252    txtLock~text.lock 276x30
    topright     16,16    btnInfo~button.sign:help @36
    bottom       0,68     btnParty~button.blue 268x42
    bottom       0,16     btnEnter~button.gold 268x44
)"};

eContentsType ContentsOf(const Stage_DungeonTable& dungeon) { return eContentsType(dungeon.ContentsType); }

// Any contents other than rune or crest count as accessory here, as they do in ListTag.
eReddotContentsType BadgeOf(const Stage_DungeonTable& dungeon) {
    using enum eReddotContentsType;
    const eContentsType contents = ContentsOf(dungeon);
    return contents == eContentsType::RuneDungeon    ? RuneDungeon
           : contents == eContentsType::CrestDungeon ? CrestDungeon
                                                     : AccessoryDungeon;
}

// Opening and closing times are paired by index, and one without a partner is ignored. A dungeon
// with no pairs counts as closed.
bool IsOpenNow(const Stage_DungeonTable& dungeon) {
    for (size_t i = 0; i < std::min(dungeon.OpenTime.size(), dungeon.EndTime.size()); ++i)
        if (OpenHours::IsWithin(ServerTime::Now(), dungeon.OpenTime[i], dungeon.EndTime[i])) return true;
    return false;
}

// Step 0 asks for the count of the dungeon as a whole. With 2 of 3 left the text ends in "2/3";
// with none left it shows a red 0/0, whatever the allowance is.
std::string RewardText(uint32_t dungeon, uint32_t step) {
    const auto left = UILogic::GetDungeonLimitRewardCntInfo(dungeon, step);
    const auto title = GetLocaleByTid(left.isClearReward ? "CommonUI_0653" : "CommonUI_0652");
    return left.remaining > 0 ? Format("{0}: {1}/{2}", title, left.remaining, left.allowance)
                              : Format("{0}: <color=red>0/0</color>", title);
}

// The order of this list is the order of the rows: ShowSteps turns a position in it into a cell to
// scroll to, and Refresh turns a row back into a step. A null dungeon gives an empty list.
std::vector<const Stage_DungeonSubTable*> StepsOf(const Stage_DungeonTable* dungeon) {
    if (!dungeon) return {};
    const auto steps = GetStageDungeonSubInfoListByGroup(dungeon->DungeonSubGroup.Get(0));
    return {steps.begin(), steps.end()};
}

std::string_view ListTag(const Stage_DungeonTable& dungeon) {
    const eContentsType contents = ContentsOf(dungeon);
    return contents == eContentsType::RuneDungeon    ? "runedungeonpanel_list"
           : contents == eContentsType::CrestDungeon ? "crestdungeonpanel_list"
                                                     : "accdungeonpanel_list";
}

void Enter(const Stage_DungeonTable& dungeon, const Stage_DungeonSubTable& step) {
    UIPartyManager::OnClickBtn_Entry({.type = ContentsOf(dungeon),
                                      .dungeonTid = dungeon.TID,
                                      .subTid = step.TID,
                                      .partyMinCnt = dungeon.EnterPartyMinCnt});
}

}  // namespace

// ---- a step

UIDungeonCommonListSlot::UIDungeonCommonListSlot() {
    // The handlers read dungeon and step at the click, so a row that has been filled again acts
    // for its new step.
    btnInfo.OnClick(ui::Sound::Press, [this] {
        UIMgr::OpenPanel<UIDungeonCommonBossInfoPopup>(BossView{.step = step->TID, .contents = dungeon->ContentsType});
    });
    btnParty.OnClick(ui::Sound::Press, [this] {
        // Someone in a guild raid party is asked to leave it first, and nothing else happens on
        // that click. Entering begins with the same check.
        if (NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
        UIPartyManager::OnClickBtn_Party(step->TID);
        ports::CallTutorialInputData(ports::kTutorialButton, "DungeonPanel_Btn_Party");
    });
    btnEnter.OnClick(ui::Sound::Press, [this] { OnClickBtn_Enter(); });
}

void UIDungeonCommonListSlot::SetData(const Stage_DungeonTable& of, const Stage_DungeonSubTable& row) {
    // Both rows are kept by address and must outlive the slot.
    dungeon = &of;
    step = &row;
    imgDungeon.SetSprite(row.DungeonStepImage);
    // Accessory dungeons show a count on each step. In the rune window the count stands once,
    // outside the list.
    txtRewardLimit.Set(ContentsOf(of) == eContentsType::AccessoryDungeon ? RewardText(of.TID, row.TID) : "");
    UIMgr::CreateReddotObject(&btnEnter, {BadgeOf(of)}, {row.TID});
    const Stage_InfoTable* stage = GetStageInfoByTid(row.DungeonStage);
    if (!stage) return;
    txtTitle.Set(GetLocaleByTid(stage->Name));
    // Too little combat power only turns the number red. It does not lock the step; the level
    // below does.
    const bool isTooHard = NetData::GetTotalComBatPower() < stage->EncourageFightingPower;
    txtPower.Set(Format(isTooHard ? "{0}: <color=red>{1:N0}</color>" : "{0}: {1:N0}", GetLocaleByTid("CommonUI_1240"),
                        stage->EncourageFightingPower));
    const uint32_t level = stage->EntranceLevel.Get(0);
    const bool isLocked = NetData::GetCharInfoCurrentLevel() < level;
    txtLock.SetActive(isLocked);
    txtRewardLimit.SetActive(!isLocked);
    if (isLocked) txtLock.Set(GetLocaleFormatByTid("CommonUI_1636", level));
    btnEnter.SetInteractable(!isLocked);
    btnParty.SetInteractable(!isLocked);
}

void UIDungeonCommonListSlot::OnClickBtn_Enter() {
    // The order of the checks matters: the guild raid first, then the opening hours of rune
    // dungeons, and the reward last, so nobody is asked about a missing reward for a dungeon that
    // cannot be entered anyway.
    if (NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
    const bool isRune = ContentsOf(*dungeon) == eContentsType::RuneDungeon;
    if (isRune && !IsOpenNow(*dungeon)) return UIMgr::Refuse("CommonUI_1635");
    // Runes are checked with step 0, the same count the rune window shows; the other kinds are
    // checked by step.
    if (UILogic::CheckDungeonLimitRewardCnt(dungeon->TID, isRune ? 0 : step->TID)) return Enter(*dungeon, *step);
    // The lambda copies the two pointers instead of capturing this. The row may be filled with
    // another step while the question is open, and the answer must still apply to the step that
    // was clicked.
    AskToEnterForNothing({Life(), [dungeon = dungeon, step = step] { Enter(*dungeon, *step); }});
}

// ---- a dungeon's steps

void DungeonStepPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // ShowSteps runs from LateInit and closes the window when there are no steps, so closing has
    // to work that early.
    isLateInitializingClose = true;
    btnClose.OnClick(ui::Sound::Close, [this] { Close(); });
    ui::MarkForTutorial(List(), {.tag = "dungeonpanel_steps"});
    RefreshOn(events::DungeonInfosUpdate, events::LevelUp);
}

// A null dungeon has no steps and closes the window like an empty one. The caller chooses the
// dungeon; only the position is worked out here.
void DungeonStepPopup::ShowSteps(const Stage_DungeonTable* to, uint32_t step) {
    dungeon = to;
    const auto steps = StepsOf(dungeon);
    if (steps.empty()) return Close();
    // Comes before the scrolling, since the list needs its rows first. In the rune window this
    // runs the derived Refresh, which also sets the tab.
    Refresh();
    const auto wanted = std::ranges::find(steps, step, [](const auto* each) { return each->TID; });
    // A step of 0 or one not in the list leads to the first row. With steps 11, 12 and 13, asking
    // for 13 scrolls to cell 2.
    List().ScrollToCell(wanted == steps.end() ? 0 : int(wanted - steps.begin()));
}

void DungeonStepPopup::Refresh() {
    if (!dungeon) return;
    txtTitle.Set(GetLocaleByTid(dungeon->DungeonName));
    List().SetScrollItems(
        int(StepsOf(dungeon).size()),
        [this](int at, UIDungeonCommonListSlot& slot) {
            slot.SetData(*dungeon, *StepsOf(dungeon)[size_t(at)]);
            // Only the first row carries the tutorial marks, so each tag names a single place.
            if (at) return;
            ui::MarkForTutorial(slot.btnParty, {.tag = ListTag(*dungeon)});
            ui::MarkForTutorial(slot.txtPower, {.tag = "dungeonpanel_steppower"});
        },
        false);
}

void UIDungeonAccessoryDungeonPopup::LateInit(uint32_t dungeonTid, uint32_t step) {
    ShowSteps(GetStageDungeonInfoByTid(dungeonTid), step);
}

// The order of this list is also the order of the tabs: tab 1 stands for the second entry, in
// ChooseTab as in Refresh.
static std::vector<const Stage_DungeonTable*> RuneDungeons() {
    const auto rows = GetStageDungeonInfoListByContentsType(eContentsType::RuneDungeon);
    return {rows.begin(), rows.end()};
}
// Of the runes' the one that is open, whichever was asked for.
static const Stage_DungeonTable* OpenToday(const Stage_DungeonTable* wanted) {
    // Null, other contents such as crest, and a rune dungeon open today come back unchanged.
    // Otherwise the first open one is taken, and if none is open the wanted one stays, so the
    // window still has something to show.
    if (!wanted || ContentsOf(*wanted) != eContentsType::RuneDungeon || CheckStageDungeonInfoTodayUse(wanted->TID))
        return wanted;
    for (const auto* each : RuneDungeons())
        if (CheckStageDungeonInfoTodayUse(each->TID)) return each;
    return wanted;
}

void UIDungeonRuneDungeonPopup::AwakeInit() {
    DungeonStepPopup::AwakeInit();
    txtOpenDay.SetRole(Role::Message);
    // One text, two tags: rune and crest dungeons share this window, and tutorials for either look
    // for their own name.
    ui::MarkForTutorial(txtRewardLimit, {.tag = "runedungeonpanel_rewardcnt"});
    ui::MarkForTutorial(txtRewardLimit, {.tag = "crestdungeonpanel_rewardcnt"});
    ui::MarkForTutorial(contentMenuTab, {.tag = "runedungeonpanel_toptap"});
    // These names have to follow the order of RuneDungeons, as only the index of the tab reaches
    // ChooseTab.
    contentMenuTab.SetKeys(
        {"DungeonUI_RuneCategory_2100", "DungeonUI_RuneCategory_2200", "DungeonUI_RuneCategory_2300"},
        [this](int tab) { ChooseTab(tab); });
}

// At midnight, hours before all else of a new day.
void UIDungeonRuneDungeonPopup::OnPanelEnable() {
    DungeonStepPopup::OnPanelEnable();
    // Compares on each turn and does nothing while the dungeon stays the same, so the player's
    // scroll position is kept. A tab chosen by hand is open today and is therefore left alone.
    // After a change the list begins at its first step.
    Every(1, "Today", [this] {
        if (const Stage_DungeonTable* today = OpenToday(dungeon); today != dungeon) ShowSteps(today, 0);
    });
}

void UIDungeonRuneDungeonPopup::LateInit(uint32_t dungeonTid, uint32_t step) {
    ShowSteps(OpenToday(GetStageDungeonInfoByTid(dungeonTid)), step);
}

void UIDungeonRuneDungeonPopup::ChooseTab(int tab) {
    const auto all = RuneDungeons();
    // The cast turns a negative index into a huge one, so this one comparison covers both ends.
    if (size_t(tab) < all.size() && CheckStageDungeonInfoTodayUse(all[size_t(tab)]->TID))
        return ShowSteps(all[size_t(tab)], 0);
    UIMgr::Refuse(said::DungeonClosedToday);
    // The tab control has already moved to the closed dungeon. Refresh puts the selection back on
    // the one still shown.
    Refresh();
}

void UIDungeonRuneDungeonPopup::Refresh() {
    DungeonStepPopup::Refresh();
    if (!dungeon) return;
    const auto all = RuneDungeons();
    const auto at = std::ranges::find(all, dungeon);
    // A crest dungeon is not among the rune dungeons, so the tabs are hidden for it.
    contentMenuTab.SetActive(at != all.end());
    contentMenuTab.SelectSilent(int(at - all.begin()));
    // The table and the tab control may differ in number; only the tabs that both have get a
    // badge.
    for (size_t tab = 0; tab < std::min(all.size(), size_t(contentMenuTab.Count())); ++tab)
        UIMgr::CreateReddotObject(&contentMenuTab[int(tab)], {eReddotContentsType::RuneDungeon},
                                  {all[tab]->DungeonSubGroup.Get(0)});
    // Bits 1 to 5, with Sunday as bit 0: 2 + 4 + 8 + 16 + 32 = 62.
    constexpr uint32_t kMondayToFriday = 62;
    // A key of "0" in the table means there is no text, so it is not looked up.
    const auto text = [](std::string_view key) { return key == "0" ? std::string_view() : GetLocaleByTid(key); };
    std::string days(text(dungeon->DayWeekLocale));
    // Only when the table gives no text for the days, and only for exactly Monday to Friday; any
    // other set without a text stays empty.
    if (days.empty() && dungeon->DayWeek == kMondayToFriday)
        days = GetLocaleFormatByTid("CommonUI_1653", GetLocaleByTid("CommonUI_1651"));
    const std::string_view hours = text(dungeon->OpenEndTimeLocale);
    txtOpenDay.Set(hours.empty() ? days : Format("{0}  {1}", days, hours));
    txtRewardLimit.Set(RewardText(dungeon->TID, 0));
}
