/*
 * Runs the crest window: five tabs, each with its page, beside a bag list that the open page
 * filters. A change of tab ends in TakePage, which clears the choices and the filter and then
 * refreshes. Refresh rebuilds the list through List, Sort and ShowThings, and has the open page
 * show itself. A crest picked in the bag comes back through Take, which passes its serial to the
 * page and refreshes again. While the window is busy, tab changes are refused and the list is left
 * as it is.
 */
#include "features/enhancement/crest/UICrestPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using enum CrestContentType;
using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eEquipSlotType;

static PanelFactory<UICrestPanel> factory;

namespace {

struct TabRow {
    const char* text;
    eContentsType content;
    eReddotContentsType badge;
    const char *button, *tag, *help, *helpText;
    uint32_t sound;  // of entering it
};
// The order of the rows must follow the values of CrestContentType, because RowOf uses the type as
// an index and a tab's number is cast back to the type. An empty tag means no tutorial mark, and a
// sound of 0 means silence.
constexpr TabRow kTabs[] = {
    {"CrestMainCategory_001", eContentsType::None, eReddotContentsType::Crest, "", "", "CrestInfo_Desc_001",
     "CrestInfo_Desc_002", 0},
    {"CrestMainCategory_002", eContentsType::None, eReddotContentsType::CrestSub, "CrestPanel_Btn_SubTab",
     "crestpanel_btn_subtab", "CrestInfo_Desc_003", "CrestInfo_Desc_004", 0},
    {"CrestMainCategory_003", eContentsType::CrestEnchant, eReddotContentsType::CrestEnchant,
     "CrestPanel_Btn_EnchantTap", "CrestPanel_Btn_EnchantTap", "CrestInfo_Desc_005", "CrestInfo_Desc_006", 0},
    {"CrestMainCategory_004", eContentsType::CrestSmelting, eReddotContentsType::CrestSmelt, "CrestPanel_Btn_RefineTap",
     "CrestPanel_Btn_RefineTap", "CrestInfo_Desc_009", "CrestInfo_Desc_010", 0},
    {"CrestMainCategory_005", eContentsType::CrestAwaken, eReddotContentsType::CrestAwake, "CrestPanel_Btn_AwakeTap",
     "CrestPanel_Btn_AwakeTap", "CrestInfo_Desc_011", "CrestInfo_Desc_012", 50621},
};
const TabRow& RowOf(CrestContentType type) { return kTabs[size_t(type)]; }

}  // namespace

void UICrestPanel::AwakeInit() {
    PickingWindow::AwakeInit();
    busyKey = "CommonUI_1188";
    helpBtn.OnClick([this] {
        if (IsBusy()) return;
        ui::PlaySound(ui::Sound::Press);
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid(RowOf(type).help), GetLocaleByTid(RowOf(type).helpText));
    });
    menuTabs.SetKeys({"CollectionStatSortCategoryName_0", "CollectionStatSortCategoryName_2",
                      "CollectionStatSortCategoryName_3", "CollectionStatSortCategoryName_4"},
                     [this](int to) {
                         menu = to;
                         Refresh();
                     });
    sortBtn.OnClick(ui::Sound::Press, [this] {
        Sort();
        ShowThings();
    });
    ui::MarkForTutorial(invenScrollRect, {.tag = "crestpanel_invenlist"});
    // Changes that arrive while the window is busy are passed over here, not queued, so they
    // appear with whatever refresh comes next.
    const auto changed = [this] {
        if (!IsBusy()) RefreshLater();
    };
    Listen(events::EquipmentUpdate, changed);
    Listen(events::ItemUpdate, changed);
    Listen(events::PresetEvent, changed);
    Listen(events::LevelUp, changed);
    Listen(events::LevelDown, changed);
}

void UICrestPanel::LateInit(CrestContentType to, uint64_t gsn) {
    // Leaves before anything is touched, as TakePage further down would clear the choice a running
    // attempt works on.
    if (RefuseWhileBusy()) return;
    std::vector<Record_DyanmicTabInfo> tabs;
    // The index is the number of tabs added so far, so the rows get 0, 1, 2 and so on, matching
    // the enum.
    for (const TabRow& row : kTabs)
        tabs.push_back(
            {.TabName = std::string(GetLocaleByTid(row.text)), .Index = int(tabs.size()), .contentsType = row.content});
    contentMenuTab.OnInitNonFirstSelect(std::move(tabs), [this](int tab) { ShowPage(CrestContentType(tab)); });
    for (int tab = 0; tab < contentMenuTab.Count(); ++tab) {
        UIMgr::CreateReddotObject(&contentMenuTab[tab], {kTabs[tab].badge});
        if (*kTabs[tab].tag)
            ui::MarkForTutorial(contentMenuTab[tab], {.button = kTabs[tab].button, .tag = kTabs[tab].tag});
    }
    // ShowPage wouldn't do here: it returns at once when asked for the type already set, and type
    // starts as Main, so a first opening on Main would fill nothing.
    TakePage(to);
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    // Must follow TakePage, which clears every page's choice. The crest is taken only if the open
    // page lists it; a locked one is passed over by the smelting page, for instance.
    if (crest && Crests().Lists(*crest)) Take(*NetData::GetCrestInfoByInvenSlotData(gsn));
}

UICrestPanel::Page UICrestPanel::PageOf(CrestContentType of) {
    // One page object is seen through three of its bases, so the three references in the result
    // all lead to the same page.
    const auto all = [](auto& page) { return Page{page, page, page}; };
    switch (of) {
        case Sub:
            return all(subPage);
        case Enchant:
            return all(gradePage);
        case Smelt:
            return all(smeltPage);
        case Awake:
            return all(awakenPage);
        default:
            return all(mainPage);
    }
}

