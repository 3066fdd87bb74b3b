/*
 * Opens, closes and stacks panels, one to a path record, and keeps blur, dim, sleep timer and
 * world sound in step with them. Open reuses the record's panel or has Make create one, places it,
 * switches it on and starts its LateInit; Close switches it off and, unless the record is cached,
 * destroys it. Both then work out background and sound afresh from what shows now, instead of
 * undoing earlier changes. References to panels turn empty when a panel is destroyed, so a lookup
 * can find null.
 */
#include "ui/panel/PanelManager.h"

#include <algorithm>
#include <utility>

#include "platform/draw/Canvas.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "startup/sound/SoundMgr.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

using platform::Object;

static std::vector<platform::Ref<UIBasePanel>> opened;  // in this frame
static platform::FrameHook showOpened{platform::Phase::Layout, "Panels", PanelManager::ShowOpened};

PanelManager::~PanelManager() = default;

void PanelManager::ShowOpened() {
    if (opened.empty()) return;
    // The list is emptied before the loop, so a panel opened by one of these calls goes into the
    // new list and waits for the next run instead of disturbing this one.
    for (const auto& panel : std::exchange(opened, {}))
        if (panel && panel->IsLive()) panel->UIBasePanel::OnLate();
}

UIHierarchyRoot* PanelManager::Root() {
    if (!root && ui::Screen::Main()) root = std::make_unique<UIHierarchyRoot>(*ui::Screen::Main());
    return root.get();
}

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

std::vector<UIBasePanel*> PanelManager::FromHighest() const {
    std::vector<UIBasePanel*> panels = All();
    std::erase_if(panels, [](const UIBasePanel* panel) { return !panel->isActiveObj(); });
    std::ranges::stable_sort(panels, std::greater(), [](const UIBasePanel* panel) {
        // The root type outweighs the place: a Popup at index 3 counts 2003, a Main at index 12
        // counts 1012, a Hud at index 5 counts 5. This holds while indices stay below 1000.
        return panel->SiblingIndex() + (panel->m_UIPanelRootType == eUIPanelRootType::Popup  ? 2000
                                        : panel->m_UIPanelRootType == eUIPanelRootType::Main ? 1000
                                                                                             : 0);
    });
    return panels;
}

UIBasePanel* PanelManager::Make(const PanelFactoryBase& factory, const UIPathBase& record) {
    Object* object = Object::Create(record.PrefabName(), Owner());
    UIBasePanel* panel = factory.make(*object);
    // An entry whose panel was destroyed may still stand here under this record; Find would stop
    // at it and miss the new one.
    std::erase_if(panels, [&](const Known& known) { return known.record == &record; });
    panels.push_back({&record, panel});
    return panel;
}

UIBasePanel* PanelManager::Open(const PanelFactoryBase& factory, const UIPathBase& record, const void* values,
                                ui::Node* parent, bool underParent) {
    if (underParent ? !parent : !Root()) return nullptr;
    UIBasePanel* panel = Find(&record);
    if (!panel) panel = Make(factory, record);
    // LateInit can close the panel again while this call still runs. This reference then tells
    // whether the panel may still be touched and returned.
    platform::Ref<UIBasePanel> alive = panel;

    // The record has to be known before EnableObject, because what runs on enabling decides by it
    // whether this is a full panel.
    panel->AddPathBaseInfo(record);
    panel->setSleepMoeType = record.sleepModeType;
    if (record.sleepModeType == eSetSleepModeType::Mute) AddSleepMute(*panel);
    if (underParent) {
        if (panel->Parent() != parent) panel->SetParent(parent);
        if (record.IsSibling) panel->SetLastSibling();
    } else
        Root()->ConnectPanel(*panel, record);
    panel->EnableObject(true);
    opened.push_back(panel);
    panel->LateInitLoad(factory, values);
    if (!alive) return nullptr;
    SettleBackground();
    SettleSound();
    return panel;
}

void PanelManager::Close(UIBasePanel& panel) {
    const UIPathBase* record = panel.GetPathBaseInfo();
    if (!record) return;
    RemoveSleepMute(panel);
    panel.EnableObject(false);
    // A cached panel stays in the list, switched off, and the next Open finds it. Any other is
    // forgotten first, so that Find can't hand out a panel that is on its way out.
    if (!record->IsCached) {
        std::erase_if(panels, [&](const Known& known) { return known.panel == &panel; });
        panel.SetParent(nullptr);
        panel.Owner()->Destroy();
    }
    SettleBackground();
    // Several closings in a row leave one check, which looks at the panels one fixed step after
    // the last of them.
    soundCheck.Stop();
    soundCheck = Run(SettleSoundSoon());
}

void PanelManager::DestroyAll() {
    for (UIBasePanel* panel : All()) panel->Owner()->DestroyNow();
    sleepMutes.clear();
    panels.clear();
    SettleBackground();
}

// ---- sleep mode: it rests as long as one of these panels is open

void PanelManager::AddSleepMute(UIBasePanel& panel) {
    // Destroyed panels go first, so that a size of 1 below means that this panel is the first.
    // With two such panels, opening the first stops the timer and only closing the second starts
    // it again.
    std::erase_if(sleepMutes, [](const auto& other) { return !other; });
    if (std::ranges::find(sleepMutes, platform::Ref<UIBasePanel>(&panel)) != sleepMutes.end()) return;
    sleepMutes.push_back(&panel);
    if (sleepMutes.size() == 1) ports::StopSleepModeTimeUpdate();
}

void PanelManager::RemoveSleepMute(UIBasePanel& panel) {
    if (panel.setSleepMoeType != eSetSleepModeType::Mute) return;
    std::erase_if(sleepMutes, [&](const auto& other) { return !other || other == &panel; });
    if (sleepMutes.empty()) ports::StartSleepModeTimeUpdate();
}

