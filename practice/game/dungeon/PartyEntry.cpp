// A party is asked whether it enters a content together, and goes in once more than half have agreed.
#include <algorithm>
#include <functional>
#include <map>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/math/Random.h"
#include "practice/game/Answers.h"
#include "practice/game/dungeon/DungeonRun.h"
#include "practice/game/dungeon/TowerRun.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "rules/party/MyParty.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// What a party is being asked, from ask until enter or EndQuestion. The run is not built while
// answers come in: makeRun holds the chosen rows and is called only on entry. A member missing
// from answers has not replied yet, which differs from a false.
struct Question {
    uint32_t stage = 0;
    size_t leastMembers = 1;
    std::function<std::shared_ptr<Instance>(PracticeServer&)> makeRun;
    std::map<uint64_t, bool> answers;
};
// Keyed by party id, so a party has one open question at most.
struct Questions {
    std::map<int64_t, Question> ofParties;
};

// The tower is found by tid alone, other contents by tid and sub_tid together. Rows that don't
// exist are refused here, so makeRun can use them unchecked.
Question QuestionOf(const ReqPartyEnterModeAgree& request) {
    using namespace GameCoreGroupLowData;
    if (request.mode_type == projectvosk_enum::eContentsType::eContentsType_ProofTower) {
        const auto* floor = GetStageTowerInfoByTid(request.tid);
        Require(floor, eServerErrorCode::EnterStageERROR_DisableStage);
        // The floor of 1 also keeps a negative setting from turning into a huge number in the cast
        // to size_t.
        return {.stage = floor->Stage,
                .leastMembers = size_t(std::max(1, GetConfigValue1_Tid(config::FewestPartyMembersInProvingTower))),
                .makeRun = [floor](PracticeServer& server) { return MakeProvingRun(server, *floor); }};
    }
    const auto* dungeon = GetStageDungeonInfoByTid(request.tid);
    const auto* step = GetStageDungeonSubInfoByTid(request.sub_tid);
    Require(dungeon && step && CheckStageDungeonInfoTodayUse(request.tid),
            eServerErrorCode::EnterStageERROR_DisableStage);
    return {.stage = step->DungeonStage,
            .leastMembers = dungeon->EnterPartyMinCnt,
            .makeRun = [dungeon, step](PracticeServer& server) {
                return std::make_shared<DungeonRun>(server, *dungeon, *step);
            }};
}

// It may have been founded for something that takes more.
void RequireSize(const Party& party, uint32_t contents) {
    Require(int(party.members.size()) <= UIPartyManager::GetPartyMaxMemberCntByPartyObjective(contents),
            eServerErrorCode::Party_MemberCount);
}

// Asking, cancelling and entering all pass through here, so only the leader can do them.
Party& LedParty(Player& player) {
    Party* party = PartyOf(player.server, player.character->Cuid());
    Require(party && party->leader == player.character->Cuid(), eServerErrorCode::GameServerError);
    return *party;
}

bool IsInRun(PracticeServer& server, const Party& party) {
    return std::ranges::any_of(party.members, [&](uint64_t cuid) { return InstanceOf(server, cuid); });
}
// Whoever goes with players is nowhere when their run has ended.
bool IsAtHome(PracticeServer& server, const Party& party) {
    // Being out of a run is enough for players, but a neighbour must also have an actor in the
    // world again.
    return !IsInRun(server, party) && std::ranges::all_of(party.members, [&](uint64_t cuid) {
        return !FindNeighbour(cuid) || WhereIs(server, cuid).actor;
    });
}

// Unanswered. It may have been asked to try a run again.
void EndQuestion(PracticeServer& server, Party& party) {
    // Erasing does nothing if no question is open, so cancelling without one is harmless.
    server.parts.Get<Questions>().ofParties.erase(party.id);
    using enum projectvosk_enum::ePartyState;
    // A party asked in the middle of a run goes back to InMode, and comeHome will release it
    // later. One that is at home returns to Base.
    ChangeState(server, party, IsAtHome(server, party) ? ePartyState_Base : ePartyState_InMode);
    TellParty(server, party, NotiPartyEnterModeAgreeCancel(), party.leader);
}

// Works by id because a neighbour's answer arrives late: the party or the question may be gone by
// then, and the answer is dropped. Answering twice replaces the first answer.
void Take(PracticeServer& server, int64_t partyId, uint64_t member, bool agrees) {
    Party* party = server.parts.Get<Parties>().Find(partyId);
    auto& questions = server.parts.Get<Questions>().ofParties;
    const auto question = questions.find(partyId);
    if (!party || question == questions.end()) return;
    question->second.answers[member] = agrees;
    NotiPartyEnterModeAgreeAck notice;
    notice.cuid = member;
    notice.is_agree = agrees;
    TellParty(server, *party, notice);
}

