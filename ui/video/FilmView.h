#pragma once
#include <memory>

#include "platform/assets/Asset.h"
#include "platform/ui/Picture.h"

namespace platform {
class Film;
}

namespace ui {

// A film that fills its place, again and again, by the game's clock.
class FilmView : public Picture {
public:
    FilmView(Node* parent, const char* name);
    ~FilmView() override;

    // False when it is no film.
    bool Play(const std::string& file);
    bool Play(const platform::AssetRef<platform::TextAsset>& clip);
    void Stop();
    bool IsPlaying() const { return film != nullptr; }
    bool WasSeen() const;  // to its end, at least once

protected:
    void OnLaidOut() override;

private:
    bool Begin(std::unique_ptr<platform::Film> opened);
    void Step();

    std::unique_ptr<platform::Film> film;
    double startedAt = 0;
    uint32_t picture = 0;  // the renderer's
};

}  // namespace ui
