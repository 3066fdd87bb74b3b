// What is said to the player, and what becomes of his own words.
#include "client/Notices.h"
#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/session/StandingNotice.h"
#include "client/model/social/Chat.h"
#include "client/receive/RecvHandler.h"
#include "client/time/ServerTime.h"
#include "core/Toast.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/RichNames.h"
#include "rules/texts/TimeTexts.h"
#include "ui/message/Messages.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using RecvHandler::On;

namespace {

// An item spent on a line is taken away only when the answer names it, not when the line is sent.
// A usedItemTid of 0 means that nothing was spent.
On<ResSendChat> sent{[](ResSendChat& answer) {
    if (answer.usedItemTid) NetData::RemoveConsumeItem(answer.usedItemTid, answer.itemCount, true);
}};
// The model is changed before the event is told, so that a page which redraws on it reads the new
// sentence.
On<ResChatMacro> macro{[](ResChatMacro& answer) {
    NetData::AddChatMacroInfo(answer.ChatMacroInfo);
    Tell(events::ChatMacroUpdate);
}};
// One answer serves both ways: IsDelete says whether the player was taken off the list or put on
// it, and picks the text to match.
On<ResChatBlockUser> blocked{[](ResChatBlockUser& answer) {
    if (answer.IsDelete)
        NetData::RemoveChatBlockUserInfo(*answer.ChatBlockUserinfo);
    else
        NetData::ChatBlockUserInfo(answer.ChatBlockUserinfo);
    // Tags are taken out of the name, so that it can't change how the toast looks.
    ports::ShowToast(GetLocaleFormatByTid(answer.IsDelete ? "CommonUI_0972" : "CommonUI_0973",
                                          StringHelper::WithoutTags(answer.ChatBlockUserinfo->NickName)));
    Tell(events::ChatBlockUpdate);
}};
On<ResSendemoticon> emoticonSent;

On<NotiServerBan> banned{[](NotiServerBan& notice) {
    if (notice.ban_type != projectvosk_enum::eServerBanType::eServerBanType_ChatLimit) return;
    // The time left is counted on the server's clock. With an end at 12:10 and now 12:00 the toast
    // speaks of ten minutes; a ban that is already over says nothing.
    const auto rest = ServerTime::ToDatatime(notice.end_dt) - ServerTime::Now();
    if (rest.TotalSeconds() > 0)
        ports::ShowErrorToast(GetLocaleFormatByTid("ChatBanSMG_3", UILogic::SetLeftTimerTextLocale(rest)));
}};
// What holds in the game stands on the HUD until an empty one ends it.
void Stand(std::string_view notice) {
    // Stored first, since the event carries no text and listeners have to read it from here.
    NetData::standingNotice = notice;
    Tell(events::StandingNoticeUpdate);
}
// Empties the standing notice before a login, so that one from an earlier session doesn't stay on
// the HUD.
LoginHook forget{LoginHook::Before, [](auto&) { Stand({}); }};

On<NotiServerNotice> announced{[](NotiServerNotice& notice) {
    constexpr float kSeconds = 5;
    // Comes before the check for empty contents, because an empty notice of this type is what
    // clears the HUD.
    if (notice.notice_type == projectvosk_enum::eServerNoticeType::eNoticeType_InGame) Stand(*notice.contents);
    if (notice.contents->empty()) return;
    Tell(ports::AddSystemChatting, std::string_view(notice.contents), false);
    // A notice of the chatting type stays in the chat; the others, those on the HUD included, are
    // shown as a toast for five seconds too.
    if (notice.notice_type != projectvosk_enum::eServerNoticeType::eNoticeType_Chatting)
        UIMgr::ShowToastMessage(eToastType::Type_Normal, notice.contents, eMsgPriority::LastIndex, kSeconds);
}};

// Who has what the party found.
On<NotiPartyBroadcast> found{[](NotiPartyBroadcast& notice) {
    using enum projectvosk_enum::ePartyBroadcastType;
    // Without a row for the item there is no name to show, so the line is dropped.
    if (!GameCoreGroupLowData::GetItemInfoByTid(notice.item_tid)) return;
    const std::string item = UILogic::StrRichItemName(notice.item_tid, 0);
    const std::string name = "<color=white>" + StringHelper::WithoutTags(notice.nickName) + "</color>";
    const std::string count = platform::Format("<color=white>{0:N0}</color>", uint32_t(notice.item_count));
    // Compared in upper case, so a difference in case alone still counts as the player's own name.
    const bool isMine = platform::UpperCase(notice.nickName) == platform::UpperCase(NetData::GetCharInfoNickName());
    std::string text;
    // Finds for the guild storage are told even when they are the player's own. Both texts get the
    // item and its count but no name. With the other types the player's own finds end here without
    // a line.
    if (notice.broadcast_type == ePartyBroadcastType_GuildStorageDropItem)
        text = GetLocaleFormatByTid(isMine ? "CommonSMG_0090" : "CommonSMG_0093", item, count);
    else if (isMine)
        return;
    else if (notice.broadcast_type == ePartyBroadcastType_PartyDropItem)
        text = GetLocaleFormatByTid("CommonSMG_0091", name, item, count);
    else
        text = GetLocaleFormatByTid("CommonSMG_0092",
                                    platform::Format("<color=white>{0}</color>", uint32_t(notice.raid_party_no) + 1),
                                    name, item, count);
    Tell(ports::AddSystemChatting, text, true);
}};

}  // namespace
