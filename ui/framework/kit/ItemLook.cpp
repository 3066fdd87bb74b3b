/*
 * Turns a row of the item table into what a cell or an icon shows.
 */
#include "ui/framework/kit/ItemLook.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"

namespace ui {

ItemFace FaceOfItem(uint32_t tid, uint64_t count) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    if (!row) return {};
    // Only a count above 1 is written; 0 and 1 leave the text empty.
    return {.sprite = std::string(row->Icon),
            .grade = row->ItemGrade,
            .text = count > 1 ? platform::Format("{0:N0}", count) : std::string()};
}

void ShowItem(Icon& icon, uint32_t tid) {
    icon.SetActive(tid != 0);
    const Item_InfoTable* row = tid ? GameCoreGroupLowData::GetItemInfoByTid(tid) : nullptr;
    // An id without a row clears the old sprite, yet the icon stays active.
    icon.SetSprite(row ? row->Icon : std::string_view());
    icon.SetGrade(row ? row->ItemGrade : 0);
}

}  // namespace ui
