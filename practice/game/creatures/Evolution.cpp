// Evolving creatures, and taking them back to nine stars.
#include <algorithm>
#include <map>
#include <set>

#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Book.h"
#include "practice/game/creatures/Kinds.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"

using namespace projectvosk_messages;
using namespace practice;
using creatures::TablesOf;

namespace {

constexpr auto kPrice = uint8_t(PPStarEvolutioinMaterialType::CostItem),
               kItem = uint8_t(PPStarEvolutioinMaterialType::MaterialItem);

// What all targets of one request take together.
struct Bill {
    std::set<uint64_t> targets, spent;
    std::map<uint32_t, uint64_t> items;
};

// Tests one request and puts its costs on the bill; the player's state is only read here. Evolve
// relies on that, as it runs this for each request before it changes a creature or a stack.
template <class Kind>
void Check(Player& player, const typename Kind::StarEnchant& request, Bill& bill) {
    using Material = typename Kind::Material;
    using Side = SideOf<Kind>;
    auto& owned = Side::All(player.State());
    const auto& target = Owned(owned, request.Gsn, Side::unknown);
    const auto* row = creatures::RowOf<Kind>(&target);
    // A row is not enough: the star table must also know the next grade, so a creature at its
    // highest grade is refused here.
    Require(row && TablesOf<Kind>::Lookup::StarGradeOf(target.Tid, target.Grade + 1), eServerErrorCode::WrongGameData);
    // Only condition type 1 is tested, against the highest level ever reached. A row with another
    // type passes.
    Require(
        row->EvloutionConditionType != 1 || player.character->Info().MaxAchieveLevel >= row->EvloutionConditionValue,
        eServerErrorCode::WrongGameData);
    // The same serial twice among the targets would fail here, so one message lifts a creature by
    // one grade at most.
    Require(bill.targets.insert(request.Gsn).second, Side::unknown);

    // Each place is a list of alternatives that share a MaterialGroup, and one of them has to be
    // chosen. As the sizes must match and each place must find its entry, entries for A and A are
    // refused where the places are A and B.
    const auto places = TablesOf<Kind>::Lookup::MaterialGroups(uint32_t(row->EvloutionMaterial));
    Require(!places.empty() && request.Materials.size() == places.size(), Side::badMaterial);
    for (const auto& place : places) {
        const auto given = std::ranges::find_if(
            request.Materials, [&](const auto& entry) { return entry->key == place[0]->MaterialGroup; });
        Require(given != request.Materials.end() && (*given)->value, Side::badMaterial);
        const auto chosen = std::ranges::find_if(
            place, [&](const Material* each) { return each->TID == (*given)->value->MaterialTid; });
        Require(chosen != place.end(), Side::badMaterial);
        const Material& material = **chosen;
        const auto& serials = (*given)->value->Gsns;
        // These rows name their own item and amount, so the bill follows the table and the request
        // may not list serials.
        if (material.MaterialType == kPrice || material.MaterialType == kItem) {
            Require(serials.empty(), Side::badMaterial);
            bill.items[material.Item] += material.ItemValue;
            continue;
        }
        // Exactly as many creatures as the row asks for. The spent set spans all targets, so one
        // creature can't fill two places, be they of one target or of two.
        Require(serials.size() == material.ItemValue, Side::badMaterial);
        for (const uint64_t gsn : serials) {
            const auto& creature = Owned(owned, gsn, Side::unknown);
            Require(CreatureEvolution<Kind>::Check(creature, material) && !IsInUse<Kind>(player, creature) &&
                        bill.spent.insert(gsn).second,
                    Side::badMaterial);
        }
    }
}

// All of them, or none.
template <class Kind>
void Evolve(Player& player, const auto& requests, auto& evolved, auto& answer) {
    Bill bill;
    Require(!requests.empty(), SideOf<Kind>::unknown);
    for (const auto& request : requests) Check<Kind>(player, *request, bill);
    // This has to wait until all requests are on the bill: the first may spend creature 7 while
    // only the second names 7 as its target.
    for (const uint64_t gsn : bill.spent) Require(!bill.targets.contains(gsn), SideOf<Kind>::badMaterial);
    for (const auto& [tid, count] : bill.items)
        Require(CountOf(*player.character, tid) >= count, eServerErrorCode::NotEnoughStackItem);

    auto& owned = SideOf<Kind>::All(player.State());
    for (const auto& request : requests) {
        // There is no test for the end of the list, because Check has already found this serial
        // and nothing has been erased since.
        const auto target = std::ranges::find_if(owned, [&](const auto& one) { return one->Gsn == request->Gsn; });
        (*target)->Grade = (*target)->Grade + 1;
        WriteIntoBook(player, TablesOf<Kind>::book, (*target)->Tid, (*target)->Grade);
        evolved.push_back(*target);
        CountForQuests(player, SideOf<Kind>::evolves, (*target)->Tid);
    }
    // Erasing comes after the last lookup. No target can vanish here, since spent and targets were
    // found to have no serial in common.
    std::erase_if(owned, [&](const auto& one) { return bill.spent.contains(one->Gsn); });
    // The serials come out in ascending order, as the set keeps them, not in the order of the
    // request.
    answer.DeletedGsns.assign(bill.spent.begin(), bill.spent.end());
    for (const auto& [tid, count] : bill.items) {
        auto& left = protocol::Add(answer.Items);
        left.Tid = tid;
        left.Cnt = TakeStack(player, tid, count)->Cnt;
    }
    // These calls follow the last change, so they see the new grades, the shorter list and the
    // reduced stacks.
    player.Remember();
    TellStats(player);
    RefreshLook(player);
}
On<ReqPetStarEnchant> evolvePets{[](Player& player, auto& request, auto& answer) {
    Evolve<creatures::Pets>(player, request.Requests, answer.PetInfos, answer);
}};
On<ReqPolymorphStarEnchant> evolvePolymorphs{[](Player& player, auto& request, auto& answer) {
    Evolve<creatures::Polymorphs>(player, request.Requests, answer.PolymorphInfos, answer);
}};

// Takes the price, hands out the rewards and sets the grade to nine. The tests all stand before
// TakeStack, so a refusal by one of them costs nothing.
template <class Kind>
void Dismantle(Player& player, uint64_t gsn, auto& into, auto& answer) {
    constexpr uint32_t kAfter = 9;
    auto& creature = Owned(SideOf<Kind>::All(player.State()), gsn, SideOf<Kind>::unknown);
    const auto* row = creatures::RowOf<Kind>(&creature);
    // Grade 10 is the lowest that passes. Price and rewards come from the row alone, and 10 and 12
    // both end at 9.
    Require(row && row->DisassembleMaterialItem && creature.Grade > kAfter,
            eServerErrorCode::Decomposition_PetStarGradeNotEnough);
    Require(!NetData::isEnchanted(creature), eServerErrorCode::Decomposition_PetHasPotential);
    Require(!IsInUse<Kind>(player, creature), eServerErrorCode::IsLocked);
    Require(CountOf(*player.character, row->DisassembleMaterialItem) >= row->DisassembleMaterialCount,
            eServerErrorCode::NotEnoughStackItem);
    answer.MaterialItems.push_back(TakeStack(player, row->DisassembleMaterialItem, row->DisassembleMaterialCount));
    // Items and counts are parallel columns: the entry at one index gives the item, the same index
    // in the other its amount.
    for (size_t at = 0; at < row->DisassembleRewardItem.size(); ++at)
        answer.RewardItems.push_back(
            GiveStack(player, row->DisassembleRewardItem[at], row->DisassembleRewardCount.Get(at)));
    creature.Grade = kAfter;
    // The answer is filled from the encoded creature, so this must stay below the grade change to
    // carry the nine.
    into.Ensure().Decode(creature.Encode());
    player.Remember();
}
On<ReqPetDecomposition> dismantlePet{[](Player& player, auto& request, auto& answer) {
    Dismantle<creatures::Pets>(player, request.Gsn, answer.PetInfo, answer);
}};
On<ReqPolymorphDecomposition> dismantlePolymorph{[](Player& player, auto& request, auto& answer) {
    Dismantle<creatures::Polymorphs>(player, request.Gsn, answer.PolymorphInfo, answer);
}};

}  // namespace
