#pragma once
#include "platform/base/Bound.h"
#include "platform/base/Port.h"

namespace ports {

using platform::Bound;
using platform::Port;

inline Port<void()> RestoreScreen{"InGameEnvironmentMgr::GraphicQualityChangeUpdate"};  // and the display settings
inline Port<void(Bound<void()> confirmed)> ShowPermissionNotice{"UIAuthoritySetPopup"};
inline Port<void(bool push, bool pushAtNight)> SetPushConsent{"NetClientData::PushActive"};
inline Port<void()> RefreshUICanvasScreen{"UIMgr::RefreshUICanvasScreen"};
inline Port<void(Bound<void()> confirmed)> AskAccountDeletion{"PopUpDeleteAccount"};
inline Port<bool()> IsCertifiedByNaver{"NetData::CurCertificationStep"};
inline Port<void(Bound<void(bool isError)> answered)> ReqNaverAuthClear{"MClient::ReqNaverAuthClear"};

}  // namespace ports
