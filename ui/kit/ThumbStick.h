#pragma once
#include "platform/scene/Routine.h"
#include "platform/ui/Node.h"

// A stick on the screen: a handle that follows the finger within the circle of its base. Both fade while it rests.
class QVUIThumbStick : public ui::Node {
public:
    QVUIThumbStick(Node* parent, const char* name);
    ~QVUIThumbStick() override;

    float handleRange = 1;      // how far the handle goes, in shares of the base's half
    float dissolveTime = 0.2f;  // seconds until it has faded; 0 never fades
    float dissolveAlpha = 0.1f;

    using Callback = platform::Callback<void()>;
    // While it is pushed, `drag` hears of it every frame.
    void SetHandleCallback(platform::Callback<void(ui::Vector2)> drag, Callback begin, Callback end);
    // Right and up are positive, the length at most 1; zero at rest.
    ui::Vector2 GetCurrentInputLoc() const { return inputLoc; }
    // As if it was let go.
    void OnEndJoystickSetting();

    bool Hears(ui::PointerAct act) const override;
    void OnPointer(ui::PointerAct act, const ui::PointerEvent& event) override;

protected:
    virtual void OnPointerDown(ui::Vector2 at) { Push(at); }
    virtual void OnPointerUp() {}
    // The push in shares of the base's half; beyond 1 the finger has left it.
    virtual void HandleInput(ui::Vector2 push, ui::Vector2 half);
    void Push(ui::Vector2 at);  // a point of the canvas
    void SetDissolveFactor(float to);

    ui::Group handlePlace{this, "handlePlace"};
    ui::Group handle{handlePlace, "handle"};
    ui::Vector2 inputLoc;

private:
    platform::Routine Follow();

    platform::Callback<void(ui::Vector2)> inputDrag;
    Callback inputBegin, inputEnd;
    platform::RoutineHandle following;
    float dissolveFactor = 0;
    bool held = false;
    int finger = 0;  // that holds it
};

// Stays where it is.
class UISpotStick : public QVUIThumbStick {
public:
    using QVUIThumbStick::QVUIThumbStick;
};

// Its base comes to where the finger lands. Until then it is faint.
class UIFloatingStick : public QVUIThumbStick {
public:
    UIFloatingStick(Node* parent, const char* name) : QVUIThumbStick(parent, name) { SetDissolveFactor(0); }

protected:
    void OnPointerDown(ui::Vector2 at) override;
    void OnPointerUp() override;
};

// Its base also trails a finger that goes past the rim.
class UITraceStick : public UIFloatingStick {
public:
    using UIFloatingStick::UIFloatingStick;
    float moveThreshold = 1;

protected:
    void HandleInput(ui::Vector2 push, ui::Vector2 half) override;
};
