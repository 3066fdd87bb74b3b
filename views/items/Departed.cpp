/*
 * Tells whether things are gone by comparing their counts with those from before. It must be
 * created before the request is sent, since the constructor records the counts and the player.
 */
#include "views/items/Departed.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Said.h"
#include "rules/items/BagItems.h"
#include "rules/items/StorageItems.h"
#include "ui/message/Messages.h"

Departed::Departed(std::vector<InvenSlotData> them, From from)
    : things(std::move(them)), from(from), owner(NetData::GetCharInfoCuid()) {
    // Replaces the count that was passed in by what is owned. If 3 of 10 are sold, 10 is kept, and
    // 7 < 10 later proves the sale.
    for (InvenSlotData& thing : things) thing.cnt = CountNow(thing);
}

uint64_t Departed::CountNow(const InvenSlotData& thing) const {
    if (from == From::Storage) {
        for (const InvenSlotData& kept : ItemHelper::GetStorageItems())
            if (kept.SameCheck(thing)) return kept.cnt;
        return 0;
    }
    const bool isRune = thing.item_type == eInvenItemType::Rune;
    const auto owned =
        ItemHelper::GetBagItem({.menu = isRune ? eInvenMenuType::Rune : eInvenMenuType::Normal}, thing.tid, thing.gsn);
    return owned ? owned->cnt : 0;
}

bool Departed::HaveLeft() const {
    if (owner != NetData::GetCharInfoCuid()) return false;  // somebody else plays by now
    // Each thing must have become fewer; one that is unchanged means that the request didn't go
    // through.
    if (std::ranges::all_of(things, [this](const auto& thing) { return CountNow(thing) < thing.cnt; })) return true;
    UIMgr::Refuse(said::ConnectionLost);
    return false;
}
