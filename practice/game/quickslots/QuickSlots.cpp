// What lies on the quick-slot bars, and what new characters know and find there.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;
using enum projectvosk_enum::eQuickSlotItemType;
using enum projectvosk_enum::eQuickSlotPosType;
using razevazurov_urediv::QuickSlotInfo;

namespace {

constexpr uint32_t kSmallPotion = 220101;

// The records are held by pointer, and id is a question put to each record itself. An empty list
// owns nothing.
template <class Records, class Id>
bool Owns(const Records& records, Id id) {
    return std::ranges::any_of(records, [&](const auto& record) { return id(*record); });
}

// Compares bar, place, kind and id but leaves AutoType out, so a request that only turns the
// switch still finds its slot.
bool Lies(const ResCharacterLogin& state, const QuickSlotInfo& slot) {
    return Owns(state.QuickSlotInfos, [&](const QuickSlotInfo& there) {
        return there.SlotPosType == slot.SlotPosType && there.Slot == slot.Slot && there.ItemType == slot.ItemType &&
               there.IDData == slot.IDData;
    });
}

bool MayLieThere(const ResCharacterLogin& state, const QuickSlotInfo& slot) {
    const uint64_t id = slot.IDData;
    // Gear, accessories and runes are known by their Gsn, one by one; items and skills go by their
    // Tid below.
    const auto isIt = [=](const auto& record) { return record.Gsn == id; };
    switch (slot.ItemType) {
        case QuickSlotType_Equipment:
            return Owns(state.EquipmentInfos, isIt) || Owns(state.listAccessoryInfo, isIt);
        case QuickSlotType_Rune:
            return Owns(state.listRuneInfo, isIt);
        case QuickSlotType_Item:  // also one that is used up, where it lies already
            // One of three is enough: the item is in the bag, the slot is on the left bar, or the
            // same thing lies in that very place. So a used-up potion in place 4 on the right can
            // still be switched, but not moved to place 5.
            return Owns(state.StackableItemInfos, [=](const auto& item) { return item.Tid == id; }) ||
                   slot.SlotPosType == QuickSlotPosType_Left || Lies(state, slot);
        case QuickSlotType_Skill:
            return Owns(state.listSkillInfo, [=](const auto& skill) { return skill.SkillTid == id; });
        // QuickSlotType_None ends here too, which is why the request handler lets it pass before
        // asking.
        default:
            return false;
    }
}

// Takes away whatever has the same bar and place before adding, so a place never holds two
// records. With QuickSlotType_None nothing is added, and that is how a slot is emptied. It doesn't
// ask whether the thing may lie there; callers see to that.
void Put(ResCharacterLogin& state, const protocol::Shared<QuickSlotInfo>& slot) {
    std::erase_if(state.QuickSlotInfos,
                  [&](const auto& old) { return old->SlotPosType == slot->SlotPosType && old->Slot == slot->Slot; });
    if (slot->ItemType != QuickSlotType_None) state.QuickSlotInfos.push_back(slot);
}

On<ReqSetQuickSlot> set{[](Player& player, auto& request, auto& answer) {
    constexpr uint32_t kMostSlots = 50;
    // The record is looked for before its fields are read. Places run from 0 to 49, so 50 is
    // refused.
    Require(bool(request.SlotInfo) && request.SlotInfo->Slot < kMostSlots, eServerErrorCode::ItemNotFoundInInven);
    // Both demands stand before Put, so that nothing is changed for a request that fails them.
    Require(request.SlotInfo->ItemType == QuickSlotType_None || MayLieThere(player.State(), *request.SlotInfo),
            eServerErrorCode::ItemNotFoundInInven);
    Put(player.State(), request.SlotInfo);
    player.Remember();
}};

NewCharacter begin{[](PracticeServer&, Character& character) {
    const auto put = [&](auto bar, uint32_t at, auto type, uint64_t id, bool isAuto) {
        auto slot = protocol::New<QuickSlotInfo>();
        slot->SlotPosType = bar;
        slot->Slot = at;
        slot->ItemType = type;
        slot->IDData = id;
        slot->AutoType = isAuto;
        Put(character.state, slot);
    };
    put(QuickSlotPosType_Left, 0, QuickSlotType_Item, kSmallPotion, true);
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid);
    // Without a row or a main skill, the character begins with the potion alone.
    if (!row || row->MainSkill.empty()) return;
    // One skill: books teach the others. The first quests lead to the places before it, with a potion and a book.
    constexpr uint32_t kPlace = 2;
    auto known = protocol::New<razevazurov_urediv::CharacterSkillInfo>();
    known->SkillTid = row->MainSkill[0];
    known->SkillLevel = 1;
    // Put doesn't check for it, so the skill has to be made known here as well, or the slot would
    // hold one that the character lacks.
    character.state.listSkillInfo.push_back(known);
    put(QuickSlotPosType_Right, kPlace, QuickSlotType_Skill, row->MainSkill[0], false);
}};

}  // namespace
