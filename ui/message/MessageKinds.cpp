/*
 * Decides for each kind of message when it may show and how its view is opened, as one table of
 * rows. The queue in UIUpdate walks the rows from top to bottom, holds a kind back while those in
 * its after list go first, and then asks mayShow. An open function makes and fills the view and
 * may change record.lifeTime, which the queue reads only once it returns.
 */
#include "ui/message/MessageKinds.h"

#include <algorithm>

#include "client/model/social/Chat.h"
#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

namespace {

using enum eMessageTypeNew;

bool IsOpen(const char* panelClass) { return UIMgr::IsEnablePanel(UIMgr::GetRaw(panelClass)); }

// ---- what the kinds wait for, besides one another

bool WorldIsQuiet() { return !IsOpen("UILoadingPanel") && !IsOpen("UILevelUpPanel") && !ports::IsGachaActive(); }
bool StageIsShown() { return ports::IsStage() && !IsOpen("UILoadingPanel") && !IsOpen("UILevelUpPanel"); }
// A normal toast gives way to an error toast that is still queued, not just to one on the screen.
bool NoErrorToast() { return !IsOpen("UIToastErrorMassage") && !UIUpdate::instance()->IsWaiting(ErrorToast); }
bool NoLevelUp() { return !IsOpen("UILevelUpPanel"); }
bool NothingLiesAbove() { return NoLevelUp() && !IsOpen("UIQuestAcceptPopUp"); }
bool PlayerIsFree() { return !ports::IsTutorialActive() && NoLevelUp() && UIMgr::CheckNotOepnPanel(); }
bool IsTestMode() { return GameCoreSetting::instance()->TestMode; }

// ---- views

template <class T>
T* OpenView() {
    return UIMgr::OpenPanelUnder<T>(UIMgr::GetUIMessageFrameParent());
}

UIBasePanel* OpenSystem(Record_MessageInfo& record) {
    auto* view = OpenView<UISystemMessagePanel>();
    if (!view) return nullptr;
    if (record.subMsg.empty())
        view->Init(record.mainMsg);
    else {
        view->Init(record.mainMsg, record.subMsg);
        // Init has to come first, as the time is measured from the placed text: 240 units too wide
        // give 240 / 80 + 1 + 1 = 5 seconds.
        record.lifeTime = std::max(record.lifeTime, view->GetScrollLifeTime());
    }
    return view;
}

// The queue takes a record out before it opens the view, so IsWaiting tells of later ones alone. A
// configured 1500 makes 1.5 seconds, whatever was asked for; 0 or less leaves the time as it is.
UIBasePanel* OpenBroadCast(Record_MessageInfo& record) {
    auto* view = OpenView<UIBroadCastMessage>();
    if (!view) return nullptr;
    // With others behind it, each has less time.
    if (UIUpdate::instance()->IsWaiting(BroadCast))
        if (int32_t milliseconds = GameCoreGroupLowData::GetConfigValue1_Tid(config::BroadcastMillisecondsInTurn);
            milliseconds > 0)
            record.lifeTime = float(milliseconds) / 1000;
    view->ShowText(record.mainMsg);
    UIMgr::AddSystemChatting(record.mainMsg);
    return view;
}

// What was asked for, but long enough to be read.
void GiveTimeToRead(Record_MessageInfo& record) {
    constexpr float kLettersASecond = 20;
    // 60 letters get 1 + 60 / 20 = 4 seconds; a longer time that was asked for stays.
    record.lifeTime = std::max(record.lifeTime, 1 + float(platform::TextLength(record.mainMsg)) / kLettersASecond);
}

template <class T>
UIBasePanel* OpenText(Record_MessageInfo& record) {
    T* view = OpenView<T>();
    if (view) view->ShowText(record.mainMsg);
    GiveTimeToRead(record);
    return view;
}

UIBasePanel* OpenToast(Record_MessageInfo& record) {
    auto* view = OpenView<UIToastMessage>();
    if (!view) return nullptr;
    view->ShowText(record.mainMsg);
    GiveTimeToRead(record);
    // Set by ShowText just before: a text too long for the line must outlive its first pause.
    record.lifeTime = std::max(record.lifeTime, view->LeastLifeTime());
    return view;
}

UIBasePanel* OpenErrorToast(Record_MessageInfo& record) {
    // An error takes the place of the normal toast at once: its record goes first, then its view.
    // Toasts that still wait stay queued.
    UIUpdate::instance()->ClosePanel(Toast);
    UIMgr::Close<UIToastMessage>();
    return OpenText<UIToastErrorMassage>(record);
}

UIBasePanel* OpenLogToast(Record_MessageInfo& record) {
    auto line = protocol::New<razevazurov_urediv::ChatInfo>();
    line->eChattingType = projectvosk_enum::eChattingType::eChattingType_System;
    line->serverId = NetData::kLogMessage;
    line->Msg = record.mainMsg;
    NetData::AddChatInfo(line, true, true);
    return OpenText<UIToastErrorLog>(record);
}

// ---- the table

constexpr eMessageTypeNew kAfterPopups[] = {RewardPopup, LevelUp, ContentsOpen, LimitProductPopup, BroadCast};
// Each list is a leading part of the one above, which keeps a kind from waiting for itself or for
// one that waits for it. Either would hold it back for good.
constexpr auto kBroadCastAfter = std::span(kAfterPopups).first(4);
constexpr auto kLimitProductAfter = std::span(kAfterPopups).first(3);
constexpr auto kContentsAfter = std::span(kAfterPopups).first(2);
constexpr auto kLevelUpAfter = std::span(kAfterPopups).first(1);

// Every kind named in an after list needs a row, since GoesFirst reads it. A row without open
// leaves the view to the record, or just holds the place for the record's time.
constexpr MessageKind kKinds[] = {
    {.type = OperationToolNoti},
    {.type = System, .after = kAfterPopups, .mayShow = WorldIsQuiet, .open = OpenSystem},
    {.type = BroadCast, .after = kBroadCastAfter, .mayShow = StageIsShown, .open = OpenBroadCast},
    {.type = Toast, .mayShow = NoErrorToast, .open = OpenToast, .keepsTexts = true},
    {.type = ErrorToast, .open = OpenErrorToast, .keepsTexts = true},
    {.type = ContentsOpen, .after = kContentsAfter, .mayShow = NothingLiesAbove},
    {.type = RewardPopup},
    {.type = LimitProductPopup, .after = kLimitProductAfter, .mayShow = PlayerIsFree, .yields = true},
    {.type = LevelUp, .after = kLevelUpAfter, .closesItself = true},
    {.type = LogErrorToast, .mayShow = IsTestMode, .open = OpenLogToast},
};

}  // namespace

std::span<const MessageKind> MessageKinds() { return kKinds; }

const MessageKind* FindMessageKind(eMessageTypeNew type) {
    // Null for a kind without a row; AddMessage drops such messages.
    auto found = std::ranges::find(kKinds, type, &MessageKind::type);
    return found == std::end(kKinds) ? nullptr : found;
}
