/*
 * Shows the key bound to an action as a small label on a button, and works it out anew whenever
 * the bindings, the wish to see keys or the action changes.
 */
#include "ui/kit/ControlKeySet.h"

#include "rules/texts/KeyTexts.h"
#include "ui/theme/Looks.h"

ControlKeySet::ControlKeySet(Node& button, eControlKeySet action) : Text(&button, "controlKeySet"), action(action) {
    SetLook(ui::look::kHudLevel);
    SetAnchors({0, 1});
    SetPivot({0, 1});
    SetSizeDelta({22, 18});
    EventListner::RegisterListner(events::ShowControlKeyView, {Life(), [this](bool) { Show(); }});
    EventListner::RegisterListner(events::ControlKeyUpdate,
                                  {Life(), [this](eControlKeySet, platform::Key) { Show(); }});
    Show();
}

void ControlKeySet::SetAction(eControlKeySet to) {
    action = to;
    Show();
}

void ControlKeySet::Show() {
    ControlKeySetData& keys = NetClientData::g_ControlKeySetData;
    const platform::Key key = keys.GetKeyCode(action);
    SetActive(keys.ShowKeyValue() && key != platform::Key::None);
    // A hidden label keeps its old text and size; the Show() that reveals it sets both.
    if (!IsSwitchedOn()) return;
    SetPlain(GetKeyCodeStr(key));
    // Text up to 18 wide leaves the label at 22; wider text gets 14 more, so 30 becomes 44.
    constexpr float kLeast = 22, kBeside = 14;
    const float width = PreferredWidth();
    SetSizeDelta({width > kLeast - 4 ? width + kBeside : kLeast, 18});
}
