#include "hud/menu/UIHudMenu.h"

#include <algorithm>
#include <array>
#include <utility>

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Said.h"
#include "hud/menu/HudBadges.h"
#include "hud/menu/HudPopups.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/actions/OpenContent.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Creatures.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Market.h"
#include "ui/doors/Missions.h"
#include "ui/doors/Pvp.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Ranking.h"
#include "ui/doors/Runes.h"
#include "ui/doors/Skills.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/theme/Looks.h"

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

// What a button opens.
struct Row {
    HudMenuButton Menu::*button;
    uint32_t sound;
    const char* tutorialInput;  // null: no tutorial waits for it
    const char* tag;            // by which tutorials point at it
    std::string_view panel;
    void (*open)();
    std::array<uint8_t, 9> contents{};  // that lie behind it, beside its own
    BadgeRange badges{}, more{};
    bool closesOthers = true;

    constexpr Row Behind(std::initializer_list<eContentsType> types) const {
        Row row = *this;
        std::ranges::transform(types, row.contents.begin(), [](eContentsType type) { return uint8_t(type); });
        return row;
    }
    constexpr Row Dots(eReddotContentsType first, eReddotContentsType last) const {
        Row row = *this;
        row.badges = {first, last};
        return row;
    }
    constexpr Row Dots(eReddotContentsType of) const { return Dots(of, of); }
    constexpr Row AndDots(eReddotContentsType of) const {
        Row row = *this;
        row.more = {of};
        return row;
    }
    std::vector<eReddotContentsType> AllDots() const {
        std::vector<eReddotContentsType> all = BadgesOf(badges);
        std::ranges::copy(BadgesOf(more), std::back_inserter(all));
        return all;
    }
    constexpr Row Beside() const {  // the windows that are open
        Row row = *this;
        row.closesOthers = false;
        return row;
    }
};
template <class Panel, auto... arguments>
constexpr Row To(HudMenuButton Menu::*button, const char* tutorialInput, const char* tag = nullptr,
                 uint32_t sound = ui::Sound::Press) {
    return {
        button, sound, tutorialInput, tag, detail::ClassName<Panel>(), [] { UIMgr::OpenPanel<Panel>(arguments...); }};
}

using enum eContentsType;
using Dot = eReddotContentsType;

