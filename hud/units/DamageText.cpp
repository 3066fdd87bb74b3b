/*
 * Moves an object upwards in the world and keeps a separate UI text over it on the screen, until a
 * timer set at the start destroys the object.
 */
#include "hud/units/DamageText.h"

#include <algorithm>

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Text.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"
#include "world/camera/CameraView.h"
#include "world/camera/InGameCameraMgr.h"

using platform::Vector3;

void DamageText::OnStart() {
    After(double(destroyTime), "End", [this] { Owner()->Destroy(); });
    ui::Node* frame = UIMgr::GetUIUnitNameListParent();
    if (!frame) return;
    auto* made = frame->Add<ui::Text>("DamageText");
    made->SetLook(ui::look::kHudText);
    made->SetAnchors({0, 0});
    made->SetPivot({0.5f, 0});
    made->SetPlain(damagestr);
    made->SetSizeDelta({made->PreferredWidth() + 4, 30});
    text = made;
}

void DamageText::OnFrame() {
    const float seconds = float(platform::Clock::Delta());
    Owner()->SetPosition(Owner()->Position() + Owner()->Rotation() * Vector3::Up() * (moveSpeed * seconds));
    const platform::CameraView* camera = InGameCameraMgr::GetCurrentCamera();
    if (!text || !camera) return;
    const Vector3 pixels = camera->ToScreen(Owner()->Position());
    text->SetActive(InGameCameraMgr::IsNearScreen(pixels));
    text->SetPosition(ui::Screen::Main()->FromPixels({pixels.x, pixels.y}));
    // Takes a share of what is left, so it fades fast at first: at speed 1 about 0.61 remains
    // after half a second. The clamp keeps a long frame from turning alpha negative.
    text->SetAlpha(text->Alpha() * (1 - std::clamp(seconds * alphaSpeed, 0.f, 1.f)));
}

void DamageText::OnDestroy() {
    // The text hangs in the UI's frame, not under the object, so it has to be removed separately.
    if (text) ui::Node::Remove(text.Get());
}
