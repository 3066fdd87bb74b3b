/*
 * Turns key presses into a number and reports it. Whatever changes the number goes through Show,
 * which stores it, writes it with separators and tells the callback. `typed` holds the digits so
 * far, apart from the value that they stand for.
 */
#include "ui/kit/NumberPad.h"

#include <algorithm>

#include "platform/text/Format.h"
#include "ui/kit/TypedDigits.h"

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
    maxBtn.OnClick(ui::Sound::Press, [this] { Show(range.most); });
    deleteBtn.OnClick(ui::Sound::Press, [this] { DeleteBtn(); });
    ui::HearDigits(digits, zeroBtn, deleteBtn);
}

void NumberPad::Edit(Range to, platform::Callback<void(uint64_t)> onChange) {
    range = to;
    // Emptied before Show, so that neither the former field nor the new one is told of the
    // starting value.
    changed = {};
    Show(range.value);
    changed = std::move(onChange);
}

void NumberPad::Show(uint64_t value, uint64_t nowTyped) {
    range.value = value;
    typed = nowTyped;
    keyPadText.Set(platform::Format("{0:N0}", value));
    if (changed) changed(value);
}

void NumberPad::PressKeyPad(int digit) {
    // The number that the digits now spell, but never more than allowed.
    uint64_t spelt = typed;
    bool tooLarge = __builtin_mul_overflow(spelt, 10, &spelt) || __builtin_add_overflow(spelt, uint64_t(digit), &spelt);
    spelt = tooLarge ? range.most : std::min(spelt, range.most);
    // With a meaning the two differ: 5 may show 1005, yet a following 2 spells 52.
    Show(range.meant ? range.meant(spelt) : spelt, spelt);
}

// 1234 becomes 123. Without `meant` it may fall below the least, but never to 0.
void NumberPad::DeleteBtn() {
    const uint64_t left = range.value / 10;
    if (left < (range.meant ? range.least : 1))
        Show(range.least);
    else
        Show(left, left);
}

void NumberPad::Step(int by) {
    ui::PlaySound(by > 0 ? ui::Sound::Up : ui::Sound::Down);
    // Show forgets the typed digits, so the next key begins anew.
    if (by > 0 ? range.value < range.most : range.value > range.least) Show(range.value + uint64_t(int64_t(by)));
}
