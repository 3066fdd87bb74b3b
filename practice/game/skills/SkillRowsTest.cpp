/*
 * Holds the texts of skills and traits against what the rules really do. The fixture reads the
 * numbers out of a text and measures effects in the same units: gains of stats, health, shares of
 * an attack, enemies hit and seconds. To make one cause visible at a time, the tests put extra
 * stats into the shared map named more, take the stats before the change, and then compare. The
 * last test leaves texts aside and checks that each stat has an effect and none does harm.
 */
#include <gmock/gmock.h>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "gamedata/rows/StatInfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/time/Clock.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Arena.h"
#include "rules/skills/Traits.h"

using namespace practice;
using namespace projectvosk_enum;
using enum eActorStat;
using enum eActorTotalStat;
using testing::Contains;
using testing::DoubleNear;

namespace {

// What rows promise in words, tried on a character of each class.
struct SkillRowsTest : Arena {
    // So large that the fixed parts of a blow hardly count beside it, which lets the share be read
    // from the damage.
    static constexpr int32_t kForce = 1'000'000;
    using Stats = std::map<eActorTotalStat, int32_t>;

    static bool Says(std::string_view text, std::string_view word) { return text.find(word) != text.npos; }
    // Gives each run of digits and dots as one number, without its sign: "12.5% for 3 seconds"
    // becomes 12.5 and 3.
    static std::vector<double> Numbers(std::string_view text) {
        std::vector<double> numbers;
        for (size_t at = 0; (at = text.find_first_of("0123456789", at)) != text.npos;) {
            // A number at the very end gives npos, which min turns into the length of the text. A
            // full stop caught after a number does no harm to stod.
            const size_t end = std::min(text.find_first_not_of("0123456789.", at), text.size());
            numbers.push_back(std::stod(std::string(text.substr(at, end - at))));
            at = end;
        }
        return numbers;
    }
    // How much more of each stat there is, as players read it.
    std::vector<double> Gains(const Stats& before) {
        std::vector<double> gains;
        for (const auto& [stat, value] : StatsOf(Mine()))
            if (const int32_t more = value - before.at(stat)) {
                // Critical is kept in hundredths, so 250 more reads as 2.5. Speed reads as a
                // percentage of what it was: from 400 to 460 is 15.
                const bool isShare = stat == TotalMeleeCritical;
                gains.push_back(stat == TotalMoveSpeed ? 100. * more / before.at(stat) : isShare ? more / 100. : more);
            }
        return gains;
    }
    // All that it allows in the hand; 0 is nothing.
    static std::vector<uint32_t> WeaponsFor(const Skill_InfoTable& skill) {
        std::vector<uint32_t> weapons;
        for (const eItemKind kind : skill.NeedEquipItemKind) {
            if (kind == eItemKind::ItemKind_None)
                weapons.push_back(0);
            else
                for (const auto* weapon : GameCoreGroupLowData::GetItemInfoByItemKind(kind))
                    weapons.push_back(weapon->TID);
        }
        return weapons;
    }
    // The attacks of which a text promises a share: the first that it names, and any other only with its own weapons.
    static std::vector<eActorStat> AttacksIn(std::string_view text, uint32_t weapon) {
        // The order matters: place i stands for AttackKind i + 1, which is compared below.
        constexpr std::pair<std::string_view, eActorStat> kAttacks[] = {{"melee attack", ActorStat_MeleeAttack},
                                                                        {"ranged attack", ActorStat_RangedAttack},
                                                                        {"magic attack", ActorStat_MagicAttack}};
        const auto* row = GameCoreGroupLowData::GetItemEquipByTid(weapon);
        std::vector<eActorStat> attacks;
        // Without ", or " find gives npos, so every attack named counts. In "melee attack, or
        // magic attack" melee counts always, magic only with a weapon of AttackKind 3.
        for (size_t i = 0; i < std::size(kAttacks); ++i)
            if (const size_t at = text.find(kAttacks[i].first);
                at != text.npos && (at < text.find(", or ") || (row && row->AttackKind == i + 1)))
                attacks.push_back(kAttacks[i].second);
        return attacks;
    }
    // Really equips the weapon, so that its own stats count, where setting WeaponItemTid alone
    // leaves the worn gear as it is.
    void Wield(uint32_t weapon) {
        ResultGetItem got;
        GiveItem({*practice.server, Mine()}, weapon, 1, got);
        auto& worn = Mine().state.Preset->Equips;
        // Takes out the former weapon first, since the slot must not hold two.
        std::erase_if(worn, [](const auto& each) { return each->SlotType == eEquipSlotType::EquipSlotType_Weapon; });
        auto& entry = protocol::Add(worn);
        // The worn entry points by Gsn to the very piece that was just given.
        entry.Gsn = got.recv_equip_array.at(0)->Gsn;
        entry.SlotType = eEquipSlotType::EquipSlotType_Weapon;
        // The actor on the stage keeps its own note of the weapon, apart from the preset.
        me->info.WeaponItemTid = weapon;
    }
    // The mean damage of one release. An attack ranges from a least to a most value, and 200 tries
    // even that out.
    double Hurts(const Skill_InfoTable& skill) {
        constexpr int kTimes = 200;
        Actor& foe = AddMonster(1003);
        // Puts its next blow far into the future, so that it doesn't fight back.
        foe.fighting.swingsAt = 1e9;
        for (int i = 0; i < kTimes; ++i) Release(stage, *me, skill, foe.Id());
        Pass(0.1);
        const double lost = LostBy(foe);
        stage.Remove(foe.Id());
        return lost / kTimes;
    }
    // All that comes of a skill in the midst of enemies, by one of the attacks that count. Those that don't are
    // stronger.
    std::vector<double> EffectsOf(const Skill_InfoTable& skill, std::string_view text, eActorStat attack = {}) {
        // Eight enemies let a limit such as "up to 5" show itself, as five of them are hurt. A
        // limit above eight couldn't be seen here.
        std::vector<Actor*> foes;
        for (int i = 0; i < 8; ++i) {
            foes.push_back(&AddMonster(1001));
            foes.back()->fighting.swingsAt = 1e9;  // it only suffers
        }
        // Every blow lands and none is critical, so the damage depends on the attack alone.
        more = {{ActorStat_Accuracy, kForce}, {ActorStat_Critical, -kForce}};
        for (const auto other : {ActorStat_MeleeAttack, ActorStat_RangedAttack, ActorStat_MagicAttack})
            more[other] = 2 * kForce;
        // Of the attacks that the text promises, only the one being tried has force and the rest
        // have none. Those it doesn't promise keep twice the force, so using one by mistake gives
        // a wrong share.
        for (const auto counts : AttacksIn(text, me->info.WeaponItemTid)) more[counts] = counts == attack ? kForce : 0;
        // Taken after the extra stats are set; otherwise they would appear as gains of the skill.
        const Stats before = StatsOf(Mine());
        // Leaves room for healing, and whatever is above 1 afterwards has been healed.
        HealthOf(*me).CurHp = 1;
        me->fighting.recoversAt = 1e18;  // only the skill heals
        Release(stage, *me, skill, foes[0]->Id());
        Pass(0.1);
        std::vector<double> effects = Gains(before);
        // Health counts as an effect of its own only if no stat has changed.
        if (const uint32_t healed = HealthOf(*me).CurHp - 1; healed && effects.empty()) effects.push_back(healed);
        int hurt = 0;
        for (const Actor* foe : foes) hurt += LostBy(*const_cast<Actor*>(foe)) > 0;
        // The first enemy is the target. A loss of 1,500,000 is 150 percent of kForce.
        if (hurt) effects.push_back(100. * LostBy(*foes[0]) / kForce);
        // The number hurt is compared only where the text names a limit.
        if (hurt > 1 && Says(text, "up to")) effects.push_back(hurt);
        if (hurt && !MayWalk(*foes[0])) effects.push_back(Seconds(*foes[0]));
        for (const Actor* foe : foes) stage.Remove(foe->Id());
        more.clear();
        return effects;
    }
    static double Seconds(const Actor& actor) {
        // A little time has passed since the effect began, so 2.9 seconds left are rounded to the
        // 3 of the text.
        return std::round(actor.fighting.effects.at(0).ends - platform::Clock::RealSeconds());
    }
};

}  // namespace

