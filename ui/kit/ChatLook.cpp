#include "ui/kit/ChatLook.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "startup/core/GameCoreManager.h"
#include "ui/theme/Colours.h"

namespace {

struct Channel {
    const char* name;
    ui::colour::Color color;
};
// By the kind of chat, from 1 on.
constexpr Channel kChannels[] = {{"CommonUI_0620", ui::colour::kText},   {"CommonUI_0621", ui::colour::kGood},
                                 {"CommonUI_0622", ui::colour::kWarn},   {"CommonUI_0623", ui::colour::kDiamond},
                                 {"CommonUI_0624", ui::colour::kGold},   {"CommonUI_0625", ui::colour::kBronze},
                                 {"CommonUI_0626", ui::colour::kSilver}, {"CommonUI_0627", ui::colour::kSoft},
                                 {"Alliance_027", ui::colour::kProgress}};

bool IsSystem(const NetData::ChatData& line) {
    return line->eChattingType == projectvosk_enum::eChattingType::eChattingType_System;
}

}  // namespace

ChatLook LookOf(const NetData::ChatData& line) {
    if (GameCoreManager::isTestMode && IsSystem(line)) {
        if (line->serverId == NetData::kLogMessage) return {"Log", ui::colour::kText};
        if (line->serverId == NetData::kErrorLogMessage) return {"LogErr", ui::colour::kBad};
    }
    const size_t kind = size_t(line->eChattingType);
    const Channel& channel = kChannels[kind >= 1 && kind <= std::size(kChannels) ? kind - 1 : 0];
    return {GameCoreGroupLowData::GetLocaleByTid(channel.name), channel.color};
}

void ShowChatText(ui::Text& text, const NetData::ChatData& line, std::string_view form) {
    text.SetColor(LookOf(line).color);
    if (IsSystem(line))
        text.Set(line->Msg);
    else
        text.SetPlain(line->NickName->empty() ? std::string(line->Msg)
                                              : platform::Format(form, line->NickName, line->Msg));
}
