// Who cleared a step first on this server, and what victories mean for missions.
#include <map>

#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "practice/game/Answers.h"
#include "practice/game/dungeon/PveRun.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/social/Parties.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

using Winners = std::vector<protocol::Shared<razevazurov_urediv::ServerAchievementPartyMemberInfo>>;
// Shared by the whole server and keyed by the step's TID. The mere presence of a key means that
// the step has been cleared, even if its list were empty.
struct FirstClears {
    static constexpr std::string_view kName = "firstClears";
    std::map<uint32_t, Winners> ofSteps;
    void Keep(Keeper& keep) { keep("ofSteps", ofSteps); }
};

Victory remember{[](PveRun& run) {
    const uint32_t stage = run.stage->tid;
    const auto* step = GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(stage);
    auto& clears = run.server.accounts.shared.Get<FirstClears>().ofSteps;
    // Settled once before the loop, so that all members of the winning run count as first. Steps
    // without a SeverFirstClearMission are never recorded.
    const bool isFirst = step && step->SeverFirstClearMission && !clears.contains(step->TID);
    for (const Instance::Member& member : run.Members()) {
        Player* player = run.server.game.FindPlayer(member.cuid);
        // A member without a player in the game is still counted through the stored character; one
        // with no character is skipped.
        Character* character = run.server.accounts.FindCharacter(member.cuid);
        if (!character) continue;
        const Owner who = player ? Owner(*player) : Owner(run.server, *character);
        CountForQuests(who, eQuestObjectiveType::QuestObjectiveType_StageClear, stage);
        if (isFirst) CountForQuests(who, eQuestObjectiveType::QuestObjectiveType_ServerFirstStageClear, stage);
    }
    // Indexing the map below creates the key, so a run without members has to leave first, or the
    // step would be taken with no winners.
    if (!isFirst || run.Members().empty()) return;
    Winners& winners = clears[step->TID];
    const Party* party = PartyOf(run.server, run.Members()[0].cuid);
    // The winners are the party of the run's first member, not the run's member list. Without a
    // party that member stands alone and is marked as owner.
    for (const uint64_t cuid : party ? party->members : std::vector{run.Members()[0].cuid}) {  // neighbours, too
        const auto who = MemberInfo(run.server, cuid);
        auto& winner = protocol::Add(winners);
        winner.is_owner = !party || party->leader == cuid;
        winner.cuid = cuid;
        winner.nickname = who.NickName;
        winner.character_tid = who.CharacterTid;
        winner.combat_power_point = who.combat_power;
        winner.server_id = who.server_id;
        const Guild* guild = Guilds::Of(run.server).FindOf(cuid);
        // Without a guild the entry stays in the list and its guild fields are simply not filled.
        if (!guild) continue;
        winner.guild_name = guild->info->Name;
        winner.guild_icon_id = guild->info->MarkIconId;
        winner.guild_back_id = guild->info->MarkBackgroundId;
    }
    run.server.accounts.MarkChanged();
}};

On<ReqVerazidedoru, Step::CharacterSelected> tell{[](Player& player, auto& request, auto& answer) {
    answer.dungeon_stage = request.dungeon_stage;
    // Looked up with find, because indexing would add a key and the step would then pass for
    // cleared. Where nothing is found, party_members is left as it is.
    const auto& all = player.server.accounts.shared.Get<FirstClears>().ofSteps;
    if (const auto found = all.find(request.dungeon_stage); found != all.end()) answer.party_members = found->second;
}};

}  // namespace
