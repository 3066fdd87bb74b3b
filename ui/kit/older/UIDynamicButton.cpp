/*
 * Lets one press switch a button on and the rest of its group off. A press runs its own
 * on-callback first, then the ordinary click, then the others' off-callbacks. Button and group
 * point at each other, and whichever is destroyed first clears the link.
 */
#include "ui/kit/older/UIDynamicButton.h"

#include <algorithm>

UIDynamicButton::~UIDynamicButton() {
    if (dynamicButtonGroup) std::erase(dynamicButtonGroup->buttons, this);
}

void UIDynamicButton::ClearAllCallback() {
    onCallback.Clear();
    offCallback.Clear();
}

void UIDynamicButton::SetBtnState(bool on, bool callback) {
    SetSelected(on);
    if (callback) (on ? onCallback : offCallback)();
}

void UIDynamicButton::Clicked() {
    // Read before SetBtnState, which would hide that the button was on already.
    const bool tells = !isOn() || needOverlapCallback;
    // A callback may destroy this button, so self is checked before a member is touched again.
    ui::NodeRef self(this);
    SetBtnState(true, tells);
    if (!self) return;
    Button::Clicked();
    if (self && dynamicButtonGroup) dynamicButtonGroup->CtrlOtherDynamicBtn(this);
}

UIDynamicButtonGroup::~UIDynamicButtonGroup() {
    for (UIDynamicButton* button : buttons) button->dynamicButtonGroup = nullptr;
}

void UIDynamicButtonGroup::InitGroup(std::initializer_list<UIDynamicButton*> joining) {
    for (UIDynamicButton* button : joining) {
        if (button->dynamicButtonGroup == this) continue;
        if (button->dynamicButtonGroup) std::erase(button->dynamicButtonGroup->buttons, button);
        button->dynamicButtonGroup = this;
        buttons.push_back(button);
    }
}

// A callback may take buttons out of the group.
template <class F>
void UIDynamicButtonGroup::ForEach(F action) {
    for (UIDynamicButton* button : std::vector(buttons))
        if (std::ranges::find(buttons, button) != buttons.end()) action(*button);
}

void UIDynamicButtonGroup::CtrlOtherDynamicBtn(const UIDynamicButton* pressed) {
    // SetBtnState tells even without a change, so buttons that were off run offCallback too.
    ForEach([&](UIDynamicButton& button) {
        if (&button != pressed) button.SetBtnState(false);
    });
}

void UIDynamicButtonGroup::OnBtnEnable(const UIDynamicButton* wanted, bool callback) {
    ForEach([&](UIDynamicButton& button) { button.SetBtnState(&button == wanted, callback); });
}

void UIDynamicButtonGroup::OnBtnEnable(int index, bool callback) {
    // An index past the end changes nothing; a negative one finds no button, so all go off.
    if (index < int(buttons.size())) OnBtnEnable(GetBtnByIdx(index), callback);
}

UIDynamicButton* UIDynamicButtonGroup::GetBtnByIdx(int index) const {
    return index >= 0 && index < int(buttons.size()) ? buttons[size_t(index)] : nullptr;
}
