#pragma once
#include "platform/ui/Picture.h"
#include "ui/kit/Icon.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/tutorial/TutorialScript.h"

// Darkens the screen around the widget that a tutorial's step is about, and says beside it what to do. Only that widget
// can be reached, through a hole that follows it.
class TutorialPanel : public UIBasePanel {
public:
    TutorialPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    void OnLate() override;

    void Show(const TutorialStep& step, std::string_view text, uint32_t npcTid = 0);
    void Hold();  // nothing can be pressed until the next step shows
    const TutorialStep* Shown() const { return isHeld ? nullptr : step; }
    // What it points at, or null while that doesn't show.
    const ui::Node* Hole() const { return hole.IsSwitchedOn() ? &hole : nullptr; }
    bool WasMarkTapped() const { return wasMarkTapped; }  // and not beside it, where a step takes both

private:
    void Place(const ui::Rect& mark);
    void Report(std::initializer_list<eTutorialReadyEventType> types);

    const TutorialStep* step = nullptr;
    std::string tag;          // of what it points at
    double missingSince = 0;  // when the widget was last seen
    int presses = 0;          // on it, in this step
    bool isHeld = false, wasMarkTapped = false;
    ui::Picture dim{this, "dim"};
    ui::Picture hole{dim, "hole"};
    ui::Group frame{this, "frame"};
    ui::Group note{this, "note"};
    ui::Text noteText{note, "noteText"}, goOnText{note, "goOnText", "CommonUI_0024"};
    ui::Icon arrow{this, "arrow"};
};
