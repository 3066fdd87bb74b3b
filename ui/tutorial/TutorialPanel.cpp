/*
 * Points at one widget of the screen and lets the player press only there. Show takes over a step,
 * and OnLate then looks the widget up again each time it runs, moves hole, frame and note to it,
 * and gives up when it stays away or presses lead nowhere. Clicks on the dim or the hole go
 * through Report to TutorialMgr, which answers with Hold and later with the next Show. Between
 * those two the panel ignores presses and stays as it is.
 */
#include "ui/tutorial/TutorialPanel.h"

#include <algorithm>

#include "platform/time/Clock.h"
#include "platform/ui/Motion.h"
#include "platform/ui/Screen.h"
#include "platform/ui/ScrollArea.h"
#include "platform/window/Input.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/theme/Looks.h"
#include "ui/tutorial/TutorialMgr.h"

using enum eTutorialReadyEventType;
using ui::Vector2;

static PanelFactory<TutorialPanel> factory;

constexpr float kAround = 6, kNoteWidth = 360, kNotePadding = 18, kArrow = 36, kEdge = 16;
constexpr double kPatience = 10;  // seconds for a widget that doesn't come
constexpr int kTries = 5;         // presses that don't lead on: something else covers it, or it is switched off

void TutorialPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isDefaultOpenPanel = isMutePrevButton = isBlockPrevBtn = true;
    dim.SetLook(ui::look::kDim);
    dim.SetCatchesPointer(true);
    dim.SetHole(&hole);
    // A click beside the hole counts only where a tap anywhere is wanted. One in the hole counts
    // for that and for steps that want the mark itself.
    dim.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { Report({EmptyClk}); });
    hole.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { Report({EmptyClk, SelectMaskClk}); });
    frame.SetLook(ui::look::kMarked);
    note.SetLook(ui::look::kDialogFrame);
    note.SetPointerBlocked(true);
    noteText.SetLook(ui::look::kMessage);
    goOnText.SetLook(ui::look::kMutedCentre);
    arrow.SetPointerBlocked(true);
    // Listens to the raw input because a press in the hole usually goes to the widget below and
    // never reaches this panel. Releases are counted so that OnLate can tell when they lead
    // nowhere.
    platform::Input::Listen({this, [this](const platform::InputEvent& event) {
                                 const ui::Screen* screen = GetScreen();  // none once the press has ended the tutorial
                                 if (event.kind == platform::InputEvent::Kind::PointerUp && screen && Hole() &&
                                     hole.Contains(screen->FromPixels(event.position)))
                                     ++presses;
                             }});
    ui::WhileShown(&frame, [this] { return ui::FadeTo(&frame, 0.45f, 0.6).PingPong(); });
}

void TutorialPanel::Show(const TutorialStep& shown, std::string_view text, uint32_t npcTid) {
    // Only the address is kept, so the step has to live as long as it is shown.
    step = &shown;
    // The script can't know the person beforehand; its placeholder is replaced by the tag of the
    // one that the run leads to.
    tag = shown.tag == kPersonTag ? ui::TagOfPerson(npcTid) : std::string(shown.tag);
    isHeld = false;
    presses = 0;
    // Patience is counted anew for each step, not from when the last widget was seen.
    missingSince = platform::Clock::Time();
    noteText.Set(text);
    SetAsLastSibling();
    // Called at once, so the new text doesn't stand at the old widget until the next pass.
    OnLate();
}
void TutorialPanel::Hold() {
    isHeld = true;
    // The hole now takes the presses itself and Report drops them, so the widget below gets none.
    hole.SetCatchesPointer(true);
}

// What is pressed in the hole tells by itself.
void TutorialPanel::Report(std::initializer_list<eTutorialReadyEventType> types) {
    if (!step || isHeld || !std::ranges::count(types, step->ready)) return;
    // Set before the manager is told, since that call may already lead to code that asks for it.
    wasMarkTapped = std::ranges::count(types, SelectMaskClk);
    TutorialMgr::instance()->CallTutorialInputData(step->ready, {});
}

// A panel covers the screen, its window doesn't.
static ui::Rect BoundsOf(const ui::Node& mark, std::string_view tag) {
    // For a panel with children, the first child is taken as its window.
    const bool isPanel = dynamic_cast<const UIBasePanel*>(&mark) && !mark.Children().empty();
    return isPanel ? mark.Children().front()->Bounds() : ui::PlaceForTutorial(mark, tag);
}

static void ScrollTo(const ui::Node& mark) {
    const ui::Node* part = &mark;  // a section's widgets stand in boxes of the layout
    while (!part->Parent() && !part->Declared().empty()) part = part->Declared().front();
    // Goes all the way up, so areas within areas are each moved. A widget that is only partly in
    // view is centred too.
    for (ui::Node* at = part->Parent(); at; at = at->Parent())
        if (auto* area = dynamic_cast<ui::ScrollArea*>(at); area && !area->Bounds().Contains(mark.Bounds()))
            area->CentreOn(mark);
}

