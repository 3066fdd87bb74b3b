/*
 * Opens, reuses and closes panels, keeping one entry for each path record. The entries do not keep
 * a panel alive, so one that died elsewhere reads as null and is made again on the next Open. Open
 * and Close then settle what depends on the set of open panels: the dim behind the topmost one,
 * the sound of the world and the sleep timer. Dim and sound are worked out afresh from the current
 * state each time, so they do not depend on opens and closes being paired.
 */
#include "ui/framework/panel/PanelManager.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/Ports.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/theme/Looks.h"

using platform::Object;

PanelManager::~PanelManager() = default;

// Made on the first call that finds a main screen, and null until then. It stays bound to that
// screen even if another becomes the main one.
UIHierarchyRoot* PanelManager::Root() {
    if (!root && ui::Screen::Main()) root = std::make_unique<UIHierarchyRoot>(*ui::Screen::Main());
    return root.get();
}

// Null means either that the record was never opened or that its panel is gone; Open makes a new
// one in both cases.
UIBasePanel* PanelManager::Find(const UIPathBase* record) const {
    auto found = std::ranges::find(panels, record, &Known::record);
    return found == panels.end() ? nullptr : found->panel.Get();
}

std::vector<UIBasePanel*> PanelManager::All() const {
    std::vector<UIBasePanel*> all;
    for (const Known& known : panels)
        if (UIBasePanel* panel = known.panel.Get()) all.push_back(panel);
    return all;
}

UIBasePanel* PanelManager::Make(const PanelFactoryBase& factory, const UIPathBase& record) {
    Object* object = Object::Create(record.PrefabName(), Owner());
    UIBasePanel* panel = factory.make(*object);
    // Drops the entry of a panel that has died, which Find would otherwise meet before the new
    // one.
    std::erase_if(panels, [&](const Known& known) { return known.record == &record; });
    panels.push_back({&record, panel});
    return panel;
}

UIBasePanel* PanelManager::Open(const PanelFactoryBase& factory, const UIPathBase& record, const void* values,
                                ui::Node* parent, bool underParent) {
    // A panel under a parent needs that parent, any other needs the root. Checked before anything
    // is made, so a refusal leaves nothing behind.
    if (underParent ? !parent : !Root()) return nullptr;
    UIBasePanel* panel = Find(&record);
    if (!panel) panel = Make(factory, record);
    // Watches the panel through the calls below, which run its own code and may destroy it.
    platform::Ref<UIBasePanel> alive = panel;

    panel->AddPathBaseInfo(record);
    panel->setSleepMoeType = record.sleepModeType;
    if (record.sleepModeType == eSetSleepModeType::Mute) AddSleepMute(*panel);
    if (underParent) {
        if (panel->Parent() != parent) panel->SetParent(parent);
        if (record.IsSibling) panel->SetLastSibling();
    } else
        Root()->ConnectPanel(*panel, record);
    panel->EnableObject(true);
    panel->LateInitLoad(factory, values);
    // The panel was destroyed while it loaded, so the raw pointer must not be used or returned.
    if (!alive) return nullptr;
    SettleDims();
    SettleSound();
    return panel;
}

void PanelManager::Close(UIBasePanel& panel) {
    const UIPathBase* record = panel.GetPathBaseInfo();
    // Open sets the record, so a panel without one was not opened here and is left alone.
    if (!record) return;
    RemoveSleepMute(panel);
    panel.EnableObject(false);
    // A cached panel stays in the list, disabled, for the next Open to reuse. Any other leaves the
    // list and the tree before it is destroyed, so neither Find nor SettleDims can come upon it.
    if (!record->IsCached) {
        std::erase_if(panels, [&](const Known& known) { return known.panel == &panel; });
        panel.SetParent(nullptr);
        panel.Owner()->Destroy();
    }
    SettleDims();
    soundCheck.Stop();
    // The sound waits for a fixed step. If a full panel closes and another opens within that step,
    // the world stays covered instead of being heard in between. Stopping the earlier check leaves
    // one pending at most.
    soundCheck = Run(SettleSoundSoon());
}

