/*
 * Turns a chat line into a channel label with a colour, and into the finished text of a widget.
 * LookOf() picks label and colour: fixed ones for log lines, a table by kind for the rest.
 * ShowChatText() asks it first, colours the widget, then words the line by its kind and by where
 * it stands. Set() reads colour tags, so outside system lines what players typed is stripped of
 * tags before Set() or goes through SetPlain().
 */
#include "ui/kit/ChatLook.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/texts/ColourTexts.h"
#include "startup/core/GameCoreManager.h"
#include "ui/theme/Colours.h"

using GameCoreGroupLowData::GetLocaleFormatByTid;

namespace {

struct Channel {
    const char* name;
    ui::colour::Color color;
};
// By the kind of chat, from 1 on.
constexpr Channel kChannels[] = {{"CommonUI_0620", ui::colour::kText},      {"CommonUI_0621", ui::colour::kGood},
                                 {"CommonUI_0622", ui::colour::kWarn},      {"CommonUI_0623", ui::colour::kDiamond},
                                 {"CommonUI_0624", ui::colour::kGold},      {"CommonUI_0625", ui::colour::kBronze},
                                 {"CommonUI_0626", ui::colour::kAggressor}, {"CommonUI_0627", ui::colour::kSoft},
                                 {"Alliance_027", ui::colour::kProgress}};

bool IsSystem(const NetData::ChatData& line) {
    return line->eChattingType == projectvosk_enum::eChattingType::eChattingType_System;
}
// On a system line serverId can hold a marker instead of a server. Outside test mode a line so
// marked gets the ordinary look of its kind.
bool IsLog(const NetData::ChatData& line) {
    return GameCoreManager::isTestMode && IsSystem(line) &&
           (line->serverId == NetData::kLogMessage || line->serverId == NetData::kErrorLogMessage);
}

}  // namespace

ChatLook LookOf(const NetData::ChatData& line) {
    if (IsLog(line))
        return line->serverId == NetData::kLogMessage ? ChatLook{"Log", ui::colour::kText}
                                                      : ChatLook{"LogErr", ui::colour::kBad};
    const size_t kind = size_t(line->eChattingType);
    // Kinds count from 1 and the table from 0, so kind 3 takes entry 2, CommonUI_0622. Kind 0, or
    // one beyond the table's end, falls back to the first entry.
    const Channel& channel = kChannels[kind >= 1 && kind <= std::size(kChannels) ? kind - 1 : 0];
    return {GameCoreGroupLowData::GetLocaleByTid(channel.name), channel.color};
}

void ShowChatText(ui::Text& text, const NetData::ChatData& line, bool isOnHud) {
    const ChatLook look = LookOf(line);
    text.SetColor(look.color);
    // Six hex digits for the locale formats below, which take the colour as an argument: 255, 128,
    // 0 gives FF8000.
    const std::string code = platform::Format("{0:X2}{1:X2}{2:X2}", look.color.r, look.color.g, look.color.b);
    const std::string name = StringHelper::WithoutTags(line->NickName);
    if (IsSystem(line)) {
        if (isOnHud)
            text.Set(line->Msg);
        else if (line->serverId == NetData::kPartyRecruitMessage)
            text.Set(GetLocaleFormatByTid("CommonUI_1527", code, name, line->Msg));
        else
            text.Set(platform::Format("[{0}] {1}", IsLog(line) ? look.channel : std::string_view(name), line->Msg));
    } else if (line->eChattingType == projectvosk_enum::eChattingType::eChattingType_World && !isOnHud) {
        text.Set(
            GetLocaleFormatByTid("CommonUI_1539", code, name, line->serverId, StringHelper::WithoutTags(line->Msg)));
    } else {
        text.SetPlain(platform::Format(isOnHud ? "{0} : {1}" : "[{0}] {1}", line->NickName, line->Msg));
    }
}
