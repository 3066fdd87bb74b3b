/*
 * Passes a yes or no to the callback given through SetCB, closing itself first. A yes within five
 * seconds of SetCB gets a toast instead, and the popup stays open.
 */
#include "login/certify/NaverConfirmPopup.h"

#include "gamedata/lookups/Locale.h"
#include "platform/time/Clock.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<NaverConfirmPopup> factory;

NaverConfirmPopup::NaverConfirmPopup() : UIBasePanel({.form = Form::Message, .width = 460}) {
    Btn_Gray.SetRole(Role::Secondary);
    Btn_Gold.SetRole(Role::Primary);
}

void NaverConfirmPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    const auto answer = [this](bool isConfirmed) {
        // Moved into a local, so that nothing of the popup is needed after Close.
        const auto told = std::move(ResultCB);
        Close();
        told(isConfirmed);
    };
    Btn_Gray.OnClick(ui::Sound::Close, [answer] { answer(false); });
    Btn_Gold.OnClick(ui::Sound::Press, [this, answer] {
        constexpr double kAtLeast = 5;  // nobody is faster
        // With SetCB at 100, a press at 104 is refused and one at 105 counts.
        if (platform::Clock::Time() - StartTime >= kAtLeast) return answer(true);
        UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1025"), eMsgPriority::LastIndex, 2);
    });
}

void NaverConfirmPopup::SetCB(platform::Bound<void(bool)> callback) {
    ResultCB = std::move(callback);
    StartTime = platform::Clock::Time();
}
