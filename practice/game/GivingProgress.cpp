// Creatures, experience and quests.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Book.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"

using namespace GameCoreGroupLowData;

namespace practice {

// Shared by both kinds of creature. A star grade of 0 stands for the one of birth; any other has
// to lie between birth and `most`. With 2 and 5, a 0 becomes 2, 4 stays 4, and 1 or 6 is refused
// before anything is added.
template <class T>
static Shared<T> Hatch(Owner to, std::vector<Shared<T>>& among, uint32_t tid, uint32_t starGrade, uint32_t birth,
                       uint32_t most) {
    Require(!starGrade || (starGrade >= birth && starGrade <= most), eServerErrorCode::WrongGameData);
    T& creature = protocol::Add(among);
    creature.Gsn = to.server.accounts.NewSerial();
    creature.Tid = tid;
    creature.Grade = starGrade ? starGrade : birth;
    creature.RegDT = Accounts::Now();
    to.server.accounts.MarkChanged();
    return among.back();
}

// The tid is checked first, because the grades are looked up by it.
Shared<PolymorphInfo> GivePolymorph(Owner to, uint32_t tid, uint32_t starGrade) {
    Require(GetPolymorphInfoByTid(tid), eServerErrorCode::PolymorphInfoDataNotFound);
    const auto made = Hatch(to, to.State().listPolymorphInfo, tid, starGrade, GetPolymorphBirthStarGrade(tid),
                            GetPolymorphMaxStarGradeByPolymorphTid(tid));
    // The book gets the grade of the finished creature, not the argument, which may be 0.
    WriteIntoBook(to, projectvosk_enum::eSummonBookType::SummonBookDbType_Polymorph, tid, made->Grade);
    return made;
}

Shared<PetInfo> GivePet(Owner to, uint32_t tid, uint32_t starGrade) {
    Require(GetPetInfoByTid(tid), eServerErrorCode::PetInfoDataNotFound);
    const auto made =
        Hatch(to, to.State().listPetInfo, tid, starGrade, GetPetBirthStarGrade(tid), GetPetMaxStarGradeByPetTid(tid));
    WriteIntoBook(to, projectvosk_enum::eSummonBookType::SummonBookDbType_Pet, tid, made->Grade);
    return made;
}

// Reward types other than these two pass without a check. The count is added to what is owned:
// with 98 owned and a limit of 100, 2 more fit and 3 are refused.
void RequireRoomForDrawn(const Character& character, uint32_t rewardType, uint64_t count) {
    constexpr uint32_t kPolymorph = 2, kPet = 3;
    const auto fits = [=](uint32_t most, const auto& owned) {
        return owned.size() + count <= uint64_t(ConfigNumber(most));
    };
    Require(rewardType != kPolymorph || fits(config::MostPolymorphs, character.state.listPolymorphInfo),
            eServerErrorCode::PolymorphMax);
    Require(rewardType != kPet || fits(config::MostPets, character.state.listPetInfo), eServerErrorCode::PetMax);
}

// Stores the experience within its limits, then works out the level from it and handles what a new
// highest level brings. Without a player the record changes and the quests hear of it all the
// same; only the notices fall away.
void GiveExp(Owner to, int64_t exp) {
    auto& info = to.character.Info();
    const uint64_t before = info.Exp;
    // Starts from what the character has, so `most - before` below can't go under 0 even if that
    // is more than the table's highest total.
    uint64_t most = before;
    for (const LevelTable* level : GetLevelList()) most = std::max(most, uint64_t(level->TotalExp));
    // The loss is turned into a positive number in unsigned arithmetic, which works for the lowest
    // int64 too, where a plain minus would overflow. With 50 left and a loss of 80, only 50 is
    // taken.
    if (exp < 0)
        info.Exp = before - std::min(before, uint64_t(0) - uint64_t(exp));
    else
        info.Exp = before + std::min(uint64_t(exp), most - before);
    to.server.accounts.MarkChanged();
    if (to.player) {
        projectvosk_messages::NotiCharacterExpsSet notice;
        notice.Exp = uint64_t(info.Exp);
        to.player->Send(std::move(notice));
    }

    // Both levels from before are kept: `highest` tells whether points are due, `last` whether the
    // level moved now. A character who once reached 5, fell to 4 and comes back to 5 has risen,
    // but not to a new height.
    const uint32_t highest = info.MaxAchieveLevel, last = GetLevelByTotalExp(before),
                   level = GetLevelByTotalExp(info.Exp);
    const bool isNew = level > highest;
    using enum projectvosk_enum::eCalcStatReason;
    if (to.player && level != last) TellStats(*to.player, isNew ? CalcStatReason_Level : CalcStatReason_None);
    if (isNew) {
        // Adds up each level that was passed, since one gain can jump several: from a highest of 3
        // to 6 the points of 4, 5 and 6 are given. This needs the old `highest`, which is why it
        // was read beforehand.
        for (const LevelTable* row : GetLevelList())
            if (row->Level > highest && row->Level <= level) info.StatPoint = info.StatPoint + row->GetStatPoint;
        info.MaxAchieveLevel = level;
        ReachForQuests(to, projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_Level, level);
    }
    // A lost level gets no notice of this kind. The points below are read after the additions
    // above, so the notice tells the new total.
    if (!to.player || level <= last) return;
    projectvosk_messages::NotiLevelUp notice;
    notice.Level = level;
    notice.StatPoint = uint32_t(info.StatPoint);
    notice.exp = uint64_t(info.Exp);
    notice.IsRestore = !isNew;
    to.player->Send(std::move(notice));
    if (isNew) RefreshLook(*to.player);
}

// Follows the points to their grade, the grade to its ability and the ability to its options, and
// adds the first fixed value of each to the stat that it names. Options for the same stat add up,
// and unknown ones are skipped. It reads the stored Tendency, so GiveTendency stores the new value
// before it calls TellStats.
static StatSource alignment{[](const Character& character, AddedStats& stats) {
    const TendencyTable* grade = GetTendencyByCurTendencyPoint(character.Info().Tendency);
    const Skill_AbilityTable* ability = grade ? GetSkillAbilityByTid(grade->GetTendencyAbility) : nullptr;
    if (!ability) return;
    for (const uint32_t tid : ability->AbilityValue)
        if (const auto* option = GetSkillAbilityOptionByTid(tid))
            stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
}};

void GiveTendency(Owner to, int64_t points) {
    auto& tendency = to.character.Info().Tendency;
    // Taken before the change, because `tendency` refers to the stored value. Comparing the rows
    // afterwards shows whether the grade changed, and only then are the stats told again.
    const TendencyTable* before = GetTendencyByCurTendencyPoint(tendency);
    // The inner limit keeps the sum from overflowing when `points` is extreme; the outer one holds
    // the result between the table's two ends.
    tendency = int32_t(std::clamp<int64_t>(tendency + std::clamp<int64_t>(points, INT32_MIN, INT32_MAX),
                                           GetChaoticMinTendencyPoint(), GetLowfulMaxTendencyPoint()));
    to.server.accounts.MarkChanged();
    if (to.player && GetTendencyByCurTendencyPoint(tendency) != before) TellStats(*to.player);
    Actor* actor = to.player ? ActorOf(*to.player) : nullptr;
    if (!actor) return;
    // The actor has a Tendency of its own, which has to follow the character's. Without a player
    // or an actor the change is only stored.
    actor->info.Tendency = tendency;
    projectvosk_messages::NotiTendencyTypeSet notice;
    notice.TargetActorOID = actor->Id();
    notice.Tendency = tendency;
    notice.SelfDefenseTarget = actor->info.SelfDefenseTarget;
    StageOf(*to.player)->Tell(*actor, notice);
}

// Refuses an unknown quest, so SetQuestProgress can dereference the row after calling this.
static auto Objectives(uint32_t questTid) {
    const Quest_InfoTable* row = GetQuestInfo(questTid);
    Require(row, eServerErrorCode::NotFoundQuestTData);
    return GetQuestObjectiveInfosByGroup(row->Objective);
}

Shared<QuestNormalInfo> SetQuestProgress(Owner of, uint32_t questTid, std::array<uint32_t, 3> progress) {
    size_t index = 0;
    // Each objective caps its own place, and the rest is cleared below. If two objectives need 10
    // and 1, then {12, 0, 7} becomes {10, 0, 0}. A fourth objective would have no place and is
    // passed over.
    for (const Quest_ObjectiveTable* objective : Objectives(questTid))
        if (index < progress.size()) progress[index] = std::min(progress[index], objective->CompleteValue), ++index;
    std::fill(progress.begin() + ptrdiff_t(index), progress.end(), 0);

    const Quest_InfoTable& row = *GetQuestInfo(questTid);
    auto& quests = of.State().listQuestNormalInfo;
    // There is one record for each quest group, so another quest of the same group takes over the
    // record instead of adding one.
    auto found = std::ranges::find_if(quests, [&](const auto& quest) { return quest->quest_group == row.Group; });
    if (found == quests.end()) {
        protocol::Add(quests).quest_group = row.Group;
        // Adding may move the list's storage, so the old iterator can't be used any more; the new
        // record is the last.
        found = quests.end() - 1;
    }
    QuestNormalInfo& quest = **found;
    const int64_t now = Accounts::Now();
    // Only a change of quest starts the dates anew. Setting the progress of the same quest again
    // keeps its registration and completion dates.
    if (quest.quest_tid != questTid) {
        quest.quest_tid = questTid;
        quest.quest_level = row.Order;
        quest.quest_complete_dt = kNoDate;
        quest.quest_reg_dt = now;
    }
    quest.quest_progress_1 = progress[0];
    quest.quest_progress_2 = progress[1];
    quest.quest_progress_3 = progress[2];
    quest.progress_upd_dt = quest.last_upd_dt = now;
    of.server.accounts.MarkChanged();
    if (of.player) {
        projectvosk_messages::NotiQuestUpdate notice;
        notice.quest_normal_info.push_back(*found);
        of.player->Send(std::move(notice));
    }
    return *found;
}

bool IsQuestDone(const QuestNormalInfo& quest) {
    const uint32_t progress[] = {quest.quest_progress_1, quest.quest_progress_2, quest.quest_progress_3};
    size_t index = 0;
    // The index moves on only within the three places, so later objectives don't count. A quest
    // without objectives is done, and an unknown one is refused by Objectives. With needs of 10
    // and 1, a progress of {10, 0, 0} isn't done.
    for (const Quest_ObjectiveTable* objective : Objectives(quest.quest_tid))
        if (index < std::size(progress) && progress[index++] < objective->CompleteValue) return false;
    return true;
}

}  // namespace practice
