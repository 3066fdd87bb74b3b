// What else a timeline can do: sounds, the field's camera, and words to the body that plays it.
#include "client/settings/SettingDataSet.h"
#include "startup/sound/SoundMgr.h"
#include "world/actors/QVActor.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/timelines/Words.h"

using namespace platform;

namespace {

struct Sound final : TimelineClip {
    uint32_t tid;
    explicit Sound(std::istream& words) : tid(Next<uint32_t>(words, "the sound")) {}
    End Act(Object& model) const override {
        UnitBase* unit = UnitOf(model);
        if (!unit) return {};
        unit->PlaySound(tid);
        // The tid is copied into the function, so stopping the sound needs neither the clip nor
        // the unit. A body without a unit played nothing and has no end to run.
        return [tid = tid] {  // a long one, with a channel of its own
            if (SoundMgr* sounds = SoundMgr::instance()) sounds->OnStopBySoundTid(tid);
        };
    }
};

struct Shake final : TimelineClip {
    int filter;
    // The line counts from one and the filters from zero: "shake 1" gives filter 0.
    explicit Shake(std::istream& words) : filter(Next<int>(words, "how it shakes") - 1) {}
    End Act(Object&) const override {
        // Asked each time the clip plays, so a changed setting holds from the next shake on.
        if (SettingDataSet::GetSettingPanelData().battleData.isShakeCam)
            InGameCameraMgr::Shake(InGameCameraMgr::CameraFilterType(filter));
        return {};
    }
};

struct Zoom final : TimelineClip {
    int preset;
    explicit Zoom(std::istream& words) : preset(Next<int>(words, "the distance")) {}
    End Act(Object&) const override {
        // A number past the last preset is brought down to it: with three presets, "zoom 5" sets
        // preset 2.
        InGameCameraMgr::SetCameraDistancePreset(std::min(preset, InGameCameraMgr::GetMaxCnt() - 1));
        return {};
    }
};

//     notify event, notify projectile
struct Notify final : TimelineClip {
    DirectorNotifyReservedType type;
    explicit Notify(std::istream& words) {
        const auto word = Next<std::string>(words, "what it tells");
        // Throwing while the line is read means that a finished clip has a valid type.
        if (word != "event" && word != "projectile") throw std::runtime_error("\"" + word + "\" isn't known");
        type = word == "event" ? DirectorNotifyReservedType::EventNotify
                               : DirectorNotifyReservedType::NormalAttackProjectile;
    }
    End Act(Object& model) const override {
        if (auto* actor = model.Get<QVActor>()) actor->OnDirectorNotify(type);
        return {};
    }
};

// The word in a timeline's line picks the clip type that reads the rest of that line.
TimelineClip::Kind kinds[] = {
    {"sound", ReadClip<Sound>}, {"shake", ReadClip<Shake>}, {"zoom", ReadClip<Zoom>}, {"notify", ReadClip<Notify>}};

}  // namespace
