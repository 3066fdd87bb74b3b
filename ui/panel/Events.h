#pragma once
#include "core/EventListner.h"

struct UIPathBase;

namespace events {
// A panel that covers the world came or went.
inline const Event<> FullPanelOpen{"FullPanelOpen"};
inline const Event<> FullPanelClose{"FullPanelClose"};
// A panel that blurred the world went; its path record may be none.
inline const Event<const UIPathBase*> UIPanelClose{"UIPanelClose"};
// The quest that asks for a certification has been rewarded.
inline const Event<> HudCertificationPassRefresh{"HudCertificationPassRefreshEvent"};
}  // namespace events
