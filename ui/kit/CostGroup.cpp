/*
 * Fills widgets that show prices and holdings. UISimpleCostGroup pairs an item with a cost, an
 * owned count or both, and sets icon and name through ShowItem() before the number. UIGoodsGroup
 * shows four amounts that can vanish at zero. UITopGoods reads the player's own counts itself, at
 * construction, on item events and when it is shown.
 */
#include "ui/kit/CostGroup.h"

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/ui/Motion.h"
#include "rules/texts/CountTexts.h"
#include "ui/kit/ItemLook.h"
#include "ui/panel/UIMgr.h"

using platform::Format;

// A tid without a row clears the name, so that a reused widget doesn't keep that of the item
// before.
void UISimpleCostGroup::ShowItem(uint32_t tid) {
    ui::ShowItem(costItemIcon, tid);
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    costItemNameText.Set(row ? GameCoreGroupLowData::GetLocaleByTid(row->ItemName) : std::string_view());
}

static std::string CountText(uint64_t count, bool isShort) {
    return isShort ? StringHelper::GetCountToString(count) : Format("{0:N0}", count);
}

void UISimpleCostGroup::InitSimple(const Record_SimpleCostGroup& record) {
    data = record;
    ShowItem(record.costItemTid);
    costText.Set(Format("{0:N0}", record.cost));
}

void UISimpleCostGroup::Init(const Record_SimpleCostGroup& record, int cantColorIdx, bool isShort) {
    data = record;
    ShowItem(record.costItemTid);
    const std::string cost = Format("{0:N0}", record.cost);
    const bool isEnough = record.haveCnt >= record.cost;
    // With the owned count in front, the whole text keeps the usual colour and only that count is
    // tinted below; otherwise the price itself takes the colour. With 250 owned at a cost of
    // 1,000, just the 250 in "250 / 1,000" is tinted.
    costText.OnColorChanger(isEnough || record.needHaveCnt ? 0 : cantColorIdx);
    if (!record.needHaveCnt) return costText.Set(cost);
    const std::string owned = CountText(record.haveCnt, isShort);
    costText.Set((isEnough ? owned : FontColor::Coloured(owned, cantColorIdx)) + " / " + cost);
}

void UISimpleCostGroup::ScrollCellContent(int, const Record_SimpleCostGroup& record) {
    // Rows show the owned count whatever the record says. The change is made on a copy, as the
    // list's record is const.
    Record_SimpleCostGroup both = record;
    both.needHaveCnt = true;
    Init(both);
}

// The price may have a fraction, shown to at most four decimals: 1234.5 becomes 1,234.5. It
// doesn't touch data, so Data() still gives the record of an earlier call.
void UISimpleCostGroup::InitAtExchangeMarket(uint32_t costItemTid, double cost) {
    ShowItem(costItemTid);
    costText.Set(Format("{0:#,0.####}", cost));
}

void UISimpleCostGroup::InitHave(uint32_t itemTid, uint64_t count, int colorIdx) {
    data = {.costItemTid = itemTid, .haveCnt = count};
    ShowItem(itemTid);
    costText.Set(Format("{0:N0}", count));
    // A negative index leaves the colour as it stands.
    if (colorIdx >= 0) SetCostTextColor(colorIdx);
}

void UIGoodsGroup::InitGoodsGroup(std::string_view title, uint64_t gold, uint64_t silver, uint64_t bronze, uint64_t cp,
                                  bool isShort, bool hidesEmpty) {
    titleText.Set(title);
    titleText.SetActive(!title.empty() || !hidesEmpty);
    // With hidesEmpty, 500 gold and nothing else leaves only goldGroup visible; without it the
    // zeros show too.
    auto show = [=](Amount& group, uint64_t amount) {
        group.SetActive(amount != 0 || !hidesEmpty);
        group.text.Set(CountText(amount, isShort));
    };
    show(goldGroup, gold);
    show(silverGroup, silver);
    show(bronzeGroup, bronze);
    show(cpGroup, cp);
}

UITopGoods::UITopGoods(Node* parent, const char* name) : View(parent, name) {
    infoBtn.OnClick(ui::Sound::Press, [] {
        if (UIMgr::isOpenPanel<class UIOwnWealth>())
            UIMgr::Close<class UIOwnWealth>();
        else
            UIMgr::OpenPanel<class UIOwnWealth>();
    });
    EventListner::RegisterListner(events::ItemUpdate, {Life(), [this](uint32_t) { GoodsRefresh(); }});
    GoodsRefresh();
    ui::WhileShown(this, [this] {  // no event tells of what a new login brought meanwhile
        GoodsRefresh();
        return ui::Tween();
    });
}

void UITopGoods::GoodsRefresh() {
    goldText.Set(Format("{0:N0}", GoodsInfo::CP()));
    diaText.Set(Format("{0:N0}", GoodsInfo::DIA()));
    avatarTicketText.Set(Format("{0:N0}", NetData::GetStackableItemCount(NetData::AvatarSummonTicketItemTID())));
    servantText.Set(Format("{0:N0}", NetData::GetStackableItemCount(NetData::ServantSummonTicketItemTID())));
}

// Chooses which texts show and leaves their numbers alone. GoodsRefresh() does the reverse, so a
// later refresh keeps this choice.
void UITopGoods::GachaEventGood(bool isAvatar) {
    goldText.SetActive(false);
    diaText.SetActive(true);
    avatarTicketText.SetActive(isAvatar);
    servantText.SetActive(!isAvatar);
}
