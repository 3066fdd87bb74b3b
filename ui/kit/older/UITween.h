#pragma once
#include <vector>

#include "platform/ui/Motion.h"

// Movements that belong to a widget. They begin when they are told to, with IsEnableStart each time the widget comes
// into view, and stop when it goes. As members after their widget, set up in AwakeInit:
//
//     ui::Icon arrow{this, "arrow"};
//     UITweenPosition slide{arrow};
//
// What needs no name is shorter with ui::WhileShown.
class UITween {
public:
    UITween(const UITween&) = delete;

    bool IsEnableStart = false;
    float Delay = 0;
    platform::Curve TweenCurve = platform::Curve::Straight();

protected:
    explicit UITween(ui::Node& target);
    ~UITween() = default;
    virtual void OnShown() = 0;
    void Play(ui::Tween next);

    ui::Node& target;
    ui::Tween tweener;
};

class UITweenAlpha : public UITween {
public:
    enum class ePlayStyle : uint8_t { Once, Loop, PingPong };

    explicit UITweenAlpha(ui::Node& target) : UITween(target) {}
    void TweenAlpha(bool isTo);  // to ToValue, or back to FromValue

    float FromValue = 0, ToValue = 1, EnableDuration = 0;
    ePlayStyle PlayStyle = ePlayStyle::Once;

private:
    void OnShown() override { TweenAlpha(true); }
};

class UITweenPosition : public UITween {
public:
    struct TweenInfo {
        bool isFrom = false;  // from there to OriginPosition; otherwise there
        ui::Vector2 position;
        float duration = 0;
    };
    explicit UITweenPosition(ui::Node& target) : UITween(target), OriginPosition(target.Position()) {}
    void TweenPosition(size_t index);

    std::vector<TweenInfo> TweenInfos;
    ui::Vector2 OriginPosition;

private:
    void OnShown() override { TweenPosition(0); }
};

// Hides the widget when it has ended.
class UITweenScale : public UITween {
public:
    struct TweenInfo {
        ui::Vector2 scale;  // from there to OriginScale
        float duration = 0;
    };
    explicit UITweenScale(ui::Node& target) : UITween(target) {}
    void TweenScale(size_t index);

    std::vector<TweenInfo> TweenInfos;
    ui::Vector2 OriginScale{1, 1};

private:
    void OnShown() override { TweenScale(0); }
};
