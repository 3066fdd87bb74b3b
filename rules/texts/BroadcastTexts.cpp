/*
 * Turns a notice from the server into the line to show, or into nothing. BroadcastText picks the
 * table row, AddValues collects the values for the notice's kind in a Parts, and the locale text
 * is then formatted with them. Values fill the places by position, so the order in which they are
 * added must fit the texts: the first goes to {0}. A line is dropped when isTold is cleared, when
 * its text isn't found, or when formatting leaves its places as they were.
 */
#include "rules/texts/BroadcastTexts.h"

#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/BroadCast_InfoTable.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/message_social.h"
#include "rules/dungeons/FirstClears.h"
#include "rules/items/ItemTexts.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/RichNames.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eBroadCastConditionType;
using projectvosk_messages::NotiBroadCast;
using UILogic::StrRichItemName;
using Row = BroadCast_InfoTable;

namespace {

// The values for the places of the text, and the text itself where the kind chooses it.
struct Parts {
    // Only a view of a string in a table row, which has to stay in place until the text is looked
    // up.
    std::string_view key;
    std::vector<std::string> values;
    // Once false, nothing is told, whatever values were added before.
    bool isTold = true;

    void Add(std::string value) { values.push_back(std::move(value)); }
    // Tags in the name are taken out of effect first, so that it can't change the look of the
    // line; only the white colour set here applies.
    void AddName(std::string_view name) { Add("<color=white>" + StringHelper::WithoutTags(name) + "</color>"); }
    // "N0" groups the thousands: 1200 becomes "1,200".
    void AddCount(uint64_t count) { Add("<color=white>" + platform::ToText(count, "N0") + "</color>"); }
    void AddText(std::string_view textKey) { Add(std::string(GetLocaleByTid(textKey))); }
};

bool IsRare(uint32_t itemTid) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    return item && item->BoardCastType;
}

// Adds exactly one value in either case, so the later ones keep their places. The words for a
// nameless player are used only if the row asks for them, and bring a space of their own after the
// colour tag.
void AddPlayer(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    const std::string_view name = notice.NickName;
    if (name.empty() && row.AnonymousCheck == 1)
        parts.Add("<color=white>" + std::string(GetLocaleByTid("BroadcastSMG_000")) + "</color> ");
    else
        parts.AddName(name);
}

// Adds who, the monster, the item and the count, in that order. All checks come before the first
// value: the monster must be known, the item must be able to drop from it on this server, and the
// item must be marked for telling. The monster may be dereferenced below only because of the early
// return.
void AddDrop(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    const MonsterTable* monster = GetMonsterByTid(notice.Drop_MonsterTid);
    parts.isTold =
        monster && CheckDropItemServer(notice.Drop_MonsterTid, notice.Drop_ItemTid) && IsRare(notice.Drop_ItemTid);
    if (!parts.isTold) return;
    // A raid's find is credited to the guild instead of a player.
    if (notice.Type == eBroadCastConditionType::BroadCastType_RaidDrop)
        parts.AddName(notice.Drop_GuildName);
    else
        AddPlayer(parts, notice, row);
    parts.AddText(monster->Name);
    parts.Add(StrRichItemName(notice.Drop_ItemTid));
    parts.AddCount(notice.Drop_ItemCount);
}

// The same order of values as for a monster's drop, with the stage in the monster's place.
void AddDungeonDrop(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    const Stage_InfoTable* stage = GetStageInfoByTid(notice.RaidDrop_DungeonTid);
    parts.isTold = stage && IsRare(notice.RaidDrop_ItemTid);
    if (!parts.isTold) return;
    AddPlayer(parts, notice, row);
    parts.AddText(stage->Name);
    parts.Add(StrRichItemName(notice.RaidDrop_ItemTid));
    parts.AddCount(notice.RaidDrop_ItemCount);
}

// The boss must have the grade in the row's first condition value, and a marked spawn in the
// notice's area whose group is the second one. If none fits, no value is added here, and
// BroadcastText drops a text whose places formatting left untouched.
void AddBoss(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    const MonsterTable* boss = GetMonsterByTid(notice.Boss_Tid);
    const Stage_AreaTable* area = GetStageAreaInfo(notice.Boss_Area);
    if (!boss || !area || eMonsterGrade(row.BroadCastConditionValue1.Get(0)) != boss->MonsterGrade) return;
    for (const SpawnTable* spawn : GetSpawnsByMonsterTid(notice.Boss_Tid)) {
        if (!spawn->BoardCastType || spawn->SpawnGroup != row.BroadCastConditionValue2.Get(0) ||
            spawn->StageAreaID != notice.Boss_Area)
            continue;
        // A server's number may already stand first; it has to go so that the boss takes {0} and
        // the area {1}.
        parts.values.clear();
        parts.Add(UILogic::MonsterName(*boss));
        parts.AddText(area->AreaName);
        return;
    }
}

