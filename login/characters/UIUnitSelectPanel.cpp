/*
 * Offers two sides on two cards and leads on to character creation. The toggles of the cards share
 * a group; a change in one scales its card and calls Refresh, which sets the lights and the
 * decision button. When the panel is enabled, the choice is cleared before the cards are filled
 * from the table. Leaving ends the connection and goes back to the login panel.
 */
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/UnionTable.h"
#include "login/Doors.h"
#include "login/connection/NetClientCore.h"
#include "platform/ui/Motion.h"
#include "ui/kit/Icon.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static ui::LayoutFile layout{"UIUnitSelectPanel", R"(
    size      0x0       sides
    topleft   32,24     exitIcon
    top       0,112     titleText~title.dialog 600x44
    centre    -196,-10  typeA~none
    centre    196,-10   typeB~none
    bottom    0,40      decisionButton 320x58
)"};
static ui::LayoutFile cardLayout{"UnionCard", R"(
    size      360x300
    top       0,0    -~plate 360x300
    top       0,0    selectLight~selected 360x300
    top       0,32   icon@88
    top       0,146  unitType~button.blue 260x46
    top       0,216  infoText~text.muted.centre 320x50
)"};

// One of the two sides that a new character can belong to.
struct UnionCard : ui::View {
    using View::View;

    void RefreshFlag(uint32_t unionType) {
        const UnionTable* row = GameCoreGroupLowData::GetUnionByUnionType(unionType);
        // A union type that the table lacks leaves the card as it is.
        if (!row) return;
        icon.SetSprite(row->UnionIcon);
        unitType.Set(GameCoreGroupLowData::GetLocaleByTid(row->UnionName));
        infoText.Set(GameCoreGroupLowData::GetLocaleByTid(row->UnionDes));
    }

    ui::Group selectLight{this, "selectLight"};
    ui::Icon icon{this, "icon"};
    ui::Toggle unitType{this, "unitType"};
    ui::Text infoText{this, "infoText"};
};

// The choice of a side, which leads on to the new character.
class UIUnitSelectPanel : public UIBasePanel {
public:
    UIUnitSelectPanel() : UIBasePanel({.form = Form::Hud}) {
        exitIcon.SetRole(Role::Secondary);
        decisionButton.SetRole(Role::Primary);
    }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        exitIcon.OnClick([this] { Leave(); });
        decisionButton.OnClick(ui::Sound::Press, [this] { DecisideUnitType(); });
        for (UnionCard* card : {&typeA, &typeB}) {
            unitTypeGroup.Add(card->unitType);
            // The pointer is captured by value, since the loop variable is gone when the toggle
            // changes. It stays valid because the cards are members of the panel.
            card->unitType.OnChange(ui::Sound::Tab, [this, card](bool on) {
                constexpr double kGrowing = 0.2;
                // A card that is switched on grows by 6 percent, and one that is switched off goes
                // back to its plain size.
                const float scale = on ? 1.06f : 1;
                ui::ScaleTo(card, {scale, scale}, kGrowing);
                Refresh();
            });
        }
    }
    void OnPanelEnable() override {
        UIBasePanel::OnPanelEnable();
        ResetToggle();
        // The numbers are the union types of the table: type 1 goes to the card left of the
        // centre, type 2 to the one on the right.
        typeA.RefreshFlag(1);
        typeB.RefreshFlag(2);
    }
    void Refresh() override {
        for (UnionCard* card : {&typeA, &typeB}) card->selectLight.SetActive(card->unitType.IsOn());
        // After ResetToggle no toggle is on, so the button can't be pressed until a card is
        // chosen.
        decisionButton.SetInteractable(unitTypeGroup.On());
    }

private:
    void ResetToggle() {
        // The group has to permit an empty choice while both toggles are switched off. Afterwards
        // that is taken back, so a choice once made can be changed but not undone.
        unitTypeGroup.AllowNone(true);
        for (UnionCard* card : {&typeA, &typeB}) card->unitType.SetOn(false);
        unitTypeGroup.AllowNone(false);
    }
    // The choice isn't part of a new character yet: the request knows no side.
    void DecisideUnitType() {
        UIMgr::OpenPanel<UICharacterCreatePanel>();
        Close();
    }
    void Leave() {
        // This also marks the session as no longer wanted, so its end isn't taken for a loss and
        // brings no popup or new connection.
        Networkapi::NetClientCore::instance()->Close();
        UIMgr::OpenPanel<UILoginPanel>();
        Close();
    }

    ui::Button exitIcon{this, "exitIcon", "PCCreationUI_0001"};
    ui::Text titleText{this, "titleText", "UnitSelect_Title"};
    UnionCard typeA{this, "typeA"};
    UnionCard typeB{this, "typeB"};
    ui::Button decisionButton{this, "decisionButton", "CommonUI_0027"};
    ui::ToggleGroup unitTypeGroup;
};
static PanelFactory<UIUnitSelectPanel> factory;
