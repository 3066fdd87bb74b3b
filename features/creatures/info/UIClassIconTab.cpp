/*
 * Keeps one weapon type chosen in a row of signs and tells a callback about it. Both initialisers
 * store the types and the callback and then draw; OnInit also goes through Tap, as a press does,
 * so the callback can run before OnInit returns. An empty list of types changes nothing.
 */
#include "features/creatures/info/UIClassIconTab.h"

#include <algorithm>

#include "rules/texts/IconNames.h"

UIClassIconTab::UIClassIconTab(Node* parent, const char* name) : List(parent, name) {
    SetHorizontal(true);
    SetCell({40, 40});
    SetSpacing(6);
}

void UIClassIconTab::OnInit(std::vector<ePolymorphType> of, Chosen action, ePolymorphType first, bool overlap) {
    if (of.empty()) return;
    OnInitNonFirstSelect(std::move(of), std::move(action), overlap, false);
    // Tap returns early if its type is already prevType and repeats aren't asked for, so the sign
    // has to be marked before it.
    Show({prevType});
    Tap(std::ranges::count(types, first) ? first : types[0]);
    prevType = first;
}

void UIClassIconTab::OnInitNonFirstSelect(std::vector<ePolymorphType> of, Chosen action, bool overlap, bool isOn) {
    if (of.empty()) return;
    types = std::move(of);
    chosen = std::move(action);
    tellsAgain = overlap;
    Show(isOn ? types : std::vector<ePolymorphType>());
}

void UIClassIconTab::Tap(ePolymorphType type) {
    if (type == prevType && !tellsAgain) return;
    // Stored before the callback runs, as that may read PrevType.
    prevType = type;
    Show({type});
    if (chosen) chosen(type);
}

void UIClassIconTab::Show(std::vector<ePolymorphType> on) {
    Fill(int(types.size()), [this, on = std::move(on)](int at, ui::Item& button) {
        const ePolymorphType type = types[size_t(at)];
        button.Set({.sprite = std::string(ResourcesLoader::GetPolymorphTypeIcon(uint32_t(type))),
                    .chosen = bool(std::ranges::count(on, type))});
        button.OnClick(ui::Sound::Tab, [this, type] { Tap(type); });
    });
}
