#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The text that tells of a clip's begin or end: "DirectorClipEvent_Begin_Attack_01".
namespace QVDirectorClipEvent {

enum class ClipNotifyType : int32_t { None, Begin, End };

std::string MakeDirectorClipEventKey(std::string_view clip, ClipNotifyType type);
bool ValidDirectorClipNotifyKey(std::string_view text);
ClipNotifyType ParseClipNotifyTypeFromKey(std::string_view text);
std::string_view ParseAnimationClipNameFromKey(std::string_view text);  // empty when it is no such text

}  // namespace QVDirectorClipEvent
