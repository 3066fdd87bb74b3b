/*
 * Gives each operator command a callable constant that fills the listed members of its message in
 * order. Those made with AtOnce don't wait in the queue, while the two guild acquisition commands
 * and the tower clear are Queued. Summoning a monster is a function, because it looks up the tid
 * and converts an angle first.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_gm.h"

// What testers and operators may ask of the server.
namespace MClient {

using namespace projectvosk_messages;

// The constant and its message differ only by the underscore: ReqGMCommandAddEquip sends
// ReqGMCommand_AddEquip. A constant named exactly like its message would hide it, and the
// initializer would then need the namespace spelled out.
inline constexpr auto ReqGMCommandAddEquip =
    AtOnce(&ReqGMCommand_AddEquip::Tid, &ReqGMCommand_AddEquip::EnchantGrade, &ReqGMCommand_AddEquip::PowerId);
inline constexpr auto ReqGMCommandAddUniqueItem = AtOnce(&ReqGMCommand_AddUniqueItem::Tid);
// The tid comes before the count: (1001, 5) sets Tid to 1001 and Cnt to 5.
inline constexpr auto ReqGMCommandAddStackableItem =
    AtOnce(&ReqGMCommand_AddStackableItem::Tid, &ReqGMCommand_AddStackableItem::Cnt);
inline constexpr auto ReqGMCommandAddPolyMorph =
    AtOnce(&ReqGMCommand_AddPolymorph::Tid, &ReqGMCommand_AddPolymorph::StarGrade);
inline constexpr auto ReqGMCommandAddPet = AtOnce(&ReqGMCommand_AddPet::Tid, &ReqGMCommand_AddPet::StarGrade);
// Its message starts with Req_GMCommand, unlike the others here. The quest is followed by three
// progress values, each with its own member, so a call gives them in order.
inline constexpr auto OnReqGMCommandSetQuestProgress =
    AtOnce(&Req_GMCommand_SetQuestProgress::quest_tid, &Req_GMCommand_SetQuestProgress::progress_1,
           &Req_GMCommand_SetQuestProgress::progress_2, &Req_GMCommand_SetQuestProgress::progress_3);
inline constexpr auto ReqGMCommandAddExp = AtOnce(&ReqGMCommand_AddExp::Exp);
// Waits its turn in the queue, unlike ReqGMCommandAddEquip, and takes no PowerId.
inline constexpr auto OnReqGMCommand_AddEquipToGuildAcquire =
    Queued(&ReqGMCommand_AddEquipToGuildAcquire::Tid, &ReqGMCommand_AddEquipToGuildAcquire::EnchantGrade);
inline constexpr auto OnReqGmCommand_AddStackableItemToGuildAcquire =
    Queued(&ReqGMCommand_AddStackableItemToGuildAcquire::Tid, &ReqGMCommand_AddStackableItemToGuildAcquire::Cnt);
inline constexpr auto OnReqGMCommandAddAccessory = AtOnce(&ReqGMCommand_AddAccessory::Tid);
inline constexpr auto OnReqGMCommandAddCrest =
    AtOnce(&ReqGMCommand_AddCrest::Tid, &ReqGMCommand_AddCrest::EnchantGrade);
inline constexpr auto OnReqGMCommandAddRune = AtOnce(&ReqGMCommand_AddRune::Tid, &ReqGMCommand_AddRune::EnchantGrade);
inline constexpr auto ReqGMCommandAddBattleTicket =
    AtOnce(&ReqGMCommand_AddBattleTicket::battle_tid, &ReqGMCommand_AddBattleTicket::add_ticket_count);
inline constexpr auto OnReqGMCommandForceGuildDungeonOpen = AtOnce(&ReqGMCommand_ForceGuildDungeonOpen::DungeonTid);
inline constexpr auto OnReqGMCommandQuestComplete = AtOnce(&ReqGMCommand_QuestComplete::quest_tid);
// A mode is named together with its contents type, and the type goes first.
inline constexpr auto OnReqGMCommandTowerClear =
    Queued(&ReqGMCommand_TowerClear::contents_type, &ReqGMCommand_TowerClear::mode_tid);
// The target comes first, then the damage dealt to it.
inline constexpr auto ReqGMCommandTakeDamage = AtOnce(&ReqGMCommand_Dmg::TargetActorOID, &ReqGMCommand_Dmg::Damage);

// Nothing is sent for an unknown monster.
void OnReqGMCommandSummonMonster(uint32_t monsterTid, float yaw, bool spawnDirection,
                                 OnReply<ResGMCommand_SummonMoster> callBack = {});

}  // namespace MClient
