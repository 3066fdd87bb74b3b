/*
 * Works out which dungeon steps suit the player's level, then feeds both the badges and the
 * suggestions from that one choice. Table rows become steps, the steps are cut down to the last
 * two in reach plus those beyond, and the badge rules or Suggested() pick from what is left. The
 * steps hold bare pointers to table rows, and their level comes from the stage. Being in reach is
 * worked out anew at each call, so a list made before a level-up can be out of date after it.
 */
#include "features/dungeon/Steps.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/dungeons/LimitedRewards.h"

using namespace GameCoreGroupLowData;
using Steps = std::vector<DungeonStep>;
using enum eEventType;

// The limit is inclusive: a step of level 50 is in reach at level 50.
bool DungeonStep::IsInReach() const { return NetData::GetCharInfoCurrentLevel() >= level; }
// Asks with step id 0 for the dungeon as a whole, otherwise with the id of this step. Both
// pointers have to be set, apart from step when the whole dungeon is asked for.
bool DungeonStep::HasClearReward(bool ofWholeDungeon) const {
    return UILogic::GetDungeonLimitRewardCntInfo(dungeon->TID, ofWholeDungeon ? 0 : step->TID).isClearReward;
}

namespace {

// Takes the steps of the first sub group. A step whose stage is not found is dropped, so whoever
// gets a step from here can count on its stage being there.
Steps StepsOf(const Stage_DungeonTable& dungeon) {
    Steps steps;
    for (const Stage_DungeonSubTable* step : GetStageDungeonSubInfoListByGroup(dungeon.DungeonSubGroup.Get(0)))
        if (const auto* stage = GetStageInfoByTid(step->DungeonStage))
            steps.push_back({eContentsType(dungeon.ContentsType), &dungeon, step, stage->EntranceLevel.Get(0)});
    return steps;
}

// Splits by reach, cuts the front of the reachable part and puts the rest behind it. At level 50,
// steps of 10, 30, 50, 70 and 90 become 30, 50, 70, 90. Nothing is sorted here: "best" means last
// in the order of the table.
Steps WithoutTheEasy(const Steps& all) {
    constexpr size_t kBest = 2;
    Steps kept, beyond;
    for (const DungeonStep& step : all) (step.IsInReach() ? kept : beyond).push_back(step);
    if (kept.size() > kBest) kept.erase(kept.begin(), kept.end() - kBest);
    kept.insert(kept.end(), beyond.begin(), beyond.end());
    return kept;
}

// The best in reach and the one after it.
void Suggest(const Steps& candidates, Steps& to) {
    // Needs the reachable steps at the front, as WithoutTheEasy() leaves them. With 30, 50, 70, 90
    // at level 50, two are in reach, so first is 1 and last is 3: 50 and 70 are added. With none
    // in reach the range is 0 to 1, which gives just the first step. The clamp below covers a
    // player who has reached them all, and an empty list.
    const size_t inReach = size_t(std::ranges::count_if(candidates, &DungeonStep::IsInReach)),
                 first = inReach ? inReach - 1 : 0, last = inReach ? inReach + 1 : 1;
    for (size_t at = first; at < std::min(last, candidates.size()); ++at) to.push_back(candidates[at]);
}

// ---- badges, while rewards are left

void Mark(const DungeonStep& step, bool ofWholeDungeon, ReddotMgr::Ids& marked) {
    if (step.IsInReach() && step.HasClearReward(ofWholeDungeon)) marked.push_back(step.step->TID);
}

ReddotMgr::Rule accessory{
    eReddotContentsType::AccessoryDungeon, {DungeonUpdate, LevelUp, DungeonClear}, [] {
        ReddotMgr::Values values;
        // Accessory rewards are counted for each step, hence the false, so one step can be marked
        // while its neighbour is not.
        if (GetContentsIsOpenByContentsType(eContentsType::AccessoryDungeon))
            for (const DungeonStep& step : DungeonSteps::Candidates(eContentsType::AccessoryDungeon))
                Mark(step, false, values.main);
        return values;
    }};
ReddotMgr::Rule crest{eReddotContentsType::CrestDungeon, {DungeonUpdate, LevelUp, DungeonClear}, [] {
                          ReddotMgr::Values values;
                          // Crest rewards are counted for the dungeon as a whole, so its reachable
                          // candidates are marked together or not at all.
                          if (GetContentsIsOpenByContentsType(eContentsType::CrestDungeon))
                              for (const DungeonStep& step : DungeonSteps::Candidates(eContentsType::CrestDungeon))
                                  Mark(step, true, values.main);
                          return values;
                      }};
// Today's tabs too, by their groups of steps.
ReddotMgr::Rule rune{eReddotContentsType::RuneDungeon, {DungeonUpdate, LevelUp, DungeonClear}, [] {
                         ReddotMgr::Values values;
                         if (!GetContentsIsOpenByContentsType(eContentsType::RuneDungeon)) return values;
                         for (const auto* dungeon : GetStageDungeonInfoListByContentsType(eContentsType::RuneDungeon)) {
                             // Remembers the size so that the group id is added just when this
                             // dungeon marked something. If it was 2 and two steps are marked, it
                             // is 4, and the group follows them as the fifth id.
                             const size_t before = values.main.size();
                             if (CheckStageDungeonInfoTodayUse(dungeon->TID))
                                 for (const DungeonStep& step : DungeonSteps::Candidates(*dungeon))
                                     Mark(step, true, values.main);
                             if (values.main.size() > before) values.main.push_back(dungeon->DungeonSubGroup.Get(0));
                         }
                         return values;
                     }};
ReddotMgr::Rule time{eReddotContentsType::TimeDungeon, {DungeonUpdate, LevelUp}, [] {
                         ReddotMgr::Values values;
                         // Both kinds of content have to be open. The ids here are dungeon groups,
                         // not steps: a group is marked while it has seconds left.
                         if (GetContentsIsOpenByContentsType(eContentsType::Dungeon) &&
                             GetContentsIsOpenByContentsType(eContentsType::TreasureDungeon))
                             for (const auto& record : NetData::GetDungeonTimeInfos())
                                 if (NetData::GetDungeonRemainSec(record->DungeonGroup) > 0)
                                     values.main.push_back(record->DungeonGroup);
                         return values;
                     }};

}  // namespace

