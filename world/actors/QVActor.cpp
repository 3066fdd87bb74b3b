/*
 * Keeps the list of clips that have begun on a body, plays their timelines and tells of begins and
 * ends. A begin comes from whoever moves the body; OnFrame finds the ends by asking the model.
 * Both go through Tell, to the controller if there is one, else to the body itself.
 */
#include "world/actors/QVActor.h"

#include <algorithm>
#include <regex>

#include "platform/scene/Object.h"

using namespace platform;
using namespace QVDirectorClipEvent;

ModelView* QVActor::View() {
    if (!view) view = Owner()->GetBelow<ModelView>();
    return view.Get();
}

void QVActor::Tell(std::string_view eventKey) {
    if (!controller(eventKey)) OnAnimationNotify(eventKey);
}

void QVActor::OnDirectorClipNotifyBegin(std::string_view eventKey, bool overrided) {
    const std::string clip(ParseAnimationClipNameFromKey(eventKey));
    if (!overrided) clips.push_back(clip);
    if (const AssetRef<Timeline>& timeline = GetDirectorAssetByClip(clip)) {
        if (!director) director = Owner()->GetOrAdd<TimelinePlayer>();
        director->Play(timeline);
    }
    Tell(eventKey);
}

void QVActor::OnDirectorClipNotifyEnd(std::string_view eventKey, bool interrupted) {
    const std::string clip(ParseAnimationClipNameFromKey(eventKey));
    // A clip that ended by itself is gone from the list before anyone hears of it; an interrupted
    // one can still be matched while its end is told.
    if (!interrupted) std::erase(clips, clip);
    Tell(eventKey);
    if (interrupted) std::erase(clips, clip);
}

bool QVActor::HasMatchedAnimation(const std::string& pattern) const {
    const std::regex wanted(pattern, std::regex::icase);
    return std::ranges::any_of(clips, [&](const std::string& clip) {
        std::smatch found;
        // A pattern such as "x*" matches the empty text in any name; that doesn't count as found.
        return std::regex_search(clip, found, wanted) && found.length() > 0;
    });
}

const AssetRef<Timeline>& QVActor::GetDirectorAssetByClip(const std::string& clip) {
    const auto known = timelines.find(clip);
    // A null answer is stored too, so a clip without a timeline is asked for once.
    return known != timelines.end() ? known->second : timelines[clip] = OnLoadDirectorAsset(clip);
}

void QVActor::ActiveDirectorTracks(std::vector<std::string> groups) {
    if (director) director->how.groups = std::move(groups);
}

// A clip that the model never started counts as over too, so its begin still gets an end.
bool QVActor::IsOver(std::string_view clip) { return !View() || !View()->IsPlaying(clip) || View()->WasWhole(); }

void QVActor::OnFrame() {
    const auto over = std::ranges::stable_partition(clips, [this](const auto& clip) { return !IsOver(clip); });
    if (!over.empty()) {
        // Copied and removed first, because a listener may begin new clips and so change the list.
        const std::vector<std::string> ended(over.begin(), over.end());
        clips.erase(over.begin(), clips.end());
        for (const std::string& clip : ended)
            OnDirectorClipNotifyEnd(MakeDirectorClipEventKey(clip, ClipNotifyType::End), false);
    }
    sequences.Update();
}
