#pragma once
#include "hud/units/OverUnit.h"
#include "platform/ui/Button.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"

// The name over somebody's head, with all that tells who it is: title or guild, marks, what a person offers, the number
// that the scan gave it, and the brackets of a target.
class UIUnitNameUI : public OverUnit {
public:
    UIUnitNameUI(ui::Node* parent, const char* name);
    void Init(UnitBase& unit);
    void Refresh();  // draws everything anew

private:
    void OnFollow() override;
    bool GivesWay() const override;
    void PlaceFigure();
    void ShowPlayer(const UnitBase& unit);
    void ShowGuild(const UnitBase& unit);
    void ShowMonster(const UnitBase& unit);
    void ShowPerson(const UnitBase& unit);
    void SetName(std::string_view text, ui::Color color, bool shown = true);
    void SetTitle(std::string_view text, ui::Color color);

    ui::Button npcBtn{this, "npcBtn"};
    ui::Text scanNumText{this, "scanNumText"};
    ui::Group titleRow{this, "titleRow"};
    ui::Icon guildBGImage{titleRow, "guildBGImage"};
    ui::Icon guildMarkImage{guildBGImage, "guildMarkImage"};
    ui::Icon unionMarkImage{titleRow, "unionMarkImage"};
    ui::Icon enemyMarkImage{titleRow, "enemyMarkImage"};
    ui::Text titleNameText{titleRow, "titleNameText"};
    ui::Group nameRow{this, "nameRow"};
    ui::Text leftBracket{nameRow, "leftBracket"};
    ui::Icon bossMarkImage{nameRow, "bossMarkImage"};
    ui::Text mainNameText{nameRow, "mainNameText"};
    ui::Text rightBracket{nameRow, "rightBracket"};
    ui::Group HPMPGroup{this, "HPMPGroup"};
    ui::Gauge hpBar{HPMPGroup, "hpBar"};
    ui::Gauge mpBar{HPMPGroup, "mpBar"};
    ui::Group figure{this, "figure"};  // below the name, for who is told to tap there
};

// White for who did neither good nor evil, and ever more the colour of the end of the scale that it comes near.
ui::Color ColourOfAlignment(int32_t points);
void ShowNameOfHurt(UnitBase& unit);  // for a while, whatever the options say
