#pragma once
#include "libs/common/Collections.h"
#include "libs/table_storage/HalcyByteRegistry.h"
#include "libs/table_storage/HalcyFlatObject.h"

#define HALCY_LOCALES KO, EN, CH, JA, None
#define HALCY_TABLES                                                                                                 \
    Config, NameFilter, NickNameDice, Character, CharacterStatOrder, Level, LevelGetStat, StatInfo,                  \
        StatDistributionInfo, Tendency, RestoreEquip, RestoreEXP, Item_Info, Item_Normal, Common_StatOption,         \
        Item_Equip, Item_EquipEnchant, Item_EquipSet, Item_EquipSlot, Item_MagicEnchant, Item_MagicEnchantGroup,     \
        Item_AttributeEnchant, Item_AttributeInfo, Monster, RankingInfo, RankingReward, Locale, Resource,            \
        ResourcePath, Union, Drop_Extra, Drop_Group, Drop_GroupReward, Polymorph_Info, Polymorph_Mix,                \
        Polymorph_Collection, GetCardChange, Pet_Info, Pet_Mix, Pet_Collection, GlobalCoolTime, Equip_NormalAttack,  \
        Skill_Info, Skill_Enchant, Skill_AniFX, Skill_AddStatInfo, Skill_ActiveCondition, Skill_InvokeCondition,     \
        Skill_Range, Skill_Ability, Skill_AbilityOption, GetLocationInfo, MakeItem_Info, MakeItem_Material,          \
        MakeItem_FailedItem, Guild_Attendance, Guild_SkillInfo, Guild_Skill, Guild_PointBuff, Guild_MemberAuthority, \
        Guild_Mark, Guild_Lv, Guild_Donation, Mail, Skill_DespelPriority, LevelCorrection, Skill_EffectFX,           \
        WeightPenalty, StatTotalLink, Teleport_Point, Teleport_Info, Npc_Info, Shop_Info, Shop_ProductList,          \
        Gacha_Info, Gacha_Jackpot, Gacha_PointAccumulate, Gacha_Guarantee, Gacha_Bonus, Gacha_ResultGroup,           \
        Gacha_Result, PCCreationGiveInfo, ServerList, ChatFilter, BroadCast_Info, Spawn, Stage_Info, Stage_Area,     \
        Loading, Storage, WorldServerId

// The tables of one language. Their files are read, but what makes tables of them is code that a tool writes for each,
// and none is part of this program: the registry stays empty.
class HalcyRepository {
public:
    enum class Locale : int32_t { HALCY_LOCALES };
    enum class TableType : int32_t { HALCY_TABLES };

    void LoadTableFromPath(const std::string& loadRootPath);
    void LoadTableFromDesc(const HalcyByteRegistry& dataRegistry);
    const HalcyTable* GetTable(TableType tableType) const;
    const HalcyTable* GetTable(std::string_view tableName) const { return dicTableRegistry.Find(tableName); }
    void RemoveTables() { dicTableRegistry.Clear(); }

private:
    platform::OrderedMap<std::string, HalcyTable> dicTableRegistry;
};

// One repository for each language, from a folder here or from a server.
class HalcyTableStorage : public HalcyMonoSingleton<HalcyTableStorage> {
public:
    using Locale = HalcyRepository::Locale;
    using Callback_LoadTable_Progress = platform::Bound<void(float progress)>;  // of all, from 0 to 1
    using Callback_LoadTable_Finished = platform::Bound<void(HalcyRepository* repository, bool retError)>;

    // None when there is no such folder; then the former repository stays.
    HalcyRepository* LoadRepository(const std::string& loadRootPath, Locale locale);
    // Fetches only what changed since the last time. The former repository is gone at once.
    void LoadRevisionRepository(const std::string& remoteURL, Locale locale, bool writeToCache,
                                Callback_LoadTable_Progress callbackProgress,
                                Callback_LoadTable_Finished callbackFinished);
    HalcyRepository* GetRepository(Locale locale) { return repositories.Find(locale); }

private:
    platform::OrderedMap<Locale, HalcyRepository> repositories;
};
