/*
 * Fills the rows of an option list and switches off a section that has no lines.
 */
#include "views/items/ItemOptionRows.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/theme/Colours.h"

void ItemInfoOptionGroup::SetData(const ItemInfoOptionData& line) {
    optionText.Set(line.isLock ? platform::Format("{0}  (Lv.{1} {2})", line.optionText, line.isLockValue,
                                                  GameCoreGroupLowData::GetLocaleByTid("CommonUI_1175"))
                               : line.optionText);
    // A row can be filled again, so an open line has to undo the muted colour of a locked one.
    if (line.isLock)
        optionText.SetColor(ui::colour::kMute);
    else
        optionText.ResetStyle();
    compareText.Set(line.compareText);
}

void OptionSection::Show(std::vector<ItemInfoOptionData> lines) {
    SetActive(!lines.empty());
    // Read before the call, because lines is moved into the lambda there and the order in which
    // arguments are evaluated isn't fixed.
    const int count = int(lines.size());
    optionGroupList.Fill(
        count, [lines = std::move(lines)](int at, ItemInfoOptionGroup& row) { row.SetData(lines[size_t(at)]); });
}
