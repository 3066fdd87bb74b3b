#pragma once
#include <string_view>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"

namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void()> RestoreScreen{"InGameEnvironmentMgr::GraphicQualityChangeUpdate"};  // and the display settings
inline Port<void(Bound<void()> confirmed)> ShowPermissionNotice{"UIAuthoritySetPopup"};
inline Port<void(bool push, bool pushAtNight)> SetPushConsent{"NetClientData::PushActive"};
inline Port<void()> RefreshUICanvasScreen{"UIMgr::RefreshUICanvasScreen"};
// The name that was used last stands there already; an empty answer means nobody.
inline Port<void(std::string_view lastName, Bound<void(std::string_view name)> answered)> AskWhoPlays{"UIAccountName"};
inline Port<void(Bound<void()> confirmed)> AskAccountDeletion{"PopUpDeleteAccount"};
inline Port<bool()> IsCertifiedByNaver{"NetData::CurCertificationStep"};
inline Port<void(Bound<void(bool isError)> answered)> ReqNaverAuthClear{"MClient::ReqNaverAuthClear"};

}  // namespace ports
