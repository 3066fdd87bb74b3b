/*
 * Shows a dungeon's name and the time left in it, and opens a separate countdown panel for the
 * last seconds. LateInit reads the limit and the name from the stage tables and starts ShowTime,
 * which runs every tenth of a second and compares the run's end with the server's clock. The flag
 * countsDown records that this panel opened the countdown, so that it is opened once and closed by
 * whoever opened it.
 */
#include "hud/dungeon/UIDungeonHUDTime.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/time/ServerTime.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "ui/doors/DungeonClocks.h"
#include "ui/doors/Stages.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIDungeonHUDTime> factory;

static const ui::LayoutFile layout{"UIDungeonHUDTime", R"(
    size  360x64
    top   0,86   nameText~hud.text 360x24
    top   0,110  timeText~text.hero 360x40
)"};

// Runes are gathered in peace: their last seconds aren't counted.
static bool HasFinalCount() {
    return NetData::gameModeType != projectvosk_enum::eContentsType::eContentsType_Rune_Dungeon;
}

void UIDungeonHUDTime::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    for (ui::Text* text : {&DungeonInfoNameText, &DungeonLimitTimeText}) text->SetAlign(ui::Along::Centre);
}

void UIDungeonHUDTime::LateInit() {
    SetFirstSibling();
    const Stage_InfoTable* stage = GetStageInfoByTid(*NetData::m_CurrentStageTid);
    const auto* floor = stage ? GetStageTowerInfoByTid(stage->TowerInfoTID) : nullptr;
    const auto* step = GetStageDungeonSubInfoByDungeonStage(*NetData::m_CurrentStageTid);
    // The tower row goes before the dungeon row, and neither gives 0. The division turns a
    // ClearTime of 300000 into 300 seconds.
    limitTime = (floor ? floor->ClearTime : step ? step->ClearTime : 0) / 1000;
    const bool isEndless = floor && floor->ContentsType == uint32_t(eContentsType::InfiniteTower);  // named already
    DungeonInfoNameText.Set(isEndless ? std::string()
                            : floor   ? GetLocaleFormatByTid("CommonUI_0243", stage->StageFloorStep)
                            : step    ? std::string(GetLocaleByTid(step->DungeonName))
                                      : std::string());
    countsDown = false;
    // Ends a ticker left from an earlier run before a new one starts.
    StopRoutine("Time");
    Every(0, 0.1, "Time", [this] { ShowTime(); });
}

void UIDungeonHUDTime::ShowTime() {
    constexpr double kLast = 10.5;
    const platform::DateTime end = NetData::runLimit->end;
    const bool isRunning = end != platform::DateTime();
    // Until an end is set, the whole limit is shown; past the end, the time stays at 0 instead of
    // going negative.
    const double left = isRunning ? std::max(0., (end - ServerTime::Now()).TotalSeconds()) : double(limitTime);
    const bool isOver = NetData::m_CurrentDungeonPlayType == NetData::eDungeonPlayType::eDungeonPlayType_End;
    // Before the run starts, the time shows only if there is a limit and the dungeon isn't over.
    DungeonLimitTimeText.SetActive(isRunning || (limitTime && !isOver));
    DungeonLimitTimeText.Set(GetLocaleFormatByTid("HudUI_Scan_0023", platform::Format("{0:N0}", left)));
    if (!isRunning || left <= 0) {
        // The exchange clears the flag as it reads it, so later ticks don't close the countdown
        // again.
        if (std::exchange(countsDown, false)) UIMgr::Close<CountDownGroupPanel>();
        return;
    }
    // At 10.4 seconds the countdown opens, in step with the 10 named in the message; on the next
    // ticks countsDown keeps both from coming again.
    if (left >= kLast || countsDown || !HasFinalCount()) return;
    countsDown = true;
    UIMgr::OpenPanel<CountDownGroupPanel>();
    UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleFormatByTid("TowerUI_054", 10), eMsgPriority::Immediately,
                            2);
}

void UIDungeonHUDTime::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // The countdown is a panel of its own and would otherwise stay open once this one is gone.
    if (std::exchange(countsDown, false)) UIMgr::Close<CountDownGroupPanel>();
}
