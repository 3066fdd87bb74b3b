// What the server says holds for now, such as that nothing is kept, is read once more by whoever leaves the game,
// however he does it.
#include "ui/message/LastWord.h"

#include "client/model/session/StandingNotice.h"
#include "gamedata/lookups/Locale.h"
#include "platform/scene/FrameLoop.h"
#include "platform/scene/Quitting.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/popup/UIPopUpPanel.h"

using platform::FrameLoop;

static platform::Ref<UIBasePanel> question;

// Whoever was thrown out before has no world to stay in.
static void Stay() {
    FSM_SceneState* scenes = FSM_SceneState::instance();
    if (scenes->CheckStageStage() && !ports::IsConnected() && !GameCoreManager::instance()->IsReconnecting())
        scenes->ActionLoginState();
}

void AskBeforeTheEnd(void (*leave)()) {
    const std::string& notice = NetData::standingNotice;
    question = nullptr;
    if (!notice.empty())
        question =
            UIPopUp::SetPopup(notice + "\n\n" + std::string(GameCoreGroupLowData::GetLocaleByTid("Startup_QuitGame")),
                              PopUpBtnStyle::YESNO, {GameCoreManager::instance(), [leave] { leave(); }},
                              {GameCoreManager::instance(), Stay});
    if (!question) leave();
}

static void TellBeforeTheEnd() {
    if (NetData::standingNotice.empty() || !FrameLoop::IsAskedToQuit()) return;
    if (question && UIMgr::IsEnablePanel(question.Get())) return;  // who asks twice means it
    if (platform::HoldUpQuitting()) AskBeforeTheEnd(platform::QuitAtOnce);
}
static platform::FrameHook beforeTheEnd{platform::Phase::EndOfFrame, "LastWord", TellBeforeTheEnd};
