#pragma once
#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"
#include "platform/ui/Button.h"
#include "ui/kit/Icon.h"

// A button that knows which content it opens. While that is closed to the player it shows a lock and what opens it,
// and a press says so; contents that players don't know of yet have no button.
//
//     HudMenuButton guildBtn{this, "guildBtn", eContentsType::Guild};
//     guildBtn.SetInit(ui::Sound::Press, [] { UIMgr::OpenPanel<UIGuildPanel>(); });
class HudMenuButton : public ui::Button {
public:
    HudMenuButton(Node* parent, const char* name, gamedata::Number contentsType, const char* textKey = nullptr);
    HudMenuButton(Node& parent, const char* name, gamedata::Number contentsType, const char* textKey = nullptr)
        : HudMenuButton(&parent, name, contentsType, textKey) {}

    // Without the panel that it names it stays hidden.
    void SetInit(uint32_t sound, ui::Callback<void()> click, std::string_view panel = {});
    void SetWanted(bool to);  // hidden where its view has no use for it, whatever opens
    uint32_t ContentsType() const { return contentsType; }
    void CheckContentOpen();
    bool IsOpen() const { return isOpen; }

protected:
    void OnLaidOut() override;

private:
    ui::Icon lock{this, "lock"};
    ui::Text txtOpenLv{this, "txtOpenLv"};
    uint32_t contentsType;
    bool isOpen = true, hasWindow = true, isWanted = true;
};
