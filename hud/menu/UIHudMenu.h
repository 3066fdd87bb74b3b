#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/ControlKeySet.h"
#include "ui/kit/HudMenuButton.h"

// The way to nearly every feature: a list of buttons that folds out. UIHudMenu.cpp has a row for each.
class UIHudMenu : public HudPart {
public:
    UIHudMenu(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    ui::Button menuListBtn{this, "menuListBtn"};
    ControlKeySet menuKey{menuListBtn, eControlKeySet::panel_menu};
    ui::Group menuIList{this, "menuIList"};
    HudMenuButton skillBtn{menuIList, "skillBtn", eContentsType::Skill, "CommonUI_0050"};
    HudMenuButton characteristicBtn{menuIList, "characteristicBtn", eContentsType::Characteristic, "ContentsMenu_147"};
    HudMenuButton polymorphBtn{menuIList, "polymorphBtn", eContentsType::Polymorph, "CommonUI_0226"};
    HudMenuButton petBtn{menuIList, "petBtn", eContentsType::Pet, "CommonUI_0227"};
    HudMenuButton hallOfGodBtn{menuIList, "hallOfGodBtn", eContentsType::HallOfGod, "ContentsMenu_146"};
    HudMenuButton questBtn{menuIList, "questBtn", eContentsType::None, "CommonUI_0192"};
    HudMenuButton missionBtn{menuIList, "missionBtn", eContentsType::Mission, "ContentsMenu_119"};
    HudMenuButton equipmentEnchantBtn{menuIList, "equipmentEnchantBtn", eContentsType::EquipEnchant,
                                      "ContentsMenu_120"};
    HudMenuButton runeEnchantBtn{menuIList, "runeEnchantBtn", eContentsType::RuneEnchant, "CommonUI_0231"};
    HudMenuButton accessoryEnchantBtn{menuIList, "accessoryEnchantBtn", eContentsType::AccessoryEnchant,
                                      "MakeItemMainCategory_300"};
    HudMenuButton crestBtn{menuIList, "crestBtn", eContentsType::Crest, "ContentsMenu_128"};
    HudMenuButton collectionBtn{menuIList, "collectionBtn", eContentsType::ItemCollection, "ContentsMenu_132"};
    HudMenuButton bossBtn{menuIList, "bossBtn", eContentsType::Boss, "ContentsMenu_133"};
    HudMenuButton dungeonBtn{menuIList, "dungeonBtn", eContentsType::Dungeon, "ContentsMenu_137"};
    HudMenuButton competitionBtn{menuIList, "competitionBtn", eContentsType::None, "CommonUI_0235"};
    HudMenuButton scrambleBtn{menuIList, "scrambleBtn", eContentsType::Scramble, "ContentsMenu_138"};
    HudMenuButton PvPBtn{menuIList, "PvPBtn", eContentsType::PvPRecord, "ContentsMenu_139"};
    HudMenuButton guildBtn{menuIList, "guildBtn", eContentsType::Guild, "ContentsMenu_140"};
    HudMenuButton exchangeMarketBtn{menuIList, "exchangeMarketBtn", eContentsType::ExchangeMarket, "ContentsMenu_141"};
    HudMenuButton makeBtn{menuIList, "makeBtn", eContentsType::Making, "ContentsMenu_142"};
    HudMenuButton rankingBtn{menuIList, "rankingBtn", eContentsType::Ranking, "CommonUI_0002"};
    HudMenuButton MenuListMemoryBtn{menuIList, "MenuListMemoryBtn", eContentsType::Memory, "MemoryUI_0001"};
    HudMenuButton friendBtn{menuIList, "friendBtn", eContentsType::None, "CommonUI_0164"};
    HudMenuButton mailBtn{menuIList, "mailBtn", eContentsType::None, "CommonUI_0160"};
    HudMenuButton settingBtn{menuIList, "settingBtn", eContentsType::None, "Option_0113"};
    HudMenuButton menuListExitBtn{menuIList, "menuListExitBtn", eContentsType::None, "PCCreationUI_0015"};
    HudMenuButton menuQuitBtn{menuIList, "menuQuitBtn", eContentsType::None, "Option_0616"};

    void Wire() override;
    void Refresh(HUDType type) override;

    bool IsOpen() const { return menuIList.IsSwitchedOn(); }
    void EnableMenuList(bool on);
    void OnClickBtn_MenuList();
    static bool LeadsTo(eContentsType type);   // as one of several behind a button whose window exists
    void AddOpenContents(eContentsType type);  // its button shines when the menu next shows

private:
    void ShowContentsOpenFx();
    // Back to the characters, or out of the game; not in the middle of a fight.
    void AskToLeave(const char* question, void (*leave)());

    std::vector<eContentsType> needOpenFxContentsList;
    std::vector<ui::Node*> fxList;
};
