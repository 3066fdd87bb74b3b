// What testers may ask for. Any other server refuses all of it.
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/contests/Standings.h"
#include "practice/game/dungeon/TowerRun.h"
#include "practice/game/presets/Presets.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_gm.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// Wrapped around the player where a handler first uses it, so the permission check runs before
// anything is given or changed. Require does not return when its condition fails, and a new
// command has to pass through here, or through Here, to be closed to ordinary servers.
Player& Tester(Player& player) {
    Require(player.server.isForTesters, eServerErrorCode::LoginError_InvalidParameter);
    return player;
}

On<ReqGMCommand_AddStackableItem> stack{[](Player& player, auto& request, auto& answer) {
    answer.Item = GiveStack(Tester(player), request.Tid, request.Cnt);
}};
On<ReqGMCommand_AddUniqueItem> unique{
    [](Player& player, auto& request, auto& answer) { answer.Item = GiveUnique(Tester(player), request.Tid); }};

On<ReqGMCommand_AddEquip> equip{[](Player& player, auto& request, auto& answer) {
    answer.Equip = GiveEquipment(Tester(player), request.Tid, request.EnchantGrade, request.PowerId);
    EquipmentInfo& item = *answer.Equip;
    // Type and grade go together: a grade sent without a type is ignored, and the item keeps what
    // GiveEquipment made.
    if (request.AttributeType.Specified()) {
        item.AttributeType = request.AttributeType;
        item.AttributeEnchantGrade = request.AttributeEnchantGrade;
    }
    // The id alone decides. Without one the slot keeps the option it was given, even if a value
    // was sent; with one, both id and value are replaced, so a new id is never left with an old
    // value.
    const auto option = [](auto& id, auto& value, const auto& wantedId, const auto& wantedValue) {
        if (!wantedId.Specified()) return;
        id = wantedId;
        value = wantedValue;
    };
    option(item.MagicOpitonId1, item.MagicOpitonValue1, request.MagicOpitonId1, request.MagicOpitonValue1);
    option(item.MagicOpitonId2, item.MagicOpitonValue2, request.MagicOpitonId2, request.MagicOpitonValue2);
    option(item.MagicOpitonId3, item.MagicOpitonValue3, request.MagicOpitonId3, request.MagicOpitonValue3);
    option(item.MagicOpitonId4, item.MagicOpitonValue4, request.MagicOpitonId4, request.MagicOpitonValue4);
}};

// Options that the tester names stand in place of those that chance has drawn.
On<ReqGMCommand_AddAccessory> accessory{[](Player& player, auto& request, auto& answer) {
    answer.Accessory = GiveAccessory(Tester(player), request.Tid);
    // The list is replaced whole, not merged: one named option leaves the accessory with just that
    // one. An empty list means no wish and keeps the drawn options.
    if (!request.Options.empty()) answer.Accessory->Options = request.Options;
}};
On<ReqGMCommand_AddCrest> crest{[](Player& player, auto& request, auto& answer) {
    answer.Crest = GiveCrest(Tester(player), request.Tid, request.EnchantGrade);
    // Unlike the options, this is set without a condition, so a request that leaves it at 0 gives
    // a crest with AwakeGrade 0.
    answer.Crest->AwakeGrade = uint32_t(request.AwakeGrade);
    if (!request.Options.empty()) answer.Crest->Options = request.Options;
}};
On<ReqGMCommand_AddRune> rune{[](Player& player, auto& request, auto& answer) {
    answer.Rune = GiveRune(Tester(player), request.Tid, request.EnchantGrade);
    if (!request.Options.empty()) answer.Rune->Options = request.Options;
}};

On<ReqGMCommand_AddPolymorph> polymorph{[](Player& player, auto& request, auto& answer) {
    answer.Info = GivePolymorph(Tester(player), request.Tid, request.StarGrade);
    // Needs the Gsn of the form just given, so it has to follow GivePolymorph.
    WearFirstForm(player, answer.Info->Gsn);
}};
On<ReqGMCommand_AddPet> pet{[](Player& player, auto& request, auto& answer) {
    answer.Info = GivePet(Tester(player), request.Tid, request.StarGrade);
    SummonFirstPet(player, answer.Info->Gsn);
}};

