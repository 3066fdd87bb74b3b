#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "hud/panel/HudPart.h"
#include "ui/kit/ControlKeySet.h"
#include "ui/kit/HudMenuButton.h"

// The way to nearly every feature: a list of buttons that folds out. A row in UIHudMenu.cpp is all that one takes.
class UIHudMenu : public HudPart {
public:
    UIHudMenu(HudPanel* panel, const char* name);

    ui::Button menuListBtn{this, "menuListBtn"};
    ControlKeySet menuKey{menuListBtn, eControlKeySet::panel_menu};
    ui::Group menuIList{this, "menuIList"};

    void Wire() override;
    void Refresh(HUDType type) override;

    HudMenuButton& Button(std::string_view name) const;  // "mailBtn"
    bool IsOpen() const { return menuIList.IsSwitchedOn(); }
    void EnableMenuList(bool on);
    void OnClickBtn_MenuList();
    static bool LeadsTo(eContentsType type);   // as one of several behind a button whose window exists
    void AddOpenContents(eContentsType type);  // its button shines when the menu next shows

private:
    void ShowContentsOpenFx();

    std::vector<std::unique_ptr<HudMenuButton>> buttons;  // one for each row
    std::vector<eContentsType> needOpenFxContentsList;
    std::vector<ui::Node*> fxList;
};
