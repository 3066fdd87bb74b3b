/*
 * Declares the crest window, which owns its five pages as members beside the tabs and the bag. The
 * private field type alone says which page is open: Crests and ShownPage both go through PageOf
 * with it, so the bag and the attempts turn to another page at the same moment.
 */
#pragma once
#include "features/enhancement/PickingWindow.h"
#include "features/enhancement/crest/CrestAwakenPage.h"
#include "features/enhancement/crest/CrestGradePage.h"
#include "features/enhancement/crest/CrestSlotPage.h"
#include "features/enhancement/crest/CrestSmeltPage.h"
#include "ui/doors/Enhancement.h"
#include "ui/kit/UIDynamicTab.h"

// All about crests: wearing them, and making them better.
class UICrestPanel : public PickingWindow {
public:
    UICrestPanel() : PickingWindow({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(CrestContentType type, uint64_t gsn);
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text title{this, "title", "CommonUI_1183"};
    UIDynamicTab contentMenuTab{this, "contentMenuTab"};
    ui::Button closeBtn{this, "closeBtn"};

    // One class serves both wearing tabs; the last argument tells the sub page from the main one.
    CrestSlotPage mainPage{this, "mainPage", "CrestEquipInfo_Main_001", false},
        subPage{this, "subPage", "CrestEquipInfo_Sub_001", true};
    CrestGradePage gradePage{this, "gradePage", "CrestMainCategory_003"};
    CrestSmeltPage smeltPage{this, "smeltPage", "CrestMainCategory_004"};
    CrestAwakenPage awakenPage{this, "awakenPage", "CrestMainCategory_005"};

    ui::Section bagSide{this, "bagSide", "CommonUI_1567"};
    ui::Tabs menuTabs{bagSide, "menuTabs"};
    ui::Button helpBtn{bagSide, "helpBtn"}, sortBtn{bagSide, "sortBtn"};
    RondoRect<InvenObject> invenScrollRect{bagSide, "invenScrollRect"};

private:
    // The sides of one page: what the bag asks, what makes attempts, and what is switched on and
    // off. It holds references only, so it is cheap to make and owns nothing.
    struct Page {
        CrestPage& crests;
        TryingPage& tries;
        ui::Node& node;
    };
    Page PageOf(CrestContentType of);
    // Looked up anew on each call; a reference kept across a change of tab would still lead to the
    // old page.
    CrestPage& Crests() { return PageOf(type).crests; }
    TryingPage& ShownPage() override { return PageOf(type).tries; }

    RondoRect<InvenObject>& Bag() override { return invenScrollRect; }
    void ShowThing(const InvenSlotData& thing, InvenObject& cell) override;
    std::string_view TakeText(const InvenSlotData& thing) override;
    void Take(const InvenSlotData& thing) override;

    void ShowPage(CrestContentType to);
    void TakePage(CrestContentType to);
    void List();
    void Sort();

    // Set only in TakePage, which also switches the nodes and clears the choices. Setting it
    // elsewhere would leave the visible page and the one receiving calls out of step.
    CrestContentType type = CrestContentType::Main;
    int menu = 0;  // all, attack, defence, utility
};