On<ReqGMCommand_AddExp> exp{[](Player& player, auto& request, auto& answer) {
    GiveExp(Tester(player), request.Exp);
    auto& info = player.character->Info();
    // The sum is made in 64 bits and stopped at zero, because the request may take points away.
    // With 100 points and -150 asked, the sum is -50 and 0 is stored; in unsigned 32 bits it would
    // have become 4294967246.
    const auto add = [](auto& points, int32_t more) {
        points = uint32_t(std::max<int64_t>(0, int64_t(points) + more));
    };
    add(info.HunterPoint, request.HunterPoint);
    add(info.WarPoint, request.WarPoint);
    GiveTendency(player, request.Tendency);
    // The answer carries the totals read back after the changes, not the amounts that were asked
    // for.
    answer.Exp = int64_t(info.Exp);
    answer.HunterPoint = int32_t(info.HunterPoint);
    answer.WarPoint = int32_t(info.WarPoint);
    answer.Tendency = info.Tendency;
}};

On<Req_GMCommand_SetQuestProgress> progress{[](Player& player, auto& request, auto& answer) {
    answer.quest_normal_info = SetQuestProgress(Tester(player), uint32_t(request.quest_tid),
                                                {request.progress_1, request.progress_2, request.progress_3});
}};
On<ReqGMCommand_QuestComplete> complete{[](Player& player, auto& request, auto& answer) {
    // Takes the same way as the progress command, with 4294967295 for each of the three counts. No
    // 32-bit goal can lie above that, so the quest's own goals need not be looked up here.
    answer.normal_quest_info = SetQuestProgress(Tester(player), request.quest_tid, {~0u, ~0u, ~0u});
}};

On<ReqGMCommand_AddBattleTicket> tickets{[](Player& player, auto& request, auto& answer) {
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    constexpr uint32_t kMost = 1000;
    // The limit holds for one request, not for the total: asking for 5000 adds 1000, and asking
    // again adds 1000 more. Taking the smaller number first also keeps the cast to int32_t in
    // range.
    StandingOf(Tester(player), battle).tickets += int32_t(std::min<uint32_t>(kMost, request.add_ticket_count));
    // Read after the addition, so that the tester is told the new count.
    answer.duel_mode_info.Ensure() = InfoOf(player, battle);
    player.Remember();
}};
On<ReqGMCommand_TowerClear> floor{[](Player& player, auto& request, auto&) {
    const auto* row = GameCoreGroupLowData::GetStageTowerInfoByTid(request.mode_tid);
    // An unknown floor is refused here, since the row is dereferenced below.
    Require(row, eServerErrorCode::LoginError_InvalidParameter);
    ClearFloor(Tester(player), *row);
    // The answer to this command stays empty. A player who has TowerInfinityInfo is sent it in a
    // message of its own, filled after ClearFloor; for others there is nothing to tell.
    if (!player.State().TowerInfinityInfo) return;
    ResTowerInfinityHarvest told;  // the only message that tells of the endless tower outside of it
    told.tower_infinity_info = player.State().TowerInfinityInfo;
    player.Send(std::move(told));
}};

// Checks both the permission and that the player stands on a stage with an actor. The handlers
// below dereference ActorOf(player) without a check of their own and rely on this call coming
// first.
Stage& Here(Player& player) {
    Stage* stage = StageOf(Tester(player));
    Require(stage && ActorOf(player), eServerErrorCode::NotFoundUser);
    return *stage;
}

On<ReqGMCommand_Dmg> damage{[](Player& player, auto& request, auto&) {
    Stage& stage = Here(player);
    Actor* target = stage.Find(request.TargetActorOID);
    // A target that is dead or an Npc is refused with the same error as one that is not on this
    // stage.
    Require(target && !target->IsDead() && !target->Is(eActorType::Npc), eServerErrorCode::NotFoundUser);
    constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
    // A negative amount becomes 0, so the command cannot heal. 5000000000 becomes 2147483647,
    // which can still be negated within int32_t.
    ChangeHealth(stage, *target, -int32_t(std::clamp<int64_t>(request.Damage, 0, kMost)), 0, ActorOf(player)->Id());
}};

On<ReqGMCommand_SummonMoster> summon{[](Player& player, auto& request, auto&) {
    Stage& stage = Here(player);
    const auto* row = gamedata::Find<MonsterTable>(request.monster_tid);
    Require(row, eServerErrorCode::LoginError_InvalidParameter);
    constexpr float kAway = 3;
    const Actor& own = *ActorOf(player);
    // A direction counts only if it is both flagged and present. Otherwise the monster is turned
    // half round from the tester's own yaw, so 90 gives 270.
    const float yaw = request.spawn_direction && request.directrion ? float(request.directrion->y) : own.yaw + 180;
    stage.Add(MakeMonster(*row, stage.PlaceWithin(own.position, kAway), yaw));
}};

}  // namespace
