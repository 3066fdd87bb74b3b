#pragma once
#include "ui/popup/UICountSetPopup.h"

enum class ExpandType : uint8_t { NONE, NORMAL_INVENTORY, RUNE_INVENTORY, DELETE_PANEL, DISASSEMBLE_PANEL, STORAGE };

// How many slots to open, with the price of each; or how many of an item to delete or take apart. Who opened it does
// it.
//     auto popup = UIMgr::OpenPanel<UIInventoryExpandPopup>();
//     popup->SetExpandAction({this, [this](int32_t count, uint64_t priceOfOne) { ... }});
//     popup->Init(ExpandType::STORAGE, 50, money);
class UIInventoryExpandPopup : public UICountSetPopup {
public:
    void AwakeInit() override;
    void Close(float delayTime = 0) override;
    void Init(ExpandType type, uint64_t most, uint64_t money, uint32_t itemTid = 0);
    void InitShop(ExpandType type, uint64_t most, uint64_t count, uint32_t itemTid);  // without a price
    void SetExpandAction(platform::Bound<void(int32_t count, uint64_t priceOfOne)> to) {
        slotExpandAction = std::move(to);
    }
    void SetCountAction(platform::Bound<void(uint32_t itemTid, uint64_t count)> to) { countAction = std::move(to); }

private:
    bool HasPrice() const;
    void OnCallbackAction();

    ExpandType expandType = ExpandType::NONE;
    uint64_t currentMoney = 0, predictMoney = 0;  // what there is, and what one costs
    uint32_t itemTid = 0;
    platform::Bound<void(int32_t, uint64_t)> slotExpandAction;
    platform::Bound<void(uint32_t, uint64_t)> countAction;
};
