/*
 * Runs the popups around item boxes: one asks how many to open, one also which product to take,
 * and one shows what came out. The first two work alike: LateInit looks up the box's row, limits
 * the count and remembers box and target, and the OK button runs Use, which sends these with the
 * chosen count. If the row is missing they close at once. The reward popup sends nothing and just
 * lists the items it is given.
 */
#include "features/inventory/boxes/BoxPopups.h"

#include <algorithm>

#include "client/requests/Items.h"
#include "features/inventory/Room.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "rules/items/ItemUse.h"
#include "ui/message/Indicator.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIItemPaymentBoxPopUp> factory;
static PanelFactory<UIItemPaymentBoxListPopUp> listFactory;
static PanelFactory<UIItemPaymentBoxRewardPopUp> rewardFactory;

// A maximum of 0 in the row means no limit: of 30 owned, a maximum of 10 gives 10 and a maximum of
// 0 gives 30.
static uint64_t OwnedAtOnce(uint32_t tid, const Item_NormalTable& row) {
    const uint64_t owned = ItemHelper::GetHaveItemCount(tid);
    return row.OpenAtOnceMaxCount ? std::min<uint64_t>(owned, row.OpenAtOnceMaxCount) : owned;
}

// What is in so many boxes has to fit somewhere.
static uint64_t MostThatFit(uint64_t count, const Item_NormalTable& row) {
    constexpr uint32_t kEachKind = 2;
    // With another kind of check, or fewer than four entries to compare with, the count passes
    // unchanged.
    if (row.InventoryCountCheckType != kEachKind || row.InventoryCountCheck.size() < 4) return count;
    const auto room = FreeRoom();
    // Room and need are matched by place, and a need of 0 is skipped, which also avoids dividing
    // by it. The scarcest kind decides: for 10 boxes, room 7 at need 2 allows 3, and room 2 at
    // need 1 then lowers it to 2.
    for (size_t at = 0; at < room.size(); ++at)
        if (row.InventoryCountCheck[at]) count = std::min(count, room[at] / row.InventoryCountCheck[at]);
    return count;
}

// ---- how many?

void UIItemPaymentBoxPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Run(Use()); });
}

void UIItemPaymentBoxPopUp::LateInit(uint32_t tid, uint64_t target) {
    itemTid = tid;
    targetOid = target;
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    if (!item || !row) return Close();
    // Raised to 1 when nothing fits, so the stepper is never set up with 0.
    const uint64_t most = std::max<uint64_t>(MostThatFit(OwnedAtOnce(tid, *row), *row), 1);
    count.Init(most, most);
    itemNameText.Set(GetLocaleByTid(item->ItemName));
    box.Explain(tid, most, PanelOpenPosition::LEFT_MAIN);
}

// One request at a time; the answer closes the popup.
Routine UIItemPaymentBoxPopUp::Use() {
    // Lives in the coroutine until it ends, and so spans the whole wait for the answer.
    const UIMgr::Waiting whileItRuns;
    // Locked before the wait, or a second press could send the same request again.
    okBtn.SetInteractable(false);
    co_await MClient::OnReqUseStackableItem(itemTid, count.Count(), targetOid, false);
    okBtn.SetInteractable(true);
}

// ---- which one?

// Gear first, then by class, level and grade, the best at the top.
static auto Rank(const Shop_ProductListTable* product) {
    using enum projectvosk_enum::eItemCategory;
    // A product whose item isn't known ranks as gear with zeros for class, level and grade, so it
    // falls behind gear with higher values.
    const Item_InfoTable* item = GetItemInfoByTid(product->ItemID);
    const auto category = item ? item->ItemCategory : ItemCategory_Equip;
    const int kind = category == ItemCategory_Equip       ? 0
                     : category == ItemCategory_Accessory ? 1
                     : category == ItemCategory_Crest     ? 2
                     : category == ItemCategory_Rune      ? 3
                                                          : 4;
    // The higher of the two use levels counts. It is widened to a signed type before being negated
    // below: unsigned, 50 would wrap to a huge number while 0 stayed 0, and level 0 would come
    // first instead of last.
    const uint32_t level = item ? std::max(item->UseLevel.Get(0), item->UseLevel.Get(1)) : 0;
    // Compared from left to right, ascending; the negated values put high ones first, so level 50
    // as -50 precedes 40 as -40. The TID settles ties, as the sort itself doesn't keep equal
    // entries in order.
    return std::tuple(kind, item ? -int64_t(item->UseClass) : 0, -int64_t(level), item ? -int(item->ItemGrade) : 0,
                      product->TID);
}

void UIItemPaymentBoxListPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Run(Use()); });
}

void UIItemPaymentBoxListPopUp::LateInit(uint32_t tid, uint64_t target) {
    itemTid = tid;
    targetOid = target;
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    if (!row) return Close();
    const auto rows = GetShopProductListTablesByGroup(row->ItemFunctionValue.Get(0));
    products.assign(rows.begin(), rows.end());
    std::ranges::sort(products, {}, Rank);
    count.Init(OwnedAtOnce(tid, *row), 1);
    // Cleared first, so that an empty group can't keep the product of an earlier opening. The best
    // ranked one is then chosen without opening its info panel, and with nothing to choose the OK
    // button stays off.
    chosen = nullptr;
    if (!products.empty()) Choose(*products[0], false);
    okBtn.SetInteractable(chosen);
    verticalScroll.SetScrollItems(int(products.size()), [this](int at, InvenObject& cell) {
        // Refers to the table row, not to the vector's element, so the press handler doesn't
        // depend on where the vector keeps its pointers.
        const Shop_ProductListTable& product = *products[size_t(at)];
        cell.Init_View(InvenSlotData(product.ItemID, product.ItemCount, 0, product.EnchanteGrade));
        // Compared by address, so two rows offering the same item remain separate choices.
        cell.SetSelect(&product == chosen, eSelectTextType::OnlySelect);
        cell.OnClick(ui::Sound::Item, [this, &product] { Choose(product, true); });
    });
}

void UIItemPaymentBoxListPopUp::Choose(const Shop_ProductListTable& product, bool isShown) {
    chosen = &product;
    if (const Item_InfoTable* item = GetItemInfoByTid(product.ItemID)) itemNameText.Set(GetLocaleByTid(item->ItemName));
    // The choice made by LateInit ends here, before the scroll has been given its cells. A press
    // goes on to move the mark and open the details.
    if (!isShown) return;
    verticalScroll.Refresh();
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(product.ItemID, 1, 0, product.EnchanteGrade),
                                               .position = PanelOpenPosition::LEFT_MAIN,
                                               .powerSelectGroup = product.PowerSelectGroup});
}

Routine UIItemPaymentBoxListPopUp::Use() {
    if (!chosen) co_return;
    const UIMgr::Waiting whileItRuns;
    okBtn.SetInteractable(false);
    // Names the chosen product by its ItemID, not by the TID of its row.
    co_await MClient::OnReqUseBoxStackableItem(itemTid, count.Count(), targetOid, false, chosen->ItemID);
    okBtn.SetInteractable(true);
}

// ---- what came

void UIItemPaymentBoxRewardPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    ui::PlaySound(50003);
}

void UIItemPaymentBoxRewardPopUp::LateInit(std::vector<InvenSlotData> items, float lifeTime) {
    // Read before the move below: within one call the order of arguments isn't fixed, and the
    // vector could already be empty.
    const int number = int(items.size());
    horizontalScroll.SetScrollItems(
        number, [items = std::move(items)](int at, InvenObject& cell) { cell.Init_View(items[size_t(at)]); });
    // With a life time of 0 or less no timer is set, and the popup waits for a press beside it.
    if (lifeTime > 0) After(lifeTime, "lifeTime", [this] { Close(); });
}
