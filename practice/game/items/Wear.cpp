// Putting on, taking off, locking.
#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Character_EquipItemSlotTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemPosition;
using projectvosk_enum::eLockType;
using enum eQuestObjectiveType;
using razevazurov_urediv::PresetInfo;
using razevazurov_urediv::PresetInfos;

namespace {

PresetInfos& PresetsOf(Player& player) { return player.State().Preset.Ensure(); }

// Whatever can be worn, if it lies in the bag.
uint32_t TidInBag(const ResCharacterLogin& state, uint64_t gsn) {
    uint32_t tid = 0;
    const auto look = [&](const auto& records) {
        for (const auto& record : records)
            if (record->Gsn == gsn && eItemPosition(record->ItemPosition) == eItemPosition::ItemPosition_Inventory)
                tid = record->Tid;
    };
    look(state.EquipmentInfos);
    look(state.listAccessoryInfo);
    look(state.listCrestInfo);
    look(state.listRuneInfo);
    Require(tid, eServerErrorCode::ItemNotFoundInInven);
    return tid;
}

bool IsCrestSlot(eEquipSlotType type) { return ItemHelper::IsCrestSlot(type); }

// Crests have as many slots of a type as the character has opened, runes one for each kind, all else a single one.
bool HasSlot(ResCharacterLogin& state, uint32_t tid, eEquipSlotType type, uint32_t index) {
    if (const uint32_t* open = CrestSlotsOf(state, type)) return index < *open;
    if (type != eEquipSlotType::EquipSlotType_Rune) return index == 0;
    const Rune_InfoTable* rune = GameCoreGroupLowData::GetRuneInfoByTid(tid);
    return rune && index + 1 == rune->RuneSlotType;
}

On<ReqEquip> equip{[](Player& player, auto& request, auto& answer) {
    const uint32_t tid = TidInBag(player.State(), request.Gsn);
    const eEquipSlotType slot = request.SlotType;
    const bool isSubCrest =
        slot == eEquipSlotType::EquipSlotType_CrestSub && IsCrestSlot(ItemHelper::GetEquipSlotType(tid));
    Require(slot != eEquipSlotType::EquipSlotType_None && (isSubCrest || ItemHelper::GetEquipSlotType(tid) == slot),
            eServerErrorCode::Equip_WrongPostion);
    Require(HasSlot(player.State(), tid, slot, request.SlotIndex), eServerErrorCode::Equip_WrongPostion);
    CheckWearer(*player.character, *GameCoreGroupLowData::GetItemInfoByTid(tid));
    const auto* row = GameCoreGroupLowData::GetCharacterEquipItemSlotData(slot);
    Require(!row || LevelOf(*player.character) >= row->OpenCoditionValue, eServerErrorCode::LevelNotAllowed);

    PresetInfos& presets = PresetsOf(player);
    const uint32_t index = IsCrestSlot(slot) ? presets.CrestCurrentIndex : presets.CurrentIndex;
    const auto isThere = [&](const auto& worn) {
        return worn->PresetIndex == index && worn->SlotType == slot && worn->SlotIndex == request.SlotIndex;
    };
    const auto isElsewhere = [&](const auto& worn) {
        return worn->Gsn == request.Gsn && worn->PresetIndex == index && !isThere(worn);
    };
    Require(std::ranges::none_of(presets.Equips, isElsewhere), eServerErrorCode::ItemEquiped);
    const auto before = std::ranges::find_if(presets.Equips, isThere);
    if (before != presets.Equips.end()) {
        if ((*before)->Gsn) answer.PrevEquipedGsn = (*before)->Gsn;
        presets.Equips.erase(before);
    }
    PresetInfo& worn = protocol::Add(presets.Equips);
    worn.Gsn = request.Gsn;
    worn.PresetIndex = index;
    worn.SlotType = slot;
    worn.SlotIndex = request.SlotIndex;
    answer.AddPresetInfo = presets.Equips.back();
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    if (slot == eEquipSlotType::EquipSlotType_Weapon) RefreshLook(player);
    CountForQuests(player, IsCrestSlot(slot) ? QuestObjectiveType_EquipCrest : QuestObjectiveType_Equip, tid);
}};

On<ReqUnEquip> unEquip{[](Player& player, auto& request, auto& answer) {
    PresetInfos& presets = PresetsOf(player);
    const eEquipSlotType slot = request.SlotType;
    const uint32_t index = IsCrestSlot(slot) ? presets.CrestCurrentIndex : presets.CurrentIndex;
    const auto worn = std::ranges::find_if(presets.Equips, [&](const auto& entry) {
        return entry->PresetIndex == index && entry->SlotType == slot && entry->Gsn == request.Gsn;
    });
    Require(worn != presets.Equips.end(), eServerErrorCode::NotEquipped);
    answer.RemovePreset = *worn;
    presets.Equips.erase(worn);
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    if (slot == eEquipSlotType::EquipSlotType_Weapon) RefreshLook(player);
}};

On<ReqLock> lock{[](Player& player, auto& request, auto& answer) {
    ResCharacterLogin& state = player.State();
    const auto set = [&](auto& records) { Owned(records, request.Value).IsLock = request.IsLock; };
    switch (request.Type) {
        case eLockType::eLockType_Equip:
            set(state.EquipmentInfos);
            break;
        case eLockType::eLockType_Rune:
            set(state.listRuneInfo);
            break;
        case eLockType::eLockType_Accessory:
            set(state.listAccessoryInfo);
            break;
        case eLockType::eLockType_Crest:
            set(state.listCrestInfo);
            break;
        case eLockType::eLockType_Polymorph:
            set(state.listPolymorphInfo);
            break;
        case eLockType::eLockType_Pet:
            set(state.listPetInfo);
            break;
        case eLockType::eLockType_Stack: {
            const auto stack = std::ranges::find_if(state.StackableItemInfos,
                                                    [&](const auto& each) { return each->Tid == request.Value; });
            Require(stack != state.StackableItemInfos.end(), eServerErrorCode::ItemNotFoundInInven);
            (*stack)->IsLock = request.IsLock;
        }
    }
    player.Remember();
    answer.IsLock = request.IsLock;
    answer.Type = request.Type;
    answer.Value = request.Value;
}};

}  // namespace

void practice::CheckWearer(const Character& character, const Item_InfoTable& item) {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid);
    Require(row && row->ClassType & item.UseClass, eServerErrorCode::ClassNotAllowed);
    const uint32_t level = LevelOf(character), most = item.UseLevel.Get(1);
    Require(level >= item.UseLevel.Get(0) && (!most || level <= most), eServerErrorCode::LevelNotAllowed);
}
