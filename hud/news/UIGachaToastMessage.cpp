/*
 * Shows one line for a given number of seconds on the stage of a summon. Plain messages and errors
 * arrive through the same event, and each of the two line types picks its own by the error flag. A
 * new line replaces the old one and its timer.
 */
#include "hud/news/UIGachaToastMessage.h"

#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

static const ui::LayoutFile layouts[] = {{"UIGachaToastMessage", "fill 0,0 Parent~toast"},
                                         {"UIGachaToastMessage.Parent", "fill 0,0 text~toast.text"},
                                         {"UIGachaErrorMessage", "fill 0,0 Parent~none"},
                                         {"UIGachaErrorMessage.Parent", "fill 0,0 text~toast.error"}};

SummonStageLine::SummonStageLine(Node* parent, const char* name, bool isForErrors) : View(parent, name) {
    Parent.SetActive(false);
    EventListner::RegisterListner(events::OnEventGachaToastMessage,
                                  {Life(), [this, isForErrors](std::string_view line, float seconds, bool isError) {
                                       // A line that comes while this view is hidden is dropped,
                                       // not kept for later.
                                       if (isError == isForErrors && IsVisible()) OnShowMessage(line, seconds);
                                   }});
    ui::WhileShown(this, [this] {  // what was said before it was hidden is over
        Parent.SetActive(false);
        return ui::Tween();
    });
}

void SummonStageLine::OnShowMessage(std::string_view line, float seconds) {
    // Otherwise the timer of the previous line would hide this one too early.
    ShowMessageCrt.Stop();
    text.Set(line);
    Parent.SetActive(true);
    ShowMessageCrt = ui::Tween::Start(Life(), double(seconds), [](float) {}).Then([this] { Parent.SetActive(false); });
}
