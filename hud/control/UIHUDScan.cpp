/*
 * Lists the units found by a scan and lets the player choose a target from them. SetScanList takes
 * the results, keeps them in CharacterMgr's cache and fills the slots; events and the ForgetUnit
 * port later empty single slots or move the mark of selection. Each slot remembers its unit by id
 * alone, with 0 for an empty slot, and the methods here rely on that. Each change to the slots
 * made through UIHUDScan's methods ends in ShowNotFound, so the notice for an empty list stays
 * right.
 */
#include "hud/control/UIHUDScan.h"

#include <algorithm>

#include "client/model/social/Friends.h"
#include "client/settings/SettingDataSet.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Level.h"
#include "hud/character/TendencyText.h"
#include "hud/panel/OpensPanel.h"
#include "rules/guild/MyGuild.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIScanSettingPopupPanel;

namespace {

const ui::LayoutFile layout{"UIHUDScan", R"(
    size       330x230  hud.group
    top-right  0,0    row 6     scanSettingBtn=settings autoScanButton deleteBtn @24
    top-left   8,4    notFoundLocaleText
    top-left   0,30   column 1  ScanListSlot 330x24
)"};
const ui::LayoutFile row{"UIScanListSlot", R"(
    size   330x24
    fill   0,0    slotSelectBtn~hud.line
    fill   0,0    select~selected
    left   8,0    numberText 16x20
    left   28,0   scanUnitImg@18
    left   52,0   nameText 210x20
    right  6,0    row 4  AlertUserObj=alert AlertGuildObj=shield UnionGuildObj=link-variant @16
)"};

// White for nobody in particular, and the more of the alignment's colour the further it goes.
ui::colour::Color ColourOfName(int32_t tendency) {
    using enum TendencyType;
    if (!tendency) return ui::colour::White(1);
    // The limit has the same sign as the tendency, so the division below gives a positive share on
    // both sides.
    const int32_t limit = tendency > 0 ? GameCoreGroupLowData::GetLowfulMaxTendencyPoint()
                                       : GameCoreGroupLowData::GetChaoticMinTendencyPoint();
    // With a limit of 1000, a tendency of 250 gives 1 - 750 / 1000 = 0.25, a quarter of the way
    // from white to the full colour. With -200 and -50 it is 0.25 too. A limit of 0 can't be
    // divided by and gives the full colour.
    const float share = limit ? 1 - std::abs(float(limit - tendency) / float(limit)) : 1;
    return Lerp(ui::colour::White(1), ColourOfTendency(uint8_t(tendency > 0 ? LAWFUL : CHAOTIC)), share);
}

// Lets the world report a forgotten unit without knowing this part. The HUD may not exist at that
// moment, hence the test.
platform::Bind forget{ports::ForgetUnit, [](uint64_t actorId) {
                          if (auto* scan = FindHudPart<UIHUDScan>()) scan->DetachScanUI(actorId);
                      }};

}  // namespace

UIScanListSlot::UIScanListSlot(Node* parent, const char* name) : View(parent, name) { ClearData(); }

void UIScanListSlot::ClearData() {
    // 0 marks the slot as empty: ShowNotFound counts by it, and a forgotten unit's id is compared
    // with it.
    actorOid = 0;
    nameText.Set("");
    numberText.SetActive(false);
    for (ui::Node* node : {static_cast<ui::Node*>(&scanUnitImg), static_cast<ui::Node*>(&AlertUserObj),
                           static_cast<ui::Node*>(&AlertGuildObj), static_cast<ui::Node*>(&UnionGuildObj),
                           static_cast<ui::Node*>(&select)})
        node->SetActive(false);
}

void UIScanListSlot::Show(UnitBase& unit) {
    // Slots are used again for other units, and the three marks below are set only for players.
    // Without clearing, a monster could keep the alert of the player shown before it.
    ClearData();
    // The id is kept, not the unit, so the slot holds no pointer to something that may be removed.
    actorOid = unit.GetSuid();
    numberText.SetActive(true);
    const int32_t tendency = unit.GetCurrentTendency();
    // Stays for an Npc and for a player whose tendency isn't negative.
    const char* sprite = "person";
    if (unit.GetUnitType() == eUnitType::Monster) {
        nameText.Set(unit.GetMonsterName());
        sprite = unit.IsBossMonster() ? "boss" : "monster";
    } else if (unit.GetUnitType() == eUnitType::Npc) {
        nameText.Set(unit.GetNpcName());
    } else if (unit.GetUnitType() == eUnitType::Player) {
        nameText.SetPlain(unit.GetNickName());
        AlertUserObj.SetActive(NetData::isAlertUseInfo(unit.GetCuid()));
        AlertGuildObj.SetActive(UIGuildManager::IsAlertGuildByGuildName(unit.GetGuildName()));
        UnionGuildObj.SetActive(UIGuildManager::IsUnionGuildByUnionGsn(unit.GetUnionGsn()));
        if (tendency < 0) sprite = "rogue";
    }
    nameText.SetColor(ColourOfName(tendency));
    scanUnitImg.SetSprite(sprite);
    scanUnitImg.SetActive(true);
    // A new scan may list a unit that is a target already; no event would come to mark it.
    select.SetActive(CharacterMgr::isMainPlayerTargets(unit));
}

