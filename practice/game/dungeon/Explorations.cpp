// Explorations for pets: a few are offered, and who is away comes back with rewards.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Stage_AbyssExplorationTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "protocol/message_contents.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;

namespace {

using List = std::vector<Shared<razevazurov_urediv::AbyssExploreInfo>>;
// Kept with each character. Offers and explorations under way share one list and differ only in
// ExploreStateType: Offer fills it, start marks an entry, complete erases it. Each AbyssExploreId
// appears once at most, which Find relies on when it returns the first match.
struct Explorations {  // of a character: those that are offered, too
    static constexpr std::string_view kName = "explorations";
    List all;
    void Keep(Keeper& keep) { keep("all", all); }
};
// The one state value tested here; an entry with any other value counts as waiting.
constexpr uint32_t kExploring = 1;

// A missing row reads as 0, so without a FreeRenewal row a single waiting offer already makes a
// renewal cost something.
uint32_t Setting(const char* key) {
    const ConfigTable* row = GetConfigByConfigKey(std::string("InfiniteTower_AbyssExplorationQuest_") + key);
    return row ? uint32_t(row->ConfigValue_1.Get(0)) : 0;
}

// Those that are away stay.
void Offer(List& all) {
    // This many are drawn on top of those away: with two away, the list can grow to six.
    constexpr size_t kOffered = 4;
    std::erase_if(all, [](const auto& each) { return each->ExploreStateType != kExploring; });
    // The waiting offers are already gone at this point, so only the ids of those away are left
    // out, and an offer just dropped may be drawn again.
    std::vector<uint32_t> others;
    for (const auto* row : gamedata::All<Stage_AbyssExplorationTable>())
        if (std::ranges::none_of(all, [&](const auto& each) { return each->AbyssExploreId == row->TID; }))
            others.push_back(row->TID);
    // A drawn id leaves the candidates, so no two offers share one. With fewer than four
    // candidates the loop ends early.
    for (size_t i = 0; i < kOffered && !others.empty(); ++i) {
        const auto at = others.begin() + platform::Random::Range(0, int(others.size()));
        auto& offered = protocol::Add(all);
        offered.AbyssExploreId = *at;
        offered.ListActiveType = 1;
        offered.ListActiveUpdDt = Accounts::Now();
        others.erase(at);
    }
}

// Every request reaches the list through here. It refills only when nothing is left, so finishing
// one of several brings no new offer, while finishing the last one brings a new set on the next
// request.
List& Of(Player& player) {
    List& all = player.character->kept.Get<Explorations>().all;
    if (all.empty()) {
        Offer(all);
        player.Remember();
    }
    return all;
}
// An id in the wrong state is refused just like an unknown one, so nothing can be started twice or
// completed before it was started. The reference points at the list's own entry, so changes to it
// are kept.
razevazurov_urediv::AbyssExploreInfo& Find(Player& player, uint32_t id, bool isAway) {
    for (const auto& each : Of(player))
        if (each->AbyssExploreId == id && (each->ExploreStateType == kExploring) == isAway) return *each;
    throw Refused(eServerErrorCode::GameServerError);
}

On<ReqAbyssExploreList> list{[](Player& player, auto&, auto& answer) { answer.AbyssExploreInfo = Of(player); }};

On<ReqAbyssExploreListRefresh> renew{[](Player& player, auto&, auto& answer) {
    List& all = Of(player);
    const auto waiting =
        std::ranges::count_if(all, [](const auto& each) { return each->ExploreStateType != kExploring; });
    // With a setting of 1, two waiting offers cost something and one does not. Those away never
    // count.
    if (waiting > int64_t(Setting("FreeRenewal"))) {
        // The price is never split: if the item costs 3 and 2 are held, the cash item pays the
        // whole of its own price.
        const bool hasItem = CountOf(*player.character, Setting("RenewalItem")) >= Setting("RenewalItemValue");
        answer.Items.push_back(TakeStack(player, Setting(hasItem ? "RenewalItem" : "RenewalCashItem"),
                                         Setting(hasItem ? "RenewalItemValue" : "RenewalCashItemValue")));
    }
    Offer(all);
    player.Remember();
    answer.AbyssExploreInfo = all;
}};

// Each condition asks for one of them; the same one may meet several.
bool AreFit(Player& player, const std::vector<uint64_t>& pets, const Stage_AbyssExplorationTable& row) {
    // A condition of 0 in the row asks for nothing, so its flag starts out met.
    bool hasGrade = !row.StartConditionGrade, hasStars = !row.StartConditionStarGrade,
         hasKind = !row.StartConditionPetKind;
    for (const uint64_t gsn : pets) {
        const auto& pet = Owned(player.State().listPetInfo, gsn);
        const Pet_InfoTable* info = GetPetInfoByTid(pet.Tid);
        // For grade 3 and kind 2, a grade 4 pet of kind 1 and a grade 1 pet of kind 2 are enough
        // together. A pet without an info row can still meet the star condition, which reads the
        // pet itself.
        hasGrade |= info && info->Grade >= row.StartConditionGrade;
        hasStars |= uint32_t(pet.Grade) >= row.StartConditionStarGrade;
        hasKind |= info && info->PetKind == row.StartConditionPetKind;
    }
    // At least one pet has to go, even where the row sets no conditions.
    return !pets.empty() && hasGrade && hasStars && hasKind;
}

On<ReqAbyssExploreStart> start{[](Player& player, auto& request, auto& answer) {
    auto& one = Find(player, request.AbyssExploreId, false);
    const auto* row = GetAbyssExplorationTable(request.AbyssExploreId);
    // Checked before the start item is taken, so an unfit choice of pets costs nothing.
    Require(row && AreFit(player, {request.PetGsns.begin(), request.PetGsns.end()}, *row),
            eServerErrorCode::GameServerError);
    answer.Items.push_back(TakeStack(player, row->StartItem, row->StartItemValue));
    // From here on Offer leaves the entry alone and only complete can find it.
    one.ExploreStateType = kExploring;
    one.ExploreStartDt = Accounts::Now();
    player.Remember();
    answer.AbyssExploreInfo.Ensure() = one;
}};

On<ReqAbyssExploreComplete> complete{[](Player& player, auto& request, auto& answer) {
    const auto& one = Find(player, request.AbyssExploreId, true);
    const auto* row = GetAbyssExplorationTable(request.AbyssExploreId);
    // The time needed comes from the first objective of the exploration's quest. If any link is
    // missing, objective ends up null, so the one check below also covers row and quest.
    const Quest_InfoTable* quest = row ? GetQuestInfo(row->Quest) : nullptr;
    const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    Require(objective, eServerErrorCode::GameServerError);
    // Paying replaces the wait. Otherwise Value1 is in seconds and the clock in milliseconds: a
    // value of 60 means 60000 after ExploreStartDt.
    if (request.IsInstant)
        answer.Items.push_back(TakeStack(player, row->ImmediatelyCompleteItem, row->ImmediatelyCompleteItemValue));
    else
        Require(Accounts::Now() >= one.ExploreStartDt + int64_t(objective->Value1.Get(0)) * 1000,
                eServerErrorCode::GameServerError);
    for (const auto* reward : GetQuestRewardInfos(quest->Reward))
        GiveItem(player, reward->RewardItem, reward->Value, answer.result_get_item.Ensure());
    answer.AbyssExploreId = request.AbyssExploreId;
    // The variable one refers to the entry erased here and must not be used afterwards. Its id can
    // be offered again from now on.
    std::erase_if(Of(player), [&](const auto& each) { return each->AbyssExploreId == request.AbyssExploreId; });
    player.Remember();
}};

}  // namespace
