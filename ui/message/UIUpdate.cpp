/*
 * Runs the message queue, and beside it the back key, actions set for a moment of server time and
 * the movement keys. The UIMgr functions at the end build records and hand them to AddMessage,
 * which puts each into the lane of its kind or shows it at once. OnFrame drives UpdateMsg in steps
 * of a tenth of a second, which counts down what shows and opens what may follow. A lane holds the
 * shown record, its view and the records that wait; both ways of showing go through Show.
 */
#include "ui/message/UIUpdate.h"

#include <algorithm>

#include "client/model/session/NetClientData.h"
#include "client/model/social/Chat.h"
#include "client/settings/ControlKeySetData.h"
#include "client/settings/KeyPorts.h"
#include "client/time/ServerTime.h"
#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Locale.h"
#include "platform/storage/KeptFile.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "ui/kit/DropDown.h"
#include "ui/message/MessageKinds.h"
#include "ui/message/MoveKeys.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using enum eMessageTypeNew;

constexpr float kTick = 0.1f;

UIUpdate::UIUpdate() : moveKeys(std::make_unique<MoveKeys>()) {}
// Defined here because unique_ptr needs the complete MoveKeys to delete it.
UIUpdate::~UIUpdate() = default;

static void TellTrouble(const platform::KeptFile::Trouble& trouble) {
    constexpr float kToRead = 6;
    using GameCoreGroupLowData::GetLocaleFormatByTid;
    UIMgr::ShowToastMessage(eToastType::Type_Error,
                            trouble.keptAs.empty() ? GetLocaleFormatByTid("Startup_NotStored", trouble.fault)
                                                   : GetLocaleFormatByTid("Startup_SettingsDamaged", trouble.keptAs),
                            eMsgPriority::LastIndex, kToRead);
}

void UIUpdate::OnFrame() {
    if (platform::Input::WentDown(platform::Key::Escape)) PressBackKey();
    if (const ui::Screen* screen = ui::Screen::Main()) CanvasNormalX = CanvasNormalY = 1 / screen->PixelsPerUnit();
    moveKeys->Update();
    msgTimeDelta += float(platform::Clock::Delta());
    if (msgTimeDelta < kTick) return;
    // What is left over carries on, so the time stays true on average. After a frame of 0.25
    // seconds one step runs now and the next in the following frame.
    msgTimeDelta -= kTick;
    for (const auto& trouble : platform::KeptFile::TakeTroubles()) TellTrouble(trouble);
    UpdateMsg();
}

// Closes what lies highest; with nothing to close it asks whether to leave the game.
void UIUpdate::PressBackKey() {
    // While one of these is open the key does nothing at all.
    for (const char* panel : {"UIIndicatorPanel", "UIEnchantResultPanel", "UIArtefactResultPanel"})
        if (UIMgr::IsEnablePanel(UIMgr::GetRaw(panel))) return;
    if (NetClientData::g_ControlKeySetData.isSetting) return;  // a key is being chosen, and this lets go of it
    // CloseOpen closes an open list, and that uses up the key press.
    if (ports::IsTutorialActive() || ui::DropDown::CloseOpen()) return;
    if (UIMgr::OfferBackKey() || UIMgr::CloseLastPanel()) return;
    // The question would take the place of a message that has to be answered.
    const UIBasePanel* message = UIMgr::GetRaw("UIPopUpPanel");
    if (UIMgr::IsEnablePanel(message) && message->isBlockPrevBtn) return;
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid("Startup_QuitGame"), PopUpBtnStyle::YESNO,
                      {this, platform::FrameLoop::AskToQuit});
}

// ---- messages

void UIUpdate::AddMessage(Record_MessageInfo record, eMsgPriority priority) {
    const MessageKind* kind = FindMessageKind(record.messageType);
    // A message without a row in the table or without time to show is dropped.
    if (!kind || record.lifeTime <= 0) return;
    // Its row forbids it outside test mode, so it would wait in the lane for nothing.
    if (record.messageType == LogErrorToast && !GameCoreSetting::instance()->TestMode) return;
    Lane& lane = lanes[record.messageType];
    if (kind->keepsTexts && priority != eMsgPriority::Immediately) {
        auto isSame = [&](const Record_MessageInfo& other) {
            return other.mainMsg == record.mainMsg && other.subMsg == record.subMsg;
        };
        if (lane.shown && isSame(*lane.shown)) {
            // The same text again restarts the time instead of queueing: with 0.5 of 4 seconds
            // left and 1 asked for, it is 4 again. wholeTime already holds what the opener added.
            lane.shown->lifeTime = std::max(record.lifeTime, lane.wholeTime);
            return;
        }
        if (std::ranges::any_of(lane.waiting, isSame)) return;
    }
    // Replaces the shown message of its own kind, but still respects the kinds that go before it.
    // If it may not show yet, it goes to the front of the queue.
    if (priority == eMsgPriority::Immediately && CanShowMessage(record.messageType)) {
        CloseView(lane);
        Show(lane, std::move(record));
    } else if (priority == eMsgPriority::LastIndex)
        lane.waiting.push_back(std::move(record));
    else
        lane.waiting.push_front(std::move(record));
}

