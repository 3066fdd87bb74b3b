/*
 * Keeps a book of each species and star grade that was owned, completes collections from it, and
 * turns both into stats and combat power. WriteIntoBook takes in what is new: it extends the
 * character's lists, notifies the player, merges the lists with the account's through ShareBook
 * and then has the stats told anew. At login the same merge runs before the answer is filled, so a
 * character also gets what others of the account have earned. The bonuses aren't stored here:
 * bookStats and bookPower derive them from the character's lists through ForEachSkill.
 */
#include "practice/game/creatures/Book.h"

#include <algorithm>

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Kinds.h"
#include "protocol/message_contents.h"
#include "rules/skills/Abilities.h"

using namespace projectvosk_messages;
using projectvosk_enum::eSummonBookType;

namespace practice {

namespace {

// The account's: what one of its characters ever had, all of them know.
struct SummonBook {
    static constexpr std::string_view kName = "summonBook";
    std::vector<Shared<razevazurov_urediv::SummonBookInfo>> entries;
    std::vector<uint32_t> petCollections, polymorphCollections;
    void Keep(Keeper& keep) {
        keep("entries", entries);
        keep("petCollections", petCollections);
        keep("polymorphCollections", polymorphCollections);
    }
};

// Afterwards both lists hold the same set by key, though perhaps in another order: {1, 2} and {2,
// 3} become {1, 2, 3} and {2, 3, 1}. Nothing is removed from either.
void Unite(auto& ours, auto& theirs, auto key) {
    const auto add = [&](auto& to, const auto& from) {
        for (const auto& each : from)
            if (!std::ranges::count(to, std::invoke(key, each), key)) to.push_back(each);
    };
    add(ours, theirs);
    // Ours is the full union by now, so this gives theirs whatever it still lacks.
    add(theirs, ours);
}

void ShareBook(Player& player) {
    auto& book = player.account->kept.Get<SummonBook>();
    ResCharacterLogin& state = player.State();
    // The star grade is part of the key: grade 2 of a species that is known at grade 1 is an entry
    // of its own.
    Unite(book.entries, state.listSummonBookInfo,
          [](const auto& entry) { return std::pair(uint32_t(entry->summon_id), uint32_t(entry->star_grade)); });
    Unite(book.petCollections, state.listPetCollectionTid, std::identity());
    Unite(book.polymorphCollections, state.listPolymorphCollectionTid, std::identity());
}

LoginAnswer tellBook{[](Player& player, ResCharacterLogin& answer) {
    // Has to come before the copies below, or the answer would lack what other characters added to
    // the account's book.
    ShareBook(player);
    answer.listSummonBookInfo = player.State().listSummonBookInfo;
    answer.listPetCollectionTid = player.State().listPetCollectionTid;
    answer.listPolymorphCollectionTid = player.State().listPolymorphCollectionTid;
}};

}  // namespace

static bool HasEntry(const ResCharacterLogin& state, uint32_t tid) {
    return std::ranges::any_of(state.listSummonBookInfo, [=](const auto& entry) { return entry->summon_id == tid; });
}

// Those that hold all their members now.
template <class Collection, class Notice>
static void Complete(Owner to, std::vector<uint32_t>& complete, gamedata::List<uint32_t> Collection::*members) {
    Notice notice;
    for (const Collection* row : gamedata::All<Collection>()) {
        // What is complete already is skipped, so it is neither recorded nor announced a second
        // time.
        if (std::ranges::count(complete, row->TID)) continue;
        // A member counts at whatever star grade, since HasEntry compares the species alone.
        const auto held = std::ranges::count_if(row->*members, [&](uint32_t tid) { return HasEntry(to.State(), tid); });
        // The row's own count decides, not the length of its member list: with a condition of 2,
        // two held members out of three would do.
        if (held < int64_t(row->CollectionConditionCount)) continue;
        complete.push_back(row->TID);
        notice.collection_tid_array.push_back(row->TID);
    }
    // Without a player the collections above are recorded all the same, and only the notice is
    // dropped. Several completed at once share one notice.
    if (notice.collection_tid_array.empty() || !to.player) return;
    to.player->Send(std::move(notice));
}

void WriteIntoBook(Owner to, eSummonBookType type, uint32_t tid, uint32_t starGrade) {
    auto& state = to.State();
    const bool isKnown = std::ranges::any_of(state.listSummonBookInfo, [=](const auto& entry) {
        return entry->summon_id == tid && entry->star_grade == starGrade;
    });
    // A grade that is known already changes nothing: its date stays, and no notice goes out.
    if (isKnown) return;
    auto& entry = protocol::Add(state.listSummonBookInfo);
    entry.summon_type = type;
    entry.summon_id = tid;
    entry.star_grade = starGrade;
    entry.summon_book_reg_dt = Accounts::Now();
    if (to.player) {
        NotiSummonBook notice;
        // The new entry is still the last one here. ShareBook, further down, may append others
        // behind it.
        notice.summon_book_info = state.listSummonBookInfo.back();
        to.player->Send(std::move(notice));
    }
    // Has to follow the new entry, because members are looked up in the list it was added to.
    if (type == eSummonBookType::SummonBookDbType_Pet)
        Complete<Pet_CollectionTable, NotiPetCollection>(to, state.listPetCollectionTid, &Pet_CollectionTable::PetID);
    else
        Complete<Polymorph_CollectionTable, NotiPolymorphCollection>(to, state.listPolymorphCollectionTid,
                                                                     &Polymorph_CollectionTable::PolymorphID);
    to.server.accounts.MarkChanged();
    // The account is reached through the player. Without one, the entry waits in the character's
    // lists until ShareBook runs at a login.
    if (!to.player) return;
    ShareBook(*to.player);
    // Comes last, since the merged entries and the collections both count towards the stats.
    TellStats(*to.player);
}

// ---- what both add to their owner

// The skills of all entries and complete collections.
template <class Kind>
static void ForEachSkill(const ResCharacterLogin& state, const std::vector<uint32_t>& complete, auto use) {
    using creatures::TablesOf;
    // This list holds pets and polymorphs together. An entry counts for Kind only if Kind's lookup
    // has a row for its species and grade, and each grade of a species brings its own skill.
    for (const auto& entry : state.listSummonBookInfo)
        if (const auto* row = TablesOf<Kind>::Lookup::StarGradeOf(entry->summon_id, entry->star_grade))
            use(row->*TablesOf<Kind>::bookSkill);
    for (const uint32_t tid : complete)
        if (const auto* row = gamedata::Find<typename TablesOf<Kind>::Collection>(tid))
            use(row->CollectionRewardOption);
}
static void ForEachSkill(const Character& character, auto use) {
    const ResCharacterLogin& state = character.state;
    ForEachSkill<creatures::Pets>(state, state.listPetCollectionTid, use);
    ForEachSkill<creatures::Polymorphs>(state, state.listPolymorphCollectionTid, use);
}

static StatSource bookStats{[](const Character& character, AddedStats& stats) {
    ForEachSkill(character, [&](uint32_t skill) {
        // One skill may have several ability options. Each adds its first fixed value to the stat
        // it names, on top of what is there already.
        for (const uint32_t tid : SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill))
            if (const auto* option = GameCoreGroupLowData::GetSkillAbilityOptionByTid(tid))
                stats[projectvosk_enum::eActorStat(uint32_t(option->StatType))] += option->FixValue.Get(0);
    });
}};
static PowerSource bookPower{[](const Character& character, int64_t& power) {
    ForEachSkill(character, [&](uint32_t skill) {
        if (const auto* row = GameCoreGroupLowData::GetSkillInfoByTid(skill)) power += row->CombatPowerPoint;
    });
}};

}  // namespace practice
