/*
 * Turns keys, wheel and a held pointer into movements of a PhotoRig, from which PlaceCamera
 * answers where the field's camera should stand. The wake port makes the photographer and calls
 * Begin, which resets the rig for the stage. From then on each frame first advances the rig, then
 * hears keys and pointer, then passes walking on to the joystick ports. The same keys also hide
 * the player and the UI, switch fog and auto mode, and send quick slot events.
 */
#include "world/camera/PhotoModeMgr.h"

#include "client/model/contents/ContentsMode.h"
#include "client/settings/ControlKeySetData.h"
#include "client/settings/KeyPorts.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/render/Views.h"
#include "platform/scene/Scene.h"
#include "platform/storage/StoredSettings.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/camera/PhotoRig.h"
#include "world/map/MapLoadScene.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Clock;
using platform::Input;
using platform::InputEvent;
using platform::Key;

namespace {

class Photographer final : public Immortal<Photographer> {
public:
    // Into each stage it comes anew.
    void Begin() {
        rig = {};
        isMoving = false;
        pressed = 0;
        platform::Surroundings::Shared().isFoggy = false;
        // Must come before the next line, which uses the camera without a check, and there is none
        // until the manager exists.
        InGameCameraMgr::InitCamera();
        // Wipes the reach of every layer, including the 38 that the field's camera gives to grass.
        InGameCameraMgr::GetCurrentCamera()->reach = {};
        // A wait left over from an earlier stage ends here, so the two seconds count from the
        // latest Begin.
        StopRoutine("ShowWhole");
        Run(ShowWhole(), "ShowWhole");
    }

    PhotoRig rig;

private:
    enum class Hidden : uint8_t { None, PlayerAndUI, UI };

    void OnEnable() override {
        Input::Listen({this, [this](const InputEvent& event) {
                           // One step of a metre for each event, however far the wheel turned.
                           if (event.kind == InputEvent::Kind::Wheel && event.wheel.y != 0)
                               rig.Zoom(event.wheel.y > 0 ? 1 : -1, CameraPreset());
                       }});
    }

    // The HUD's button may change it at any time.
    static int CameraPreset() { return platform::StoredSettings::GetInt(CharacterMgr::GetCameraPresetName(), 2); }

    // Nothing turns see-through in a picture.
    platform::Routine ShowWhole() {
        co_await platform::Seconds(2);
        for (auto* pieces : platform::Scenes::FindComponents<MapLoadSceneSplitAgent>())
            pieces->OnSettingObjectsNotDither();
    }

    void OnFrame() override {
        // Hide relies on this check too, as it uses the main player without asking.
        if (!CharacterMgr::m_MainPlayer || !Input::HasFocus()) return;
        if (const ui::Screen* screen = ui::Screen::Main(); screen && screen->Focused()) return;  // somebody writes
        // Goes before the keys, so that a change of angle ending in this frame no longer blocks a
        // key pressed in it.
        rig.Advance(Clock::Delta());
        HearKeys();
        HearPointer();
        Walk();
    }

    void HearKeys() {
        // From either hidden state both keys lead back to None, so changing from one to the other
        // takes two presses.
        if (Input::WentDown(Key::Equals)) Hide(hidden == Hidden::None ? Hidden::PlayerAndUI : Hidden::None);
        if (Input::WentDown(Key::Alpha0)) Hide(hidden == Hidden::None ? Hidden::UI : Hidden::None);
        if (Input::WentDown(Key::Alpha1)) rig.LookPast(PhotoRig::Side::Left);
        if (Input::WentDown(Key::Alpha2)) rig.LookPast(PhotoRig::Side::Center);
        if (Input::WentDown(Key::Alpha3)) rig.LookPast(PhotoRig::Side::Right);
        if (Input::WentDown(Key::Alpha4)) rig.NextAngle();
        if (Input::WentDown(Key::Alpha9)) {
            bool& isFoggy = platform::Surroundings::Shared().isFoggy;
            isFoggy = !isFoggy;
        }
        if (Input::WentDown(Key::Return)) CharacterMgr::SetAutoMode(!CharacterMgr::AutoMode());
        constexpr float kTurn = 60;  // degrees a second
        // E adds and Q subtracts; scaled by the frame's time, the speed doesn't depend on the
        // frame rate.
        rig.Turn(Between(Key::Q, Key::E) * kTurn * float(Clock::Delta()));
        constexpr Key kSlots[] = {Key::J, Key::K, Key::L, Key::Semicolon, Key::Quote};
        // These ask IsDown and not WentDown, so a held key tells its slot again in each frame, and
        // the pages below do likewise.
        for (int32_t slot = 0; slot < int32_t(std::size(kSlots)); ++slot)
            if (Input::IsDown(kSlots[slot])) Tell(events::QuickSlotkEventClick_Right, slot);
        constexpr Key kPages[] = {Key::N, Key::M, Key::Comma, Key::Period, Key::Slash};
        for (int32_t page = 0; page < int32_t(std::size(kPages)); ++page)
            if (Input::IsDown(kPages[page])) Tell(events::PhotoModeMgrQuickSlotPageClk, page);
    }

