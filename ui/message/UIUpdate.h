#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>

#include "core/Immortal.h"
#include "gamedata/Types.h"
#include "platform/time/DateTime.h"
#include "ui/message/Messages.h"

class UIBasePanel;

enum class eMessageTypeNew : int32_t {
    None = -1,
    OperationToolNoti,
    System,
    BroadCast,
    Toast,
    ErrorToast,
    ContentsOpen,
    RewardPopup,
    LimitProductPopup,
    LevelUp,
    LogErrorToast = 1001,
};

// One message. Kinds whose views stand in a feature say how theirs opens:
//
//     Record_MessageInfo info(eMessageTypeNew::LevelUp);
//     info.openView = [level] {
//         return UIMgr::OpenPanelUnder<UILevelUpPanel>(UIMgr::GetUIMessageFrameParent(), level).Base();
//     };
//     UIUpdate::instance()->AddMessage(std::move(info), eMsgPriority::LastIndex);
struct Record_MessageInfo {
    static constexpr float kUntilClosed = 3.4e38f;

    explicit Record_MessageInfo(eMessageTypeNew type) : messageType(type) {}

    eMessageTypeNew messageType;
    float lifeTime = 2;  // seconds once it shows
    std::string mainMsg, subMsg;
    platform::Callback<UIBasePanel*()> openView;                      // in place of the kind's own view
    eOpenConditionType openConditionType = eOpenConditionType::None;  // the order among opened contents
    int32_t senderServerID = -1;
};

// The user interface's own clock: the back key, the queue of messages, keys that move the character, and what is to be
// done at a given time of the server.
class UIUpdate : public Immortal<UIUpdate> {
public:
    UIUpdate();
    ~UIUpdate() override;
    UIUpdate(const UIUpdate&) = delete;

    // ---- messages. One of a kind shows at a time; MessageKinds.cpp says which wait for which.
    void AddMessage(Record_MessageInfo record, eMsgPriority priority);
    void AddToastInfo(eToastType type, std::string_view text, eMsgPriority priority, float lifeTime);
    void ClosePanel(eMessageTypeNew type);  // its view is gone; the next may come
    void SetToastMessageLifeTime(float seconds);
    bool HasMessageTypeData(eMessageTypeNew type) const;  // shown or waiting
    bool IsWaiting(eMessageTypeNew type) const;
    bool CanShowMessage(eMessageTypeNew type) const;
    void ClearToastInfo();
    void ClearSystemMsgInfo();
    void OnCharactorLogout();

    // ---- the schedule, in the server's time
    void AddDtActionDic(platform::DateTime moment, platform::Bound<void()> action);
    void ClearDtActionDic();

    // ---- keys that move the character as the thumb stick does
    void AddJoystickInputEvent(bool on);
    bool isJoystickMove() const;
    static void JoystickMoveImpossibleUpdate();  // an unchanged direction is sent more often for a second
    static float JoystickPacketCallTime();       // seconds until an unchanged direction is sent again

    // From pixels of the window to units of the canvas.
    static inline float CanvasNormalX = 1, CanvasNormalY = 1;

    void OnFrame() override;
    void OnFocus(bool focused) override;

protected:
    void Listen() override;

private:
    struct Lane {
        std::deque<Record_MessageInfo> waiting;
        std::unique_ptr<Record_MessageInfo> shown;
        float wholeTime = 0;  // that it began with
        platform::Ref<UIBasePanel> view;
        bool hasView = false;  // the shown one has, or had
    };
    void PressBackKey();
    void UpdateMsg();
    bool GoesFirst(eMessageTypeNew type) const;
    void Show(Lane& lane, Record_MessageInfo record);
    static void CloseView(Lane& lane);
    void Empty(eMessageTypeNew type);

    std::map<eMessageTypeNew, Lane> lanes;
    float msgTimeDelta = 0;

    std::map<platform::DateTime, std::vector<platform::Bound<void()>>> schedule;
    std::unique_ptr<class MoveKeys> moveKeys;
};
