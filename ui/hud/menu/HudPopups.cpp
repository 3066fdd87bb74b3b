#include "ui/hud/menu/HudPopups.h"

#include "ui/framework/actions/OpenContent.h"
#include "ui/hud/character/UICharTendencySlot.h"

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
    if (auto* tendency = FindHudPart<UICharTendencySlot>()) tendency->SetActive(false);
}
void DisableHudPopup() {
    CloseRightPanels();
    CloseLeftPanels();
    CloseAll({"UIOwnWealth"});
}

static platform::Bind closePopups{ports::CloseHudPopups, DisableHudPopup};
