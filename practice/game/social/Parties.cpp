#include "practice/game/social/Parties.h"

#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/PartyTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/record_character.h"
#include "rules/dungeons/StageGate.h"
#include "rules/party/MyParty.h"

using namespace projectvosk_messages;
using platform::Clock;
using projectvosk_enum::eContentsType;
using projectvosk_enum::ePartyState;
using razevazurov_urediv::PartyBuffInfo;
using razevazurov_urediv::PartyCharacterInfo;

namespace practice {

namespace {

// What the others were told of a member last.
struct Told {
    double seenAt = 0;  // in the world
    uint32_t hp = 0, maxHp = 0, mp = 0, stage = 0;
    std::tuple<uint32_t, int64_t, int32_t> progress;  // level, power, and the tower's next floor
    platform::Vector3 at;
    std::vector<uint64_t> effects;
};
struct ToldOfMembers {
    std::map<uint64_t, Told> members;
};

void TellHealth(PracticeServer& server, const Party& party, uint64_t cuid, Told& told) {
    const auto [actor, stage] = WhereIs(server, cuid);
    if (!actor) return;
    const auto& health = HealthOf(*actor);
    constexpr float kStep = 3;  // metres
    const bool hasMoved = std::hypot(actor->position.x - told.at.x, actor->position.z - told.at.z) > kStep;
    if (health.CurHp == told.hp && health.MaxHp == told.maxHp && health.CurMp == told.mp && stage->tid == told.stage &&
        !hasMoved)
        return;
    told.hp = health.CurHp, told.maxHp = health.MaxHp, told.mp = health.CurMp;
    told.stage = stage->tid, told.at = actor->position;
    NotiPartyMemberHPUpdate notice;
    notice.Cuid = cuid;
    notice.HpInfo.Ensure() = health;
    notice.stage_tid = stage->tid;
    notice.position.Ensure() = ToMessage(actor->position);
    notice.channel_id = 1;
    TellParty(server, party, notice);
}

PartyBuffInfo BuffOf(const Effect& effect) {
    PartyBuffInfo buff;
    buff.AbilityOID = effect.id;
    buff.SkillAbilityTid = effect.ability;
    buff.DurationMilliSec = int32_t(std::max(1., (effect.ends - Clock::RealSeconds()) * 1000));
    buff.StackCount = 1;
    return buff;
}

void TellEffects(PracticeServer& server, const Party& party, uint64_t cuid, Told& told) {
    const auto [actor, stage] = WhereIs(server, cuid);
    if (!actor) return;
    std::vector<uint64_t> now;
    for (const Effect& effect : EffectsOf(*actor)) {
        now.push_back(effect.id);
        if (std::ranges::find(told.effects, effect.id) != told.effects.end()) continue;
        NotiUpsertPartyBuff notice;
        notice.Cuid = cuid;
        notice.BuffInfo.Ensure() = BuffOf(effect);
        TellParty(server, party, notice);
    }
    for (const uint64_t id : told.effects) {
        if (std::ranges::find(now, id) != now.end()) continue;
        NotiRemovePartyBuff notice;
        notice.Cuid = cuid;
        notice.BuffAbilityOID = id;
        TellParty(server, party, notice);
    }
    told.effects = std::move(now);
}

// The one above the highest that was cleared today.
int32_t NextFloorOf(const Character& character) {
    int32_t cleared = 0;
    for (const auto& floor : character.state.listTowerProofInfo)
        if (!HasReset(eResetTimeType::Day, floor->last_reward_dt))
            cleared = std::max(cleared, int32_t(floor->floor_num));
    return std::min(
        cleared + 1,
        int32_t(GameCoreGroupLowData::GetStageTowerInfoByLastFloor(eContentsType::eContentsType_ProofTower)));
}

void TellProgress(PracticeServer& server, const Party& party, uint64_t cuid, Told& told) {
    const Player* player = server.game.FindPlayer(cuid);
    if (!player) return;
    const std::tuple now(LevelOf(*player->character), CombatPowerOf(*player->character),
                         NextFloorOf(*player->character));
    const auto before = std::exchange(told.progress, now);
    if (std::get<0>(before) && before != now) TellMember(server, party, cuid);  // the first they heard when he came
}

// A shared target is let go when it falls or is left behind.
void CheckTarget(PracticeServer& server, Party& party) {
    if (!party.target) return;
    const Stage* stage = WhereIs(server, party.leader).stage;
    const Actor* target = stage ? stage->Find(party.target) : nullptr;
    if (target && !target->IsDead()) return;
    NotiTargetShare notice;
    notice.TargetActorOID = std::exchange(party.target, 0);
    notice.IsReleseTarget = true;
    TellParty(server, party, notice);
}

LoginAnswer signIn{[](Player& player, ResCharacterLogin&) {
    const uint64_t cuid = player.character->Cuid();
    if (Party* party = PartyOf(player.server, cuid)) party->comeBack.push_back(cuid);
}};
void WelcomeBack(PracticeServer& server, Party& party) {
    std::erase_if(party.comeBack, [&](uint64_t cuid) {
        Player* player = server.game.FindPlayer(cuid);
        if (!player || !ActorOf(*player)) return false;
        NotiPartySignupAccept notice;
        notice.party_info = InfoOf(server, party);
        if (cuid == party.leader) notice.party_info->party_signupinfo_list = party.signups;
        player->Send(notice);
        NotiChangePartyState state;
        state.state_id = party.state;
        player->Send(state);
        return true;
    });
}

// Nobody has to answer those who have left the game meanwhile.
void ForgetWhoIsGone(PracticeServer& server) {
    std::vector<uint64_t> gone;
    for (const Party& party : server.parts.Get<Parties>().all)
        for (const auto& each : party.signups)
            if (!IsThere(server, each->cuid)) gone.push_back(each->cuid);
    for (const uint64_t cuid : gone) StrikeOffSignups(server, cuid);
}

Tick members{0.5, [](PracticeServer& server, double) {
                 auto& told = server.parts.Get<ToldOfMembers>().members;
                 std::vector<uint64_t> gone;
                 for (const Party& party : server.parts.Get<Parties>().all)
                     for (const uint64_t cuid : party.members)
                         if (IsGone(server, cuid, told[cuid].seenAt)) gone.push_back(cuid);
                 for (const uint64_t cuid : gone) Leave(server, cuid);
                 ForgetWhoIsGone(server);
                 for (Party& party : server.parts.Get<Parties>().all) {
                     if (std::ranges::all_of(party.members, [](uint64_t cuid) { return FindNeighbour(cuid); }))
                         continue;
                     WelcomeBack(server, party);
                     CheckTarget(server, party);
                     for (const uint64_t cuid : party.members) {
                         TellHealth(server, party, cuid, told[cuid]);
                         TellEffects(server, party, cuid, told[cuid]);
                         TellProgress(server, party, cuid, told[cuid]);
                         if (Actor* actor = FindNeighbour(cuid) ? WhereIs(server, cuid).actor : nullptr)
                             actor->companion = cuid == party.leader ? 0 : party.leader;
                     }
                 }
             }};

struct Waiting {
    struct Call {
        double at;
        std::function<void(PracticeServer&)> call;
    };
    std::vector<Call> calls;
};
Tick later{0.2, [](PracticeServer& server, double) {
               auto& calls = server.parts.Get<Waiting>().calls;
               std::vector<Waiting::Call> due;
               std::erase_if(calls, [&](Waiting::Call& each) {
                   return each.at <= Clock::RealSeconds() && (due.push_back(std::move(each)), true);
               });
               for (const auto& each : due) each.call(server);
           }};

}  // namespace

void Later(PracticeServer& server, double seconds, std::function<void(PracticeServer&)> call) {
    server.parts.Get<Waiting>().calls.push_back({Clock::RealSeconds() + seconds, std::move(call)});
}

Party* Parties::Find(int64_t id) {
    const auto found = std::ranges::find(all, id, &Party::id);
    return found == all.end() ? nullptr : &*found;
}

Party* PartyOf(PracticeServer& server, uint64_t cuid) {
    for (Party& party : server.parts.Get<Parties>().all)
        if (std::ranges::find(party.members, cuid) != party.members.end()) return &party;
    return nullptr;
}

int MostMembers(const Party& party) {
    const PartyTable* row = GameCoreGroupLowData::GetPartyInfoByTid(party.goal);
    return UIPartyManager::GetPartyMaxMemberCntByPartyObjective(row ? row->PartyObjective : 0);
}

bool IsThere(PracticeServer& server, uint64_t cuid) {
    const Neighbour* neighbour = FindNeighbour(cuid);
    return neighbour ? IsSignedIn(server, *neighbour) : bool(server.game.FindPlayer(cuid));
}

bool IsGone(PracticeServer& server, uint64_t cuid, double& seenAt) {
    constexpr double kKeepsAPlace = 60;
    const bool isHeld = FindNeighbour(cuid) || server.game.FindPlayer(cuid) || InstanceOf(server, cuid);
    if (isHeld || !seenAt) seenAt = Clock::RealSeconds();
    return Clock::RealSeconds() - seenAt > kKeepsAPlace;
}

Whereabouts WhereIs(PracticeServer& server, uint64_t cuid) {
    // Also on the stages that belong to somebody.
    for (Player* player : server.game.Players())
        if (Stage* stage = StageOf(*player))
            if (Actor* actor = stage->Find(cuid)) return {actor, stage};
    for (const auto& [tid, stage] : server.parts.Get<Stages>().stages)
        if (Actor* actor = stage->Find(cuid)) return {actor, stage.get()};
    return {};
}

platform::Vector3 Whereabouts::Beside() const {
    constexpr float kStep = 2;
    const platform::Quaternion turn = platform::Quaternion::Euler({0, platform::Random::Range(0.f, 360.f), 0});
    return stage->OnGround(actor->position + turn * platform::Vector3::Forward() * kStep);
}

Whereabouts FindToVisit(Player& player, uint64_t cuid) {
    const Actor* own = ActorOf(player);
    Require(own && !own->IsDead(), eServerErrorCode::NotAlivePlayer);
    const Neighbour* neighbour = FindNeighbour(cuid);
    if (neighbour && IsSignedIn(player.server, *neighbour) && !WhereIs(player.server, cuid).actor &&
        !InstanceOf(player))
        Bring(*StageOf(player), *neighbour, own->position, 50);
    const Whereabouts there = WhereIs(player.server, cuid);
    if (const uint32_t quest = there.stage ? QuestBefore(there.stage->tid) : 0;
        quest && !HasDone(*player.character, quest))
        return {};
    if (there.actor && neighbour && !there.actor->fighting.target) {
        constexpr double kUntilHeIsThere = 10;
        there.stage->Stop(*there.actor);
        there.actor->thinksAt = Clock::RealSeconds() + kUntilHeIsThere;
    }
    return there;
}

razevazurov_urediv::TeleportResultInfo Visit(Player& player, uint64_t cuid, uint32_t itemRow, uint32_t countRow) {
    const auto config = [](uint32_t row) { return GameCoreGroupLowData::ConfigNumber(row); };
    const Whereabouts there = FindToVisit(player, cuid);
    const auto [actor, stage] = there;
    Require(actor, eServerErrorCode::Party_TeleportTargetNotFound);
    const uint32_t item = config(itemRow), count = config(countRow);
    Require(CountOf(*player.character, item) >= count, eServerErrorCode::NotEnoughStackItem);

    const platform::Vector3 place = there.Beside();
    if (Instance* run = InstanceOf(player); stage->isInstance) {
        Require(run && run->stage.get() == stage, eServerErrorCode::Teleport_InMode);
        run->MoveTo(player, place);
    } else {
        Travel(player, stage->tid, place);
    }
    razevazurov_urediv::TeleportResultInfo result;
    result.CostItemTid = item;
    result.UseItemCount = count;
    result.SetItemCount = TakeStack(player, item, count)->Cnt;
    return result;
}

PartyCharacterInfo MemberInfo(PracticeServer& server, uint64_t cuid) {
    PartyCharacterInfo info;
    info.Cuid = cuid;
    info.tower_proof_floor = 0;  // below 1: none
    if (const Neighbour* neighbour = FindNeighbour(cuid)) {
        info.Auid = 0;
        info.NickName = neighbour->name;
        info.CharacterTid = neighbour->character;
        info.level = neighbour->level;
        info.combat_power = neighbour->power;
        info.server_id = HomeServer(server);
    } else if (const Character* character = server.accounts.FindCharacter(cuid)) {
        const auto& own = character->Info();
        info.Auid = own.Auid;
        info.NickName = own.NickName;
        info.CharacterTid = own.CharacterTid;
        info.level = LevelOf(*character);
        info.combat_power = uint64_t(CombatPowerOf(*character));
        info.server_id = uint32_t(character->server);
        info.tower_proof_floor = NextFloorOf(*character);
        info.HpInfo.Ensure() = character->health;
        for (const Effect& effect : character->effects) protocol::Add(info.BuffInfos) = BuffOf(effect);
    }
    if (const auto [actor, stage] = WhereIs(server, cuid); actor) info.HpInfo.Ensure() = HealthOf(*actor);
    info.HpInfo.Ensure();
    return info;
}

void TellMember(PracticeServer& server, const Party& party, uint64_t cuid) {
    const PartyCharacterInfo info = MemberInfo(server, cuid);
    NotiSetPartyCharacterInfo notice;
    notice.Auid = info.Auid;
    notice.Cuid = info.Cuid;
    notice.combat_power = info.combat_power;
    notice.level = info.level;
    notice.tower_proof_floor = info.tower_proof_floor;
    notice.character_tid = info.CharacterTid;
    TellParty(server, party, notice);
}

protocol::Shared<razevazurov_urediv::PartyInfo> InfoOf(PracticeServer& server, const Party& party) {
    auto info = protocol::New<razevazurov_urediv::PartyInfo>();
    info->OwnerCuid = party.leader;
    for (size_t slot = 0; slot < party.members.size(); ++slot) {
        auto& member = protocol::Add(info->ChracterInfos);
        member = MemberInfo(server, party.members[slot]);
        member.PartySlot = uint32_t(slot);
    }
    info->DistributionType = party.distribution;
    info->TargetShareSuid = party.target;
    info->party_tid = party.goal;
    info->min_level = party.minLevel;
    info->max_level = party.maxLevel;
    info->bot_invite = party.wantsNeighbours;
    return info;
}

Party& Found(PracticeServer& server, uint64_t leader, uint32_t goal, int32_t minLevel, int32_t maxLevel) {
    auto& parties = server.parts.Get<Parties>();
    Party party;
    party.id = ++parties.last;
    party.leader = leader;
    party.goal = goal;
    party.minLevel = minLevel;
    party.maxLevel = maxLevel;
    party.members = {leader};
    party.isNeighbours = FindNeighbour(leader);
    StrikeOffSignups(server, leader);
    return parties.all.emplace_back(std::move(party));
}

void ComeTo(PracticeServer& server, uint64_t cuid, uint64_t host) {
    const Neighbour* neighbour = FindNeighbour(cuid);
    if (!neighbour || WhereIs(server, cuid).actor) return;
    if (const auto [actor, stage] = WhereIs(server, host); actor) Bring(*stage, *neighbour, actor->position, 6);
}

void StrikeOffSignups(PracticeServer& server, uint64_t cuid) {
    NotiRemovePartySignupList gone;
    gone.cuid_list.push_back(cuid);
    for (Party& party : server.parts.Get<Parties>().all)
        if (std::erase_if(party.signups, [=](const auto& each) { return each->cuid == cuid; }))
            if (Player* leader = server.game.FindPlayer(party.leader)) leader->Send(gone);
}

void Lead(PracticeServer& server, Party& party, uint64_t cuid) {
    Player* former = server.game.FindPlayer(std::exchange(party.leader, cuid));
    if (party.signups.empty()) return;
    if (former) {
        NotiRemovePartySignupList over;
        for (const auto& each : party.signups) over.cuid_list.push_back(each->cuid);
        former->Send(over);
    }
    if (Player* leader = server.game.FindPlayer(cuid)) {
        NotiAddPartySignupList waiting;
        waiting.party_signupinfo_list = party.signups;
        leader->Send(waiting);
    } else if (FindNeighbour(cuid)) {
        for (const auto& each : party.signups) AnswerSignup(server, party.id, each->cuid);
    }
}

void Join(PracticeServer& server, Party& party, uint64_t cuid) {
    StrikeOffSignups(server, cuid);
    party.members.push_back(cuid);
    for (const uint64_t member : party.members) ComeTo(server, member, FindNeighbour(cuid) ? party.leader : cuid);
    NotiEnterParty notice;
    notice.CharacterInfo.Ensure() = MemberInfo(server, cuid);
    notice.CharacterInfo->PartySlot = uint32_t(party.members.size() - 1);
    TellParty(server, party, notice, cuid);
    if (Player* player = server.game.FindPlayer(cuid)) {
        NotiChangePartyState state;
        state.state_id = party.state;
        player->Send(state);
    }
}

void Leave(PracticeServer& server, uint64_t cuid, bool isKicked) {
    Party* party = PartyOf(server, cuid);
    if (!party) return;
    server.parts.Get<ToldOfMembers>().members.erase(cuid);
    if (const auto [actor, stage] = WhereIs(server, cuid); actor) actor->companion = 0;
    if (isKicked) {
        NotiKickPartyMember notice;
        notice.leaveCuid = cuid;
        TellParty(server, *party, notice, party->leader);  // who asked for it has the answer
    }
    std::erase(party->members, cuid);
    std::erase(party->comeBack, cuid);
    if (Player* player = server.game.FindPlayer(cuid); player && party->state == ePartyState::ePartyState_InMode)
        GoBack(*player);
    const auto isPlayed = [&](uint64_t member) { return !FindNeighbour(member); };
    const bool goesOn = party->isNeighbours && FindNeighbour(party->leader);
    if (std::ranges::none_of(party->members, isPlayed) && !goesOn) {
        const Character* last = server.accounts.FindCharacter(cuid);
        if (last && party->state == ePartyState::ePartyState_InMode) BringHome(server, *party, *last);
        for (const uint64_t member : party->members)
            if (Actor* actor = WhereIs(server, member).actor) actor->companion = 0;
        return (void)server.parts.Get<Parties>().all.remove_if([=](const Party& each) { return &each == party; });
    }
    if (isKicked) return;
    const uint64_t next = party->leader == cuid ? *std::ranges::find_if(party->members, isPlayed) : 0;
    NotiLeaveParty notice;
    notice.leaveCuid = cuid;
    if (next) notice.OwnerCuid = next;
    TellParty(server, *party, notice);
    if (next) Lead(server, *party, next);
}

void Invite(PracticeServer& server, Party& party, Player& invited) {
    party.invited.push_back(invited.character->Cuid());
    NotiInvitePartyMessage notice;
    notice.owner_name = MemberInfo(server, party.leader).NickName;
    notice.party_tid = party.goal;
    notice.min_level = party.minLevel;
    notice.max_level = party.maxLevel;
    notice.server_id = uint32_t(invited.serverId);
    notice.member_count = int32_t(party.members.size());
    notice.party_oid = party.id;
    invited.Send(notice);
}

void CallForMembers(PracticeServer& server, const Party& party) {
    NotiPartyRecruit notice;
    notice.owner_name = MemberInfo(server, party.leader).NickName;
    notice.party_tid = int32_t(party.goal);
    notice.min_level = party.minLevel;
    notice.max_level = party.maxLevel;
    notice.cur_member_count = int32_t(party.members.size());
    notice.party_oid = party.id;
    for (Player* player : server.game.Players()) {
        if (PartyOf(server, player->character->Cuid()) && player->character->Cuid() != party.leader) continue;
        notice.server_id = uint32_t(player->serverId);
        player->Send(notice);
    }
}

void BringAlong(PracticeServer& server, const Party& party, Stage& stage, platform::Vector3 near) {
    for (const uint64_t cuid : party.members) {
        const Neighbour* neighbour = FindNeighbour(cuid);
        if (!neighbour) continue;
        if (const auto [actor, before] = WhereIs(server, cuid); actor) before->Remove(cuid);
        Bring(stage, *neighbour, near).companion = party.leader;
    }
}

void BringHome(PracticeServer& server, const Party& party, const Character& with) {
    BringAlong(server, party, server.parts.Get<Stages>().Get(with.state.CharInfo->LastStageId),
               ToVector(with.position));
}

void ChangeState(PracticeServer& server, Party& party, ePartyState state) {
    party.state = state;
    NotiChangePartyState notice;
    notice.state_id = state;
    TellParty(server, party, notice);
}

}  // namespace practice
