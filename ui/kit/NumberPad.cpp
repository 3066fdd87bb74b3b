#include "ui/kit/NumberPad.h"

#include <algorithm>

#include "platform/text/Format.h"

NumberPad::NumberPad(ui::Node* parent, const char* name) : View(parent, name) {
    for (int digit = 0; digit < 10; ++digit) {
        ui::Button& key = digit ? digits[digit - 1] : zeroBtn;
        key.Set(std::to_string(digit));
        key.OnClick(ui::Sound::Press, [this, digit] { PressKeyPad(digit); });
    }
    maxBtn.Set("MAX");
    deleteBtn.Set("←");
    btnPlus.OnClick([this] { Step(1); });
    btnMinus.OnClick([this] { Step(-1); });
    maxBtn.OnClick(ui::Sound::Press, [this] { Show(range.most, false); });
    deleteBtn.OnClick(ui::Sound::Press, [this] { DeleteBtn(); });
}

void NumberPad::Edit(Range to, platform::Callback<void(uint64_t)> onChange) {
    range = to;
    changed = {};
    Show(range.value, false);
    changed = std::move(onChange);
}

void NumberPad::Show(uint64_t value, bool typing) {
    range.value = value;
    isTyping = typing;
    keyPadText.Set(platform::Format("{0:N0}", value));
    if (changed) changed(value);
}

void NumberPad::PressKeyPad(int digit) {
    uint64_t typed = isTyping ? range.value : 0;
    // The number that the digits now spell, but never more than allowed.
    bool tooLarge = __builtin_mul_overflow(typed, 10, &typed) || __builtin_add_overflow(typed, uint64_t(digit), &typed);
    Show(tooLarge ? range.most : std::min(typed, range.most), true);
}

void NumberPad::DeleteBtn() {
    if (range.value < 10)
        Show(range.least, false);
    else
        Show(range.value / 10, true);
}

void NumberPad::Step(int by) {
    ui::PlaySound(by > 0 ? ui::Sound::Up : ui::Sound::Down);
    if (by > 0 ? range.value < range.most : range.value > range.least) Show(range.value + uint64_t(int64_t(by)), false);
}
