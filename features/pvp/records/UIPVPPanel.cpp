#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "features/pvp/Contests.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "platform/text/Format.h"
#include "ui/actions/QuestActions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum PvPResultType;

namespace {

PanelFactory<UIPVPPanel> factory;

const ui::LayoutFile recordPage{"UIPVPPanel.record", R"(
    fill      0,0     column 10  filters recordScroll
    centre    0,20    recordNone~text.muted.centre 500x30
)"};
const ui::LayoutFile filterBar{"UIPVPPanel.filters", R"(
    size      0x42
    left      0,0     row 24  showVictory~check showAssistance~check showDefeat~check
    right     0,0     row 10  messageSetBtn~button.blue 160x40 helpBtn=help@36
)"};
const ui::LayoutFile rankingPage{"UIPVPPanel.ranking", R"(
    fill      0,0     column 10  rankingScroll myRangkInfo
    centre    0,-40   rankingNone~text.muted.centre 500x30
)"};
const ui::LayoutFile benefitPage{"UIPVPPanel.benefit", R"(
    fill      0,0     column 0  benefitScroll
)"};
const ui::LayoutFile recordRow{"UIPVPRecordSlot", R"(
    size      0x62
    fill      0,0     selectBtn~plate
    left      16,0    resultImage@30
    left      58,-12  resultText~text.name 160x26
    left      58,13   date~text.muted 170x22
    left      240,0   classImage@36~medal
    left      288,-12 nameText~text.name 200x26
    left      288,13  severText~text.muted 200x22
    left      500,0   row 6  guildMark@22 guildNameText~text.line
    right     16,0    row 6  power@18 battlePowerText~text.value
)"};
const ui::LayoutFile rankingRow{"UIPVPRankingSlot", R"(
    size      0x62    plate
    fill      0,0     myRank~selected
    left      10,0    rankText~text.value 56x28
    left      76,0    classImage@36~medal
    left      124,-12 nameText~text.name 200x26
    left      124,13  severText~text.muted 200x22
    left      336,0   row 6  guildMark@22 guildNameText~text.line
    right     116,-12 row 6  power@18 battlePowerText~text.value
    right     116,13  countsText~text.muted
    right     16,0    scoreText~text.value 90x26
)"};
const ui::LayoutFile benefitRow{"UIPVPBenefitSlot", R"(
    size      0x56    plate
    left      10,0    rankMark~text.value 56x28
    left      20,0    rankText~text.name 240x26
    right     20,0    benefitText~text.value 420x26
)"};

constexpr eReddotContentsType kBadges[] = {eReddotContentsType::PvpHistory, eReddotContentsType::PvpHistory_Rank};

ReddotMgr::Rule newRecords{eReddotContentsType::PvpHistory, [](auto& change, auto& unseen) {
                               if (change.event == eEventType::PvpAdd) unseen.main.push_back(change.value);
                           }};
// A rank that is better than the last one that was told.
ModelValue<uint32_t> toldRank;
ReddotMgr::Rule betterRank{eReddotContentsType::PvpHistory_Rank, [](auto& change, auto& unseen) {
                               if (change.event != eEventType::PvpRankingUpdate) return;
                               const uint32_t rank = uint32_t(change.value), before = std::exchange(*toldRank, rank);
                               if (rank && (!before || rank < before) && unseen.main.empty()) unseen.main.push_back(1);
                           }};

}  // namespace

// ---- how a fight ended

std::string_view UIPVPCommon::GetScoreWord(PvPResultType result) {
    switch (result) {
        case VICTORY:
            return GetLocaleByTid("CommonUI_0319");
        case ASSISTANCE:
            return GetLocaleByTid("Pvp_Record_0007");
        case DEFEAT:
            return GetLocaleByTid("CommonUI_0320");
        default:
            return {};
    }
}
void UIPVPCommon::Show(PvPResultType result, ui::Icon& icon, ui::Text& text) {
    const ui::Color colour = result == VICTORY      ? ui::colour::kGood
                             : result == DEFEAT     ? ui::colour::kBad
                             : result == ASSISTANCE ? ui::colour::kTeam
                                                    : ui::colour::kMute;
    icon.SetSprite(result == VICTORY      ? "trophy"
                   : result == DEFEAT     ? "icon_skull"
                   : result == ASSISTANCE ? "icon_shield"
                                          : "");
    icon.SetColor(colour);
    text.Set(GetScoreWord(result));
    text.SetColor(colour);
}
PvPResultType UIPVPCommon::ResultOf(const PvPDataSet::PvpListInfo& record) {
    using enum projectvosk_enum::ePvpResult;
    return record.ePvpResult == ePR_Win      ? VICTORY
           : record.ePvpResult == ePR_Lose   ? DEFEAT
           : record.ePvpResult == ePR_Assist ? ASSISTANCE
                                             : NONE;
}