TEST_F(SkillRowsTest, EachSkillDoesWhatItSays) {
    int tried = 0;
    for (const CharacterTable* character : gamedata::All<CharacterTable>()) {
        Become(character->TID);
        for (const Skill_InfoTable* skill : gamedata::All<Skill_InfoTable>()) {
            // Classes are bits, so a skill for several of them is tried on each.
            if (!skill->SkillListView || !(skill->UseConditionClass & character->ClassType)) continue;
            const std::string text(GameCoreGroupLowData::GetLocaleByTid(skill->SkillDes));
            SCOPED_TRACE(testing::Message() << character->TID << ", " << skill->TID << ": " << text);
            constexpr uint32_t kPassive = 3;
            // Must come before the stats are read, or the passive skill of the last round would be
            // part of them.
            Mine().state.listSkillInfo.clear();
            const Stats before = StatsOf(Mine());
            Learn(skill->SkillID, skill->SkillLevel);
            const auto check = [&](const std::vector<double>& effects) {
                EXPECT_FALSE(effects.empty());
                // Each effect must be found in the text, with some play for rounding. A number in
                // the text that has no effect isn't noticed.
                for (const double effect : effects) EXPECT_THAT(Numbers(text), Contains(DoubleNear(effect, 0.15)));
                // What one trial leaves on the character would change the stats of the next.
                EndEffects(stage, *me, [](const Effect&) { return true; });
                ++tried;
            };
            // A passive skill works by being known, so the gain since before it was learned is all
            // there is to see.
            if (skill->SkillType == kPassive) {
                check(Gains(before));
                continue;
            }
            for (const uint32_t weapon : WeaponsFor(*skill)) {
                SCOPED_TRACE(weapon);
                me->info.WeaponItemTid = weapon;
                const auto attacks = AttacksIn(text, weapon);
                // A skill that promises no share, such as one that heals, is tried once, and the
                // loop below then has nothing to do.
                if (attacks.empty()) check(EffectsOf(*skill, text));
                for (const auto attack : attacks) check(EffectsOf(*skill, text, attack));
            }
        }
    }
    // Keeps the test from passing because the conditions above let nothing through.
    EXPECT_GT(tried, 100);
}

