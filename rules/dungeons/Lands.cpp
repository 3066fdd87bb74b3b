/*
 * Builds the monsters of a land for display, from a list of monster ids. Each id that has a row
 * becomes a record of localized texts and possible drops. The row's numeric codes pass through
 * KeyOf, which picks a text key, and then through Text, which looks it up.
 */
#include "rules/dungeons/Lands.h"

#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "rules/texts/RichNames.h"

using namespace GameCoreGroupLowData;

namespace {

// The keys of a row's values, counted from 1.
template <size_t count>
const char* KeyOf(const char* const (&keys)[count], uint32_t value, const char* otherwise) {
    // With value 2 this reads keys[1]. A value of 0, one above count or a nullptr entry gives the
    // fallback, so a code that the arrays don't know never reads outside them.
    return value >= 1 && value <= count && keys[value - 1] ? keys[value - 1] : otherwise;
}
// Grades 1 and 3 are gaps on purpose of the fallback, CommonUI_1063, which Describe passes in.
const char* const kGrades[] = {nullptr, "CommonUI_1061", nullptr, "CommonUI_1062"};
const char* const kKinds[] = {"CommonUI_1064", "CommonUI_1065", "CommonUI_1066", "CommonUI_1067", "CommonUI_1068"};
const char* const kAttacks[] = {nullptr, "CommonUI_1069", "CommonUI_1070"};
const char* const kElements[] = {"CommonUI_1072", "CommonUI_1073", "CommonUI_1074",   "CommonUI_1075",
                                 "CommonUI_1076", "CommonUI_1077", "Attribute_Name_7"};
constexpr char kUnknown[] = "CommonUI_0584";

std::string Text(const char* key) { return std::string(GetLocaleByTid(key)); }

void AddDrops(uint32_t group, std::vector<LandMonsterDropItemInfo>& drops) {
    for (const auto* reward : GetRewardsOfDropGroup(group))
        drops.push_back({reward->DropRewardID, reward->PowerSelectGroup});
}

LandMonsterInfo Describe(const MonsterTable& row) {
    LandMonsterInfo monster{.monsterTid = row.TID,
                            .isBoss = row.MonsterGrade == eMonsterGrade::Boss,
                            .monsterName = UILogic::MonsterName(row),
                            .monsterGrade = Text(KeyOf(kGrades, uint32_t(row.MonsterGrade), "CommonUI_1063")),
                            .monsterType = Text(KeyOf(kKinds, row.UnitKind, kUnknown)),
                            .monsterBattleType = Text(KeyOf(kAttacks, row.AttackType, "CommonUI_1071")),
                            .monsterRecog = Text(row.CognitionType == 1 ? "CommonUI_1078" : "CommonUI_1079"),
                            .monsterArea = row.WorldMapArea};
    // The slash is added only once there is text, so two weaknesses read "A/B" and none leave the
    // text empty.
    for (const uint32_t element : row.WeakAttributeType)
        monster.monsterWeakness +=
            (monster.monsterWeakness.empty() ? "" : "/") + Text(KeyOf(kElements, element, kUnknown));

    auto& drops = monster.listDropItemInfo;
    AddDrops(row.ItemDropID, drops);
    // A boss may have one more drop, whose row has the same id as its drop group.
    if (const Drop_ExtraTable* extra = monster.isBoss ? GetDropExtraByTid(row.ItemDropID) : nullptr)
        drops.push_back({extra->ExtraRewardID, extra->PowerSelectGroup});
    // An event group of 0 means none and is skipped.
    for (const uint32_t group : {row.EventItemDropGroup1, row.EventItemDropGroup2})
        if (group) AddDrops(group, drops);
    return monster;
}

}  // namespace

NormalLandSlotInfo UILogic::SetNormalLandSlotInfo(const gamedata::List<uint32_t>& appearList, bool isDungeon) {
    // The amount is taken before the lookup: of three ids with one unknown, amount is 3 while the
    // list holds 2.
    NormalLandSlotInfo land{.isDungeon = isDungeon, .amount = int32_t(appearList.size())};
    for (const uint32_t tid : appearList)
        if (const MonsterTable* row = GetMonsterByTid(tid)) land.listMonsterInfo.push_back(Describe(*row));
    return land;
}
