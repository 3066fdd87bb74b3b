// Raising the potentials of creatures, breaking their limits, and giving all of it up.
#include <algorithm>
#include <map>

#include "platform/math/Random.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Kinds.h"

using namespace projectvosk_messages;
using namespace practice;
using creatures::TablesOf;

namespace {

template <class Kind>
using RulesOf = CreaturePotential<Kind>;

// Goes over the rows twice: first to see that each stack suffices, then to take. With a single
// pass, a lack of the second item would show only after the first was gone. A row of 3 with 10
// times takes 30.
template <class Kind>
void Pay(Player& player, uint32_t group, uint64_t times, std::vector<Shared<StackableItemInfo>>& left) {
    const auto rows = gamedata::Group<&Kind::Material::Group>(group);
    for (const auto* row : rows)
        Require(CountOf(*player.character, row->Item) >= row->ItemValue * times, eServerErrorCode::NotEnoughStackItem);
    for (const auto* row : rows) left.push_back(TakeStack(player, row->Item, row->ItemValue * times));
}

// The caps table holds member pointers, indexed by potential type, and the step supplies the
// number behind each. One potential below its cap is enough to make this false.
template <class Kind>
bool IsFull(const typename Kind::Record& creature, const typename Kind::AddPotential& step) {
    for (size_t type = 0; type < std::size(TablesOf<Kind>::caps); ++type)
        if (NetData::GetPotentialValue(creature, typename Kind::PotentialType(type)) < step.*TablesOf<Kind>::caps[type])
            return false;
    return true;
}

// Each potential changes by one of the step's values, by their rates.
template <class Kind>
void Rise(typename Kind::Record& creature, const typename Kind::AddPotential& step) {
    for (size_t type = 0; type < std::size(TablesOf<Kind>::caps); ++type) {
        // The draw lies between 0 and 999,999, so rates count in millionths. Each rate that is
        // passed gets subtracted: with rates 300,000 and 500,000, a draw of 450,000 misses the
        // first, leaves 150,000 and hits the second.
        uint64_t at = platform::Random::Bits() % 1'000'000;
        // Stays zero when the rates add up to less than a million and the draw lies beyond them;
        // the potential then keeps its value, unless the cap is lower.
        int32_t change = 0;
        for (size_t i = 0; i < std::min(step.UpgradeValue.size(), step.UpgradeRate.size()); ++i) {
            if (at < step.UpgradeRate[i]) {
                change = step.UpgradeValue[i];
                break;
            }
            at -= step.UpgradeRate[i];
        }
        // Values are stored unsigned but a change may be negative, so the sum below is made in
        // signed 64 bits and then clamped. With a cap of 40, 38 and 5 give 40, while 2 and -5 give
        // 0.
        const auto kind = typename Kind::PotentialType(type);
        auto& values = creature.PotentialValues;
        auto value = std::ranges::find_if(values, [=](const auto& one) { return one->Type == kind; });
        // A potential that never rose has no entry yet and starts from zero. The iterator is taken
        // anew, because adding an entry can invalidate the old one.
        if (value == values.end()) {
            protocol::Add(values).Type = kind;
            value = values.end() - 1;
            (*value)->value = 0;
        }
        (*value)->value =
            uint32_t(std::clamp<int64_t>(int64_t((*value)->value) + change, 0, step.*TablesOf<Kind>::caps[type]));
    }
}

// Rolls the tries on a separate record, pays for them, and only then hands the result to the owned
// creature. If the payment is refused, the creature is as it was.
template <class Kind>
void Enhance(Player& player, const auto& request, auto& into, auto& answer) {
    constexpr uint32_t kMost = 100;
    auto& creature = Owned(SideOf<Kind>::All(player.State()), request->Gsn, SideOf<Kind>::unknown);
    const auto* step = RulesOf<Kind>::StepOf(&creature);
    // With a count of at least one and a potential still below its cap, the loop below runs at
    // least once, so there is always a try to pay for.
    Require(step && request->Cnt && request->Cnt <= kMost && !IsFull<Kind>(creature, *step),
            eServerErrorCode::WrongGameData);
    typename Kind::Record raised;
    raised.Decode(creature.Encode());  // a mere copy would share its potentials
    uint32_t tries = 0;
    // Stops early once all caps are reached, and only tries that were made are charged. Of 10
    // wanted, 4 are paid if the fourth fills the last potential.
    for (; tries < request->Cnt && !IsFull<Kind>(raised, *step); ++tries) Rise<Kind>(raised, *step);
    Pay<Kind>(player, step->UpgradeMaterial, tries, answer.Items);
    // Must stay below Pay, which may refuse. The potentials are all that the tries have changed.
    creature.PotentialValues = raised.PotentialValues;
    answer.Cnt = tries;
    into.Ensure().Decode(creature.Encode());
    player.Remember();
    TellStats(player);  // it may be a soul
    CountForQuests(player, SideOf<Kind>::trains, creature.Tid, tries);
}
On<ReqPetEnchantPotential> pet{[](Player& player, auto& request, auto& answer) {
    Enhance<creatures::Pets>(player, request.Request, answer.PetInfo, answer);
}};
On<ReqPolymorphEnchantPotential> polymorph{[](Player& player, auto& request, auto& answer) {
    Enhance<creatures::Polymorphs>(player, request.Request, answer.PolymorphInfo, answer);
}};

// How far it is with one of the conditions.
template <class Kind>
uint64_t Reached(const Character& character, const typename Kind::Record& creature,
                 const typename Kind::AddPotential& step, PPOConditionType type) {
    switch (type) {
        case PPOConditionType::ReachCharacterLevel:
            return character.Info().MaxAchieveLevel;
        case PPOConditionType::ReachCharacterBattlePower:
            return uint64_t(CombatPowerOf(character));
        // Counts the potentials that stand at their cap in this step, each true comparison adding
        // one.
        case PPOConditionType::MaxStatsCnt: {
            uint64_t full = 0;
            for (size_t at = 0; at < std::size(TablesOf<Kind>::caps); ++at)
                full += NetData::GetPotentialValue(creature, typename Kind::PotentialType(at)) >=
                        step.*TablesOf<Kind>::caps[at];
            return full;
        }
        // Any other condition type is measured by the star grade.
        default:
            return creature.Grade;
    }
}

// Moves the creature on by one step for the step's price. Its potentials are left as they are.
template <class Kind>
void BreakLimit(Player& player, const auto& request, auto& into, auto& answer) {
    auto& creature = Owned(SideOf<Kind>::All(player.State()), request->Gsn, SideOf<Kind>::unknown);
    const auto* step = RulesOf<Kind>::StepOf(&creature);
    // A step without a material group has no limit to break.
    Require(step && step->UpgradeStepMaterial, eServerErrorCode::WrongGameData);
    // Types and values are parallel columns, and each condition has to hold, not just one of them.
    for (size_t at = 0; at < step->UpgradeStepConditionType.size(); ++at)
        Require(
            Reached<Kind>(*player.character, creature, *step, PPOConditionType(step->UpgradeStepConditionType[at])) >=
                step->UpgradeStepConditionValue.Get(at),
            eServerErrorCode::WrongGameData);
    Pay<Kind>(player, step->UpgradeStepMaterial, 1, answer.Items);
    creature.LimitBreakLevel = creature.LimitBreakLevel + 1;
    into.Ensure().Decode(creature.Encode());
    player.Remember();
}
On<ReqPetEnchantLimitBreak> petBreaks{[](Player& player, auto& request, auto& answer) {
    BreakLimit<creatures::Pets>(player, request.Request, answer.PetInfo, answer);
}};
On<ReqPolymorphEnchantLimitBreak> polymorphBreaks{[](Player& player, auto& request, auto& answer) {
    BreakLimit<creatures::Polymorphs>(player, request.Request, answer.PolymorphInfo, answer);
}};

// What the steps have cost that were broken.
template <class Kind>
std::map<uint32_t, uint64_t> ReturnsOf(const typename Kind::Record& creature) {
    // Only materials of breakthroughs are gathered here; what the tries of Enhance took is not
    // part of it.
    std::map<uint32_t, uint64_t> items;
    // StepOf goes by the creature's level, so a copy is led through the earlier levels. At
    // LimitBreakLevel 2 it looks up the steps of levels 0 and 1, the two that were paid for.
    auto earlier = creature;
    for (uint32_t level = 0; level < creature.LimitBreakLevel; ++level) {
        earlier.LimitBreakLevel = level;
        if (const auto* step = RulesOf<Kind>::StepOf(&earlier))
            for (const auto* row : gamedata::Group<&Kind::Material::Group>(step->UpgradeStepMaterial))
                items[row->Item] += row->ItemValue;
    }
    return items;
}

// Changes nothing and gives nothing. It shares ReturnsOf with Reset, so what is announced is what
// a reset then hands out, as long as the creature stays at its level.
template <class Kind>
void TellReturns(Player& player, uint64_t gsn, auto& answer) {
    const auto& creature = Owned(SideOf<Kind>::All(player.State()), gsn, SideOf<Kind>::unknown);
    for (const auto& [tid, count] : ReturnsOf<Kind>(creature)) {
        auto& item = protocol::Add(answer.Items);
        item.Tid = tid;
        item.Cnt = count;
    }
}
On<ReqPetInitialPotentialInfo> petReturns{
    [](Player& player, auto& request, auto& answer) { TellReturns<creatures::Pets>(player, request.Gsn, answer); }};
On<ReqPolymorphInitialPotentialInfo> polymorphReturns{[](Player& player, auto& request, auto& answer) {
    TellReturns<creatures::Polymorphs>(player, request.Gsn, answer);
}};

template <class Kind>
void Reset(Player& player, uint64_t gsn, auto& into, auto& answer) {
    auto& creature = Owned(SideOf<Kind>::All(player.State()), gsn, SideOf<Kind>::unknown);
    // Only the lock stands in the way. A creature that is worn or serves as a soul may be reset,
    // unlike with IsInUse.
    Require(!creature.IsLock, eServerErrorCode::IsLocked);
    // Has to come before the level is cleared: ReturnsOf counts up to LimitBreakLevel and would
    // find nothing at zero.
    for (const auto& [tid, count] : ReturnsOf<Kind>(creature)) answer.Items.push_back(GiveStack(player, tid, count));
    creature.LimitBreakLevel = 0;
    creature.PotentialValues.clear();
    into.Ensure().Decode(creature.Encode());
    player.Remember();
    TellStats(player);  // it may be a soul
}
On<ReqPetInitialPotential> petReset{[](Player& player, auto& request, auto& answer) {
    Reset<creatures::Pets>(player, request.Gsn, answer.PetInfo, answer);
}};
On<ReqPolymorphInitialPotential> polymorphReset{[](Player& player, auto& request, auto& answer) {
    Reset<creatures::Polymorphs>(player, request.Gsn, answer.PolymorphInfo, answer);
}};

}  // namespace
