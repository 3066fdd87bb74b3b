/*
 * Turns a panel's class name into its table record and factory and hands both to the PanelManager,
 * which holds the panels. Closing in groups and asking what is open both walk that manager's list,
 * where hidden panels stand too, so most of these walks test isActiveObj() first. The back key has
 * two steps: OfferBackKey lets panels take it for themselves, and CloseLastPanel closes the
 * highest one that doesn't mute it. The frame getters ask for the root at each call and give null
 * while there is none.
 */
#include "ui/panel/UIMgr.h"

#include <algorithm>

#include "client/model/Model.h"
#include "platform/base/Log.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/Ports.h"

// While there is no scene state the answer is no.
static platform::Bind isStage{ports::IsStage, [] {
                                  FSM_SceneState* scenes = FSM_SceneState::Existing();
                                  return scenes && scenes->CheckStageStage();
                              }};

namespace {

PanelManager& Panels() { return PanelManager::Get(); }

// Logs a missing row, since opening can't go on without it. GetRaw looks the row up by itself, so
// merely asking for a panel stays silent.
const UIPathBase* RecordOf(std::string_view panelClass) {
    const UIPathBase* record = UIPathRecord::GetUIPathBase(panelClass);
    if (!record) platform::Log::Error("Panels", "{} has no row in the panel table", panelClass);
    return record;
}

// Finds the part anywhere in the object's name, so "HUDPanel" also fits "HUDPanel_Last".
bool NameHolds(const UIBasePanel& panel, std::string_view part) {
    return panel.Owner()->Name().find(part) != std::string::npos;
}

// The HUD and what always stands beside it don't count as open panels.
bool BelongsToHud(const UIBasePanel& panel) {
    for (std::string_view name : {"DimmedStoragePanel", "MinimapPanel", "HUDPanel", "Alarm", "ShopInfoBuyPopUp_Last"})
        if (NameHolds(panel, name)) return true;
    return false;
}

// The predicate answers true for a panel to spare. Hidden panels are passed over, so they aren't
// closed a second time.
template <class Keep>
void CloseAllBut(Keep keeps) {
    for (UIBasePanel* panel : Panels().All()) {
        platform::Ref<UIBasePanel> alive = panel;  // closing one may close others
        if (alive && panel->isActiveObj() && !keeps(*panel)) panel->Close();
    }
}

}  // namespace

bool UIMgr::HasRaw(std::string_view panelClass) { return PanelFactoryBase::Find(panelClass); }

UIBasePanel* UIMgr::OpenRaw(std::string_view panelClass, const std::type_info& type, const void* values,
                            ui::Node* parent, bool underParent) {
    // Both lookups come before the return, so that a class lacking its row and its factory gets
    // both messages from one call.
    const UIPathBase* record = RecordOf(panelClass);
    const PanelFactoryBase* factory = PanelFactoryBase::Find(panelClass);
    if (!factory) platform::Log::Warning("Panels", "{} isn't there", panelClass);
    if (!record || !factory) return nullptr;
    // The values come as an untyped pointer, so this comparison alone tells whether the factory
    // may read them as its own tuple. On a mismatch the pointer is dropped and the opening goes on
    // without arguments.
    if (type != factory->arguments) {
        // Whoever opens without the panel's door gives nothing.
        if (type != typeid(std::tuple<>))
            platform::Log::Error("Panels", "{} was opened with other arguments than it takes", panelClass);
        values = nullptr;
    }
    return Panels().Open(*factory, *record, values, parent, underParent);
}

UIBasePanel* UIMgr::GetRaw(std::string_view panelClass) {
    const UIPathBase* record = UIPathRecord::GetUIPathBase(panelClass);
    return record ? Panels().Find(record) : nullptr;
}

void UIMgr::CloseRaw(std::string_view panelClass, float delayTime) {
    UIBasePanel* panel = GetRaw(panelClass);
    if (!IsEnablePanel(panel)) return;
    Panels().RemoveSleepMute(*panel);  // also of one that can't close yet
    panel->Close(delayTime);
}

bool UIMgr::IsEnablePanel(const UIBasePanel* panel) { return panel && panel->isActiveObj(); }
std::vector<UIBasePanel*> UIMgr::GetChachedPanel() { return Panels().All(); }

bool UIMgr::OfferBackKey() {
    // A panel is asked before its mute flag is looked at, so the first one that doesn't mute the
    // key still gets its turn and those below it don't. With a muting panel above two plain ones,
    // the upper two are asked.
    for (UIBasePanel* panel : Panels().FromHighest()) {
        if (panel->OnBackKey()) return true;
        if (!panel->isMutePrevButton) return false;
    }
    return false;
}

bool UIMgr::CloseLastPanel() {
    const std::vector<UIBasePanel*> panels = Panels().FromHighest();
    // Compares each panel's mute flag with false and stops at the first match, the highest panel
    // that the key may close.
    const auto found = std::ranges::find(panels, false, &UIBasePanel::isMutePrevButton);
    UIBasePanel* top = found == panels.end() ? nullptr : *found;
    // With no panel to close, the HUD decides whether the key is used up.
    if (!top) return ports::FoldLatestOnHud();
    DeletePopupPanelReady(top->GetPathBaseInfo());
    if (top->isBlockPrevBtn) return false;
    top->Close();
    ui::PlaySound(ui::Sound::Close);
    return true;
}

