/*
 * Sets up a small world with tables, a character, quest records and monsters, then times
 * RecvHandler::OnMessage on quest updates built in place. The order of the setup matters: tables
 * come first, then the character and records that refer to their rows, then the player and the
 * monsters. Timing starts once the unit list has filled, so spawning is not measured, while
 * building the notice is.
 */
#include <benchmark/benchmark.h>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/receive/RecvHandler.h"
#include "client/time/QuestReset.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "protocol/message_contents.h"
#include "world/units/TestActors.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

constexpr uint32_t kLines = 300, kMonsters = 1000;

// Builds a JSON array with {0} replaced by 1 to count. The outer braces are added after
// formatting, so the pattern holds none but its placeholders: "TID": {0} with a count of 2 gives
// [{"TID": 1},{"TID": 2}].
std::string Rows(std::string_view columns, uint32_t count = kLines) {
    std::string rows;
    for (uint32_t i = 1; i <= count; ++i) rows += (i > 1 ? ",{" : "{") + platform::Format(columns, i) + "}";
    return "[" + rows + "]";
}

// A monster falls, and the server tells of the quest that counts it, among 300 hunts. All monsters in sight look anew
// whether somebody wants them. Goal: 1 ms.
void AKillCounts(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Character", R"([{"TID": 1, "ClassGroup": 1, "ClassType": 1}])");
    tables.Set("Level", R"([{"TID": 1, "Level": 1, "NeedExp": 10}])");
    tables.Set("Quest_Info",
               Rows(R"("TID": {0}, "QuestType": 2, "Group": {0}, "Order": 1, "ClassType": 1, "Objective": {0})"));
    tables.Set("Quest_Objective",
               Rows(R"("TID": {0}, "Group": {0}, "ObjectiveType": 281, "Value1": "{0}", "CompleteValue": 1000000)"));
    // Gives 500 rows. The monsters spawned below use TIDs 301 to 500, beyond the 1 to 300 that the
    // objectives hold in Value1.
    tables.Set("Monster", Rows(R"("TID": {0}, "MonsterGrade": 1)", kLines + 200));
    auto character = protocol::New<NetData::CharData>();
    character->CharacterTid = 1;
    character->MaxAchieveLevel = 1;
    NetData::SetCharInfo(character);
    Tell(ports::ClearQuestRecords);
    // One number serves as TID and group, as in the Quest_Info rows above, where both are {0}.
    const auto told = [](uint32_t quest, uint32_t kills) {
        auto record = protocol::New<NetData::QuestNormalData>();
        record->quest_tid = record->quest_group = quest;
        record->quest_progress_1 = kills;
        return record;
    };
    for (uint32_t quest = 1; quest <= kLines; ++quest) NetData::AddQuestNormalInfoData(told(quest, 0));

    test::Hills hills;
    NetData::SetActorBaseInfo(test::Actor(1, test::kPlayerType, 0, {}));
    CharacterMgr::Init({});
    // Ids start at 2 because the player has 1. The 1000 monsters share 200 TIDs, five of each, and
    // stand 30 to a row.
    for (uint32_t i = 0; i < kMonsters; ++i)
        CharacterMgr::AddCreateUnitReadyData(test::Actor(i + 2, test::kMonsterType, kLines + 1 + i % 200,
                                                         {float(i % 30) * 5 - 75, 0, float(i / 30) * 4 - 70}),
                                             {});
    while (CharacterMgr::GetUnitList().size() < kMonsters) world.Frame(0.05);
    // Counts on through all iterations, so that no update repeats the last one. The goal of
    // 1000000 keeps quest 150 unfinished during a run of ordinary length.
    uint32_t kills = 0;
    for (auto _ : state) {
        auto notice = protocol::New<projectvosk_messages::NotiQuestUpdate>();
        notice->quest_normal_info.push_back(told(kLines / 2, ++kills));
        RecvHandler::OnMessage(Vud::MessageType(notice->messageType), notice);
    }
    CharacterMgr::Drop();
    NetData::DestroyGameObject();
}
BENCHMARK(AKillCounts)->Unit(benchmark::kMillisecond);

}  // namespace
