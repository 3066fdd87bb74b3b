/*
 * Runs the HUD's menu, a grid of tiles that lead to the game's windows. The table kRows feeds the
 * layout text, the buttons made in the constructor, their handlers and dots in Wire, and the
 * search for the button some content lies behind. EnableMenuList folds and unfolds the grid,
 * whether the menu button, a tile, a redraw, Escape or a port asks for it. Newly opened contents
 * wait in needOpenFxContentsList until the grid is open and then become lights around buttons;
 * folding clears the waiting ones and the lights.
 */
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
#include "platform/scene/Quitting.h"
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
#include "ui/message/LastWord.h"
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

// A button, and what it opens.
struct Row {
    // Also the key by which Button finds it and the name used in the layout, so it must be unique
    // in the table.
    const char* button;
    eContentsType content;  // shut until that opens
    const char* caption;
    std::string_view panel;  // empty: it opens no window, and the menu stays
    // A plain function pointer, which keeps the row constexpr; what it needs has to be fixed at
    // compile time.
    void (*open)();
    uint32_t sound = ui::Sound::Press;
    const char* tutorialInput = nullptr;  // null: no tutorial waits for it
    const char* tag = nullptr;            // by which tutorials point at it
    const char* sign = "";                // else its name says it
    // Room for nine, one byte each. Longer lists don't compile in the constexpr table, and a type
    // above 255 would lose its upper bits.
    std::array<uint8_t, 9> contents{};    // that lie behind it, beside its own
    // Two ranges, for dots whose numbers don't lie side by side.
    BadgeRange badges{}, more{};
    bool closesOthers = true;

    // Like the methods below it returns a changed copy, so a row can be written as a chain of
    // calls. It fills from the first slot, so a second Behind would overwrite the first.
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
    // Fills the second range. The mail button uses it to show messages as well as mail.
    constexpr Row AndDots(eReddotContentsType of) const {
        Row row = *this;
        row.more = {of};
        return row;
    }
    // Joins both ranges into one list, for the button's own dot and for the one on the menu
    // button.
    std::vector<eReddotContentsType> AllDots() const {
        std::vector<eReddotContentsType> all = BadgesOf(badges);
        std::ranges::copy(BadgesOf(more), std::back_inserter(all));
        return all;
    }
    // For windows that may stand next to others: the press then skips DisableHudPopup.
    constexpr Row Beside() const {  // the windows that are open
        Row row = *this;
        row.closesOthers = false;
        return row;
    }
    // The first name is reported when the tile is pressed, the second marks the button for
    // tutorials to find.
    constexpr Row ForTutorials(const char* input, const char* by) const {
        Row row = *this;
        row.tutorialInput = input;
        row.tag = by;
        return row;
    }
    constexpr Row Sounds(uint32_t as) const {
        Row row = *this;
        row.sound = as;
        return row;
    }
    constexpr Row Sign(const char* name) const {
        Row row = *this;
        row.sign = name;
        return row;
    }
};
// The lambda captures nothing, as panel and arguments are template parameters, and so turns into
// the function pointer that open wants.
template <class Panel, auto... arguments>
constexpr Row To(const char* button, eContentsType content, const char* caption) {
    return {button, content, caption, detail::ClassName<Panel>(), [] { UIMgr::OpenPanel<Panel>(arguments...); }};
}

// Back to the characters, or out of the game; not in the middle of a fight.
void AskToLeave(const char* question, void (*leave)()) {
    // Asked before the question is put, so in battle no popup appears. A fight that begins while
    // the popup is open isn't noticed here.
    if (ports::GetMainPlayer().isInBattle) return UIMgr::Refuse(said::NoLeavingInBattle);
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid(question), PopUpBtnStyle::YESNO,
                      {CurrentHud(), [leave] { leave(); }});
}
void SignOutAndQuit() {
    AskBeforeTheEnd([] {
        // Before QuitAtOnce, because afterwards nothing would be left to sign out.
        GameCoreManager::instance()->GetGameCoreNative()->Logout();
        platform::QuitAtOnce();
    });
}

