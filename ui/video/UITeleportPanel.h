#pragma once
#include "ui/panel/UIBasePanel.h"
#include "ui/video/FilmView.h"

// A short film over the whole screen, which closes once it was seen.
class UITeleportPanel : public UIBasePanel {
public:
    enum Way : int32_t { kJourney, kBackFromDeath };

    UITeleportPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    void LateInit(int32_t way);
    bool IsPlaying() const { return film.IsPlaying(); }

private:
    ui::FilmView film{this, "film"};
};
template <>
struct OpenArgs<UITeleportPanel> : Takes<int32_t> {};
