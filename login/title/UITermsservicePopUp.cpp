/*
 * Shows a title and a text given by the opener; the panel looks up no text for the body itself.
 */
#include "login/Doors.h"
#include "ui/panel/PanelFactory.h"

// One of the texts that a player agrees to.
class UITermsservicePopUp : public UIBasePanel {
public:
    UITermsservicePopUp() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        detail.SetRole(Role::Message);
    }
    // The flag chooses only the title, by key. The text is shown unchanged, so the caller must
    // pass it localised and matching the flag.
    void LateInit(bool isTerms, std::string text) {
        title.SetKey(isTerms ? "CommonUI_1048" : "CommonUI_1049");
        detail.Set(text);
    }

private:
    ui::Text title{this, "title"};
    ui::Text detail{this, "detail"};
    ui::Button closeBtn{this, "closeBtn", "CommonUI_0027"};
};
static PanelFactory<UITermsservicePopUp> factory;
