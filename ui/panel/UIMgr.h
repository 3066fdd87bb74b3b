#pragma once
#include <vector>

#include "ui/panel/Doors.h"

namespace platform {
class Entity;
}
namespace ui {
class Node;
}
enum class eDimmedType : int32_t;
struct UIPathBase;

// Opens, finds and closes panels. There is at most one of each class.
//     UIMgr::OpenPanel<UIMailPanel>(tab);
namespace UIMgr {

// ---- by class; declaring the class and its door is enough
template <class T, class... A>
PanelOf<T> OpenPanel(A&&... arguments);
template <class T, class... A>
PanelOf<T> OpenPanelUnder(ui::Node* parent, A&&... arguments);  // in a frame of one's own choice
template <class T>
PanelOf<T> GetPanel();  // shown or hidden
template <class T>
bool isOpenPanel();
// Whether that panel is part of the program. What would open one that isn't hides.
template <class T>
bool HasPanel();
template <class T>
void Close(float delayTime = 0);

// ---- groups
bool OfferBackKey();    // to the highest panels, down to the one that it would close: whether one took it
bool CloseLastPanel();  // what the back key does else; answers whether it is done with
void PanelsAllClose();
void PanelsAllCloseExceptionMutePrev();
void PanelsAllCloseExceptionSleepMode();
void CheckAlarmPanelClose();
void DestroyAllPanels();

// ---- what is open
std::vector<UIBasePanel*> GetChachedPanel();
bool IsEnablePanel(const UIBasePanel* panel);
UIBasePanel* GetLastSiblingAndEnablePanel();  // the topmost that shows
UIBasePanel* GetLastSiblingPanel();           // the topmost popup, also when it is hidden
bool CheckNotOepnPanel();                     // only the HUD and what belongs to it is open
int GetOepnPanelCount();
bool GetFullPanelActiveCheck();
bool isKeyInputPossiblePanelCheck(std::string_view besides = {});

// ---- what follows from it
// Darkens the screen for that owner, beside the dims that panels have by themselves. None takes it back.
void EnableDim(const platform::Entity* owner, eDimmedType type);
void FullPanelInGameSoundUpdate();  // for those who changed the sound layers for a while

// The queued popup of that class was dealt with; PopupQueue.h has the rest of the queue.
void DeletePopupPanelReady(const UIPathBase* record);

// ---- the root and its frames, from the lowest to the highest; none before there is a screen
void Init();
ui::Node* GetUICanvas();
ui::Node* GetUIUnitNameListParent();
ui::Node* GetUIUnitTargetShareParent();
ui::Node* GetUIUnitChatListParent();
ui::Node* GetUIMainFrame();
ui::Node* GetUILoadingFrameParent();
ui::Node* GetUIStructFramePopup();
ui::Node* GetUIMessageFrameParent();
ui::Node* GetUIIndicatorFrameParent();

// The size of the canvas on which all of them stand, in units.
inline float UICanvasWidth = 1280, UICanvasHeight = 720;
void RefreshUICanvasScreen();

UIBasePanel* OpenRaw(std::string_view panelClass, const std::type_info& type, const void* values, ui::Node* parent,
                     bool underParent);
UIBasePanel* GetRaw(std::string_view panelClass);
bool HasRaw(std::string_view panelClass);
void CloseRaw(std::string_view panelClass, float delayTime);

}  // namespace UIMgr

// ---- inline parts

template <class T, class... A>
PanelOf<T> UIMgr::OpenPanel(A&&... arguments) {
    using Values = typename OpenArgs<T>::Values;
    Values values =
        detail::PackArguments<Values>(std::tuple(std::forward<A>(arguments)...), std::index_sequence_for<A...>{});
    return PanelOf<T>(OpenRaw(detail::ClassName<T>(), typeid(Values), &values, nullptr, false));
}
template <class T, class... A>
PanelOf<T> UIMgr::OpenPanelUnder(ui::Node* parent, A&&... arguments) {
    using Values = typename OpenArgs<T>::Values;
    Values values =
        detail::PackArguments<Values>(std::tuple(std::forward<A>(arguments)...), std::index_sequence_for<A...>{});
    return PanelOf<T>(OpenRaw(detail::ClassName<T>(), typeid(Values), &values, parent, true));
}
template <class T>
PanelOf<T> UIMgr::GetPanel() {
    return PanelOf<T>(GetRaw(detail::ClassName<T>()));
}
template <class T>
bool UIMgr::isOpenPanel() {
    return IsEnablePanel(GetRaw(detail::ClassName<T>()));
}
template <class T>
bool UIMgr::HasPanel() {
    return HasRaw(detail::ClassName<T>());
}
template <class T>
void UIMgr::Close(float delayTime) {
    CloseRaw(detail::ClassName<T>(), delayTime);
}