using enum eContentsType;
using Dot = eReddotContentsType;

// The order here is the order of the tiles in the grid and of the buttons vector. Handlers keep
// references to the rows, which therefore have to last as long as the program.
constexpr Row kRows[] = {
    Row{"skillBtn", Skill, "CommonUI_0050", detail::ClassName<UISkillPanel>(), OpenOwnSkills}
        .ForTutorials("HudPanel_Btn_Skill", "hudpanel_skill")
        .Behind({SkillEnchant})
        .Beside()
        .Dots(Dot::Skill),
    To<CharacteristicPanel>("characteristicBtn", Characteristic, "ContentsMenu_147")
        .ForTutorials("HudPanel_Btn_Characteristic", "hudpanel_characteristic")
        .Dots(Dot::Characteristic),
    To<UIPolymorphNewPanel, CreatureContentType::Info>("polymorphBtn", Polymorph, "CommonUI_0226")
        .ForTutorials("HudPanel_Btn_Polymorph", "hudpanel_polymorph")
        .Behind({PolymorphSoul, PolymorphEvolution, PolymorphPotential})
        .Dots(Dot::Polymorph, Dot::Polymorph_SummonBook),
    To<UIPetNewPanel, CreatureContentType::Info>("petBtn", Pet, "CommonUI_0227")
        .ForTutorials("HudPanel_Btn_Pet", "hudpanel_pet")
        .Behind({PetSoul, PetEvolution, PetPotential})
        .Dots(Dot::Pet, Dot::Pet_SummonBook),
    To<UIHallOfGodPanel>("hallOfGodBtn", HallOfGod, "ContentsMenu_146")
        .Dots(Dot::HallOfGodPray, Dot::HallOfGodRelicBook),
    To<UIQuestPanel>("questBtn", None, "CommonUI_0192")
        .ForTutorials("Quest_Btn", "hudmenu_Quest_Btn")
        .Behind({RepeatQuest})
        .Dots(Dot::Quest_Hud),
    To<UIMissionPanel>("missionBtn", Mission, "ContentsMenu_119")
        .ForTutorials("HudPanel_Btn_Misson", "hudpanel_mission")
        .Dots(Dot::Mission),
    To<EquipEnchantPanelNew, eEnchantContentsType::Single>("equipmentEnchantBtn", EquipEnchant, "ContentsMenu_120")
        .ForTutorials("HudPanel_Btn_EquipmentEnchant", "hudpanel_equipmentenchant")
        .Sounds(ui::Sound::EquipmentEnchant)
        .Behind({EquipMultyEnchant, EquipElementEnchant, EquipMagicEnchant})
        .Dots(Dot::EquipEnchant, Dot::EquipArteEnchant),
    To<UIRuneEnchant>("runeEnchantBtn", RuneEnchant, "CommonUI_0231")
        .ForTutorials("HudPanel_Btn_RuneEnchant", "hudpanel_runeenchant")
        .Sounds(ui::Sound::RuneEnchant)
        .Dots(Dot::RuneEnchant),
    To<UIAccessoryEnchantPanel, AccessoryEnchantContentType::Enchant>("accessoryEnchantBtn", AccessoryEnchant,
                                                                      "MakeItemMainCategory_300")
        .ForTutorials("HudPanel_Btn_Accessory", "hudpanel_accessory")
        .Sounds(ui::Sound::Accessory)
        .Behind({Accessory, AccessorySmelting})
        .Dots(Dot::AccessoryEnchant, Dot::AccessorySmelting),
    To<UICrestPanel, CrestContentType::Main>("crestBtn", Crest, "ContentsMenu_128")
        .ForTutorials("HudPanel_Btn_Crest", "hudpanel_crest")
        .Sounds(ui::Sound::Crest)
        .Behind({CrestEnchant, CrestSmelting, CrestAwaken})
        .Dots(Dot::Crest, Dot::CrestAwake),
    To<UIItemCollectionPanel>("collectionBtn", ItemCollection, "ContentsMenu_132")
        .ForTutorials("HudPanel_Btn_ItemCollection", "hudpanel_collection")
        .Dots(Dot::ItemCollection),
    To<UIBossPanel>("bossBtn", Boss, "ContentsMenu_133")
        .ForTutorials("HudPanel_Btn_Boss", "hudpanel_boss")
        .Behind({WorldBoss})
        .Dots(Dot::Boss, Dot::WorldBoss),
    To<UIDungeonPanel>("dungeonBtn", Dungeon, "ContentsMenu_137")
        .ForTutorials("HudPanel_Btn_Dungeon", "hudpanel_dungeon")
        .Behind({InfiniteTower, TowerOfProof, AccessoryDungeon, RuneDungeon, CrestDungeon, TreasureDungeon,
                 ResourceHarvesting, AbyssExploration})
        .Dots(Dot::AccessoryDungeon, Dot::ProveTower),
    To<UIBattleFieldPanel, BattleFieldContentType::Cartel>("competitionBtn", None, "CommonUI_0235")
        .ForTutorials("HudPanel_Btn_PreCompetition", "HudPanel_Btn_PreCompetition")
        .Behind({DuelPit, BattleArena, Arena, BattlefieldOfHonor, ClassDuelPit, BattlefieldOfHero, Scramble})
        .Dots(Dot::PvpContents1vs1AI, Dot::PvpContents5vs5),
    Row{"scrambleBtn", Scramble, "ContentsMenu_138", {}, [] { UIMgr::Say("CommonUI_1557"); }},
    To<UIPVPPanel>("PvPBtn", PvPRecord, "ContentsMenu_139")
        .ForTutorials("HudPanel_Btn_PVP", "hudpanel_pvp")
        .Dots(Dot::PvpHistory, Dot::PvpHistory_Rank),
    Row{"guildBtn", Guild, "ContentsMenu_140", detail::ClassName<UIGuild_LobbyPanel>(),
        [] {
            // Decided at the press, since the player may join or leave a guild meanwhile. The
            // row's panel names the lobby in either case.
            if (ports::IsInGuild())
                UIMgr::OpenPanel<UIGuild_GuildPanel>();
            else
                UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        }}
        .ForTutorials("HudPanel_Btn_Guild", "HudPanel_Btn_Guild")
        .Behind({GuildRaid})
        .Dots(Dot::Guild, Dot::GuildJoinAdmin),
    To<UIExchangePanel>("exchangeMarketBtn", ExchangeMarket, "ContentsMenu_141")
        .ForTutorials("HudPanel_Btn_Exchange", "hudpanel_exchangemarket")
        .Dots(Dot::ExchangeMarket, Dot::ExchangeMarketSellHistory),
    To<UIMakingPanel>("makeBtn", Making, "ContentsMenu_142")
        .ForTutorials("HudPanel_Btn_MakeItem", "hudpanel_making")
        .Dots(Dot::ItemMake),
    To<UIRankingPanel>("rankingBtn", Ranking, "CommonUI_0002")
        .ForTutorials("HudPanel_Btn_Ranking", "HudPanel_Btn_Ranking")
        .Dots(Dot::Ranking, Dot::RankingBenefit),
    To<UIPlaceMemoryPanel>("MenuListMemoryBtn", Memory, "MemoryUI_0001")
        .Beside()
        .Dots(Dot::PlaceMemory, Dot::PlaceMemory_Guild),
    To<UIFriendPanel>("friendBtn", None, "CommonUI_0164").Beside().Dots(Dot::Friend, Dot::FriendInvited),
    To<UIMailPanel>("mailBtn", None, "CommonUI_0160").Dots(Dot::Mail).AndDots(Dot::Message),
    To<UISettingPanel>("settingBtn", None, "Option_0113"),
    Row{"menuListExitBtn",
        None,
        "PCCreationUI_0015",
        {},
        [] { AskToLeave("CommonUI_1554", [] { ports::LogOutToCharacters({}); }); }}
        .Sounds(ui::Sound::Close)
        .Sign("account-switch"),
    Row{"menuQuitBtn", None, "Option_0616", {}, [] { AskToLeave(said::QuitGame, SignOutAndQuit); }}
        .Sounds(ui::Sound::Close)
        .Sign("power"),
};

