#pragma once
#include "client/model/social/Chat.h"
#include "platform/ui/Text.h"

// How a line of the chat looks, on the HUD and in the chat's window.
struct ChatLook {
    std::string_view channel;  // the name of its kind
    platform::Color color;
};
ChatLook LookOf(const NetData::ChatData& line);

// What was said, behind who said it. Players' words are plain; the game's own may be coloured. On the HUD the name of
// its kind stands beside it.
void ShowChatText(ui::Text& text, const NetData::ChatData& line, bool isOnHud);
