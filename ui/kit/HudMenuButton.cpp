/*
 * Runs a menu button that follows whether its content is open to the player. CheckContentOpen()
 * works out visibility, greying and lock together; the constructor ties it to level and quest
 * events, and SetInit() and SetWanted() call it after changing what it reads. The press handler
 * relies on the isOpen that the last check left.
 */
#include "ui/kit/HudMenuButton.h"

#include "gamedata/lookups/Contents.h"
#include "rules/texts/ContentsTexts.h"
#include "ui/kit/FollowLocks.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/theme/Looks.h"

HudMenuButton::HudMenuButton(Node* parent, const char* name, gamedata::Number contentsType, const char* textKey)
    : Button(parent, name, textKey), contentsType(contentsType) {
    ui::FollowLocks(*this, [this] { CheckContentOpen(); });
    lock.SetLook(ui::look::kLockMark);
    lock.SetAnchors({1, 1});
    lock.SetPivot({1, 1});
    lock.SetSizeDelta({18, 18});
    txtOpenLv.SetLook(ui::look::kLockText);
    txtOpenLv.SetFontSize(10);
    HearLayout();
}

void HudMenuButton::SetInit(uint32_t sound, ui::Callback<void()> click, std::string_view panel) {
    // An empty panel name counts as having a window. A named panel must be found in the factory,
    // or the button stays hidden.
    hasWindow = panel.empty() || PanelFactoryBase::Find(panel);
    OnClick(sound, [this, click = std::move(click)]() mutable {
        // Read at the press and not when the handler is made, so it follows later checks. A locked
        // button is only greyed and answers with the reason.
        if (isOpen)
            click();
        else
            UIMgr::ShowToastMessage(eToastType::Type_Error,
                                    UILogic::GetContentsErrorToastLocale(eContentsType(contentsType)));
    });
    CheckContentOpen();
}

void HudMenuButton::SetWanted(bool to) {
    isWanted = to;
    CheckContentOpen();
}

void HudMenuButton::CheckContentOpen() {
    const eContentsOpenState state = GameCoreGroupLowData::GetContentsStateByContentsType(contentsType);
    SetActive(isWanted && hasWindow && state != eContentsOpenState::Hide);
    // Type 0 is never locked and skips the lookup.
    isOpen = !contentsType || GameCoreGroupLowData::GetContentsIsOpenByContentsType(contentsType);
    SetGrey(!isOpen);
    lock.SetActive(!isOpen);
    txtOpenLv.SetActive(!isOpen);
    if (!isOpen) txtOpenLv.Set(UILogic::GetContentsLimitLocale(eContentsType(contentsType)));
}

// Below the caption, unless that stands at the lower edge of a flat button: then beside the lock.
void HudMenuButton::OnLaidOut() {
    constexpr float kFlat = 60;
    const bool isFlat = LaidSize().y < kFlat;
    txtOpenLv.SetAlign(isFlat ? ui::Along::Right : ui::Along::Centre);
    txtOpenLv.SetAnchors({0, isFlat ? 1.f : 0.f}, {1, isFlat ? 1.f : 0.f});
    txtOpenLv.SetPivot({0.5f, isFlat ? 1.f : 0.f});
    // On a flat button 100 wide the text is 80 wide and moved 10 to the left, so it spans 0 to 80
    // and leaves room for the lock, which is 18 wide.
    txtOpenLv.SetPosition({isFlat ? -10.f : 0.f, isFlat ? -3.f : 0.f});
    txtOpenLv.SetSizeDelta({isFlat ? -20.f : 0.f, 14});
}
