/*
 * Fills a window with all that is known of one item: head, options, combat power and limits.
 * ShowItem finds the table row and passes it to the four parts in turn. They share the shown item,
 * which is completed on the way with what the player's own data says, and the options, which
 * ShowOptions stores and ShowPower reads. The last item's id and serial tell a redraw of the same
 * item from a new one.
 */
#include "views/items/ItemWindow.h"

#include <algorithm>
#include <utility>

#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/ItemExpiry.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemTexts.h"
#include "rules/texts/RichNames.h"
#include "ui/layout/Box.h"

using namespace GameCoreGroupLowData;
using enum eLimitedUseType;
using enum projectvosk_enum::eItemCategory;
using enum projectvosk_enum::eAttributeType;
using platform::Format;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemType;

namespace {

eItemCategory CategoryOf(const Item_InfoTable& row) { return row.ItemCategory; }
// Relies on the order of the enum: every category from Equip to Accessory counts as worn.
bool IsWorn(const Item_InfoTable& row) {
    return CategoryOf(row) >= ItemCategory_Equip && CategoryOf(row) <= ItemCategory_Accessory;
}
bool IsWeapon(const Item_InfoTable& row) { return row.ItemType == eItemType::ItemType_Weapon; }

// A bound of 0 is open. 10 and 20 give "10 ~ 20", 10 and 0 the text for a lower bound, 0 and 20
// that for an upper one, and two zeros nothing.
std::string LevelText(const Item_InfoTable& row) {
    const uint32_t least = row.UseLevel.Get(0), most = row.UseLevel.Get(1);
    if (least && most) return Format("{0} ~ {1}", least, most);
    if (least) return GetLocaleFormatByTid("CommonUI_0754", least);
    return most ? GetLocaleFormatByTid("CommonUI_0755", most) : std::string();
}

}  // namespace

void ItemWindow::TakePlace() {
    // Any position other than these two is centred.
    SetDock(shown.position == PanelOpenPosition::LEFT_MAIN   ? ui::Dock::Left
            : shown.position == PanelOpenPosition::RIGHT_SUB ? ui::Dock::Right
                                                             : ui::Dock::Centre);
}

void ItemWindow::ShowItem() {
    const Item_InfoTable* row = shown.item.GetItemTableData();
    // Without a table row the window keeps what it showed before.
    if (!row) return;
    // The enchant level may have changed since the window was opened, so for an owned item it is
    // read again at each showing.
    if (shown.isOwned)
        if (const auto now = NetData::GetGearInfoByInvenSlotData(shown.item.gsn)) shown.item.enchant = now->enchant;
    // Only another item starts at the top; a redraw of the same one keeps the place the player
    // scrolled to.
    if (row->TID != lastTid || shown.item.gsn != lastSerial) ui::ScrollToStart(*this);
    ShowHead(*row);
    ShowOptions(*row);
    // Must follow ShowOptions, whose power range a tooltip needs.
    ShowPower(*row);
    ShowLimits(*row);
    // Stored last, because ShowPower still compares with the previous item.
    lastTid = row->TID;
    lastSerial = shown.item.gsn;
}

void ItemWindow::Close(float delayTime) {
    // Emptied before it is called, so it runs once even if it leads to another Close.
    std::exchange(shown.closed, {})();
    UIBasePanel::Close(delayTime);
}

