#pragma once
#include <cstdint>
#include <string>

#include "client/model/Model.h"

// How far the account's holder has proved who they are. Stays when the model is dropped.
enum class CertificationStep : int32_t { BEFORE24 = 1, AFTER24, NAVER, PURCHASE, NAVER_PURCHASE, WHITE };

namespace NetData {

inline CertificationStep CurCertificationStep = CertificationStep::WHITE;
inline std::string AccountCreateDT = "1970-01-01 00:00:01";

inline ModelValue<bool> lobbyPass;  // the character is already chosen: the next sign-in shows no lobby

}  // namespace NetData

namespace NetClientData {

inline bool NeedThirdPartySign() { return NetData::CurCertificationStep == CertificationStep::AFTER24; }
inline bool NeedThirdPartySignByIngame() { return NetData::CurCertificationStep < CertificationStep::NAVER; }

}  // namespace NetClientData
