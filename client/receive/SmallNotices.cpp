// Notices and answers that belong to no larger family.
#include "client/model/pvp/Rankings.h"
#include "client/model/session/Account.h"
#include "client/model/social/Chat.h"
#include "client/receive/RecvHandler.h"
#include "platform/base/Log.h"
#include "protocol/Class.h"
#include "protocol/enum.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;

namespace {

// Changes no state. The text is passed as an argument and not as the format, so braces in it are
// not read as placeholders.
RecvHandler::On<NotiDamageLog> damage{
    [](NotiDamageLog& notice) { platform::Log::Info("Damage", "log: {}", std::string_view(notice.log)); }};

RecvHandler::On<NotiSpawnTracking> spawns{[](NotiSpawnTracking& notice) {
    // An empty list is not handed on, so it changes nothing.
    if (!notice.tracking_info.empty()) NetData::AddSpawnTrackingInfo(notice.tracking_info);
}};

// Stores nothing; the fields are turned into the plain types that the event carries.
RecvHandler::On<NotiEmoticon> emoticon{
    [](NotiEmoticon& notice) { Tell(events::NotiEmoticon, uint64_t(notice.cuid), int32_t(notice.emoticon_tid)); }};

RecvHandler::On<ResAuthCertificationPass> certified{[](ResAuthCertificationPass& answer) {
    using enum projectvosk_enum::eCertificationType;
    const projectvosk_enum::eCertificationType type = answer.CertificationType;
    // Two kinds of certification move the step. With another kind it stays where it was, and the
    // answer is still logged.
    if (type == CertificationType_Naver) NetData::CurCertificationStep = CertificationStep::NAVER;
    if (type == CertificationType_Purchase) NetData::CurCertificationStep = CertificationStep::PURCHASE;
    platform::Log::Info("Certification", "{}", protocol::NameOf(type));
}};

}  // namespace
