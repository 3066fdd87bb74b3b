/*
 * Steps the camera through three distance presets and keeps the choice in the stored settings
 * under a key for each character. A click, a refresh and the ApplyCameraPreset port all end in
 * SetCameraPresetData, which sets number, camera and fog together.
 */
#include "hud/control/UIHudCamera.h"

#include "client/model/character/CharInfo.h"
#include "platform/storage/StoredSettings.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/stage/GameInfoBase.h"

using platform::StoredSettings;

namespace {

constexpr int kDistances = 3, kUsual = 2;

std::string KeyOfPreset() {
    const uint64_t cuid = NetData::GetCharInfoCuid();
    return cuid ? "CameraPreset" + std::to_string(cuid) : "";
}

const ui::LayoutFile layout{"UIHudCamera", R"(
    size          40x40
    centre        0,0     cameraPresetBtn=eye@40
    bottom-right  2,0     cameraNumberText
)"};

platform::Bind apply{ports::ApplyCameraPreset, [] {
                         if (auto* camera = FindHudPart<UIHudCamera>())
                             camera->SetCameraPresetData(camera->cameraPresetIndex);
                     }};

}  // namespace

void UIHudCamera::Wire() {
    cameraPresetBtn.OnClick(ui::Sound::Press, [this] {
        const std::string key = KeyOfPreset();
        if (key.empty()) return;
        // Wraps round: from index 2, (2 + 1) % 3 gives 0, shown as 1.
        SetCameraPresetData((cameraPresetIndex + 1) % kDistances);
        StoredSettings::SetInt(key, cameraPresetIndex);
        StoredSettings::Save();
    });
}

void UIHudCamera::Refresh(HUDType) { SetCameraPresetData(StoredSettings::GetInt(KeyOfPreset(), kUsual)); }

void UIHudCamera::SetCameraPresetData(int index) {
    // A stored value outside 0 to 2, such as 3 or -1, falls back to 0, so the label and the camera
    // get a valid preset.
    cameraPresetIndex = index >= 0 && index < kDistances ? index : 0;
    cameraNumberText.Set(std::to_string(cameraPresetIndex + 1));
    InGameCameraMgr::SetCameraDistancePreset(cameraPresetIndex);
    GameInfoBase::SetFog(cameraPresetIndex);
}
