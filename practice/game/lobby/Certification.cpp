#include "practice/game/Answers.h"
#include "protocol/enum.h"
#include "protocol/message_character.h"

using namespace projectvosk_messages;
using practice::eServerErrorCode;
using practice::On;

// The client tells that the proof of identity has been given: the login server knows whether that is so.
static On<ReqAuthCertificationPass> pass{[](Player& player, auto&, auto& answer) {
    Require(player.account->certificationStep == kCertified, eServerErrorCode::LoginError_InvalidCertification);
    answer.CertificationType = projectvosk_enum::eCertificationType::CertificationType_Naver;
}};