void UIMgr::PanelsAllClose() {
    CloseAllBut([](const UIBasePanel& panel) { return panel.isDefaultOpenPanel; });
}
void UIMgr::PanelsAllCloseExceptionMutePrev() {
    CloseAllBut([](const UIBasePanel& panel) { return panel.isMutePrevButton; });
}
void UIMgr::PanelsAllCloseExceptionSleepMode() {
    // The alarms go first and by name, so their own sleep mode setting doesn't spare them.
    CheckAlarmPanelClose();
    CloseAllBut([](const UIBasePanel& panel) { return panel.setSleepMoeType == eSetSleepModeType::NotClose; });
}

// Managers listen again by themselves (core/Immortal.h).
void UIMgr::DestroyAllPanels() {
    // Handlers and listeners go before the panels, so that news set off by the destruction finds
    // none of them still listening.
    NetData::ClearAllHandlers();
    EventListner::Reset();
    Panels().DestroyAll();
}

void UIMgr::CheckAlarmPanelClose() {
    for (const char* alarm : {"ItemUseAlarm", "NewEquipmentAlarm"})
        if (UIBasePanel* panel = GetRaw(alarm)) Panels().Close(*panel);
}

UIBasePanel* UIMgr::GetLastSiblingAndEnablePanel() {
    UIHierarchyRoot* root = Panels().Root();
    return root ? root->GetLastEnablePanel() : nullptr;
}

UIBasePanel* UIMgr::GetLastSiblingPanel() {
    const ui::Node* frame = GetUIStructFramePopup();
    // Looks at the last child alone: if that is no panel the answer is null, even with panels
    // below it.
    return frame && !frame->Children().empty() ? dynamic_cast<UIBasePanel*>(frame->Children().back()) : nullptr;
}

bool UIMgr::GetFullPanelActiveCheck() { return std::ranges::any_of(Panels().All(), &UIBasePanel::CoversWorld); }

bool UIMgr::isKeyInputPossiblePanelCheck(std::string_view besides) {
    // One shown panel that doesn't allow keys is enough for a no, and so is one without a record.
    // With nothing shown the answer is yes.
    return std::ranges::all_of(Panels().All(), [&](const UIBasePanel* panel) {
        if (!panel->isActiveObj()) return true;
        const UIPathBase* record = panel->GetPathBaseInfo();
        return record && (record->isPossibleKeyboardInput || (!besides.empty() && record->PrefabName() == besides));
    });
}

bool UIMgr::CheckNotOepnPanel() {
    // The first shown panel outside the HUD's group settles the answer: the inventory still counts
    // as nothing open, another panel doesn't.
    for (const UIBasePanel* panel : Panels().All())
        if (panel->isActiveObj() && !BelongsToHud(*panel)) return NameHolds(*panel, "InventoryPanelNew_Last");
    return true;
}

// Unlike CheckNotOepnPanel, this counts the inventory as well.
int UIMgr::GetOepnPanelCount() {
    return int(std::ranges::count_if(
        Panels().All(), [](const UIBasePanel* panel) { return panel->isActiveObj() && !BelongsToHud(*panel); }));
}

void UIMgr::EnableDim(const platform::Entity* owner, eDimmedType type) { Panels().RequestDim(owner, type); }
void UIMgr::FullPanelInGameSoundUpdate() { Panels().SettleSound(); }

// ---- the root

ui::Node* UIMgr::GetUICanvas() { return Panels().Root(); }

void UIMgr::Init() {
    Panels().Root();
    RefreshUICanvasScreen();
}

// Takes the frame as a pointer to member, so that the check for a missing root stands in one
// place.
static ui::Node* Frame(ui::Group UIHierarchyRoot::*frame) {
    UIHierarchyRoot* root = Panels().Root();
    return root ? &(root->*frame) : nullptr;
}
ui::Node* UIMgr::GetUIUnitNameListParent() { return Frame(&UIHierarchyRoot::UIUnitNameFrame); }
ui::Node* UIMgr::GetUIUnitTargetShareParent() { return Frame(&UIHierarchyRoot::UIUnitTargetShareFrame); }
ui::Node* UIMgr::GetUIUnitChatListParent() { return Frame(&UIHierarchyRoot::UIUnitChatFrame); }
ui::Node* UIMgr::GetUIMainFrame() { return Frame(&UIHierarchyRoot::UIStructFrameMain); }
ui::Node* UIMgr::GetUILoadingFrameParent() { return Frame(&UIHierarchyRoot::UILoadingFrame); }
ui::Node* UIMgr::GetUIStructFramePopup() { return Frame(&UIHierarchyRoot::UIStructFramePopup); }
ui::Node* UIMgr::GetUIMessageFrameParent() { return Frame(&UIHierarchyRoot::UIMessageFrame); }
ui::Node* UIMgr::GetUIIndicatorFrameParent() { return Frame(&UIHierarchyRoot::UIIndicatorFrame); }

void UIMgr::RefreshUICanvasScreen() {
    // Without a screen the last size stays, at first 1280 by 720. The root calls this again
    // whenever it is laid out.
    if (const ui::Screen* screen = ui::Screen::Main()) {
        UICanvasWidth = screen->Size().x;
        UICanvasHeight = screen->Size().y;
    }
}
