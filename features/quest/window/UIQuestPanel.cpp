#include "features/quest/window/UIQuestPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_UITable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/framework/kit/ReddotObject.h"
#include "ui/framework/kit/TutorialMark.h"
#include "ui/framework/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

namespace {

PanelFactory<UIQuestPanel> factory;

struct TabKind {
    const char* name;
    eQuestType type;
};
constexpr TabKind kTabs[] = {{"Quest_011", eQuestType::Main},
                             {"Quest_012", eQuestType::Sub},
                             {"Quest_020", eQuestType::ClassChange},
                             {"Quest_013", eQuestType::Achivement}};
constexpr uint64_t kClassChangeDue = ~0ull;

}  // namespace

void UIQuestPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    CloseButton.OnClick(40002, [this] { Close(); });
    episodePage.OnLeave([this] { Close(); });
    Listen(events::QuestNetRecordUpdate, [this] { RefreshLater(); });
    Listen(events::OnNotiLevelUp, [this] { RefreshLater(); });

    // A tab stands where its class has chapters.
    std::vector<std::string> names;
    for (int tab = 0; tab < int(std::size(kTabs)); ++tab) {
        const auto isHere = [=](const Quest_UITable* row) {
            return row->TabType == tab + 1 && UIQuestHelper::IsForMyClass(row->ClassType);
        };
        if (std::ranges::none_of(gamedata::All<Quest_UITable>(), isHere)) continue;
        tabs.push_back(eQuestTab(tab));
        names.emplace_back(GetLocaleByTid(kTabs[tab].name));
    }
    MainTab.SetNames(names, [this](int index) { OnClickMainTab(index); });
    for (size_t index = 0; index < tabs.size(); ++index) {
        const bool isClass = tabs[index] == eQuestTab::ClassLvUp;
        const std::string_view mark = isClass ? "QuestClassMainTab_Btn" : "QuestMainTab_Btn";
        std::vector<uint64_t> badges{uint64_t(kTabs[size_t(tabs[index])].type)};
        if (isClass) badges.push_back(kClassChangeDue);
        ui::MarkForTutorial(MainTab[int(index)], {.button = mark, .tag = isClass ? mark : std::string_view()});
        UIMgr::CreateReddotObject(&MainTab[int(index)], {eReddotContentsType::Quest_Hud}, badges);
    }
}

void UIQuestPanel::LateInit(uint32_t questTid, eQuestTab tab) {
    if (const Quest_InfoTable* quest = GetQuestInfo(questTid)) {
        const auto kind = std::ranges::find(kTabs, eQuestType(quest->QuestType), &TabKind::type);
        tab = kind == std::end(kTabs) ? eQuestTab::Main : eQuestTab(kind - kTabs);
    }
    if (tabs.empty()) return Close();
    const auto found = std::ranges::find(tabs, tab);
    const int index = found == tabs.end() ? 0 : int(found - tabs.begin());
    MainTab.SelectSilent(index);
    OnClickMainTab(index, questTid);
}

void UIQuestPanel::OnClickMainTab(int index, uint32_t questTid) {
    const eQuestTab tab = tabs[size_t(index)];
    episodePage.SetActive(tab != eQuestTab::Achievement);
    achievementPage.SetActive(tab == eQuestTab::Achievement);
    if (tab != eQuestTab::Achievement) episodePage.Show(uint8_t(kTabs[size_t(tab)].type), questTid);
    Refresh();
}

void UIQuestPanel::Refresh() {
    GoodsGoldText.Set(platform::Format("{0:N0}", GoodsInfo::CP()));
    if (episodePage.IsSwitchedOn())
        episodePage.Refresh();
    else
        achievementPage.Refresh();
}
