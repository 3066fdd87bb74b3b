/*
 * Runs the dark screen that covers the game while the character hunts by itself. LateInit clears
 * away other panels, notes the start time, empties the finds and starts a clock that calls
 * ShowTime every second; the bag and the scroll button are redrawn by events instead. The helpers
 * at the top turn the state of the player and the run into texts. The slider and the close button
 * both end in Wake, while an attack closes the panel directly.
 */
#include "features/settings/sleep/UISettingSleepModePanel.h"

#include <algorithm>
#include <cmath>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Growth.h"
#include "client/time/ServerTime.h"
#include "features/settings/sleep/LiftCurtain.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "hud/menu/HudPopups.h"
#include "hud/panel/OpensPanel.h"
#include "platform/text/Format.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/items/ItemUse.h"
#include "rules/items/LootLimit.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/TimeTexts.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Social.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "world/HudPorts.h"
#include "world/map/InGameMapMgr.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIOwnWealth;
class UISettingQuickModePanel;

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

namespace {

PanelFactory<UISettingSleepModePanel> factory;

const ui::LayoutFile layout{"UISettingSleepModePanel", R"(
    fill          0,0     night~none
    top-left      14,14   charInfo
    top           0,24    txtTitle~text.muted.centre 300x22
    top           0,48    row 8  txtTime~text.hero txtSecond~text.card
    top           0,104   row 14 txtPlayerState~text.value txtArea~text.caption
    top           0,134   whyText~text.muted.centre 600x22
    top           0,162   row 8  dungeonNameText~text.caption txtDungeonTimer~text.value
    top-right     14,14   closeBtn@34
    top-right     60,16   row 8  moneyText~text.value moneyIcon@22 ownWealthBtn@30
    top-right     60,56   row 8  weightNameText~text.caption txtInvenWeight~text.value
    top-right     14,92   row 8  tendencyInfoBtn@34 chatBtn@34
    centre        0,20    finds
    bottom-left   24,50   autoPotionPanel
    bottom-left   96,50   btnScroll@58
    bottom        0,92    sliderClose~slider 420x30
    bottom        0,60    txtSlideRelease~text.muted.centre 420x24
    fill          0,0     column 0  - levelInfo
    top-right     14,128  tendencyInfoSlot
)"};

// The tids of all items of the return scroll kind, in the order the lookup gives them, owned or
// not.
std::vector<uint32_t> ReturnScrolls() {
    constexpr uint32_t kReturnScroll = 2102;
    std::vector<uint32_t> tids;
    for (const Item_InfoTable* item : GameCoreGroupLowData::GetItemInfoByItemKind(kReturnScroll))
        tids.push_back(item->TID);
    return tids;
}
// The first that the player has; 0 for none.
uint32_t OwnScroll() {
    const auto all = ReturnScrolls();
    const auto own = std::ranges::find_if(all, [](uint32_t tid) { return NetData::GetStackableItemCount(tid) > 0; });
    return own == all.end() ? 0 : *own;
}

// How long the run still goes; empty while none does.
std::string RunTimeLeft() {
    using namespace platform;
    const NetData::RunLimit& run = *NetData::runLimit;
    const TimeSpan left = run.end - ServerTime::Now();
    // A run outside the base mode with an end set comes first; a time dungeon is looked at only
    // when there is none. An unset end equals a default DateTime.
    if (NetData::gameModeType != projectvosk_enum::eContentsType::eContentsType_Base && run.end != DateTime())
        return run.isRaid
                   ? StringHelper::GetRemainTimeLocaleDay(left, "", false)
                   : Format("{0:N0}{1}", std::max(0., left.TotalSeconds()), GetLocaleByTid("ShopLimitTime_0005"));
    if (!UILogic::CheckTimeDungeonPlaying()) return {};
    const int64_t seconds = UILogic::TimeLeftIn(UILogic::dungeonEnterTime->dungeonGroup).Total();
    return UILogic::SetLeftTimerTextLocale(TimeSpan::FromSeconds(double(seconds)));
}

const char* StateOfPlayer(const UnitBase& me) {
    // Dying is tested first, because it is also a state other than Idle and would otherwise count
    // as hunting in auto mode.
    if (me.GetUnitState() == eUnitState::Dying) return "CommonUI_1499";
    return CharacterMgr::AutoMode() && me.GetUnitState() != eUnitState::Idle ? "CommonUI_1500" : "CommonUI_0015";
}

// What keeps him from hunting; none while he fights, or only looks round after a fight.
const char* WhyHeWaits(const UnitBase& me) {
    constexpr double kLooksRound = 3;
    if (me.GetUnitState() != eUnitState::Idle) return nullptr;
    if (NetData::IsTooHeavyToFight()) return "CommonUI_0959";
    if (!CharacterMgr::AutoMode()) return "Sleep_AutoBattleIsOff";
    // Short pauses between fights are no reason to report: idle for 2 seconds gives none, idle for
    // 4 gives the text.
    const bool isStanding = (ServerTime::Now() - CharacterMgr::IdleEnterTime).TotalSeconds() > kLooksRound;
    return isStanding ? "Sleep_NobodyToFight" : nullptr;
}

}  // namespace

