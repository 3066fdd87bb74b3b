// What a purchase in the shop has brought.
#include "client/model/pvp/Battles.h"
#include "features/shop/products/Doors.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "ui/actions/OpenContent.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// One thing that came, as often as the product was bought.
struct UIGetItemListSlot : ui::View {
    // The parameter came tells which item arrived; count and enchant grade are taken from the
    // product's own row when one matches. A row that gives 10 shows 30 after 3 purchases. Without
    // a match the item stays as it came.
    void SetData(const Shop_InfoTable& product, const InvenSlotData& came, uint64_t buyCount) {
        InvenSlotData item = came;
        for (const Shop_ProductListTable* row : GetShopProductListTablesByGroup(product.TID))
            if (row->ItemID == came.tid)
                item = InvenSlotData(row->ItemID, row->ItemCount * buyCount, 0, row->EnchanteGrade);
        ItemImage.Explain(item, PanelOpenPosition::RIGHT_SUB);
        ui::ShowItemName(gradeNameText, item);
        // Cleared first, so a slot filled before with another item doesn't keep its count.
        gradeCountText.Set("");
        for (size_t at = 0; at < product.GetMileageItem.size(); ++at)
            if (product.GetMileageItem[at] == item.tid) {
                // GetMileageItem and GetMileageItemCnt run in parallel, so the index found in one
                // reads the other: 20 for each purchase and 3 purchases give x60.
                gradeCountText.Set(Format("x{0:N0}", buyCount * product.GetMileageItemCnt.Get(at)));
                break;
            }
    }

    InvenObject ItemImage{this, "item"};
    FontColor gradeNameText{this, "nameText"};
    ui::Text gradeCountText{this, "countText"};
};

// Lists what a purchase brought under the product's name. An unknown product or an empty list
// closes it at once, so the slots can rely on both.
class UIShopItemBuyPopUp : public UIBasePanel {
public:
    UIShopItemBuyPopUp() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        isLateInitializingClose = true;
    }
    void LateInit(uint32_t tid, std::vector<InvenSlotData> came, uint64_t buyCount) {
        const Shop_InfoTable* product = GetShopInfoTableByID(tid);
        if (!product || came.empty()) return Close();
        textName.Set(GetLocaleByTid(product->ProductIconName));
        // Taken before the call, because came is moved into the callback there and the order in
        // which arguments are evaluated isn't fixed.
        const int count = int(came.size());
        // The callback owns the list, since LateInit's parameter is gone by the time any cell is
        // filled later.
        grid.SetScrollItems(count, [came = std::move(came), product, buyCount](int at, UIGetItemListSlot& slot) {
            slot.SetData(*product, came[size_t(at)], buyCount);
        });
    }

    ui::Text textName{this, "title"};
    RondoRect<UIGetItemListSlot> grid{this, "grid"};
    ui::Text notiText{this, "notiText", "ShopUI_010"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};
static PanelFactory<UIShopItemBuyPopUp> goodsFactory;

// Confirms entries bought to a content and leads there on OK. The product's ProductKindValue names
// that content; if it has no row, the popup closes before contents is set.
class UIPurchaseCompletePopUp : public UIBasePanel {
public:
    UIPurchaseCompletePopUp() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
        okBtn.OnClick(ui::Sound::Press, [this] { Go(); });
    }
    void LateInit(uint32_t tid, uint64_t buyCount) {
        const Shop_InfoTable* product = GetShopInfoTableByID(tid);
        const auto* content = product ? GetContentsMenuOpenInfoByTid(product->ProductKindValue) : nullptr;
        if (!content) return Close();
        contents = product->ProductKindValue;
        // 2 entries bought with a limit of 5 at one time read 2/5.
        countText.Set(Format("{0}/{1}", buyCount, product->PurchasesAtOneTimeLimitCount));
        subText.Set(std::string(GetLocaleByTid("ShopUI_015")) + "\n" +
                    GetLocaleFormatByTid("ShopUI_017", GetLocaleByTid(content->ContentsLocale)));
        item.Explain(product->ViewItemID, 0, PanelOpenPosition::RIGHT_SUB);
        EventListner::TriggerEvent(events::BattleFieldTicket, contents, int32_t(buyCount));
    }

    ui::Text title{this, "title", "CommonUI_1819"};
    InvenObject item{this, "item"};
    ui::Text countText{this, "countText"};
    ui::Text subText{this, "infoText"};
    ui::Button closeBtn{this, "closeBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Go() {
        // While the content isn't open to the player, the popup and the shop stay as they are.
        if (!GetContentsIsOpenByContentsType(contents, true)) return;
        UIQuestHelper::OpenUIPanelType(contents);
        UIMgr::Close<UICashShopPanel>();
        UIMgr::Close<UIItemInfoPanel>();
        Close();
    }
    uint32_t contents = 0;
};
static PanelFactory<UIPurchaseCompletePopUp> entryFactory;
