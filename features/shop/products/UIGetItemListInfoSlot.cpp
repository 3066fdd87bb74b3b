/*
 * Fills one line of a list of contents. ScrollCellContent looks up the drawn result if the record
 * names one, then goes on either to SetItemInfoUI for an item or to ShowCreature for a pet or
 * polymorph. Both write to the same picture and name, so a line can change from one sort to the
 * other when it is filled again.
 */
#include "features/shop/products/UIGetItemListInfoSlot.h"

#include <algorithm>

#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "rules/texts/IconNames.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

enum Reward : uint32_t { kItem = 1, kPolymorph, kPet };

void UIGetItemListInfoSlot::ScrollCellContent(int, const Record_ShopDetailItem& record) {
    // Both start hidden because ShowCreature never touches the detail button and SetItemInfoUI
    // never touches the stars.
    stars.SetActive(false);
    DetailButton.SetActive(false);
    // A ResultTid of 0 means no draw; then, as when the lookup finds nothing, the record's own
    // item and count are shown.
    const Gacha_ResultTable* drawn = record.ResultTid ? GetGachaResultByTid(record.ResultTid) : nullptr;
    if (drawn && drawn->RewardType != kItem) return ShowCreature(drawn->TID);
    SetItemInfoUI(record.ItemTid, record.EnchantGrade, drawn ? drawn->RewardCount : record.ItemCount,
                  record.powerSelectGroupId);
}

void UIGetItemListInfoSlot::SetItemInfoUI(uint32_t tid, uint32_t enchant, uint64_t count, uint32_t powerGroup) {
    const InvenSlotData item(tid, count, 0, enchant);
    InvenSlot.Init_View(item);
    ui::ShowItemName(UnitNameText, item);
    InvenSlot.OnClick(ui::Sound::Item, [item, powerGroup] {
        UIMgr::OpenPanel<UIItemInfoPanel>(
            ItemView{.item = item, .position = PanelOpenPosition::RIGHT_SUB, .powerSelectGroup = powerGroup});
    });
    const Item_NormalTable* box = GetItemNormalByTid(tid);
    DetailButton.SetActive(box && box->ComponentType);
    DetailButton.OnClick(ui::Sound::Press, [tid] { UIMgr::OpenPanel<UIGetShopItemPopUp>(tid); });
}

// resultTid must have a row; ScrollCellContent passes only one it has just found.
void UIGetItemListInfoSlot::ShowCreature(uint32_t resultTid) {
    const Gacha_ResultTable& result = *GetGachaResultByTid(resultTid);
    const auto show = [&](const auto* row, auto thumbnail, uint32_t birthStars) {
        // The picture never goes below the birth grade: StarGrade 0 with birth grade 2 gives the
        // picture for 2, while the stars stay hidden, as they follow StarGrade alone.
        const std::string_view sprite = thumbnail(result.RewardID, std::max<uint32_t>(result.StarGrade, birthStars));
        InvenSlot.Clear();
        InvenSlot.Set({.sprite = std::string(sprite), .grade = row ? int(row->Grade) : 0});
        UnitNameText.Set(row ? GetLocaleByTid(row->Name) : std::string_view());
        UnitNameText.OnColorChangerByGrade(row ? row->Grade : 0);
    };
    if (result.RewardType == kPet)
        show(GetPetInfoByTid(result.RewardID), &ResourcesLoader::GetPetThumbnailSprite,
             GetPetBirthStarGrade(result.RewardID));
    else
        show(GetPolymorphInfoByTid(result.RewardID), &ResourcesLoader::GetPolymorphThumbnailSprite,
             GetPolymorphBirthStarGrade(result.RewardID));
    stars.SetActive(result.StarGrade);
    stars.Set(result.StarGrade);
}
