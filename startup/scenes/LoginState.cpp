/*
 * Shows the lobby and chooses the panel that the player meets there. Entering loads the scene;
 * once it is there, leftovers of the game are cleared, a panel is opened and the music starts.
 */
#include "platform/storage/StoredSettings.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/States.h"
#include "startup/sound/SoundMgr.h"

namespace {

platform::SceneContent lobby{"GameLobby", [] { ports::BuildLobbyScene(); }};

constexpr uint32_t kLobbyMusic = 1;

// An empty text counts as blank too, since nothing is found in it.
bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

}  // namespace

void LoginState::OnEnter(Done callback) {
    SceneName = "GameLobby";
    BaseState::OnEnter(std::move(callback));
    LoadLevelAsync(SceneName);
}

void LoginState::OnSceneLoaded(std::string_view scene) {
    if (scene != SceneName) return;
    ports::AllClearPopupPanelReady();
    ports::CloseLoadingPanel();
    ports::ClearLoginInProgress();
    ports::DropRedDots();
    ports::EndTutorial();
    ports::StopBossRedDotUpdate();

    // Asking clears the flag, so it is asked once per visit, and the next visit starts from the
    // login again unless it is set anew.
    if (ports::TakeLogOutFlag()) {
        ports::OpenCharacterSelectPanel();
    } else {
        ports::GetServerInfo({this, [](bool isError) {}});  // the panels hear of it
        if (IsBlank(platform::StoredSettings::GetText("Termsservice")))
            ports::OpenTermsPanel();
        else
            ports::OpenLoginPanel();
    }
    SoundMgr::instance()->PlayAudio(kLobbyMusic, true);
}
