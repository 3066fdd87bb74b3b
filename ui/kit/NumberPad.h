#pragma once
#include "ui/kit/UIBtnCntTrigger.h"

// The keys of a number, and the number as it is typed. One pad serves several fields, of which it edits one:
//
//     NumberPad pad{this, "pad"};
//     priceBtn.OnClick([this] {
//         pad.Edit({.value = price, .least = 10, .most = 5000}, [this](uint64_t typed) { SetPrice(typed); });
//     });
//
// What is being typed may still be less than the least, unless the range says what it means.
class NumberPad : public ui::View {
public:
    struct Range {
        uint64_t value = 1, least = 1, most = 1;
        uint64_t (*meant)(uint64_t typed) = nullptr;  // 5 may stand for 1005 while more digits can follow
    };
    NumberPad(ui::Node* parent, const char* name);
    NumberPad(ui::Node& parent, const char* name) : NumberPad(&parent, name) {}

    void Edit(Range range, platform::Callback<void(uint64_t typed)> changed = {});
    uint64_t Value() const { return range.value; }

    ui::Text keyPadText{this, "keyPadNumText"};
    ui::Button btnMinus{this, "btnMinus"}, btnPlus{this, "btnPlus"};
    ui::Many<ui::Button, 9> digits{this, "digits"};  // 1 to 9
    ui::Button deleteBtn{this, "eraseDigit"}, zeroBtn{this, "zeroDigit"}, maxBtn{this, "allDigits"};

private:
    void PressKeyPad(int digit);
    void DeleteBtn();
    void Step(int by);
    void Show(uint64_t value, uint64_t nowTyped = 0);

    UIBtnCntTrigger triggerPlus{btnPlus, [this] { Step(1); }}, triggerMinus{btnMinus, [this] { Step(-1); }};
    Range range;
    uint64_t typed = 0;  // the next digit follows it; 0 to begin anew
    platform::Callback<void(uint64_t)> changed;
};
