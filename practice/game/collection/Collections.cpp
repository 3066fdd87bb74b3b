// Items that are given away for good, into collections that strengthen the character once they are complete.
#include <algorithm>
#include <map>
#include <ranges>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/ItemCollection_InfoTable.h"
#include "gamedata/rows/ItemCollection_MaterialTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;
using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemPosition;
using enum eServerErrorCode;

namespace {

// A place takes its own item or one from its group of substitutes. Group 0 means that there are
// none.
bool Takes(const ItemCollection_MaterialTable& place, uint32_t item) {
    return place.ConditionItemID == item ||
           (place.SubstitutionMaterial &&
            std::ranges::any_of(GetItemCollectionMaterialByGroup(place.SubstitutionMaterial),
                                [=](const auto* other) { return other->ConditionItemID == item; }));
}

// The places that a character has filled, of one collection.
auto Filled(const Character& character, uint32_t collection) {
    // A lazy view into the character's list, not a copy: use it up before the list changes.
    return character.state.listItemCollectionInfo |
           std::views::filter([=](const auto& entry) { return entry->collection_id == collection; });
}

// Every check stands before TakeItem, so a request refused by them costs no item.
On<ReqRegItemCollection> giveAway{[](Player& player, auto& request, auto& answer) {
    const ItemCollection_InfoTable* row = GetItemCollectionInfoByTid(request.collection_tid);
    // Slots count from 1: with two places 1 and 2 pass, while 0 and 3 are table errors. This also
    // keeps the index slot - 1 below within the list.
    Require(row && request.slot >= 1 && request.slot <= row->ConditioMaterialGroup.size(), TableError);
    // A collection without a server group is offered on every server.
    Require(!row->ServerApplyGroup || IsOfferedOn(uint32_t(player.serverId), row->ServerApplyGroup, NoServers::Nowhere),
            ItemCollectionReg_NoServerApplyGroup);
    // The text "0" stands for no end.
    Require(row->ExpireTime == "0" || IsNotOver(row->ExpireTime), ItemCollection_Expired);
    Require(std::ranges::none_of(Filled(*player.character, row->TID),
                                 [&](const auto& entry) { return entry->slot_id == request.slot; }),
            ItemCollection_NotEmptySlot);

    const auto* place = GetItemCollectionMaterialByTid(row->ConditioMaterialGroup[request.slot - 1]);
    // A copy on purpose of use: the entry and the answer still read the piece after TakeItem has
    // removed it from the character.
    const EquipmentInfo piece = Owned(player.State().EquipmentInfos, request.item_gsn);
    // The tid in the request must be that of the piece owned under this gsn, so one item can't be
    // passed off as another.
    Require(place && piece.Tid == request.item_tid && Takes(*place, piece.Tid), ItemCollection_CanNotAddItemType);
    // The grade must match exactly: where +3 is asked for, +4 is refused like +0.
    Require(piece.EnchantGrade == place->EnchantCondition, ItemCollection_MaterialCondition);
    Require(piece.ItemPosition == eItemPosition::ItemPosition_Inventory, ItemNotFoundInInven);
    ResultDelItem gone;
    TakeItem(player, piece.Gsn, gone);

    auto& entry = protocol::Add(player.State().listItemCollectionInfo);
    entry.collection_id = row->TID;
    entry.slot_id = request.slot;
    entry.item_type = uint32_t(GetItemInfoByTid(piece.Tid)->ItemType);
    entry.item_gsn = piece.Gsn;
    entry.item_id = piece.Tid;
    entry.enchant_grade = piece.EnchantGrade;
    entry.collection_reg_dt = Accounts::Now();
    // Taken from the end of the list, where the entry was just added.
    answer.collection_info = player.State().listItemCollectionInfo.back();
    answer.delete_equipinfo.Ensure() = piece;
    player.Remember();
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_CollectionItem, row->TID);
    // Has to follow the new entry, because the two sources below work from that list.
    TellStats(player);
}};

// Calls tell with the reward of every collection whose entries are as many as its places: with two
// places, one entry gives nothing and two give the reward. Counting is enough because the handler
// above refuses a slot that is already filled. Collections without a row are passed over.
void ForEachComplete(const Character& character, auto tell) {
    std::map<uint32_t, size_t> filled;
    for (const auto& entry : character.state.listItemCollectionInfo) ++filled[entry->collection_id];
    for (const auto& [collection, count] : filled)
        if (const auto* row = GetItemCollectionInfoByTid(collection); row && count == row->ConditioMaterialGroup.size())
            tell(row->CollectionRewardOption);
}
// Reads the reward as an ability and adds the first fixed value of each of its options. Missing
// rows add nothing.
StatSource stats{[](const Character& character, AddedStats& stats) {
    ForEachComplete(character, [&](uint32_t reward) {
        if (const auto* ability = GetSkillAbilityByTid(reward))
            for (const uint32_t tid : ability->AbilityValue)
                if (const auto* option = GetSkillAbilityOptionByTid(tid))
                    stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
    });
}};
// The same reward id is looked up among the skills here, for its combat power.
PowerSource power{[](const Character& character, int64_t& power) {
    ForEachComplete(character, [&](uint32_t reward) {
        if (const auto* skill = GetSkillInfoByTid(reward)) power += skill->CombatPowerPoint;
    });
}};

}  // namespace