void ItemWindow::ShowHead(const Item_InfoTable& row) {
    itemIcon.Init(shown.item, shown.isOwned ? eInvenViewType::MyItem : eInvenViewType::TableItem, false,
                  eSelectTextType::OnlySelectAndNotText);
    const bool isEnchanted = IsWorn(row) && shown.item.enchant;
    itemGradeMainText.Set(isEnchanted ? Format("+{0}", shown.item.enchant) : std::string());
    itemNameMainText.Set(GetLocaleByTid(row.ItemName));
    itemNameMainText.SetColor(ui::colour::OfGrade(row.ItemGrade));
    itemGradeMainText.SetColor(ui::colour::OfGrade(row.ItemGrade));
    // The lock is offered only for the player's own, lockable items, and only when the window was
    // opened from the inventory.
    lockBtn.SetActive(shown.isOwned && row.UseLockType && shown.opener == OpenInfoPanelType::INVENTORY);
    lockBtn.SetSelected(ItemHelper::GetLock(row.TID, shown.item.gsn));

    itemGrade.Set(ItemHelper::GetGradeName(row.ItemGrade));
    itemGrade.text.SetColor(ui::colour::OfGrade(row.ItemGrade));
    itemType.Set(GetLocaleByTid(row.ItemKindName));
    // Class names of up to 24 bytes go into the short field and longer ones into the other. The
    // field not used is emptied, so that nothing of the previous item remains.
    constexpr size_t kShort = 24;
    const std::string classes(UILogic::GetUseClassName(row.UseClass));
    itemClass.Set(classes.size() <= kShort ? classes : std::string());
    itemClasses.Set(classes.size() > kShort ? classes : std::string());
    itemLevel.Set(LevelText(row));
    explanation.Set(GetLocaleByTid(row.ItemDes));
    const uint64_t count = shown.item.cnt;
    // Only the two stack categories show an amount, and a count of 0 shows none.
    volume.Set(count && (CategoryOf(row) == ItemCategory_ServerStack || CategoryOf(row) == ItemCategory_NormalStack)
                   ? Format("{0:N0}", count)
                   : std::string());
    // The total is added in brackets from two pieces on: a weight of 0.5 and a count of 3 give
    // "0.50 (1.50)".
    weight.Set(row.ItemWeight <= 0 ? std::string()
               : count > 1         ? Format("{0:F2} ({1:F2})", row.ItemWeight, double(row.ItemWeight) * double(count))
                                   : Format("{0:F2}", row.ItemWeight));
    const std::string ends = ItemHelper::GetRemainTimeLocale(row.TID, shown.item.gsn);
    // Matters only when there is a remaining time to show, as the text is hidden otherwise.
    const bool isOver = ItemHelper::GetExpireDate(row.TID, shown.item.gsn) < ServerTime::Now();
    remainTimeLocaleText.SetActive(!ends.empty());
    remainTimeLocaleText.Set(isOver ? GetLocaleByTid("CommonUI_0920") : std::string_view(ends));
    // Switched off first, so that nothing is left of it while the collection isn't open to the
    // player.
    collectionSlot.SetActive(false);
    if (GetContentsIsOpenByContentsType(eContentsType::ItemCollection))
        collectionSlot.Init(GetItemCollectionTidsByItemTid(row.TID));
}

void ItemWindow::ShowOptions(const Item_InfoTable& row) {
    // What is owned tells itself what it has.
    std::vector<MagicOption> magic = shown.magicOptions;
    // These are the values given by the opener. They stay in use when the item isn't owned or has
    // no equipment data.
    uint32_t element = shown.elementType, grade = shown.elementGrade;
    if (const auto* owned = shown.isOwned ? shown.item.GetEquipmentData() : nullptr) {
        const MagicOptions own = NetData::GetMagicOptions(*owned);
        magic.assign(own.begin(), own.end());
        element = uint32_t(projectvosk_enum::eAttributeType(owned->AttributeType));
        grade = owned->AttributeEnchantGrade;
        // Has to be set before the option lists are built below, since they are made from
        // shown.item.
        shown.item.powerID = owned->PowerId;
    }
    // Kept in a member, because ShowPower takes the least and the most power of a tooltip from it.
    options = shown.opener == OpenInfoPanelType::TOOLTIP
                  ? ItemHelper::GetTooltipOptionDataList(shown.item, shown.powerSelectGroup)
                  : ItemHelper::GetMainSubOptionDataList(shown.item);
    mainOption.Show(options.main);
    subOption.Show(options.sub);
    setOption.Set(ItemHelper::GetItemSetOptionString(row.TID));
    magicOption.Show(ItemHelper::GetMagicOptionDataList(row.TID, magic));
    // An element of 0 means none, and only weapons show one; otherwise the text is emptied.
    attribute.Set(IsWeapon(row) && element ? ItemHelper::GetWeaponAttributeOptionString(element, grade)
                                           : std::string());
}