const ui::LayoutFile layout{"UIHudMenu", R"(
    size          372x430
    top-right     0,0     menuListBtn@42
    top-right     0,64    menuIList 372x0
)"};
// Writes the grid's layout from the table, so a new row gets its tile by itself. The row
// settingBtn adds " settingBtn~button.tile", menuQuitBtn with its sign "
// menuQuitBtn=power~button.tile".
const std::string tiles = [] {
    std::string lines = "size 372x0 frame.window\nfill 10,10 grid 6";
    for (const Row& row : kRows) {
        lines.append(" ").append(row.button);
        if (*row.sign) lines.append("=").append(row.sign);
        lines += "~button.tile";
    }
    return lines + " @66";
}();
// Gets a pointer into tiles, which has to be defined above it and must not change afterwards.
const ui::LayoutFile list{"UIHudMenu.menuIList", tiles.c_str()};

// Both ports find the menu anew at each call and do without it if there is no HUD. CloseHudMenu
// answers true if it folded an open menu, so the caller can tell whether there was anything to
// close.
platform::Bind bindings[] = {
    {ports::SwitchHudMenu,
     [] {
         if (auto* menu = FindHudPart<UIHudMenu>()) menu->OnClickBtn_MenuList();
     }},
    {ports::CloseHudMenu,
     [] {
         auto* menu = FindHudPart<UIHudMenu>();
         if (!menu || !menu->IsOpen()) return false;
         menu->EnableMenuList(false);
         return true;
     }},
};

}  // namespace

