#pragma once
#include <optional>
#include <string_view>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"
#include "startup/platform/KnownPlayers.h"

namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void()> RestoreScreen{"InGameEnvironmentMgr::GraphicQualityChangeUpdate"};  // and the display settings
inline Port<void(Bound<void()> confirmed)> ShowPermissionNotice{"UIAuthoritySetPopup"};
inline Port<void(bool push, bool pushAtNight)> SetPushConsent{"NetClientData::PushActive"};
inline Port<void()> RefreshUICanvasScreen{"UIMgr::RefreshUICanvasScreen"};
// An empty answer means nobody.
inline Port<void(const std::vector<KnownPlayer>& known, std::string_view lastName,
                 Bound<void(std::string_view name)> answered)>
    AskWhoPlays{"UIAccountName"};
// Of whoever is signed in; none while that isn't known.
inline Port<std::optional<std::vector<KnownCharacter>>()> CharactersOfPlayer{"NetworkLogic::account_char_list"};
inline Port<void(Bound<void()> confirmed)> AskAccountDeletion{"PopUpDeleteAccount"};
inline Port<bool()> IsCertifiedByNaver{"NetData::CurCertificationStep"};
inline Port<void(Bound<void(bool isError)> answered)> ReqNaverAuthClear{"MClient::ReqNaverAuthClear"};

}  // namespace ports
