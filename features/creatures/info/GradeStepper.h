#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/Stars.h"

// A star grade of a species, between two arrows that lead to the ones beside it.
struct GradeStepper : ui::View {
    GradeStepper(ui::Node* parent, const char* name);
    GradeStepper(ui::Node& parent, const char* name) : GradeStepper(&parent, name) {}

    void Init(uint32_t least, uint32_t most, uint32_t now);  // kept between both
    void OnChange(platform::Callback<void()> action) { changed = std::move(action); }
    uint32_t StarGrade() const { return starGrade; }

    ui::Button leftArrowBtn{this, "leftArrowBtn"};
    ui::Stars stars{this, "stars"};
    ui::Text starGradeText{this, "starGradeText"};
    ui::Button rightArrowBtn{this, "rightArrowBtn"};

private:
    void Step(int by);
    void Show();
    uint32_t least = 0, most = 0, starGrade = 0;
    platform::Callback<void()> changed;
};
