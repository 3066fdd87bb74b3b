/*
 * Runs the proving tower's tab, the dialog in which a leader picks a floor for the party, and the
 * panel shown after a run. The helpers at the top derive everything from the counts of rewards
 * left on a floor: whether it is cleared, which floor is open, what the reward line says and which
 * floors get a badge. The tab recomputes the open floor on each refresh and shows the details of
 * the selected one. The dialog and the result panel both send the party on through
 * PartyEnterModeAgree with the TID of a floor's row.
 */
#include "features/dungeon/tower/Proving.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Inventory.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "features/dungeon/Doors.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/TimeTexts.h"
#include "rules/time/OpenHours.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum eEventType;

static PanelFactory<UIProveFloorSelectPopup> selectFactory;
static PanelFactory<UIProveSuccessResultPanel> successFactory;

namespace {

constexpr eContentsType kTower = eContentsType::TowerOfProof;

// The names before each ~ are those by which the members of UIProveTowerContent find their nodes,
// such as openTitle for txtOpenInfoTitle. Change a name here and in the header together.
const ui::LayoutFile layout{"UIProveTowerContent", R"(
    size       1184x470
    topleft    0,0      scrollFloor~none 300x470
    topleft    330,0    txtInfoFloor~text.hero 500x50
    topleft    850,6    btnInfo~button.sign:help @36
    topleft    330,62   row 10  timeTitle~text.caption 190x28     txtTimeValue~text.value 600x28
    topleft    330,94   row 10  powerTitle~text.caption 190x28    powerText~text.value 600x28
    topleft    330,126  row 10  missionTitle~text.caption 190x28  txtMission~text.value 600x28
    topleft    330,158  row 10  hintTitle~text.caption 190x28     txtHint~text.value 600x28
    topleft    330,204  rewardTitle~heading 850x30
    topleft    330,242  scrollReward~none 850x98
    topleft    330,344  txtRewardCountInfo~text.body 850x28
    topleft    330,374  row 24  txtResetInfo~text.muted openTitle~text.muted openText~text.muted
    topleft    330,416  row 16  btnParty~button.blue 240x48  btnEnter~button.gold 240x48
)"};

// The rows are expected in ascending order of floor: OpenFloor walks them from the back, and
// RefreshUI turns them round for display.
std::vector<const Stage_InfiniteTowerTable*> Floors() { return GetStageTowerInfoListByContentsType(kTower); }

// A floor counts as cleared once no clear rewards are left. Both counts at -1 mean that nothing is
// recorded, so it is not cleared. With special at 2 it is not cleared either; with special at 0,
// or at -1 beside a join count of 1, it is.
bool IsCleared(uint32_t floor) {
    const auto left = CharacterMgr::GetTotalTowerProofRewardInfo(floor);
    return (left.special != -1 || left.join != -1) && left.special <= 0;
}
// The lowest of those above the last cleared one; the first once the top is cleared.
uint32_t OpenFloor() {
    const auto floors = Floors();
    uint32_t open = 0;
    // Goes down from the top and remembers each uncleared floor until it meets a cleared one. With
    // floors 1 to 10 and 4 the highest cleared, it passes 10 to 5 and answers 5. If the top is
    // cleared the loop ends at once, open stays 0 and the answer falls back to 1. An uncleared
    // floor below a cleared one is never reached.
    for (auto at = floors.rbegin(); at != floors.rend() && !IsCleared((*at)->Floor); ++at) open = (*at)->Floor;
    return open ? open : 1;
}

// Once the top is cleared, so is all below it.
bool IsWithinReach(uint32_t floor) { return IsCleared(floor) || floor <= OpenFloor(); }

// Shows the clear rewards while special is not 0, and the join rewards after that. With a clear
// limit of 3, special at 2 gives 2/3, and -1 stands for an untouched count and gives 3/3. With
// special at 0, a join count of 1 and a join limit of 5, the line changes its text and gives 1/5.
std::string RewardText(const Stage_InfiniteTowerTable& row) {
    const auto left = CharacterMgr::GetTotalTowerProofRewardInfo(row.Floor);
    const bool isClear = left.special != 0;
    const int64_t most = isClear ? int64_t(row.ClearRewardLimit) : row.JoinRewardLimit, count = !isClear ? left.join
                                                                                                : left.special < 0
                                                                                                    ? most
                                                                                                    : left.special;
    // The whole line turns red when the count is 0 or less.
    return Format(count > 0 ? "{0}: {1}/{2}" : "<color=red>{0}: {1}/{2}</color>",
                  GetLocaleFormatByTid(isClear ? "CommonUI_0657" : "CommonUI_0658", row.Floor), count, most);
}

// Floors within reach that still give clear rewards, until one has looked today.
SeenToday lookedAt{"ProveTowerContentsShowDT_"};
// The badge values are Stage ids, and each slot asks for its badge with the Stage of its own row,
// so the two must stay the same kind of id. Nothing is listed while the tower is closed to the
// player or once lookedAt has been marked.
ReddotMgr::Rule badge{eReddotContentsType::ProveTower, {ProveTowerUpdate, LevelUp, DungeonClear}, [] {
                          ReddotMgr::Values values;
                          if (GetContentsIsOpenByContentsType(kTower) && !lookedAt.IsSeen())
                              for (const auto* row : Floors())
                                  if (row->Floor <= OpenFloor() && !IsCleared(row->Floor))
                                      values.main.push_back(row->Stage);
                          return values;
                      }};

void FillRewards(RondoRect<InvenObject>& list, const std::vector<InvenSlotData>& items) {
    // The callback keeps its own copy of the items, since RefreshUI passes a local vector that is
    // gone when it returns, while cells may be filled later.
    list.SetScrollItems(int(items.size()), [items](int at, InvenObject& cell) {
        cell.Explain(items[size_t(at)], PanelOpenPosition::LEFT_MAIN);
    });
}

}  // namespace

