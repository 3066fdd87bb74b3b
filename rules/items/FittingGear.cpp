/*
 * Sorts what lies in the player's bag by the place where it could be worn now. The constructor
 * walks the owned equipment, accessories, runes and crests, judges each kind of item once, and
 * files the pieces that pass under a number made from their place; Of then only looks up that
 * number. Shared keeps one such result in file-wide state and reuses it only while a Sharing
 * object lives.
 */
#include "rules/items/FittingGear.h"

#include <optional>
#include <unordered_map>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemHelper.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "rules/items/ItemExpiry.h"
#include "rules/items/ItemUse.h"

using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemPosition;
using enum projectvosk_enum::eEquipSlotType;

WornPlace FittingGear::PlaceOf(uint32_t itemTid) {
    const eEquipSlotType type = ItemHelper::GetEquipSlotType(itemTid);
    if (type != EquipSlotType_Rune) return {type};
    const Rune_InfoTable* rune = GameCoreGroupLowData::GetRuneInfoByTid(itemTid);
    // RuneSlotType counts from 1 and the index from 0, so 0 must be caught before the subtraction
    // wraps round.
    return rune && rune->RuneSlotType ? WornPlace{type, rune->RuneSlotType - 1u} : WornPlace();
}

// Types below EquipSlotType_Rune ignore the index, while a rune with index 2 gets
// EquipSlotType_Rune + 2. The result can exceed the array, so callers compare it with kPlaces.
size_t FittingGear::Number(WornPlace place) {
    const auto type = size_t(place.type);
    return type < size_t(EquipSlotType_Rune) ? type : size_t(EquipSlotType_Rune) + place.index;
}

FittingGear::FittingGear() {
    // Whether it may be worn depends on the kind of thing alone, and there are few kinds of many things.
    struct Kind {
        const Item_InfoTable* item = nullptr;  // none: it fits nowhere now
        size_t number = 0;
    };
    std::unordered_map<uint32_t, Kind> kinds;
    const auto look = [&](uint32_t tid) {
        const WornPlace place = PlaceOf(tid);
        const size_t number = Number(place);
        const bool fits =
            place.type != EquipSlotType_None && number < kPlaces && !ItemHelper::ReturnItemUseable(tid).IsRefused();
        const Item_InfoTable* item = fits ? GameCoreGroupLowData::GetItemInfoByTid(tid) : nullptr;
        // A form wields any weapon, but the class's skills ask for its own.
        const bool isForeign =
            item && place.type == EquipSlotType_Weapon && !(item->UseClass & NetData::GetMyClassType());
        // A refusal is remembered as well, as a null item, so later pieces of that kind are
        // dismissed without another look.
        return Kind{isForeign ? nullptr : item, number};
    };
    const auto add = [&](const auto& owned) {
        for (const auto& thing : owned) {
            if (eItemPosition(thing->ItemPosition) != eItemPosition::ItemPosition_Inventory) continue;
            const uint32_t tid = thing->Tid;
            const auto [kind, isNew] = kinds.try_emplace(tid);
            if (isNew) kind->second = look(tid);
            const Item_InfoTable* item = kind->second.item;
            // Expiry is checked for each piece, as its date depends on the Gsn and can't be
            // remembered by kind. A LifeTime of 0 never runs out.
            if (item && !(item->LifeTime && ServerTime::Now() > ItemHelper::GetExpireDate(tid, thing->Gsn)))
                pieces[kind->second.number].push_back({thing->Gsn, item});
        }
    };
    add(NetData::GetEquipmentInfos());
    add(NetData::GetAccessoryInfos());
    add(NetData::GetRuneInfoList());
    add(NetData::GetCrestInfos());
}

static std::optional<FittingGear> shared;
static bool isSharing;
// Dropping the old result makes the first Shared call in the scope look afresh. The flag is no
// counter, so scopes must not be nested: the end of an inner one stops the sharing for the outer
// one too.
FittingGear::Sharing::Sharing() {
    shared.reset();
    isSharing = true;
}
FittingGear::Sharing::~Sharing() { isSharing = false; }
// Outside a Sharing scope each call rebuilds the result in place, so a reference or list taken
// from an earlier call must not be kept across it.
const FittingGear& FittingGear::Shared() { return shared && isSharing ? *shared : shared.emplace(); }

const std::vector<FittingGear::Piece>& FittingGear::Of(WornPlace place) const {
    static const std::vector<Piece> none;
    const size_t number = Number(place);
    return number < kPlaces ? pieces[number] : none;
}
