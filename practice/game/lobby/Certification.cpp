#include "practice/game/Answers.h"
#include "protocol/enum.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using practice::eServerErrorCode;
using practice::On;

// The client tells that the proof of identity has been given: the login server knows whether that is so.
static On<ReqAuthCertificationPass> pass{[](Player& player, auto&, auto& answer) {
    Require(player.account->certificationStep == kCertified, eServerErrorCode::LoginError_InvalidCertification);
    answer.CertificationType = projectvosk_enum::eCertificationType::CertificationType_Naver;
}};

// From the next sign-in on they are asked for it again.
static On<ReqNaverAuthClear> unlinked{[](Player& player, auto&, auto&) {
    Require(player.account->certificationStep == kCertified, eServerErrorCode::LoginError_InvalidCertification);
    player.account->certificationStep = kOwesCertification;
    player.Remember();
}};
