// What the members of a party learn of each other.
#include <algorithm>

#include "gamedata/lookups/Dungeon.h"
#include "platform/time/Clock.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/record_character.h"

using namespace projectvosk_messages;
using platform::Clock;
using projectvosk_enum::eContentsType;
using razevazurov_urediv::PartyBuffInfo;
using razevazurov_urediv::PartyCharacterInfo;

namespace practice {

namespace {

// What the others were told of a member last.
struct Told {
    double seenAt = 0;  // in the world
    // Zeros differ from the values of a living member, so the first look at one who is in the
    // world is told at once.
    uint32_t hp = 0, maxHp = 0, mp = 0, stage = 0;
    // Level 0 means that nothing was noted yet; TellProgress then stores the values without
    // telling them.
    std::tuple<uint32_t, int64_t, int32_t> progress;  // level, power, and the tower's next floor
    platform::Vector3 at;
    std::vector<uint64_t> effects;
};
// Kept per server and keyed by cuid. The members tick drops the entry of whoever it finds without
// a party, so if he joins again he starts with an empty record.
struct ToldOfMembers {
    std::map<uint64_t, Told> members;
};

// Compares the member as he stands now with what was told last, and sends one notice with health,
// stage and position if something differs. Whoever has no actor in the world is passed over and
// his record stays, so the comparison goes on from there once he is back.
void TellHealth(PracticeServer& server, const Party& party, uint64_t cuid, Told& told) {
    const auto [actor, stage] = WhereIs(server, cuid);
    if (!actor) return;
    const auto& health = HealthOf(*actor);
    constexpr float kStep = 3;  // metres
    // Height is left out. The distance runs from the last position told, not from the last look,
    // so slow steps add up: at 1 metre a tick, 1, 2 and 3 metres stay quiet and the fourth is
    // told.
    const bool hasMoved = std::hypot(actor->position.x - told.at.x, actor->position.z - told.at.z) > kStep;
    if (health.CurHp == told.hp && health.MaxHp == told.maxHp && health.CurMp == told.mp && stage->tid == told.stage &&
        !hasMoved)
        return;
    // The record changes only together with a notice. Storing the position on the quiet ticks as
    // well would hide a slow walk for good.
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
    // An effect with 2.5 seconds left gives 2500. One that has just run out gives 1, so neither
    // zero nor a negative duration is sent.
    buff.DurationMilliSec = int32_t(std::max(1., (effect.ends - Clock::RealSeconds()) * 1000));
    buff.StackCount = 1;
    return buff;
}

// Works out the difference between the ids told last and those on the actor now: new ids go out as
// upserts, missing ones as removals. Only ids are compared, so a changed end under the same id
// sends nothing.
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
    // Replaced after both loops, since both still need the old list. A member without an actor
    // returns before this, so what changed meanwhile is told when he is back.
    told.effects = std::move(now);
}

// The one above the highest that was cleared today.
int32_t NextFloorOf(const Character& character) {
    // Stays 0 when no entry counts, which makes floor 1 the next. With floors 3 and 5 cleared
    // since the daily reset the result is 6; if 6 is also the last floor, clearing it gives 6
    // again, because of the cap below.
    int32_t cleared = 0;
    for (const auto& floor : character.state.listTowerProofInfo)
        if (!HasReset(eResetTimeType::Day, floor->last_reward_dt))
            cleared = std::max(cleared, int32_t(floor->floor_num));
    return std::min(
        cleared + 1,
        int32_t(GameCoreGroupLowData::GetStageTowerInfoByLastFloor(eContentsType::eContentsType_ProofTower)));
}

void TellProgress(PracticeServer& server, const Party& party, uint64_t cuid, Told& told) {
    // Neighbours have no Player, so their level and power aren't followed here.
    const Player* player = server.game.FindPlayer(cuid);
    if (!player) return;
    const std::tuple now(LevelOf(*player->character), CombatPowerOf(*player->character),
                         NextFloorOf(*player->character));
    // Stores the new values whether or not they are told. From (0, 0, 0) to (5, 1200, 3) nothing
    // goes out; a later change to (6, 1300, 3) does.
    const auto before = std::exchange(told.progress, now);
    if (std::get<0>(before) && before != now) TellMember(server, party, cuid);  // the first they heard when he came
}

// A shared target is let go when it falls or is left behind.
void CheckTarget(PracticeServer& server, Party& party) {
    if (!party.target) return;
    // The target is looked for on the leader's stage. If he is in no stage, or has moved to
    // another one, it counts as left behind.
    const Stage* stage = WhereIs(server, party.leader).stage;
    const Actor* target = stage ? stage->Find(party.target) : nullptr;
    if (target && !target->IsDead()) return;
    NotiTargetShare notice;
    // The exchange clears the party's target and still leaves the old id for the notice, so the
    // next tick finds no target and the release is told once.
    notice.TargetActorOID = std::exchange(party.target, 0);
    notice.IsReleseTarget = true;
    TellParty(server, party, notice);
}

// The answer is or-ed in, so a yes that is already there stays. Actors without a player leave it
// as it was.
Fellow inParty{[](const Actor& by, const Actor& other, bool& isOne) {
    isOne |= by.player && std::ranges::count(CompanyOf(by.player->server, by.Id()).members, other.Id());
}};

// Signing in comes before having an actor, so the cuid is just noted here; WelcomeBack sends the
// party once he stands in the world.
LoginAnswer signIn{[](Player& player, ResCharacterLogin&) {
    const uint64_t cuid = player.character->Cuid();
    if (Party* party = PartyOf(player.server, cuid)) party->comeBack.push_back(cuid);
}};
void WelcomeBack(PracticeServer& server, Party& party) {
    // The test itself does the sending: false keeps the cuid for the next tick, true removes it
    // after both notices went out.
    std::erase_if(party.comeBack, [&](uint64_t cuid) {
        Player* player = server.game.FindPlayer(cuid);
        if (!player || !ActorOf(*player)) return false;
        NotiPartySignupAccept notice;
        notice.party_info = InfoOf(server, party);
        // InfoOf leaves out the signups. They are added for the leader alone, to a message built
        // for this one player.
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
    // Collected first, so that no list of signups is being walked while StrikeOffSignups changes
    // it.
    std::vector<uint64_t> gone;
    for (const Party& party : server.parts.Get<Parties>().all)
        for (const auto& each : party.signups)
            if (!IsThere(server, each->cuid)) gone.push_back(each->cuid);
    for (const uint64_t cuid : gone) StrikeOffSignups(server, cuid);
}

// The order matters: stale records go first, then members who are gone, then their signups, and
// only what is left is told about. Those gone are collected before Leave runs, because Leave
// changes the lists of members being walked.
Tick members{0.5, [](PracticeServer& server, double) {
                 auto& told = server.parts.Get<ToldOfMembers>().members;
                 std::erase_if(told, [&](const auto& each) { return !PartyOf(server, each.first); });
                 std::vector<uint64_t> gone;
                 for (const Party& party : server.parts.Get<Parties>().all)
                     for (const uint64_t cuid : party.members)
                         if (IsGone(server, cuid, told[cuid].seenAt)) gone.push_back(cuid);
                 for (const uint64_t cuid : gone) Leave(server, cuid);
                 ForgetWhoIsGone(server);
                 for (Party& party : server.parts.Get<Parties>().all) {
                     // In a party of neighbours alone there is no player to tell, so it is
                     // skipped.
                     if (std::ranges::all_of(party.members, [](uint64_t cuid) { return FindNeighbour(cuid); }))
                         continue;
                     WelcomeBack(server, party);
                     CheckTarget(server, party);
                     for (const uint64_t cuid : party.members) {
                         // A member seen for the first time gets an empty record from the lookup,
                         // which makes TellHealth and TellEffects tell all they find.
                         TellHealth(server, party, cuid, told[cuid]);
                         TellEffects(server, party, cuid, told[cuid]);
                         TellProgress(server, party, cuid, told[cuid]);
                         // Neighbours follow the leader, and a leading neighbour follows nobody.
                         // It is set anew on each tick, so a change of leader reaches them by the
                         // next one.
                         if (Actor* actor = FindNeighbour(cuid) ? WhereIs(server, cuid).actor : nullptr)
                             actor->companion = cuid == party.leader ? 0 : party.leader;
                     }
                 }
             }};

}  // namespace

// Neighbours are read from their table, players from their saved character, which also works while
// they are away. A cuid that is neither keeps just its number and an empty health.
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
    // The actor's health is the current one and replaces the saved one, so this has to come after
    // the branches above.
    if (const auto [actor, stage] = WhereIs(server, cuid); actor) info.HpInfo.Ensure() = HealthOf(*actor);
    // A neighbour outside the world has had no health set so far; this gives him an empty one, so
    // the field is there in each answer.
    info.HpInfo.Ensure();
    return info;
}

// Takes its values from MemberInfo, so that this notice and the full party info can't disagree.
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
        // Set after the assignment above, which would overwrite it. The slot is the place in the
        // list: if the second of three leaves, the third moves from slot 2 to slot 1.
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

}  // namespace practice