void UIUpdate::AddToastInfo(eToastType type, std::string_view text, eMsgPriority priority, float lifeTime) {
    Record_MessageInfo record(type == eToastType::Type_Normal  ? Toast
                              : type == eToastType::Type_Error ? ErrorToast
                                                               : LogErrorToast);
    record.mainMsg = text;
    record.lifeTime = lifeTime;
    AddMessage(std::move(record), priority);
}

// Unlike HasMessageTypeData, this leaves out the shown message. Both use find, so that asking
// doesn't create a lane.
bool UIUpdate::IsWaiting(eMessageTypeNew type) const {
    auto lane = lanes.find(type);
    return lane != lanes.end() && !lane->second.waiting.empty();
}
bool UIUpdate::HasMessageTypeData(eMessageTypeNew type) const {
    auto lane = lanes.find(type);
    return lane != lanes.end() && (lane->second.shown || !lane->second.waiting.empty());
}

// A kind that yields counts only once it shows or could show. So a limit product popup held back
// by a tutorial doesn't hold back the broadcasts behind it. The calls between this and
// CanShowMessage end because the after lists don't run in a circle.
bool UIUpdate::GoesFirst(eMessageTypeNew type) const {
    return HasMessageTypeData(type) && (!FindMessageKind(type)->yields || lanes.at(type).shown || CanShowMessage(type));
}
bool UIUpdate::CanShowMessage(eMessageTypeNew type) const {
    const MessageKind* kind = FindMessageKind(type);
    return kind && std::ranges::none_of(kind->after, [&](eMessageTypeNew other) { return GoesFirst(other); }) &&
           (!kind->mayShow || kind->mayShow());
}

void UIUpdate::UpdateMsg() {
    for (const MessageKind& kind : MessageKinds()) {
        Lane& lane = lanes[kind.type];
        if (lane.shown) {
            // A view that was closed by whatever way makes room for the next.
            bool isGone = lane.hasView && !UIMgr::IsEnablePanel(lane.view.Get());
            // Counted in steps, so a time of 1 second lasts about ten of them.
            lane.shown->lifeTime -= kTick;
            if (!isGone && lane.shown->lifeTime > 0) continue;
            // The lane stays empty until the next step, when the next record of this kind may
            // open.
            lane.shown.reset();
            // A level up view stays open here; only its place in the queue is given free.
            if (!kind.closesItself) CloseView(lane);
            continue;
        }
        if (lane.waiting.empty() || !CanShowMessage(kind.type)) continue;
        // The smallest openConditionType goes first. Among equal ones it is the one nearest the
        // front, which keeps the order of the queue.
        auto next = std::ranges::min_element(lane.waiting, {}, &Record_MessageInfo::openConditionType);
        Record_MessageInfo record = std::move(*next);
        // Taken out before Show, as an opener may ask IsWaiting and mustn't count its own record.
        lane.waiting.erase(next);
        Show(lane, std::move(record));
    }
}

void UIUpdate::Show(Lane& lane, Record_MessageInfo record) {
    if (ports::IsPhotoSettingOpen()) return;
    const MessageKind* kind = FindMessageKind(record.messageType);
    // With no opener of its own or of its kind, a record shows nothing but fills the lane for its
    // time, so that later kinds wait. An opener that gives no view, on the other hand, leaves the
    // lane as it was.
    bool occupiesOnly = !record.openView && !kind->open;
    UIBasePanel* view = record.openView ? record.openView() : kind->open ? kind->open(record) : nullptr;
    if (!view && !occupiesOnly) return;
    // Read after the opener has run, since that may change the time.
    lane.wholeTime = record.lifeTime;
    lane.shown = std::make_unique<Record_MessageInfo>(std::move(record));
    lane.view = view;
    // Kept apart from the view itself, so that UpdateMsg can tell a closed view from a record that
    // never had one.
    lane.hasView = view;
}

void UIUpdate::CloseView(Lane& lane) {
    if (UIBasePanel* view = lane.view.Get(); UIMgr::IsEnablePanel(view)) view->Close();
}

// Drops only the record. The view stays, and closing it is up to the caller.
void UIUpdate::ClosePanel(eMessageTypeNew type) { lanes[type].shown.reset(); }

// Sets the time still left, counted from now, and does nothing when no toast shows. With 0 or less
// the toast ends at once.
void UIUpdate::SetToastMessageLifeTime(float seconds) {
    Lane& lane = lanes[Toast];
    if (!lane.shown) return;
    lane.shown->lifeTime = seconds;
    if (seconds > 0) return;
    lane.shown.reset();
    CloseView(lane);
}

