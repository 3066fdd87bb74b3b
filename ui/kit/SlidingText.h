#pragma once
#include <string>

#include "platform/ui/Motion.h"
#include "platform/ui/Text.h"

// One line that slides through its place, over and over, when it is too long for it.
class SlidingText : public ui::Node {
public:
    SlidingText(ui::Node* parent, const char* name);
    SlidingText(ui::Node& parent, const char* name) : SlidingText(&parent, name) {}

    void Set(std::string_view to);
    void SetColor(platform::Color to) { text.SetColor(to); }
    const std::string& Value() const { return words; }
    bool IsSliding() const { return slide.IsRunning(); }

private:
    void OnLaidOut() override;
    ui::Vector2 Measure(float maxWidth) const override;

    std::string words;
    ui::Text text{this, "text"};
    ui::Tween slide;
};
