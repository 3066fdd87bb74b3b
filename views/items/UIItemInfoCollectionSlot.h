#pragma once
#include <span>

#include "platform/ui/Text.h"
#include "ui/kit/RondoRect.h"

// A collection that an item belongs to: its name, its reward, and which of its places are filled.
struct UIItemInfoCollectionInfoSlot : ui::View {
    ui::Text collectionInfoText{this, "collectionInfoText"}, collectionMaterialText{this, "collectionMaterialText"};
    void Init(uint32_t collectionTid);
};

struct UIItemInfoCollectionSlot : ui::View {
    UIItemInfoCollectionSlot(ui::Node* parent, const char* name) : View(parent, name) { slotList.SetVarying(true); }
    // Hidden, and false, when none of them can be seen any more.
    bool Init(std::span<const uint32_t> collectionTids);

    ui::Text titleLocale{this, "titleLocale", "CommonUI_0228"};
    ui::List<UIItemInfoCollectionInfoSlot> slotList{this, "slotList"};
};
