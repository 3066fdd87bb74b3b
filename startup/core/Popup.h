#pragma once
#include <string>
#include <string_view>

#include "core/GameCoreSetting.h"
#include "platform/base/Bound.h"
#include "platform/base/Port.h"
#include "platform/scene/Routine.h"

enum class PopUpBtnStyle : uint8_t { NONE, OK, YESNO, MAX };

// The common popup, built further up. Its second callback also answers the back key.
struct PopupRequest {
    std::string text;
    PopUpBtnStyle style = PopUpBtnStyle::OK;
    platform::Bound<void()> ok, no;
    bool needsButton = false;  // the back key and a click beside it do nothing
};
namespace ports {
inline platform::Port<void(PopupRequest)> SetPopup{"SetPopup"};
}

// Waits for the player's choice; closing counts as no.
platform::Task<bool> AskPlayer(std::string_view text, PopUpBtnStyle style = PopUpBtnStyle::YESNO);
// The same where "no" ends the game: that takes the button.
platform::Task<bool> AskPlayerToStay(std::string_view text);

// Whether so many megabytes may be downloaded, in the form in which start-up asks.
void AskForDownload(GameCoreSetting::eGameCoreErrorCode, std::string_view, float megabytes,
                    platform::Callback<void(bool)> answer);

// A message that ends the program, however it is closed. Then the address opens, when there is one.
void ShowLastPopup(std::string_view text, std::string_view addressAfterwards = {});
