/*
 * Runs the HUD of a battle between players: its clock, the choice of controls and the banner for
 * kills. The clock shows the full play time until BattleStart, then counts down and hands the last
 * ten seconds to CountDownGroupPanel_Last. PlayerStartOrder ends the count, begins the next round
 * and looks again at which controls to show. BattleStart also switches automatic attack on, and
 * PlayerStartOrder switches it off. The count is a routine of the panel under the name
 * "BattleClock", by which a later Start or Stop finds it.
 */
#include "hud/battle/UIBattleInGameHudPanel.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Stages.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

using platform::Format;
using enum projectvosk_enum::eContentsType;

namespace {

PanelFactory<UIBattleInGameHudPanel> factory;
PanelFactory<HudKillPanel> killFactory;

const ui::LayoutFile layout{"UIBattleInGameHudPanel", R"(
    fill          0,0     conditions
    fill          0,0     teams
    top           0,10    clock
    bottom-left   200,60  camera
    bottom-left   40,60   stick
    bottom-left   250,34  HudSkillAlarm
    bottom-right  20,34   quickSlotPanel
    bottom-right  20,124  fight
    bottom-right  210,120 hudShareTarget
    bottom-left   250,90  emoticons
    fill          0,0     column 0  - levelInfo
)"};
const ui::LayoutFile clockLayout{"UIHudBattleClock", R"(
    size    420x120
    top     0,0    timeNameText~text.muted.centre 300x22
    top     0,20   row 1  timeText~text.hero
    top     0,66   row 1  noticeText~text.card
    top     0,94   viewModeText~text.muted.centre 300x22
)"};
const ui::LayoutFile killLayout{"HudKillPanel.banner", R"(
    size    380x70  plate
    left    16,0    portraitImg@50
    left    72,0    killUserNameText~text.card 200x30
    right   16,0    row 6  icon_skull@24 countText~text.hero
)"};
const ui::LayoutFile killPlace{"HudKillPanel", "top 0,150 banner"};

// Gives 0 for a mode without a row. Count then finds no time left on its first pass and goes
// straight to the large countdown.
int32_t PlaySeconds() {
    const Battle_InfoTable* battle = GameCoreGroupLowData::GetBattleInfoContentsType(uint32_t(*NetData::gameModeType));
    return battle ? int32_t(battle->BattlePlayTime) : 0;
}

// Looks through team A, then team B. Null means that the teams' data haven't come yet or that
// neither has this fighter. The result points to data that others own, so use it at once and don't
// keep it.
const NetData::BattleCharacterInfoData* FighterOf(uint64_t cuid) {
    const auto& teams = NetData::GetChangeBattleStateData().pvp_mode_load_ui_info;
    if (!teams) return nullptr;
    for (const auto* team : {&teams->ateam_cha_info, &teams->bteam_cha_info})
        if (const auto* who = FindIn<&NetData::BattleCharacterInfoData::cuid>(*team, cuid)) return who;
    return nullptr;
}

}  // namespace

// ---- the clock

void UIHudBattleClock::Wire() {
    Listen(events::WaitPlayer, [this] { noticeText.SetActive(true); });
    Listen(events::WaitPlayData, [this] { noticeText.SetActive(false); });
    Listen(events::BattleStart, [this] { Start(); });
    Listen(events::OnStopBattlePVPGameTime, [this] { Stop(); });
    // Stop comes first, or the next tick of a running count would write over the full time that
    // ShowRound puts there.
    Listen(events::PlayerStartOrder, [this](const std::vector<uint64_t>&) {
        Stop();
        ++round;
        ShowRound();
    });
    // Looked at with each change of HP or MP, so the text comes when the player's unit is no
    // longer usable and goes again at the first change after it is.
    Listen(events::InGamePvpUpdateHPMP, [this](const projectvosk_messages::NotiHpMp&) {
        const UnitBase* me = CharacterMgr::m_MainPlayer.Get();
        viewModeText.SetActive(NetData::isTeamPVPMode() && me && !me->Usable());
    });
}

void UIHudBattleClock::Refresh(HUDType) {
    round = 1;
    viewModeText.SetActive(false);
    // Taken from the stored state and not only from the event, so a HUD opened while players are
    // still awaited shows the notice too.
    noticeText.SetActive(NetData::GetChangeBattleStateData().state_id ==
                         NetData::eBattleState::eBattleState_WaitPlayer);
    ShowRound();
}