// Closes the view and forgets what waits, but keeps the shown record; UpdateMsg drops that once it
// finds the view closed. For a kind that closes itself, only the waiting ones go.
void UIUpdate::Empty(eMessageTypeNew type) {
    Lane& lane = lanes[type];
    if (!FindMessageKind(type)->closesItself) CloseView(lane);
    lane.waiting.clear();
}

void UIUpdate::ClearToastInfo() {
    for (eMessageTypeNew type : {Toast, ErrorToast, LogErrorToast, BroadCast}) Empty(type);
}

void UIUpdate::ClearSystemMsgInfo() {
    Empty(System);
    // Empty leaves the shown record, so the lane is freed here without waiting for the next step.
    ClosePanel(System);
}

void UIUpdate::OnCharactorLogout() {
    for (const MessageKind& kind : MessageKinds())
        if (kind.type != OperationToolNoti) Empty(kind.type);
    ClearDtActionDic();
}

// ---- the schedule

void UIUpdate::AddDtActionDic(platform::DateTime moment, platform::Bound<void()> action) {
    // Actions for the same moment share one wait: the first starts it, later ones just join the
    // list.
    auto& actions = schedule[moment];
    actions.push_back(std::move(action));
    if (actions.size() > 1) return;
    // One second past the moment: 10 seconds ahead waits 11. A moment long past gives 0.
    double wait = (moment - ServerTime::Now()).TotalSeconds() + 1;
    After(wait > 0 ? wait : 0, "Schedule", [this, moment] {
        // Taken out before the actions run, so one that adds to the same moment starts a new list
        // instead of changing this one. After ClearDtActionDic there is nothing to extract and
        // nothing runs.
        auto due = schedule.extract(moment);
        if (!due.empty())
            for (const auto& act : due.mapped()) act();
    });
}

void UIUpdate::ClearDtActionDic() {
    StopRoutine("Schedule");
    schedule.clear();
}

// ---- keys that move

void UIUpdate::Listen() { moveKeys->Listen(this, moveKeys->IsListening()); }
void UIUpdate::AddJoystickInputEvent(bool on) { moveKeys->Listen(this, on); }
bool UIUpdate::isJoystickMove() const { return moveKeys->IsAnyHeld(); }
// A key let go while another window has the focus may not be reported, and would seem held for
// good.
void UIUpdate::OnFocus(bool) { moveKeys->Clear(); }

static double fastUntil = 0;

// For one second from the latest call, JoystickPacketCallTime answers 0.5 instead of 2.
void UIUpdate::JoystickMoveImpossibleUpdate() { fastUntil = platform::Clock::RealSeconds() + 1; }
float UIUpdate::JoystickPacketCallTime() { return fastUntil > platform::Clock::RealSeconds() ? 0.5f : 2; }

// ---- for everybody

void UIMgr::ShowToastMessage(eToastType type, std::string_view text, eMsgPriority priority, float lifeTime) {
    UIUpdate::instance()->AddToastInfo(type, text, priority, lifeTime);
}
void UIMgr::Refuse(std::string_view textKey) {
    // Asks for the default second; the error toast's opener lengthens that to suit the text.
    ShowToastMessage(eToastType::Type_Error, GameCoreGroupLowData::GetLocaleByTid(textKey));
}
void UIMgr::Say(std::string_view textKey) {
    ShowToastMessage(eToastType::Type_Normal, GameCoreGroupLowData::GetLocaleByTid(textKey));
}
void UIMgr::ClearToastMessage() { UIUpdate::instance()->ClearToastInfo(); }

static void AddText(eMessageTypeNew type, std::string_view main, std::string_view sub, eMsgPriority priority,
                    float lifeTime) {
    Record_MessageInfo record(type);
    record.mainMsg = main;
    record.subMsg = sub;
    record.lifeTime = lifeTime;
    UIUpdate::instance()->AddMessage(std::move(record), priority);
}
void UIMgr::ShowSystemMessage(std::string_view title, std::string_view sub, eMsgPriority priority, float lifeTime) {
    AddText(System, title, sub, priority, lifeTime);
}
void UIMgr::ShowBroadCastMessage(std::string_view text, eMsgPriority priority, float lifeTime) {
    AddText(BroadCast, text, {}, priority, lifeTime);
}
void UIMgr::AddSystemChatting(std::string_view text, bool filter) {
    auto line = protocol::New<razevazurov_urediv::ChatInfo>();
    line->eChattingType = projectvosk_enum::eChattingType::eChattingType_System;
    line->NickName = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0627");
    line->Msg = text;
    NetData::AddChatInfo(line, true, filter);
}
