/*
 * Runs the HUD's menu from a table in which a row gives a button its sound, tutorial input, panel
 * name and opening function. Wire connects the buttons once; pressing one from the table folds the
 * menu, closes the popups, informs the tutorial if it has an input for it, and opens the window.
 * Showing and hiding the list goes through EnableMenuList, which also lets the buttons check their
 * content again at each unfolding. Code elsewhere can toggle or close the menu through the two
 * ports bound here.
 */
#include "ui/hud/menu/UIHudMenu.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "startup/core/GameCoreManager.h"
#include "ui/framework/actions/OpenContent.h"
#include "ui/framework/doors/Contests.h"
#include "ui/framework/doors/Creatures.h"
#include "ui/framework/doors/Enchant.h"
#include "ui/framework/doors/Skills.h"
#include "ui/framework/layout/LayoutFile.h"
#include "ui/framework/message/Messages.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/Ports.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/popup/UIPopUp.h"
#include "ui/hud/menu/HudPopups.h"

// Declarations are enough here: the table uses these classes as template arguments and for their
// names, not for their members.
class CharacteristicPanel;
class UIExchangePanel;
class UIFriendPanel;
class UIGuild_GuildPanel;
class UIGuild_LobbyPanel;
class UIHallOfGodPanel;
class UIItemCollectionPanel;
class UIMailPanel;
class UIMakingPanel;
class UIMissionPanel;
class UIPVPPanel;
class UIPlaceMemoryPanel;
class UIQuestPanel;
class UIRankingPanel;
class UIRuneEnchant;
class UISettingPanel;
class UIDungeonPanel;

namespace {

using Menu = UIHudMenu;

// What a button opens. One whose window doesn't exist yet has no place in the menu.
struct Row {
    // A pointer to member, so the table can be constant and Wire can apply it to its own menu.
    HudMenuButton Menu::*button;
    uint32_t sound;
    const char* tutorialInput;  // null: no tutorial waits for it
    std::string_view panel;
    void (*open)();
};
// Makes the row of a button that opens one fixed panel. The arguments are template parameters, so
// the lambda captures nothing and converts to the plain function pointer in Row. A button that
// must choose at the press, like the guild's, has its row written out.
template <class Panel, auto... arguments>
constexpr Row To(HudMenuButton Menu::*button, const char* tutorialInput, uint32_t sound = 40003) {
    return {button, sound, tutorialInput, detail::ClassName<Panel>(), [] { UIMgr::OpenPanel<Panel>(arguments...); }};
}

// Wire and EnableMenuList both walk this table, so a new row gets its press and its content check
// without more code, but its button also needs a place in the layout below.
constexpr Row kRows[] = {
    To<UISkillPanel>(&Menu::skillBtn, "HudPanel_Btn_Skill"),
    To<CharacteristicPanel>(&Menu::characteristicBtn, "HudPanel_Btn_Characteristic"),
    To<UIPolymorphNewPanel, CreatureContentType::Info>(&Menu::polymorphBtn, "HudPanel_Btn_Polymorph"),
    To<UIPetNewPanel, CreatureContentType::Info>(&Menu::petBtn, "HudPanel_Btn_Pet"),
    To<UIHallOfGodPanel>(&Menu::hallOfGodBtn, nullptr),
    To<UIQuestPanel>(&Menu::questBtn, "Quest_Btn"),
    To<UIMissionPanel>(&Menu::missionBtn, "HudPanel_Btn_Misson"),
    To<EquipEnchantPanelNew, eEnchantContentsType::Single>(&Menu::equipmentEnchantBtn, "HudPanel_Btn_EquipmentEnchant",
                                                           40025),
    To<UIRuneEnchant>(&Menu::runeEnchantBtn, "HudPanel_Btn_RuneEnchant", 40026),
    To<UIAccessoryEnchantPanel, AccessoryEnchantContentType::Enchant>(&Menu::accessoryEnchantBtn,
                                                                      "HudPanel_Btn_Accessory", 40031),
    To<UICrestPanel, CrestContentType::Main>(&Menu::crestBtn, "HudPanel_Btn_Crest", 40032),
    To<UIItemCollectionPanel>(&Menu::collectionBtn, "HudPanel_Btn_ItemCollection"),
    To<UIBossPanel>(&Menu::bossBtn, "HudPanel_Btn_Boss"),
    To<UIDungeonPanel>(&Menu::dungeonBtn, "HudPanel_Btn_Dungeon"),
    To<UIBattleFieldPanel, BattleFieldContentType::Cartel>(&Menu::competitionBtn, "HudPanel_Btn_PreCompetition"),
    To<UIPVPPanel>(&Menu::PvPBtn, "HudPanel_Btn_PVP"),
    {&Menu::guildBtn, 40003, "HudPanel_Btn_Guild", detail::ClassName<UIGuild_LobbyPanel>(),
     [] {
         // Asked at each press, since the player can join or leave a guild after Wire has run. The
         // row's panel name stays that of the lobby in both cases.
         if (ports::IsInGuild())
             UIMgr::OpenPanel<UIGuild_GuildPanel>();
         else
             UIMgr::OpenPanel<UIGuild_LobbyPanel>();
     }},
    To<UIExchangePanel>(&Menu::exchangeMarketBtn, "HudPanel_Btn_Exchange"),
    To<UIMakingPanel>(&Menu::makeBtn, "HudPanel_Btn_MakeItem"),
    To<UIRankingPanel>(&Menu::rankingBtn, "HudPanel_Btn_Ranking"),
    To<UIPlaceMemoryPanel>(&Menu::MenuListMemoryBtn, nullptr),
    To<UIFriendPanel>(&Menu::friendBtn, nullptr),
    To<UIMailPanel>(&Menu::mailBtn, nullptr),
    To<UISettingPanel>(&Menu::settingBtn, nullptr),
};

const ui::LayoutFile layout{"UIHudMenu", R"(
    size          372x430
    top-right     0,0     menuListBtn@42
    top-right     0,54    menuIList 372x0
)"};
// Holds the buttons of kRows and, as the last two, those for leaving, which Wire sets up by hand
// because they ask a question instead of opening a panel.
const ui::LayoutFile list{
    "UIHudMenu.menuIList",
    "size 372x0\n"
    "top-left 6,6 grid 6 skillBtn~button.tile characteristicBtn~button.tile polymorphBtn~button.tile "
    "petBtn~button.tile hallOfGodBtn~button.tile questBtn~button.tile missionBtn~button.tile "
    "equipmentEnchantBtn~button.tile runeEnchantBtn~button.tile accessoryEnchantBtn~button.tile crestBtn~button.tile "
    "collectionBtn~button.tile bossBtn~button.tile dungeonBtn~button.tile competitionBtn~button.tile "
    "PvPBtn~button.tile guildBtn~button.tile exchangeMarketBtn~button.tile makeBtn~button.tile rankingBtn~button.tile "
    "MenuListMemoryBtn~button.tile friendBtn~button.tile mailBtn~button.tile settingBtn~button.tile "
    "menuListExitBtn~button.tile menuQuitBtn~button.tile @66"};

platform::Bind bindings[] = {
    {ports::SwitchHudMenu,
     [] {
         if (Menu* menu = FindHudPart<Menu>()) menu->OnClickBtn_MenuList();
     }},
    {ports::CloseHudMenu,
     [] {
         Menu* menu = FindHudPart<Menu>();
         // The answer tells the caller whether an open menu was closed; a missing HUD counts as
         // nothing closed.
         if (!menu || !menu->IsOpen()) return false;
         menu->EnableMenuList(false);
         return true;
     }},
};

}  // namespace

