/*
 * Drives the windows for a lost and for a cleared run, which share a countdown that leaves the
 * dungeon by itself. LateInit fills the texts, then decides by mode, party size and leadership
 * which buttons one gets. As long as the player still stands in the dungeon it ends in Begin,
 * which starts the countdown. The buttons lead to Leave, or to TryAgain, which enters the solo
 * tower at once and otherwise has the party asked. Which run is meant comes from the current ids
 * in NetData, not from the windows.
 */
#include "features/dungeon/run/Results.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/requests/Contents.h"
#include "features/dungeon/Doors.h"
#include "features/dungeon/run/Agreement.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/party/MyParty.h"
#include "rules/texts/CountTexts.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Inventory.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum projectvosk_enum::eContentsType;

static PanelFactory<DungeonFailResultPanel> failFactory;
static PanelFactory<DungeonRuneResultPanel> clearFactory;

// ---- what all share

void RunResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    isLateInitializingClose = isBlockPrevBtn = true;  // the next run closes it
}

// Writes the text at once and lets the ticks follow a second later, or later still by `after`. An
// earlier countdown is stopped first, or two would count down the same number.
void RunResultPanel::Begin(uint32_t secondsConfig, std::string why, double after) {
    constexpr int kOtherwise = 30;
    const int seconds = GetConfigValue1_Tid(secondsConfig);
    // Just a missing value becomes 30; a configured 0 is kept and leaves at the first tick.
    left = seconds == kNoConfigValue ? kOtherwise : seconds;
    text = std::move(why);
    StopRoutine("Leave");
    ShowTime();
    Every(after + 1, 1, "Leave", [this] { Tick(); });
}
void RunResultPanel::Tick() {
    // Returns before the count goes down, so it goes on from the same number once the party's
    // question is closed.
    if (UIMgr::isOpenPanel<DungeonRuneEnterAgreementPanel>()) return;
    // Zero is still shown for a second: from 2 the ticks show 1, then 0, and the third one leaves.
    if (--left < 0) return Leave();
    ShowTime();
}
void RunResultPanel::ShowTime() {
    TimeText().Set(Format("{0} ({1})", text, GetLocaleFormatByTid("CommonUI_0259", left)));
}

// The countdown stops first, so that it can't ask for the exit a second time. The window closes
// without waiting for the server's answer, and outside a dungeon there is nothing to ask for.
void RunResultPanel::Leave() {
    StopRoutine("Leave");
    if (NetData::isDungeonMode()) MClient::ReqExitPveMode();
    Close();
}

// Has three ways on: the solo tower is entered directly, a run with rewards left goes to the
// party's agreement, and one without them asks the player before that.
void RunResultPanel::TryAgain() {
    if (!NetData::isDungeonMode()) return Close();
    NetData::ClearKeepNotiDeathPenalty();
    if (NetData::gameModeType == eContentsType_InfinityTower)
        return UILogic::SoloEnterMode(*NetData::gameModeType, {this, [this](const auto& reply) {
                                                                   // A refused entry leaves the window open, with its
                                                                   // countdown still running.
                                                                   if (reply) Close();
                                                               }});
    // Captures nothing and reads the ids when it is called, so it can also be handed to the
    // question below and run later.
    const auto ask = [] {
        UILogic::PartyEnterModeAgree(*NetData::gameModeType, *NetData::m_CurrentDungeonTid,
                                     *NetData::m_CurrentDungeonSubTid);
    };
    // In the proving tower the current dungeon id is the id of a floor. Its rewards are judged by
    // the floor's `join` count; other modes, and a floor without a row, go by the dungeon's limit.
    const auto* floor = NetData::gameModeType == eContentsType_ProofTower
                            ? GetStageTowerInfoByTid(*NetData::m_CurrentDungeonTid)
                            : nullptr;
    if (floor ? CharacterMgr::GetTotalTowerProofRewardInfo(floor->Floor).join != 0
              : UILogic::CheckDungeonLimitRewardCnt(*NetData::m_CurrentDungeonTid, *NetData::m_CurrentDungeonSubTid))
        return ask();
    AskToEnterForNothing({this, ask});
}

// With 2 of 3 rewards left the title gets "(2/3)" behind it; with none left it stands alone.
std::string RunResultPanel::AgainText() {
    const auto title = GetLocaleByTid("CommonUI_0265");
    const auto rewards =
        UILogic::GetDungeonLimitRewardCntInfo(*NetData::m_CurrentDungeonTid, *NetData::m_CurrentDungeonSubTid);
    return rewards.remaining > 0 ? Format("{0} ({1}/{2})", title, rewards.remaining, rewards.allowance)
                                 : std::string(title);
}

bool RunResultPanel::IsPartyBelow(int least) { return NetData::GetPartyInfoChracterInfosCnt() < least; }

static int LeastMembers() {
    const auto* dungeon = GetStageDungeonInfoByTid(*NetData::m_CurrentDungeonTid);
    // Without a row the least is 0, which no party falls below.
    return dungeon ? dungeon->EnterPartyMinCnt : 0;
}
static std::string NameOfStep() {
    const auto* step = GetStageDungeonSubInfoByTid(*NetData::m_CurrentDungeonSubTid);
    // Empty when the step has no row; both windows then fall back to another name.
    return step ? std::string(GetLocaleByTid(step->DungeonName)) : std::string();
}

