/*
 * Holds the character window together: its tabs, the page under each, and the events that make it
 * redraw. AwakeInit wires buttons and listeners, and LateInit builds the tabs and picks the first
 * page from the shortcut it was opened with. Page changes go through ShowPage, which sets what is
 * visible and ends in Refresh, and Refresh redraws just the visible page. Unapplied stat points
 * are dropped when another page shows or the panel is disabled.
 */
#include "features/character/UICharacterInfoPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/reddot/ReddotMgr.h"
#include "features/character/RuneTabSeen.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/SpendItem.h"
#include "ui/doors/Character.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Skills.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using enum CharInfoPanelShortCutType;
using UILogic::Ask;

class UIRuneAllInfoPopup;

static PanelFactory<UICharacterInfoPanel> factory;

void UICharacterInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    classInfoBtn.OnClick(ui::Sound::Press, [this] {
        if (!UILogic::Passes(UILogic::MayOpen(0, {Ask::Alive}))) return;
        UIMgr::Close<InventoryPanelNew>();
        UIMgr::Close<UISkillPanel>();
        // This window closes only if the class panel did open; otherwise the player stays here.
        if (UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(NetData::GetCharInfoCharacterTid())) Close();
    });
    UIMgr::CreateReddotObject(&classInfoBtn, {eReddotContentsType::ChangeClass});
    Btn_Change.OnClick(ui::Sound::Press, [] {
        // With no item configured the button does nothing.
        if (const int32_t item = GameCoreGroupLowData::GetConfigValue1_Tid(config::ItemForAnotherName); item > 0)
            UILogic::OpenChangeNicknamePanel(uint32_t(item));
    });
    equipPages.SetKeys({"CommonUI_1913", "CommonUI_0226"}, [this](int to) { ShowEquipPage(to); });
    commonPreset.Init(projectvosk_enum::ePresetType::PresetType_Equip);

    Listen(events::InventoryPanelClose, [this] { Close(); });
    Listen(events::ChangeInventoryTab, [this](uint32_t to) {
        // The inventory's tabs 1 and 2 are Equipment and Rune here, 0 and 1. Other tabs leave the
        // page alone.
        if (to == 1 || to == 2) mainTab.OnTabImageEnable(int(to) - 1), ShowPage(Page(to - 1));
    });
    // Only notes which item to shine on. The redraw comes from the same event through RefreshOn
    // below.
    Listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t) { runes.ShineOn(gsn); });
    RefreshOn(events::RefreshCharacterInfoPanel, events::EquipmentUpdate, events::ChangePreset, events::PresetEvent,
              events::LevelUp, events::LevelDown, events::StageAreaUpdateCheck);
}

void UICharacterInfoPanel::LateInit(CharInfoPanelShortCutType to) {
    std::vector<Record_DyanmicTabInfo> tabs;
    // Both arrays are in the order of Page, because the tab's index is cast to it.
    constexpr eContentsType kContents[] = {eContentsType::None, eContentsType::RuneEquip, eContentsType::None};
    constexpr const char* kNames[] = {"CommonUI_1913", "CommonUI_1914", "ClassUp_0015"};
    for (int tab = 0; tab < 3; ++tab)
        tabs.push_back(
            {.TabName = std::string(GetLocaleByTid(kNames[tab])), .Index = tab, .contentsType = kContents[tab]});
    mainTab.OnInitNonFirstSelect(std::move(tabs), [this](int tab) { ShowPage(Page(tab)); });
    UIMgr::CreateReddotObject(&mainTab[Equipment], {eReddotContentsType::CharacterInfoEquip});
    UIMgr::CreateReddotObject(&mainTab[Rune], {eReddotContentsType::CharacterInfoRune});
    UIMgr::CreateReddotObject(&mainTab[Stat], {eReddotContentsType::CharacterInfoStat});

    const bool isRune = to == Rune_TotalInfo || to == CharInfoPanelShortCutType::Rune;
    const bool isStat = to == CharInfoPanelShortCutType::Stat || to == Stat_StatDecide;
    // The check runs only when runes were asked for. If it refuses, the window opens on Equipment
    // and the rune guide stays closed.
    const bool mayRunes = isRune && UILogic::Passes(UILogic::MayOpen(eContentsType::RuneEquip));
    const Page first = isStat ? Stat : mayRunes ? Rune : Equipment;
    equipPage = to == Equip_PolyMorphNPet;
    // Points come first on each opening, even if the full list was showing before.
    stats.SelectPage(0);
    equipPages.SelectSilent(equipPage);
    mainTab.OnTabImageEnable(first);
    ShowPage(first);
    if (mayRunes && to == Rune_TotalInfo) UIMgr::OpenPanel<UIRuneAllInfoPopup>();
}

// Sets the visibility of the parts before it refreshes. The preset bar serves equipment and runes,
// so it is hidden on the stats.
void UICharacterInfoPanel::ShowPage(Page to) {
    page = to;
    const bool isEquip = page == Equipment;
    equipPages.SetActive(isEquip);
    gear.SetActive(isEquip && !equipPage);
    creatures.SetActive(isEquip && equipPage);
    runes.SetActive(page == Rune);
    stats.SetActive(page == Stat);
    commonPreset.SetActive(page != Stat);
    // Must come before Refresh, so that nothing is drawn with points that are no longer pending.
    if (page != Stat) stats.CancleStatSetting();
    if (page == Rune) SawRuneTab();
    Refresh();
}
// Also leads back to the Equipment tab, since both of its halves belong there.
void UICharacterInfoPanel::ShowEquipPage(int to) {
    equipPage = to;
    ShowPage(Equipment);
}

// Until an enhancement's own window has told how it ended, the stats stay as they were.
Routine UICharacterInfoPanel::RefreshOnceTold() {
    co_await platform::Until([] { return !NetClientData::NotShowCombatPowerNoti; });
    Refresh();
}

void UICharacterInfoPanel::Refresh() {
    // The name check keeps a single wait going however often events refresh the window meanwhile.
    // When the wait ends the flag is down, so its own Refresh doesn't start another.
    if (NetClientData::NotShowCombatPowerNoti && !IsRunning("OnceTold")) Run(RefreshOnceTold(), "OnceTold");
    titleText.Set(NetData::GetCharInfoNickName());
    commonPreset.UpdateUI();
    if (page == Rune)
        runes.Refresh();
    else if (page == Stat)
        stats.Refresh();
    else
        equipPage ? creatures.Refresh() : gear.Refresh();
}

// Catches the ways out that don't pass through ShowPage.
void UICharacterInfoPanel::OnPanelDisable() {
    stats.CancleStatSetting();
    UIBasePanel::OnPanelDisable();
}
// The rune details are a panel of their own and would otherwise stay open without this window.
void UICharacterInfoPanel::Close(float delayTime) {
    UIMgr::Close<UIRuneDetailInfoPopup>();
    UIBasePanel::Close(delayTime);
}
