#pragma once
#include <type_traits>
#include <vector>

#include "platform/ui/Node.h"

// Widgets of one class, made as they are needed, for what no list suits: signs on a map, marks in a row. Rows of texts
// and buttons belong into a RondoRect, which also gives their members a place.
//
//     std::vector<ui::Icon*> stars;
//     UIMgr::CreateObjectItem(stars, grade, &starRow);
namespace UIMgr {

template <class T>
T* LoadItem(ui::Node* parent) {
    if constexpr (std::is_default_constructible_v<T>) {
        T* made = new T;
        parent->Adopt(made);
        return made;
    } else
        return parent->Add<T>("item");
}

// The first ones show; what is too many stays hidden until it is needed again.
template <class T>
void CreateObjectItem(std::vector<T*>& items, int targetCount, ui::Node* parent, float itemSize = 1) {
    while (int(items.size()) < targetCount) {
        items.push_back(LoadItem<T>(parent));
        items.back()->SetScale(itemSize);
    }
    for (int index = 0; index < int(items.size()); ++index) items[size_t(index)]->SetActive(index < targetCount);
}

}  // namespace UIMgr
