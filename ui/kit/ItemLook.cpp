/*
 * Turns slot data into the face that an item's cell shows. FaceOfItem uses the slot data and the
 * tables; FaceOfOwned starts from its result and adds the player's state: lock, limits of use,
 * expiry and presets. An empty sprite means that there is nothing to show, and FaceOfOwned stops
 * there. ShowItem and ShowItemName do the smaller job for a lone icon or a name. Nothing is kept
 * between calls, so a caller has to ask again after a change.
 */
#include "ui/kit/ItemLook.h"

#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemExpiry.h"
#include "rules/items/ItemUse.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/FontColor.h"

using namespace GameCoreGroupLowData;
using enum eInvenItemType;
using enum projectvosk_enum::eItemCategory;
using ItemHelper::IsWorn;
using platform::Format;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemFunctionType;
using projectvosk_enum::eItemType;

namespace {

constexpr uint32_t kPolymorphIcon = 1;

// A count of 0 gives no text at all, not "x0"; Enchant treats grade 0 the same way.
std::string Count(uint64_t count) {
    return count ? Format("x{0}", StringHelper::GetCountToString(count)) : std::string();
}
std::string Enchant(uint32_t grade) { return grade ? Format("+{0:N0}", grade) : std::string(); }
bool IsStack(const Item_InfoTable& row) {
    return row.ItemCategory == ItemCategory_ServerStack || row.ItemCategory == ItemCategory_NormalStack;
}

// A piece needs a row with exactly two function values and one of the two known function types.
// Otherwise the whole face is emptied, sprite included, which also keeps FaceOfOwned from going on
// to AddProgress.
void AddPiece(ui::ItemFace& face, const InvenSlotData& item) {
    const Item_NormalTable* row = GetItemNormalByTid(item.tid);
    if (!row || row->ItemFunctionValue.size() != 2) return void(face = {});
    if (row->ItemFunctionType == eItemFunctionType::ItemFunctionType_PieceGacha)
        face.stars = row->PieceStarGrade;
    else if (row->ItemFunctionType == eItemFunctionType::ItemFunctionType_PieceShopProduct)
        face.level = Enchant(row->PieceEnchantGrade);
    else
        return void(face = {});
    face.text = Count(item.cnt);
}

// How many of the pieces are there, of those that make the whole.
void AddProgress(ui::ItemFace& face, const InvenSlotData& item) {
    // The row and its first value are read unchecked, because AddPiece has emptied the face of a
    // piece that lacks them and FaceOfOwned has returned by then.
    const uint64_t needed = GetItemNormalByTid(item.tid)->ItemFunctionValue[0];
    // 4 of 10 fill 0.4 and read "4/10"; 12 of 10 stay at 1 but still read "12/10". A need of 0
    // takes the second branch too, so nothing is divided by it.
    face.filled = needed > item.cnt ? float(item.cnt) / float(needed) : 1;
    face.text = Format("{0}/{1}", StringHelper::GetCountToString(item.cnt), StringHelper::GetCountToString(needed));
}

std::string WhyUnusable(ItemUseLimitType why, const Item_InfoTable& row) {
    const uint32_t least = row.UseLevel.Get(0);
    // An upper level of 0 stands for no limit, so levels 30 and 0 mean from 30 on.
    const uint32_t most = row.UseLevel.Get(1) ? row.UseLevel.Get(1) : uint32_t(INT32_MAX);
    switch (why) {
        case ItemUseLimitType::LimitTime:
            return std::string(GetLocaleByTid("CommonUI_1406"));
        case ItemUseLimitType::EquipItem:
            return std::string(GetLocaleByTid("ItemUseCondition_003"));
        case ItemUseLimitType::AlreadyLearnSkill:
            return std::string(GetLocaleByTid("ItemUseCondition_002"));
        case ItemUseLimitType::LevelMinLimit:
            return GetLocaleFormatByTid("CommonUI_0828", least);
        case ItemUseLimitType::LevelMaxLimit:
            return GetLocaleFormatByTid("CommonUI_0826", most);
        case ItemUseLimitType::LevelRangeOut:
            return GetLocaleFormatByTid("CommonUI_0827", least, most);
        default:
            return std::string(GetLocaleByTid("ItemUseCondition_001"));
    }
}

// Crests have a current preset of their own, so being equipped is judged against that one. Only an
// item that is usable and not equipped is compared in combat power. Without a slot just the
// equipped mark is set.
void AddWorn(ui::ItemFace& face, const InvenSlotData& item, bool isCrest, bool isUsable) {
    const uint32_t current = isCrest ? NetData::m_CrestPresetIndex : NetData::m_PresetIndex;
    const eEquipSlotType slot = ItemHelper::GetEquipSlotType(item.tid);
    face.equipped = NetData::HasMatchedPresetByTidNGsn(current, item.tid, item.gsn);
    if (slot == eEquipSlotType()) return;
    face.better = !face.equipped && isUsable && ItemHelper::CheckEquipItemCompareCombatPower(item.tid, item.gsn);
    if (isCrest) face.kind = ResourcesLoader::GetCrestTypeIcon(slot);
    for (const auto& entry : NetData::GetPresetInfosByGsn(item.gsn)) {
        // The masks have eight bits, so a preset from 8 on can't be marked.
        if (entry->PresetIndex >= 8) continue;
        const auto preset = uint8_t(1u << entry->PresetIndex);
        face.presets |= preset;
        // The bit is already in presets, so subPresets stays a subset of it.
        if (eEquipSlotType(entry->SlotType) == eEquipSlotType::EquipSlotType_CrestSub) face.subPresets |= preset;
    }
}

}  // namespace

