/*
 * Writes and reads the keys that tell of a clip's begin or end. The readers cut parts off the
 * front with Take, first the keyword, then the type, and what is left is the clip's name.
 */
#include "world/actors/ClipEvent.h"

static constexpr std::string_view kKeyword = "DirectorClipEvent", kBegin = "Begin", kEnd = "End";

using enum QVDirectorClipEvent::ClipNotifyType;

// The part up to the next underscore; the text keeps what follows.
static std::string_view Take(std::string_view& text) {
    const size_t end = text.find('_');
    // Without an underscore the whole text is the part and nothing is left.
    const std::string_view part = text.substr(0, end);
    text = end == text.npos ? std::string_view() : text.substr(end + 1);
    return part;
}

std::string QVDirectorClipEvent::MakeDirectorClipEventKey(std::string_view clip, ClipNotifyType type) {
    std::string key(kKeyword);
    return key.append("_").append(type == Begin ? kBegin : kEnd).append("_").append(clip);
}

bool QVDirectorClipEvent::ValidDirectorClipNotifyKey(std::string_view text) { return Take(text) == kKeyword; }

QVDirectorClipEvent::ClipNotifyType QVDirectorClipEvent::ParseClipNotifyTypeFromKey(std::string_view text) {
    if (Take(text) != kKeyword) return None;
    // Whatever isn't Begin counts as End, even a missing type.
    return Take(text) == kBegin ? Begin : End;
}

std::string_view QVDirectorClipEvent::ParseAnimationClipNameFromKey(std::string_view text) {
    if (Take(text) != kKeyword) return {};
    // Drops the type; Attack_01 keeps its own underscore, as the rest isn't split further.
    Take(text);
    return text;
}
