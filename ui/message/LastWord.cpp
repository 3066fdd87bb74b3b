// What the server says holds for now, such as that nothing is kept, is read once more by whoever leaves the game,
// however he does it.
#include "client/model/session/StandingNotice.h"
#include "gamedata/lookups/Locale.h"
#include "platform/scene/FrameLoop.h"
#include "platform/scene/Quitting.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/popup/UIPopUpPanel.h"

using platform::FrameLoop;

static void TellBeforeTheEnd() {
    static platform::Ref<UIBasePanel> question;
    const std::string& notice = NetData::standingNotice;
    if (notice.empty() || !FrameLoop::IsAskedToQuit()) return;
    if (question && UIMgr::IsEnablePanel(question.Get())) return;  // who asks twice means it
    if (!platform::HoldUpQuitting()) return;
    question =
        UIPopUp::SetPopup(notice + "\n\n" + std::string(GameCoreGroupLowData::GetLocaleByTid("Startup_QuitGame")),
                          PopUpBtnStyle::YESNO, {GameCoreManager::instance(), [] { platform::QuitAtOnce(); }});
    if (!question) platform::QuitAtOnce();
}
static platform::FrameHook beforeTheEnd{platform::Phase::EndOfFrame, "LastWord", TellBeforeTheEnd};
