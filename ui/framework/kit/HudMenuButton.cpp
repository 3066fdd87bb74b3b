/*
 * Keeps a menu button in step with the content it leads to. SetInit, SetContents and the callback
 * handed to FollowLocks all end in CheckContentOpen, which sets visibility, greying, lock and
 * limit text together and leaves its answer in isOpen. A click reads only that stored isOpen, so a
 * change of content has to pass through CheckContentOpen to reach it.
 */
#include "ui/framework/kit/HudMenuButton.h"

#include "gamedata/lookups/Contents.h"
#include "rules/texts/ContentsTexts.h"
#include "ui/framework/kit/FollowLocks.h"
#include "ui/framework/message/Messages.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/theme/Looks.h"

HudMenuButton::HudMenuButton(Node* parent, const char* name, gamedata::Number contentsType, const char* textKey)
    : Button(parent, name, textKey), contentsType(contentsType) {
    ui::FollowLocks(*this, [this] { CheckContentOpen(); });
    lock.SetLook(ui::look::kLockMark);
    lock.SetAnchors({1, 1});
    lock.SetPivot({1, 1});
    lock.SetSizeDelta({18, 18});
    txtOpenLv.SetLook(ui::look::kLockText);
    txtOpenLv.SetFontSize(10);
    txtOpenLv.SetAlign(ui::Along::Centre);
    txtOpenLv.SetAnchors({0, 0}, {1, 0});
    txtOpenLv.SetPivot({0.5f, 0});
    txtOpenLv.SetSizeDelta({0, 14});
}

void HudMenuButton::SetInit(uint32_t sound, ui::Callback<void()> click, std::string_view panel) {
    // An empty name asks for no panel; a name the factory doesn't find keeps the button hidden.
    hasWindow = panel.empty() || PanelFactoryBase::Find(panel);
    OnClick(sound, [this, click = std::move(click)]() mutable {
        if (isOpen)
            click();
        else
            UIMgr::ShowToastMessage(eToastType::Type_Error,
                                    UILogic::GetContentsErrorToastLocale(eContentsType(contentsType)));
    });
    CheckContentOpen();
}

void HudMenuButton::SetContents(gamedata::Number to) {
    contentsType = to;
    CheckContentOpen();
}

void HudMenuButton::CheckContentOpen() {
    const eContentsOpenState state = GameCoreGroupLowData::GetContentsStateByContentsType(contentsType);
    SetActive(hasWindow && state != eContentsOpenState::Hide);
    // Type 0 counts as open without a lookup, so a button without content is never locked.
    isOpen = !contentsType || GameCoreGroupLowData::GetContentsIsOpenByContentsType(contentsType);
    SetGrey(!isOpen);
    lock.SetActive(!isOpen);
    txtOpenLv.SetActive(!isOpen);
    if (!isOpen) txtOpenLv.Set(UILogic::GetContentsLimitLocale(eContentsType(contentsType)));
}
