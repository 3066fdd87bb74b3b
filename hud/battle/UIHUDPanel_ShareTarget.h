#pragma once
#include <functional>

#include "hud/panel/HudPart.h"
#include "protocol/enum.h"
#include "ui/kit/ControlKeySet.h"

// A button that names the target of a group. Its leader shares one by it, the others go for it.
struct ShareTargetButton : ui::View {
    ShareTargetButton(Node* parent, const char* name) : View(parent, name) { nameText.SetAlign(ui::Along::Right); }
    ui::Button button{this, "button"};
    ui::Text nameText{this, "nameText"};
    void Show(const std::string& target, bool isShared);
};

// The targets that leaders share with their party, raid or team.
class UIHUDPanel_ShareTarget : public HudPart {
public:
    UIHUDPanel_ShareTarget(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    ShareTargetButton partyGroup{this, "partyGroup"}, guildAttackGroup{this, "guildAttackGroup"};

    ControlKeySet partyKey{partyGroup.button, eControlKeySet::panel_PartyTarget},
        raidKey{guildAttackGroup.button, eControlKeySet::panel_GuildAttackTarget};

    void Wire() override;
    void Refresh(HUDType type) override;
    void OnClickBtn_PartyTarget();
    void OnClickBtn_GuildTarget();

private:
    void ServerTargetShare(projectvosk_enum::eTargetShareType type, double& lastShare, const char* group);
    void Attack(uint64_t target, bool saysWhenGone);
    static void ShowHint();

    double partyShare = -1, raidShare = -1, teamShare = -1;  // when the player last shared one, in game time
};
