/*
 * Takes the answer to a character's login over into the model, and keeps the list of hooks that
 * run before or after it. SetCharacterInitDataSet starts with the character, its guild and its
 * quests; SetCharacterMaintainDataSet brings the rest, with the presets, the cool-downs and the
 * inventory in helpers of their own. Most lists go record by record into the same functions that
 * take single changes later. Steps that work on what is already held, such as the sorting, stand
 * after those that fill it.
 */
#include "client/model/Login.h"

#include "client/model/character/Ability.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/character/Skills.h"
#include "client/model/collections/Collections.h"
#include "client/model/collections/SummonBook.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/contents/MemoryPositions.h"
#include "client/model/contents/Quests.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/creatures/Souls.h"
#include "client/model/guild/Guild.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/model/items/MakingLimits.h"
#include "client/model/presets/Presets.h"
#include "client/model/presets/QuickSlots.h"
#include "client/model/pvp/PvpRecords.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/NpcShopSettings.h"
#include "client/model/shop/Passes.h"
#include "client/model/social/Friends.h"
#include "client/model/social/Mail.h"
#include "client/model/storage/Storage.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "protocol/message_character.h"
#include "startup/core/CoolTimePorts.h"
#include "startup/core/GameCoreManager.h"

using projectvosk_messages::ResCharacterLogin;

// Null before any constructor runs, so hooks in other source files can link themselves in whatever
// order the static objects are made.
static LoginHook* hooks = nullptr;
// A new hook goes to the front, so hooks run in the reverse order of their construction. None is
// ever taken out, so a hook has to live as long as the program.
LoginHook::LoginHook(When when, Run run) : when(when), run(run), next(hooks) { hooks = this; }
void LoginHook::RunAll(When when, const ResCharacterLogin& answer) {
    for (LoginHook* hook = hooks; hook; hook = hook->next) {
        if (hook->when != when) continue;
        try {
            hook->run(answer);
        } catch (...) {
            detail::LogFailedListener("LoginHook");
        }
    }
}

namespace {

// For functions that need nothing but the record. Default arguments are lost when a function is
// passed as a value, so calls with a second argument are written as loops or lambdas.
template <class List, class Take>
void ForEach(const List& list, Take take) {
    for (const auto& one : list) take(one);
}

void TakePresets(const razevazurov_urediv::PresetInfos& presets) {
    using enum NetData::eSoulSlotType;
    NetData::m_PresetIndex = presets.CurrentIndex;
    NetData::m_CrestPresetIndex = presets.CrestCurrentIndex;
    NetData::SetEquipPresets(presets.Equips);
    ForEach(presets.Polymorphs, NetData::AddPolymorphPreset);
    ForEach(presets.Pets, NetData::AddPetPreset);
    NetData::SetPresetNameInfos(presets.PresetNames);
    // Both kinds of souls go through the same steps: first which preset is active, then the
    // presets themselves.
    for (auto [type, souls] : {std::pair(SoulSlotType_Polymorph, presets.PolymorphSoulPresets),
                               std::pair(SoulSlotType_Pet, presets.PetSoulPresets)}) {
        // A kind that the answer leaves out keeps what the model has.
        if (!souls) continue;
        NetData::SetSoulPresetIdx(type, souls->active_preset_index);
        for (const auto& soul : souls->soul_preset_infos) NetData::AddSoulPreset(type, soul);
    }
}

// Two passes, and their order matters: the second asks the manager for cool-downs that the first
// has just added.
void TakeCoolTimes(const ResCharacterLogin& answer) {
    auto* manager = GameCoreManager::instance();
    // A duration counts from now and goes before the end that was sent: with DurationMs 5000 the
    // cool-down ends five seconds after the present server time, whatever ExpireDT says. Only with
    // a duration of 0 is ExpireDT used.
    for (const auto& coolTime : answer.CoolTimeInfos)
        manager->AddCoolTime(coolTime->Id, ServerTime::ToDatatime(coolTime->RegDT),
                             coolTime->DurationMs
                                 ? ServerTime::Now() + platform::TimeSpan::FromMilliseconds(coolTime->DurationMs)
                                 : ServerTime::ToDatatime(coolTime->ExpireDT));
    // A skill's timer runs from its last use, as far as that is known.
    for (const auto& [skill, pause] : ports::SkillTimers()) {
        const Skill_InfoTable* row = GameCoreGroupLowData::GetSkillInfoSkillID(skill);
        if (!row) continue;
        const auto running = manager->GetCoolTimeData(row->CoolTimeGroup);
        // Group 0 stands for no group, and a result with another tid means that the group isn't
        // cooling down. If group 51 has been running since 12:00, the skill's timer starts at
        // 12:00 too; otherwise it starts now.
        const bool isKnown = row->CoolTimeGroup && running.tid == row->CoolTimeGroup;
        manager->AddSkillTimerCoolTime(skill, isKnown ? running.StartDT : ServerTime::Now());
    }
}

}  // namespace

// The old quests and what hangs on them are cleared before the new ones are added, and the quest
// NPCs are cached last, when the list is complete.
void NetData::SetCharacterInitDataSet(const ResCharacterLogin& answer) {
    SetCharInfo(answer.CharInfo);
    SetGuildTotalInfo(answer.GuildTotalInfo);
    Tell(ports::ClearQuestEffect);
    ClearQuestNormalInfos();
    Tell(ports::ClearQuestRecords);
    m_PrevStageTid = 0;
    ForEach(answer.listQuestNormalInfo, AddQuestNormalInfoData);
    Tell(ports::CacheQuestNpcs);
}

