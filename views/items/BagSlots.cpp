/*
 * Works out how many places of a bag are open and how many there can be, and lets the player buy
 * from the difference. Buy asks for a count, sends the request that fits the bag, and calls back
 * only when the reply is a success.
 */
#include "views/items/BagSlots.h"

#include "client/model/items/Inventory.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::ConfigNumber;
using GameCoreGroupLowData::GetLocaleByTid;

BagSlots BagSlots::Of(eInvenMenuType menu) {
    // The limit is the sum of two config values with neighbouring keys, first and first + 1.
    const auto both = [](uint32_t first) {
        return int(ConfigNumber(first) + ConfigNumber(first + 1));
    };
    switch (menu) {
        case eInvenMenuType::Normal:
            return {int(NetData::GetcharSlotInfoInvenNormalSlotCount()), both(config::InventorySlots)};
        case eInvenMenuType::Rune:
            return {int(NetData::GetCharSlolInfoInvenRuneSlotCnt()), both(config::RuneSlots)};
        // Here open equals most, so Buy has nothing to offer and returns at once.
        default:
            return {int(ConfigNumber(config::PieceSlots)), int(ConfigNumber(config::PieceSlots))};
    }
}

void BagSlots::Buy(eInvenMenuType menu, platform::Bound<void()> bought) {
    const BagSlots slots = Of(menu);
    // Also keeps the difference below from being negative, which would become a huge unsigned
    // count.
    if (slots.most <= slots.open) return;
    // Taken before bought is moved into the callback. Both the popup's answer and the reply are
    // bound to this owner.
    platform::Entity* owner = bought.Owner();
    UIPopUp::SetCountAndCostPopup(
        GetLocaleByTid("CommonUI_1340"), uint64_t(slots.most - slots.open), 1,
        ConfigNumber(config::InventorySlotCostItem), uint64_t(ConfigNumber(config::InventorySlotCost)),
        {owner, [menu, owner, bought = std::move(bought)](uint64_t count) mutable {
             auto done = [bought = std::move(bought)](const auto& reply) {
                 if (!reply) return;
                 UIMgr::Say("CommonUI_1405");
                 bought();
             };
             if (menu == eInvenMenuType::Rune)
                 MClient::OnReqExtendInvenRuneSlot(uint32_t(count), {owner, std::move(done)});
             else
                 MClient::ReqExtendInvenNormalSlots(uint32_t(count), {owner, std::move(done)});
         }});
}
