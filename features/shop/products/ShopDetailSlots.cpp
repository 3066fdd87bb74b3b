/*
 * Draws the cells of a product's details, items in one and pet or polymorph cards in the other,
 * with a GradedLine for grade, name and count. Each cell looks up its row by tid; if there is
 * none, it passes an empty name, and the line hides itself.
 */
#include "features/shop/products/ShopDetailSlots.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile layouts[] = {
    {"UIShopItemDetailSlot", R"(
    size  240x150  card
    top   0,14     item@84
    top   0,108    line~none 224x26
)"},
    {"UIShopPolymorphAndPetDetailSlot", R"(
    size  240x170  card
    top   0,12     card@104
    top   0,126    line~none 224x26
)"},
    {"GradedLine", "centre 0,0 row 6 gradeText~text.value nameText~text.value countText~text.value"}};

// An empty name means there is nothing to show and hides the line; the grade also colours all
// three texts.
void GradedLine::Show(uint32_t grade, std::string_view name, uint64_t count) {
    SetActive(!name.empty());
    GradeText.Set(Format("+{0}", grade));
    UnitNameText.Set(name);
    ItemCountText.Set(Format("x{0}", count));
    for (FontColor* text : {&GradeText, &UnitNameText, &ItemCountText}) text->OnColorChangerByGrade(grade);
}

void UIShopItemDetailSlot::ScrollCellContent(int, const Record_ShopItemDetail& record) {
    const Item_InfoTable* row = GetItemInfoByTid(record.ItemTid);
    // The cell may have shown another item before, so an unknown one is cleared rather than
    // skipped.
    if (row)
        ItemObject.Init_View(record.ItemTid, record.ItemCount);
    else
        ItemObject.Clear();
    line.Show(row ? row->ItemGrade : 0, row ? GetLocaleByTid(row->ItemName) : std::string_view(), record.ItemCount);
}

void UIShopPolymorphAndPetDetailSlot::ScrollCellContent(int, const Record_ShopSummonDetail& record) {
    PrtraitCard.Init(record.Data);
    // Generic, because pet and polymorph rows are separate types that share Grade and Name.
    const auto show = [&](const auto* row) {
        line.Show(row ? uint32_t(row->Grade) : 0, row ? GetLocaleByTid(row->Name) : std::string_view(),
                  record.ItemCount);
    };
    // Any card type but Pet is looked up as a polymorph.
    if (record.Data.cardType == PortraitCardType::Pet)
        show(GetPetInfoByTid(record.Data.tid));
    else
        show(GetPolymorphInfoByTid(record.Data.tid));
}