void ItemWindow::ShowPower(const Item_InfoTable& row) {
    using enum OpenInfoPanelType;
    combatPowerComparsionText.SetActive(false);
    // Artifacts are left out even if their category counts as worn.
    combatPower.SetActive(IsWorn(row) && row.ItemType != eItemType::ItemType_Artifact);
    if (!combatPower.IsSwitchedOn()) return;
    if (shown.opener == TOOLTIP) {
        // A tooltip shows a range instead of one number. The power of the given magic options is
        // the same at both ends: with 100 to 150 and 20 from magic, it shows 120 to 170.
        platform::Exact magic;
        for (const MagicOption& option : shown.magicOptions)
            magic += CombatPowerHelper::GetMagicEnchantCombatPower(option.id, int32_t(option.value));
        return combatPower.TooltipInit(options.leastPower + magic, options.mostPower + magic);
    }
    platform::Exact power;
    // Something on offer that isn't the player's is computed from the values passed along with it.
    // The other branches look the item up by its serial: in the guild storage, among accessories,
    // or by category.
    const bool isOffered =
        shown.opener == GuildStorageCalculate || shown.opener == GuildStorageAcquire || shown.opener == ExchangeMarket;
    if (isOffered && !shown.isOwned)
        power = ItemHelper::GetItemCombatPower(row.TID, shown.item.enchant, shown.magicOptions,
                                               projectvosk_enum::eAttributeType(shown.elementType), shown.elementGrade,
                                               shown.item.powerID);
    else if (shown.opener == GuildStorage || shown.opener == GuildStorageDisassemble)
        power = ItemHelper::GetGuildStorageItemCombatPower(row.TID, shown.item.gsn);
    else if (CategoryOf(row) == ItemCategory_Accessory)
        power = ItemHelper::GetAccessoryBaseStatCombatPower(shown.item.gsn);
    else
        power = ItemHelper::GetItemCombatPower(CategoryOf(row), shown.item.gsn);
    // Rounded down, and raised to 0 if negative, because the cast would turn a negative number
    // into a huge one. The second argument is true when another item was shown before.
    combatPower.Init(uint64_t(std::max<int64_t>(power.Floor(), 0)), lastTid != row.TID || lastSerial != shown.item.gsn);
}

void ItemWindow::ShowLimits(const Item_InfoTable& row) {
    const bool isLocked = ItemHelper::GetLock(row.TID, shown.item.gsn);
    // Holds one bit for each barred use, so several can apply at once.
    const uint32_t barred = ItemHelper::ReturnLimitUseType(row.TID, CategoryOf(row), shown.item.enchant, isLocked);
    const auto isBarred = [&](eLimitedUseType use) { return (barred & uint32_t(use)) != 0; };

    const auto worth = ItemHelper::ReturnSellpriceItemNCount(row.TID, CategoryOf(row), shown.item.enchant);
    const Item_InfoTable* currency = GetItemInfoByTid(worth.itemTid);
    // A ban on selling wins over the price. Without a row for the currency the field stays empty.
    price.Set(isBarred(LimitedUseType_Sell) ? std::string(GetLocaleByTid("CommonUI_2008"))
              : currency                    ? Format("{0:N0} {1}", worth.count, GetLocaleByTid(currency->ItemName))
                                            : std::string());

    const bool isEquipment = CategoryOf(row) == ItemCategory_Equip;
    const Item_EquipTable* equipment = isEquipment ? GetItemEquipByTid(row.TID) : nullptr;
    // equipment is null for anything but equipment, so it is tested first; the grade below is read
    // only when isSafe holds.
    const bool isSafe = equipment && equipment->SafetyEnchantGrade && !isBarred(LimitedUseType_Enchant);
    safeEnchant.Set(isSafe ? Format("+{0}", equipment->SafetyEnchantGrade) : std::string());

    // A use is listed unless concerns is false. That keeps a ban on attribute enchanting from
    // being told of anything but weapons, and one on magic enchanting of anything but equipment.
    const struct {
        eLimitedUseType use;
        const char* textKey;
        bool concerns = true;
    } texts[] = {{LimitedUseType_Delete, "CommonUI_1420"},
                 {LimitedUseType_Storage, "CommonUI_1421"},
                 {LimitedUseType_Trade, "CommonUI_1422"},
                 {LimitedUseType_Drop, "CommonUI_1423"},
                 {LimitedUseType_Enchant, "CommonUI_0680"},
                 {LimitedUseType_AttributeEnchant, "AttributeText_0001", IsWeapon(row)},
                 {LimitedUseType_MagicEnchant, "CommonUI_1424", isEquipment},
                 {LimitedUseType_Decomposition, "CommonUI_1425"}};
    std::string text;
    // Joins the texts in the order of the table, with a comma before each but the first. If
    // nothing is barred, the empty text clears that of the item before.
    for (const auto& one : texts)
        if (one.concerns && isBarred(one.use))
            text.append(text.empty() ? "" : ", ").append(GetLocaleByTid(one.textKey));
    limit.Set(text);
}
