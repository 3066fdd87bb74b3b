/*
 * Writes the time left in a timed dungeon or a guild raid, second by second. LateInit has
 * FollowRaid put a raid's end into the shared NetData::runLimit, then starts the routine that
 * calls ShowTime. A raid result runs FollowRaid again, so the clock that is already going takes
 * over the new end at its next tick.
 */
#include "hud/dungeon/UIMinimapDungeonTime.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/guild/Guild.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/texts/TimeTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using platform::TimeSpan;

static PanelFactory<UIMinimapDungeonTime> factory;

static const ui::LayoutFile layout{"UIMinimapDungeonTime", R"(
    size       0x0
    top-right  12,254  titleText~hud.text 188x22
    top-right  12,276  timeText~hud.text 188x26
)"};

void UIMinimapDungeonTime::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    for (ui::Text* text : {&TitleLimitTimeText, &DungeonLimitTimeText}) text->SetAlign(ui::Along::Centre);
    Listen(events::UIResultRaid, [this](uint32_t stage) { FollowRaid(stage); });
}

void UIMinimapDungeonTime::LateInit(uint32_t stage) {
    FollowRaid(stage);
    // Ends an earlier clock first, so that a repeated LateInit doesn't leave two of them running.
    StopRoutine("Time");
    Every(0, 1, "Time", [this] { ShowTime(); });
}

// A raid ends so long after it was opened; once it is won, a moment later.
void UIMinimapDungeonTime::FollowRaid(uint32_t stage) {
    const auto* raid = NetData::GetGuildDungeonInfoByStageId(stage);
    const auto* step = GetStageDungeonSubInfoByDungeonStage(stage);
    // Outside a guild raid, or when its data or table row is missing, runLimit keeps what it held.
    if (NetData::gameModeType != projectvosk_enum::eContentsType::eContentsType_GuildRaid || !raid || !step) return;
    const auto won = ServerTime::ToDatatime(raid->ClearDT).AddSeconds(GetConfigValue1_Tid(config::SecondsAfterARaid));
    // With 30 as the configured seconds and a win at 12:00:00, the end is 12:00:30 while that
    // still lies ahead. Otherwise it is OpenDT plus ClearTime, which is in milliseconds.
    NetData::runLimit = {
        ServerTime::Now() < won ? won : ServerTime::ToDatatime(raid->OpenDT).AddMilliseconds(step->ClearTime), true};
}

void UIMinimapDungeonTime::ShowTime() {
    if (NetData::runLimit->isRaid) {
        const TimeSpan left = NetData::runLimit->end - ServerTime::Now();
        DungeonLimitTimeText.Set(StringHelper::GetRemainTimeLocaleDay(left, "", false));
        return;
    }
    // Has to come before dungeonEnterTime is read; the panel closes itself at the first tick
    // without a timed dungeon.
    if (!UILogic::CheckTimeDungeonPlaying()) return Close();
    const int64_t left = UILogic::TimeLeftIn(UILogic::dungeonEnterTime->dungeonGroup).Total();
    // At 0 or less a fixed text replaces the count.
    DungeonLimitTimeText.Set(left > 0 ? UILogic::SetLeftTimerTextLocale(TimeSpan::FromSeconds(double(left)))
                                      : std::string(GetLocaleByTid("CommonUI_0685")));
}
