/*
 * Answers the port IsCertifiedByNaver from the step held at the time of the call; PURCHASE alone
 * doesn't count.
 */
#include "client/model/session/Account.h"

#include "startup/platform/Ports.h"

static platform::Bind isCertified{ports::IsCertifiedByNaver, [] {
                                      return NetData::CurCertificationStep == CertificationStep::NAVER ||
                                             NetData::CurCertificationStep == CertificationStep::NAVER_PURCHASE;
                                  }};
