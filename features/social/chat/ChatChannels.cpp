/*
 * Decides whether a line may go to a channel, and sends it. Send goes through the text, the
 * channel's own conditions, the word filter, the length and at last the flood count; the first one
 * that fails ends it, mostly with a toast. The same rules about membership, level and price can be
 * asked for separately, without sending anything. The flood count is the state that Send changes.
 */
#include "features/social/chat/ChatChannels.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/requests/Social.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/ConfigTable.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"
#include "rules/guild/MyGuild.h"
#include "rules/party/MyParty.h"
#include "rules/texts/TextChecks.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;

namespace ChatChannels {

namespace {

// Indexed by Channel, so the order must follow the enum. The empty entry is Server, which Exists
// leaves out.
constexpr const char* kNames[Count] = {
    "CommonUI_0620", "", "CommonUI_0622", "CommonUI_0623", "CommonUI_0624", "CommonUI_0625", "CommonUI_0626",
    "Alliance_027"};

// Returns false, so that a check can show its reason and fail in one statement.
bool Refuse(std::string_view text) {
    UIMgr::ShowToastMessage(eToastType::Type_Error, text);
    return false;
}
bool Refuse(const char* key) { return Refuse(GetLocaleByTid(key)); }

// Three lines within some seconds; whoever writes a fourth is silent for a while.
struct Flood {
    // When banEnds lies ahead the player is silent; otherwise lines counts what was sent before
    // windowEnds.
    int lines = 0;
    double windowEnds = 0, banEnds = 0;
};
ModelValue<Flood> flood;

// Asking also counts the line, so this must be called once for each line, and only when nothing
// else can refuse it.
bool IsFlooding() {
    constexpr int kLines = 3;
    const double now = platform::Clock::Time();
    // During the silence nothing is counted and the end doesn't move, so further attempts don't
    // make it longer.
    if (now >= flood->banEnds) {
        // The window starts with its first line and doesn't slide. If it lasts 10 seconds, lines
        // at 0, 4 and 9 pass and one at 9.5 is the fourth; had that one come at 10, it would have
        // opened a new window as its first line.
        if (now >= flood->windowEnds) flood = Flood{.windowEnds = now + ConfigNumber(config::SecondsOfThreeLines)};
        if (++flood->lines <= kLines) return false;
        // Leaves windowEnds at 0, so the first line after the silence opens a fresh window.
        flood = Flood{.banEnds = now + ConfigNumber(config::SecondsOfSilence)};
    }
    const ConfigTable* row = GetConfigByTid(config::ChatFloodText);
    // Refuse returns false and is turned round here: the text is shown and the line counts as
    // flooding.
    return !Refuse(GetLocaleByTid(row && !row->ConfigValue_3.empty() ? std::string_view(row->ConfigValue_3[0]) : ""));
}

// Gives the key of the text that says why not, or null when the channel takes the line. Union has
// no case here, so Send has to check it beforehand.
const char* Refusal(int channel, std::string_view whisperTo) {
    const uint32_t level = uint32_t(NetData::GetPlayerLevel());
    switch (channel) {
        case World:
            if (level < ConfigNumber(config::WorldChatLevel)) return "CommonUI_1532";
            // The item is only counted here; it leaves the bag when the answer to the sent line
            // reports it as used.
            return NetData::GetStackableItemCount(WorldPrice().item) < WorldPrice().count ? "CommonUI_1533" : nullptr;
        case Party:
            return IsOpen(Party) ? nullptr : "CommonUI_1534";
        case Raid:
            return IsOpen(Raid) ? nullptr : "CommonUI_1535";
        case Guild:
            return IsOpen(Guild) ? nullptr : "CommonUI_1536";
        case Whisper:
            if (platform::Trimmed(whisperTo).empty()) return "CommonUI_1528";
            return platform::UpperCase(whisperTo) == platform::UpperCase(NetData::GetCharInfoNickName())
                       ? "CommonUI_1529"
                       : nullptr;
        default:
            return nullptr;
    }
}

}  // namespace

// The number is used as an index without a check, so it must be a Channel below Count.
std::string_view NameOf(int channel) { return GetLocaleByTid(kNames[channel]); }
bool Exists(int channel) { return channel != Server; }

bool IsOpen(int channel) {
    switch (channel) {
        case Party:
            return UIPartyManager::partyMasterCuid() != 0;
        case Raid:
            return NetData::HaveGuildRaidPary();
        case Guild:
            return UIGuildManager::IsGuildSpecified();
        case Union:
            // Being in a union isn't enough; the player also needs the right to write in its chat.
            return UIGuildManager::IsUnionSpecified() && UIGuildManager::GetAuthority(GuildAuthorityType::UnionChat);
        default:
            return true;
    }
}
std::string_view WhyNot(int channel) {
    return channel == Party ? "ChatMsg_000" : channel == Raid ? "ChatMsg_001" : channel == Guild ? "ChatMsg_002" : "";
}

// The level is looked at first. If World asks for level 20, a player of level 15 gets the text
// with 20 in it; channels without a limit use 0, which nobody is below. A raid can be locked only
// for somebody who is in one.
std::string LockOf(int channel) {
    const int level = channel == World    ? ConfigNumber(config::WorldChatLevel)
                      : channel == Server ? ConfigNumber(config::ServerChatLevel)
                                          : 0;
    if (int(NetData::GetPlayerLevel()) < level) return GetLocaleFormatByTid("CommonSMG_0039", level);
    if (channel == Raid && IsOpen(Raid) && !NetData::CheckRaidAttackChatting())
        return std::string(GetLocaleByTid("CommonSMG_0040"));
    return {};
}

Price WorldPrice() { return {ConfigNumber(config::WorldChatCostItem), ConfigNumber(config::WorldChatCostCount)}; }
int MostLetters() { return ConfigNumber(config::MostLettersOfChat); }

// The order matters: a line refused by an earlier check never reaches the flood count, and so
// doesn't use up one of the three.
bool Send(int channel, std::string_view text, std::string_view whisperTo) {
    if (platform::Trimmed(text).empty() || !UILogic::IsWhitePossibleChattingMacro(text))
        return Refuse(said::TextNotSent);
    // Refused without a word, in line with WhyNot, which has no text for Union either.
    if (channel == Union && !IsOpen(Union)) return false;
    if (const char* why = Refusal(channel, whisperTo)) return Refuse(why);
    const std::string clean = UILogic::CheckInputChatMsg(text, false);
    // The filter left nothing to send. The player is told, yet the result is true, so that the
    // caller empties the field.
    if (platform::Trimmed(clean).empty()) return Refuse(said::TextNotSent), true;
    // Measured after the filter, since the filtered text is what goes out.
    if (platform::TextLength(clean) > MostLetters())
        return Refuse(GetLocaleFormatByTid(said::MostLetters, MostLetters()));
    if (IsFlooding()) return false;
    // The other channels are sent under their own number, but Union is 7 in the enum and goes out
    // as 8.
    constexpr int kUnionType = 8;
    if (channel == Normal)
        MClient::OnReqSendNormalChat(clean);
    else
        MClient::OnReqSendChat(channel == Union ? kUnionType : channel, clean, channel == Whisper ? whisperTo : "");
    return true;
}

}  // namespace ChatChannels