void PanelManager::DestroyAll() {
    // All returns a copy, so the loop does not walk the list itself while panels are destroyed.
    for (UIBasePanel* panel : All()) panel->Owner()->DestroyNow();
    sleepMutes.clear();
    panels.clear();
    SettleDims();
}

// ---- sleep mode: it rests as long as one of these panels is open

void PanelManager::AddSleepMute(UIBasePanel& panel) {
    // Dead entries go first, or the size test below would miss the step from none to one.
    std::erase_if(sleepMutes, [](const auto& other) { return !other; });
    if (std::ranges::find(sleepMutes, platform::Ref<UIBasePanel>(&panel)) != sleepMutes.end()) return;
    sleepMutes.push_back(&panel);
    if (sleepMutes.size() == 1) ports::StopSleepModeTimeUpdate();
}

void PanelManager::RemoveSleepMute(UIBasePanel& panel) {
    // Without this, closing an unrelated panel while the list is empty would start the timer
    // again.
    if (panel.setSleepMoeType != eSetSleepModeType::Mute) return;
    std::erase_if(sleepMutes, [&](const auto& other) { return !other || other == &panel; });
    if (sleepMutes.empty()) ports::StartSleepModeTimeUpdate();
}

// ---- sound of the world under a full panel

void PanelManager::SettleSound() {
    bool cover = UIMgr::GetFullPanelActiveCheck();
    // Uncovering waits while the gacha is active; covering does not.
    if (!cover && ports::IsGachaActive()) return;
    // The port is called on a change alone: a second full panel over the first finds true already
    // stored and calls nothing.
    if (std::exchange(inGameSoundCovered, cover) != cover) ports::CoverInGameSound(cover);
}

Routine PanelManager::SettleSoundSoon() {
    co_await platform::FixedStep();
    SettleSound();
}

// ---- dims

void PanelManager::RequestDim(const platform::Entity* owner, eDimmedType type) {
    // An owner has one request at most. A new one replaces the old, and None just withdraws it.
    std::erase_if(dimRequests, [&](const DimRequest& request) { return !request.owner || request.owner == owner; });
    if (type != eDimmedType::None) dimRequests.push_back({const_cast<platform::Entity*>(owner), type});
    SettleDims();
}

void PanelManager::SettleDims() {
    if (!root) return;
    // The panel that lies highest, by frame and place.
    UIBasePanel* top = nullptr;
    // Later children lie higher, so the last match of the walk is the topmost.
    for (const ui::Node* frame : root->Children())
        for (ui::Node* child : frame->Children())
            if (auto* panel = dynamic_cast<UIBasePanel*>(child);
                panel && panel->isActiveObj() && panel->DimmedType != eDimmedType::None)
                top = panel;
    eDimmedType type = top ? top->DimmedType : eDimmedType::None;
    // Requests compete with the panel's own type and the smaller enum value wins. None counts as
    // absent, not as a value to compare.
    for (const DimRequest& request : dimRequests)
        if (request.owner && (type == eDimmedType::None || request.type < type)) type = request.type;

    if (type == eDimmedType::None) {
        if (dim) dim->SetActive(false);
        return;
    }
    if (!dim) {
        dim = std::make_unique<ui::Button>(nullptr, "dim");
        dim->SetCatchesPointer(true);
        dim->OnClick([] {
            // One button serves all panels, so the panel to tell is looked up at the click, not
            // when the button is made.
            if (UIBasePanel* panel = UIMgr::GetLastSiblingAndEnablePanel()) panel->DimmedClickEvent();
        });
    }
    dim->SetLook(type == eDimmedType::Normal ? ui::look::kDim
                 : type == eDimmedType::Gray ? ui::look::kGreyDim
                                             : ui::look::kClearDim);
    ui::Node* frame = top ? top->Parent() : &root->UIStructFrameHud;
    // Taken out first so that the index below is counted without the dim. With the dim at 0 and
    // the panel at 1, the panel drops to 0, the dim goes in at 0 and lies directly beneath it
    // again.
    dim->SetParent(nullptr);
    dim->SetParent(frame, top ? top->SiblingIndex() : 1 << 30);
    dim->SetActive(true);
}