constexpr Row kRows[] = {
    Row{&Menu::skillBtn, ui::Sound::Press, "HudPanel_Btn_Skill", "hudpanel_skill", detail::ClassName<UISkillPanel>(),
        OpenOwnSkills}
        .Behind({SkillEnchant})
        .Beside()
        .Dots(Dot::Skill),
    To<CharacteristicPanel>(&Menu::characteristicBtn, "HudPanel_Btn_Characteristic", "hudpanel_characteristic")
        .Dots(Dot::Characteristic),
    To<UIPolymorphNewPanel, CreatureContentType::Info>(&Menu::polymorphBtn, "HudPanel_Btn_Polymorph",
                                                       "hudpanel_polymorph")
        .Behind({PolymorphSoul, PolymorphEvolution, PolymorphPotential})
        .Dots(Dot::Polymorph, Dot::Polymorph_SummonBook),
    To<UIPetNewPanel, CreatureContentType::Info>(&Menu::petBtn, "HudPanel_Btn_Pet", "hudpanel_pet")
        .Behind({PetSoul, PetEvolution, PetPotential})
        .Dots(Dot::Pet, Dot::Pet_SummonBook),
    To<UIHallOfGodPanel>(&Menu::hallOfGodBtn, nullptr).Dots(Dot::HallOfGodPray, Dot::HallOfGodRelicBook),
    To<UIQuestPanel>(&Menu::questBtn, "Quest_Btn", "hudmenu_Quest_Btn").Behind({RepeatQuest}).Dots(Dot::Quest_Hud),
    To<UIMissionPanel>(&Menu::missionBtn, "HudPanel_Btn_Misson", "hudpanel_mission").Dots(Dot::Mission),
    To<EquipEnchantPanelNew, eEnchantContentsType::Single>(&Menu::equipmentEnchantBtn, "HudPanel_Btn_EquipmentEnchant",
                                                           "hudpanel_equipmentenchant", ui::Sound::EquipmentEnchant)
        .Behind({EquipMultyEnchant, EquipElementEnchant, EquipMagicEnchant})
        .Dots(Dot::EquipEnchant, Dot::EquipArteEnchant),
    To<UIRuneEnchant>(&Menu::runeEnchantBtn, "HudPanel_Btn_RuneEnchant", "hudpanel_runeenchant", ui::Sound::RuneEnchant)
        .Dots(Dot::RuneEnchant),
    To<UIAccessoryEnchantPanel, AccessoryEnchantContentType::Enchant>(
        &Menu::accessoryEnchantBtn, "HudPanel_Btn_Accessory", "hudpanel_accessory", ui::Sound::Accessory)
        .Behind({Accessory, AccessorySmelting})
        .Dots(Dot::AccessoryEnchant, Dot::AccessorySmelting),
    To<UICrestPanel, CrestContentType::Main>(&Menu::crestBtn, "HudPanel_Btn_Crest", "hudpanel_crest", ui::Sound::Crest)
        .Behind({CrestEnchant, CrestSmelting, CrestAwaken})
        .Dots(Dot::Crest, Dot::CrestAwake),
    To<UIItemCollectionPanel>(&Menu::collectionBtn, "HudPanel_Btn_ItemCollection", "hudpanel_collection")
        .Dots(Dot::ItemCollection),
    To<UIBossPanel>(&Menu::bossBtn, "HudPanel_Btn_Boss", "hudpanel_boss")
        .Behind({WorldBoss})
        .Dots(Dot::Boss, Dot::WorldBoss),
    To<UIDungeonPanel>(&Menu::dungeonBtn, "HudPanel_Btn_Dungeon", "hudpanel_dungeon")
        .Behind({InfiniteTower, TowerOfProof, AccessoryDungeon, RuneDungeon, CrestDungeon, TreasureDungeon,
                 ResourceHarvesting, AbyssExploration})
        .Dots(Dot::AccessoryDungeon, Dot::ProveTower),
    To<UIBattleFieldPanel, BattleFieldContentType::Cartel>(&Menu::competitionBtn, "HudPanel_Btn_PreCompetition",
                                                           "HudPanel_Btn_PreCompetition")
        .Behind({DuelPit, BattleArena, Arena, BattlefieldOfHonor, ClassDuelPit, BattlefieldOfHero, Scramble})
        .Dots(Dot::PvpContents1vs1AI, Dot::PvpContents5vs5),
    To<UIPVPPanel>(&Menu::PvPBtn, "HudPanel_Btn_PVP", "hudpanel_pvp").Dots(Dot::PvpHistory, Dot::PvpHistory_Rank),
    Row{&Menu::guildBtn, ui::Sound::Press, "HudPanel_Btn_Guild", "HudPanel_Btn_Guild",
        detail::ClassName<UIGuild_LobbyPanel>(),
        [] {
            if (ports::IsInGuild())
                UIMgr::OpenPanel<UIGuild_GuildPanel>();
            else
                UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        }}
        .Behind({GuildRaid})
        .Dots(Dot::Guild, Dot::GuildJoinAdmin),
    To<UIExchangePanel>(&Menu::exchangeMarketBtn, "HudPanel_Btn_Exchange", "hudpanel_exchangemarket")
        .Dots(Dot::ExchangeMarket, Dot::ExchangeMarketSellHistory),
    To<UIMakingPanel>(&Menu::makeBtn, "HudPanel_Btn_MakeItem", "hudpanel_making").Dots(Dot::ItemMake),
    To<UIRankingPanel>(&Menu::rankingBtn, "HudPanel_Btn_Ranking", "HudPanel_Btn_Ranking")
        .Dots(Dot::Ranking, Dot::RankingBenefit),
    To<UIPlaceMemoryPanel>(&Menu::MenuListMemoryBtn, nullptr).Beside().Dots(Dot::PlaceMemory, Dot::PlaceMemory_Guild),
    To<UIFriendPanel>(&Menu::friendBtn, nullptr).Beside().Dots(Dot::Friend, Dot::FriendInvited),
    To<UIMailPanel>(&Menu::mailBtn, nullptr).Dots(Dot::Mail).AndDots(Dot::Message),
    To<UISettingPanel>(&Menu::settingBtn, nullptr),
};

const ui::LayoutFile layout{"UIHudMenu", R"(
    size          372x430
    top-right     0,0     menuListBtn@42
    top-right     0,64    menuIList 372x0
)"};
const ui::LayoutFile list{
    "UIHudMenu.menuIList",
    "size 372x0 frame.window\n"
    "fill 10,10 grid 6 skillBtn~button.tile characteristicBtn~button.tile polymorphBtn~button.tile "
    "petBtn~button.tile hallOfGodBtn~button.tile questBtn~button.tile missionBtn~button.tile "
    "equipmentEnchantBtn~button.tile runeEnchantBtn~button.tile accessoryEnchantBtn~button.tile crestBtn~button.tile "
    "collectionBtn~button.tile bossBtn~button.tile dungeonBtn~button.tile competitionBtn~button.tile "
    "scrambleBtn~button.tile "
    "PvPBtn~button.tile guildBtn~button.tile exchangeMarketBtn~button.tile makeBtn~button.tile rankingBtn~button.tile "
    "MenuListMemoryBtn~button.tile friendBtn~button.tile mailBtn~button.tile settingBtn~button.tile "
    "menuListExitBtn=account-switch~button.tile menuQuitBtn=power~button.tile @66"};

void SignOutAndQuit() {
    GameCoreManager::instance()->GetGameCoreNative()->Logout();
    GameCoreManager::OutGame();
}

