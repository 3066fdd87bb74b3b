/*
 * Carries a panel through its life: waking, opening, drawing and closing. PanelManager gives it
 * its record, enables it and calls LateInitLoad, which runs the derived LateInit; until that ends,
 * Close is normally refused. Changes only mark the panel as due, and OnLate then refreshes,
 * arranges and lets it appear, in this order. Closing goes back through PanelManager, which may
 * destroy the panel.
 */
#include "ui/panel/UIBasePanel.h"

#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/settings/ControlKeySetData.h"
#include "platform/ui/Motion.h"
#include "ui/layout/Box.h"
#include "ui/panel/Events.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

UIBasePanel::~UIBasePanel() = default;

void UIBasePanel::WakeUp() {
    SetName(Owner()->Name());
    AwakeInit();
}

void UIBasePanel::AwakeInit() {
    for (ui::Node* widget : Declared())
        if (auto* button = dynamic_cast<ui::Button*>(widget); button && button->Name() == std::string_view("closeBtn"))
            button->OnClick(ui::Sound::Close, [this] { Close(); });
    // Comes at waking, so a cached panel that is opened again doesn't report here a second time.
    ports::CallTutorialInputData(ports::kTutorialOpenPanel, Owner()->Name());
}

bool UIBasePanel::isActiveObj() const { return Owner() && Owner()->IsSwitchedOn(); }

bool UIBasePanel::CoversWorld() const {
    return isActiveObj() && PathBaseInfo && PathBaseInfo->IsFullPanel && isCallFullPanelOpenEventCheck;
}

// ---- showing

void UIBasePanel::EnableObject(bool on) {
    SetActive(on);
    Owner()->SetActive(on);
}

void UIBasePanel::OnPanelEnable() {
    RefreshLater();
    appears = true;
    SetPathBaseInfoUpdate();
}

void UIBasePanel::OnPanelDisable() {
    if (PathBaseInfo && PathBaseInfo->IsFullPanel && isCallFullPanelOpenEventCheck) {
        // Cleared before the event, so that a listener asking CoversWorld already hears no. A full
        // panel whose open event hasn't come yet sends no close event either.
        isCallFullPanelOpenEventCheck = false;
        EventListner::TriggerEvent(events::FullPanelClose);
    }
    isCallFullPanelOpenEventCheck = false;
    if (m_ShowBlur) EventListner::TriggerEvent(events::UIPanelClose, PathBaseInfo);
    NetClientData::g_ControlKeySetData.SetIsPossibleInputKey(
        UIMgr::isKeyInputPossiblePanelCheck(PathBaseInfo ? PathBaseInfo->PrefabName() : std::string_view()));
}

void UIBasePanel::AddPathBaseInfo(const UIPathBase& record) {
    PathBaseInfo = &record;
    SetPathBaseInfoUpdate();
}

void UIBasePanel::SetPathBaseInfoUpdate() {
    // The panel can be enabled before it has a record; AddPathBaseInfo then catches up.
    if (!PathBaseInfo) return;
    if (!PathBaseInfo->IsFullPanel)
        isCallFullPanelOpenEventCheck = true;
    else if (PathBaseInfo->IsFullPanelEventDelay == 0)
        CallFullPanelOpenEvent();
    else {
        // With a delay of 0.5 the panel shows at once, but CoversWorld stays false until the event
        // half a second later.
        isCallFullPanelOpenEventCheck = false;
        After(PathBaseInfo->IsFullPanelEventDelay, "FullPanelOpen", [this] { CallFullPanelOpenEvent(); });
    }
    NetClientData::g_ControlKeySetData.SetIsPossibleInputKey(UIMgr::isKeyInputPossiblePanelCheck());
}

void UIBasePanel::CallFullPanelOpenEvent() {
    isCallFullPanelOpenEventCheck = true;
    EventListner::TriggerEvent(events::FullPanelOpen);
}

void UIBasePanel::OnLate() {
    // Each flag is cleared before its work, so a RefreshLater from within Refresh stays due for
    // the next time. Refresh comes first because it may change what the signature covers.
    if (std::exchange(refreshDue, false)) Refresh();
    if (uint64_t now = ui::Signature(*this); now != arranged) ArrangeNow();
    if (std::exchange(appears, false)) Appear();
}

// It comes quickly, but not all at once, and begins where one reads first.
void UIBasePanel::Appear() {
    ui::ScrollToStart(*this);
    if (frame.form == Form::Bare || frame.form == Form::Hud || Children().empty()) return;
    constexpr double kSeconds = 0.12;
    ui::Node* stands = Children()[0];
    // A panel opened again quickly may still be fading in; two runs would pull at the same values.
    platform::Tween::StopAll(stands->Life());
    stands->SetAlpha(0);
    stands->SetScale(0.98f);
    ui::FadeTo(stands, 1, kSeconds);
    ui::ScaleTo(stands, {1, 1}, kSeconds);
}

