/*
 * A view with two buttons that share one handler: either opens the text popup for the terms, and
 * nothing here signs in by itself.
 */
#pragma once
#include "gamedata/lookups/Locale.h"
#include "login/Doors.h"
#include "platform/ui/Button.h"
#include "ui/panel/UIMgr.h"

// Two ways to sign in, which both begin with the terms.
struct UILoginPopup : ui::View {
    UILoginPopup(Node* parent, const char* name) : View(parent, name) {
        for (ui::Button* button : {&googleBtn, &guestBtn})
            button->OnClick(ui::Sound::Press, [] {
                // The flag picks the terms title in UITermsservicePopUp::LateInit; the text is
                // localised here because the popup shows it as it comes.
                UIMgr::OpenPanel<UITermsservicePopUp>(
                    true, std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1891")));
            });
    }

    ui::Text titleText{this, "titleText"};
    ui::Button googleBtn{this, "googleBtn"}, guestBtn{this, "guestBtn"};
};
