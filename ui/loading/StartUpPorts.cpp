/*
 * Binds the ports through which start-up and scene changes reach the user interface, so that their
 * code needs no panel types. Most entries pass straight on to UIMgr or to the loading panel, and a
 * call meant for a loading panel that isn't there is dropped. The rating notice and the wish for a
 * frame rate are kept here, as no panel holds them. The last two entries serve the other way
 * round: they give the ui layer its texts and sounds.
 */
#include <memory>

#include "core/GameCoreSetting.h"
#include "core/Singleton.h"
#include "gamedata/lookups/Locale.h"
#include "platform/display/DrawWish.h"
#include "platform/draw/Font.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/platform/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/loading/RatingNotice.h"
#include "ui/loading/UILoadingPanel.h"
#include "ui/message/Indicator.h"
#include "ui/message/MessageViews.h"
#include "ui/message/Messages.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/BackgroundInputField.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUpPanel.h"
#include "ui/theme/BrassTheme.h"
#include "ui/video/VideoPanel.h"

// What start-up and the scene changes see of the user interface.
namespace {

using platform::Bind;

// Owns the notice while it shows: resetting it with a new one deletes the one before, resetting it
// with null takes it off the screen.
std::unique_ptr<RatingNotice> ratingNotice;
platform::DrawWish startUp;

// All loading panels share one frame; a contest has one of its own.
UILoadingPanel* LoadingPanel() { return UIMgr::GetPanel<UILoadingPanel>(); }

// Panels end with their objects, all else at once.
void DropAll(ui::Node* frame) {
    // Chat bubbles may be dropped when their frame doesn't exist.
    if (!frame) return;
    const auto children = frame->Children();
    // Goes through a copy, because taking a child from its parent changes the list that is being
    // walked.
    for (ui::Node* child : std::vector(children.begin(), children.end())) {
        child->SetParent(nullptr);
        // A panel is part of its owner, so the owner is destroyed and takes the panel along; a
        // plain node has none and is removed itself.
        if (auto* panel = dynamic_cast<UIBasePanel*>(child))
            panel->Owner()->Destroy();
        else
            ui::Node::Remove(child);
    }
}

// The lambdas run when a port is called, not when this table is built, so the singletons they ask
// for are not touched during static initialization.
Bind bindings[] = {
    {ports::InitUi,
     [] {
         // InitUi can run again: the screen and its covering input field are made once, while
         // theme, writing and UIMgr are set up at each call.
         if (!ui::Screen::Main()) {
             ui::Screen::Main(Singleton<ui::Screen>::instance());
             BackgroundInputField::Cover(*ui::Screen::Main());
         }
         ui::Theme::Use(&ui::BrassTheme());
         const bool isTaiwan = GameCoreSetting::instance()->CountryType == eCountryType::Tw;
         platform::Font::SetWriting(isTaiwan ? platform::Writing::Taiwanese : platform::Writing::Korean);
         UIMgr::Init();
     }},
    {ports::SetTargetFrameRate, [](int perSecond) { startUp.perSecond = perSecond; }},
    {ports::DestroyAllPanels, UIMgr::DestroyAllPanels},
    {ports::RefreshUICanvasScreen, UIMgr::RefreshUICanvasScreen},
    {ports::AddJoystickInputEvent, [](bool on) { UIUpdate::instance()->AddJoystickInputEvent(on); }},
    {ports::DropMessages, [] { UIUpdate::instance()->OnCharactorLogout(); }},
    {ports::DropChatBubbles, [] { DropAll(UIMgr::GetUIUnitChatListParent()); }},
    {ports::ClearToastMessage, UIMgr::ClearToastMessage},
    {ports::AllClearPopupPanelReady, UIMgr::AllClearPopupPanelReady},
    {ports::EnableIndicator, [](bool on, double imageAfter,
                                double lifeTime) { UIMgr::EnableIndicator(on, float(imageAfter), float(lifeTime)); }},
    {ports::OfferWayOut,
     [](std::string_view sentence, std::string_view wayOut, platform::Bound<void()> leave) {
         // An empty sentence takes an earlier offer back. Without a panel manager there can be no
         // such offer, and the return keeps this call from going on to look for a panel.
         const bool isOver = sentence.empty();
         if (isOver && !PanelManager::Existing()) return;
         constexpr float kUntilTakenBack = 0.1f;
         // The offer sits on the waiting sign, which is opened here if it isn't up yet. During a
         // reconnection EnableIndicator replaces the 0.1 seconds with its endless time.
         if (!isOver && !UIMgr::isOpenPanel<UIIndicatorPanel>()) UIMgr::EnableIndicator(true, 0, kUntilTakenBack);
         UIIndicatorPanel* panel = UIMgr::GetPanel<UIIndicatorPanel>();
         if (!panel) return;
         if (isOver)
             panel->TakeBackWayOut();
         else
             panel->OfferWayOut(sentence, wayOut, std::move(leave));
     }},
    {ports::SetPopup,
     [](PopupRequest popup) {
         ports::EndTutorial();  // which would cover it
         UIPopUpPanel* panel = UIPopUp::SetPopup(popup.text, popup.style, std::move(popup.ok), std::move(popup.no));
         if (panel) panel->isNotDimClickEvent = panel->isBlockPrevBtn = popup.needsButton;
     }},

    {ports::ShowRatingNotice,
     [](bool show) { ratingNotice.reset(show ? new RatingNotice(UIMgr::GetUIStructFramePopup()) : nullptr); }},
    {ports::OpenLogo,
     [](platform::Bound<void()> finished) {
         // Opened by its class name, since the class is known to Intro.cpp alone; renaming it
         // there means changing this string too.
         UIBasePanel* logo = UIMgr::OpenRaw("UILogoPanel", typeid(std::tuple<>), nullptr, nullptr, false);
         // finished has to be called on both paths, on closing or at once when no logo opened, or
         // start-up would wait for good. The shared pointer lets the callback be copied even if
         // finished itself can only be moved.
         if (logo)
             logo->AddCloseCB(
                 [finished = std::make_shared<platform::Bound<void()>>(std::move(finished))] { (*finished)(); });
         else
             finished();
     }},

    {ports::OpenLoadingPanel, [] { UIMgr::OpenPanel<UILoadingPanel>(); }},
    {ports::CloseLoadingPanel, [] { UIMgr::Close<UILoadingPanel>(); }},
    {ports::IsLoadingPanelOpen, [] { return UIMgr::isOpenPanel<UILoadingPanel>(); }},
    {ports::LoadScene,
     [](float progress, std::string_view text) {
         if (auto* panel = LoadingPanel()) panel->LoadScene(progress, text);
     }},
    {ports::SetShuffleTimeCount,
     [](int seconds) {
         if (auto* panel = LoadingPanel()) panel->ShuffleTimeCount = seconds;
     }},
    {ports::FindStageID,
     [] {
         if (auto* panel = LoadingPanel()) panel->FindStageID();
     }},
    {ports::LoadTableLoadingInfo, UILoadingPanel::LoadTableLoadingInfo},
    {ports::PlayIntroVideo,
     [] {
         if (auto* panel = LoadingPanel()) panel->PlayIntroVideo();
     }},
    {ports::IsIntroVideoNew,
     [] {
         // A film that doesn't exist or doesn't play counts as not new.
         const VideoPanel* film = UIMgr::GetPanel<VideoPanel>();
         return film && film->IsPlaying() && !film->WasSeen();
     }},
    {ports::MinimizeButtonActive,
     [](bool show) {
         if (auto* panel = LoadingPanel()) panel->MinimizeButtonActive(show);
     }},

    {ui::TextOfKey, [](std::string_view key) { return std::string(GameCoreGroupLowData::GetLocaleByTid(key)); }},
    {ui::PlaySound, [](uint32_t sound) { SoundMgr::instance()->PlayAudio(sound); }},
};

}  // namespace