TEST_F(SkillRowsTest, NoSkillHitsLessThanABlowOfItsWeapon) {
    int tried = 0;
    for (const CharacterTable* character : gamedata::All<CharacterTable>()) {
        Become(character->TID);
        more = {{ActorStat_Accuracy, kForce}, {ActorStat_Critical, -kForce}};
        for (const Skill_InfoTable* skill : gamedata::All<Skill_InfoTable>()) {
            const std::string text(GameCoreGroupLowData::GetLocaleByTid(skill->SkillDes));
            // Only the first level is tried, so a skill has to beat the plain blow from the start.
            if (!skill->SkillListView || skill->SkillLevel > 1 || !(skill->UseConditionClass & character->ClassType))
                continue;
            for (const uint32_t weapon : WeaponsFor(*skill)) {
                // An empty hand has no weapon whose blow could be compared.
                if (!weapon || AttacksIn(text, weapon).empty()) continue;
                Wield(weapon);
                // The plain attack is a skill row as well, so both are measured in the same way.
                const double blow = Hurts(*StrengthOf(*me).attack), hit = Hurts(*skill);
                EXPECT_GT(hit, blow) << character->TID << ", " << weapon << ": " << text;
                ++tried;
            }
        }
    }
    EXPECT_GT(tried, 100);
}

TEST_F(SkillRowsTest, EachTraitGivesWhatItSaysOnce) {
    for (const CharacterTable* character : gamedata::All<CharacterTable>()) {
        Become(character->TID);
        const Stats before = StatsOf(Mine());
        const int64_t power = CombatPowerOf(Mine());
        for (const Skill_TraitTable* trait : gamedata::All<Skill_TraitTable>()) {
            if (!(trait->ConditionClass & character->ClassType) || Traits::IsSkill(*trait)) continue;
            // Levels count from 1 but the lists in the row from 0, so level 3 reads entry 2.
            for (uint32_t level = 1; level <= trait->TraitMaxLevel; ++level) {
                const std::string text(GameCoreGroupLowData::GetLocaleByTid(trait->TraitDes.Get(level - 1)));
                SCOPED_TRACE(testing::Message() << character->TID << ", " << trait->TID << ": " << text);
                auto& presets = Mine().state.listSkillTraitInfo;
                // Each level is tried alone, not on top of the one before.
                presets.clear();
                auto& points = protocol::Add(presets).TraitMap;
                Traits::Changes change;
                change.Set(trait->TID, int32_t(level));
                // Starting from nothing, ToSave turns the chosen level into the entries that a
                // preset stores.
                for (const auto& [tid, value] : Traits::ToSave({}, change)) {
                    auto& entry = protocol::Add(points);
                    entry.key = tid;
                    entry.value = value;
                }
                EXPECT_THAT(Gains(before), Contains(Numbers(text).at(0)));
                // The power must grow by exactly what the row states, measured from the character
                // without the trait.
                EXPECT_EQ(CombatPowerOf(Mine()) - power, trait->CombatPower[level - 1]);
            }
        }
    }
}

// Whatever rows of gear, pets, runes and the like may give.
TEST_F(SkillRowsTest, EachStatChangesItsCharacter) {
    const Strength foe = StrengthOf(AddMonster(1003));
    const auto all = [&] {
        const Strength own = StrengthOf(*me);
        // The foe's chance to hit and the own swing are better when smaller, so they are negated.
        // Greater is then better throughout, and one comparison serves for all.
        std::vector<float> worth{ChanceToHit(own, foe), -ChanceToHit(foe, own), -own.swing};
        for (const auto& [least, most] : own.attacks) worth.push_back(float(least + most));
        for (const int32_t value : {own.defense, own.magicDefense, own.critical}) worth.push_back(float(value));
        for (const auto stat : {TotalMoveSpeed, TotalWeight, TotalMaxHealthPoint, TotalMaxManaPoint,
                                TotalHealthRegenFixedPoint, TotalManaRegenFixedPoint})
            worth.push_back(float(StatsOf(Mine()).at(stat)));
        return worth;
    };
    const std::vector<float> before = all();
    constexpr uint32_t kPotentials = 600;  // of creatures, which count as others
    for (const StatInfoTable* stat : gamedata::All<StatInfoTable>()) {
        if (stat->StatType >= kPotentials) continue;
        // Replaces the whole map, so just one stat is raised at a time. With a DivideValue of 100
        // this adds 2000.
        more = {{eActorStat(stat->StatType), 20 * int32_t(stat->DivideValue)}};
        const std::vector<float> now = all();
        // A stat that moves none of these values has no effect on the character.
        EXPECT_NE(now, before) << stat->TID;
        for (size_t i = 0; i < now.size(); ++i) EXPECT_GE(now[i], before[i]) << stat->TID << ": " << i;
    }
}
