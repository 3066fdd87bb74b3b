/*
 * Finds the sprite name for a table id or a type code. Ids lead to a row whose column holds the
 * name, some kinds lead to a config row through Configured, and other codes index a fixed list
 * through Pick or run through a switch. Shown turns the tables' "0" into an empty name. Results
 * are views of literals or of table data, except for GetItemKindSprite, which builds its text.
 */
#include "rules/texts/IconNames.h"

#include <algorithm>
#include <iterator>

#include "gamedata/Types.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/EmoticonTable.h"
#include "gamedata/rows/Guild_MarkTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"

using namespace GameCoreGroupLowData;

namespace ResourcesLoader {
namespace {

// The name in a list that begins with the code `first`.
template <size_t count>
std::string_view Pick(const char* const (&names)[count], uint32_t code, uint32_t first = 0) {
    // With `first` 17, code 18 takes the second name, while 16 and codes past the end give an
    // empty one. The list may be a temporary, since the view points to the literal and not into
    // the array.
    return code >= first && code - first < count ? names[code - first] : "";
}

// "0" in a table means that there is none.
std::string_view Shown(std::string_view sprite) { return sprite == "0" ? std::string_view() : sprite; }

// `kind` is an index into a list of config ids, and the sprite is the first entry of that row's
// ConfigValue_3. A kind past the list, a missing row and a row without entries all give an empty
// name.
template <size_t count>
std::string_view Configured(const uint32_t (&rows)[count], uint32_t kind) {
    const ConfigTable* row = kind < count ? GetConfigByTid(rows[kind]) : nullptr;
    return row && row->ConfigValue_3.size() ? Shown(row->ConfigValue_3[0]) : std::string_view();
}

// Both ways to find a character row end here, so they agree on the column for white and on an
// empty name without a row.
std::string_view ClassIcon(const CharacterTable* row, bool isWhite) {
    return !row ? std::string_view() : isWhite ? row->ClassIcon2 : row->ClassIcon1;
}

// The column is a template argument, so polymorph and pet rows of different types share the tests
// for a missing row and for "0".
template <auto column, class Row>
std::string_view Thumbnail(const Row* row) {
    return row ? Shown(row->*column) : std::string_view();
}

// Equipment takes the codes 1 to 16 and crests go on from 17. Lists that start at these constants
// must keep the order of the codes.
constexpr uint32_t kFirstSlot = 1, kFirstCrest = 17;  // of eEquipSlotType

}  // namespace

std::string_view GetItemIconSprite(uint32_t itemTid) {
    const Item_InfoTable* row = GetItemInfoByTid(itemTid);
    return row ? Shown(row->Icon) : std::string_view();
}
std::string_view GetSkillIconSprite(uint32_t skillTid) {
    const Skill_InfoTable* row = GetSkillInfoByTid(skillTid);
    return row ? Shown(row->SkillIcon) : std::string_view();
}
std::string_view GetSkillAbilityIconSprite(uint32_t abilityTid) {
    const Skill_AbilityTable* row = GetSkillAbilityByTid(abilityTid);
    // The icons are a list that may be empty, so its size is tested before the first one is read.
    return row && row->BuffIcon.size() ? Shown(row->BuffIcon[0]) : std::string_view();
}
std::string_view GetGuildMarkSprite(uint32_t guildMarkTid) {
    const Guild_MarkTable* row = GetGuildMarkInfoByTid(guildMarkTid);
    return row ? Shown(row->IconResouce) : std::string_view();
}
int GetGuildMarkTint(uint32_t guildMarkTid) {
    constexpr uint32_t kGround = 2, kTints = 5;
    const Guild_MarkTable* row = GetGuildMarkInfoByTid(guildMarkTid);
    // Spreads grounds over the grades 2 to 6 by their id: 7 gives 4, 10 gives 2, and neighbouring
    // ids differ. A mark without a row gives 0, as an emblem does.
    return row && row->GuildMarkType == kGround ? int(2 + row->TID % kTints) : 0;
}
std::string_view GetNoneGuildMarkSprite() { return "guild_icon_bg_none"; }
std::string_view GetEmoticonSprite(uint32_t emoticonTid) {
    const EmoticonTable* row = GetEmoticonTableByTid(emoticonTid);
    return row ? Shown(row->Icon) : std::string_view();
}

std::string_view GetClassIconName(uint32_t characterTid, bool isWhite) {
    return ClassIcon(GetCharacterByTid(characterTid), isWhite);
}
std::string_view GetClassIconByClassType(Number classType, bool isWhite) {
    return ClassIcon(GetCharacterByClassType(classType), isWhite);
}

std::string_view GetPetOrPolymorphStarIcon(uint32_t starGrade) {
    // Five grades share a star: up to 5 the first, 6 to 10 the second, and from 11 on the third.
    // Grade 0 gets the first as well.
    return starGrade < 6 ? "star_01" : starGrade < 11 ? "star_02" : "star_03";
}
std::string_view GetPolymorphTypeIcon(Number polymorphType) {
    // Values are compared whole, not bit by bit. 31 has the lowest five bits set, but another
    // mixture such as 12 ends in the default.
    switch (polymorphType) {
        case 4:
            return "ability_02_02";  // bow
        case 8:
            return "ability_02_04";  // dagger
        case 16:
            return "ability_02_03";  // staff
        case 31:
            return "ability_01";  // any
        default:
            return "ability_02_01";
    }
}
std::string_view GetPolymorphKindIcon(Number kind) {
    // The position is the kind, so kind 0 reads 102015 and kinds 1 to 4 read 102011 to 102014.
    // Sorting the ids would give every kind another icon.
    return Configured({102015, 102011, 102012, 102013, 102014}, kind);
}
// One kind fewer than for polymorphs: 4 is already past the end and gives an empty name.
std::string_view GetPetKindIcon(Number kind) { return Configured({102114, 102111, 102112, 102113}, kind); }
std::string_view GetPolymorphPPStarEvolutioinMaterialSprite(Number kind) {
    // Ordered like the kind icons, with the row for kind 0 in front although its id is the
    // highest.
    return Configured({102005, 102001, 102002, 102003, 102004}, kind);
}
std::string_view GetPetPPStarEvolutioinMaterialSprite(Number kind) {
    return Configured({102104, 102101, 102102, 102103}, kind);
}

std::string_view GetPolymorphThumbnailSprite(uint32_t tid, uint32_t starGrade) {
    // The image belongs to a pair of creature and star grade, so it can change as the grade rises.
    // A pair without a row gives an empty name.
    return Thumbnail<&Polymorph_StarGradeTable::PolymorphImage>(
        GetPolymorphStarGradeByPolymorphTidNStarGrade(tid, starGrade));
}
std::string_view GetPolymorphSoulThumbnailSprite(uint32_t tid, uint32_t starGrade) {
    return Thumbnail<&Polymorph_StarGradeTable::SoulImage>(
        GetPolymorphStarGradeByPolymorphTidNStarGrade(tid, starGrade));
}
std::string_view GetPetThumbnailSprite(uint32_t tid, uint32_t starGrade) {
    return Thumbnail<&Pet_StarGradeTable::PetImage>(GetPetStarGradeByPetTidNStarGrade(tid, starGrade));
}
std::string_view GetPetSoulThumbnailSprite(uint32_t tid, uint32_t starGrade) {
    return Thumbnail<&Pet_StarGradeTable::SoulImage>(GetPetStarGradeByPetTidNStarGrade(tid, starGrade));
}

std::string_view GetTendencyIcon(Number tendencyType) {
    // These codes count from 0, unlike those of parties and guild positions, which count from 1.
    return Pick({"tendency_lawful", "tendency_neutral", "tendency_chaotic"}, tendencyType);
}
std::string_view GetTendencyIconByCurTendencyPoint(int32_t points) {
    // The limits between the tendencies are left to the lookup, so only the type is turned into a
    // name here.
    return GetTendencyIcon(GetTendencyTypeByCurTendencyPoint(points));
}
std::string_view GetPartyBackGroundImageByPartyType(Number partyType) {
    return Pick({"paryt_bg_01", "paryt_bg_02"}, partyType, 1);
}
std::string_view GetGuildPositionSprite(Number position) {
    // Position 0 lies before the first code and gives an empty name.
    return Pick({"icon_guild_master", "icon_guild_submaster", "icon_guild_member"}, position, 1);
}
std::string_view GetGuildAttackPositionSprite(Number position) {
    // Counts from 0, where an empty place has a sprite of its own. Codes 1 and 2 share the
    // master's.
    return Pick(
        {"icon_attack_party_empty", "icon_attack_party_master", "icon_attack_party_master", "icon_attack_party_member"},
        position);
}

std::string GetItemKindSprite(Number itemKind) {
    // Kind 101 gives "icon_weapon_type_01". The cast to a signed number comes first, so that a
    // kind below 100 doesn't wrap around to a huge one.
    return platform::Format("icon_weapon_type_{0:D2}", int32_t(itemKind) - 100);
}
std::string_view GetEquipSlotIcon(Number slotType) {
    // Sixteen names for the codes 1 to 16. A crest slot is past the end and gives an empty name.
    return Pick({"icon_cha_equip_weapon", "icon_cha_equip_helmet", "icon_cha_equip_armor", "icon_cha_equip_gloves",
                 "icon_cha_equip_boots", "icon_cha_equip_belt", "icon_cha_equip_tshirt", "icon_cha_equip_cape",
                 "icon_cha_acc_necklace", "icon_cha_acc_earing", "icon_cha_acc_ring", "icon_cha_acc_bracelet",
                 "icon_cha_acc_relic", "icon_cha_acc_halidom", "icon_cha_acc_brooch", "icon_cha_acc_epaulet"},
                slotType, kFirstSlot);
}
std::string_view GetEquipIconByType(Number slotType) {
    // Slots 17 to 19 are main crests and 20 is the sub crest. Pick's empty answer for all other
    // slots is what leads to the common equipment icon below.
    const std::string_view crest = Pick({"icon_inventory_crest_main", "icon_inventory_crest_main",
                                         "icon_inventory_crest_main", "icon_inventory_crest_sub"},
                                        slotType, kFirstCrest);
    return crest.empty() ? "icon_inventory_equip" : crest;
}
std::string_view GetCrestTypeIcon(Number slotType) {
    // Only 17 to 19 have an icon here, so slot 20 gives an empty name, though it has a frame.
    return Pick({"ability_04_01", "ability_04_02", "ability_04_03"}, slotType, kFirstCrest);
}
std::string_view GetCrestTypeFrame(Number slotType) {
    return Pick({"crest_item_slot_bg_01", "crest_item_slot_bg_02", "crest_item_slot_bg_03", "crest_slot_bg_2"},
                slotType, kFirstCrest);
}
std::string_view GetCrestTypeLockIcon(Number slotType) {
    // Slot 20 has no lock of its own and shares the one of slot 17.
    return Pick({"crest_lock_01", "crest_lock_02", "crest_lock_03", "crest_lock_01"}, slotType, kFirstCrest);
}
std::string_view GetCrestTypeAddIcon(Number slotType) {
    // The names of GetCrestTypeFrame with "_add" behind them, so the two lists have to change
    // together.
    return Pick(
        {"crest_item_slot_bg_01_add", "crest_item_slot_bg_02_add", "crest_item_slot_bg_03_add", "crest_slot_bg_2_add"},
        slotType, kFirstCrest);
}

std::string_view GetQuestSlotDecoIconSprite(Number questType) {
    // Types other than these two show as a sub quest, so the name is never empty.
    switch (eQuestType(uint8_t(questType))) {
        case eQuestType::Main:
            return "icon_quest_type_main";
        case eQuestType::ClassChange:
            return "icon_quest_type_class";
        default:
            return "icon_quest_type_sub";
    }
}

}  // namespace ResourcesLoader
