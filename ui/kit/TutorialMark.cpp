/*
 * Keeps one list of marked widgets, by which tutorials find a widget from its tag and hear of
 * presses by its button id. MarkForTutorial adds an entry and listens for clicks, FindForTutorial
 * chooses among the entries that show now, and PlaceForTutorial gives the area to point at.
 * Entries whose widget is gone are skipped in the search and swept out when the next mark is made.
 */
#include "ui/kit/TutorialMark.h"

#include <algorithm>
#include <vector>

#include "platform/text/Format.h"
#include "platform/ui/Names.h"
#include "ui/panel/Ports.h"

namespace {

struct Marked {
    platform::Ref<platform::Entity> life;
    // A bare pointer, to be followed only while life still holds.
    ui::Node* widget;
    const char *button, *tag;
    ui::NodeRef last;
};
std::vector<Marked> marks;

// Of the cells of a list the first one is meant.
bool StandsBefore(const ui::Node& one, const ui::Node& other) {
    // Higher comes first, and further left at the same height: {200, 10} stands before {0, 50}.
    const ui::Rect a = one.Bounds(), b = other.Bounds();
    return a.y != b.y ? a.y < b.y : a.x < b.x;
}

// A layout puts widgets into boxes of its own, and leaves out those of a group that is switched off.
bool Shows(const ui::Node& widget) {
    for (const ui::Node* at = &widget; at; at = at->Parent() ? at->Parent() : at->DeclaredIn())
        if (!at->IsSwitchedOn()) return false;
    return true;
}

// The least that holds both.
ui::Rect Join(const ui::Rect& a, const ui::Rect& b) {
    // {0, 0, 40, 40} and {100, 0, 40, 40} give {0, 0, 140, 40}, with the gap between them.
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Bottom(), b.Bottom()) - y};
}

}  // namespace

void ui::MarkForTutorial(Node& widget, TutorialMark mark) {
    std::erase_if(marks, [](const Marked& marked) { return !marked.life; });
    // Marking the same widget twice would add a second listener, and a press would be reported
    // twice.
    if (std::ranges::any_of(marks, [&](const Marked& marked) {
            return marked.widget == &widget && marked.button == mark.button && marked.tag == mark.tag;
        }))
        return;
    const Marked& marked =
        marks.emplace_back(widget.Life(), &widget, Lasting(mark.button), Lasting(mark.tag), mark.last);
    if (mark.button.empty()) return;
    // Takes a copy of the pointer, since entries move when the list grows or is swept.
    widget.Listen(PointerAct::Click, [button = marked.button](const PointerEvent& event) {
        if (event.button == 0) ports::CallTutorialInputData(ports::kTutorialButton, std::string_view(button));
    });
}

void ui::ForgetTutorialMarks(const Node& widget) {
    std::erase_if(marks, [&](const Marked& marked) { return marked.widget == &widget; });
}

ui::Node* ui::FindForTutorial(std::string_view tag, std::string_view button) {
    Node* found = nullptr;
    for (const Marked& marked : marks) {
        if (!marked.life || marked.tag != tag || !Shows(*marked.widget)) continue;
        // A match of the button's id ends the search at once, wherever the widget stands.
        if (!button.empty() && marked.button == button) return marked.widget;
        if (!found || StandsBefore(*marked.widget, *found)) found = marked.widget;
    }
    return found;
}

// Falls back to the widget's own bounds when the mark has no last widget, or that one is gone or
// hidden.
ui::Rect ui::PlaceForTutorial(const Node& found, std::string_view tag) {
    const Rect first = found.Bounds();
    for (const Marked& marked : marks)
        if (marked.widget == &found && marked.tag == tag && marked.last && Shows(*marked.last.Get()))
            return Join(first, marked.last->Bounds());
    return first;
}

std::string ui::TagOfPerson(uint32_t npcTid) { return platform::Format("tuto{0}_npcpos", npcTid); }

void ui::PickedForTutorial(uint64_t id) { ports::CallTutorialInputData(ports::kTutorialSelect, id); }
