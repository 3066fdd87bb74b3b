/*
 * Keeps a list of names with one of them chosen, and opens them as rows on a cover over the whole
 * screen. The cover's parent tells whether the list is open: Open() hangs it on the screen and
 * Close() takes it off. A pressed row closes the list before Select() tells the listener, which
 * therefore finds it closed and may change the names.
 */
#include "ui/kit/DropDown.h"

#include <algorithm>

#include "platform/ui/Screen.h"
#include "ui/kit/Kinds.h"
#include "ui/theme/Looks.h"

namespace ui {

constexpr float kRow = 36, kEdge = 4, kGap = 2;
constexpr int kMostRows = 8;  // more are scrolled

DropDown::Name::Name() : Button(nullptr, "name") { SetLook(look::kDropRow); }

DropDown::DropDown(Node* parent, const char* name) : Button(parent, name, kDropDown, nullptr) {
    cover.SetCatchesPointer(true);
    cover.Listen(PointerAct::Down, [this](const PointerEvent&) { Close(); });
    frame.SetLook(look::kDropFrame);
    frame.SetCatchesPointer(true);
    // List has a Fill() of its own, used in Open() to make the rows, so the node's must be named
    // in full.
    rows.Node::Fill(kEdge);
    rows.SetCell({0, kRow});
}

// Takes the cover off the screen and clears the shared pointer, which would otherwise outlive the
// object.
DropDown::~DropDown() { Close(); }

void DropDown::SetNames(std::vector<std::string> to, Callback<void(int)> onSelect) {
    if (onSelect) chosen = std::move(onSelect);
    if (to == names) return;  // an open list stays open
    Close();
    names = std::move(to);
    // Keeps the chosen index if it still exists and takes its caption from the new names. With
    // index 4 chosen and three names left it becomes -1. The listener isn't told.
    SelectSilent(current < Count() ? current : -1);
}

void DropDown::Select(int index) {
    SelectSilent(index);
    if (chosen) chosen(index);
}

void DropDown::SelectSilent(int index) {
    current = index;
    Set(index >= 0 && index < Count() ? std::string_view(names[size_t(index)]) : std::string_view());
}

void DropDown::Clicked() {
    PlaySound(Sound::Select);
    IsOpen() ? Close() : Open();
    Button::Clicked();
}

void DropDown::Open() {
    Screen* screen = GetScreen();
    if (!screen || names.empty()) return;
    open = this;
    cover.SetParent(screen);
    cover.Fill();
    PlaceList();
    rows.Fill(Count(), [this](int index, Name& row) {
        row.Set(names[size_t(index)]);
        row.SetSelected(index == current);
        row.OnClick(Sound::Select, [this, index] {
            Close();
            Select(index);
        });
    });
    if (current >= kMostRows) rows.ScrollTo(current);
    // Keeps the list at its button while that moves, and closes it once the button is no longer
    // visible.
    watching = Tween::Start(Life(), 1, [this](float) { IsVisible() ? PlaceList() : Close(); });
    watching.Loop();
}

void DropDown::Close() {
    if (open == this) open = nullptr;
    watching.Stop();
    cover.SetParent(nullptr);
}

bool DropDown::CloseOpen() {
    const bool isAny = open;
    if (open) open->Close();
    return isAny;
}

// Below the button, or above it where the screen ends.
void DropDown::PlaceList() {
    const Rect button = Bounds();
    // Three names take 3 * 36 + 8 = 116; from eight names on the height stays at 296.
    const float height = float(std::min(Count(), kMostRows)) * kRow + 2 * kEdge;
    const bool fitsBelow = button.Bottom() + kGap + height <= cover.Parent()->Size().y;
    // Where there isn't enough room above either, the list starts at 0 and doesn't leave the
    // screen at the top.
    const float y = fitsBelow ? button.Bottom() + kGap : std::max(0.f, button.y - kGap - height);
    frame.Place({button.x, y, button.width, height});
}

}  // namespace ui
