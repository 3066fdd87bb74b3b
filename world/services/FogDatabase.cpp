/*
 * Moves the shared fog to one of the presets of the surroundings. InitFog and the public SetFog
 * turn a stored key or a number into a preset, and the private SetFog applies it: colour at once,
 * distances over 0.6 seconds.
 */
#include "world/services/FogDatabase.h"

#include "client/settings/KeyPorts.h"
#include "platform/render/Views.h"
#include "platform/storage/StoredSettings.h"

using platform::Fog;
using platform::Surroundings;
using platform::Tween;

void FogDatabase::InitFog(std::string_view presetKey) {
    constexpr int kUsual = 2;
    const auto& fogs = Surroundings::Shared().fogs;
    if (fogs.empty() || presetKey.empty()) return;
    // A negative stored number becomes huge as size_t, so it fails the range check like one that
    // is too large, and both end at preset 0.
    const size_t preset = size_t(platform::StoredSettings::GetInt(presetKey, kUsual));
    SetFog(fogs[preset < fogs.size() ? preset : 0]);
}

void FogDatabase::SetFog(int32_t preset) {
    const auto& fogs = Surroundings::Shared().fogs;
    if (preset >= 0 && size_t(preset) < fogs.size()) SetFog(fogs[size_t(preset)]);
}

void FogDatabase::SetFog(const Fog& to) {
    Surroundings& around = Surroundings::Shared();
    if (!ports::IsPhotoSettingOpen()) around.isFoggy = to.end > to.start;
    around.fog.color = to.color;
    if (auto* camera = platform::CameraView::Main()) camera->background = to.color;
    // Two tweens at once would both write start and end. The new one begins from the fog as it is
    // now, so a change halfway doesn't jump.
    change.Stop();
    change = Tween::Start(this, 0.6, [from = around.fog, to](float share) {
                 Fog& fog = Surroundings::Shared().fog;
                 fog.start = Tween::Between(from.start, to.start, share);
                 fog.end = Tween::Between(from.end, to.end, share);
             }).With(platform::Ease::OutCubic);
}
