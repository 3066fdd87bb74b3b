/*
 * Binds the ports for panel keys to UIMgr. PanelOf turns an action into the name of a panel class,
 * and the ports look up, open or close the panel by that name, so no panel's header is needed
 * here.
 */
#include <algorithm>

#include "client/settings/KeyPorts.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

// The panels that keys open and close.
namespace {

using enum eControlKeySet;

std::string_view PanelOf(eControlKeySet action) {
    static constexpr std::pair<eControlKeySet, std::string_view> kPanels[] = {
        {panel_character, "UICharacterInfoPanel"}, {panel_buff, "UIBuffPanel"},     {panel_chatting, "UIChatPanel"},
        {panel_sleep, "UISettingQuickModePanel"},  {panel_shop, "UICashShopPanel"}, {panel_inven, "InventoryPanelNew"},
        {panel_worldmap, "UIWorldMapPanel"},
    };
    auto found = std::ranges::find(kPanels, action, &std::pair<eControlKeySet, std::string_view>::first);
    // An action without a panel gives an empty name, which the callers pass on to UIMgr as it is.
    return found == std::end(kPanels) ? std::string_view() : found->second;
}

platform::Bind bindings[] = {
    {ports::HasFieldHud, [] { return UIMgr::GetRaw("UIHUDPanel") != nullptr; }},
    {ports::IsKeyPanelOpen, [](eControlKeySet action) { return UIMgr::IsEnablePanel(UIMgr::GetRaw(PanelOf(action))); }},
    {ports::ShowKeyPanel,
     [](eControlKeySet action, bool open) {
         // The menu has no entry in kPanels, so it is handled before any name is looked up, and
         // `open` makes no difference to it.
         if (action == panel_menu)
             ports::SwitchHudMenu();
         else if (open)
             UIMgr::OpenRaw(PanelOf(action), typeid(std::tuple<>), nullptr, nullptr, false);
         else if (!ports::IsTutorialActive())  // which points at something in it
             UIMgr::CloseRaw(PanelOf(action), 0);
     }},
};

}  // namespace
