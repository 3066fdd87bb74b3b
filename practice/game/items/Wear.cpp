// Putting on, taking off, locking.
#include <algorithm>
#include <optional>
#include <set>

#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Character_EquipItemSlotTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/message_item.h"
#include "rules/items/ItemUse.h"

using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemPosition;
using projectvosk_enum::eLockType;
using enum eQuestObjectiveType;
using razevazurov_urediv::PresetInfo;
using razevazurov_urediv::PresetInfos;

namespace {

// Ensure is for callers that write to the presets. Code that only reads them tests Preset first
// and leaves a missing one missing.
PresetInfos& PresetsOf(Player& player) { return player.State().Preset.Ensure(); }

// Whatever can be worn, if it lies in the bag.
uint32_t TidInBag(const ResCharacterLogin& state, uint64_t gsn) {
    // 0 means not found. A thing with the right gsn but in any position other than the inventory
    // is passed over, so it is refused just like one that does not exist.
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

// The kind of form that goes with a preset; 0 for none.
uint32_t FormTypeOf(const Character& character, uint32_t preset) {
    // Goes from the preset to the gsn worn in it, from there to the owned form, and from its tid
    // to the table row. If any link is missing the answer is 0, which WhyUnfit treats as having no
    // form.
    if (!character.state.Preset) return 0;
    for (const auto& worn : character.state.Preset->Polymorphs)
        if (worn->PresetIndex == preset)
            for (const auto& form : character.state.listPolymorphInfo)
                if (form->Gsn == worn->Gsn)
                    if (const auto* row = GameCoreGroupLowData::GetPolymorphInfoByTid(form->Tid))
                        return row->PolymorphType;
    return 0;
}

// Whether that class, or the form that goes with the preset, can use it at all: what forbids it, if anything.
std::optional<eServerErrorCode> WhyUnfit(const Character& character, const Item_InfoTable& item, uint32_t preset) {
    const uint32_t form = FormTypeOf(character, preset);
    // For a weapon the form alone decides, and the class is not asked at all. Other items, and
    // weapons in a preset without a form, fall through to the class test.
    if (form && item.ItemType == projectvosk_enum::eItemType::ItemType_Weapon) {
        if (!ItemHelper::CanWield(item, form)) return eServerErrorCode::PolymorphNotAllowed;
        return {};
    }
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid);
    // Both are bit masks, and one shared bit is enough. ClassType 4 fits a UseClass of 6 (4 + 2)
    // but not one of 3 (2 + 1).
    if (!row || !(row->ClassType & item.UseClass)) return eServerErrorCode::ItemCannotUse;
    return {};
}

// By its own time, or with all of its kind.
bool IsExpired(const EquipmentInfo& item) {
    // An end of kNoDate means the piece has no time of its own. One that ends exactly now is
    // already expired, while the date for its kind must have passed.
    const int64_t now = Accounts::Now(), end = item.ExpireDT;
    return (end > kNoDate && end <= now) ||
           platform::DateTime::FromUnixMilliseconds(now) > ItemHelper::GetDeleteDate(item.Tid);
}

bool IsCrestSlot(eEquipSlotType type) { return ItemHelper::IsCrestSlot(type); }

// Crests have as many slots of a type as the character has opened, runes one for each kind, all else a single one.
bool HasSlot(ResCharacterLogin& state, uint32_t tid, eEquipSlotType type, uint32_t index) {
    // A null answer means the type is not counted in opened slots. Otherwise 3 open slots allow
    // the indices 0, 1 and 2.
    if (const uint32_t* open = CrestSlotsOf(state, type)) return index < *open;
    if (type != eEquipSlotType::EquipSlotType_Rune) return index == 0;
    const Rune_InfoTable* rune = GameCoreGroupLowData::GetRuneInfoByTid(tid);
    // RuneSlotType counts from 1 and the index from 0, so a rune with RuneSlotType 4 fits index 3
    // and no other.
    return rune && index + 1 == rune->RuneSlotType;
}

On<ReqEquip> equip{[](Player& player, auto& request, auto& answer) {
    const uint32_t tid = TidInBag(player.State(), request.Gsn);
    const eEquipSlotType slot = request.SlotType;
    // The sub slot takes anything whose own type is a crest slot, although the two types differ.
    // Every other slot must match the item's type exactly.
    const bool isSubCrest =
        slot == eEquipSlotType::EquipSlotType_CrestSub && IsCrestSlot(ItemHelper::GetEquipSlotType(tid));
    Require(slot != eEquipSlotType::EquipSlotType_None && (isSubCrest || ItemHelper::GetEquipSlotType(tid) == slot),
            eServerErrorCode::Equip_WrongPostion);
    Require(HasSlot(player.State(), tid, slot, request.SlotIndex), eServerErrorCode::Equip_WrongPostion);
    CheckWearer(*player.character, *GameCoreGroupLowData::GetItemInfoByTid(tid));
    // Only equipment records are tested for expiry. Accessories, crests and runes match no gsn
    // here and pass.
    for (const auto& item : player.State().EquipmentInfos)
        Require(item->Gsn != request.Gsn || !IsExpired(*item), eServerErrorCode::ItemExpired);
    const auto* row = GameCoreGroupLowData::GetCharacterEquipItemSlotData(slot);
    // A slot without a table row has no level of its own to reach.
    Require(!row || LevelOf(*player.character) >= row->OpenCoditionValue, eServerErrorCode::LevelNotAllowed);

    PresetInfos& presets = PresetsOf(player);
    // Crests follow a preset index of their own. unEquip has to choose the same way, or it would
    // look for the entry in the wrong preset.
    const uint32_t index = IsCrestSlot(slot) ? presets.CrestCurrentIndex : presets.CurrentIndex;
    const auto isThere = [&](const auto& worn) {
        return worn->PresetIndex == index && worn->SlotType == slot && worn->SlotIndex == request.SlotIndex;
    };
    // The same thing in another slot of this preset, which is refused. Other presets may hold it
    // too, and putting it on again where it already is simply replaces the entry.
    const auto isElsewhere = [&](const auto& worn) {
        return worn->Gsn == request.Gsn && worn->PresetIndex == index && !isThere(worn);
    };
    Require(std::ranges::none_of(presets.Equips, isElsewhere), eServerErrorCode::ItemEquiped);
    const auto before = std::ranges::find_if(presets.Equips, isThere);
    if (before != presets.Equips.end()) {
        // Read before the erase, which invalidates the iterator. An entry with gsn 0 is replaced
        // without being reported as taken off.
        if ((*before)->Gsn) answer.PrevEquipedGsn = (*before)->Gsn;
        presets.Equips.erase(before);
    }
    PresetInfo& worn = protocol::Add(presets.Equips);
    worn.Gsn = request.Gsn;
    worn.PresetIndex = index;
    worn.SlotType = slot;
    worn.SlotIndex = request.SlotIndex;
    answer.AddPresetInfo = presets.Equips.back();
    // All refusals written here lie above the first change to the presets, so what is remembered
    // is a complete swap of old for new.
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    if (slot == eEquipSlotType::EquipSlotType_Weapon) RefreshLook(player);
    CountForQuests(player, IsCrestSlot(slot) ? QuestObjectiveType_EquipCrest : QuestObjectiveType_Equip, tid);
}};

On<ReqUnEquip> unEquip{[](Player& player, auto& request, auto& answer) {
    PresetInfos& presets = PresetsOf(player);
    const eEquipSlotType slot = request.SlotType;
    const uint32_t index = IsCrestSlot(slot) ? presets.CrestCurrentIndex : presets.CurrentIndex;
    // The slot index is not needed: equip refuses a gsn that is already elsewhere in the preset,
    // so preset, type and gsn name one entry.
    const auto worn = std::ranges::find_if(presets.Equips, [&](const auto& entry) {
        return entry->PresetIndex == index && entry->SlotType == slot && entry->Gsn == request.Gsn;
    });
    Require(worn != presets.Equips.end(), eServerErrorCode::NotEquipped);
    // Stored in the answer before the erase, because the iterator cannot be used afterwards.
    answer.RemovePreset = *worn;
    presets.Equips.erase(worn);
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    if (slot == eEquipSlotType::EquipSlotType_Weapon) RefreshLook(player);
}};

On<ReqLock> lock{[](Player& player, auto& request, auto& answer) {
    ResCharacterLogin& state = player.State();
    // Value is looked up by Owned among single things. For a stack, further down, it is a Tid
    // instead, as stacks are kept by kind.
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
    // The form matters only for weapons, so CurrentIndex serves for crests and usable items too.
    // Without presets there is no form, and the class decides.
    const auto& presets = character.state.Preset;
    if (const auto why = WhyUnfit(character, item, presets ? uint32_t(presets->CurrentIndex) : 0)) throw Refused{*why};
    // Entry 0 is the lowest level and entry 1 the highest, where 0 means no upper bound. With 20
    // and 40 a level 40 character passes and a level 41 one does not; with 20 and 0 both do.
    const uint32_t level = LevelOf(character), most = item.UseLevel.Get(1);
    Require(level >= item.UseLevel.Get(0) && (!most || level <= most), eServerErrorCode::LevelNotAllowed);
}

void practice::TakeOffUnfit(Player& player) {
    auto& state = player.State();
    if (!state.Preset) return;
    auto& worn = state.Preset->Equips;
    // The gsns worn in any preset, gathered first so that the many pieces lying unused cost no
    // table lookup. Only EquipmentInfos is gone through below, so worn accessories, crests and
    // runes are left alone.
    std::set<uint64_t> serials;
    for (const auto& entry : worn) serials.insert(entry->Gsn);
    bool isChanged = false;
    for (const auto& item : state.EquipmentInfos) {
        if (!serials.contains(item->Gsn)) continue;
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(item->Tid);
        // Each entry is judged by the form of its own preset: a weapon may go from one preset and
        // stay in another. A piece that is expired or has no table row goes from all of them.
        // Level is not looked at here. The |= keeps an earlier removal from being forgotten.
        isChanged |= std::erase_if(worn, [&](const auto& entry) {
                         return entry->Gsn == item->Gsn &&
                                (!row || IsExpired(*item) || WhyUnfit(*player.character, *row, entry->PresetIndex));
                     }) > 0;
    }
    // The tick below comes here again and again, so without this every round would save and send
    // presets that had not changed.
    if (!isChanged) return;
    player.Remember();
    projectvosk_messages::NotiPresetUpdate notice;
    notice.Preset = state.Preset;
    player.Send(std::move(notice));
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    // Not limited to weapons as in equip, since it is not noted which slots were emptied.
    RefreshLook(player);
}

// What expires, and what became unfit while nobody was in the world.
static practice::Tick takeOff{2, [](PracticeServer& server, double) {
                                  // Players without an actor are passed over. What expired or
                                  // became unfit in the meantime comes off at the first tick after
                                  // they have one.
                                  for (Player* player : server.game.Players())
                                      if (ActorOf(*player)) TakeOffUnfit(*player);
                              }};