// Expects SetCharacterInitDataSet to have run before. Each block is a part of the model; when
// adding a step, look for what it reads, since only what stands above it has been filled by then.
void NetData::SetCharacterMaintainDataSet(const ResCharacterLogin& answer) {
    ForEach(answer.QuickSlotInfos, AddQuickSlotData);
    SetCharSlotInfo(answer.CharSlotInfo);
    ForEach(answer.listSkillInfo, AddSkillInfo);
    SetCharInfo(answer.CharInfo);
    GetPvpData().SetPvPDataSet(answer.Pvpinfo, answer.PvpListInfos);
    ForEach(answer.listMakingItemLimitInfo, AddMakeItemLimitInfo);

    SetFriendCountInfo(answer.FriendCountInfoDataMsg);
    ForEach(answer.listFriendDataMsg, AddFriendDataList);
    ForEach(answer.listFriendReadyDataMsg, AddFriendReadyList);
    ForEach(answer.listAlertUserInfo, AddAlertList);

    ForEach(answer.listStorageInfo, AddlistStorageInfos);
    ForEach(answer.listShopBuyInfo, ShopBuyInfoDataAdd);
    for (const auto& bought : answer.listShopBuylimitInfo) ShopBuylimitInfoDataAdd(bought, false);
    // Sorted once, after all limits are in.
    ShopBuylimitInfoDataSort();

    ForEach(answer.listAccountMailInfo, AddAccountMailInfo);
    ForEach(answer.listUnitMailInfo, AddCharacterMailInfo);
    ForEach(answer.listNoteInfo, AddNoteInfo);
    SetnoteLimitInfo(answer.NoteLimitInfo);

    strClientDataOption = *answer.strClientDataOption;
    SetNpcShopItemAutoSetting(*answer.strClientDataNPCShop);
    strClientDataSellShop = *answer.strClientDataSellShop;
    strClientDataStorage = *answer.strClientDataStorage;

    ForEach(answer.listMemoryPositionInfo, AddMemoryPositionInfo);
    // Without presets in the answer none of them is touched, the current index included.
    if (answer.Preset) TakePresets(*answer.Preset);
    ForEach(answer.listAccountAttendanceInfo, AddAccountAttendanceInfo);
    ForEach(answer.listServerPassInfo, ServerPassInfoDataAdd);
    ForEach(answer.listServerPassRewardId, AddServerPassRewardId);
    TakeCoolTimes(answer);

    ForEach(answer.listItemCollectionInfo, AddItemCollectionInfo);
    ForEach(answer.listSummonBookInfo, AddSummonBookInfo);
    ForEach(answer.listPolymorphCollectionTid, AddPolymorphCollection);
    ForEach(answer.listPetCollectionTid, AddPetCollection);
    ForEach(answer.listAccessoryInfo, AddAccessoryInfoData);
    ForEach(answer.listAccessorySlotInfo, AddAccessorySlotInfoData);
    ForEach(answer.listCrestInfo, AddCrestInfoData);
    ForEach(answer.listSoulSlotInfo, [](const auto& slot) { AddSoulSlotInfo(slot); });

    ForEach(answer.listDungeonLimitRewardInfo, AddDungeonLimitRewardInfo);
    ForEach(answer.listTowerProofInfo, AddTowerProofInfo);
    m_CurrentSkillTraitPresetIdx = answer.currentSkillTraitIndex;
    // Traits are nested: each preset has a map from trait to points, and each pair becomes one
    // call with the preset's index.
    for (const auto& preset : answer.listSkillTraitInfo)
        for (const auto& trait : preset->TraitMap) AddSkillTraitData(preset->PresetIndex, trait->key, trait->value);
    if (answer.CharInfo) m_TotalExtraSkillTraitPoint = answer.CharInfo->TotalExtraSkillTraitPoint;
    // The defaults stand in only for an empty list; a single time from the server is enough to
    // leave them out.
    if (answer.listDungeonTimeInfo.empty()) SetDefaultDungeonTimes();
    ForEach(answer.listDungeonTimeInfo, AddDungeonTimeInfo);
    AddTowerInfinityInfo(answer.TowerInfinityInfo);
    SetWeeklyCityExpInfo(answer.WeeklyCityExpInfo);
    SetPrevWeeklyCityExpInfo(answer.PreWeeklyCityExpInfo);
    ForEach(answer.listGameOptionInfo, AddGameOptionInfo);

    // The two sort sets below take no arguments and work on what is held, so the items have to be
    // in before them, as the storage is from further up.
    InitInven(answer);
    InventorySortDataSet::InitInvenSortDataSet();
    StorageSortDataSet::InitStorageSortDataSet();
    SetEquipAutoPotion();
    GetRestorationData().SetRestoreExp(answer.RestoreExpCountinfo);
    GetRestorationData().SetRestoreExpListInfo(answer.listRestoreExpInfo);
    GetRestorationData().SetRestoreEquipItemListInfo(answer.listRestoreEquipInfo);
    LoadPlayerAbilityInfo();
    ClearPassiveBuffInfo();
}

// Fills the owned things only. The second argument is false here, while a single later change
// passes true, as the cases in LoginTest do that expect an event for the record.
void NetData::InitInven(const ResCharacterLogin& answer) {
    for (const auto& item : answer.EquipmentInfos) AddEquipmentInfo(item, false);
    ForEach(answer.StackableItemInfos, AddStackItemInfo);
    ForEach(answer.UniqueItemInfos, AddUniqueItemInfo);
    for (const auto& polymorph : answer.listPolymorphInfo) AddPolymorphInfo(polymorph, false);
    for (const auto& pet : answer.listPetInfo) AddPetInfo(pet, false);
    ForEach(answer.listAccessoryInfo, AddAccessoryInfoData);
    ForEach(answer.listRuneInfo, AddRuneInfoData);
    // Set once for all the items added above.
    isWeightUpdate = true;
}
