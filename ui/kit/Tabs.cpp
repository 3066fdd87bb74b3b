/*
 * Keeps a row of buttons as long as its list of names and marks the one that is on. SetKeys and
 * SetNames both resize the row before they write the labels. A tap on another tab goes through
 * Select, which marks it first, so the listener already reads the new tab from Selected.
 */
#include "ui/kit/Tabs.h"

#include <utility>

namespace ui {

Tabs::Tabs(Node* parent, const char* name, Kind kind) : Node(parent, name, kind) { SetLayout({.flow = Flow::Row}); }

// Grows and shrinks only at the end, because each button's click holds its index. Going from four
// tabs to two with tab 3 open leaves none selected, and the listener isn't told.
void Tabs::Resize(int count) {
    while (Count() > count) Remove(Children().back());
    while (Count() < count) {
        int tab = Count();
        Button* made = Add<Button>("tab");
        made->SetWish({.grow = spread ? 1.f : 0.f});
        made->OnClick([this, tab] {
            if (sound) PlaySound(sound);
            if (tab != current) Select(tab);
        });
    }
    if (current >= count) current = -1;
}

void Tabs::SetSpread(bool to) {
    if (std::exchange(spread, to) == to) return;
    for (Node* tab : Children()) tab->SetWish({.grow = spread ? 1.f : 0.f});
}

void Tabs::SetKeys(std::initializer_list<const char*> textKeys, Callback<void(int)> onSelect) {
    Resize(int(textKeys.size()));
    int tab = 0;
    for (const char* key : textKeys) (*this)[tab++].SetKey(key);
    // Without a new listener the former one stays.
    if (onSelect) selected = std::move(onSelect);
}

void Tabs::SetNames(const std::vector<std::string>& names, Callback<void(int)> onSelect) {
    Resize(int(names.size()));
    for (size_t tab = 0; tab < names.size(); ++tab) (*this)[int(tab)].Set(names[tab]);
    if (onSelect) selected = std::move(onSelect);
}

void Tabs::Select(int tab) {
    SelectSilent(tab);
    if (selected) selected(tab);
}

void Tabs::SelectSilent(int tab) {
    current = tab;
    for (int at = 0; at < Count(); ++at) (*this)[at].SetSelected(at == tab);
}

}  // namespace ui