static Form UsualForm(const UIBasePanel& panel) {
    const UIPathBase* record = panel.GetPathBaseInfo();
    // The order decides: a Hud panel stays Hud even if its record is full. Otherwise
    // UINicknamePopup becomes a Dialog by its name and UIMailPanel a Window, unless the record
    // makes them Full. The search minds case, hence three spellings.
    if (panel.m_UIPanelRootType == eUIPanelRootType::Hud) return Form::Hud;
    if (!record) return Form::Dialog;
    if (record->IsFullPanel) return Form::Full;
    for (std::string_view word : {"Popup", "PopUp", "PopUP"})
        if (record->Type.find(word) != std::string_view::npos) return Form::Dialog;
    return Form::Window;
}

void UIBasePanel::SetDock(ui::Dock to) {
    // Zero makes the next OnLate see a difference and arrange the panel again, though its widgets
    // are the same.
    if (std::exchange(frame.dock, to) != to) arranged = 0;
}

void UIBasePanel::ArrangeNow() {
    if (frame.form == Form::Auto) frame.form = UsualForm(*this);
    ui::Arrange(*this, frame);
    // Taken after arranging, so that changes made by the arranging itself don't set off another
    // round.
    arranged = ui::Signature(*this);
}

// ---- opening and closing

void UIBasePanel::LateInitLoad(const PanelFactoryBase& factory, const void* values) {
    lateInit.Stop();
    StopRoutine("Close");  // asked for before it was opened again
    if (NowClosePanel) return Close();
    // Closed again until this LateInit ends, as a cached panel still has true here from its last
    // opening.
    isClosePossible = false;
    lateInit = Run(LateInitLoadCoroutine(factory, values));
}

// The values live as long as the call that opens the panel, which runs the first step.
Routine UIBasePanel::LateInitLoadCoroutine(const PanelFactoryBase& factory, const void* values) {
    co_await factory.lateInit(*this, values);
    isClosePossible = true;
    RefreshLater();
}

void UIBasePanel::Close(float delayTime) {
    const bool isOwnWish = platform::Routines::CurrentHost() == this;  // its LateInit found nothing to show
    const bool isPossible = NowClosePanel || isLateInitializingClose || isClosePossible || isOwnWish;
    // A refused call is dropped, not kept for later: who closes during LateInit must ask again,
    // unless one of the exceptions holds.
    if (!isPossible) return;
    lateInit.Stop();
    if (delayTime > 0)
        After(delayTime, "Close", [this] { DelayedClose(); });
    else
        DelayedClose();
}

void UIBasePanel::DelayedClose() {
    StopRoutine("Close");
    // Taken out before closing, because the panel may be destroyed there. It also makes the
    // callback run once, even if the panel is cached and closes again later.
    auto closed = std::move(m_CloseCB);
    PanelManager::Get().Close(*this);
    if (closed) closed();
}

void UIBasePanel::OnDestroy() {
    SetParent(nullptr);
    // Existing doesn't create a manager when there is none. Settling after detaching moves dim and
    // blur away from the panel that goes.
    if (PanelManager* panels = PanelManager::Existing()) panels->SettleBackground();
}

void UIBasePanel::DimmedClickEvent() {
    if (!DimmedOnClickEventAction) return;
    if (dimClickCloses) ui::PlaySound(ui::Sound::Close);
    DimmedOnClickEventAction();
}

// ---- the player's things

static bool IsFreeInTheBag(uint64_t gsn) {
    const auto isFree = [](const auto* gear) {
        return gear && NetData::eItemPosition(gear->ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory &&
               !gear->IsLock;
    };
    // A number found in none of the four stores counts as not free, so a thing that is gone is
    // reported like a locked or equipped one.
    return isFree(NetData::GetEquipmentInfo(gsn)) || isFree(NetData::GetAccessoryInfo(gsn)) ||
           isFree(NetData::GetCrestInfoData(gsn)) || isFree(NetData::GetRuneInfo(gsn));
}

void UIBasePanel::AddDeleteItemEventCB(platform::Callback<void(const InvenSlotData&)> callback) {
    const bool listens = bool(std::exchange(deleteItemEventCB, std::move(callback)));
    // The listeners read the member at each event, so a new callback only has to replace the old
    // one. Registering again would report each thing twice.
    if (listens) return;
    Listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t tid) {
        const bool isRune = ItemHelper::GetEquipSlotType(tid) == ItemHelper::eEquipSlotType::EquipSlotType_Rune;
        if (!IsFreeInTheBag(gsn))
            deleteItemEventCB({isRune ? eInvenItemType::Rune : eInvenItemType::Equip, tid, 0, gsn});
    });
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        // The count is asked first: at zero the item's data isn't looked up, and so need not
        // exist.
        if (!NetData::GetStackableItemCount(tid) || NetData::GetItemData(tid)->IsLock)
            deleteItemEventCB({eInvenItemType::Item, tid, 0});
    });
}
