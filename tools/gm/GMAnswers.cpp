// What the server gives testers goes into the model as if it had been gained in play.
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/Battles.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "protocol/message_gm.h"
#include "rules/quest/QuestEvents.h"
#include "tools/gm/GMCommandPanel.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

// The amount means what the caller gives: the enchant grade of equipment, the count of a stack or
// the Gsn of a unique item. If the panel cannot be opened, nothing is shown, though the model
// already has the item.
void ShowResult(uint32_t tid, uint64_t amount) {
    if (GMCommandPanel* panel = UIMgr::OpenPanel<GMCommandPanel>()) panel->ShowCreateResult(tid, amount);
}
// Hides the global Tell for the code in this namespace, which is why events are sent with ::Tell.
void Tell(std::string_view text) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, text, eMsgPriority::Immediately, 1);
}
// A tid without a row in the item table brings no message, though the item was already added.
void TellItem(uint32_t tid) {
    if (const auto* row = GameCoreGroupLowData::GetItemInfoByTid(tid))
        Tell(std::string(GameCoreGroupLowData::GetLocaleByTid(row->ItemName)) + " is made.");
}

// The handlers are static objects, so they are set up during static initialisation, with no call
// from elsewhere.
On<ResGMCommand_AddEquip> equip{[](ResGMCommand_AddEquip& answer) {
    NetData::AddEquipmentInfo(answer.Equip, true);
    // The model is filled first, so whatever the panel reads for the result is up to date.
    ShowResult(answer.Equip->Tid, answer.Equip->EnchantGrade);
    NetData::AddSortItem(answer.Equip->Tid, answer.Equip->Gsn);
}};
On<ResGMCommand_AddStackableItem> stack{[](ResGMCommand_AddStackableItem& answer) {
    NetData::AddStackItemInfo(answer.Item);
    ShowResult(answer.Item->Tid, answer.Item->Cnt);
}};
On<ResGMCommand_AddUniqueItem> unique{[](ResGMCommand_AddUniqueItem& answer) {
    NetData::AddUniqueItemInfo(answer.Item);
    ShowResult(answer.Item->Tid, answer.Item->Gsn);
}};
On<ResGMCommand_AddAccessory> accessory{[](ResGMCommand_AddAccessory& answer) {
    NetData::AddAccessoryInfoData(answer.Accessory);
    TellItem(answer.Accessory->Tid);
}};
On<ResGMCommand_AddCrest> crest{[](ResGMCommand_AddCrest& answer) {
    NetData::AddCrestInfoData(answer.Crest);
    TellItem(answer.Crest->Tid);
}};
On<ResGMCommand_AddRune> rune{[](ResGMCommand_AddRune& answer) {
    NetData::AddRuneInfoData(answer.Rune);
    TellItem(answer.Rune->Tid);
}};
On<ResGMCommand_AddBattleTicket> ticket{[](ResGMCommand_AddBattleTicket& answer) {
    NetData::AddDuelModeInfoData(answer.duel_mode_info);
    Tell("Tickets made.");
}};
// Changes only the model; no message comes from here.
On<ResGMCommand_AddPolymorph> polymorph{
    [](ResGMCommand_AddPolymorph& answer) { NetData::AddPolymorphInfo(answer.Info, true); }};
On<ResGMCommand_AddPet> pet{[](ResGMCommand_AddPet& answer) { NetData::AddPetInfo(answer.Info, true); }};

// Returns false for an answer without a quest, so that callers send no further events. The quest
// goes into the model before the events, since listeners may look it up there.
bool KeepQuest(const protocol::Shared<NetData::QuestNormalData>& quest) {
    if (!quest) return false;
    NetData::AddQuestNormalInfoData(quest);
    ::Tell(events::OnQuestTalkNPCEvent);
    ::Tell(events::OnQuestMonsterRefresh);
    return true;
}

On<Res_GMCommand_SetQuestProgress> progress{[](Res_GMCommand_SetQuestProgress& answer) {
    // Without the check, the next line would read quest_tid through an empty pointer.
    if (!KeepQuest(answer.quest_normal_info)) return;
    ::Tell(events::OnResQuestComplete, answer.quest_normal_info->quest_tid);
    ::Tell(events::UpdateExp);
}};
On<ResGMCommand_QuestComplete> complete{[](ResGMCommand_QuestComplete& answer) {
    if (KeepQuest(answer.normal_quest_info)) ::Tell(events::CheckHudIcons);
}};

On<ResGMCommand_AddExp> exp;  // the notices of play tell the rest
On<ResGMCommand_Dmg> damage;
On<ResGMCommand_SummonMoster> summon;

}  // namespace
