#pragma once
#include <array>
#include <vector>

#include "gamedata/table/Row.h"
#include "practice/game/Player.h"
#include "protocol/enum_error.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

// How a character gains and loses what is its own, whatever the reason is: a drop, a shop, a quest, a tester. Each
// function keeps the change and refuses what can't be. The records that come back are for the answer or the notice;
// experience and quests are told by notices of their own, which these functions send.
//
//     GiveItem(player, reward.ItemID, reward.ItemCount, answer.reward_item.Ensure());
//     answer.CostItem = TakeStack(player, row.CostItemID, row.CostCount);
namespace practice {

using projectvosk_enum::eServerErrorCode;
using protocol::Shared;
using razevazurov_urediv::AccessoryInfo;
using razevazurov_urediv::CrestInfo;
using razevazurov_urediv::EquipmentInfo;
using razevazurov_urediv::PetInfo;
using razevazurov_urediv::PolymorphInfo;
using razevazurov_urediv::QuestNormalInfo;
using razevazurov_urediv::ResultDelItem;
using razevazurov_urediv::ResultGetItem;
using razevazurov_urediv::RuneInfo;
using razevazurov_urediv::StackableItemInfo;
using razevazurov_urediv::UniqueItemInfo;

// Whom it concerns: a player, or a character that nobody plays now.
struct Owner {
    Owner(Player& player);
    Owner(PracticeServer& server, Character& character) : server(server), character(character) {}
    projectvosk_messages::ResCharacterLogin& State() const { return character.state; }

    PracticeServer& server;
    Character& character;
    Player* player = nullptr;
};

// ---- items

// Of any category: so many in a stack, or one by one. What came is added to `got`, in which most answers report it.
void GiveItem(Owner to, uint32_t tid, uint64_t count, ResultGetItem& got, uint32_t enchantGrade = 0);
// The same for what somebody finds in the field, and the notice of it. It knows equipment, unique items and stacks.
void DropItem(Player& to, uint32_t tid, uint64_t count);

// Refuses what the bag has no slots for, all of it together. What is found or sent comes all the same.
struct Gain {
    uint32_t tid = 0;
    uint64_t count = 1;
};
void RequireRoom(const Character& character, const std::vector<Gain>& gains);
// By the reward type of what is drawn. Items have room of their own.
void RequireRoomForDrawn(const Character& character, uint32_t rewardType, uint64_t count);

bool IsStack(uint32_t tid);                                                     // not one by one, with a serial
uint64_t CountOf(const Character& character, uint32_t tid);                     // in a stack
Shared<StackableItemInfo> GiveStack(Owner to, uint32_t tid, uint64_t count);    // the new total
Shared<StackableItemInfo> TakeStack(Owner from, uint32_t tid, uint64_t count);  // what is left, 0 included

// Without a power it is drawn from those of its group.
Shared<EquipmentInfo> GiveEquipment(Owner to, uint32_t tid, uint32_t enchantGrade = 0, uint32_t powerId = 0);
uint32_t DrawPower(uint32_t tid);
Shared<EquipmentInfo> GiveEquipment(Owner to, const EquipmentInfo& like);  // all of it, under a serial of its own
Shared<AccessoryInfo> GiveAccessory(Owner to, uint32_t tid);  // this one and the next two with options drawn by chance
Shared<CrestInfo> GiveCrest(Owner to, uint32_t tid, uint32_t enchantGrade = 0);
// One of an accessory's or a crest's options. Each place has a group of its own, and the last one serves for the rest.
bool DrawOption(razevazurov_urediv::SubOption& option, uint32_t index, gamedata::List<uint32_t> groups);
Shared<RuneInfo> GiveRune(Owner to, uint32_t tid, uint32_t enchantGrade = 0);
Shared<UniqueItemInfo> GiveUnique(Owner to, uint32_t tid);
// One with a serial that lies in the bag, neither locked nor worn. It is added to `gone`.
void TakeItem(Owner from, uint64_t gsn, ResultDelItem& gone);
// Refuses what TakeItem would refuse: who takes several asks for all of them first.
void RequireFree(const Character& character, uint64_t gsn);
bool IsWorn(const Character& character, uint64_t gsn);  // in any preset; creatures too

// One of a character's records, such as Owned(player.State().CrestInfos, gsn), or a refusal.
template <class T>
T& Owned(const std::vector<Shared<T>>& records, uint64_t gsn,
         eServerErrorCode otherwise = eServerErrorCode::ItemNotFoundInInven) {
    for (const Shared<T>& record : records)
        if (record->Gsn == gsn) return *record;
    throw Refused{otherwise};
}

// ---- creatures; without a star grade they get the one that they are born with

Shared<PolymorphInfo> GivePolymorph(Owner to, uint32_t tid, uint32_t starGrade = 0);
Shared<PetInfo> GivePet(Owner to, uint32_t tid, uint32_t starGrade = 0);

// ---- progress

// The level follows, and with a new highest level its stat points. Below 0 it is lost.
void GiveExp(Owner to, int64_t exp);
// The alignment, as far as it goes. Those who see the player hear of it.
void GiveTendency(Owner to, int64_t points);
// Accepts the quest if need be. No objective goes further than it has to.
Shared<QuestNormalInfo> SetQuestProgress(Owner of, uint32_t questTid, std::array<uint32_t, 3> progress);
bool IsQuestDone(const QuestNormalInfo& quest);  // all objectives, whether or not the reward was taken

// How many slots of a crest slot type are open; null for other types.
uint32_t* CrestSlotsOf(projectvosk_messages::ResCharacterLogin& state, projectvosk_enum::eEquipSlotType type);

}  // namespace practice
