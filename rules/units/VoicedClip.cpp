/*
 * Plays a movement together with its timeline and a voice that can wait for its moment. Play
 * starts the model, looks up the timeline, and sounds the voice at once or leaves it to a
 * VoicePlace in the timeline, which reads the tid from a Voice on the model's owner. Stop ends
 * timeline and voice, and Play calls it first, so one VoicedClip has one voice at a time.
 */
#include "rules/units/VoicedClip.h"

#include <algorithm>

#include "platform/assets/Assets.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "startup/sound/SoundMgr.h"

using namespace platform;

namespace {

struct Voice : Component {
    uint32_t tid = 0;
};

struct VoicePlace final : TimelineClip {
    End Act(Object& model) const override {
        if (const Voice* voice = model.Get<Voice>()) SoundMgr::instance()->PlayAudio(voice->tid, false);
        return {};
    }
};
TimelineClip::Kind voicePlace{
    "voice", [](std::istream&) -> std::unique_ptr<TimelineClip> { return std::make_unique<VoicePlace>(); }};

bool HasVoice(const Timeline* timeline, const std::string& group) {
    // A place in no group counts for each group asked for.
    return timeline && std::ranges::any_of(timeline->clips, [&](const auto& clip) {
               return dynamic_cast<const VoicePlace*>(clip.get()) &&
                      (group.empty() || clip->group.empty() || clip->group == group);
           });
}

}  // namespace

AssetRef<Timeline> TimelineNamed(std::string_view clip) {
    // Cuts the number off: "Attack_01" gives "Attack". A clip without one isn't looked up twice.
    const std::string_view kind = clip.substr(0, clip.find_last_not_of("_0123456789") + 1);
    auto found = Assets::Load<Timeline>("timeline", clip);
    return found || kind == clip ? found : Assets::Load<Timeline>("timeline", kind);
}

AssetRef<Timeline> TimelineOf(std::string_view clip) {
    for (;;) {
        // The number goes before the next prefix does, so "Staff_Attack" is tried before
        // "Attack_01".
        if (auto found = TimelineNamed(clip)) return found;
        const size_t end = clip.find('_');
        if (end == clip.npos) return nullptr;
        clip.remove_prefix(end + 1);
    }
}

float VoicedClip::Play(ModelView& model, std::string_view clip, uint32_t with, How how) {
    Stop();
    if (!model.Play(clip, {.loops = false, .fade = how.fade})) return 0;
    voice = with;
    const AssetRef<Timeline> timeline = TimelineOf(clip);
    if (voice && !HasVoice(timeline.get(), how.group)) SoundMgr::instance()->PlayAudio(voice, false);
    if (timeline) {
        // Set before the director starts, so that a VoicePlace finds the new tid, not that of an
        // earlier clip.
        model.Owner()->GetOrAdd<Voice>()->tid = voice;
        director = model.Owner()->GetOrAdd<TimelinePlayer>();
        director->Play(timeline);
        if (!how.group.empty()) director->how.groups = {how.group};
    }
    return model.Playing()->seconds;
}

void VoicedClip::Stop() {
    if (director) director->Stop();
    SoundMgr* sounds = SoundMgr::Existing();
    if (voice && sounds) sounds->OnStopBySoundTid(voice);
    voice = 0;
}
