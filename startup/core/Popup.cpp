#include "startup/core/Popup.h"

#include "platform/scene/Answer.h"
#include "platform/scene/FrameLoop.h"
#include "platform/window/OpenAddress.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

platform::Task<bool> AskPlayer(std::string_view text, PopUpBtnStyle style) {
    platform::Answer<bool> answer;
    GameCoreManager* owner = GameCoreManager::instance();
    ports::SetPopup({.text = std::string(text),
                     .style = style,
                     .ok = {owner, [answer] { answer.Give(true); }},
                     .no = {owner, [answer] { answer.Give(false); }}});
    co_return *co_await answer.Wait(platform::Until::kForever);
}

void ShowLastPopup(std::string_view text, std::string_view addressAfterwards) {
    GameCoreManager* owner = GameCoreManager::instance();
    auto end = [address = std::string(addressAfterwards)] {
        GameCoreManager::OutGame();
        if (!address.empty()) platform::OpenAddress(address);
    };
    ports::SetPopup({.text = std::string(text), .ok = {owner, end}, .no = {owner, end}});
}
