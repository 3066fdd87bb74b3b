/*
 * Declares the window that sets five enhancement pages beside one shared bag list. The page named
 * by type speaks for the window: ShownPage goes through Page and PageOf, so the picking base works
 * on whichever page is current. The bag's cells come back through ShowThing and Take, while the
 * pages reach the window through ShowMenu and UpdateList. Each page gets the window's pointer when
 * it is built.
 */
#pragma once
#include "features/enhancement/PickingWindow.h"
#include "features/enhancement/equipment/ArtefactPage.h"
#include "features/enhancement/equipment/AttributePage.h"
#include "features/enhancement/equipment/GradePage.h"
#include "features/enhancement/equipment/GroupPage.h"
#include "features/enhancement/equipment/MagicPage.h"
#include "ui/doors/Enhancement.h"
#include "ui/kit/UIDynamicTab.h"

// Makes equipment better: its grade, several at once, a weapon's attribute, magic options, artefacts. At the left
// stands what goes together.
class EquipEnchantPanelNew : public PickingWindow {
public:
    EquipEnchantPanelNew();
    void AwakeInit() override;
    void LateInit(eEnchantContentsType type, uint32_t tid, uint64_t gsn, EnchantForCollection collection);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelDisable() override;

    // ---- for its pages
    void ShowMenu(bool materials);
    void UpdateList();

    ui::Text title{this, "title", "ContentsMenu_120"};
    UIDynamicTab mainTab{this, "mainTab"};
    ui::Button closeBtn{this, "closeBtn"};

    // The pages are built before the members declared below them, such as bagSide and type. Their
    // constructors may keep the window's pointer or capture it in handlers, but mustn't use those
    // later members yet.
    GradePage gradePage{this, "gradePage", "ContentsMenu_120"};
    GroupPage groupPage{this, "groupPage", "ContentsMenu_121"};
    AttributePage attributePage{this, "attributePage", "ContentsMenu_122"};
    MagicPage magicPage{this, "magicPage", "ContentsMenu_123"};
    ArtefactPage artefactPage{this, "artefactPage", "ContentsMenu_148"};

    ui::Section bagSide{this, "bagSide", "CommonUI_1567"};
    // Hangs from bagSide, as do the buttons and the list below, so bagSide has to be declared
    // first.
    ui::Tabs bagMenu{bagSide, "bagMenu"};
    ui::Button helpBtn{bagSide, "helpBtn"}, sortBtn{bagSide, "sortBtn"};
    RondoRect<InvenObject> invenScrollRect{bagSide, "invenScrollRect"};

private:
    bool WaitsForTouch() const;  // what is drawn now would tell how the attempt ended
    TryingPage& ShownPage() override { return Page(); }
    void CantAct() override;  // closes it, once the run is over

    // Looked up by type at each call, so a reference kept across a change of type still means the
    // former page.
    EnchantPage& Page() { return PageOf(type); }
    EnchantPage& PageOf(eEnchantContentsType of);
    void Begin(eEnchantContentsType type, uint32_t tid, uint64_t gsn);
    void ShowPage(eEnchantContentsType to);
    void TakePage(eEnchantContentsType to);
    template <class Then>
    void AskBeforeDropping(Then then);
    RondoRect<InvenObject>& Bag() override { return invenScrollRect; }
    void ShowThing(const InvenSlotData& thing, InvenObject& cell) override;
    std::string_view TakeText(const InvenSlotData& thing) override;
    void Take(const InvenSlotData& thing) override;
    void Sort();
    void Arrange();

    eEnchantContentsType type = eEnchantContentsType::Single;
    bool showsMaterials = false, isSorted = false, leaves = false;
    EnchantForCollection collection;
};
