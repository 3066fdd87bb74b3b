/*
 * Picks one of two bundled films by the way of travel, plays it through once and closes the panel.
 * A way without a film, or a film that won't open, closes it at once.
 */
#include "ui/video/UITeleportPanel.h"

#include "platform/assets/Assets.h"
#include "platform/base/Log.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UITeleportPanel> factory;

void UITeleportPanel::AwakeInit() { isMutePrevButton = isLateInitializingClose = true; }

void UITeleportPanel::LateInit(int32_t way) {
    const char* name = way == kJourney         ? "Video/Video_Area_movement01"
                       : way == kBackFromDeath ? "Video/Video_Area_Deathmovement01"
                                               : nullptr;
    if (!name) platform::Log::Error("Teleport", "Teleport Show Error");
    if (!name || !film.Play(platform::Assets::Load<platform::TextAsset>("", name))) return Close();
    // The panel is passed as a parameter because a coroutine keeps its parameters, while a capture
    // would go with the lambda at the end of this statement.
    Run(
        [](UITeleportPanel* self) -> Routine {
            while (!self->film.WasSeen()) co_await platform::NextFrame();
            self->film.Stop();
            self->Close();
        }(this),
        "Film");
}
