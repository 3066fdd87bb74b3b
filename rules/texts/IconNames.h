/*
 * Lets windows ask for a sprite by a table id or a type code without knowing the tables or the
 * order of the codes. Nearly all results are views that own nothing, so a name that must outlast
 * the table data has to be copied.
 */
#pragma once
#include <string>
#include <string_view>

#include "gamedata/lookups/Lookup.h"
#include "protocol/enum.h"

// Which sprite stands for what: icon.SetSprite(ResourcesLoader::GetItemIconSprite(tid)). Empty when there is none, and
// an empty sprite shows nothing.
namespace ResourcesLoader {

using gamedata::Number;

// A "0" in the row counts as no sprite, as it does for the skills, marks and emoticons below.
std::string_view GetItemIconSprite(uint32_t itemTid);
std::string_view GetSkillIconSprite(uint32_t skillTid);
std::string_view GetSkillAbilityIconSprite(uint32_t abilityTid);  // of the buff
std::string_view GetGuildMarkSprite(uint32_t guildMarkTid);
int GetGuildMarkTint(uint32_t guildMarkTid);  // as an item grade: grounds differ by their colour; 0 for emblems
std::string_view GetNoneGuildMarkSprite();
std::string_view GetEmoticonSprite(uint32_t emoticonTid);

// The white icon comes from a column of its own; it isn't a tint of the other.
std::string_view GetClassIconName(uint32_t characterTid, bool isWhite = false);
std::string_view GetClassIconByClassType(Number classType, bool isWhite = false);

// Of creatures.
std::string_view GetPetOrPolymorphStarIcon(uint32_t starGrade);
std::string_view GetPolymorphTypeIcon(Number polymorphType);
// Kinds go from 0 to 4, those of pets only to 3.
std::string_view GetPolymorphKindIcon(Number kind);
std::string_view GetPetKindIcon(Number kind);
std::string_view GetPolymorphPPStarEvolutioinMaterialSprite(Number kind);
std::string_view GetPetPPStarEvolutioinMaterialSprite(Number kind);
// Needs a row for exactly this star grade; there is no falling back to a lower one.
std::string_view GetPolymorphThumbnailSprite(uint32_t tid, uint32_t starGrade);
std::string_view GetPolymorphSoulThumbnailSprite(uint32_t tid, uint32_t starGrade);
std::string_view GetPetThumbnailSprite(uint32_t tid, uint32_t starGrade);
std::string_view GetPetSoulThumbnailSprite(uint32_t tid, uint32_t starGrade);

// Of players.
std::string_view GetTendencyIcon(Number tendencyType);
std::string_view GetTendencyIconByCurTendencyPoint(int32_t points);
std::string_view GetPartyBackGroundImageByPartyType(Number partyType);
std::string_view GetGuildPositionSprite(Number position);
// Position 0 has a sprite here, but none in GetGuildPositionSprite.
std::string_view GetGuildAttackPositionSprite(Number position);

// Of equipment and its slots.
std::string GetItemKindSprite(Number itemKind);
std::string_view GetEquipSlotIcon(Number slotType);
// Never empty: a slot that is no crest gets the common equipment icon.
std::string_view GetEquipIconByType(Number slotType);
// For slots 17 to 19; the three below also know 20.
std::string_view GetCrestTypeIcon(Number slotType);
std::string_view GetCrestTypeFrame(Number slotType);
std::string_view GetCrestTypeLockIcon(Number slotType);
std::string_view GetCrestTypeAddIcon(Number slotType);

std::string_view GetQuestSlotDecoIconSprite(Number questType);

}  // namespace ResourcesLoader
