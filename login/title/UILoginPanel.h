/*
 * Declares the title screen as a panel whose steps are named by Phase and whose widgets are
 * members, each attached to its parent by its constructor. Signing in, asking for servers and
 * playing the video are declared as routines or tasks, so they can run on while the panel stays
 * responsive.
 */
#pragma once
#include "login/Doors.h"
#include "login/server/Records.h"
#include "ui/panel/UIBasePanel.h"

// The title screen: signs the player in without asking, chooses a server, and starts with a tap.
class UILoginPanel : public UIBasePanel {
public:
    UILoginPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    void LateInit();

    // What the panel lets the player do.
    enum class Phase : uint8_t { Quiet, SigningIn, SignInFailed, Connecting, Refused, Ready, Starting };
    void Show(Phase to);

private:
    Routine AccountIDCheck();
    // The ID comes by value, so the task needn't rely on the caller's string staying alive.
    platform::Task<void> ServerLogin(std::string accountID);
    void AccountNameOpen();
    Routine AskServers();
    Routine PlayTitleVideo();
    void PlaceWidgets();
    bool EnterGameServer();
    void SetServer(int32_t server);
    void ShowLoad(const std::vector<ServerInfo>& servers);
    void RefreshServer();  // after the servers were asked again
    void OnClickBtn_Screentouch();
    void OnClickBtn_Server();
    void OnClickBtn_Logout();

    ui::Text logo{this, "logo"};
    // Must stay declared above the widgets that take it as parent: members are constructed in
    // declaration order. The same holds for ServerGroup and corner.
    ui::Group start{this, "start"};
    ui::Text connecting{start, "connecting", "CommonUI_1950"};
    ui::Button screenTouchBtn{start, "screenTouchBtn", "CommonUI_0024"};
    ui::Button ReLoginBtn{start, "ReLoginBtn", "CommonUI_1036"};
    ui::Group ServerGroup{start, "ServerGroup"};
    ui::Mark serverlimitColor{ServerGroup, "serverlimitColor"};
    ui::Text serverNameText{ServerGroup, "serverNameText"};
    ui::Button serverBtn{ServerGroup, "serverBtn", "Option_0603"};
    ui::Group corner{this, "corner"};
    ui::Button CharacterSearch{corner, "CharacterSearch", "CommonUI_1949"};
    ui::Button LogoutBtn{corner, "LogoutBtn", "CommonUI_1948"};
    ui::Button GameExitBtn{corner, "GameExitBtn", "CommonUI_1947"};
    ui::Text txtVersion{this, "txtVersion"};

    // Starts at -1, the value that UIServerSelect treats as no server chosen.
    int32_t gameServerID = -1;
};
