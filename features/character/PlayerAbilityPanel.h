#pragma once
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"

// Offers up to three abilities, of which the player keeps one. They may be drawn anew a few times.
class PlayerAbilityPanel : public UIBasePanel {
public:
    PlayerAbilityPanel() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}
    void AwakeInit() override;
    void Refresh() override;

    struct Card : ui::View {
        ui::Item ContentIcon{this, "item"};
        FontColor TitleText{this, "nameText"};
        ui::Text InfoText{this, "infoDesc"};
        ui::Button SelectBtn{this, "takeBtn", "CommonUI_0027"};
    };
    ui::Text title{this, "title", "ClassUp_0015"};
    ui::Button CloseButton{this, "closeBtn"};
    RondoRect<Card> ContentObjects{this, "abilityScroll"};
    ui::Button ChangeBtn{this, "changeBtn"};

private:
    void OnClose();
    void OnChange();
    void OnSelect(uint32_t tid);
};
