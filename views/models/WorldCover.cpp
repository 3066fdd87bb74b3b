/*
 * Keeps the list of those who cover the world, and changes the display only when the first comes
 * and the last goes. Lay calls Cover on an empty list, and Lift calls Uncover when its own removal
 * empties it. The layout hook drops dead owners and, while one is left, hides anew what lies
 * beneath the front panel, since panels can open and close meanwhile.
 */
#include "views/models/WorldCover.h"

#include <algorithm>
#include <ranges>
#include <vector>

#include "client/settings/InGameEnvironmentMgr.h"
#include "platform/scene/FrameLoop.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/SceneComponents.h"
#include "ui/panel/UIHierarchyRoot.h"
#include "ui/panel/UIMgr.h"

// A dead owner reads as null here. One Lift removes all entries of an owner, however often it was
// laid.
static std::vector<platform::Ref<platform::Entity>> owners;

static void ShowHud(bool on) {
    ui::Node* names = UIMgr::GetUIUnitNameListParent();
    auto* root = names ? dynamic_cast<UIHierarchyRoot*>(names->Parent()) : nullptr;
    if (!root) return;
    for (ui::Node* panel : root->UIStructFramePopup.Children())  // they stay open, so nothing in them stops
        if (auto* hud = dynamic_cast<UIBasePanel*>(panel); hud && hud->GetFrame().form == Form::Hud) hud->SetAlpha(on);
    for (ui::Node* frame : {&root->UIUnitNameFrame, &root->UIUnitTargetShareFrame, &root->UIUnitChatFrame,
                            &root->UIStructFrameHud, &root->UIStructFrameMain})
        frame->SetActive(on);
}

// What is open beneath the panel in front would be seen beside what that panel shows.
static void HideWhatLiesBeneath(bool on) {
    ui::Node* frame = UIMgr::GetUIStructFramePopup();
    if (!frame) return;
    bool isBeneath = false;
    for (ui::Node* node : frame->Children() | std::views::reverse) {
        auto* panel = dynamic_cast<UIBasePanel*>(node);
        const bool isInFront = panel && panel->CoversWorld();
        // The flag rises only after this line, so the covering panel itself stays visible. With A,
        // B and C as children and B covering, C and B get 1 and A gets 0. Other HUD panels are
        // left to ShowHud.
        if (isInFront || !panel || panel->GetFrame().form != Form::Hud) node->SetAlpha(on && isBeneath ? 0 : 1);
        isBeneath |= isInFront;
    }
}

static void Cover() {
    EventListner::TriggerEvent(events::SceneSettingCovered, 0);
    ShowHud(false);
    InGameEnvironmentMgr::GraphicQualityChange(ports::eGraphicQAChangeType::PolymorphPanel);
}
static void Uncover() {
    InGameEnvironmentMgr::GraphicQualityChange(ports::eGraphicQAChangeType::InGame);
    ShowHud(true);
    HideWhatLiesBeneath(false);
    EventListner::TriggerEvent(events::SceneSettingActive);
}

void WorldCover::Lay(platform::Entity* owner) {
    if (owners.empty()) Cover();
    owners.push_back(owner);
}

void WorldCover::Lift(const platform::Entity* owner) {
    // Lifting someone who isn't listed erases nothing, so it can't uncover a second time.
    if (std::erase_if(owners, [=](const auto& each) { return !each || each == owner; }) && owners.empty()) Uncover();
}

static platform::FrameHook follow{platform::Phase::Layout, "WorldCover", [] {
                                      WorldCover::Lift(nullptr);  // those who died
                                      if (!owners.empty()) HideWhatLiesBeneath(true);
                                  }};
