// What players write to each other, and what neighbours write back.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"
#include "platform/time/DateTime.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/social/Parties.h"
#include "protocol/message_contents.h"
#include "protocol/record_guild.h"

using namespace projectvosk_messages;
using namespace practice;
using GameCoreGroupLowData::ConfigNumber;
using projectvosk_enum::eNoteType;
using razevazurov_urediv::NoteInfo;
using razevazurov_urediv::NoteLimitInfo;
using enum eServerErrorCode;

namespace {

// Of the configuration: notes a day, what one costs, how much of it, and how long notes are kept, in days.
struct Rules {
    uint32_t most, costItem, costCount, days;
};
// These are keys, not amounts: ConfigNumber turns each into its number when a note is sent.
constexpr Rules kPersonal{config::PersonalNotesADay, config::PersonalNoteCostItem, config::PersonalNoteCostCount,
                          config::DaysOfPersonalNotes},
    kToGuild{config::GuildNotesADay, config::GuildNoteCostItem, config::GuildNoteCostCount, config::DaysOfGuildNotes};

// Every reader gets a copy with a serial of its own, so locking or deleting it leaves the other
// readers' copies alone. It is stored before the notice goes out, and someone who isn't in the
// game finds it at the next login.
void Deliver(PracticeServer& server, Character& to, const NoteInfo& written) {
    auto note = protocol::Shared<NoteInfo>(new NoteInfo(written));
    note->Gsn = server.accounts.NewSerial();
    to.state.listNoteInfo.push_back(note);
    server.accounts.MarkChanged();
    NotiNote notice;
    notice.note_info = note;
    if (Player* player = server.game.FindPlayer(to.Cuid(), Step::CharacterSelected)) player->Send(notice);
}

// Fills in everything except the serial, which Deliver gives to each copy.
NoteInfo Write(uint64_t by, std::string_view name, std::string_view title, std::string_view text, eNoteType type) {
    NoteInfo note;
    note.TitleMsg = title;
    note.InfoMsg = text;
    note.SenderGsn = by;
    note.SenderNickName = name;
    note.LockType = note.StateType = 0;
    note.msg_type = type;
    note.CreateDT = note.LastUpdateDT = Accounts::Now();
    const uint32_t days = ConfigNumber(type == eNoteType::NoteType_Character ? kPersonal.days : kToGuild.days);
    // 14 days give 1,209,600,000 ms. From 25 days on the product no longer fits 32 signed bits,
    // hence the wider type. With 0 days the note is kept without end.
    note.ExpireDT = days ? Accounts::Now() + int64_t(days) * 86'400'000 : kNoDate;
    return note;
}

// Checks and counts what one sends, and takes its price.
template <class Answer>
void Post(Player& player, const Rules& rules, uint32_t& sent, NoteLimitInfo& limits, std::string_view title,
          std::string_view text, Answer& answer) {
    // The title needs more than blanks, while the text may be empty. Lengths are measured with the
    // blanks included.
    Require(!platform::Trimmed(title).empty() &&
                platform::TextLength(title) <= int(ConfigNumber(config::MostLettersOfNoteTitle)) &&
                platform::TextLength(text) <= int(ConfigNumber(config::MostLettersOfNote)),
            Note_TextLength);
    // Tested before the price is taken, so a note over the limit costs nothing.
    Require(sent < ConfigNumber(rules.most), Note_MaxSendCount);
    // An item or a count of 0 in the configuration makes notes free, and the answer then has no
    // cost_item.
    if (const uint32_t item = ConfigNumber(rules.costItem), count = ConfigNumber(rules.costCount); item && count) {
        const auto left = TakeStack(player, item, count);
        auto& cost = answer.cost_item.Ensure();
        cost.Tid = item;
        // Reports what is left, not what was paid: with 100 owned and a price of 20 the client
        // gets 80.
        cost.Cnt = left->Cnt;
    }
    // `sent` refers to one of the counters inside `limits`, so it has to grow before `limits` is
    // copied into the answer.
    sent = sent + 1;
    limits.LastUpdateDT = Accounts::Now();
    answer.note_limit.Ensure() = limits;
    player.Remember();
}
// There is no timer for the daily reset; it happens here, when the next note is sent. Both
// counters share one date, so both are cleared together: Post renews that date, and a counter left
// standing would pass for today's.
NoteLimitInfo& LimitsOf(Player& player) {
    auto& limits = player.State().NoteLimitInfo.Ensure();
    if (HasReset(eResetTimeType::Day, limits.LastUpdateDT)) limits.TodaySendCnt = limits.TodayGuildSendCnt = 0;
    return limits;
}

void AnswerSoon(Player& player, const Neighbour& by, eNoteType type) {
    if (!IsSignedIn(player.server, by)) return;
    // Keeps the character's id instead of the player, who may have left by the time this runs, and
    // looks the character up again. The neighbour is held by reference and so must outlive the
    // wait.
    Later(player.server, 3, [&by, type, cuid = player.character->Cuid()](PracticeServer& server) {
        if (Character* writer = server.accounts.FindCharacter(cuid))
            Deliver(server, *writer,
                    Write(by.id, by.name, "Thank you", "It was good to hear from you. See you at the brook!", type));
    });
}

On<ReqSendNote> send{[](Player& player, auto& request, auto& answer) {
    const auto& me = player.character->Info();
    // Compared in lower case, so one's own name in other letters is refused as well.
    Require(platform::LowerCase(request.target_nickname) != platform::LowerCase(me.NickName), Note_CannotSendMe);
    const Neighbour* neighbour = FindNeighbour(request.target_nickname);
    // A neighbour's name wins over a character's, and the characters are searched only if no
    // neighbour fits.
    Character* character = neighbour ? nullptr : player.server.accounts.FindCharacter(request.target_nickname);
    Require(neighbour || character, Party_NotFoundUser);
    auto& limits = LimitsOf(player);
    // Checks and payment come before delivery, so a refused note reaches nobody.
    Post(player, kPersonal, limits.TodaySendCnt, limits, request.title, request.message, answer);
    // Nothing is stored for a neighbour, whose part is just the answer.
    if (neighbour) return AnswerSoon(player, *neighbour, eNoteType::NoteType_Character);
    Deliver(player.server, *character,
            Write(me.Cuid, me.NickName, request.title, request.message, eNoteType::NoteType_Character));
}};

On<ReqSendGuildNote> sendToGuild{[](Player& player, auto& request, auto& answer) {
    const Guild* guild = Guilds::Of(player.server).FindByName(request.TargetGuildName);
    Require(guild, Party_NotFoundUser);
    auto& limits = LimitsOf(player);
    // Paid and counted once for the whole guild, however many members read it.
    Post(player, kToGuild, limits.TodayGuildSendCnt, limits, request.Title, request.Msg, answer);
    const auto& me = player.character->Info();
    // The first member who turns out to be a neighbour answers for all, so a guild with five of
    // them sends back one note at most. If that one isn't signed in, no answer comes.
    const Neighbour* answers = nullptr;
    for (const auto& member : guild->members) {
        if (member->Cuid == me.Cuid) continue;
        if (Character* reader = player.server.accounts.FindCharacter(member->Cuid))
            Deliver(player.server, *reader,
                    Write(me.Cuid, me.NickName, request.Title, request.Msg, eNoteType::NoteType_Guild));
        else if (!answers)
            answers = FindNeighbour(member->Cuid);
    }
    if (answers) AnswerSoon(player, *answers, eNoteType::NoteType_Guild);
}};

LoginGain dropExpired{[](Player& player) {
    // Locked notes go too. erase_if returns how many went, so nothing is saved when none has
    // expired.
    if (std::erase_if(player.State().listNoteInfo, [](const auto& note) { return IsOver(note->ExpireDT); }))
        player.Remember();
}};

// Searches this player's notes alone, so the serial of someone else's note is refused as not
// found.
NoteInfo& Own(Player& player, uint64_t gsn) { return Owned(player.State().listNoteInfo, gsn, Note_NotFoundGsn); }

On<ReqNoteLock> lock{[](Player& player, auto& request, auto& answer) {
    // Sets the state asked for instead of switching it, so a request sent twice has the same
    // result.
    Own(player, request.note_gsn).LockType = request.is_lock ? 1 : 0;
    player.Remember();
    answer.note_gsn = request.note_gsn;
    answer.is_lock = request.is_lock;
}};
On<ReqNoteDelete> remove{[](Player& player, auto& request, auto& answer) {
    // Own refuses an unknown serial and this line a locked note, so the erasing below always has a
    // note to remove.
    Require(!Own(player, request.note_gsn).LockType, Note_Locked);
    std::erase_if(player.State().listNoteInfo, [&](const auto& note) { return note->Gsn == request.note_gsn; });
    player.Remember();
    answer.note_gsn = request.note_gsn;
}};

}  // namespace
