#pragma once
#include "client/settings/ControlKeySetData.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

struct ControlKeyRow : ui::View {
    ui::Text heading{this, "heading"};
    ui::Button btn{this, "btn"};
    ui::Effect selectObj{this, "selectObj"};
    ui::Text controlKeyTypeLocale{this, "controlKeyTypeLocale"}, text{this, "text"}, warningText{this, "warningText"};
};

// The keys of all actions. A tap on one waits for its new key; one that another action has must be pressed twice.
class ControlKeyPopup : public UIBasePanel {
public:
    ControlKeyPopup() : UIBasePanel({.form = Form::Window, .width = 620}) {}
    void AwakeInit() override;
    void OnFrame() override;
    void OnPanelDisable() override;
    void Refresh() override;

    ui::Text titleText{this, "titleText", "Option_0618"};
    ui::Button Btn_close{this, "Btn_close"};
    RondoVerticalRect<ControlKeyRow> keyList{this, "keyList"};

private:
    using Action = eControlKeySet;
    using Key = ControlKeySetData::KeyCode;

    void Choose(Action action);
    void TakeKey(Key key);
    Routine LetGo();  // a frame later, so that the key does nothing else

    Action chosen = Action::none;
    Key warnedOf{};
};
