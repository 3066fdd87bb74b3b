#pragma once
#include "core/EventListner.h"
#include "platform/scene/Component.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Slider.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/Tabs.h"
#include "ui/layout/Generator.h"
#include "ui/panel/Doors.h"
#include "ui/panel/UIPathRecord.h"
#include "ui/theme/Colours.h"

class InvenSlotData;
enum class eUIPanelRootType : int32_t { Main, Popup, Hud };
enum class eDimmedType : int32_t { None, Normal, Gray, Transparent, Max };

using platform::Routine;
using ui::Form;
using ui::Role;

// What every panel and popup derives from. It declares its widgets as members; the layout generator places them.
//
//     class UINicknamePopup : public UIBasePanel {
//         ui::Text title{this, "title", "PCCreationUI_0001"};  // shows this text key
//         ui::InputField nameInput{this, "nameInput"};
//         ui::Button okBtn{this, "okBtn", "CommonUI_0027"};
//
//         void AwakeInit() override {
//             UIBasePanel::AwakeInit();
//             okBtn.OnClick(ui::Sound::Press, [this] { Run(Rename()); });  // a sound, then the action
//             nameInput.OnChange([this] { Refresh(); });
//             RefreshOn(events::NicknameUpdate);
//         }
//         void Refresh() override { okBtn.SetInteractable(!nameInput.Value().empty()); }
//     };
//     static PanelFactory<UINicknamePopup> factory;
//
// Its life: AwakeInit once; at each opening LateInit with the arguments (void, or a Routine that may take its time),
// then Refresh; Close. Refresh draws everything from the data and may run at any time. A button closeBtn closes it,
// unless AwakeInit gives it something else to do.
class UIBasePanel : public platform::Component, public ui::View {
public:
    UIBasePanel() = default;
    explicit UIBasePanel(ui::Frame frame) : frame(frame) {
        if (frame.form == Form::Dialog || frame.form == Form::Message) DimmedType = eDimmedType::Normal;
    }
    ~UIBasePanel() override;

    virtual void AwakeInit();
    void LateInit() {}  // derived panels may have one of their own, with the arguments of their door
    virtual void Refresh() {}
    virtual void Close(float delayTime = 0);
    // The back key, while this is the highest panel, or those above let it pass. Answers whether it took the key: then
    // nothing closes.
    virtual bool OnBackKey() { return false; }
    virtual void OnPanelEnable();
    virtual void OnPanelDisable();

    // Refresh runs once, late in this frame, however often this was called.
    void RefreshLater() { refreshDue = true; }

    // ---- settings, made in AwakeInit or the constructor
    eUIPanelRootType m_UIPanelRootType = eUIPanelRootType::Popup;
    eDimmedType DimmedType = eDimmedType::None;  // dialogs and questions dim what is beneath, and hold it back
    eSetSleepModeType setSleepMoeType = eSetSleepModeType::None;  // from the path record, at each opening
    bool isDefaultOpenPanel = false;                              // stays when all panels are closed
    bool isMutePrevButton = false;                                // the back key passes it over
    bool isBlockPrevBtn = false;                                  // the back key ends at it and closes nothing
    bool m_ShowBlur = false;                                      // the world behind it is blurred
    bool isLateInitializingClose = false;                         // may close before its LateInit has ended
    bool NowClosePanel = false;                                   // closes at once, also instead of opening

    const UIPathBase* GetPathBaseInfo() const { return PathBaseInfo; }
    eDimmedType GetCurrentDimmedType() const { return DimmedType; }
    bool isActiveObj() const;
    bool CoversWorld() const;  // a full panel, from its open event to its close
    // Once, after it has really closed.
    void AddCloseCB(platform::Callback<void()> callback) { m_CloseCB = std::move(callback); }
    // While it shows: one of the player's things is gone, was moved out of the inventory or is locked now, and can't be
    // chosen here any more.
    void AddDeleteItemEventCB(platform::Callback<void(const InvenSlotData&)> callback);
    // What a tap on the dim behind it does; closing it plays the sound of closing.
    void CloseOnDimClick() {
        DimmedOnClickEventAction = [this] { Close(); };
        dimClickCloses = true;
    }
    void OnDimClick(platform::Callback<void()> action) {
        DimmedOnClickEventAction = std::move(action);
        dimClickCloses = false;
    }
    void DimmedClickEvent();
    void SetAsLastSibling() { SetLastSibling(); }

    const ui::Frame& GetFrame() const { return frame; }
    void ArrangeNow();  // otherwise late in the frame, when what it shows has changed

protected:
    void SetDock(ui::Dock to);  // of a window that stands elsewhere from now on

    // Hears an event while the panel shows; ListenAlways also while it is hidden. The action may leave out the values.
    template <class... A, class F>
    void Listen(const Event<A...>& event, F action) {
        EventListner::RegisterListner(event, {this, [this, action = std::move(action)](const A&... values) mutable {
                                                  if (IsLive()) Tell(action, values...);
                                              }});
    }
    template <class... A, class F>
    void ListenAlways(const Event<A...>& event, F action) {
        EventListner::RegisterListner(
            event, {this, [action = std::move(action)](const A&... values) mutable { Tell(action, values...); }});
    }

    // Draws it anew, once late in the frame, whenever one of these came while it shows.
    template <class... Events>
    void RefreshOn(const Events&... all) {
        (Listen(all, [this] { RefreshLater(); }), ...);
    }

    void WakeUp() final;
    void OnEnable() final { OnPanelEnable(); }
    void OnDisable() final { OnPanelDisable(); }
    void OnDestroy() override;
    void OnLate() override;

private:
    friend class PanelManager;
    template <class F, class... A>
    static void Tell(F& action, const A&... values) {
        if constexpr (std::is_invocable_v<F&, const A&...>)
            action(values...);
        else
            action();
    }

    void AddPathBaseInfo(const UIPathBase& record);
    void SetPathBaseInfoUpdate();
    void CallFullPanelOpenEvent();
    void EnableObject(bool on);
    void Appear();
    void LateInitLoad(const class PanelFactoryBase& factory, const void* values);
    Routine LateInitLoadCoroutine(const class PanelFactoryBase& factory, const void* values);
    void DelayedClose();

    ui::Frame frame;
    const UIPathBase* PathBaseInfo = nullptr;
    platform::RoutineHandle lateInit;
    platform::Callback<void()> m_CloseCB, DimmedOnClickEventAction;
    platform::Callback<void(const InvenSlotData&)> deleteItemEventCB;
    uint64_t arranged = 0;  // the signature of what was arranged last
    bool isClosePossible = false, isCallFullPanelOpenEventCheck = false, dimClickCloses = false, refreshDue = false,
         appears = false;
};
