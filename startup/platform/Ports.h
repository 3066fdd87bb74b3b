#pragma once
#include <optional>
#include <string_view>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"
#include "startup/platform/KnownPlayers.h"

namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void()> RestoreScreen{"RestoreScreen"};  // and the display settings
inline Port<void(Bound<void()> confirmed)> ShowPermissionNotice{"ShowPermissionNotice"};
inline Port<void(bool push, bool pushAtNight)> SetPushConsent{"SetPushConsent"};
inline Port<void()> RefreshUICanvasScreen{"RefreshUICanvasScreen"};
// An empty answer means nobody.
inline Port<void(const std::vector<KnownPlayer>& known, std::string_view lastName,
                 Bound<void(std::string_view name)> answered)>
    AskWhoPlays{"AskWhoPlays"};
// Of whoever is signed in; none while that isn't known.
inline Port<std::optional<std::vector<KnownCharacter>>()> CharactersOfPlayer{"CharactersOfPlayer"};
inline Port<void(Bound<void()> confirmed)> AskAccountDeletion{"AskAccountDeletion"};
inline Port<bool()> IsCertifiedByNaver{"IsCertifiedByNaver"};
inline Port<void(Bound<void(bool isError)> answered)> ReqNaverAuthClear{"ReqNaverAuthClear"};

}  // namespace ports
