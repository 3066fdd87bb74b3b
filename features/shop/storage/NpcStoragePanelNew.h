#pragma once
#include "features/shop/BesideBag.h"
#include "features/shop/storage/Picked.h"
#include "rules/Refusal.h"
#include "rules/items/Price.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/QuickSlotRoom.h"

// The character's storage beside the bag. Things go one way at a time: a tap on the other side turns it round and
// begins anew. The first tap on a thing explains it, each further one picks one more.
class NpcStoragePanelNew : public BesideBag {
public:
    enum eNowStorageType : uint8_t { Storage_Add, Storage_Get };

    NpcStoragePanelNew();
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text StorageTextTitle{this, "title", "CommonUI_0084"};
    ui::Button Btn_Close{this, "closeBtn"};
    ui::Section keptSide{this, "keptSide", "CommonUI_0084"};
    RondoRect<InvenObject> StorageScrollRect{keptSide, "StorageScrollRect"};
    ui::Section pickedSide{this, "pickedSide", "CommonUI_1583"};
    ui::Text select_text_tip{pickedSide, "notiText"};
    RondoRect<InvenObject> SelectItemScrollRect{pickedSide, "SelectItemScrollRect"};
    ui::Many<ui::Button, 4> AddCntButtons{&pickedSide, "addBtn"};
    ui::Text weightLocaleText{pickedSide, "weightLocaleText", "CommonUI_0144"};
    FontColor SelectItemTextWeightNum{pickedSide, "weightText"};
    UISimpleCostGroup storageGetCostGroup{pickedSide, "storageGetCostGroup"};
    ui::Button StorageBtnSort{this, "sortBtn"};
    ButtonComponent Btn_Setting{this, "settingBtn", "Option_0113"}, Btn_Keep{this, "keepBtn", "CommonUI_1839"};
    ButtonComponent addBtn{this, "storeBtn", "CommonUI_1840"}, getBtn{this, "receiveBtn", "CommonUI_0155"};

private:
    void Tapped(const InvenSlotData& item, bool isAtOnce);  // in the bag
    void TakeBack(const InvenSlotData& item);
    void TurnTo(eNowStorageType way);
    // The first tap on a thing only explains it, unless it is meant at once.
    void Add(eNowStorageType type, const InvenSlotData& item, uint64_t count, bool isAtOnce = false);
    void Choose(const InvenSlotData& item, uint64_t count);
    Refusal WhyNot(const InvenSlotData& item) const;
    std::optional<InvenSlotData> Owned(const InvenSlotData& item) const;  // on the side from which it would go
    void Changed();
    void Keep();
    void BuySlots();
    void Move();
    static Routine Send(platform::Ref<NpcStoragePanelNew> panel, eNowStorageType way,
                        std::vector<InvenSlotData> things);
    void Moved();
    Cost Fee() const;

    eNowStorageType mode = Storage_Add;
    std::vector<InvenSlotData> StorageKeepItems;
    Picked picked{20};
    std::optional<InvenSlotData> focused, focusedPicked;  // on either side, and among what is chosen
};