    // Held for a while it turns and zooms, so that a click remains one.
    void HearPointer() {
        constexpr double kLong = 0.5;
        constexpr float kPerPixel = 0.05f;
        const auto pointers = Input::Pointers();
        // Only the first pointer and the lowest button bit count; an empty list ends the test
        // before front() is reached.
        const bool isHeld = !pointers.empty() && pointers.front().buttons & 1;
        pressed = isHeld ? pressed + Clock::Delta() : 0;
        // Past this point there is surely a pointer, since letting go sets the time back to 0.
        if (pressed <= kLong) return;
        const platform::Vector2 drag = pointers.front().delta * kPerPixel;
        // A drag of 100 pixels makes 5 here: 10 degrees across, or 5 metres of zoom along y.
        rig.Turn(2 * drag.x);
        rig.Zoom(drag.y, CameraPreset());
    }

    void Walk() {
        const float across = Between(Key::A, Key::D), up = Between(Key::S, Key::W);
        // The old state is kept for comparison, so EndJoyStick is called once, in the first frame
        // without a direction.
        const bool wasMoving = std::exchange(isMoving, across != 0 || up != 0);
        if (isMoving)
            ports::PhotoModeJoyStick(across, up);
        else if (wasMoving)
            ports::EndJoyStick();
    }
    // Gives 1, -1 or 0; both keys held together cancel out.
    static float Between(Key less, Key more) { return float(Input::IsDown(more)) - float(Input::IsDown(less)); }

    // The stick goes on working, unseen.
    void Hide(Hidden to) {
        hidden = to;
        const float scale = hidden == Hidden::None ? 1 : 0;
        ui::Node* canvas = UIMgr::GetUICanvas();
        ui::Node* stick = canvas ? canvas->Find("joyStick") : nullptr;
        if (!stick) return;
        // Only the alpha changes, because a scale of 0 would take away the area that is touched.
        stick->SetAlpha(scale);
        // Climbs from the stick to the canvas and scales the siblings at each level, never the
        // branch itself, as a scaled ancestor would shrink the stick with it.
        for (ui::Node* branch = stick; branch != canvas; branch = branch->Parent())
            for (ui::Node* other : branch->Parent()->Children())
                if (other != branch) other->SetScale(scale);
        UnitBase& player = *CharacterMgr::m_MainPlayer;
        player.SetShowNaming(hidden != Hidden::PlayerAndUI);
        if (player.GetUnitModelCtrl()) player.GetUnitModelCtrl()->ModelShow(hidden != Hidden::PlayerAndUI);
    }

    Hidden hidden = Hidden::None;
    bool isMoving = false;
    double pressed = 0;  // seconds
};

bool IsForPictures(uint32_t stageTid) {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    return stage && (stage->StageType == eStageType::Field || stage->StageType == eStageType::Dungeon);
}

platform::Bind wake{ports::WakePhotoMode, [] { Photographer::instance()->Begin(); }};
// Being there is enough: it counts as open from the first wake on.
platform::Bind isAwake{ports::IsPhotoSettingOpen, [] { return Photographer::Existing() != nullptr; }};

}  // namespace

std::optional<platform::Placement> PhotoModeMgr::PlaceCamera(platform::Vector3 player) {
    const Photographer* manager = Photographer::Existing();
    // The stage is looked up at each call; a stage without a row counts as not for pictures.
    if (!manager || !IsForPictures(NetData::m_CurrentStageTid)) return std::nullopt;
    return manager->rig.Place(player);
}
