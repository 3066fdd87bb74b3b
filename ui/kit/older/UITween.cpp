/*
 * Polls whether the widget is visible and turns each change into a start or a stop of one tween.
 * The subclasses build that tween and hand it to Play, which replaces the last.
 */
#include "ui/kit/older/UITween.h"

UITween::UITween(ui::Node& target) : target(target) {
    // shown starts as false, so a widget that is in view from the beginning counts as appearing at
    // the first look.
    auto look = [this, shown = false](float) mutable {
        if (this->target.IsVisible() == shown) return;
        shown = !shown;
        if (!shown)
            tweener.Stop();
        else if (IsEnableStart)
            OnShown();
    };
    ui::Tween::Start(target.Life(), 1, std::move(look)).Loop();
}

void UITween::Play(ui::Tween next) {
    tweener.Stop();
    tweener = next.With(TweenCurve).After(Delay);
}

void UITweenAlpha::TweenAlpha(bool isTo) {
    Play(ui::FadeTo(&target, isTo ? ToValue : FromValue, EnableDuration));
    // Set after Play, since Play puts a new tween into tweener.
    if (PlayStyle == ePlayStyle::Loop) tweener.Loop();
    if (PlayStyle == ePlayStyle::PingPong) tweener.PingPong();
}

void UITweenPosition::TweenPosition(size_t index) {
    if (index >= TweenInfos.size()) return;
    const TweenInfo& info = TweenInfos[index];
    if (info.isFrom) target.SetPosition(info.position);
    Play(ui::MoveTo(&target, info.isFrom ? OriginPosition : info.position, info.duration));
}

void UITweenScale::TweenScale(size_t index) {
    if (index >= TweenInfos.size()) return;
    target.SetScale(TweenInfos[index].scale);
    Play(ui::ScaleTo(&target, OriginScale, TweenInfos[index].duration));
    tweener.Then([this] { target.SetActive(false); });
}
