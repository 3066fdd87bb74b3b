#include "features/social/mail/Letters.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/rows/MailTable.h"
#include "rules/social/Community.h"

using projectvosk_enum::eNoteType;
using enum eEventType;

namespace Letters {

namespace {

bool IsLive(const auto& record) { return record->StateType == 0 && !ServerTime::IsExpired(record->ExpireDT); }
// 1 and 2 have drawers; the others only a badge.
uint32_t KindOf(const NetData::MailData& mail) {
    const MailTable* row = GameCoreGroupLowData::GetMailInfoByTid(uint32_t(mail.MailId));
    return row ? UILogic::GetConvertMailType(row->MailType) : 0;
}
template <class F>
void ForEachMail(F take) {
    for (const auto& box : {NetData::GetAccountMailInfos(), NetData::GetMailInfos()})
        for (const auto& mail : box)
            if (const uint32_t kind = IsLive(mail) ? KindOf(*mail) : 0) take(mail, kind);
}
bool IsOf(const NetData::NoteData& note, MailTab tab) {
    return (note.msg_type == eNoteType::NoteType_Character) == (tab == MailTab::PERSONAL_MSG);
}
constexpr auto kNewestFirst = [](const auto& a, const auto& b) { return a->CreateDT > b->CreateDT; };

ReddotMgr::Rule mail{eReddotContentsType::Mail, {MailAdd, MailDelete, MailUpdate, TimeUpdate}, [] {
                         constexpr uint32_t kOfServer = 2;
                         ReddotMgr::Values values;
                         ForEachMail([&](const auto& each, uint32_t kind) {
                             (kind == kOfServer ? values.sub : values.main).push_back(each->MailGsn);
                         });
                         return values;
                     }};

SeenIds seenNotes{"Mail_Notes_"};
ReddotMgr::Rule notes{eReddotContentsType::Message, {MessageAdd, MessageDelete, MessageUpdate}, [] {
                          std::vector<uint64_t> personal, guild;
                          for (const auto& note : NetData::GetNoteInfos())
                              if (IsLive(note))
                                  (IsOf(*note, MailTab::PERSONAL_MSG) ? personal : guild).push_back(note->Gsn);
                          return ReddotMgr::Values{seenNotes.Unseen(personal), seenNotes.Unseen(guild)};
                      }};

}  // namespace

RecordList<NetData::MailData> Mails(MailTab tab) {
    RecordList<NetData::MailData> mails;
    ForEachMail([&](const auto& each, uint32_t kind) {
        if (kind == uint32_t(tab) + 1) mails.push_back(each);
    });
    std::ranges::stable_sort(mails, kNewestFirst);
    return mails;
}

int MostNotes(MailTab tab) {
    return GameCoreGroupLowData::ConfigNumber(tab == MailTab::PERSONAL_MSG ? config::MostPersonalNotes
                                                                           : config::MostGuildNotes);
}

RecordList<NetData::NoteData> Notes(MailTab tab) {
    RecordList<NetData::NoteData> notes;
    for (const auto& note : NetData::GetNoteInfos())
        if (IsLive(note) && IsOf(*note, tab)) notes.push_back(note);
    std::ranges::stable_sort(notes, kNewestFirst);
    if (const size_t most = size_t(MostNotes(tab)); notes.size() > most) {
        std::ranges::stable_partition(notes, [](const auto& note) { return note->LockType != 0; });
        notes.resize(most);
        std::ranges::stable_sort(notes, kNewestFirst);
    }
    return notes;
}

int MostTitleLetters() { return GameCoreGroupLowData::ConfigNumber(config::MostLettersOfNoteTitle); }

int LockedNotes(MailTab tab) {
    return int(std::ranges::count_if(NetData::GetNoteInfos(), [tab](const auto& note) {
        return IsLive(note) && note->LockType && IsOf(*note, tab);
    }));
}

void LookAtNotes(const std::vector<uint64_t>& gsns) {
    seenNotes.Add(gsns);
    ReddotMgr::SendEvent(eReddotContentsType::Message, {MessageUpdate});
}

}  // namespace Letters
