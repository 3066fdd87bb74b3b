/*
 * Fills the generic smelting page with what is particular to accessories. Read collects an
 * accessory's present options, the options drawn but not yet decided on, both combat powers and
 * the prices, and ShowOption sets one option against the range its table row allows. Smelt, Keep
 * and Drop each send one request and reduce the reply to whether it succeeded, so new options
 * reach the page through the next Read and not through a return value.
 */
#include "features/enhancement/accessory/AccessorySmeltPage.h"

#include "client/model/items/ItemViews.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "rules/items/CombatPower.h"
#include "ui/kit/TutorialMark.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemCategory;

static constexpr SmeltPage::Words kWords{.nothingChosen = "CommonUI_1295",
                                         .nothingDrawn = "CommonUI_0455",
                                         .askLock = "CommonUI_1294",
                                         .keepWeaker = "CommonUI_1296",
                                         .dropBetter = "CommonUI_1297",
                                         .question = "slotLockViewPopup",
                                         .drawnSound = 50311,
                                         .keptSound = 50312};

AccessorySmeltPage::AccessorySmeltPage(EnhanceWindow* window, const char* name, const char* titleKey)
    : SmeltPage(window, name, titleKey, kWords) {
    ui::MarkForTutorial(smeltBtn, {.button = "AccessoryPanel_Btn_Smelting", .tag = "accessorypanel_btn_smelting"});
    ui::MarkForTutorial(beforeList, {.tag = "accessorypanel_smelting_info"});
    ui::MarkForTutorial(materials, {.tag = "accessorypanel_smelting_materialslot"});
}

// Gives nothing unless the accessory, its inventory view and its table row are all found, so a gsn
// of 0 or of an accessory that is gone yields no half-filled thing.
std::optional<SmeltPage::Thing> AccessorySmeltPage::Read(uint64_t gsn) const {
    const NetData::AccessoryInfoData* accessory = NetData::GetAccessoryInfo(gsn);
    const auto item = NetData::GetAccessoryInfoByInvenSlotData(gsn);
    // A missing accessory leaves the row null as well, so the check below covers all three
    // lookups.
    const Item_AccessoryTable* row = accessory ? GetAccessoryInfoByTid(accessory->Tid) : nullptr;
    if (!row || !item) return {};
    Thing thing{.item = *item,
                .options = accessory->Options,
                .drawn = accessory->SmeltOptions,
                .powerNow = ItemHelper::GetItemCombatPower(eItemCategory::ItemCategory_Accessory, gsn),
                .powerThen = ItemHelper::GetItemAccessorySmeltCombatPower(gsn),
                .lock = {row->SmeltLockMaterialItem, row->SmeltLockMaterialItemValue}};
    // An item id of 0 in the table means that nothing is asked, and the list then stays empty. The
    // lock price above is copied as it is.
    if (row->SmeltMaterialItem) thing.materials = {{row->SmeltMaterialItem, row->SmeltMaterialItemValue}};
    if (row->SmeltCostItem) thing.cost = {{row->SmeltCostItem, row->SmeltCostItemValue}};
    return thing;
}

SmeltPage::Shown AccessorySmeltPage::ShowOption(const Thing& thing, const NetData::SubOptionData& option,
                                                size_t) const {
    const Item_AccessoryTable* row = GetAccessoryInfoByTid(thing.item.tid);
    // The option's own Index picks the range, not its place in the list, which is why the last
    // parameter has no name.
    return ShowInRange(option, row->AccessorySubOption.Get(option.Index));
}

platform::Task<bool> AccessorySmeltPage::Smelt(uint64_t gsn, std::vector<uint32_t> lockedIndexes) {
    co_return bool(co_await MClient::OnReqSmeltAccessory(gsn, lockedIndexes).Soon());
}
platform::Task<bool> AccessorySmeltPage::Keep(uint64_t gsn) {
    co_return bool(co_await MClient::OnReqSmeltAccessoryConfirm(gsn).Soon());
}
platform::Task<bool> AccessorySmeltPage::Drop(uint64_t gsn) {
    co_return bool(co_await MClient::OnReqSmeltAccessoryConfirmCancel(gsn).Soon());
}
