/*
 * Decides which chat lines a character sees and keeps that choice. IsOn and Set sort a kind into
 * one of three groups: the numbered channels share one stored string of '0' and '1', the log kinds
 * live in memory, and the rest have a stored number each. Stored keys end in the character's
 * nickname, so the characters of one device don't share filters. Set raises ChatInfoUpdate after
 * the change, whichever group it was.
 */
#include "client/settings/ChatFilters.h"

#include "client/model/character/CharInfo.h"
#include "platform/storage/StoredSettings.h"
#include "startup/core/GameCoreManager.h"

using platform::StoredSettings;

namespace {

constexpr int kChannels = 7;
constexpr std::string_view kUsual = "1011111";  // without the channel of the server

std::string Key(const char* keyword) { return keyword + std::string(NetData::GetCharInfoNickName()); }
// An older or shorter string is filled up with '1', so a channel without a stored mark is shown
// and indexing up to kChannels - 1 stays in range.
std::string Channels() {
    std::string channels = StoredSettings::GetText(Key("ChatTogChecks"), kUsual);
    channels.resize(kChannels, '1');
    return channels;
}
// Of those that have a setting of their own.
const char* KeywordOf(eChatToggle kind) {
    return kind == eChatToggle::PartyRecruit ? "ChatTogCheckPartyRecruit"
           : kind == eChatToggle::Union      ? "ChatTogCheckUnion"
                                             : "ChatTogCheckSystem";
}
bool IsLog(eChatToggle kind) { return kind == eChatToggle::ErrorLog || kind == eChatToggle::Log; }

bool logs[2] = {true, true};  // of this run

platform::Bind toggles{ports::IsChatToggleOn, ChatFilters::IsOn};

}  // namespace

bool ChatFilters::IsOn(eChatToggle kind) {
    // Kinds count from 1 and the string from 0: kind 2 reads the second mark, which is '0' in
    // kUsual.
    const int channel = int(kind) - 1;
    if (channel >= 0 && channel < kChannels) return Channels()[size_t(channel)] == '1';
    // Outside test mode the logs stay hidden whatever Set was told.
    if (IsLog(kind)) return GameCoreManager::isTestMode && logs[kind == eChatToggle::Log];
    return StoredSettings::GetInt(Key(KeywordOf(kind)), 1) == 1;
}

void ChatFilters::Set(eChatToggle kind, bool on) {
    const int channel = int(kind) - 1;
    if (channel >= 0 && channel < kChannels) {
        std::string channels = Channels();
        channels[size_t(channel)] = on ? '1' : '0';
        StoredSettings::SetText(Key("ChatTogChecks"), channels);
    } else if (IsLog(kind)) {
        logs[kind == eChatToggle::Log] = on;
    } else {
        StoredSettings::SetInt(Key(KeywordOf(kind)), on);
    }
    StoredSettings::Save();
    Tell(events::ChatInfoUpdate);
}