// ---- rows

void UIPVPRecordSlot::SetData(const pvpRecordData& record) {
    const auto& info = *record.info;
    UIPVPCommon::Show(record.result, resultImage, resultText);
    date.Set(platform::ToText(ServerTime::ToDatatime(info.PvpListRegDt), "yyyy-MM-dd HH:mm"));
    const bool isInGuild = info.EnemyGuildGsn.Specified() && info.EnemyGuildGsn;
    ShowFighter({.name = std::string(info.EnemyNickname),
                 .characterTid = info.EnemyUnitId,
                 .serverId = info.EnemyChannelId,
                 .guildName = isInGuild ? std::string(info.EnemyGuildName) : std::string(),
                 .guildBack = info.EnemyGuildMarkBackgroundId,
                 .guildMark = info.EnemyGuildMarkIconId,
                 .guildLevel = uint32_t(int32_t(info.EnemyGuildLevel)),
                 .power = info.EnemyCombatPower});
    UIMgr::CreateReddotObject(&resultImage, {eReddotContentsType::PvpHistory}, {info.PvpListGsn});
    opponentInfoButton.OnClick(ui::Sound::Press, [serial = uint64_t(info.PvpListGsn)] {
        ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::PvpHistory, serial);
        if (serial) MClient::OnReqPvpRecordDetailPanelOpen(serial);
    });
}

void UIPVPRankingSlot::SetData(const PvPDataSet::PvpRankingInfo& line) {
    myRank.SetActive(line.Cuid == uint32_t(NetData::GetCharInfoCuid()));  // the record has the lower bits
    rankText.Set(line.Ranking);
    ShowFighter({.name = std::string(line.NickName),
                 .characterTid = line.CharacterTid,
                 .serverId = line.ServerId,
                 .guildName = std::string(line.GuildName),
                 .guildBack = line.GuildBackId,
                 .guildMark = line.GuildIconId,
                 .power = line.CombatPower});
    scoreText.Set(Format("{0:N0}", line.PvpPoint));
    ShowCounts(&line);
}
void UIPVPRankingSlot::EmptyMyRankSetting(const PvPDataSet::PvpRankingInfo* counts) {
    myRank.SetActive(true);
    rankText.Set(0);
    ShowFighter(Myself());
    scoreText.Set("-");
    ShowCounts(counts);
}
void UIPVPRankingSlot::ShowCounts(const PvPDataSet::PvpRankingInfo* line) {
    const auto count = [&](auto column) { return line ? uint32_t((*line).*column) : 0u; };
    using Line = PvPDataSet::PvpRankingInfo;
    countsText.Set(Format("{0} {1:N0}  {2} {3:N0}  {4} {5:N0}", UIPVPCommon::GetScoreWord(VICTORY),
                          count(&Line::WinCnt), UIPVPCommon::GetScoreWord(ASSISTANCE), count(&Line::AssistCnt),
                          UIPVPCommon::GetScoreWord(DEFEAT), count(&Line::DeathCnt)));
}

void UIPVPBenefitSlot::SetData(const RankingRewardTable& row) {
    const bool isOne = row.Ranking.size() == 1;
    rankMark.SetActive(isOne);
    rankText.SetActive(row.Ranking.size() == 2);
    rankMark.Set(row.Ranking.Get(0));
    rankText.Set(GetLocaleFormatByTid("CommonUI_1960", row.Ranking.Get(0), row.Ranking.Get(1)));
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(row.RankingRewardSkill);
    const auto* option = ability ? GetSkillAbilityOptionByTid(ability->AbilityValue.Get(0)) : nullptr;
    benefitText.Set(
        !option ? std::string()
                : Format("{0} + {1}", GetLocaleByTid(std::to_string(option->StatType)), option->FixValue.Get(0)));
}

// ---- the window

void UIPVPPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    btnInfo.OnClick(ui::Sound::Press, [] {
        UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("Pvp_Help_0000"),
                                                         GetLocaleByTid("Pvp_Help_0001"));
    });
    messageSetBtnComp.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPopUPMessagePVP>(); });
    ui::MarkForTutorial(loopRecordScroll, {.tag = "pvppanel_recordlist"});
    ui::MarkForTutorial(loopRankingScroll, {.tag = "pvppanel_rankinglist"});
    ui::MarkForTutorial(messageSetBtnComp, {.button = "PVPPanel_Btn_MessageOpen", .tag = "PVPPanel_Btn_MessageOpen"});
    for (ui::Toggle* filter : {&showVictory, &showAssistance, &showDefeat}) {
        filter->SetOnSilent(true);
        filter->OnChange(ui::Sound::Toggle, [this](bool) { RefreshRecord_Record(); });
    }
    contentMenuTab.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(std::vector<std::string>{std::string(GetLocaleByTid("Pvp_Title_0000")),
                                                                        std::string(GetLocaleByTid("Pvp_Title_0001")),
                                                                        std::string(GetLocaleByTid("Pvp_Title_0002"))}),
        [this](int tab) { ShowTab(tab); });
    for (int tab = 0; tab < 2; ++tab) UIMgr::CreateReddotObject(&contentMenuTab[tab], {kBadges[tab]});
    ui::MarkForTutorial(contentMenuTab[1], {.button = "PVPPanel_Btn_Tap1", .tag = "PVPPanel_Btn_Tap1"});
    ui::MarkForTutorial(contentMenuTab[2], {.button = "PVPPanel_Btn_Tap2", .tag = "PVPPanel_Btn_Tap2"});
    RefreshOn(events::PvPAddByRedDot);

    const auto benefits = GetRankingRewardListByRankingType(1);
    loopBenefitScroll.SetScrollItems(
        int(benefits.size()), [benefits](int at, UIPVPBenefitSlot& slot) { slot.SetData(*benefits[size_t(at)]); });
}

void UIPVPPanel::LateInit() {
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenPvp);
    shown = -1;
    contentMenuTab.SetTabSelectByIdx(0);
}

void UIPVPPanel::ShowTab(int tab) {
    if (tab == shown) return;
    LookedAt(std::exchange(shown, tab));
    Refresh();
    if (tab == 1)
        MClient::OnReqGetPvpRanking({this, [this](const auto& reply) {
                                         if (reply) RefreshRecord_Rank();
                                     }});
}

void UIPVPPanel::LookedAt(int tab) {
    if (tab == 0 || tab == 1) ReddotMgr::AllRemoveReddotContentsValue(kBadges[tab]);
}
void UIPVPPanel::OnPanelDisable() {
    LookedAt(shown);
    UIBasePanel::OnPanelDisable();
}

void UIPVPPanel::Refresh() {
    record.SetActive(shown == 0);
    ranking.SetActive(shown == 1);
    benefit.SetActive(shown == 2);
    if (shown == 0) RefreshRecord_Record();
    if (shown == 1) RefreshRecord_Rank();
}

void UIPVPPanel::RefreshRecord_Record() {
    auto records = NetData::GetPvpData().GetPvpRecordList(showVictory.IsOn(), showDefeat.IsOn(), showAssistance.IsOn());
    std::ranges::stable_sort(records, std::greater(),
                             [](const auto& each) { return int64_t(each.info->PvpListRegDt); });
    rcrdEmptyText.SetActive(records.empty());
    const int count = int(records.size());
    loopRecordScroll.SetScrollItems(
        count, [records = std::move(records)](int at, UIPVPRecordSlot& slot) { slot.SetData(records[size_t(at)]); });
}

void UIPVPPanel::RefreshRecord_Rank() {
    const PvPDataSet& data = NetData::GetPvpData();
    const auto lines = data.LoadDataPvpRankingList();
    rankEmptyText.SetActive(lines.empty());
    loopRankingScroll.SetScrollItems(int(lines.size()),
                                     [lines](int at, UIPVPRankingSlot& slot) { slot.SetData(*lines[size_t(at)]); });
    const PvPDataSet::PvpRankingInfo* mine = nullptr;
    for (const auto& line : data.LoadDataPvpRanking(data.myRank))
        if (line->Cuid == uint32_t(NetData::GetCharInfoCuid())) mine = line.Get();
    if (data.myRank && mine)
        myRangkInfo.SetData(*mine);
    else
        myRangkInfo.EmptyMyRankSetting(mine);
}