// Makes one button per row, with the name the layout uses. Wire and the lights look them up by
// that name later.
UIHudMenu::UIHudMenu(HudPanel* panel, const char* name) : HudPart(panel, name) {
    for (const Row& row : kRows)
        buttons.push_back(std::make_unique<HudMenuButton>(menuIList, row.button, row.content, row.caption));
}

void UIHudMenu::Wire() {
    ui::MarkForTutorial(menuListBtn, {.tag = "hudpanel_menulist"});
    menuIList.SetCatchesPointer(true);  // also between its buttons
    menuListBtn.OnClick([this] {
        ui::PlaySound(IsOpen() ? ui::Sound::MenuOpen : ui::Sound::MenuClose);
        OnClickBtn_MenuList();
    });
    std::vector<eReddotContentsType> news;
    for (const Row& row : kRows) {
        HudMenuButton& button = Button(row.button);
        // The menu folds and the other windows close before the new one opens. The other way round
        // DisableHudPopup would shut a window such as EquipEnchantPanelNew, which is on its own
        // list, right after opening it.
        const auto open = [this, &row] {
            // A row without a panel, such as scrambleBtn, leaves the menu open behind its message
            // or question.
            if (!row.panel.empty()) EnableMenuList(false);
            if (!row.panel.empty() && row.closesOthers) DisableHudPopup();
            if (row.tutorialInput) ports::CallTutorialInputData(ports::kTutorialButton, row.tutorialInput);
            row.open();
        };
        button.SetInit(row.sound, open, row.panel);
        if (row.tag) ui::MarkForTutorial(button, {.tag = row.tag});
        UIMgr::CreateReddotObject(&button, row.AllDots());
        // The menu button shines for its tiles, but leaves out rows whose window has no factory.
        if (PanelFactoryBase::Find(row.panel)) std::ranges::copy(row.AllDots(), std::back_inserter(news));
    }
    UIMgr::CreateReddotObject(&menuListBtn, news);
}