// Joins the steps of the dungeons of this kind before trimming, so the limit of two counts for the
// kind and not for each dungeon. Two dungeons with steps of 10 and 20 each leave, at level 20, the
// pair of the second.
Steps DungeonSteps::Candidates(eContentsType contents) {
    Steps all;
    for (const auto* dungeon : GetStageDungeonInfoListByContentsType(contents))
        for (const DungeonStep& step : StepsOf(*dungeon)) all.push_back(step);
    return WithoutTheEasy(all);
}
Steps DungeonSteps::Candidates(const Stage_DungeonTable& dungeon) { return WithoutTheEasy(StepsOf(dungeon)); }

Steps DungeonSteps::Suggested() {
    Steps suggested;
    if (GetContentsIsOpenByContentsType(eContentsType::AccessoryDungeon))
        Suggest(Candidates(eContentsType::AccessoryDungeon), suggested);
    if (GetContentsIsOpenByContentsType(eContentsType::RuneDungeon))
        for (const auto* dungeon : GetStageDungeonInfoListByContentsType(eContentsType::RuneDungeon)) {
            const Steps steps = Candidates(*dungeon);
            // The check for an empty list has to come before steps[0]. One step is enough to ask,
            // because the reward is looked up for the whole dungeon and the step plays no part in
            // it.
            if (CheckStageDungeonInfoTodayUse(dungeon->TID) && !steps.empty() && steps[0].HasClearReward(true))
                Suggest(steps, suggested);
        }
    if (GetContentsIsOpenByContentsType(eContentsType::CrestDungeon))
        Suggest(Candidates(eContentsType::CrestDungeon), suggested);
    for (const auto& record : NetData::GetDungeonTimeInfos())
        if (const auto* dungeon = GetStageDungeonInfoByDungeonGroup(record->DungeonGroup)) {
            Steps steps = Candidates(*dungeon);
            // Sets the kind for these steps whatever their row says, so that they come out as one
            // kind of content. The list is a copy, so the change stays in this result.
            for (DungeonStep& step : steps) step.contents = eContentsType::TreasureDungeon;
            Suggest(steps, suggested);
        }
    return suggested;
}