// ---- the tab

void UIProveFloorSlot::SetData(const Stage_InfiniteTowerTable& row, uint32_t openFloor, bool isSelected) {
    txtFloor.Set(GetLocaleFormatByTid("CommonUI_0243", row.Floor));
    // The order of the tests matters: a floor out of reach is muted before it is compared with the
    // open one, and the remaining floors, those already passed, get the plain colour.
    txtFloor.SetColor(!IsWithinReach(row.Floor) ? ui::colour::kMute
                      : row.Floor == openFloor  ? ui::colour::kGlow
                                                : ui::colour::kText);
    clearText.SetActive(IsCleared(row.Floor));
    selectFrame.SetActive(isSelected);
    UIMgr::CreateReddotObject(&btnFloor, {eReddotContentsType::ProveTower}, {row.Stage});
}

UIProveTowerContent::UIProveTowerContent(Node* parent, const char* name) : View(parent, name) {
    ui::MarkForTutorial(btnParty, {.button = "DungeonPanel_Btn_ProveParty", .tag = "dungeonpanel_prove_btnParty"});
    ui::MarkForTutorial(txtMission, {.tag = "dungeonpanel_prove_info"});
    ui::MarkForTutorial(scrollReward, {.tag = "dungeonpanel_prove_rewardinfo"});
    scrollReward.SetCell({84, 84});
    scrollReward.SetColumns(0);
    scrollReward.SetSpacing(6, 6);
    btnInfo.OnClick(ui::Sound::Press, [] {
        if (UIHelpPanel* help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Dungeon_Help_011"), GetLocaleByTid("Dungeon_Help_012"));
    });
    btnEnter.OnClick(ui::Sound::Press, [this] { OnClickBtn_Enter(); });
    btnParty.OnClick(ui::Sound::Press, [this] { OnClickBtn_Party(); });
}

void UIProveTowerContent::ChooseOpenFloor() {
    // The list must be filled before it is scrolled, because the target is worked out from its
    // count. The top floor stands at index 0, so with 10 floors and floor 4 open the target is 10
    // - 4 = 6, the index at which RefreshUI puts floors[3]. This relies on floors being numbered
    // from 1 without gaps.
    selectFloor = openFloor = OpenFloor();
    RefreshUI();
    scrollFloor.ScrollTo(scrollFloor.Count() - int(openFloor));
}
void UIProveTowerContent::Leave() {
    lookedAt.Look();
    Tell(events::ProveTowerByRedDot, 0);
}
void UIProveTowerContent::Select(uint32_t floor) {
    selectFloor = floor;
    // An item panel opened from the former floor's rewards would no longer match what the tab
    // shows.
    UIMgr::Close<UIItemInfoPanel>();
    RefreshUI();
}

void UIProveTowerContent::RefreshUI() {
    // Worked out anew, since a clear may have moved it since the last refresh. The selected floor
    // is left as it is.
    openFloor = OpenFloor();
    const auto floors = Floors();
    scrollFloor.SetScrollItems(
        int(floors.size()),
        [this, floors](int at, UIProveFloorSlot& slot) {
            const auto& row = *floors[floors.size() - 1 - size_t(at)];  // the top one stands above
            slot.SetData(row, openFloor, row.Floor == selectFloor);
            // Captures the floor's number and not the index, so the press does not depend on the
            // order of the list.
            slot.btnFloor.OnClick(ui::Sound::Tab, [this, floor = row.Floor] { Select(floor); });
        },
        false);
    const auto* row = GetStageTowerInfoByFloor(kTower, selectFloor);
    // Without a row for the selected floor only the list is refreshed, and the details and buttons
    // keep their former state.
    if (!row) return;
    txtInfoFloor.Set(GetLocaleFormatByTid("CommonUI_0243", row->Floor));
    // The point after 1000 makes this a floating division, so 90500 becomes 90.5 and not 90.
    txtTimeValue.Set(StringHelper::GetSkillDurationTimeText(row->ClearTime / 1000., true));
    txtMission.Set(GetLocaleByTid(row->GoalInfo));
    txtHint.Set(GetLocaleByTid(row->ClearInfo));
    const Stage_InfoTable* stage = GetStageInfoByTid(row->Stage);
    powerText.Set(stage ? Format("{0:N0}", stage->EncourageFightingPower) : "");
    std::vector<InvenSlotData> items;
    // Rewards and their amounts are two parallel lists; going by the shorter one keeps the index
    // valid in both.
    for (size_t i = 0; i < std::min(row->ClearReward.size(), row->ClearRewardValue.size()); ++i)
        items.emplace_back(row->ClearReward[i], row->ClearRewardValue[i]);
    FillRewards(scrollReward, items);
    txtRewardCountInfo.Set(RewardText(*row));
    // Both buttons need a floor within reach and the tower's opening hours. The check is made at
    // refresh, so a later change shows only after the next one.
    const bool isOpen = IsWithinReach(selectFloor) && PvPMgr::IsContentsOpenTimeCheck(kTower);
    btnEnter.SetInteractable(isOpen);
    btnParty.SetInteractable(isOpen);
}

void UIProveTowerContent::OnClickBtn_Enter() {
    const auto* row = GetStageTowerInfoByFloor(kTower, selectFloor);
    if (!row) return;
    // Holds the row and not the view, so a confirmation given later still enters the floor that
    // was selected at the press.
    const auto enter = [row] {
        UIPartyManager::OnClickBtn_Entry({.type = kTower,
                                          .subTid = row->TID,
                                          .partyMinCnt = GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower),
                                          .orderValue = row->Floor});
    };
    const auto left = CharacterMgr::GetTotalTowerProofRewardInfo(selectFloor);
    // Only a floor with special at 0 and no join rewards left leads to the question. A count of -1
    // in special is not 0, so a floor without a record is entered directly.
    if (left.special || left.join > 0) return enter();
    AskToEnterForNothing({Life(), enter});
}
void UIProveTowerContent::OnClickBtn_Party() {
    // A guild raid party has to be left first, so the popup about leaving takes the place of the
    // party window.
    if (NetData::HaveGuildRaidPary()) return UILogic::ShowGuildAttackLeavePopup();
    // An id of 0 means that no party entry was found for this tower, and the press then does
    // nothing.
    if (const uint32_t party = GetPartyTableTidByPartyObjectiveNDifficultyLv(uint32_t(kTower), 0))
        UIPartyManager::OnClickBtn_Party(party);
}

