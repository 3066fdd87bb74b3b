#include "features/inventory/pieces/UIPeaceComposeResultPanel.h"

#include <algorithm>

#include "rules/texts/IconNames.h"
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
        const int beside = std::max(1, int(room.x / kCell)), lines = (Count() + beside - 1) / beside;
        const auto around = [](float length, int cells) { return std::max(0.f, (length - float(cells) * kCell) / 2); };
        centredFor = Count();
        centredIn = room.x;
        SetPadding({around(room.x, std::min(Count(), beside)), around(room.y, lines)});
    }
    RondoRect::OnLaidOut();
}

void UIPeaceComposeResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
}

void UIPeaceComposeResultPanel::LateInit(Composed all) {
    shown = std::move(all);
    const size_t count = shown.polymorphs.size() + shown.pets.size() + shown.items.size();
    emptyText.SetActive(!count);
    revealed = 0;
    gains.SetScale(0.6f);
    appearing = ui::ScaleTo(&gains, {1, 1}, 0.35);
    itemSlotList.SetCell({96, 96});
    itemSlotList.SetScrollItems(int(count), [this](int at, ui::Item& cell) { Show(size_t(at), cell); });
}

void UIPeaceComposeResultPanel::Show(size_t index, ui::Item& cell) {
    if (index >= revealed) {  // once, also when it scrolls into view
        revealed = index + 1;
        Shine(cell, 1);
    }
    const auto showCreature = [&](const Composed::Creature& one, auto spriteOf) {
        cell.Set({.sprite = std::string(spriteOf(one.tid, one.starGrade)), .stars = one.starGrade});
        cell.OnClick([] {});
    };
    if (index < shown.polymorphs.size())
        return showCreature(shown.polymorphs[index], ResourcesLoader::GetPolymorphThumbnailSprite);
    index -= shown.polymorphs.size();
    if (index < shown.pets.size()) return showCreature(shown.pets[index], ResourcesLoader::GetPetThumbnailSprite);
    index -= shown.pets.size();

    const InvenSlotData& item = shown.items[index];
    ui::ItemFace face = ui::FaceOfOwned(item);
    face.unusable = false;
    face.note.clear();
    cell.Set(std::move(face));
    cell.OnClick([item] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::TOOLTIP)); });
}

void UIPeaceComposeResultPanel::OnPanelDisable() {
    UIMgr::Close<UIPeaceComposePopup>();
    UIMgr::Close<UIPieceComposeRegisterPopup>();
    UIMgr::Close<UIItemInfoPanel>();
    UIBasePanel::OnPanelDisable();
}
