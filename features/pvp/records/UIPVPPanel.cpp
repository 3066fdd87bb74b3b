/*
 * Runs the PvP panel with its tabs for fights, ranking and benefits, and the rules behind the red
 * dots on the first two. A change of tab goes through ShowTab, which clears the badges of the tab
 * being left and has Refresh show the new page from the model. The ranking is also asked from the
 * server, and the reply fills that page once more. The benefits come from the game's tables and
 * are filled once, in AwakeInit. The field shown holds the current tab and steers Refresh, so it
 * has to be set first.
 */
#include <algorithm>
#include <optional>

#include "client/model/character/CharInfo.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Battles.h"
#include "features/pvp/Contests.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "ui/actions/QuestActions.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

PanelFactory<UIPVPPanel> factory;

const ui::LayoutFile layouts[] = {{"UIPVPPanel.page", R"(
    fill      0,0     column 8  bar record ranking benefit
)"},
                                  {"UIPVPPanel.bar", R"(
    size      0x42
    left      0,0     row 24  showVictory~check showAssistance~check showDefeat~check
    right     0,0     row 10  messageSetBtn~button.blue 160x40 helpBtn=help@36
)"},
                                  {"UIPVPPanel.record", R"(
    fill      0,0     column 8  recordHeads recordScroll
    centre    0,20    recordNone~text.muted.centre 500x30
)"},
                                  {"UIPVPPanel.ranking", R"(
    fill      0,0     column 8  rankingHeads rankingScroll myRangkInfo footText~text.muted.centre 0x24
    centre    0,-40   rankingNone~text.muted.centre 500x30
    centre    0,20    emptyAgain
)"},
                                  {"UIPVPPanel.benefit", R"(
    fill      0,0     column 8  benefitHeads benefitScroll
)"}};

// Indexed by tab: 0 is the fights, 1 the ranking. The benefits have no entry, which is why the
// loop in AwakeInit stops before 2 and LookedAt tests the tab before it indexes.
constexpr eReddotContentsType kBadges[] = {eReddotContentsType::PvpHistory, eReddotContentsType::PvpHistory_Rank};

ReddotMgr::Rule newRecords{
    eReddotContentsType::PvpHistory, {PvpAdd, PvpTextUpdate, LevelUp}, [](auto& change, auto& unseen) {
        // The other two events run the rule without adding anything unseen.
        if (change.event == PvpAdd) unseen.main.push_back(change.value);
    }};
// A rank that is better than the last one that was told. What the first answer tells is no news.
constexpr double kBetweenQuestions = 1800;
// Empty until a first rank has come in, which is not the same as a told rank of 0, meaning none.
ModelValue<std::optional<uint32_t>> toldRank;
ReddotMgr::Rule betterRank{
    eReddotContentsType::PvpHistory_Rank, {PvpRankingUpdate, TimeUpdate}, [](auto& change, auto& unseen) {
        unseen.NextUpdateTime = kBetweenQuestions;
        // Asks on TimeUpdate alone. If a ranking update asked as well, each answer would lead to
        // the next question.
        if (change.event == TimeUpdate && GetContentsIsOpenByContentsType(eContentsType::PvPRecord))
            MClient::OnReqGetPvpRanking();
        if (change.event != PvpRankingUpdate) return;
        const uint32_t rank = uint32_t(change.value);
        // The new rank is stored whatever comes of it, so the comparison is with the latest rank,
        // not the best. Told 12, 8, 20 and 15 in turn, the rule is silent at 12, marks 8, is
        // silent at 20 and marks 15. Coming from 0, any rank is news; dropping to 0 is not.
        const auto before = std::exchange(*toldRank, rank);
        if (before && rank && (!*before || rank < *before)) unseen.main = {1};
    }};

}  // namespace

void UIPVPPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    btnInfo.OnClick(ui::Sound::Press, [] {
        UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("Pvp_Help_0000"),
                                                         GetLocaleByTid("Pvp_Help_0001"));
    });
    messageSetBtnComp.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPopUPMessagePVP>(); });
    ui::MarkForTutorial(loopRecordScroll, {.tag = "pvppanel_recordlist"});
    ui::MarkForTutorial(loopRankingScroll, {.tag = "pvppanel_rankinglist"});
    ui::MarkForTutorial(messageSetBtnComp, {.button = "PVPPanel_Btn_MessageOpen", .tag = "PVPPanel_Btn_MessageOpen"});
    for (ui::Toggle* filter : {&showVictory, &showAssistance, &showDefeat}) {
        // All filters start on, and silently, so setting them up doesn't fill the list. The
        // handler ignores its argument because RefreshRecord_Record reads all three toggles
        // itself.
        filter->SetOnSilent(true);
        filter->OnChange(ui::Sound::Toggle, [this](bool) { RefreshRecord_Record(true); });
    }
    contentMenuTab.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(std::vector<std::string>{std::string(GetLocaleByTid("Pvp_Title_0000")),
                                                                        std::string(GetLocaleByTid("Pvp_Title_0001")),
                                                                        std::string(GetLocaleByTid("Pvp_Title_0002"))}),
        [this](int tab) { ShowTab(tab); });
    for (int tab = 0; tab < 2; ++tab) UIMgr::CreateReddotObject(&contentMenuTab[tab], {kBadges[tab]});
    ui::MarkForTutorial(contentMenuTab[1], {.button = "PVPPanel_Btn_Tap1", .tag = "PVPPanel_Btn_Tap1"});
    ui::MarkForTutorial(contentMenuTab[2], {.button = "PVPPanel_Btn_Tap2", .tag = "PVPPanel_Btn_Tap2"});
    emptyAgain.againBtn.OnClick(ui::Sound::Press, [this] { AskForRanking(); });
    RefreshOn(events::PvPAddByRedDot);

    const auto benefits = GetRankingRewardListByRankingType(1);
    // benefits is captured by value, since the scroll asks for its rows after AwakeInit has
    // returned.
    loopBenefitScroll.SetScrollItems(
        int(benefits.size()), [benefits](int at, UIPVPBenefitSlot& slot) { slot.SetData(*benefits[size_t(at)]); });
}

