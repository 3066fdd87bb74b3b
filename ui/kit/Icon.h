#pragma once
#include "platform/ui/Picture.h"
#include "ui/kit/Kinds.h"

namespace ui {

// A small sign beside a text or at the head of a row. Without a sprite its own name says what it shows.
class Icon : public Picture {
public:
    Icon(Node* parent, const char* name) : Picture(parent, name, kIcon) {}
    Icon(Node& parent, const char* name) : Icon(&parent, name) {}

    void SetGrade(int to);  // an item grade tints it; 0 for none
    int Grade() const { return grade; }

protected:
    void Paint(platform::Canvas& canvas) const override;

private:
    int grade = 0;
};

// A coloured dot that tells a state.
class Mark : public Node {
public:
    enum class Tone : uint8_t { Off, Good, Busy, Bad };

    Mark(Node* parent, const char* name) : Node(parent, name, kMark) {}
    Mark(Node& parent, const char* name) : Mark(&parent, name) {}
    void Set(Tone to);
    Tone Value() const { return tone; }

private:
    Tone tone = Tone::Off;
};

// A member that the system names but that has no place of its own here: an animation, a glow, a template.
class Effect : public Node {
public:
    Effect(Node* parent, const char* name) : Node(parent, name, kEffect) {}
    Effect(Node& parent, const char* name) : Effect(&parent, name) {}
};

}  // namespace ui
