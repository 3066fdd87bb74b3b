#include "world/services/FogDatabase.h"

#include "client/settings/KeyPorts.h"
#include "platform/render/Views.h"
#include "platform/storage/StoredSettings.h"

using platform::Fog;
using platform::Tween;

void FogDatabase::InitFog(std::string_view presetKey) {
    constexpr int kUsual = 2;
    if (fogDataSetList.empty() || presetKey.empty()) return;
    const size_t preset = size_t(platform::StoredSettings::GetInt(presetKey, kUsual));
    SetFog(fogDataSetList[preset < fogDataSetList.size() ? preset : 0]);
}
void FogDatabase::SetFog(int32_t preset) {
    if (preset >= 0 && size_t(preset) < fogDataSetList.size()) SetFog(fogDataSetList[size_t(preset)]);
}
void FogDatabase::SetFog(const FogDataSet& to) {
    Fog& fog = platform::Surroundings::Shared().fog;
    fog.color = to.fog.color;
    if (auto* camera = platform::CameraView::Main()) camera->background = to.fog.color;
    change.Stop();
    if (!to.needFog && !ports::IsPhotoSettingOpen()) {
        fog.start = fog.end = 0;
        return;
    }
    change = Tween::Start(this, 0.6, [from = fog, to = to.fog](float share) {
                 Fog& fog = platform::Surroundings::Shared().fog;
                 fog.start = Tween::Between(from.start, to.start, share);
                 fog.end = Tween::Between(from.end, to.end, share);
             }).With(platform::Ease::OutCubic);
}
