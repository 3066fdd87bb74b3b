/*
 * Closes the windows over the HUD in a right and a left group, and opens two windows that need
 * some preparation. DisableHudPopup closes both groups and the few things that belong to neither.
 * It is also bound to ports::CloseHudPopups, the way by which the HUD menu calls it.
 */
#include "ui/hud/menu/HudPopups.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "ui/framework/actions/OpenContent.h"
#include "ui/framework/actions/Refusals.h"
#include "ui/framework/doors/Skills.h"
#include "ui/framework/panel/Ports.h"
#include "ui/hud/character/UICharTendencySlot.h"
#include "ui/hud/menu/UIHudIcons.h"

class UICashShopPanel;

static void CloseAll(std::initializer_list<std::string_view> panels) {
    for (const std::string_view panel : panels) UIMgr::CloseRaw(panel, 0);
}

void CloseRightPanels() {
    CloseAll({"InventoryPanelNew", "UISkillPanel", "EquipEnchantPanelNew", "UIPlaceMemoryPanel", "UIFriendPanel",
              "UIRestorationPanel"});
}
void CloseLeftPanels() {
    CloseAll({"UICharacterInfoPanel", "UIChatPanel", "UITendencyInfoPanel", "UIBuffPanel", "HudUseNoticePanel",
              "UIPresetListPopup"});
    // A part of the HUD, not a panel, so it is hidden instead of closed; without a HUD there is
    // nothing to hide.
    if (auto* tendency = FindHudPart<UICharTendencySlot>()) tendency->SetActive(false);
}
void DisableHudPopup() {
    CloseRightPanels();
    CloseLeftPanels();
    CloseAll({"UIOwnWealth"});
    if (auto* icons = FindHudPart<UIHudIcons>()) icons->registerList.SetActive(false);
}

void OpenOwnSkills() {
    SkillView view;
    const CharacterTable* own = GameCoreGroupLowData::GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    // In a tutorial the view gets the TID of the grade 1 row in the player's class group;
    // otherwise classTid keeps its default.
    if (own && ports::IsTutorialActive())
        for (const CharacterTable* row : GameCoreGroupLowData::GetCharacterByClassGroup(own->ClassGroup))
            if (row->ClassGrade == 1) view.classTid = row->TID;
    UIMgr::OpenPanel<UISkillPanel>(view);
}
void OpenCashShop() {
    // Checked before anything closes, so a refusal leaves the menu and the popups as they are.
    if (!UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) return;
    ports::CloseHudMenu();
    DisableHudPopup();
    UIMgr::OpenPanel<UICashShopPanel>();
    ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_CashShop");
}

static platform::Bind closePopups{ports::CloseHudPopups, DisableHudPopup};