void UIHudMenu::Wire() {
    menuListBtn.OnClick([this] {
        // Chosen before the toggle, while IsOpen still tells the old state: 40007 when folding,
        // 40008 when unfolding.
        ui::PlaySound(IsOpen() ? 40007 : 40008);
        OnClickBtn_MenuList();
    });
    for (const Row& row : kRows) {
        // The row is held by reference, which works because kRows lives as long as the program.
        const auto open = [this, &row] {
            EnableMenuList(false);
            // Must come before row.open: the popups are closed by name, UISkillPanel among them,
            // so the other order would shut a window just opened.
            ports::CloseHudPopups();
            if (row.tutorialInput) ports::CallTutorialInputData(ports::kTutorialButton, row.tutorialInput);
            row.open();
        };
        (this->*row.button).SetInit(row.sound, open, row.panel);
    }
    menuListExitBtn.SetInit(40002, [this] { AskToLeave("CommonUI_1554", [] { ports::LogOutToCharacters({}); }); });
    menuQuitBtn.SetInit(40002, [this] { AskToLeave("CommonUI_1037", GameCoreManager::OutGame); });
}

// The menu starts folded after each refresh, and its button shows in the field but not in
// dungeons.
void UIHudMenu::Refresh(HUDType type) {
    EnableMenuList(false);
    menuListBtn.SetActive(type == HUDType::InField);
}

void UIHudMenu::EnableMenuList(bool on) {
    menuIList.SetActive(on);
    menuListBtn.SetSelected(on);
    if (!on) return;
    // Content may have opened or closed while the menu was folded, so the buttons check at each
    // unfolding; folding returns before this.
    for (const Row& row : kRows) (this->*row.button).CheckContentOpen();
}

// Shared by the button and the SwitchHudMenu port; the sound belongs to the button alone. The
// right panels close whether the menu folds or unfolds, while the tutorial hears only of
// unfolding, which is why IsOpen is asked again after the toggle.
void UIHudMenu::OnClickBtn_MenuList() {
    CloseRightPanels();
    EnableMenuList(!IsOpen());
    if (IsOpen()) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_MenuList");
}

// In battle the player gets a toast and no question. Otherwise leave is handed on inside the
// popup's callback and isn't run here.
void UIHudMenu::AskToLeave(const char* question, void (*leave)()) {
    if (ports::GetMainPlayer().isInBattle)
        return UIMgr::ShowToastMessage(eToastType::Type_Error, GameCoreGroupLowData::GetLocaleByTid("CommonSMG_0074"));
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid(question), PopUpBtnStyle::YESNO,
                      {&panel, [leave] { leave(); }});
}