void UIPVPPanel::LateInit() {
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenPvp);
    // With -1 no tab counts as shown, so choosing tab 0 isn't dropped by ShowTab as a repeat.
    // LookedAt passes over -1.
    shown = -1;
    contentMenuTab.SetTabSelectByIdx(0);
}

void UIPVPPanel::ShowTab(int tab) {
    if (tab == shown) return;
    // The exchange hands the old tab to LookedAt and sets the new one before Refresh reads it.
    // Going from 0 to 1 clears the badges of the fights; those of the ranking stay until that tab
    // is left or the panel is disabled.
    LookedAt(std::exchange(shown, tab));
    Refresh();
    if (tab == 0) loopRecordScroll.ScrollToStart();
    if (tab == 1) AskForRanking();
}

// Runs when the ranking tab is opened and when the again button is pressed. The reply only tells
// whether the question succeeded; the lines are read from the model. A failure with no lines to
// show brings up the again button, which leads back here.
void UIPVPPanel::AskForRanking() {
    hasFailed = false;
    asking.Run([] { return Patiently(MClient::OnReqGetPvpRanking()); },
               [this](const auto& reply) {
                   hasFailed = !reply;
                   RefreshRecord_Rank(true);
               });
}

void UIPVPPanel::LookedAt(int tab) {
    if (tab == 0 || tab == 1) ReddotMgr::AllRemoveReddotContentsValue(kBadges[tab]);
}
void UIPVPPanel::OnPanelDisable() {
    // Disabling the panel counts as leaving its tab, so the badges of the last one go too.
    LookedAt(shown);
    UIBasePanel::OnPanelDisable();
}

void UIPVPPanel::Refresh() {
    for (ui::Node* each :
         std::initializer_list<ui::Node*>{&showVictory, &showAssistance, &showDefeat, &messageSetBtnComp})
        each->SetActive(shown == 0);
    record.SetActive(shown == 0);
    ranking.SetActive(shown == 1);
    benefit.SetActive(shown == 2);
    if (shown == 0) RefreshRecord_Record(false);
    if (shown == 1) RefreshRecord_Rank(false);
}

void UIPVPPanel::RefreshRecord_Record(bool toStart) {
    // The order here is victory, defeat, assistance, unlike that of the toggles on the bar.
    auto records = NetData::GetPvpData().GetPvpRecordList(showVictory.IsOn(), showDefeat.IsOn(), showAssistance.IsOn());
    // Newest first; fights with equal times keep the order in which the model gave them.
    std::ranges::stable_sort(records, std::greater(),
                             [](const auto& each) { return int64_t(each.info->PvpListRegDt); });
    rcrdEmptyText.SetActive(records.empty());
    // The list can be empty for two reasons, each with its own text: there are no fights at all,
    // or the filters hide those there are.
    rcrdEmptyText.SetKey(NetData::GetPvpData().pvpRecordInfoes.empty() ? "CommonUI_1807" : "CommonUI_1478");
    // Taken before the call, because records is moved into the callback and the order in which
    // arguments are evaluated is not fixed.
    const int count = int(records.size());
    loopRecordScroll.SetScrollItems(
        count, [records = std::move(records)](int at, UIPVPRecordSlot& slot) { slot.SetData(records[size_t(at)]); },
        toStart);
}

void UIPVPPanel::RefreshRecord_Rank(bool toStart) {
    const PvPDataSet& data = NetData::GetPvpData();
    const auto lines = data.LoadDataPvpRankingList();
    // Without lines, a failure shows the again button, a question under way shows neither, and
    // otherwise the empty text appears. Lines that are already there stay visible even after a
    // failure.
    emptyAgain.SetActive(lines.empty() && hasFailed);
    rankEmptyText.SetActive(lines.empty() && !asking && !hasFailed);
    loopRankingScroll.SetScrollItems(
        int(lines.size()), [lines](int at, UIPVPRankingSlot& slot) { slot.SetData(*lines[size_t(at)]); }, toStart);
    const PvPDataSet::PvpRankingInfo* mine = nullptr;
    // A rank can give more than one line, so the player's own is picked by id, cut to 32 bits as
    // in the rows.
    for (const auto& line : data.LoadDataPvpRanking(data.myRank))
        if (line->Cuid == uint32_t(NetData::GetCharInfoCuid())) mine = line.Get();
    // A rank of 250 without a line of one's own takes the second branch, which writes 0 as the
    // rank. That is why the rank text is set again after both.
    if (data.myRank && mine)
        myRangkInfo.SetData(*mine);
    else
        myRangkInfo.EmptyMyRankSetting(mine);
    myRangkInfo.rankText.Set(data.myRank);  // also beyond the list
}
