#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EventListner.h"
#include "platform/ui/Node.h"

namespace ui {

// Tutorials point at widgets, and go on when one is pressed. A panel says in AwakeInit which of its widgets these are:
//
//     ui::MarkForTutorial(enchantBtn, {.button = "CrestPanel_Btn_Enchant", .tag = "CrestPanel_Btn_Enchant"});
//
// Pressing it reports the button's id; a step finds the widget by its tag. Either may be left out. The names belong to
// the tutorials' scripts, so they keep every letter.
struct TutorialMark {
    std::string_view button, tag;
    Node* last = nullptr;  // a mark for several: they stand between the widget and this one
};
void MarkForTutorial(Node& widget, TutorialMark mark);
void ForgetTutorialMarks(const Node& widget);  // of a row that shows something else from now on

// What shows under that tag now, or null. Of several the one with the button's id goes first.
Node* FindForTutorial(std::string_view tag, std::string_view button = {});
Rect PlaceForTutorial(const Node& found, std::string_view tag);

// Of the name over a person's head.
std::string TagOfPerson(uint32_t npcTid);

// Lists of things also tell what was picked, by its id: an item, a skill, a pet.
void PickedForTutorial(uint64_t id);

}  // namespace ui

namespace events {
// Lists that hold the id bring it to the front, so that a tutorial can point at their first place.
inline const Event<uint64_t> ShowFirstForTutorial{"TutorialFirstSort"};
// A window in which things are picked and then taken takes what was picked last.
inline const Event<> TakePickedForTutorial{"TutorialTakePicked"};
}  // namespace events
