/*
 * Leads out of the lobby's characters, either into the world behind a darkening screen or back to
 * the title. On the way in, the fade's completeAction sends the login, and the login's callback
 * lifts the curtain again if it failed.
 */
#include "login/characters/Leaving.h"

#include "client/time/IdleKick.h"
#include "login/Doors.h"
#include "login/connection/NetClientCore.h"
#include "login/flow/EnterWorld.h"
#include "login/scene/LobbyScene.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"

static void LogIn(uint64_t cuid, FadeInOut* curtain) {
    ports::GraphicQualityChange(ports::eGraphicQAChangeType::InGame);
    NetworkLogic::ReqLoginCharacter(cuid, false, {curtain, [curtain](bool isError) {
                                                      // After a success the curtain is left as it is here;
                                                      // only an error brings the lobby back.
                                                      if (!isError) return;
                                                      curtain->StartFadeOut(0.5f);
                                                      // A new character waits in the list now.
                                                      UIMgr::Close<UICharacterCreatePanel>();
                                                  }});
}

void EnterWorldWith(uint64_t cuid) {
    FadeInOut* curtain = UIMgr::OpenPanel<FadeInOut>();
    if (!curtain) return;
    curtain->isBlockPrevBtn = true;
    curtain->fadeType = FadeInOut::FadeType::OUT;
    curtain->durationTime = 0.5f;
    // Set before StartFade, so that the fade already has its action when it ends.
    curtain->completeAction = [cuid, curtain] { LogIn(cuid, curtain); };
    curtain->StartFade();
}

void ReturnToTitle() {
    ports::StopObserving();
    if (LobbyScene* scene = LobbyScene::Find()) scene->Show({});
    Networkapi::NetClientCore::instance()->Close();
    // The login panel has to be opened after this, or it would be destroyed with the others.
    UIMgr::DestroyAllPanels();
    UIMgr::OpenPanel<UILoginPanel>();
}
