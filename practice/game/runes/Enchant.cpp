// Enchanting runes.
#include <algorithm>

#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Rune_EnchantTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SubOptionGroupTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Draw.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_item.h"
#include "rules/items/RuneEnchant.h"

using namespace projectvosk_messages;
using namespace practice;

// A new sub-option, or, when there are enough, another value for one of them that is no worse.
static void ImproveOptions(RuneInfo& rune, const Rune_EnchantTable& step) {
    const auto group = GameCoreGroupLowData::GetRuneSubOptionGroupInfoByGroup(
        GameCoreGroupLowData::GetRuneInfoByTid(rune.Tid)->SubOptionGroup);
    // The draw is weighted by Rate; when it yields nothing, the options stay as they were although
    // the grade has risen.
    const auto* drawn = Draw<&Rune_SubOptionGroupTable::Rate>(group);
    if (!drawn) return;
    // The range leaves out its upper bound, so + 1 lets MaxStatValue itself come up.
    const int32_t value = platform::Random::Range(drawn->MinStatValue, drawn->MaxStatValue + 1);
    const auto known = std::ranges::find_if(
        rune.Options, [&](const auto& option) { return uint32_t(option->SubOpitonId) == drawn->StatType; });
    // A stat that the rune already has rises by at least one: 5 held and 3 drawn give 6, 5 held
    // and 9 drawn give 9.
    if (known != rune.Options.end()) {
        (*known)->SubOpitonValue = std::max(int32_t((*known)->SubOpitonValue) + 1, value);
    } else if (rune.Options.size() < step.SubOptionCountCheck) {
        // Only below the step's count: on a full rune, a drawn stat that it lacks is dropped.
        auto& option = protocol::Add(rune.Options);
        option.SubOpitonId = drawn->StatType;
        option.SubOpitonValue = value;
    }
}

// Step and price both follow the grade held before the attempt. A failed roll still gets a normal
// answer, with the unchanged rune and the items that were taken.
static On<ReqEnchantRune> enchant{[](Player& player, auto& request, auto& answer) {
    // SuccessRate counts in millionths: the roll runs from 0 to 999,999, so 250,000 wins one time
    // in four and 1,000,000 each time.
    constexpr int kAlways = 1'000'000;
    RuneInfo& rune = Owned(player.State().listRuneInfo, request.Gsn);
    const Rune_EnchantTable* step = ItemHelper::GetRuneEnchantStep(rune.Tid, rune.EnchantGrade);
    Require(step, eServerErrorCode::EnchantEquip_MaxGrade);
    const Price price = ItemHelper::GetRuneEnchantPrice(rune.Tid, rune.EnchantGrade);
    // The whole price is checked before any of it is taken, so a refused request costs nothing.
    for (const Cost& cost : price)
        Require(CountOf(*player.character, cost.tid) >= cost.count, eServerErrorCode::NotEnoughStackItem);
    // Paid before the roll, so failure costs as much as success.
    for (const Cost& cost : price) answer.Items.push_back(TakeStack(player, cost.tid, cost.count));
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_EnchantRuneTry, rune.Tid);
    if (platform::Random::Range(0, kAlways) < int(step->SuccessRate)) {
        rune.EnchantGrade = step->NextEnchantStep;
        if (step->SubOptionUpdate) ImproveOptions(rune, *step);
        CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_EnchantRune, rune.Tid);
    }
    player.Remember();
    answer.Rune.Ensure() = rune;
    if (IsWorn(*player.character, rune.Gsn)) TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
}};
