// Who cleared a step first on this server, and what victories mean for missions.
#include <map>

#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "practice/game/Answers.h"
#include "practice/game/dungeon/PveRun.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/social/Parties.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

using Winners = std::vector<protocol::Shared<razevazurov_urediv::ServerAchievementPartyMemberInfo>>;
struct FirstClears {
    std::map<uint32_t, Winners> ofSteps;
};

Victory remember{[](PveRun& run) {
    const uint32_t stage = run.stage->tid;
    const auto* step = GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(stage);
    const bool isFirst =
        step && step->SeverFirstClearMission && !run.server.parts.Get<FirstClears>().ofSteps.contains(step->TID);
    for (const Instance::Member& member : run.Members()) {
        Player* player = run.server.game.FindPlayer(member.cuid);
        Character* character = run.server.accounts.FindCharacter(member.cuid);
        if (!character) continue;
        const Owner who = player ? Owner(*player) : Owner(run.server, *character);
        CountForQuests(who, eQuestObjectiveType::QuestObjectiveType_StageClear, stage);
        if (isFirst) CountForQuests(who, eQuestObjectiveType::QuestObjectiveType_ServerFirstStageClear, stage);
    }
    if (!isFirst || run.Members().empty()) return;
    auto& winners = run.server.parts.Get<FirstClears>().ofSteps[step->TID];
    const Party* party = PartyOf(run.server, run.Members()[0].cuid);
    for (const uint64_t cuid : party ? party->members : std::vector{run.Members()[0].cuid}) {  // neighbours, too
        const auto who = MemberInfo(run.server, cuid);
        auto& winner = protocol::Add(winners);
        winner.is_owner = !party || party->leader == cuid;
        winner.cuid = cuid;
        winner.nickname = who.NickName;
        winner.character_tid = who.CharacterTid;
        winner.combat_power_point = who.combat_power;
        winner.server_id = who.server_id;
    }
}};

On<ReqVerazidedoru, Step::CharacterSelected> tell{[](Player& player, auto& request, auto& answer) {
    answer.dungeon_stage = request.dungeon_stage;
    const auto& all = player.server.parts.Get<FirstClears>().ofSteps;
    if (const auto found = all.find(request.dungeon_stage); found != all.end()) answer.party_members = found->second;
}};

}  // namespace
