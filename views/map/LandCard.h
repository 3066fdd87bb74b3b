#pragma once
#include "rules/dungeons/WorldLands.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/Icon.h"

// What the world map tells of the chosen land, with the ways there.
class UIPopUPWorldMapMonster : public ui::View {
public:
    UIPopUPWorldMapMonster(Node* parent, const char* name);
    UIPopUPWorldMapMonster(Node& parent, const char* name) : UIPopUPWorldMapMonster(&parent, name) {}

    void Show(const LandSlotInfo& land, bool isBookmarked);
    platform::Callback<void(uint32_t areaTid)> stepped;  // to another part of the same dungeon
    platform::Callback<void()> hasLeft;                  // the player is on the way there

    ui::Icon placeBgIconImg{this, "placeBgIconImg"};
    ui::Text campText{this, "campText"}, placeIdentityText{this, "placeIdentityText"}, placeLevel{this, "placeLevel"};
    ui::Text limitAreaLocaleText{this, "limitAreaLocaleText", "CommonUI_0823"};
    ui::Button btnPrev{this, "btnPrev"}, btnNext{this, "btnNext"};
    ui::Button bookMarkButton{this, "bookMarkButton"};
    ui::Text lvLimitLocaleText{this, "lvLimitLocaleText", "CommonUI_0824"}, lvLimitValueText{this, "lvLimitValueText"};
    ui::Text combatPowerLimitLocaleText{this, "combatPowerLimitLocaleText", "CommonUI_0825"},
        combatPowerLimitValueText{this, "combatPowerLimitValueText"};
    ui::Button InfoButton{this, "InfoButton"};
    ButtonComponent autoMoveButton{this, "autoMoveButton", "CommonUI_0193"};
    ButtonComponent immediMoveButton{this, "immediMoveButton", "CommonUI_0044"};

private:
    void ShowLimits();
    void ShowArrows();
    void Step(int by);
    void ShowInhabitants();
    void Go(bool onFoot);

    const LandSlotInfo* land = nullptr;
    int arrow = -1;  // where the land stands in its dungeon
};