// ---- which floor

void UIProveFloorSelectPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    // It stays for another choice, should somebody decline, and goes with the stage.
    okBtn.OnClick(ui::Sound::Press, [this] {
        if (chosen) UILogic::PartyEnterModeAgree(projectvosk_enum::eContentsType(kTower), chosen->TID, 0);
    });
    // A change in the party may change the leader or the lowest floor. Who no longer leads loses
    // the dialog; otherwise both floors are worked out again and the choice is kept, with a
    // negative selection taken as the first.
    Listen(events::UpdateParty, [this] {
        if (!UIPartyManager::IsLeader()) return Close();
        Offer(std::max(0, floorChoice.Selected()));
    });
}
void UIProveFloorSelectPopup::LateInit(uint32_t floor) {
    wanted = floor;
    Offer(0);
    // The weight warning shows from 90 percent of the limit upwards, and is checked only when the
    // dialog opens.
    constexpr double kHeavy = 0.9;
    txtWeight.SetActive(NetData::InventoryWeightRatio() >= kHeavy);
}
void UIProveFloorSelectPopup::Offer(int choice) {
    // A wanted floor other than 0 takes precedence over the leader's own. With the leader at 12
    // and the others at 7 and 9, a wanted 0 offers 12 and 7, while a wanted 5 offers 5 and 7.
    floors[0] = wanted;
    uint32_t lowest = 0;
    for (const auto& member : UIPartyManager::GetPartyMember()) {
        // Members without a known floor are left out, or they would drag the lowest down to
        // nothing.
        if (member->tower_proof_floor < 1) continue;
        const uint32_t own = uint32_t(member->tower_proof_floor);
        if (member->Cuid != UIPartyManager::partyMasterCuid())
            lowest = lowest ? std::min(lowest, own) : own;
        else if (!floors[0])
            floors[0] = own;
    }
    // Both offers start at 1 when nobody supplied a floor, as for a leader alone, and are then
    // held to the last floor of the table.
    floors[0] = std::max(1u, floors[0]);
    floors[1] = std::max(1u, lowest);
    for (uint32_t& each : floors) each = std::min(each, GetStageTowerInfoByLastFloor(kTower));
    const auto name = [](const char* title, uint32_t floor) {
        return Format("{0}: {1}", GetLocaleByTid(title), GetLocaleFormatByTid("CommonUI_0243", floor));
    };
    floorChoice.SetNames({name("PartyUI_026", floors[0]), name("PartyUI_028", floors[1])},
                         [this](int at) { Choose(at); });
    floorChoice.Select(choice);
}
void UIProveFloorSelectPopup::Choose(int at) {
    // The index is the position in floorChoice, whose two names are given in the order of floors.
    // The reward line is built from the player's own counts, whoever the floor came from.
    chosen = GetStageTowerInfoByFloor(kTower, floors[at]);
    if (chosen) txtRewardCountInfo.Set(RewardText(*chosen));
}