void UIHUDScan::Wire() {
    for (int i = 0; i < ScanListSlot.size(); ++i) {
        UIScanListSlot& slot = ScanListSlot[i];
        // Written once, counting from 1; later the slots only show or hide their number.
        slot.numberText.Set(std::to_string(i + 1));
        // The slot is captured by reference so that the id is read at the click, not now, when it
        // is still 0. The slots are members of this part and stay in place.
        slot.slotSelectBtn.OnClick(ui::Sound::Tab, [this, &slot] { OnClickBtn_SlotSelect(slot.actorOid); });
    }
    OpensPanel<UIScanSettingPopupPanel>(scanSettingBtn, ui::Sound::Select);
    autoScanButton.OnClick(ui::Sound::Select, [this] { SwitchAutoScan(); });
    deleteBtn.OnClick(ui::Sound::Select, [this] { OnClickBtn_ScanDelete(); });
    Listen(events::HudScanClearEvent, [this] { OnClickBtn_ScanDelete(); });
    Listen(events::HudAutoScanEffectEvent, [this](bool on) { autoScanButton.SetSelected(on); });
    Listen(events::SetTargetUpdate, [this] {
        const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
        // The selected unit goes first, the attacked one stands in when nothing is selected. If
        // both are 0, no slot is marked.
        if (player) SlotSelectView(player->GetTargetSuid() ? player->GetTargetSuid() : player->GetAttackTargetSuid());
    });
    Listen(events::DeleteUnitEvent, [this](uint64_t actorId) { DetachScanUI(actorId); });
}

void UIHUDScan::Refresh(HUDType) {
    autoScanButton.SetSelected(SettingDataSet::GetSettingPanelData().scanData.isEnableAutoScan);
    // Units that still exist keep their slots, so a mere redraw doesn't lose the result of the
    // scan.
    for (UIScanListSlot& slot : ScanListSlot)  // those of another stage
        if (!CharacterMgr::GetUnit(slot.actorOid)) slot.ClearData();
    ShowNotFound();
}

void UIHUDScan::SetScanList() {
    const CharacterMgr::ScanUnits found = CharacterMgr::GetScanTargets();
    // The cache is filled before the event goes out, so that listeners who read it find the new
    // result.
    CharacterMgr::AddCachedScanUnitInfos(found);
    EventListner::TriggerEvent(events::HudUnitScanEvent);
    for (int i = 0; i < ScanListSlot.size(); ++i) {
        // Fewer finds than slots give null for the rest, which are then cleared; finds beyond the
        // last slot aren't listed. A unit may also have gone since the scan, hence the test of
        // Usable.
        UnitBase* unit = size_t(i) < found.size() ? found[size_t(i)].Unit.Get() : nullptr;
        if (unit && unit->Usable())
            ScanListSlot[i].Show(*unit);
        else
            ScanListSlot[i].ClearData();
    }
    ShowNotFound();
}

void UIHUDScan::DetachScanUI(uint64_t actorId) {
    for (UIScanListSlot& slot : ScanListSlot)
        if (actorId && slot.actorOid == actorId) slot.ClearData();
    ShowNotFound();
}
void UIHUDScan::SlotSelectView(uint64_t actorId) {
    // Without the test for 0, a call with no target would mark each empty slot, as their ids are 0
    // too.
    for (UIScanListSlot& slot : ScanListSlot) slot.select.SetActive(actorId && slot.actorOid == actorId);
}
void UIHUDScan::DisableAllScanList() {
    for (UIScanListSlot& slot : ScanListSlot) slot.ClearData();
    ShowNotFound();
}
void UIHUDScan::ShowNotFound() {
    // The id itself serves as the condition: the notice shows when no slot has one other than 0.
    notFoundLocaleText.SetActive(std::ranges::none_of(ScanListSlot, &UIScanListSlot::actorOid));
}

void UIHUDScan::OnClickBtn_ScanDelete() {
    DisableAllScanList();
    // The cache is emptied and the event sent as after a scan, so that whoever shows the cached
    // units drops them as well.
    CharacterMgr::AddCachedScanUnitInfos({});
    EventListner::TriggerEvent(events::HudUnitScanEvent);
}

// Selecting what is selected already is what begins or ends the attack.
void UIHUDScan::OnClickBtn_SlotSelect(uint64_t actorId) {
    // Marked at once, without waiting for the event that follows a change of target.
    SlotSelectView(actorId);
    // The first call selects and the second, for the same id, starts the attack, so one click on a
    // unit not yet selected does both. The player is fetched anew for each.
    for (int i = 0; i < 2; ++i)
        if (UnitBase* player = CharacterMgr::m_MainPlayer.Get()) player->SetTarget(actorId);
}

void UIHUDScan::SwitchAutoScan() {
    constexpr int kPause = 1000;
    // Clicks that come during the pause are dropped, so quick pressing neither toggles nor saves
    // the setting again and again.
    if (TimeEventAlarm::GetRefreshTime(kPause, "HudScanAutoEffectButtonCoolTime").isCoolTime) return;
    // A reference into the settings, not a copy: the toggle below changes what is then saved.
    auto& wanted = SettingDataSet::GetSettingPanelData().scanData;
    wanted.isEnableAutoScan = !wanted.isEnableAutoScan;
    SettingDataSet::SaveSettingPanelData();
    autoScanButton.SetSelected(wanted.isEnableAutoScan);
    // Comes last, when the new setting is already in place to be read.
    ports::InitAutoScan();
}
