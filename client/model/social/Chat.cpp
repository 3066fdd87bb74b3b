/*
 * Stores the latest chat messages, the player's macros by slot and the blocked users by name. An
 * incoming message is dropped if it is personal and its sender is blocked; otherwise it pushes out
 * the oldest ones and goes to the end. Toggles are not applied when storing but when the panel or
 * the HUD asks for its lines, so switching one on brings back messages that are still held. Names
 * are turned to upper case both when blocking and when checking, which the lookup relies on.
 */
#include "client/model/social/Chat.h"

#include <algorithm>
#include <deque>

#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"

using enum projectvosk_enum::eChattingType;

namespace {

struct State {
    std::deque<NetData::ChatData> messages;  // oldest first
    Records<&NetData::ChatMacroData::Slot> macros;
    // By name in upper case: names don't differ by case alone.
    platform::OrderedMap<std::string, protocol::Shared<NetData::ChatBlockUserData>> blocked;
};
ModelPart<State> model;

int Limit(uint32_t configRow, int otherwise) {
    const int limit = GameCoreGroupLowData::GetConfigValue1_Tid(configRow);
    return limit == GameCoreGroupLowData::kNoConfigValue ? otherwise : limit;
}

// Chat of other kinds asks the toggle with the same number as its type. System messages are sorted
// by serverId first; a plain one passes in the panel regardless of toggles, while the HUD asks the
// System toggle.
bool IsLetThrough(const NetData::ChatData& message, bool onHud) {
    if (message->eChattingType != eChattingType_System)
        return ports::IsChatToggleOn(eChatToggle(message->eChattingType));
    if (message->serverId == NetData::kPartyRecruitMessage) return ports::IsChatToggleOn(eChatToggle::PartyRecruit);
    if (GameCoreManager::isTestMode && message->serverId == NetData::kErrorLogMessage)
        return ports::IsChatToggleOn(eChatToggle::ErrorLog);
    if (GameCoreManager::isTestMode && message->serverId == NetData::kLogMessage)
        return ports::IsChatToggleOn(eChatToggle::Log);
    return !onHud || ports::IsChatToggleOn(eChatToggle::System);
}

}  // namespace

void NetData::AddChatInfo(const protocol::Shared<razevazurov_urediv::ChatInfo>& info, bool isRefresh,
                          bool filterCheck) {
    if (!info) return;
    const bool isPersonal = info->eChattingType == eChattingType_Normal || info->eChattingType == eChattingType_Whisper;
    if (isPersonal && CheckBlockUserNickName(platform::UpperCase(info->NickName))) return;
    while (!model->messages.empty() && int(model->messages.size()) >= ChatListMaxCnt()) model->messages.pop_front();
    // The loop above has made room, so the list doesn't grow past its limit: with a limit of 6,
    // the seventh message pushes out the first.
    model->messages.push_back({info, filterCheck});
    if (isRefresh) Tell(events::ChatInfoUpdate);
}
std::vector<NetData::ChatData> NetData::GetChatInfos(bool isCheck) {
    std::vector<ChatData> list;
    std::ranges::copy_if(model->messages, std::back_inserter(list),
                         [=](const ChatData& message) { return isCheck || IsLetThrough(message, false); });
    return list;
}
std::vector<NetData::ChatData> NetData::GetHUDChatInfos() {
    constexpr size_t kLines = 4;
    std::vector<ChatData> list;
    // Walks back from the newest message and stops at four hits, so hidden messages don't use up
    // lines. The result is then turned round to run from oldest to newest.
    for (auto message = model->messages.rbegin(); message != model->messages.rend() && list.size() < kLines; ++message)
        if (IsLetThrough(*message, true)) list.push_back(*message);
    std::ranges::reverse(list);
    return list;
}

void NetData::SetChatData(const projectvosk_messages::ResCharacterLogin& answer) {
    for (uint32_t slot = 0; int(slot) < MacroListMaxCnt(); ++slot) {
        // A slot that already has a macro keeps it, so a further login doesn't overwrite it. Slots
        // that the answer leaves out get an empty macro, so that every slot below the limit has a
        // record.
        if (model->macros.Contains(slot)) continue;
        auto sent = std::ranges::find_if(answer.listChatMacroInfo, [=](auto& macro) { return macro->Slot == slot; });
        auto macro = sent != answer.listChatMacroInfo.end() ? *sent : protocol::New<ChatMacroData>();
        macro->Slot = slot;
        model->macros.Keep(macro);
    }
    for (const auto& user : answer.listChatBlockUserInfo) ChatBlockUserInfo(user);
}
void NetData::AddChatMacroInfo(const protocol::Shared<ChatMacroData>& record) {
    if (record) model->macros.Put(record);
}
RecordList<NetData::ChatMacroData> NetData::GetDicChatMacroInfo() { return model->macros.All(); }

void NetData::ChatBlockUserInfo(const protocol::Shared<ChatBlockUserData>& record) {
    if (!record) return;
    auto& held = model->blocked[platform::UpperCase(record->NickName)];
    // Copies into the stored record instead of replacing it, so the object under this name stays
    // the same.
    if (held)
        *held = *record;
    else
        held = record;
}
void NetData::RemoveChatBlockUserInfo(const ChatBlockUserData& record) {
    model->blocked.Remove(platform::UpperCase(record.NickName));
}
RecordList<NetData::ChatBlockUserData> NetData::GetDicChatBlockUserInfo() {
    RecordList<ChatBlockUserData> list;
    for (const auto& [name, user] : model->blocked) list.push_back(user);
    return list;
}
// The caller must pass the name in upper case, as the keys are; "Mira" would not find "MIRA".
bool NetData::CheckBlockUserNickName(std::string_view upperCaseName) { return model->blocked.Contains(upperCaseName); }

// At least 1, so that the message just added always fits within the limit.
int NetData::ChatListMaxCnt() { return std::max(1, Limit(config::MostChatLines, 100)); }
int NetData::MacroListMaxCnt() { return Limit(config::ChatMacros, 0); }
