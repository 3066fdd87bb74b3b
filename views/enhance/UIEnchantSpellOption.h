#pragma once
#include <span>

#include "client/model/items/MagicOption.h"
#include "ui/kit/Icon.h"
#include "views/enhance/UIOptionGaugeSlot.h"

// A piece's magic options: those that it has, or these beside what would take their place.
class UIEnchantSpellOption : public ui::View {
public:
    // The piece with its grade, and the grade of the material, tell between what each option can lie.
    struct Source {
        uint32_t materialGrade = 0, equipTid = 0, enchantGrade = 0;
    };
    UIEnchantSpellOption(ui::Node* parent, const char* name) : View(parent, name) { Reset(); }
    UIEnchantSpellOption(ui::Node& parent, const char* name) : UIEnchantSpellOption(&parent, name) {}

    void Reset();
    void SetBeforeSpellOption(std::span<const MagicOption> options, const Source& source);
    void SetAfterSpellOption(std::span<const MagicOption> previous, std::span<const MagicOption> result,
                             const Source& source);

    static constexpr int kOptions = 4;
    using Slots = ui::Many<UIOptionGaugeSlot, kOptions>;
    ui::View beforeObj{this, "beforeObj"}, afterObj{this, "afterObj"};
    Slots beforeCurrentOptionList{beforeObj, "beforeOptions"}, afterCurrentOptionList{afterObj, "currentOptions"};
    ui::Many<ui::Icon, kOptions> afterArrow{afterObj, "arrows"};
    Slots afterResultOptionList{afterObj, "resultOptions"};

private:
    static void Fill(Slots& slots, std::span<const MagicOption> options, const Source& source);
};
