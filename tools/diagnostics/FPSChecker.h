#pragma once
#include <memory>

#include "platform/scene/Component.h"
#include "platform/ui/Text.h"

// The smoothed frame rate in the corner of the screen, above everything else.
class FPSChecker : public platform::Component {
public:
    void OnStart() override;
    void OnFrame() override;

    int fontSize = 0;  // so many lines of it would fill half the screen; 0 means 50
    float red = 1, green = 1, blue = 1;

private:
    void MakeLabel(ui::Screen& screen);

    std::unique_ptr<ui::Text> label;
    double deltaTime = 0, last = 0;
};
