/*
 * Lists the collections an item belongs to, each with its name, reward and places. The outer Init
 * drops collections that are unknown or have run out, hides itself if none remain, and fills one
 * slot for each of the others. Each slot looks up its own row again and has Places turn the
 * materials into a line of marks.
 */
#include "views/items/UIItemInfoCollectionSlot.h"

#include <algorithm>

#include "client/model/collections/Collections.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ItemCollection_InfoTable.h"
#include "gamedata/rows/ItemCollection_MaterialTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/enum.h"
#include "rules/skills/Abilities.h"
#include "rules/time/Expiry.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile layout{"UIItemInfoCollectionInfoSlot", R"(
    size      0x0
    fill      0,4    column 2  collectionInfoText~text.paragraph collectionMaterialText~text.value
)"};

// "+5" in gold where it is registered already.
static std::string Places(const ItemCollection_InfoTable& collection) {
    std::string text;
    const auto& registered = NetData::GetItemCollectionInfos(collection.TID);
    for (size_t at = 0; at < collection.ConditioMaterialGroup.size(); ++at) {
        const auto* material = GetItemCollectionMaterialByTid(collection.ConditioMaterialGroup[at]);
        const Item_InfoTable* item = material ? GetItemInfoByTid(material->ConditionItemID) : nullptr;
        // A place whose material or item isn't in the tables is left out, but the index still
        // moves on, so the later places keep their numbers.
        if (!item) continue;
        const bool isEquipment = item->ItemCategory == projectvosk_enum::eItemCategory::ItemCategory_Equip;
        const bool isThere = std::ranges::any_of(registered, [&](const auto& place) {
            // Registered places count from 1, the materials from 0. Equipment must also match in
            // its enchant level, other things in their item type.
            return place->slot_id == at + 1 && (isEquipment ? place->enchant_grade == material->EnchantCondition
                                                            : uint32_t(place->item_type) == uint32_t(item->ItemType));
        });
        // Equipment shows its level either way and gold alone tells that it is registered; other
        // things also change from an empty to a filled mark. A registered +5, a registered rune
        // and an open place read "+5  ◆  ◇", the first two in gold.
        const std::string mark = isEquipment ? Format("+{0}", material->EnchantCondition) : isThere ? "◆" : "◇";
        text += (text.empty() ? "" : "  ") + Format(isThere ? "<color=#ffda5b>{0}</color>" : "{0}", mark);
    }
    return text;
}

void UIItemInfoCollectionInfoSlot::Init(uint32_t collectionTid) {
    const ItemCollection_InfoTable* row = GetItemCollectionInfoByTid(collectionTid);
    // An unknown collection leaves the texts as they were.
    if (!row) return;
    const std::string reward = SkillTableHelper::GetCollectionRewardSkillAbilityString(row->CollectionRewardOption);
    collectionInfoText.Set(Format("{0} {1}", GetLocaleByTid(row->CategoryName), GetLocaleByTid(row->CollectionName)) +
                           (reward.empty() ? "" : Format("\n<color=#ffda5b>{0}</color>", reward)));
    collectionMaterialText.Set(Places(*row));
}

bool UIItemInfoCollectionSlot::Init(std::span<const uint32_t> collectionTids) {
    std::vector<uint32_t> shown;
    // An expiry of "0" or an empty one means no end; any other is shown as long as ExpireCheck
    // returns true.
    for (const uint32_t tid : collectionTids)
        if (const auto* row = GetItemCollectionInfoByTid(tid);
            row && (row->ExpireTime == "0" || row->ExpireTime.empty() || TimeHelper::ExpireCheck(row->ExpireTime)))
            shown.push_back(tid);
    SetActive(!shown.empty());
    // Counted before the list is moved into the handler, which leaves `shown` without its content.
    const int count = int(shown.size());
    slotList.Fill(count, [shown = std::move(shown)](int at, UIItemInfoCollectionInfoSlot& slot) {
        slot.Init(shown[size_t(at)]);
    });
    return count > 0;
}