// The name must be one from kRows, as the result of the search is used unchecked. Two stars: one
// for the iterator, one for the pointer it leads to.
HudMenuButton& UIHudMenu::Button(std::string_view name) const {
    return **std::ranges::find(buttons, name, [](const auto& each) { return std::string_view(each->Name()); });
}

void UIHudMenu::Refresh(HUDType type) {
    if (IsOpen()) EnableMenuList(false);  // else what is new there still has to shine
    // The menu can be opened from its button in the field alone.
    menuListBtn.SetActive(type == HUDType::InField);
}

// Unfolding first registers the grid for Escape, then has the buttons check their contents, and
// last lights up what is new. Folding forgets what was waiting and switches the lights off, but
// keeps them in fxList for the next time.
void UIHudMenu::EnableMenuList(bool on) {
    menuIList.SetActive(on);
    menuListBtn.SetSelected(on);
    if (!on) {
        needOpenFxContentsList.clear();
        for (ui::Node* effect : fxList) effect->SetActive(false);
        return;
    }
    // Registered anew at each opening, which moves the menu to the end of the list as the latest.
    CountAsUnfolded(menuIList, {Life(), [this] { EnableMenuList(false); }});
    for (const auto& button : buttons) button->CheckContentOpen();
    ShowContentsOpenFx();
}

// Answers for contents behind a button, not for the button's own: WorldBoss is found through
// bossBtn, Boss is not. The row's window must have a factory as well.
bool UIHudMenu::LeadsTo(eContentsType type) {
    return std::ranges::any_of(kRows, [type](const Row& row) {
        return std::ranges::find(row.contents, uint8_t(type)) != row.contents.end() &&
               PanelFactoryBase::Find(row.panel);
    });
}

// Notes a content once, however often it is reported. With the menu open it is lit at once,
// otherwise at the next opening, unless a fold in between clears the list.
void UIHudMenu::AddOpenContents(eContentsType type) {
    if (std::ranges::find(needOpenFxContentsList, type) == needOpenFxContentsList.end())
        needOpenFxContentsList.push_back(type);
    if (IsOpen()) ShowContentsOpenFx();
}

// A light around each button that leads to something new, until the menu closes.
void UIHudMenu::ShowContentsOpenFx() {
    // The waiting list is emptied as the loop begins, so each content is treated once. Those
    // without a button are dropped too.
    for (const eContentsType type : std::exchange(needOpenFxContentsList, {})) {
        const auto row = std::ranges::find_if(kRows, [&](const Row& each) {
            // Here a button's own content counts as well as those behind it; the first row that
            // fits wins. GuildRaid ends up at guildBtn.
            return each.content == type || std::ranges::find(each.contents, uint8_t(type)) != each.contents.end();
        });
        if (row == std::end(kRows)) continue;
        ui::Node* button = &Button(row->button);
        // One light per button is enough: if PetSoul and PetEvolution are both new, the first
        // lights petBtn and the second is skipped. Switched-off lights don't count, though they
        // still hang on their former button.
        const auto isServed = [button](const ui::Node* effect) {
            return effect->IsSwitchedOn() && effect->Parent() == button;
        };
        if (std::ranges::any_of(fxList, isServed)) continue;
        // Takes a light that is off before making another, so fxList grows no larger than the most
        // lights shown at one time.
        const auto idle = std::ranges::find_if(fxList, [](const ui::Node* each) { return !each->IsSwitchedOn(); });
        ui::Node* effect = idle == fxList.end() ? fxList.emplace_back(Add<ui::Effect>("openFx")) : *idle;
        effect->SetLook(ui::look::kMarked);
        // Set each time, because a reused light still belongs to the button it lit before.
        effect->SetParent(button);
        effect->Fill();
        effect->SetActive(true);
        ui::PlaySound(50001);
    }
}

void UIHudMenu::OnClickBtn_MenuList() {
    // Done whether the menu is about to open or to fold.
    CloseRightPanels();
    EnableMenuList(!IsOpen());
    // IsOpen is asked after the switch, so tutorials hear of the opening and not of the folding.
    if (IsOpen()) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_MenuList");
}
