/*
 * Asks the server about dungeons whose reset falls on today, then tells badges and screens that
 * the numbers may have changed. Each of four kinds of dungeon has its own routine, which picks the
 * rows that were reset, builds their questions and awaits them one after another. The answers
 * aren't read here: a routine only waits for them before it sends its events.
 */
#include "world/services/DungeonInfoUpdate.h"

#include "client/model/contents/Dungeons.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Contents.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/scene/Answer.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/time/OpenHours.h"

using namespace GameCoreGroupLowData;
using platform::Routine;
using platform::Task;

namespace {

// Seconds to wait for one answer before going on to the next question, so a silent server delays
// the events but can't hold them back.
constexpr double kPatience = 5;

// Reduces the reply to a bool, so that these questions fit into one vector with those about
// dungeon times.
Task<bool> AskRewards(uint32_t dungeon, uint32_t step) {
    co_return bool(co_await MClient::OnReqDungeonLimitRewardInfo(dungeon, step));
}

// What there is to ask for one dungeon.
std::vector<Task<bool>> Questions(eContentsType type, const Stage_DungeonTable& dungeon) {
    std::vector<Task<bool>> questions;
    // Without reward records there is nothing to ask for accessory dungeons and for the default
    // case. Treasure dungeons go by the time records instead.
    const auto records = NetData::GetDungeonLimitRewardInfos(dungeon.TID, 0, false);
    switch (type) {
        case eContentsType::AccessoryDungeon:
            for (const auto& record : records) questions.push_back(AskRewards(dungeon.TID, record->dungeon_sub_id));
            break;
        case eContentsType::TreasureDungeon:
            // Goes through the groups whose time is already known, whichever treasure dungeon led
            // here.
            for (const auto& record : NetData::GetDungeonTimeInfos())
                questions.push_back(UILogic::AskDungeonTime(record->DungeonGroup));
            break;
        default: {
            // One question is enough here, for the first step of the dungeon's group, and only if
            // both a record and a step exist.
            const auto steps = GetStageDungeonSubInfoListByGroup(dungeon.DungeonSubGroup.Get(0));
            if (!records.empty() && !steps.empty()) questions.push_back(AskRewards(dungeon.TID, steps.First()->TID));
        }
    }
    return questions;
}

// A question is sent when its turn to be awaited comes, so one kind has at most one open at a
// time. With two questions and no answers the events come after about 10 seconds.
Routine Update(eContentsType type, eReddotContentsType badge) {
    for (const Stage_DungeonTable* dungeon : GetStageDungeonInfoListByContentsType(type))
        if (CharacterMgr::CheckRestDungeonInfo(*dungeon))
            for (Task<bool>& question : Questions(type, *dungeon))
                co_await platform::Within(kPatience, std::move(question));
    // Sent even if nothing was reset or no answer came, so listeners can count on one event for
    // each kind and run.
    Tell(ports::SendReddotEvent, badge, eEventType::DungeonUpdate, 0, 0);
    Tell(events::DungeonInfosUpdate, type);
}

}  // namespace

// The routines run side by side: a slow answer about one kind doesn't delay the events of the
// others.
void CharacterMgr::StartDungeonInfoUpdate() {
    using platform::Routines;
    Routines::Start(Update(eContentsType::AccessoryDungeon, eReddotContentsType::AccessoryDungeon));
    Routines::Start(Update(eContentsType::RuneDungeon, eReddotContentsType::RuneDungeon));
    Routines::Start(Update(eContentsType::CrestDungeon, eReddotContentsType::CrestDungeon));
    Routines::Start(Update(eContentsType::TreasureDungeon, eReddotContentsType::TimeDungeon));
}
// Weekly dungeons count only on their own day: on a Monday a ResetDay of 2 is on and one of 4
// isn't. Cycles other than these two give false, so such dungeons are never asked about here.
bool CharacterMgr::CheckRestDungeonInfo(const Stage_DungeonTable& dungeon) {
    enum ResetCycle { EveryDay = 1, EveryWeek = 2 };
    return dungeon.ResetCycle == EveryDay ||
           (dungeon.ResetCycle == EveryWeek && OpenHours::IsOn(dungeon.ResetDay, ServerTime::Now()));
}

static platform::Bind startUpdate{ports::StartDungeonInfoUpdate, CharacterMgr::StartDungeonInfoUpdate};
