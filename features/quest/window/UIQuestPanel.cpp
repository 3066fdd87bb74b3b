/*
 * Builds the quest window's tabs and switches between the chapter page and the achievement page.
 * AwakeInit has to come first, as it fills the tabs that LateInit chooses from. LateInit keeps the
 * wanted quest in OpenSelectQuestTid and selects a tab; OnClickMainTab takes the quest from there,
 * shows the right page and ends in Refresh, which updates the gold and the visible page.
 */
#include "features/quest/window/UIQuestPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_UITable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Quest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

namespace {

PanelFactory<UIQuestPanel> factory;

struct TabKind {
    const char* name;
    eQuestType type;
};
// The order is fixed: a position here is also cast to eQuestTab, and position plus one is compared
// with TabType in the table. The third entry, at index 2, therefore takes the rows with TabType 3.
constexpr TabKind kTabs[] = {{"Quest_011", eQuestType::Main},
                             {"Quest_012", eQuestType::Sub},
                             {"Quest_020", eQuestType::ClassChange},
                             {"Quest_013", eQuestType::Achivement}};
constexpr uint64_t kClassChangeDue = ~0ull;

}  // namespace

void UIQuestPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    episodePage.OnLeave([this] { Close(); });
    RefreshOn(events::QuestNetRecordUpdate, events::OnNotiLevelUp, events::RefreshCurrentGoodsInPanel);

    // A tab stands where its class has chapters.
    for (int tab = 0; tab < int(std::size(kTabs)); ++tab) {
        const auto rows = gamedata::All<Quest_UITable>();
        // The first matching row also gives the tab its level limit.
        const auto first = std::ranges::find_if(rows, [=](const Quest_UITable* row) {
            return row->TabType == tab + 1 && UIQuestHelper::IsForMyClass(row->ClassType);
        });
        if (first != rows.end())
            tabs.push_back(
                {std::string(GetLocaleByTid(kTabs[tab].name)), tab, eContentsType::None, (*first)->LevelLimit});
    }
    MainTab.OnInitNonFirstSelect(tabs, [this](int tab) { OnClickMainTab(eQuestTab(tab)); });
    // The position in the bar and the tab's Index differ once a tab is left out. Without side
    // quests the class tab stands at position 1 but has Index 2, so the bar is addressed by the
    // first and kTabs by the second.
    for (size_t index = 0; index < tabs.size(); ++index) {
        const bool isClass = eQuestTab(tabs[index].Index) == eQuestTab::ClassLvUp;
        const std::string_view mark = isClass ? "QuestClassMainTab_Btn" : "QuestMainTab_Btn";
        std::vector<uint64_t> badges{uint64_t(kTabs[tabs[index].Index].type)};
        if (isClass) badges.push_back(kClassChangeDue);
        ui::MarkForTutorial(MainTab[int(index)], {.button = mark, .tag = isClass ? mark : std::string_view()});
        UIMgr::CreateReddotObject(&MainTab[int(index)], {eReddotContentsType::Quest_Hud}, badges);
    }
}

// A tab that opens later gives way to the first.
void UIQuestPanel::LateInit(uint32_t questTid, eQuestTab tab) {
    OpenSelectQuestTid = questTid;
    if (const Quest_InfoTable* quest = GetQuestInfo(questTid)) {
        // A known quest overrules the tab that was asked for; a type not in the table goes to the
        // main tab.
        const auto kind = std::ranges::find(kTabs, eQuestType(quest->QuestType), &TabKind::type);
        tab = kind == std::end(kTabs) ? eQuestTab::Main : eQuestTab(kind - kTabs);
    }
    if (tabs.empty()) return Close();
    const auto found = std::ranges::find(tabs, int(tab), &Record_DyanmicTabInfo::Index);
    const bool isOpen = found != tabs.end() && NetData::GetPlayerLevel() >= found->openConditionLv;
    const int index = isOpen ? found->Index : tabs.front().Index;
    // If the tab is already selected, its handler is called directly, so that the wanted quest is
    // still shown.
    MainTab.PrevIndex() == index ? OnClickMainTab(eQuestTab(index)) : MainTab.OnTabImageEnable(index);
}

void UIQuestPanel::OnClickMainTab(eQuestTab tab) {
    UIMgr::Close<UIItemInfoPanel>();
    // Taken once and reset, so a later click on a tab starts with no wanted quest.
    const uint32_t questTid = std::exchange(OpenSelectQuestTid, 0);
    episodePage.SetActive(tab != eQuestTab::Achievement);
    achievementPage.SetActive(tab == eQuestTab::Achievement);
    if (tab != eQuestTab::Achievement) episodePage.Show(kTabs[size_t(tab)].type, questTid);
    Refresh();
}

void UIQuestPanel::Refresh() {
    const uint64_t gold = GoodsInfo::CP();
    // With no gold the text is emptied instead of showing a zero.
    GoodsGoldText.Set(gold ? platform::Format("{0:N0}", gold) : std::string());
    if (episodePage.IsSwitchedOn())
        episodePage.Refresh();
    else
        achievementPage.Refresh();
}
