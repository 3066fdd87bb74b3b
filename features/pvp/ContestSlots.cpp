/*
 * Shows the player's own standing in a contest and the opponents who can be challenged, and sends
 * the requests behind their buttons. The player's slot is given a contest by SetData, and its
 * buttons work on that contest from then on. A ranking that is still fresh opens directly,
 * otherwise it is asked for first and opens with the reply. A challenge passes MayFight and a
 * question to the player before the match is requested.
 */
#include "features/pvp/ContestSlots.h"

#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "features/pvp/ContestPopups.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "platform/text/Format.h"
#include "rules/time/BattleModes.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using platform::Format;

namespace {

// The three buttons count from the bottom, 48 apart and 42 high, which leaves a gap of 6.
const ui::LayoutFile own{"UIBattleFieldPlayerInfoSlot", R"(
    size      300x0   section
    top       0,22     classImage@80~medal
    top       0,108    nameText~text.card 280x30
    top       0,138    severText~text.muted.centre 280x22
    top       0,164    row 8  guildMark@24 guildNameText~text.value
    top       0,194    row 6  power@20 battlePowerText~text.value
    topleft   30,236   rankNameText~text.caption 100x26
    topright  30,236   rankText~text.value 120x26
    topleft   30,266   scoreNameText~text.caption 100x26
    topright  30,266   ScoreText~text.value 120x26
    bottom    0,118    infoButton~button.blue 252x42
    bottom    0,70     rewardInfoButton~button.blue 252x42
    bottom    0,22     rewardOpenButton~button.gold 252x42
)"};
// The two lines of text sit 13 above and 13 below the middle.
const ui::LayoutFile opponent{"UICommonBattlePlayerSlot", R"(
    size      0x72    plate
    left      14,0    classImage@44~medal
    left      68,-13  nameText~text.name 180x26
    left      68,13   row 6  guildMark@18 guildNameText~text.muted severText~text.muted
    right     142,-13 row 6  power@18 battlePowerText~text.value
    right     142,13  row 12  rankText~text.muted ScoreText~text.muted
    right     12,0    playButton~button.small 118x40
)"};

// Other rankings come when they are old, or when they were settled since.
bool IsRankingFresh(const Contest& contest) {
    const auto settled = BattleModeHelper::GetAdjustmentDayEndDT(BattleModeHelper::GetRankingType(contest.mode));
    // A settlement outdates whatever was loaded before it, even during the pause. Settled at 5:00
    // and loaded at 4:50, the ranking is asked for again at 5:10; loaded at 5:05, it goes on to
    // the check of the pause.
    if (ServerTime::Now() >= settled && NetData::GetBattleRankingInfoGetDt(contest.BattleTid()) < settled) return false;
    constexpr int64_t kUsual = 600'000;
    const auto* row = GameCoreGroupLowData::GetRankingInfosByContentsType(contest.mode).First();
    // The key contains the contest's battle, so contests pause separately. Without a row in the
    // table the usual time applies.
    const auto pause = TimeEventAlarm::GetRefreshTime(row ? int64_t(row->UpdateCycleTime) : kUsual,
                                                      Format("BattleRankCoolTime{0}", contest.BattleTid()));
    // An empty list is never fresh, so a pause can't lead to an empty window.
    return pause.isCoolTime && !NetData::GetBattleRankingInfoDataList().empty();
}

}  // namespace

UIBattleFieldPlayerInfoSlot::UIBattleFieldPlayerInfoSlot(ui::Node* parent, const char* name)
    : FighterFace(parent, name) {
    // The handlers are set once and read the contest at the time of the click, so SetData needn't
    // set them again.
    infoButton.OnClick(ui::Sound::Press, [this] { ShowRanking(); });
    rewardInfoButton.OnClick(ui::Sound::Press, [this] {
        if (contest) UIMgr::OpenPanel<UICartelRewardPopUp>(uint32_t(contest->mode));
    });
    rewardOpenButton.OnClick(ui::Sound::Press, [this] { TakeReward(); });
}

// Keeps the address of the contest, which must therefore outlive the slot; the rows that
// FindContest and ContestAt return do. Without a record the slot shows no rank and a score of 0.
void UIBattleFieldPlayerInfoSlot::SetData(const Contest& to) {
    contest = &to;
    const auto* record = NetData::GetDuelModeInfoData(to.mode);
    ShowFighter(Myself());
    rankText.Set(RankText(record ? int64_t(record->rank) : 0));
    ScoreText.Set(Format("{0:N0}", record ? int32_t(record->score) : 0));
    // Also off while a request runs, so that a reward isn't asked for twice.
    rewardOpenButton.SetInteractable(record && record->can_recv_reward && !asking);
    UIMgr::CreateReddotObject(&rewardOpenButton, {to.badge}, {kHasReward});
    // The news of a rank is kept among the sub values under the mode's number, whereas a waiting
    // reward is a main value. Hence the different kind of check.
    UIMgr::CreateReddotObject(&infoButton, {to.badge})
        ->Init({to.badge}, {uint64_t(to.mode)}, eCheckValueType::SubValue);
}

void UIBattleFieldPlayerInfoSlot::ShowRanking() {
    if (!contest || asking) return;
    if (IsRankingFresh(*contest)) return void(UIMgr::OpenPanel<UICartelRankingPopup>());
    asking.Run([this] { return Patiently(MClient::OnReqBattleRanking(contest->BattleTid())); },
               [asked = contest](const auto& reply) {
                   // The player may have gone to another contest while waiting. The ranking window
                   // shows the current one, so a late reply for the former contest opens nothing.
                   if (reply && asked == CurrentContest()) UIMgr::OpenPanel<UICartelRankingPopup>();
               });
}

void UIBattleFieldPlayerInfoSlot::TakeReward() {
    if (!contest) return;
    asking.Run([this] { return MClient::OnReqBattleRankReward(contest->BattleTid()); },
               [](const auto& reply) {
                   // The window takes the reward from the model, so the reply only has to have
                   // succeeded.
                   if (reply) UIMgr::OpenPanel<UICartelRewardResultPopUp>();
               });
}

void UICommonBattlePlayerSlot::InitData(const Contest& contest, const NetData::BattleCharacterInfoData& who,
                                        int32_t tickets) {
    ShowFighter(FighterOf(who));
    using GameCoreGroupLowData::GetLocaleByTid;
    rankText.Set(Format("{0} {1}", GetLocaleByTid("CommonUI_1922"), RankText(int64_t(who.Rank))));
    ScoreText.Set(Format("{0} {1:N0}", GetLocaleByTid("CommonUI_0277"), who.ModePoint));
    playButton.SetInteractable(tickets > 0);
    // The opponent's number is copied, because the data may be gone by the click. The contest is
    // held by reference and has to outlive the slot.
    playButton.OnClick(ui::Sound::Press, [this, &contest, cuid = uint64_t(who.cuid)] { Challenge(contest, cuid); });
}

void UICommonBattlePlayerSlot::Challenge(const Contest& contest, uint64_t cuid) {
    // Comes before the checks, so trying to fight ends today's ticket badge even if the player is
    // refused or answers no.
    LookedAtTickets(contest);
    if (!MayFight()) return;
    // The function holds copies of both numbers, so the answer concerns the opponent who was
    // clicked, whatever the slot shows by then.
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1449"), PopUpBtnStyle::YESNO,
                      {Life(), [tid = contest.BattleTid(), cuid] { MClient::OnReqAiMatch(tid, cuid); }});
}
