/*
 * Extends the slider with an action that runs when the pointer goes up, after the base class has
 * handled the event.
 */
#pragma once
#include "platform/ui/Slider.h"

// Tells when the player lets it go, too.
class LetGoSlider : public ui::Slider {
public:
    using Slider::Slider;
    void OnLetGo(platform::Callback<void()> action) { letGo = std::move(action); }

    void OnPointer(ui::PointerAct act, const ui::PointerEvent& event) override {
        // Handling the event may destroy this slider. The reference shows whether it still exists
        // before letGo is read.
        ui::NodeRef self(this);
        Slider::OnPointer(act, event);
        if (self && act == ui::PointerAct::Up && letGo) letGo();
    }

private:
    platform::Callback<void()> letGo;
};
