/*
 * Lets the player step through star grades with two arrows, within limits set by Init. Step moves
 * the grade, redraws and then tells the listener; Init only redraws, so its caller refreshes by
 * itself.
 */
#include "features/creatures/info/GradeStepper.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"GradeStepper", R"(
    size    0x36
    left    0,0   leftArrowBtn~button.sign:chevron-left 34x34
    centre  -54,0 stars~stars 100x18
    centre  52,0  starGradeText~text.value 92x22
    right   0,0   rightArrowBtn~button.sign:chevron-right 34x34
)"};

GradeStepper::GradeStepper(Node* parent, const char* name) : View(parent, name) {
    leftArrowBtn.OnClick(ui::Sound::Press, [this] { Step(-1); });
    rightArrowBtn.OnClick(ui::Sound::Press, [this] { Step(1); });
}

void GradeStepper::Init(uint32_t from, uint32_t to, uint32_t now) {
    least = from;
    // std::clamp needs its limits in order, so a top below from is raised to it.
    most = std::max(from, to);
    starGrade = std::clamp(now, least, most);
    Show();
}

void GradeStepper::Step(int by) {
    // Counted as int, so a step down from 0 gives -1 and is clamped instead of wrapping around.
    starGrade = uint32_t(std::clamp(int(starGrade) + by, int(least), int(most)));
    Show();
    if (changed) changed();
}

void GradeStepper::Show() {
    stars.Set(starGrade);
    starGradeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", starGrade));
    leftArrowBtn.SetInteractable(starGrade > least);
    rightArrowBtn.SetInteractable(starGrade < most);
}