void UISettingSleepModePanel::AwakeInit() {
    HudPanel::AwakeInit();
    isLateInitializingClose = true;
    night.SetColor(ui::colour::kInk0);
    night.SetCatchesPointer(true);
    charInfo.charInfoBtn.SetActive(false);  // its window belongs to those who are awake
    ui::ShowItem(moneyIcon, GoodsInfo::CpTid());
    OpensPanel<UIChatPanel>(chatBtn, ui::Sound::Press);
    ownWealthBtn.OnClick(ui::Sound::Press, [] {
        if (UIMgr::isOpenPanel<UIOwnWealth>())
            UIMgr::Close<UIOwnWealth>();
        else
            UIMgr::OpenPanel<UIOwnWealth>();
    });
    tendencyInfoBtn.OnClick(ui::Sound::Press, [this] { tendencyInfoSlot.Open(); });
    closeBtn.OnClick(ui::Sound::Close, [this] { Wake(); });
    sliderClose.OnLetGo([this] {
        constexpr float kAtEnd = 0.95f;  // as far as a hand can tell
        // Letting go at 0.95 or beyond wakes; at 0.94 the slider just springs back. It is set to 0
        // in both cases, silently, so that it is ready for the next sleep.
        if (sliderClose.Value() >= kAtEnd) Wake();
        sliderClose.SetValueSilent(0);
    });
    // Unlike Wake, this leaves the quick panel and the curtain alone.
    Listen(events::SleepModeBattleActive, [this] { Close(); });
    Listen(NetData::GoodsChangeEvent, [this] { ShowBag(); });
    Listen(NetData::InventoryChangeEvent, [this] { ShowBag(); });
    Listen(events::ItemUpdate, [this] {
        ShowBag();
        ShowScroll();
    });
}

// Runs at each opening, so whatever belongs to a single sleep is set back here and not in
// AwakeInit.
Routine UISettingSleepModePanel::LateInit() {
    constexpr double kUntilItRests = 2;
    constexpr int kInterval = 5;
    ports::CloseHudMenu();
    DisableHudPopup();
    UIMgr::PanelsAllCloseExceptionSleepMode();
    since = ServerTime::Now();
    sliderClose.SetValueSilent(0);
    finds.Begin();
    ShowBag();
    ShowScroll();
    // Ends the clock of an earlier opening before a new one starts under the same name.
    StopRoutine("Time");
    Every(0, 1, "Time", [this] { ShowTime(); });
    // The wish to draw rarely is made only after two seconds, which leaves the opening to be drawn
    // at the usual rate.
    co_await platform::Seconds(kUntilItRests);
    rarely.emplace().interval = kInterval;
}

void UISettingSleepModePanel::OnPanelEnable() {
    HudPanel::OnPanelEnable();
    SoundMgr::instance()->RemoveLayers({eSoundLayer::Ingame, eSoundLayer::BGM});  // full panels give them back
}

void UISettingSleepModePanel::OnPanelDisable() {
    // Gives up the wish for rare drawing, which would otherwise outlast the sleep and slow the
    // game behind it.
    rarely.reset();
    HudPanel::OnPanelDisable();
}

void UISettingSleepModePanel::ShowTime() {
    const platform::TimeSpan asleep = ServerTime::Now() - since;
    // Held at 0 in case the server clock is set back behind the start.
    const int seconds = std::max(0, int(asleep.TotalSeconds()));
    // Hours wrap after a day and the days are not shown: 90061 seconds read 01:01 here and 01 in
    // the small text.
    txtTime.Set(Format("{0:D2}:{1:D2}", seconds / 3600 % 24, seconds / 60 % 60));
    txtSecond.Set(Format("{0:D2}", seconds % 60));

    const UnitBase* me = CharacterMgr::m_MainPlayer.Get();
    txtPlayerState.Set(me ? GetLocaleByTid(StateOfPlayer(*me)) : "-");
    const char* why = me ? WhyHeWaits(*me) : nullptr;
    whyText.Set(why ? GetLocaleByTid(why) : std::string_view());
    finds.behindText.SetActive(ItemHelper::LeavesFinds());
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    txtArea.Set(area ? GetLocaleByTid(area->AreaName) : std::string_view());

    // Asked once, so that the text and the visibility of both labels agree within one tick.
    const std::string left = RunTimeLeft();
    dungeonNameText.SetActive(!left.empty());
    txtDungeonTimer.SetActive(!left.empty());
    txtDungeonTimer.Set(left);
}

void UISettingSleepModePanel::ShowBag() {
    moneyText.Set(StringHelper::GetCountToString(GoodsInfo::CP()));
    const double weight = NetData::InventoryWeightRatio();
    // A ratio that is infinite or not a number cannot be cast to int, so the old text stays. The
    // cast cuts off the fraction: 0.876 reads 87%.
    if (std::isfinite(weight)) txtInvenWeight.Set(Format("{0}%", int(weight * 100)));
}

// One button stands for all kinds of return scroll. It shows the first kind owned with the sum
// over all kinds: none of the first and 3 of the second show the second with 3. With none owned it
// shows the first kind, count 0, and cannot be pressed; with no such item in the tables it is
// hidden.
void UISettingSleepModePanel::ShowScroll() {
    const auto all = ReturnScrolls();
    btnScroll.SetActive(!all.empty());
    if (all.empty()) return;
    uint64_t count = 0;
    for (const uint32_t tid : all) count += NetData::GetStackableItemCount(tid);
    const uint32_t own = OwnScroll();
    btnScroll.Init(InvenSlotData(own ? own : all.front(), count));
    btnScroll.SetInteractable(own);
    btnScroll.OnClick(ui::Sound::Press, [this] { UseScroll(); });
}

void UISettingSleepModePanel::UseScroll() {
    // Looked up again at the press, since the bag may have changed after the button was drawn. A
    // tid of 0 ends it here.
    const uint32_t tid = OwnScroll();
    uint64_t target = 0;
    if (tid && UILogic::Passes(UILogic::OnTryUseStackItem(tid, target, false), false))
        UILogic::OnTypeActionUse(tid, 1, target);
}

void UISettingSleepModePanel::Wake() {
    // The quick panel is closed too, so the player wakes to the game and not to the window he came
    // from.
    UIMgr::Close<UISettingQuickModePanel>();
    Close();
    LiftCurtain();
}
