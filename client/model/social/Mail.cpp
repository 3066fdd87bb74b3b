/*
 * Stores account mail, character mail and notes by their number, and tells the badges about each
 * arrival. Whether Keep reports a record as new decides between adding a badge and deleting it, so
 * the same Add function serves for first delivery and for later changes. The limits on notes are
 * held apart from the notes and are brought up to date when they are read.
 */
#include "client/model/social/Mail.h"

#include "client/model/DailyCount.h"
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"

using enum eRedDotContentsUpdateType;

namespace {

// Goes out with the mail's number in the badge event, so that equal numbers in the two boxes stay
// apart.
enum Box : uint64_t { Account = 1, Character = 2 };
enum NoteKind : uint64_t { FromCharacter = 1, FromGuild = 2 };

struct State {
    Records<&NetData::MailData::MailGsn> account, character;
    Records<&NetData::NoteData::Gsn> notes;
    NetData::NoteLimitData limits;
};
ModelPart<State> model;

}  // namespace

// What is told again has been looked at: its badge goes.
void NetData::AddAccountMailInfo(const protocol::Shared<MailData>& record) {
    if (!record) return;
    const bool isNew = model->account.Keep(record).isNew;
    Tell(events::MailAddByRedDot, isNew ? Add : Delete, Box::Account, record->MailGsn);
    Tell(events::CashShopCheckUpdateByRedDot, isNew ? Update : Delete, record->MailGsn);
}
RecordList<NetData::MailData> NetData::GetAccountMailInfos() { return model->account.All(); }
RecordList<NetData::MailData> NetData::GetAccountMailInfosStateType() {
    return model->account.Where([](const MailData& mail) { return mail.StateType == 0; });
}
NetData::MailData* NetData::GetAccountMail(uint64_t gsn) { return model->account.Find(gsn); }

// Unlike account mail, a new mail here is also announced by MailUpdate, before the badge is told.
// A repeated record changes the badge but raises no MailUpdate.
void NetData::AddCharacterMailInfo(const protocol::Shared<MailData>& record) {
    if (!record) return;
    const bool isNew = model->character.Keep(record).isNew;
    if (isNew) Tell(events::MailUpdate, record->MailGsn);
    Tell(events::MailAddByRedDot, isNew ? Add : Delete, Box::Character, record->MailGsn);
}
RecordList<NetData::MailData> NetData::GetMailInfos() { return model->character.All(); }
NetData::MailData* NetData::GetMailInfo(uint64_t gsn) { return model->character.Find(gsn); }

void NetData::AddNoteInfo(const protocol::Shared<NoteData>& record) {
    if (!record) return;
    const bool isNew = model->notes.Keep(record).isNew;
    // Any type other than NoteType_Character counts as a guild note. RemoveNoteInfoByGsn must sort
    // in the same way, or it would delete the badge under the wrong kind.
    const bool isFromGuild = record->msg_type != projectvosk_enum::eNoteType::NoteType_Character;
    Tell(events::MessageAddByRedDot, isNew ? Add : Delete, isFromGuild ? FromGuild : FromCharacter, record->Gsn);
}
void NetData::RemoveNoteInfoByGsn(uint64_t gsn) {
    const NoteData* note = GetNoteData(gsn);
    // Read before the removal, because the note's type can't be looked up afterwards. For an
    // unknown number the deletion is still told, as a note from a character.
    const bool isFromGuild = note && note->msg_type != projectvosk_enum::eNoteType::NoteType_Character;
    model->notes.Remove(gsn);
    Tell(events::MessageAddByRedDot, Delete, isFromGuild ? FromGuild : FromCharacter, gsn);
}
RecordList<NetData::NoteData> NetData::GetNoteInfos() { return model->notes.All(); }
NetData::NoteData* NetData::GetNoteData(uint64_t gsn) { return model->notes.Find(gsn); }
void NetData::SetNoteDataLockType(uint64_t gsn, uint32_t lockType) {
    if (NoteData* note = GetNoteData(gsn)) note->LockType = lockType;
}

// Copies the values into the model; a null record leaves the earlier limits as they were.
void NetData::SetnoteLimitInfo(const protocol::Shared<NoteLimitData>& record) {
    if (record) model->limits = *record;
}
// The two daily counters are cleared on reading, with no timer: if the last update was on an
// earlier day, 3 notes sent then read as 0 now. Go through this function rather than the stored
// limits.
const NetData::NoteLimitData& NetData::GetNoteLimitData() {
    if (IsFromEarlierDay(model->limits.LastUpdateDT)) model->limits.TodaySendCnt = model->limits.TodayGuildSendCnt = 0;
    return model->limits;
}
