#pragma once
#include <string>
#include <vector>

#include "client/model/social/Mail.h"

// What lies in the player's box: mail from the game and notes from players, in four drawers.
enum class MailTab : uint8_t { CHARACTER_MAIL, SERVER_MAIL, PERSONAL_MSG, GUILD_MSG };
constexpr int kMailTabs = 4;
constexpr bool IsNoteTab(MailTab tab) { return tab >= MailTab::PERSONAL_MSG; }

namespace Letters {

// Those that wait and haven't expired, the newest first.
RecordList<NetData::MailData> Mails(MailTab tab);
// As many as are kept; locked ones are the last to go.
RecordList<NetData::NoteData> Notes(MailTab tab);
int MostNotes(MailTab tab);
int LockedNotes(MailTab tab);
int MostTitleLetters();

void LookAtNotes(const std::vector<uint64_t>& gsns);  // their badges go

}  // namespace Letters

// The form for a note: a new one of that kind, or an answer.
class UIMailPopupWrite;
struct NoteDraft {
    MailTab tab = MailTab::PERSONAL_MSG;
    std::string recipient, title;
};
