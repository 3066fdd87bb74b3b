#include "hud/news/UIGachaToastMessage.h"

#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

static const ui::LayoutFile layout{"UIGachaToastMessage", R"(
    size  640x44
    fill  0,0  Parent~toast
)"};
static const ui::LayoutFile line{"UIGachaToastMessage.Parent", "fill 0,0 TextToast~toast.text"};

UIGachaToastMessage::UIGachaToastMessage(Node* parent, const char* name) : View(parent, name) {
    Parent.SetActive(false);
    EventListner::RegisterListner(events::OnEventGachaToastMessage,
                                  {Life(), [this](std::string_view text, float seconds) {
                                       if (IsVisible()) OnShowMessage(text, seconds);
                                   }});
    ui::WhileShown(this, [this] {  // what was said before it was hidden is over
        Parent.SetActive(false);
        return ui::Tween();
    });
}

void UIGachaToastMessage::OnShowMessage(std::string_view text, float seconds) {
    ShowMessageCrt.Stop();
    TextToast.Set(text);
    Parent.SetActive(true);
    ShowMessageCrt =
        ui::Tween::Start(Life(), double(seconds), [](float) {}).Then([this] { Parent.SetActive(false); });
}
