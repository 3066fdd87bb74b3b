#pragma once
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"

// A material, with how much of it the player owns and how much is needed. A press on it tells more.
class UIMaterialItemSlot : public ui::View {
public:
    using View::View;
    void SetItemInfoByTid(uint32_t tid, uint64_t haveCount, uint64_t needCount);

    InvenObject item{this, "item"};
    FontColor txtCnt{this, "countText"};
};
