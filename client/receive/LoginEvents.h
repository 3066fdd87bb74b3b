/*
 * Two events by which the lobby's handlers reach listeners they don't know.
 */
#pragma once
#include "core/EventListner.h"

namespace events {
inline const Event<> CharacterLogOut{"CharacterLogOut"};
inline const Event<uint64_t> CharacterSelectPanelRefresh{"CharacterSelectPanelRefresh"};  // the character
}  // namespace events