void TutorialPanel::OnLate() {
    UIBasePanel::OnLate();
    if (!step || isHeld) return;
    // An empty tag means a step without a widget: no hole and no frame, just the note. A tag that
    // finds nothing means that the widget isn't there yet.
    const ui::Node* mark = tag.empty() ? nullptr : ui::FindForTutorial(tag, step->target);
    for (ui::Node* part : std::initializer_list<ui::Node*>{&hole, &frame}) part->SetActive(mark);
    note.SetActive(!noteText.IsEmpty() && (mark || tag.empty()));
    // Only switched off here; Place decides whether it may show.
    if (!mark || !note.IsSwitchedOn()) arrow.SetActive(false);
    // Where the tap itself is the answer, the hole takes it. Otherwise it lets the press through
    // to the widget.
    hole.SetCatchesPointer(step->ready == EmptyClk || step->ready == SelectMaskClk);
    if (mark) ScrollTo(*mark);
    if (mark || tag.empty()) Place(mark ? BoundsOf(*mark, tag) : ui::Rect{Size().x / 2, Size().y / 2, 0, 0});
    const double now = platform::Clock::Time();
    if (mark || tag.empty()) missingSince = now;
    if (now - missingSince > kPatience || presses >= kTries) {
        // Cleared first, so that no further click or pass acts on a step that was given up.
        step = nullptr;
        TutorialMgr::instance()->EndTutorial();
    }
}

// The text stands at the side that the script names, or at the one where it covers least.
void TutorialPanel::Place(const ui::Rect& widget) {
    const Vector2 screen = Size();
    // The widget's place is on the screen, while the children are placed relative to this panel.
    // The negative inset makes the frame 6 larger on each side.
    const ui::Rect place = widget.Moved(-Bounds().x, -Bounds().y), mark = place.Inset(-kAround);
    hole.Place(place);  // a press beside the widget isn't for what lies below it
    frame.Place(mark);
    if (!note.IsSwitchedOn()) return;

    constexpr float kGoOn = 26;
    const bool isTapAnywhere = step->ready == EmptyClk;
    // Words of 300 by 40 give a note of 336 by 76, or 336 by 102 with the line that asks for a
    // tap.
    const Vector2 words = noteText.Preferred(kNoteWidth),
                  size = words + Vector2{2 * kNotePadding, 2 * kNotePadding + (isTapAnywhere ? kGoOn : 0)};
    // Indexed by TextSide, so the order below, above, left, right has to match its values.
    const float room[] = {screen.y - mark.Bottom(), mark.y, mark.x, screen.x - mark.Right()};
    // How much space a side lacks, or 0 if the note fits. A note 76 high needs 36 + 16 + 76 = 128
    // below the mark; with 100 there, 28 are missing.
    const auto missing = [&](TextSide side) {
        const bool isAcross = side == TextSide::Left || side == TextSide::Right;
        return std::max(0.f, kArrow + kEdge + (isAcross ? size.x : size.y) - room[int(side)]);
    };
    const int wanted = int(step->side);
    TextSide side = step->side;
    // Flipping the lowest bit gives the opposite side, which is tried first; the other two follow.
    // The comparison is strict, so the side from the script stays unless another is really better.
    for (int other : {wanted ^ 1, wanted ^ 2, wanted ^ 3})
        if (missing(TextSide(other)) < missing(side)) side = TextSide(other);

    const Vector2 centre = mark.Centre();
    // Starts centred on the mark in both directions; the switch then changes just one of them.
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
    if (tag.empty()) at = {(screen.x - size.x) / 2, (screen.y - size.y) / 2};
    // The inner max keeps the upper limit from falling below the lower one, which std::clamp
    // doesn't allow. On a screen 300 wide, a note of 336 gets 16 for both and stands at the left
    // edge.
    at.x = std::clamp(at.x, kEdge, std::max(kEdge, screen.x - kEdge - size.x));
    at.y = std::clamp(at.y, kEdge, std::max(kEdge, screen.y - kEdge - size.y));
    const ui::Rect text{at.x, at.y, size.x, size.y};
    note.Place(text);
    noteText.Place({kNotePadding, kNotePadding, words.x, words.y});
    goOnText.SetActive(isTapAnywhere);
    goOnText.Place({0, kNotePadding + words.y + 4, size.x, kGoOn});
    // Clamping may have pushed the note over the arrow. The inset forgives an overlap of up to 9
    // at the arrow's edges.
    arrow.SetActive(!tag.empty() && Meet(text, sign.Inset(kArrow / 4)).IsEmpty());  // unless there is no room for it
    arrow.SetLook(look);
    arrow.Place(sign);
}