platform::Bind bindings[] = {
    {ports::SwitchHudMenu,
     [] {
         if (Menu* menu = FindHudPart<Menu>()) menu->OnClickBtn_MenuList();
     }},
    {ports::CloseHudMenu,
     [] {
         Menu* menu = FindHudPart<Menu>();
         if (!menu || !menu->IsOpen()) return false;
         menu->EnableMenuList(false);
         return true;
     }},
};

}  // namespace

void UIHudMenu::Wire() {
    ui::MarkForTutorial(menuListBtn, {.tag = "hudpanel_menulist"});
    menuIList.SetCatchesPointer(true);  // also between its buttons
    menuListBtn.OnClick([this] {
        ui::PlaySound(IsOpen() ? ui::Sound::MenuOpen : ui::Sound::MenuClose);
        OnClickBtn_MenuList();
    });
    std::vector<eReddotContentsType> news;
    for (const Row& row : kRows) {
        const auto open = [this, &row] {
            EnableMenuList(false);
            if (row.closesOthers) DisableHudPopup();
            if (row.tutorialInput) ports::CallTutorialInputData(ports::kTutorialButton, row.tutorialInput);
            row.open();
        };
        (this->*row.button).SetInit(row.sound, open, row.panel);
        if (row.tag) ui::MarkForTutorial(this->*row.button, {.tag = row.tag});
        UIMgr::CreateReddotObject(&(this->*row.button), row.AllDots());
        if (PanelFactoryBase::Find(row.panel)) std::ranges::copy(row.AllDots(), std::back_inserter(news));
    }
    UIMgr::CreateReddotObject(&menuListBtn, news);
    scrambleBtn.SetInit(ui::Sound::Press, [] { UIMgr::Say("CommonUI_1557"); });
    menuListExitBtn.SetInit(ui::Sound::Close,
                            [this] { AskToLeave("CommonUI_1554", [] { ports::LogOutToCharacters({}); }); });
    menuQuitBtn.SetInit(ui::Sound::Close, [this] { AskToLeave(said::QuitGame, SignOutAndQuit); });
}

void UIHudMenu::Refresh(HUDType type) {
    if (IsOpen()) EnableMenuList(false);  // else what is new there still has to shine
    menuListBtn.SetActive(type == HUDType::InField);
}

void UIHudMenu::EnableMenuList(bool on) {
    menuIList.SetActive(on);
    menuListBtn.SetSelected(on);
    if (!on) {
        needOpenFxContentsList.clear();
        for (ui::Node* effect : fxList) effect->SetActive(false);
        return;
    }
    CountAsUnfolded(menuIList, {Life(), [this] { EnableMenuList(false); }});
    for (const Row& row : kRows) (this->*row.button).CheckContentOpen();
    ShowContentsOpenFx();
}

bool UIHudMenu::LeadsTo(eContentsType type) {
    return std::ranges::any_of(kRows, [type](const Row& row) {
        return std::ranges::find(row.contents, uint8_t(type)) != row.contents.end() &&
               PanelFactoryBase::Find(row.panel);
    });
}

void UIHudMenu::AddOpenContents(eContentsType type) {
    if (std::ranges::find(needOpenFxContentsList, type) == needOpenFxContentsList.end())
        needOpenFxContentsList.push_back(type);
    if (IsOpen()) ShowContentsOpenFx();
}

// A light around each button that leads to something new, until the menu closes.
void UIHudMenu::ShowContentsOpenFx() {
    for (const eContentsType type : std::exchange(needOpenFxContentsList, {})) {
        const auto row = std::ranges::find_if(kRows, [&](const Row& each) {
            return (this->*each.button).ContentsType() == uint32_t(type) ||
                   std::ranges::find(each.contents, uint8_t(type)) != each.contents.end();
        });
        if (row == std::end(kRows)) continue;
        ui::Node* button = &(this->*row->button);
        const auto isServed = [button](const ui::Node* effect) {
            return effect->IsSwitchedOn() && effect->Parent() == button;
        };
        if (std::ranges::any_of(fxList, isServed)) continue;
        const auto idle = std::ranges::find_if(fxList, [](const ui::Node* each) { return !each->IsSwitchedOn(); });
        ui::Node* effect = idle == fxList.end() ? fxList.emplace_back(Add<ui::Effect>("openFx")) : *idle;
        effect->SetLook(ui::look::kMarked);
        effect->SetParent(button);
        effect->Fill();
        effect->SetActive(true);
        ui::PlaySound(50001);
    }
}

void UIHudMenu::OnClickBtn_MenuList() {
    CloseRightPanels();
    EnableMenuList(!IsOpen());
    if (IsOpen()) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_MenuList");
}

void UIHudMenu::AskToLeave(const char* question, void (*leave)()) {
    if (ports::GetMainPlayer().isInBattle) return UIMgr::Refuse(said::NoLeavingInBattle);
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid(question), PopUpBtnStyle::YESNO,
                      {&panel, [leave] { leave(); }});
}
