#include "ui/tutorial/TutorialPanel.h"

#include <algorithm>

#include "platform/time/Clock.h"
#include "platform/ui/Motion.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/theme/Looks.h"
#include "ui/tutorial/TutorialMgr.h"

using enum eTutorialReadyEventType;
using ui::Vector2;

static PanelFactory<TutorialPanel> factory;

constexpr float kAround = 6, kNoteWidth = 360, kNotePadding = 18, kArrow = 36, kEdge = 16;
constexpr double kPatience = 10;  // seconds for a widget that doesn't come

void TutorialPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isDefaultOpenPanel = isMutePrevButton = isBlockPrevBtn = true;
    dim.SetLook(ui::look::kDim);
    dim.SetCatchesPointer(true);
    dim.SetHole(&hole);
    dim.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { Report({EmptyClk}); });
    hole.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { Report({EmptyClk, SelectMaskClk}); });
    frame.SetLook(ui::look::kMarked);
    note.SetLook(ui::look::kDialogFrame);
    note.SetPointerBlocked(true);
    noteText.SetLook(ui::look::kMessage);
    arrow.SetPointerBlocked(true);
    ui::WhileShown(&frame, [this] { return ui::FadeTo(&frame, 0.45f, 0.6).PingPong(); });
}

void TutorialPanel::Show(const TutorialStep& shown, std::string_view text) {
    step = &shown;
    isHeld = false;
    missingSince = platform::Clock::Time();
    noteText.Set(text);
    SetAsLastSibling();
    OnLate();
}
void TutorialPanel::Hold() {
    isHeld = true;
    hole.SetCatchesPointer(true);
}

// What is pressed in the hole tells by itself.
void TutorialPanel::Report(std::initializer_list<eTutorialReadyEventType> types) const {
    if (step && !isHeld && std::ranges::count(types, step->ready))
        TutorialMgr::instance()->CallTutorialInputData(step->ready, {});
}

void TutorialPanel::OnLate() {
    UIBasePanel::OnLate();
    if (!step || isHeld) return;
    const ui::Node* mark = step->tag.empty() ? nullptr : ui::FindForTutorial(step->tag, step->target);
    for (ui::Node* part : std::initializer_list<ui::Node*>{&hole, &frame}) part->SetActive(mark);
    note.SetActive(!noteText.IsEmpty() && (mark || step->tag.empty()));
    arrow.SetActive(mark && note.IsSwitchedOn());
    hole.SetCatchesPointer(step->ready == EmptyClk || step->ready == SelectMaskClk);
    const double now = platform::Clock::Time();
    if (mark || step->tag.empty()) {
        missingSince = now;
        Place(mark ? mark->Bounds() : ui::Rect{Size().x / 2, Size().y / 2, 0, 0});
    } else if (now - missingSince > kPatience) {
        step = nullptr;
        TutorialMgr::instance()->EndTutorial();
    }
}

// The text stands at the side that the script names, or at the opposite one when there is no room.
void TutorialPanel::Place(const ui::Rect& widget) {
    const Vector2 screen = Size();
    const ui::Rect mark = widget.Moved(-Bounds().x, -Bounds().y).Inset(-kAround);
    hole.Place(mark);
    frame.Place(mark);
    if (!note.IsSwitchedOn()) return;

    const Vector2 words = noteText.Preferred(kNoteWidth), size = words + Vector2{2 * kNotePadding, 2 * kNotePadding};
    TextSide side = step->side;
    const float room[] = {screen.y - mark.Bottom(), mark.y, mark.x, screen.x - mark.Right()};
    const float needed = kArrow + kEdge + (side == TextSide::Below || side == TextSide::Above ? size.y : size.x);
    if (room[int(side)] < needed && room[int(side) ^ 1] > room[int(side)]) side = TextSide(int(side) ^ 1);

    const Vector2 centre = mark.Centre();
    Vector2 at{centre.x - size.x / 2, centre.y - size.y / 2};
    ui::Rect sign{centre.x - kArrow / 2, centre.y - kArrow / 2, kArrow, kArrow};
    const char* look = "";
    switch (side) {
        case TextSide::Below:
            at.y = mark.Bottom() + kArrow;
            sign.y = mark.Bottom();
            look = "symbol:arrow-up-bold";
            break;
        case TextSide::Above:
            at.y = mark.y - kArrow - size.y;
            sign.y = mark.y - kArrow;
            look = "symbol:arrow-down-bold";
            break;
        case TextSide::Left:
            at.x = mark.x - kArrow - size.x;
            sign.x = mark.x - kArrow;
            look = "symbol:arrow-right-bold";
            break;
        case TextSide::Right:
            at.x = mark.Right() + kArrow;
            sign.x = mark.Right();
            look = "symbol:arrow-left-bold";
            break;
    }
    if (step->tag.empty()) at = {(screen.x - size.x) / 2, (screen.y - size.y) / 2};
    at.x = std::clamp(at.x, kEdge, std::max(kEdge, screen.x - kEdge - size.x));
    at.y = std::clamp(at.y, kEdge, std::max(kEdge, screen.y - kEdge - size.y));
    note.Place({at.x, at.y, size.x, size.y});
    noteText.Place({kNotePadding, kNotePadding, words.x, words.y});
    arrow.SetLook(look);
    arrow.Place(sign);
}
