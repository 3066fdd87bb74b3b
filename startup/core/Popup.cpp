/*
 * Turns the popup's callbacks into answers that a routine can wait for. Ask sends the request and
 * sleeps until one callback gives yes or no; the other questions are built on it. ShowLastPopup
 * waits for nothing, as both its callbacks end the program.
 */
#include "startup/core/Popup.h"

#include "gamedata/lookups/Locale.h"
#include "platform/scene/Answer.h"
#include "platform/scene/FrameLoop.h"
#include "platform/window/OpenAddress.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

// Says no once nobody can answer any more, such as when another question takes this one's place.
struct Unanswered {
    ~Unanswered() { answer.Give(false); }
    platform::Answer<bool> answer;
};

static platform::Task<bool> Ask(PopupRequest popup) {
    auto open = std::make_shared<const Unanswered>();
    const platform::Answer<bool> answer = open->answer;
    GameCoreManager* owner = GameCoreManager::instance();
    popup.ok = {owner, [open] { open->answer.Give(true); }};
    // Moving `open` leaves the two callbacks as its only holders. When the popup drops them
    // unanswered, the destructor says no; a share kept in this routine would make it wait for
    // ever.
    popup.no = {owner, [open = std::move(open)] { open->answer.Give(false); }};
    ports::SetPopup(std::move(popup));
    co_return *co_await answer.Wait(platform::Until::kForever);
}

platform::Task<bool> AskPlayer(std::string_view text, PopUpBtnStyle style) {
    return Ask({.text = std::string(text), .style = style});
}
platform::Task<bool> AskPlayerToStay(std::string_view text) {
    return Ask({.text = std::string(text), .style = PopUpBtnStyle::YESNO, .needsButton = true});
}

void AskForDownload(GameCoreSetting::eGameCoreErrorCode, std::string_view, float megabytes,
                    platform::Callback<void(bool)> answer) {
    // The values are passed as parameters, which the routine copies into its own frame. Captures
    // would be gone with the lambda at the end of this statement.
    GameCoreManager::instance()->Run([](float megabytes, platform::Callback<void(bool)> answer) -> platform::Routine {
        answer(co_await AskPlayerToStay(GameCoreGroupLowData::GetLocaleFormatByTid("Bu_CommonUI_0880", megabytes)));
    }(megabytes, std::move(answer)));
}

void ShowLastPopup(std::string_view text, std::string_view addressAfterwards) {
    GameCoreManager* owner = GameCoreManager::instance();
    // The address is copied, since the player closes the popup long after the caller's text may be
    // gone.
    auto end = [address = std::string(addressAfterwards)] {
        GameCoreManager::OutGame();
        if (!address.empty()) platform::OpenAddress(address);
    };
    ports::SetPopup({.text = std::string(text), .ok = {owner, end}, .no = {owner, end}, .needsButton = true});
}
