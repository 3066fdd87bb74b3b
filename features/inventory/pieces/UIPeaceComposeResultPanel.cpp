/*
 * Shows the gains of composing as a grid of cards that grows into view, or a text when nothing
 * came of it. LateInit stores the result and resets the reveal counter before it hands over the
 * cell callback, because Show reads both. Show treats the three lists as one row of indexes, while
 * the grid centres itself whenever it holds too few cards to fill the room.
 */
#include "features/inventory/pieces/UIPeaceComposeResultPanel.h"

#include <algorithm>

#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Staging.h"

static PanelFactory<UIPeaceComposeResultPanel> factory;

static const ui::LayoutFile layout{"UIPeaceComposeResultPanel.gains", R"(
    size    0x560
    centre  0,0  itemSlotList 864x560
    centre  0,0  emptyText~text.paragraph
)"};

void GainList::OnLaidOut() {
    constexpr float kCell = 102;  // with the gap beside it
    const ui::Vector2 room = Size();
    if (centredFor != Count() || centredIn != room.x) {
        // In a room of 864 by 560, 8 cells fit beside each other. 20 cards then take 3 lines, with
        // a padding of 24 at the sides and 127 above; 3 cards take one line, with 279 and 229.
        const int beside = std::max(1, int(room.x / kCell)), lines = (Count() + beside - 1) / beside;
        const auto around = [](float length, int cells) { return std::max(0.f, (length - float(cells) * kCell) / 2); };
        centredFor = Count();
        centredIn = room.x;
        SetPadding({around(room.x, std::min(Count(), beside)), around(room.y, lines)});
    }
    // Comes last, so that the base class lays the cells out with the new padding.
    RondoRect::OnLaidOut();
}

void UIPeaceComposeResultPanel::LateInit(Composed all) {
    shown = std::move(all);
    const size_t count = shown.polymorphs.size() + shown.pets.size() + shown.items.size();
    emptyText.SetActive(!count);
    revealed = 0;
    gains.SetScale(0.6f);
    appearing = ui::ScaleTo(&gains, {1, 1}, 0.35);
    itemSlotList.SetCell({96, 96});
    itemSlotList.SetScrollItems(int(count), [this](int at, UIPortraitCard& cell) { Show(size_t(at), cell); });
}

void UIPeaceComposeResultPanel::Show(size_t index, UIPortraitCard& cell) {
    // The counter holds the highest index shown so far plus one, so scrolling back doesn't make a
    // card shine again.
    if (index >= revealed) {  // once, also when it scrolls into view
        revealed = index + 1;
        Shine(cell, 1);
    }
    const auto showCreature = [&](PortraitCardType type, const Composed::Creature& one) {
        cell.Init({.cardType = type, .tid = one.tid, .starGrade = one.starGrade});
        cell.OnClick([] {});
    };
    if (index < shown.polymorphs.size()) return showCreature(PortraitCardType::Polymorph, shown.polymorphs[index]);
    // Each list passed over is taken off the index: with 2 polymorphs and 1 pet, index 3 becomes
    // 1, then 0, the first item.
    index -= shown.polymorphs.size();
    if (index < shown.pets.size()) return showCreature(PortraitCardType::Pet, shown.pets[index]);
    index -= shown.pets.size();

    const InvenSlotData& item = shown.items[index];
    ui::ItemFace face = ui::FaceOfOwned(item);
    face.unusable = false;
    face.note.clear();
    cell.Set(std::move(face));
    cell.OnClick([item] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::TOOLTIP)); });
}

void UIPeaceComposeResultPanel::OnPanelDisable() {
    // Leaving the result also ends the composing it came from, whichever popup that was, and
    // closes an item window opened from a card.
    UIMgr::Close<UIPeaceComposePopup>();
    UIMgr::Close<UIPieceComposeRegisterPopup>();
    UIMgr::Close<UIItemInfoPanel>();
    UIBasePanel::OnPanelDisable();
}
