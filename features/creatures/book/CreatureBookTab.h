/*
 * Declares the tab that lists species as slots, with paging and a filter by kind. Enter resets the
 * filter, Refresh draws the slots from the list that Species builds, and Leave cleans up.
 */
#pragma once
#include "features/creatures/panel/CreatureContent.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/ListPages.h"
#include "views/items/UICommonCombatPower.h"

// A species in the book: the best that the account ever had of it.
struct BookSlot : ui::View {
    FontColor nameText{this, "nameText"};
    UIPortraitCard card{this, "card"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text completionTitle{this, "completionTitle", "CommonUI_1260"}, completionText{this, "completionText"};
    ui::Gauge completionGauge{this, "completionGauge"};
    ui::Button getInfoBtn{this, "getInfoBtn", "CommonUI_0179"};
};

// All species that there are, and how much of each is in the account's book.
template <class Kind>
class CreatureBookTab : public CreatureContent<Kind> {
public:
    CreatureBookTab(CreaturePanel<Kind>& panel, const char* name);
    bool HasCards() const override { return false; }
    // Resets state but draws nothing itself; the slots follow in Refresh(), which reads kind.
    void Enter() override {
        kind = 0;
        slots.ScrollToStart();
    }
    void Refresh() override;
    void Leave() override;

    ui::Text completionTitle{this, "completionTitle", "CommonUI_0551"};
    ui::Gauge completionGauge{this, "completionGauge"};
    ui::Text completionValueText{this, "completionValueText"};
    ui::Button completionInfoBtn{this, "completionInfoBtn", "CommonUI_0552"};
    ui::List<ui::Item> kindBtns{this, "kindBtns"};
    RondoHorizontalRect<BookSlot> slots{this, "slots"};
    // Takes slots as an argument, so it has to be declared after it. The 7 goes with the cell
    // width that the constructor sets.
    ListPages pages{this, "pages", slots, 7};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    // The cards for the chosen kind, already sorted; their positions are the slot numbers that
    // Refresh uses.
    std::vector<PortraitCardData> Species() const;
    void ShowSlot(const PortraitCardData& card, BookSlot& slot);
    int kind = 0;  // 0: all
};
