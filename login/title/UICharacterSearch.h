#pragma once
#include "login/Doors.h"
#include "login/server/Records.h"
#include "platform/time/DateTime.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"

// One of the account's characters, on whatever server.
struct FoundCharacter {
    UnitInfo unit;
    bool isRecent = false;  // played last
    bool isToBeDeleted = false;
};
// As the login server lists them, those whose time runs out last.
std::vector<FoundCharacter> ArrangeFound(std::vector<UnitInfo> units, platform::DateTime now);

struct UICharacterSearchSlot : ui::View {
    UICharacterSearchSlot() { serverRecent.SetRole(ui::Role::Badge); }
    void SetData(const FoundCharacter& character);

    ui::Icon characterIcon{this, "characterIcon"};
    ui::Text characterName{this, "characterName"};
    FontColor serverRecent{this, "serverRecent"};
    ui::Mark serverlimitColor{this, "serverlimitColor"};
    ui::Text serverName{this, "serverName"};
    ButtonComponent button{this, "button", "CommonUI_1885"};
};

// All characters of the account on all servers, each with a way straight into the world.
class UICharacterSearch : public UIBasePanel {
public:
    UICharacterSearch() : UIBasePanel({.form = Form::Dialog, .width = 720, .height = 560}) {}
    void LateInit();
    void Refresh() override;

    ui::Text titleText{this, "titleText", "CommonUI_1884"};
    ui::Text emptyCharacterText{this, "emptyCharacterText", "CommonUI_1883"};
    ui::List<UICharacterSearchSlot> serverGrid{this, "serverGrid"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    void OnClickBtn_CharacterSearch(int index);

    std::vector<FoundCharacter> found;
    uint64_t connecting = 0;  // whose login runs
};
