/*
 * Binds the ports through which requests, answers and the player's state reach the user interface.
 * The entries keep nothing themselves: they adapt arguments, such as an error flag to a toast
 * type, and pass on to UIMgr or UIUpdate.
 */
#include "client/Notices.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "ui/message/Indicator.h"
#include "ui/message/Messages.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/UIMgr.h"

// What the requests, the answers and the player's state see of the user interface.
namespace {

platform::Bind bindings[] = {
    {ports::ShowToastMessage,
     [](bool isError, std::string_view text) {
         UIMgr::ShowToastMessage(isError ? eToastType::Type_Error : eToastType::Type_Normal, text);
     }},
    {ports::AddSystemChatting, UIMgr::AddSystemChatting},
    {ports::EnableIndicatorByServer,
     [](bool on, std::string_view answer, double startDelay) {
         // The answer's name is what the pending requests are counted by, so it must match between
         // going out and coming back.
         UIMgr::EnableIndicatorByServer(on, answer, float(startDelay));
     }},
    {ports::IsJoystickMove, [] { return UIUpdate::instance()->isJoystickMove(); }},
    {ports::ClosePanel, [](std::string_view panelClass) { UIMgr::CloseRaw(panelClass, 0); }},
};

}  // namespace
