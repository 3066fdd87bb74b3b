#pragma once
#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/record_item.h"

// Mail in two boxes, the account's and the character's, and notes between players. Mail never goes: one that was taken
// stays with its last state.
namespace NetData {

using MailData = razevazurov_urediv::MailInfo;
using NoteData = razevazurov_urediv::NoteInfo;
using NoteLimitData = razevazurov_urediv::NoteLimitInfo;

void AddAccountMailInfo(const protocol::Shared<MailData>& record);
RecordList<MailData> GetAccountMailInfos();
RecordList<MailData> GetAccountMailInfosStateType();  // those still to be taken
MailData* GetAccountMail(uint64_t gsn);

void AddCharacterMailInfo(const protocol::Shared<MailData>& record);
RecordList<MailData> GetMailInfos();
MailData* GetMailInfo(uint64_t gsn);

void AddNoteInfo(const protocol::Shared<NoteData>& record);
void RemoveNoteInfoByGsn(uint64_t gsn);
RecordList<NoteData> GetNoteInfos();
NoteData* GetNoteData(uint64_t gsn);
void SetNoteDataLockType(uint64_t gsn, uint32_t lockType);

void SetnoteLimitInfo(const protocol::Shared<NoteLimitData>& record);
const NoteLimitData& GetNoteLimitData();  // what was sent today

}  // namespace NetData

namespace events {
inline const Event<uint64_t> MailUpdate{"MailUpdate"};                          // a new mail of the character
inline const Event<bool> MailUpdateEvent{"MailUpdateEvent"};                    // of both kinds; true: some was taken
inline const Event<> MailPopupWriteUpdateEvent{"MailPopupWriteUpdateEvent"};  // a note went out
}