// Adds the name of the contents, then the minutes if there are words for them, then the time.
// Contents that the row doesn't list aren't told.
void AddOpening(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    const auto* contents = GetContentsMenuOpenInfoByTid(notice.ContentOpen_Tid);
    const auto& known = row.BroadCastConditionValue1;
    const auto place = std::ranges::find(known, uint32_t(notice.ContentOpen_Tid));
    parts.isTold = contents && place != known.end();
    if (!parts.isTold) return;
    parts.values.clear();
    parts.AddText(contents->ContentsLocale);
    // Other words while it is still to come, and before it ends.
    const int32_t seconds = notice.ContentOpen_OperationgAlarmTime;
    // The two condition lists run in parallel: with "8;9" and "0;900", contents 9 are second, so
    // their words are in config row 900.
    const ConfigTable* words = GetConfigByTid(row.BroadCastConditionValue2.Get(size_t(place - known.begin())));
    // Word 0 is for negative seconds and word 2 for positive ones; at 0 the row's own text stays.
    // The size is checked before the word is read, since a config row may hold fewer.
    const size_t wording = seconds < 0 ? 0 : 2;
    if (words && seconds && words->ConfigValue_3.size() > wording) {
        parts.key = words->ConfigValue_3[wording];
        // Whole minutes without the sign: -600 gives 10, and 90 gives 1.
        parts.Add(std::to_string(std::abs(seconds) / 60));
    }
    // An empty value is added instead of none, so that the place for the time is still filled:
    // "{0} is open{1}" becomes "Arena is open".
    parts.Add(contents->TimeLocale == "0" ? std::string() : std::string(notice.ContentOpen_OperationgTime));
}

// Goes from the dungeon's step to its stage and tells that stage's floor as the only value. If
// either is unknown there is no value at all.
void AddFirstClear(Parts& parts, const NotiBroadCast& notice) {
    parts.values.clear();
    const auto* step = GetStageDungeonSubInfoByTid(notice.stage_subdungeon_tid);
    if (const auto* stage = step ? GetStageInfoByTid(step->DungeonStage) : nullptr)
        parts.Add(std::to_string(stage->StageFloorStep));
}

void AddValues(Parts& parts, const NotiBroadCast& notice, const Row& row) {
    // Most kinds tell who it was, what, and how many or how far.
    const auto tell = [&](std::initializer_list<std::string> what) {
        AddPlayer(parts, notice, row);
        for (const std::string& part : what) parts.Add(part);
    };
    using enum eBroadCastConditionType;
    switch (notice.Type) {
        // This kind is told only if the row's first condition value isn't 0; then it reads like
        // any other drop.
        case BroadCastType_DropItemCount:
            parts.isTold = row.BroadCastConditionValue1.Get(0) != 0;
            if (parts.isTold) AddDrop(parts, notice, row);
            return;
        case BroadCastType_Drop:
        case BroadCastType_RaidDrop:
            return AddDrop(parts, notice, row);
        case BroadCastType_DungeonClear:
            return AddDungeonDrop(parts, notice, row);
        case BroadCastType_Make:
            tell({StrRichItemName(notice.Make_ItemTid, notice.Make_ItemEnchant)});
            return parts.AddCount(notice.Make_ItemCount);
        case BroadCastType_ItemUse:
            tell({StrRichItemName(notice.ItemUse_Use_ItemTid),
                  StrRichItemName(notice.ItemUse_Get_ItemTid, notice.ItemUse_ItemEnchant)});
            return parts.AddCount(notice.ItemUse_ItemCount);
        case BroadCastType_ItemUseLimit:
            tell({StrRichItemName(notice.ItemUseLimit_Use_ItemTid),
                  StrRichItemName(notice.ItemUseLimit_Get_ItemTid, notice.ItemUseLimit_ItemEnchant)});
            return parts.AddCount(notice.ItemUseLimit_ItemCount);
        case BroadCastType_Polymarph:
            return tell({StrRichItemName(notice.Polymarph_Tid)});
        case BroadCastType_PolymarphEvolution:
            return tell({StrRichItemName(notice.PolymarphEvolution_Tid),
                         std::to_string(uint32_t(notice.PolymarphEvolution_StarGrade))});
        case BroadCastType_Pet:
            return tell({StrRichItemName(notice.Pet_Tid)});
        case BroadCastType_PetEvolution:
            return tell(
                {StrRichItemName(notice.PetEvolution_Tid), std::to_string(uint32_t(notice.PetEvolution_StartGrade))});
        case BroadCastType_EnchantEquip:
            return tell({StrRichItemName(notice.EnchantEquip_ItemTid, notice.EnchantEquip_Enchant)});
        // Names the slot rather than an item, and the enchantment comes before it.
        case BroadCastType_EnchantAccessory: {
            const auto slot = projectvosk_enum::eEquipSlotType(uint32_t(notice.EnchantAccessory_Enchant_Slot_Type));
            return tell({std::to_string(uint32_t(notice.EnchantAccessory_Enchant)),
                         std::string(ItemHelper::GetAccessoryLocaleNameByType(slot))});
        }
        case BroadCastType_EnchantSkill:
            return tell({UILogic::StrRichSkillName(notice.EnchantSkill_SkillId, notice.EnchantSkill_Enchant)});
        case BroadCastType_Boss:
            return AddBoss(parts, notice, row);
        case BroadCastType_ContentOpen:
            return AddOpening(parts, notice, row);
        case BroadCastType_ServerFirstStageClear:
            return AddFirstClear(parts, notice);
    }
    // The kinds above all return, so only one without a case gets here, and it isn't told.
    parts.isTold = false;
}