// Experience, guild experience and dungeon time have fixed sprites and need no table row. ExpPvp
// is the mixed case: with a row it is shown as an ordinary item, without one as a percentage.
// Anything else without a row gives an empty face.
ui::ItemFace ui::FaceOfItem(const InvenSlotData& item) {
    switch (item.item_type) {
        case ExpPvp:
            if (item.GetItemTableData()) break;
            [[fallthrough]];
        case ExpPer:
            // Below 100 two decimals are shown, from 100 on none: 99.5 gives "99.50%" and 100
            // gives "100%".
            return {.sprite = "icon_exp", .text = Format(item.ExpPer < 100 ? "{0:N2}%" : "{0:N0}%", item.ExpPer)};
        case GuildExp:
            return {.sprite = "icon_guild_exp", .text = StringHelper::GetCountToString(item.cnt)};
        case DungeonTime:
            return {.sprite = "icon_timereward_dwarf",
                    .text = Format("{0}{1}", item.TimeValue, GetLocaleByTid("CommonUI_0740"))};
        default:
            break;
    }
    const Item_InfoTable* row = item.GetItemTableData();
    if (!row) return {};
    ItemFace face{.sprite = std::string(row->Icon), .grade = row->ItemGrade};
    if (item.item_type == Piece) {
        AddPiece(face, item);
        return face;
    }
    face.text = IsWorn(item.item_type) ? Enchant(item.enchant) : Count(item.cnt);
    // What stands for a creature shows that one's picture, and which of them it is.
    if (row->UIItemIconType) face.kind = row->UIItemIconType == kPolymorphIcon ? "polymorph" : "pet";
    if (item.item_type == Rune)
        if (const Rune_InfoTable* rune = GetRuneInfoByTid(item.tid)) face.runeSlot = uint8_t(rune->RuneSlotType);
    // Comes after the creature's kind, so a stack's own type icon replaces it unless the table has
    // "0" there.
    if (IsStack(*row))
        if (const Item_NormalTable* normal = GetItemNormalByTid(item.tid)) {
            face.stars = normal->PieceStarGrade;
            if (normal->PieceTypeIcon != "0") face.kind = normal->PieceTypeIcon;
        }
    return face;
}

ui::ItemFace ui::FaceOfOwned(const InvenSlotData& item) {
    ItemFace face = FaceOfItem(item);
    const Item_InfoTable* row = item.GetItemTableData();
    // Leaves before any of the player's state is added, so an unknown item or a rejected piece
    // stays an empty slot.
    if (face.sprite.empty() || !row) return face;
    face.locked = ItemHelper::GetLock(item.tid, item.gsn);
    face.barred = ItemHelper::TryUseCurrentStageByItemTid(item.tid).IsRefused();
    face.usedUp = item.cnt == 0;
    // Pieces get progress instead of a plain count, and leave before expiry, limits of use and
    // presets are looked at.
    if (item.item_type == Piece) {
        AddProgress(face, item);
        return face;
    }

    ItemUseLimitType why = ItemHelper::ReturnItemUseableByType(item.tid);
    // An expiry that has passed overrides whatever reason was found before. DateTime::Max means
    // that the item doesn't expire and leaves Never; otherwise 23 hours left give Soon and 50
    // hours give Later.
    const platform::DateTime end = ItemHelper::GetExpireDate(item.tid, item.gsn), now = ServerTime::Now();
    if (end < now)
        why = ItemUseLimitType::LimitTime;
    else if (end != platform::DateTime::Max())
        face.ends = (end - now).Days() < 1 ? ItemFace::Ends::Soon : ItemFace::Ends::Later;
    // An artefact isn't worn by a press, but nothing is wrong with it.
    face.unusable = why != ItemUseLimitType::None &&
                    !(row->ItemType == eItemType::ItemType_Artifact && why == ItemUseLimitType::EquipItem);
    if (face.unusable) face.note = WhyUnusable(why, *row);
    // The reason itself is passed on, not the unusable mark: an artefact with the EquipItem reason
    // isn't marked unusable, yet it isn't offered as better either.
    if (IsWorn(item.item_type))
        AddWorn(face, item, row->ItemCategory == ItemCategory_Crest, why == ItemUseLimitType::None);
    return face;
}

// A tid of 0 hides the icon. An unknown tid leaves it active, but with an empty sprite and grade
// 0, so a reused icon keeps nothing of the item before.
void ui::ShowItem(Icon& icon, uint32_t tid) {
    icon.SetActive(tid != 0);
    const Item_InfoTable* row = tid ? GetItemInfoByTid(tid) : nullptr;
    icon.SetSprite(row ? row->Icon : std::string_view());
    // Money has its own colours.
    const bool isMoney = row && row->ItemCategory == ItemCategory_ServerStack;
    icon.SetGrade(row && !isMoney ? row->ItemGrade : 0);
}

// An enchant of 7 puts "+7 " before the name, and 0 leaves the name alone. Without a row the text
// is empty and its colour goes back to grade 0.
void ui::ShowItemName(FontColor& text, const InvenSlotData& item) {
    const Item_InfoTable* row = item.GetItemTableData();
    const std::string_view name = row ? GetLocaleByTid(row->ItemName) : std::string_view();
    text.Set(row && item.enchant ? Format("+{0} {1}", item.enchant, name) : std::string(name));
    text.OnColorChangerByGrade(row ? row->ItemGrade : 0);
}
