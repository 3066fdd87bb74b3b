/*
 * Shows a material with the owned and the needed amount, greyed and in another text colour while
 * there is too little.
 */
#include "views/enhance/UIMaterialItemSlot.h"

#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"UIMaterialItemSlot", R"(
    size          190x56
    left          0,0     row 10  item@50 countText~text.value
)"};

void UIMaterialItemSlot::SetItemInfoByTid(uint32_t tid, uint64_t haveCount, uint64_t needCount) {
    item.Explain(tid, 1);
    // Exactly as many is enough: 5/5 stays normal, 4/5 turns grey.
    const bool isEnough = haveCount >= needCount;
    item.SetGrey(!isEnough);
    txtCnt.Set(platform::Format("{0:N0}/{1:N0}", haveCount, needCount));
    txtCnt.OnColorChanger(isEnough ? 0 : 1);
}
