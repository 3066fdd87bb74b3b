#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/HudMenuButton.h"

// Who the main player has selected, when that is another player, and what one can do with them.
class UISelectPlayerInfoPanel : public HudPart {
public:
    UISelectPlayerInfoPanel(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    ui::Icon guildBgImg{this, "guildBgImg"}, guildMarkImg{this, "guildMarkImg"};
    ui::Text nickNameText{this, "nickNameText"}, guildNameText{this, "guildNameText"};
    ui::Icon enemyGuildObj{this, "enemyGuildObj"}, unionGuildObj{this, "unionGuildObj"};
    HudMenuButton partyInviteBtn{this, "partyInviteBtn", eContentsType::Party};
    ui::Button friendAddBtn{this, "friendAddBtn"}, alterAddBtn{this, "alterAddBtn"}, blockAddBtn{this, "blockAddBtn"},
        whisperBtn{this, "whisperBtn"};
    ui::Button closeBtn{this, "closeBtn"};

    void Wire() override;
    void Refresh(HUDType) override { Follow(); }
    void Init(uint64_t targetSuid);
    void OnClickBtn_Close();

private:
    void Follow();                 // whoever is selected now
    std::string NickName() const;  // empty once they are gone
    uint64_t targetSuid = 0;
};