void UICrestPanel::ShowPage(CrestContentType to) {
    if (to == type) return;
    if (!IsBusy()) return TakePage(to);
    // The change is refused, so the highlight is set back to the tab that is still open.
    contentMenuTab.OnTabImageEnable(int(type));
    UIMgr::Refuse(busyKey);
}

void UICrestPanel::TakePage(CrestContentType to) {
    type = to;
    contentMenuTab.OnTabImageEnable(int(type));
    // Every page is cleared, the one being opened included, so no choice survives a change of tab.
    for (const CrestContentType each : {Main, Sub, Enchant, Smelt, Awake}) {
        PageOf(each).node.SetActive(each == type);
        PageOf(each).crests.Clear();
    }
    // This flag lives outside the window, which is why OnPanelDisable has to reset it; otherwise
    // it would stay set after closing on the sub tab.
    ItemHelper::openSubCrestContents = type == Sub;
    menu = 0;
    menuTabs.SelectSilent(0);
    if (RowOf(type).sound) ui::PlaySound(RowOf(type).sound);
    Forget();
    Refresh();
    invenScrollRect.ScrollToStart();
}

void UICrestPanel::Refresh() {
    // The page is shown even while busy; only the bag list keeps its contents and order until the
    // attempt is over.
    if (!IsBusy()) List();
    ShownPage().Show();
}

void UICrestPanel::OnPanelDisable() {
    ItemHelper::openSubCrestContents = false;
    PickingWindow::OnPanelDisable();
}

// ---- the bag

void UICrestPanel::List() {
    things.clear();
    // Menu 1 gives CrestAtk itself, 2 the kind after it, and so on. For menu 0 the value means
    // nothing and isn't used, since the test below looks at menu first.
    const eEquipSlotType wanted = eEquipSlotType(uint32_t(EquipSlotType_CrestAtk) + uint32_t(menu) - 1);
    for (const auto& crest : NetData::GetCrestInfos()) {
        const eEquipSlotType kind = ItemHelper::GetEquipSlotType(crest->Tid);
        // Only kinds from CrestAtk to CrestUtil can be filtered out; a crest of a kind outside
        // that range stays under every menu.
        const bool isOther =
            menu && kind != wanted && kind >= EquipSlotType_CrestAtk && kind <= EquipSlotType_CrestUtil;
        if (isOther || !Crests().Lists(*crest) ||
            NetData::eItemPosition(crest->ItemPosition) != NetData::eItemPosition::ItemPosition_Inventory)
            continue;
        if (const auto thing = NetData::GetCrestInfoByInvenSlotData(crest->Gsn)) things.push_back(*thing);
    }
    Sort();
    ShowThings();
}

// What is worn, slot by slot; then the best.
void UICrestPanel::Sort() {
    // Gives the slot type and index in the current crest preset. A crest that isn't worn gets the
    // largest pair there is, which puts it behind all the worn ones.
    const auto place = [](const InvenSlotData& crest) {
        const auto* entry = NetData::GetPresetInfoByTidNGsn(crest.tid, crest.gsn, NetData::m_CrestPresetIndex);
        return entry ? std::pair(uint32_t(eEquipSlotType(entry->SlotType)), uint32_t(entry->SlotIndex))
                     : std::pair(~0u, ~0u);
    };
    // The tuple is compared from left to right, and negating grade and enchant puts high values
    // first: of two unworn crests alike in grade and kind, +9 comes before +3 because -9 is less
    // than -3. They are widened to a signed type first, since negating an unsigned number would
    // wrap. Full ties keep their order.
    std::ranges::stable_sort(things, {}, [&](const InvenSlotData& crest) {
        return std::tuple(place(crest), -int64_t(crest.GetItemGrade()), ItemHelper::GetEquipSlotType(crest.tid),
                          -int64_t(crest.enchant), crest.tid);
    });
}

void UICrestPanel::ShowThing(const InvenSlotData& thing, InvenObject& cell) {
    // The two wearing tabs never mark a crest as chosen, so the page is asked only on the other
    // three.
    const bool isWearing = type == Main || type == Sub, isChosen = !isWearing && Crests().IsChosen(thing.gsn);
    cell.Init(thing, eInvenViewType::MyItem, isChosen || IsExplained(thing),
              isWearing || isChosen ? eSelectTextType::OnlySelect : eSelectTextType::OnlySelectAndNotText);
    // The badge belongs to the open tab, so the same crest can carry a mark on one tab and none on
    // another.
    UIMgr::CreateReddotObject(&cell, {RowOf(type).badge}, {thing.gsn});
}

std::string_view UICrestPanel::TakeText(const InvenSlotData& thing) {
    return GetLocaleByTid(Crests().IsChosen(thing.gsn) ? "CommonUI_1179" : Crests().TakeKey());
}

void UICrestPanel::Take(const InvenSlotData& thing) {
    ui::PlaySound(ui::Sound::Press);
    ports::CallTutorialInputData(ports::kTutorialButton, std::string_view("ItemInfoPanel_Btn_Use"));
    Forget();
    Crests().Take(thing.gsn);
    // Asked after the page has taken the crest: a tap that puts the chosen one back leaves it
    // unchosen and plays no second sound. A page whose sound is 0 stays silent too.
    if (const uint32_t sound = Crests().TakeSound(); sound && Crests().IsChosen(thing.gsn)) ui::PlaySound(sound);
    Refresh();
}