On<ReqPartyEnterModeAgree> ask{[](Player& player, auto& request, auto&) {
    Party& party = LedParty(player);
    // This and the checks below come before anything is stored, so a refused request leaves an
    // earlier question and the party's state untouched.
    const Question question = QuestionOf(request);
    RequireSize(party, uint32_t(request.mode_type));
    const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(question.stage);
    // Neighbours have to reach the entrance level as well. A stage without a row is refused with
    // the same code.
    for (const uint64_t cuid : party.members)
        Require(stage && MemberInfo(player.server, cuid).level >= stage->EntranceLevel.Get(0),
                eServerErrorCode::ContensOpenCondition_Level);
    // Asking again replaces the old question and starts with no answers. The leader's own consent
    // is not entered here either; it has to come as an answer like the others.
    player.server.parts.Get<Questions>().ofParties[party.id] = question;
    ChangeState(player.server, party, projectvosk_enum::ePartyState::ePartyState_EnterModeAgree);
    NotiPartyEnterModeAgree notice;
    notice.mode_type = request.mode_type;
    notice.tid = request.tid;
    notice.sub_tid = request.sub_tid;
    TellParty(player.server, party, notice);
    // The reply comes after one to three seconds, so the task carries the ids and not a reference
    // to the party, which may not last that long.
    for (const uint64_t cuid : party.members)  // neighbours like to come
        if (FindNeighbour(cuid))
            Later(player.server, double(platform::Random::Range(1.f, 3.f)),
                  [party = party.id, cuid](PracticeServer& server) { Take(server, party, cuid, true); });
}};

On<ReqPartyEnterModeAgreeAck> answer{[](Player& player, auto& request, auto&) {
    const uint64_t cuid = player.character->Cuid();
    const Party* party = PartyOf(player.server, cuid);
    Require(party, eServerErrorCode::GameServerError);
    Take(player.server, party->id, cuid, request.is_agree);
}};

On<ReqPartyEnterModeAgreeCancel> cancel{
    [](Player& player, auto&, auto&) { EndQuestion(player.server, LedParty(player)); }};

On<ReqPartyEnterMode> enter{[](Player& player, auto&, auto&) {
    Party& party = LedParty(player);
    auto& questions = player.server.parts.Get<Questions>().ofParties;
    const auto found = questions.find(party.id);
    Require(found != questions.end(), eServerErrorCode::GameServerError);
    // Copied, because the entry is erased before makeRun is called.
    const Question question = found->second;
    const auto agreed = std::ranges::count_if(question.answers, [](const auto& each) { return each.second; });
    // Nobody may have said no, and more than half must have said yes. In a party of four, three
    // agree and the fourth may stay silent; two are too few, and a single no blocks entry even
    // against three.
    Require(size_t(agreed) == question.answers.size() && size_t(agreed) > party.members.size() / 2 &&
                party.members.size() >= question.leastMembers,
            eServerErrorCode::GameServerError);
    questions.erase(found);
    std::vector<Instance::Member> members;
    // Everybody in the party goes in, including those who never answered.
    for (const uint64_t cuid : party.members) members.push_back({.cuid = cuid});
    const auto run = question.makeRun(player.server);
    // The run receives its members here, so this has to precede the lookup of the leader's place
    // below.
    Start(run, members);
    ChangeState(player.server, party, projectvosk_enum::ePartyState::ePartyState_InMode);
    BringAlong(player.server, party, *run->stage, run->Find(player.character->Cuid())->place);
}};

// Once none of its players is in a run any more, a party may take others in again.
Tick comeHome{1, [](PracticeServer& server, double) {
                  using enum projectvosk_enum::ePartyState;
                  for (Party& party : server.parts.Get<Parties>().all) {
                      // Only the leader can enter or cancel, so a question whose leader is gone
                      // would stay open forever. Ending it may set InMode, which the next check
                      // then handles in the same pass.
                      if (party.state == ePartyState_EnterModeAgree && !IsThere(server, party.leader))
                          EndQuestion(server, party);
                      if (party.state != ePartyState_InMode) continue;
                      Player* home = nullptr;
                      for (const uint64_t cuid : party.members) {
                          Player* player = server.game.FindPlayer(cuid);
                          // The first member found in the game is taken, and the leader replaces
                          // that choice if present.
                          if (player && (!home || cuid == party.leader)) home = player;
                      }
                      // With no player in the game, or with one member still in a run, the party
                      // stays InMode and is looked at again on a later tick.
                      if (!home || IsInRun(server, party)) continue;
                      BringHome(server, party, *home->character);
                      ChangeState(server, party, ePartyState_Base);
                  }
              }};

}  // namespace