// Undoes what the end of Count leaves behind: the hidden small time and the open panel with the
// large one. Only the relay numbers its rounds; elsewhere the name stays empty.
void UIHudBattleClock::ShowRound() {
    timeNameText.Set(NetData::gameModeType == eContentsType_3vs3Relay ? Format("ROUND{0}", round) : std::string());
    timeText.SetActive(true);
    timeText.Set(Format("{0}", PlaySeconds()));
    UIMgr::Close<CountDownGroupPanel_Last>();
}

void UIHudBattleClock::Start() {
    UIMgr::OpenPanel<CountStartPanel>();
    noticeText.SetActive(false);
    // An earlier count has to end before the new one runs, or two of them would write to timeText
    // by turns.
    Stop();
    panel.Run(Count(ServerTime::Now().AddSeconds(PlaySeconds())), "BattleClock");
}

// The last seconds are counted large. A battle waits for a machine that sleeps.
Routine UIHudBattleClock::Count(platform::DateTime end) {
    constexpr double kLast = 10, kSleep = 30;
    timeText.SetActive(true);
    for (platform::DateTime before = ServerTime::Now();;) {
        const platform::DateTime now = ServerTime::Now();
        // A step of 30 seconds or more counts as sleep and moves the end by as much. With 100
        // seconds left and a gap of 60, 100 are still left; a gap of 20 is simply lost and leaves
        // 80.
        if ((now - before).TotalSeconds() >= kSleep) end += now - before;
        before = now;
        const double left = (end - now).TotalSeconds();
        // A gap too short to count as sleep can jump past the end: 12 seconds left and a gap of 20
        // give -8, shown as 0.
        timeText.Set(Format("{0:N0}", std::max(0., left)));
        if (left <= kLast) break;
        co_await platform::Seconds(0.2);
    }
    timeText.SetActive(false);
    // Gets the moved end, not the seconds left, so time added for sleep isn't lost in the
    // handover.
    UIMgr::OpenPanel<CountDownGroupPanel_Last>(end);
}

// ---- the HUD

void UIBattleInGameHudPanel::AwakeInit() {
    UIInGameHudPanel::AwakeInit();
    Listen(events::BattleStart, [this] { fight.AutoAttakc(true); });
    // Each order of players may change whether the player's own unit is up, on which the quick
    // slots depend in the relay.
    Listen(events::PlayerStartOrder, [this](const std::vector<uint64_t>&) {
        fight.AutoAttakc(false);
        ShowControls();
    });
    Listen(events::BattleHudKillEvent, [](uint64_t killer, uint32_t count) {
        // A killer whom neither team lists gets no banner.
        if (const auto* who = FighterOf(killer)) UIMgr::OpenPanel<HudKillPanel>()->Init(*who, count);
    });
}

void UIBattleInGameHudPanel::Refresh() {
    UIInGameHudPanel::Refresh();
    ShowControls();
}

// Where one fights by turns, or in a team, all goes by itself.
void UIBattleInGameHudPanel::ShowControls() {
    const bool isByHand = !NetData::canNotUseControllMode();
    const UnitBase* me = CharacterMgr::m_MainPlayer.Get();
    stick.SetActive(isByHand);
    // Test mode keeps the fight buttons even where the stick is hidden.
    fight.SetActive(isByHand || GameCoreManager::isTestMode);
    // In the relay the slots need a main player whose is_battlewait_visible holds; without a
    // player they stay hidden.
    quickSlotPanel.SetActive(NetData::gameModeType != eContentsType_3vs3Relay || (me && me->is_battlewait_visible()));
}

// ---- kills

void HudKillPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
}
void HudKillPanel::Init(const NetData::BattleCharacterInfoData& killer, uint32_t count) {
    constexpr uint32_t kKill = 40045;
    constexpr double kSeconds = 2.5;
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(killer.CharacterTid);
    // A polymorph's picture goes before that of the class. With neither a polymorph nor a row for
    // the character the name of the picture is empty.
    portraitImg.SetSprite(killer.PolymorphTid ? ResourcesLoader::GetPolymorphSoulThumbnailSprite(
                                                    killer.PolymorphTid, killer.PolymorphStarGrade)
                          : row ? row->ClassPortrait5
                                : "");
    killUserNameText.SetPlain(GameCoreGroupLowData::GetLocaleByTidByNickName(killer.NickName));
    // Kept within 1 to 7: a count of 0 shows 1, and 9 shows 7.
    countText.Set(Format("{0}", std::clamp(count, 1u, 7u)));
    ui::PlaySound(kKill);
    // The wait of an earlier kill must end first. A second kill 2 seconds after the first would
    // otherwise close its banner after half a second.
    StopRoutine("Close");
    After(kSeconds, "Close", [this] { Close(); });
}
