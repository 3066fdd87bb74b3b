/*
 * Finds when an owned item ends and words it. Two dates compete, the item's own and that of its
 * kind, and DateTime::Max stands for never, so the smaller one is right even if one or both are
 * lacking. The text depends on which of them won: a duration for the own end, a calendar date for
 * that of the kind.
 */
#include "rules/items/ItemExpiry.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemUse.h"
#include "rules/texts/TimeTexts.h"

using platform::DateTime;

// From when the item was got.
static DateTime OwnEnd(const Item_InfoTable& item, uint64_t gsn) {
    constexpr uint32_t kOwnTime = 1;
    // The type is a set of bits, so a value of 3 has the own time as well.
    if (!item.LifeTime || !(item.LifeTimeType & kOwnTime)) return DateTime::Max();
    using enum projectvosk_enum::eItemCategory;
    // Stays 0 for an unknown serial and for categories whose records aren't asked here.
    int64_t end = 0;
    if (item.ItemCategory == ItemCategory_NormalUnique) {
        if (const auto* owned = NetData::GetUniqueItemInfo(gsn)) end = owned->ExpireDT;
    } else if (item.ItemCategory == ItemCategory_Equip) {
        if (const auto* owned = NetData::GetEquipmentInfo(gsn)) end = owned->ExpireDT;
    }
    const DateTime date = ServerTime::ToDatatime(end);
    // An end of 0 turns into a date in 1970. It must become never, or the item would look long
    // expired and win every comparison.
    return date.Year() == 1970 ? DateTime::Max() : date;
}

DateTime ItemHelper::GetExpireDate(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(tid);
    return item ? std::min(OwnEnd(*item, gsn), GetDeleteDate(tid)) : DateTime::Max();
}

std::string ItemHelper::GetRemainTimeLocale(uint32_t tid, uint64_t gsn) {
    const DateTime end = GetExpireDate(tid, gsn);
    if (end == DateTime::Max()) return {};
    const double left = (end - ServerTime::Now()).TotalSeconds();
    const std::string_view expires = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0737"),
                           fromNow = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0741");
    // GetExpireDate answers one of the two dates, so a difference from the kind's date means that
    // the own end came first. If both are equal, the calendar form is used.
    if (end != GetDeleteDate(tid))
        return platform::Format("{0} {1}", expires,
                                left > 0
                                    ? StringHelper::GetSkillDurationTimeText(left, false) + " " + std::string(fromNow)
                                    : std::string());
    // The date stays after it has passed; only the remaining time in brackets goes away.
    return platform::Format("{0} {1}", expires, platform::ToText(end, "yyyy.M.d. HH:mm")) +
           (left > 0 ? platform::Format(" ({0} {1})", StringHelper::GetRemainTimeFirstText(left, false), fromNow) : "");
}
