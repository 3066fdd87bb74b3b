// What the server tells everybody of others.
#include "client/receive/RecvHandler.h"
#include "client/requests/Contents.h"
#include "protocol/message_social.h"
#include "rules/texts/BroadcastTexts.h"
#include "ui/doors/Broadcast.h"
#include "ui/message/MessageViews.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using projectvosk_messages::NotiBroadCast;

// Turns a server broadcast into a message on the screen or a line in the chat. Outside a stage, or
// when there is no text for it, it is dropped.
static RecvHandler::On<NotiBroadCast> told{[](NotiBroadCast& notice) {
    std::optional<Broadcast> broadcast = ports::IsStage() ? BroadcastText(notice) : std::nullopt;
    if (!broadcast) return;
    // Stands before the chat's early return, so the first clears are asked for whichever way the
    // text is shown.
    if (broadcast->changesFirstClears) MClient::OnReqVerazidedoru(broadcast->firstClearOf);

    // Others' luck doesn't cover a lesson, nor a window's tabs: the chat has it.
    constexpr float kWidth = 600;
    // Rests on the order of the enum: whatever stands before BroadCastType_Boss counts as luck.
    const bool isLuck = notice.Type < projectvosk_enum::eBroadCastConditionType::BroadCastType_Boss;
    if (isLuck && (ports::IsTutorialActive() || !RoomBesideWindows(kWidth)))
        return UIMgr::AddSystemChatting(broadcast->text);

    Record_MessageInfo record(eMessageTypeNew::BroadCast);
    record.mainMsg = broadcast->text;
    record.lifeTime = broadcast->seconds;
    // A first clear brings its own view if that panel exists. The text is copied into the
    // callback, which runs after this handler is done.
    if (broadcast->firstClearOf && UIMgr::HasPanel<UIHUDDevildomBoss>())
        record.openView = [text = broadcast->text, by = broadcast->clearedBy] {
            return UIMgr::OpenPanelUnder<UIHUDDevildomBoss>(UIMgr::GetUIMessageFrameParent(), text, by).Base();
        };
    UIUpdate::instance()->AddMessage(std::move(record), eMsgPriority::LastIndex);
}};