// ---- lost

void DungeonFailResultPanel::AwakeInit() {
    RunResultPanel::AwakeInit();
    titleText.SetKey("DungeonResult_Failed");
    timeText.SetRole(Role::Note);
    Btn_Exit2.OnClick(ui::Sound::Close, [this] { Leave(); });
    Btn_ReTry2.OnClick(ui::Sound::Press, [this] { TryAgain(); });
}
void DungeonFailResultPanel::LateInit(const RunResult&) {
    // Without a run there is nothing to leave or to repeat.
    if (!NetData::isDungeonMode()) return Close();
    const bool isEndless = NetData::gameModeType == eContentsType_InfinityTower;
    const Stage_InfoTable* stage = GetStageInfoByTid(*NetData::m_CurrentStageTid);
    const std::string step = NameOfStep();
    // The step's name goes first; the stage's stands in when the step has none and the stage has a
    // row.
    nameText.Set(step.empty() && stage ? GetLocaleByTid(stage->Name) : std::string_view(step));
    powerTitle.SetActive(stage && !isEndless);
    powerText.SetActive(stage && !isEndless);
    if (stage) powerText.Set(Format("{0:N0}", stage->EncourageFightingPower));
    // The endless tower is climbed alone, so its least is 0 and the party is not found too small
    // there.
    const int least = NetData::gameModeType == eContentsType_ProofTower
                          ? GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower)
                      : isEndless ? 0
                                  : LeastMembers();
    const bool isTooSmall = IsPartyBelow(least);
    // Too small a party hides the button, while a member who doesn't lead still sees it, but can't
    // press it.
    Btn_ReTry2.SetActive(!isTooSmall);
    Btn_ReTry2.SetInteractable(isEndless || UIPartyManager::IsLeader());
    Btn_ReTry2.Set(isEndless ? std::string(GetLocaleByTid("CommonUI_1643")) : AgainText());
    if (isTooSmall)
        Begin(kSmallPartySeconds, std::string(GetLocaleByTid("CommonUI_0718")));
    else
        Begin(kExitSeconds, std::string(GetLocaleByTid(NetData::isTowerMode() ? "TowerUI_018" : "CommonUI_0686")));
}

// ---- cleared

void DungeonRuneResultPanel::AwakeInit() {
    RunResultPanel::AwakeInit();
    titleText.SetKey("DungeonResult_Cleared");
    Btn_Exit.OnClick(ui::Sound::Close, [this] { Leave(); });
}
void DungeonRuneResultPanel::LateInit(const RunResult& result) {
    if (!result.notice) return Close();
    const auto& left = result.notice->dungeon_limit_reward_info;
    // The row comes from the notice, because the player may have left the dungeon by now.
    const auto* dungeon = left ? GetStageDungeonInfoByTid(left->dungeon_id) : nullptr;
    const std::string step = NameOfStep();
    nameText.Set(step.empty() && dungeon ? GetLocaleByTid(dungeon->DungeonName) : std::string_view(step));
    expText.Set("+" + StringHelper::GetDungeonExpLevelPerText(result.notice->reward_exp));
    emptyText.SetActive(result.items.empty());
    rewards.SetActive(!result.items.empty());
    // The list keeps its own copy of the items, since `result` is a reference that need not
    // outlive this call.
    rewards.SetScrollItems(int(result.items.size()), [items = result.items](int at, InvenObject& cell) {
        cell.Explain(items[size_t(at)], PanelOpenPosition::LEFT_MAIN);
    });
    // Begin is not reached here, so no countdown closes the window; the exit button does, and
    // Leave then sends no request.
    if (!NetData::isDungeonMode()) {  // left already
        timeText.SetActive(false);
        Btn_ReTry.SetActive(false);
        return;
    }
    const bool isDemon = NetData::gameModeType == eContentsType_Verazidedoru, isTooSmall = IsPartyBelow(LeastMembers());
    Btn_Exit.SetActive(!isDemon && !isTooSmall);
    // With no way to go on, the second button becomes the way out and the exit button is hidden,
    // so that there are not two of the same.
    if (isDemon || isTooSmall) {
        Btn_ReTry.SetKey("CommonUI_0027");
        Btn_ReTry.OnClick(ui::Sound::Close, [this] { Leave(); });
        // When both hold, the mode decides the seconds and the text, not the party's size.
        return Begin(isDemon ? kExitSeconds : kSmallPartySeconds,
                     std::string(GetLocaleByTid(isDemon ? "CommonUI_0849" : "CommonUI_0718")));
    }
    Btn_ReTry.Set(AgainText());
    Btn_ReTry.SetInteractable(UIPartyManager::IsLeader());
    Btn_ReTry.OnClick(ui::Sound::Press, [this] { TryAgain(); });
    Begin(kExitSeconds, std::string(GetLocaleByTid("TowerUI_018")));
}