bool AppliesHere(uint32_t serverApplyGroup) { return IsOfferedHere(serverApplyGroup, NoServers::Nowhere); }

}  // namespace

std::optional<Broadcast> BroadcastText(const NotiBroadCast& notice) {
    const auto rows = GetBroadCastListByCondiType(notice.Type);
    if (rows.empty()) return {};
    // The notice may name its row; if that isn't among those of its kind, the first one serves.
    // There is one, as an empty list has returned already.
    const auto named = std::ranges::find(rows, uint32_t(notice.BroadCastTid), &Row::TID);
    const Row& row = named == rows.end() ? *rows.First() : **named;

    constexpr uint32_t kOtherServersToo = 2;
    Parts parts{.key = row.Text};
    // The other wording needs a row that reaches other servers and a server number that is given,
    // not negative and not the player's own.
    if (row.BroadCastRangeType == kOtherServersToo && notice.ServerId.Specified() && notice.ServerId >= 0 &&
        notice.ServerId != ports::LastLoginServerID()) {
        parts.key = row.GroupText;
        // Comes first and moves the others up by one: the player, {0} in Text, is {1} in
        // GroupText.
        parts.Add(std::to_string(int32_t(notice.ServerId)));
    }
    // Has to run before the text is looked up, since an opening may put another key in place of
    // the row's.
    AddValues(parts, notice, row);
    const std::string_view text = GetStrLocaleByTid(parts.key);
    if (!parts.isTold || text.find("(Error)Not Found Locale") != std::string_view::npos) return {};

    const std::vector<platform::FormatValue> values(parts.values.begin(), parts.values.end());
    Broadcast told{.text = platform::FormatList(text, values.data(), int(values.size())),
                   .seconds = float(row.BroadCastTime)};
    // A text without places also comes back unchanged and is told all the same, hence the look for
    // '{'.
    if (told.text == text && text.find('{') != std::string_view::npos) return {};  // it asks for more than there is
    if (notice.Type == eBroadCastConditionType::BroadCastType_ServerFirstStageClear) {
        told.firstClearOf = notice.stage_subdungeon_tid;
        told.clearedBy = notice.character_infos;
        told.changesFirstClears = std::ranges::any_of(row.BroadCastConditionValue1, UIBossHelper::IsFirstClearContents);
    }
    return told;
}

// Follows the monster's drop groups to their rewards, then its extra drops. The item alone isn't
// enough: the group or extra row that holds it must apply to this server, and the search goes on
// past those that don't. A monster without drop groups ends it at once, before the extra drops.
bool CheckDropItemServer(uint32_t monsterTid, uint32_t itemTid) {
    const MonsterTable* monster = GetMonsterByTid(monsterTid);
    if (!monster) return false;
    const auto groups = GetDropGroupByDropGroupID(monster->ItemDropID);
    if (groups.empty()) return false;
    for (const Drop_GroupTable* group : groups)
        for (const Drop_GroupRewardTable* reward : GetDropGroupRewardByResultGroupID(group->ResultGroupID))
            if (reward->DropRewardID == itemTid && AppliesHere(group->ServerApplyGroup)) return true;
    if (!monster->BossExtraDropGroup) return false;
    return std::ranges::any_of(GetDropExtrasByGroup(monster->BossExtraDropGroup), [&](const auto* extra) {
        return extra->ExtraRewardID == itemTid && AppliesHere(extra->ServerApplyGroup);
    });
}
