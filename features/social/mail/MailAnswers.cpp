// Mail with things in it, and notes between players.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/social/Mail.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/rows/MailTable.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "rules/items/Gains.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

template <class Answer>
void Sent(Answer& answer) {
    NetData::SetnoteLimitInfo(answer.note_limit);
    if (answer.cost_item) NetData::RemoveConsumeItem(answer.cost_item->Tid, answer.cost_item->Cnt, true);
    Tell(events::MailUpdateEvent, false);
    Tell(events::MailPopupWriteUpdateEvent);
}

On<ResRecvMail> received{[](ResRecvMail& answer) {
    for (const auto& mail : answer.character_mail_array) NetData::AddCharacterMailInfo(mail);
    for (const auto& mail : answer.account_mail_array) NetData::AddAccountMailInfo(mail);
    for (const auto& item : answer.recv_equip_array) {
        NetData::AddEquipmentInfo(item, true);
        UILogic::ShowItemGetChatMsg(item->Tid, 1);
    }
    for (const auto& rune : answer.recv_rune_array) {
        NetData::AddRuneInfoData(rune);
        UILogic::ShowItemGetChatMsg(rune->Tid, 1);
    }
    for (const auto& stack : answer.recv_stack_array) {
        const int64_t gained = NetData::AddItemData(stack->Tid, stack->Cnt, false);
        if (gained > 0) UILogic::ShowItemGetChatMsg(stack->Tid, uint64_t(gained));
    }
    if (!answer.character_mail_array.empty() || !answer.account_mail_array.empty()) Tell(events::MailUpdateEvent, true);
}};

On<NotiAddMailUpdate> added{[](NotiAddMailUpdate& notice) {
    constexpr uint8_t kOfCharacter = 1;
    for (const auto& mail : notice.listMailInfo) {
        const MailTable* row = GameCoreGroupLowData::GetMailInfoByTid(uint32_t(mail->MailId));
        if (row) (row->MailType == kOfCharacter ? NetData::AddCharacterMailInfo : NetData::AddAccountMailInfo)(mail);
    }
    if (!notice.listMailInfo.empty()) Tell(events::MailUpdateEvent, false);
}};

On<ResSendNote> noteSent{Sent<ResSendNote>};
On<ResSendGuildNote> guildNoteSent{Sent<ResSendGuildNote>};
On<ResNoteLock> locked{[](ResNoteLock& answer) { NetData::SetNoteDataLockType(answer.note_gsn, answer.is_lock); }};
On<ResNoteDelete> deleted{[](ResNoteDelete& answer) { NetData::RemoveNoteInfoByGsn(answer.note_gsn); }};
On<NotiNote> note{[](NotiNote& notice) {
    if (notice.note_info->SenderGsn == NetData::GetCharInfoCuid()) return;  // the player's own, come back
    NetData::AddNoteInfo(notice.note_info);
    Tell(events::MailUpdateEvent, false);
}};

}  // namespace
