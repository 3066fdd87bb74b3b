/*
 * Holds the main tabs of the ranking screen and switches between two pages, one for rankings and
 * one for benefits. AwakeInit builds the tabs from the reward rows and gives each its dot and
 * tutorial mark. LateInit can then open a certain tab, and every choice of a tab ends in Show. A
 * single ranking page serves all the tabs but the benefits and is set up anew when the category
 * changes.
 */
#include <algorithm>

#include "features/ranking/BenefitPage.h"
#include "features/ranking/RankingLists.h"
#include "features/ranking/RankingPage.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "rules/ranking/Rankings.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Ranking.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using Place = eReddotContentsType;

static const char* TutorialNameOf(uint32_t category) {
    switch (category) {
        case 1:
            return "Ranking_Btn_Charactor";
        case 2:
            return "Ranking_Btn_Fame";
        case 3:
            return "Ranking_Btn_CityRanking";
        case UIRankingManager::kBenefits:
            return "Ranking_Btn_RankingBenefit";
        default:
            // Null for a category without a name here. AwakeInit then leaves its button unmarked.
            return nullptr;
    }
}

// Who is the strongest, the most famous, and the best citizen, and what that brings.
class UIRankingPanel : public UIBasePanel {
public:
    UIRankingPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(uint32_t category);

private:
    void Show(uint32_t category);

    ui::Text titleText{this, "titleText", "CommonUI_0002"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab mainCategoryDynamicTap{this, "mainCategoryTab"};
    RankingPage ranking{this, "ranking"};
    BenefitPage benefit{this, "benefit"};
    // The tab on display. 0 means none yet, which no tab can be, since rows with category 0 are
    // skipped.
    uint32_t curMainCategory = 0;
};
static PanelFactory<UIRankingPanel> factory;

void UIRankingPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    std::vector<Record_DyanmicTabInfo> tabs;
    // Many rows share a main category. The first one found gives the tab its name and the content
    // it depends on.
    for (const RankingRewardTable* row : GetRankingRewardList())
        if (row->MainCategoryGroup &&
            std::ranges::find(tabs, int(row->MainCategoryGroup), &Record_DyanmicTabInfo::Index) == tabs.end())
            tabs.push_back({std::string(GetLocaleByTid(row->MainCategoryName)), int(row->MainCategoryGroup),
                            Rankings::ContentOf(row->RankingType)});
    std::ranges::stable_sort(tabs, {}, &Record_DyanmicTabInfo::Index);
    // Added after sorting, so it comes last whatever its number. It has no reward rows to come
    // from.
    tabs.push_back({std::string(GetLocaleByTid("Ranking_Category_0007")), int(UIRankingManager::kBenefits)});
    // A copy, because tabs is moved into OnInit and the loop below still needs the indexes. The
    // loop must follow OnInit, which makes the buttons it looks up.
    const auto all = tabs;
    mainCategoryDynamicTap.OnInit(std::move(tabs), [this](int category) { Show(uint32_t(category)); });
    for (const auto& tab : all) {
        ui::Button* button = mainCategoryDynamicTap.GetDynamicItemByIndex(tab.Index);
        if (tab.Index == int(UIRankingManager::kBenefits))
            UIMgr::CreateReddotObject(button, {Place::RankingBenefit});
        else
            UIMgr::CreateReddotObject(button, {Place::Ranking, Place::CityRankingGetReward}, {uint64_t(tab.Index)});
        if (const char* name = TutorialNameOf(uint32_t(tab.Index)))
            ui::MarkForTutorial(*button, {.button = name, .tag = name});
    }
    ui::MarkForTutorial(ranking.subCategoryTab, {.tag = "Ranking_Btn_SubCategory"});
    // A reward can fall due merely because time passes, with no event to tell the page.
    Every(1, "Reward", [this] { ranking.ShowReward(); });
}

void UIRankingPanel::LateInit(uint32_t category) {
    UIQuestHelper::ActivateCurrentQuestPossible(
        projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenRanking);
    // 0 asks for no particular tab and leaves the choice as it is.
    if (category) mainCategoryDynamicTap.OnTabImageEnable(int(category));
}

void UIRankingPanel::Show(uint32_t category) {
    // Comes before the early return, so pressing the tab already open still puts out a dot that
    // has lit up since.
    UIRankingManager::LookAtTab(category);
    if (category == curMainCategory) return;
    curMainCategory = category;
    const bool isBenefit = category == UIRankingManager::kBenefits;
    ranking.SetActive(!isBenefit);
    benefit.SetActive(isBenefit);
    isBenefit ? benefit.Init() : ranking.Init(category);
}
