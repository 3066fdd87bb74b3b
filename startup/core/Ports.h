#pragma once
#include <string_view>

#include "core/Toast.h"
#include "platform/base/Bound.h"

// What start-up and the scene changes ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void(bool on, double imageAfter, double lifeTime)> EnableIndicator{"EnableIndicator"};
inline void ShowIndicator(bool on) { EnableIndicator(on, 0.5, 60); }  // as nearly everybody does
// Over the wait indicator: what the player reads, and a button that leads out. An empty sentence takes both away.
inline Port<void(std::string_view sentence, std::string_view wayOut, Bound<void()> leave)> OfferWayOut{"OfferWayOut"};

// ---- the loading panel; nothing happens while none is open
inline Port<void()> OpenLoadingPanel{"OpenLoadingPanel"};
inline Port<void()> CloseLoadingPanel{"CloseLoadingPanel"};
inline Port<bool()> IsLoadingPanelOpen{"IsLoadingPanelOpen"};
inline Port<void(float progress, std::string_view text)> LoadScene{"LoadScene"};
inline Port<void(int seconds)> SetShuffleTimeCount{"SetShuffleTimeCount"};
inline Port<void()> LoadTableLoadingInfo{"LoadTableLoadingInfo"};
inline Port<void()> PlayIntroVideo{"PlayIntroVideo"};
inline Port<bool()> IsIntroVideoNew{"IsIntroVideoNew"};  // it shows, and hasn't come to its end yet
inline Port<void(bool show)> MinimizeButtonActive{"MinimizeButtonActive"};

}  // namespace ports