// ---- a cleared floor

void UIProveSuccessResultPanel::AwakeInit() {
    RunResultPanel::AwakeInit();
    titleText.SetKey("ContentsMenu_38");
    Btn_Exit.OnClick(ui::Sound::Close, [this] { Leave(); });
    Btn_Next.OnClick(ui::Sound::Press, [this] { GoUp(); });
}
void UIProveSuccessResultPanel::LateInit(const RunResult& result) {
    // Without a notice there is nothing to show, and the code below reads it unchecked.
    if (!result.notice) return Close();
    const auto& told = result.notice->tower_proof_info;
    // The floor named in the notice comes first; when the notice has no tower part, the row is
    // looked up by the current dungeon's TID. Either lookup may yield null, which the lines below
    // allow for.
    floor = told ? GetStageTowerInfoByFloor(kTower, told->floor_num)
                 : GetStageTowerInfoByTid(*NetData::m_CurrentDungeonTid);
    nameText.Set(floor ? GetLocaleFormatByTid("CommonUI_0243", floor->Floor) : "");
    expText.Set("+" + StringHelper::GetDungeonExpLevelPerText(result.notice->reward_exp));
    emptyText.SetActive(result.items.empty());
    rewards.SetActive(!result.items.empty());
    FillRewards(rewards, result.items);
    const bool isTooSmall = IsPartyBelow(GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower)),
               isTop = !floor || floor->Floor >= GetStageTowerInfoByLastFloor(kTower);
    Btn_Next.SetActive(NetData::isDungeonMode() && !isTooSmall && !isTop);
    // Other members see the button but cannot press it, as the leader takes the party on.
    Btn_Next.SetInteractable(UIPartyManager::IsLeader());
    // Outside dungeon mode the countdown is not begun and its text is hidden.
    if (!NetData::isDungeonMode()) return timeText.SetActive(false);
    // Too small a party outweighs the top floor: it decides both the seconds and the text, even
    // when the run ended at the top.
    Begin(isTooSmall ? kSmallPartySeconds : kExitSeconds, std::string(GetLocaleByTid(isTooSmall ? "CommonUI_0718"
                                                                                     : isTop    ? "TowerUI_034"
                                                                                                : "TowerUI_016")));
}
void UIProveSuccessResultPanel::GoUp() {
    // Looks the next floor up again at the press; a missing floor or a missing row above it ends
    // in the refusal below.
    const auto* next = floor ? GetStageTowerInfoByFloor(kTower, floor->Floor + 1) : nullptr;
    if (next) return UILogic::PartyEnterModeAgree(projectvosk_enum::eContentsType(kTower), next->TID, 0);
    UIMgr::Refuse("CommonUI_1633");
}
