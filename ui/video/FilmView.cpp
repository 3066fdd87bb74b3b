/*
 * Plays a film as one texture that is refilled as the clock goes on. Play opens the film and Begin
 * swaps it in and restarts its time; from then on Step fetches the image for the time passed. The
 * first image makes the texture, later ones overwrite it, and OnLaidOut chooses the part of it
 * that fills the view.
 */
#include "ui/video/FilmView.h"

#include <algorithm>

#include "platform/render/Renderer.h"
#include "platform/time/Clock.h"
#include "platform/tween/Tween.h"
#include "platform/video/Film.h"

using platform::Clock;
using platform::Renderer;

namespace ui {

FilmView::FilmView(Node* parent, const char* name) : Picture(parent, name) {
    SetColor(Color::Hex(0x000000));
    // The tween serves only as a beat for Step; its value isn't used.
    platform::Tween::Start(Life(), 1, [this](float) { Step(); }).Loop();
}
FilmView::~FilmView() { Stop(); }

bool FilmView::Play(const std::string& file) { return Begin(platform::Film::Open(file)); }
bool FilmView::Play(const platform::AssetRef<platform::TextAsset>& clip) { return Begin(platform::Film::Open(clip)); }

// The former film goes even when the new one couldn't be opened, so a false answer leaves the view
// black and empty.
bool FilmView::Begin(std::unique_ptr<platform::Film> opened) {
    Stop();
    film = std::move(opened);
    startedAt = Clock::Time();
    return film != nullptr;
}

void FilmView::Stop() {
    film.reset();
    SetColor(Color::Hex(0x000000));
    SetTexture(0);
    // The node lets go of the texture before it is removed. The renderer may be gone already when
    // the view is destroyed.
    if (Renderer* renderer = Renderer::Main(); renderer && picture) renderer->RemoveTexture(picture);
    picture = 0;
}

bool FilmView::WasSeen() const { return film && Clock::Time() - startedAt >= film->Seconds(); }

void FilmView::Step() {
    Renderer* renderer = Renderer::Main();
    const platform::Image* image = film ? film->At(Clock::Time() - startedAt) : nullptr;
    if (!image || !renderer) return;
    if (picture) return renderer->UpdateTexture(picture, *image, 0, 0);
    picture = renderer->AddTexture(*image);
    SetColor({});
    OnLaidOut();
}

// What doesn't fit is left out at both sides.
void FilmView::OnLaidOut() {
    const Vector2 size = LaidSize();
    if (!picture || size.y <= 0) return;
    // How much wider the view is than the film. A 1000 x 1000 view of a 1920 x 1080 film gives
    // 0.5625: that share of the width is shown, from 0.21875 on, at full height. Above 1 the
    // height is cut instead.
    const float wider = size.x / size.y * float(film->Height()) / float(film->Width());
    const float width = std::min(1.f, wider), height = std::min(1.f, 1 / std::max(wider, 0.01f));
    SetTexture(picture, {(1 - width) / 2, (1 - height) / 2, width, height});
}

}  // namespace ui
