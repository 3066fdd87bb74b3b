/*
 * Ties parts to their HUD panel. Each constructor enters the part in the panel's list, a member
 * part after its group, and the panel passes wiring, refreshes, stops and late redraws on in that
 * order.
 */
#include "hud/panel/HudPart.h"

#include <utility>

#include "client/model/contents/ContentsMode.h"
#include "ui/panel/UIMgr.h"

HudPart::HudPart(HudPanel* panel, const char* name) : View(panel, name), panel(*panel) { panel->parts.push_back(this); }
HudPart::HudPart(HudPart* group, const char* name) : View(group, name), panel(group->panel) {
    panel.parts.push_back(this);
}

// Not the base's: a tutorial doesn't wait for the HUD.
void HudPanel::AwakeInit() {
    isDefaultOpenPanel = isMutePrevButton = true;
    for (HudPart* part : parts) part->Wire();
}

void HudPanel::Refresh() {
    for (HudPart* part : parts) part->Refresh(currentHudType);
}

void HudPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    for (HudPart* part : parts) part->Stop();
}

void HudPanel::OnLate() {
    // The mark is cleared before the drawing, so a part that asks again while it draws is drawn
    // again in the next pass.
    for (HudPart* part : parts)
        if (std::exchange(part->redrawDue, false)) part->Redraw();
    UIBasePanel::OnLate();
}

HudPanel* CurrentHud() {
    return dynamic_cast<HudPanel*>(UIMgr::GetRaw(NetData::isPVPMode() ? "UIBattleInGameHudPanel" : "UIHUDPanel"));
}
