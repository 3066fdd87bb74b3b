#include "features/inventory/pieces/UIPeaceComposeResultPanel.h"

#include "rules/texts/IconNames.h"
#include "ui/framework/doors/Inventory.h"
#include "ui/framework/kit/ItemLook.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/UIMgr.h"

static PanelFactory<UIPeaceComposeResultPanel> factory;

void UIPeaceComposeResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(40002, [this] { Close(); });
}

void UIPeaceComposeResultPanel::LateInit(Composed all) {
    shown = std::move(all);
    const size_t count = shown.polymorphs.size() + shown.pets.size() + shown.items.size();
    itemSlotList.SetScrollItems(int(count), [this](int at, ui::Item& cell) { Show(size_t(at), cell); });
}

void UIPeaceComposeResultPanel::Show(size_t index, ui::Item& cell) {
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
