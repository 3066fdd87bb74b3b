#pragma once
#include "gamedata/table/Rows.h"
#include "platform/ui/Slider.h"
#include "rules/skills/Traits.h"
#include "ui/kit/Item.h"

// One line of a tree: up to five traits, joined where one leads to the next.
class CharacteristicSlot : public ui::View {
public:
    CharacteristicSlot();
    struct State {
        const Traits::Points& points;
        const Traits::Bearer& bearer;
        uint32_t selected;  // a trait
    };
    void Init(const std::vector<const Skill_TraitTable*>& traits, const State& state,
              const ui::Callback<void(uint32_t trait)>* select);

    ui::Text Text_info{this, "lineText"};
    ui::Many<ui::Gauge, 4> listLines{this, "listLines"};  // to the second place, and from there to the last three
    ui::Many<ui::Item, 5> icons{this, "icons"};
    ui::Many<ui::Text, 5> skillNameTexts{this, "skillNameTexts"};

private:
    void Clear();
};

namespace Traits {
std::string_view NameOf(const Skill_TraitTable& trait);  // of the skill that it stands for, if it does
std::string_view IconOf(const Skill_TraitTable& trait);
}  // namespace Traits