// ---- sound of the world under a full panel

void PanelManager::SettleSound() {
    if (UIMgr::GetFullPanelActiveCheck())
        SoundMgr::instance()->RemoveLayers({eSoundLayer::Ingame});
    else if (!ports::IsGachaActive())
        SoundMgr::instance()->AddLayers({eSoundLayer::Ingame, eSoundLayer::BGM});
}

Routine PanelManager::SettleSoundSoon() {
    co_await platform::FixedStep();
    SettleSound();
}

// ---- behind the panels

namespace {

constexpr float kBlurRadius = 6;
constexpr double kDimRest = 0.3;  // so that the second of two quick taps doesn't close what the first one opened

struct BlurLayer : ui::Node {
    BlurLayer() : Node(nullptr, "blur") {}
    void Paint(platform::Canvas& canvas) const override { canvas.List().Blur(kBlurRadius * canvas.PixelsPerUnit()); }
};

void PutBehind(ui::Node& layer, const UIBasePanel& panel) {
    // Right behind means the same parent and the index just below. If the layer stands at 1 and
    // the panel at 4, detaching moves the panel to 3; the layer goes in at 3 and pushes it back to
    // 4. So the panel's index must be read after detaching.
    if (layer.Parent() != panel.Parent() || layer.SiblingIndex() + 1 != panel.SiblingIndex()) {
        layer.SetParent(nullptr);
        layer.SetParent(panel.Parent(), panel.SiblingIndex());
    }
    layer.SetActive(true);
}

// What is typed doesn't go to a field that nobody can reach any more.
void LeaveFieldBehind(const UIBasePanel& panel) {
    ui::Screen* screen = panel.GetScreen();
    const ui::InputField* field = screen ? screen->Focused() : nullptr;
    if (field && !field->IsBelow(&panel)) screen->SetFocus(nullptr);
}

}  // namespace

void PanelManager::RequestDim(const platform::Entity* owner, eDimmedType type) {
    // An owner has one request at most: the old one goes before a new one is added, along with
    // those whose owner is gone.
    std::erase_if(dimRequests, [&](const DimRequest& request) { return !request.owner || request.owner == owner; });
    if (type != eDimmedType::None) dimRequests.push_back({const_cast<platform::Entity*>(owner), type});
    SettleDim();
}

// By frame and place.
template <class F>
UIBasePanel* PanelManager::Topmost(F wants) const {
    // The search doesn't stop at a match: the last one wins, and SettleDim needs its test run on
    // every active panel. The caller must have checked that there is a root.
    UIBasePanel* top = nullptr;
    for (const ui::Node* frame : root->Children())
        for (ui::Node* child : frame->Children())
            if (auto* panel = dynamic_cast<UIBasePanel*>(child); panel && panel->isActiveObj() && wants(*panel))
                top = panel;
    return top;
}

void PanelManager::SettleBackground() {
    if (!root) return;
    if (const UIBasePanel* panel = Topmost([](const UIBasePanel& panel) { return panel.m_ShowBlur; })) {
        if (!blur) blur = std::make_unique<BlurLayer>();
        PutBehind(*blur, *panel);
    } else if (blur)
        blur->SetActive(false);
    SettleDim();
}

void PanelManager::SettleDim() {
    if (!root) return;
    // The strongest that anybody asks for, behind the topmost panel that asks.
    eDimmedType type = eDimmedType::None;
    auto ask = [&type](eDimmedType wanted) {
        // A smaller value is stronger: if a panel asks for Transparent (3) and a request for Gray
        // (2), it becomes Gray. The answer only says whether there was a wish, so the dim goes
        // behind the topmost asking panel even when a lower one set the type.
        if (wanted != eDimmedType::None && (type == eDimmedType::None || wanted < type)) type = wanted;
        return wanted != eDimmedType::None;
    };
    UIBasePanel* top = Topmost([&](const UIBasePanel& panel) { return ask(panel.DimmedType); });
    for (const DimRequest& request : dimRequests)
        if (request.owner) ask(request.type);

    if (type == eDimmedType::None) {
        if (dim) dim->SetActive(false);
        return;
    }
    if (!dim) {
        dim = std::make_unique<ui::Button>(nullptr, "dim");
        dim->OnClick([this] { OnDimClick(); });
        // Switched off at first, so that the next check takes it for newly shown and starts its
        // rest.
        dim->SetActive(false);
    }
    // Must come before dimmedFor is set and the layer switched on, as it compares with the state
    // before. A dim that appears or changes panels at 10.0 ignores taps until 10.3; settling again
    // for the same panel doesn't prolong that.
    if (!dim->IsSwitchedOn() || dimmedFor != top) dimIsDeafUntil = platform::Clock::Time() + kDimRest;
    dimmedFor = top;
    dim->SetLook(type == eDimmedType::Normal ? ui::look::kDim
                 : type == eDimmedType::Gray ? ui::look::kGreyDim
                                             : ui::look::kClearDim);
    if (top) {
        PutBehind(*dim, *top);
        LeaveFieldBehind(*top);
    } else {
        // Only owners outside the panels asked, so the dim covers the HUD frame.
        dim->SetParent(&root->UIStructFrameHud);
        dim->SetLastSibling();
        dim->SetActive(true);
    }
}

void PanelManager::OnDimClick() {
    if (platform::Clock::Time() < dimIsDeafUntil) return;
    // The rest begins before the panel is told, so it also holds if the action leaves the dim
    // where it is.
    dimIsDeafUntil = platform::Clock::Time() + kDimRest;
    if (UIBasePanel* panel = UIMgr::GetLastSiblingAndEnablePanel()) panel->DimmedClickEvent();
}
