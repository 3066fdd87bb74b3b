/*
 * Supplies the crest side of smelting: SmeltPage runs the page, and the overrides here read the
 * crest, describe its sub-options and send the requests that draw, keep or drop new ones. Data
 * enters through Read, whose Thing is then passed to ShowOption and StoredLocks. Locks leave as
 * indexes through Smelt, which also stores them by option id and value, and StoredLocks turns them
 * back into indexes.
 */
#include "features/enhancement/crest/CrestSmeltPage.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemViews.h"
#include "client/requests/Items.h"
#include "client/settings/StoredSets.h"
#include "features/enhancement/crest/CrestAnswers.h"
#include "features/enhancement/crest/UICrestPanel.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "ui/kit/TutorialMark.h"

using namespace GameCoreGroupLowData;
using namespace InGameHelper;

static constexpr SmeltPage::Words kWords{.nothingChosen = "CrestSmelting_007_1",
                                         .nothingDrawn = "CrestSmelting_007",
                                         .askLock = "CrestSmelting_010",
                                         .keepWeaker = "CrestSmelting_013",
                                         .dropBetter = "CrestSmelting_012",
                                         .question = "slotLockViewPopupCrestRefine",
                                         .drawnSound = 50613,
                                         .keptSound = 50614,
                                         .noMaterial = "CrestSmelting_009",
                                         .noMoney = "CrestSmelting_008",
                                         .forgetsLocks = true,
                                         .tellsMostLocks = true};

CrestSmeltPage::CrestSmeltPage(UICrestPanel* window, const char* name, const char* titleKey)
    : SmeltPage(window, name, titleKey, kWords), window(*window) {
    ui::MarkForTutorial(smeltBtn, {.button = "CrestPanel_Btn_RefineBtn", .tag = "crestpanel_btnrefine"});
    ui::MarkForTutorial(beforeList, {.tag = "crestpanel_refineinfo"});
}

// Gives nothing unless the crest, its slot data and its table row are all found. The row is looked
// up only once the crest is known to exist, since its Tid comes from there.
std::optional<SmeltPage::Thing> CrestSmeltPage::Read(uint64_t gsn) const {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    const auto item = NetData::GetCrestInfoByInvenSlotData(gsn);
    const Item_CrestTable* row = crest ? GetCrestInfoByTid(crest->Tid) : nullptr;
    if (!row || !item) return {};
    // A copy with the drawn options put in place of the present ones lets the same power
    // calculation rate both states, while the crest itself stays unchanged.
    NetData::CrestInfoData then = *crest;
    then.Options = crest->SmeltOptions;
    Thing thing{.item = *item,
                .options = crest->Options,
                .drawn = crest->SmeltOptions,
                .powerNow = ItemHelper::GetItemCombatPower(*crest),
                .powerThen = ItemHelper::GetItemCombatPower(then),
                .lock = {row->SmeltLockMaterialItem, row->SmeltLockMaterialItemValue}};
    // An item and its amount belong together by their position in two separate columns of the row.
    for (size_t at = 0; at < row->SmeltMaterialItem.size(); ++at)
        thing.materials.push_back({row->SmeltMaterialItem[at], row->SmeltMaterialItemValue.Get(at)});
    // The cost stays empty when the row names no cost item.
    if (row->SmeltCostItem) thing.cost = {{row->SmeltCostItem, row->SmeltCostItemValue}};
    return thing;
}

SmeltPage::Shown CrestSmeltPage::ShowOption(const Thing& thing, const NetData::SubOptionData& option,
                                            size_t place) const {
    const Item_CrestTable* row = GetCrestInfoByTid(thing.item.tid);
    // The place in the list selects the waking condition, while option.Index selects the range of
    // values; the two are not interchangeable. With three conditions, place 3 gives an empty
    // Shown.
    if (place >= row->CrestSubOptActiveCondition.size()) return {};
    Shown shown = ShowInRange(option, row->CrestSubOption.Get(option.Index));
    const uint32_t wakesAt = row->CrestSubOptActiveCondition[place];
    // Reaching the condition is enough: if wakesAt is 6, a +5 crest gets the "+6" note and a +6
    // crest gets none.
    if (thing.item.enchant < wakesAt)
        shown.asleep = platform::Format("+{0} {1}", wakesAt, GetLocaleByTid("CommonUI_1175"));
    return shown;
}

void CrestSmeltPage::WireTarget(const InvenSlotData& item) {
    // The handler keeps its own copy of the item, because the reference need not last until the
    // click.
    targetSlot.OnClick([this, item] { window.Tap(item); });
}

std::string CrestSmeltPage::QuestionKey() const {
    return SmeltPage::QuestionKey() + std::to_string(NetData::GetCharInfoCuid());
}

// ---- locks are remembered by what they keep

std::vector<uint32_t> CrestSmeltPage::StoredLocks(const Thing& thing) const {
    std::vector<uint32_t> indexes;
    // A lock claims the first option with its id and value whose index isn't taken yet. If the
    // options at indexes 1 and 3 are identical and both were locked, the first lock takes 1, and
    // the second passes over it and takes 3. A lock that matches no option is left out.
    for (const OptionLock& lock : CrestRefineOptionLockList::GetLockData(thing.item.gsn))
        for (const auto& option : thing.options)
            if (option->SubOpitonId == lock.optionTid && option->SubOpitonValue == lock.value &&
                !std::ranges::count(indexes, uint32_t(option->Index))) {
                indexes.push_back(option->Index);
                // Without this stop, one lock would go on to claim every identical option.
                break;
            }
    return indexes;
}

platform::Task<bool> CrestSmeltPage::Smelt(uint64_t gsn, std::vector<uint32_t> lockedIndexes) {
    CrestRefineLock stored{.Gsn = gsn};
    if (const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn))
        for (const auto& option : crest->Options)
            if (std::ranges::count(lockedIndexes, uint32_t(option->Index)))
                stored.optionLockIndexList.push_back({option->SubOpitonId, uint32_t(option->SubOpitonValue)});
    // Stored before the request goes out, so the locks are remembered whatever the reply is. The
    // list is empty when nothing was locked or the crest wasn't found.
    CrestRefineOptionLockList::AddData(std::move(stored));
    co_return bool(co_await MClient::OnReqSmeltCrest(gsn, lockedIndexes).Soon());
}
platform::Task<bool> CrestSmeltPage::Keep(uint64_t gsn) {
    co_return bool(co_await MClient::OnReqSmeltCrestConfirm(gsn).Soon());
}
platform::Task<bool> CrestSmeltPage::Drop(uint64_t gsn) {
    co_return bool(co_await MClient::OnReqSmeltCrestCancel(gsn).Soon());
}

platform::Task<bool> CrestSmeltPage::Attempt() {
    const CrestSmeltShownFirst shown;  // until it ends, however that is
    // Awaiting here keeps the guard above alive in this coroutine's frame. Handing back the base's
    // task directly would end the guard before the attempt was over.
    co_return co_await SmeltPage::Attempt();
}
