#pragma once
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

// Popups that come unasked during play. They open one after another, while a stage is played.
//     UIMgr::Open_AddPopupPanelReady<UIPartyInvitePanel>(party);
namespace UIMgr {

template <class T, class... A>
void Open_AddPopupPanelReady(A... arguments);
// Waits while the player is in solo or PvP content.
template <class T, class... A>
void Open_AddPopupPanelReadyByNotSingleContentsOpen(A... arguments);

// One entry a panel class: adding it again replaces what it will open with.
void AddPopupPanelReady(const UIPathBase* record, bool isSingleContentsOpen, platform::Callback<void()> open);
void AllClearPopupPanelReady();
// Nobody is asked any more whether the party enters a dungeon together.
void DungeonAgreeInitClose();
void PopupPanelReadyInit();

}  // namespace UIMgr

template <class T, class... A>
void UIMgr::Open_AddPopupPanelReady(A... arguments) {
    AddPopupPanelReady(UIPathRecord::GetUIPathBase(detail::ClassName<T>()), true, [arguments...] {
        OpenPanel<T>(arguments...);
        if (UIBasePanel* sleep = GetRaw("UISettingSleepModePanel")) sleep->SetAsLastSibling();
    });
}
template <class T, class... A>
void UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen(A... arguments) {
    AddPopupPanelReady(UIPathRecord::GetUIPathBase(detail::ClassName<T>()), false,
                       [arguments...] { OpenPanel<T>(arguments...); });
}
