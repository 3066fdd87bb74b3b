#pragma once
#include <string_view>

#include "core/Toast.h"
#include "platform/base/Bound.h"

// What start-up and the scene changes ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void(bool on, double imageAfter, double lifeTime)> EnableIndicator{"UIMgr::EnableIndicator"};
inline void ShowIndicator(bool on) { EnableIndicator(on, 0.5, 60); }  // as nearly everybody does
// Over the wait indicator: what the player reads, and a button that leads out. An empty sentence takes both away.
inline Port<void(std::string_view sentence, std::string_view wayOut, Bound<void()> leave)> OfferWayOut{
    "UIIndicatorPanel::OfferWayOut"};

// ---- the loading panel; nothing happens while none is open
inline Port<void()> OpenLoadingPanel{"UIMgr::OpenPanel<UILoadingPanel>"};
inline Port<void()> CloseLoadingPanel{"UIMgr::Close<UILoadingPanel>"};
inline Port<bool()> IsLoadingPanelOpen{"UIMgr::GetPanel<UILoadingPanel>"};
inline Port<void(float progress, std::string_view text)> LoadScene{"UILoadingPanel::LoadScene"};
inline Port<void(int seconds)> SetShuffleTimeCount{"UILoadingPanel::ShuffleTimeCount"};
inline Port<void()> LoadTableLoadingInfo{"UILoadingPanel::LoadTableLoadingInfo"};
inline Port<void()> PlayIntroVideo{"UILoadingPanel::PlayIntroVideo"};
inline Port<bool()> IsIntroVideoNew{"VideoPanel::IsPlaying"};  // it shows, and hasn't come to its end yet
inline Port<void(bool show)> MinimizeButtonActive{"UILoadingPanel::MinimizeButtonActive"};

}  // namespace ports
