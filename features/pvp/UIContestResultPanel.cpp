/*
 * Shows how a battle ended and leads the player out of it. Refresh reads the battle result in
 * NetData, sets it against the standing that ContestResult::Before gives, and leaves reward and
 * experience to ShowReward. For contests other than duels it also lists the own team, a
 * UIBattleArenaPlayerSlot for each fighter. Close first asks the server to leave the battle mode
 * and lets the panel go when the request has ended; outside that mode it closes at once.
 */
#include "features/pvp/UIContestResultPanel.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/requests/Battles.h"
#include "features/pvp/ContestResult.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_GroupInfoTable.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::Format;

static PanelFactory<UIContestResultPanel> factory;

static const ui::LayoutFile standingLayout{"UIContestResultPanel.standing", R"(
    size      570x170
    top       0,0     row 1  outcomeText~text.hero
    topleft   20,54   row 8  rankText~text.card rankUpDownText~text.value
    topright  20,54   row 8  scoreText~text.card scoreUpDownText~text.value
    top       0,96    row 8  cpImage@32 cpText~text.value
    top       0,136   row 6  expTitle~text.muted expText~text.value
)"};
// The offsets 130 and 14 and the width 106 are those of the power and result columns in the
// fighter layout below. Change them together, or the heads no longer stand over their columns.
static const ui::LayoutFile headLayout{"UIContestResultPanel.heads", R"(
    size      0x24
    right     130,0   powerHead~text.muted
    right     14,0    resultHead~text.muted 106x24
)"};
static const ui::LayoutFile fighter{"UIBattleArenaPlayerSlot", R"(
    size      0x56    plate
    left      12,0    OrderText~text.muted 50x24
    left      66,0    classImage@34~medal
    left      110,-11 nameText~text.name 200x24
    left      110,12  row 6  guildMark@16 guildNameText~text.muted severText~text.muted
    right     130,0   row 6  power@18 battlePowerText~text.value
    right     14,0    resultText~text.value 106x26
)"};

void UIBattleArenaPlayerSlot::InitData(const Contest& contest, int order, const NetData::BattleCharacterInfoData& who) {
    ShowFighter(FighterOf(who));
    constexpr const char* kOrders[] = {"CommonUI_0303", "CommonUI_0304", "CommonUI_0305"};
    const bool isRelay = contest.tab == BattleFieldContentType::BattleArena;
    OrderText.SetActive(isRelay);
    // There are words for the places 0 to 2; the check keeps a longer team from reading past the
    // array.
    if (isRelay && order < int(std::size(kOrders))) OrderText.SetKey(kOrders[order]);
    if (!isRelay) return resultText.Set(Format("{0}", NetData::GetBattleKillCount(who.cuid)));
    std::string rounds;
    // A result of 0 adds no word, 1 adds the word for a win and any other number the one for a
    // loss. So 1, 2, 0 gives two words with a blank between, won and then lost.
    if (const auto* results = NetData::GetAddBattleModePlayerResult(who.cuid))
        for (const int32_t result : results->result)
            if (result)
                rounds += (rounds.empty() ? "" : " ") +
                          std::string(GetLocaleByTid(result == 1 ? "CommonUI_0317" : "CommonUI_0318"));
    resultText.Set(rounds);
}

void UIContestResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    isBlockPrevBtn = true;
    closeBtn.OnClick(ui::Sound::Press, [this] { Close(); });
}

// More is better, also for ranks, of which the lower one comes first.
static void ShowChange(ui::Text& text, int64_t gain) {
    // A gain of 3 gives (▲3) in the good colour, and no change gives (-) in the muted one.
    text.Set(gain ? Format(gain > 0 ? "(▲{0})" : "(▼{0})", gain) : "(-)");
    text.SetColor(gain > 0 ? ui::colour::kGood : gain < 0 ? ui::colour::kBad : ui::colour::kMute);
}

void UIContestResultPanel::Refresh() {
    const auto& result = NetData::GetNotiBattleResultData();
    const Contest* contest = result.duel_mode_info ? FindContest(result.duel_mode_info->mode_type) : nullptr;
    // Without duel_mode_info, or with a mode that is no contest, the texts are left as they are;
    // the code below reads both without asking again.
    if (!contest) return;
    titleText.SetKey(contest->name);
    outcomeText.SetKey(result.is_win ? "CommonUI_0317" : "CommonUI_0318");
    outcomeText.SetColor(result.is_win ? ui::colour::kGold : ui::colour::kMute);
    const auto& now = *result.duel_mode_info;
    const ContestResult::Standing& before = ContestResult::Before();
    rankText.Set(GetLocaleFormatByTid("CommonUI_1452", int64_t(now.rank)));
    scoreText.Set(GetLocaleFormatByTid("CommonUI_1453", int32_t(now.score)));
    // A rank of 0 before means there is nothing to compare with, so a fixed word takes the place
    // of the arrow.
    if (before.rank) {
        // Old minus new, the other way round than for the score: from rank 12 to rank 9 is a gain
        // of 3.
        ShowChange(rankUpDownText, before.rank - now.rank);
    } else {
        rankUpDownText.SetKey("CommonUI_0263");
        rankUpDownText.SetColor(ui::colour::kMute);
    }
    // New minus old here: from 1500 to 1520 is a gain of 20.
    ShowChange(scoreUpDownText, now.score - before.score);
    ShowReward();
    const auto own = ContestResult::OwnTeam();  // a lost connection takes it from the model
    // A duel counts nobody, which switches off both the list and its heads and leaves no rows to
    // fill.
    const int shown = contest->IsDuel() ? 0 : int(own.size());
    team.SetActive(shown);
    heads.SetActive(shown);
    resultHead.SetKey(contest->tab == BattleFieldContentType::BattleArena ? "ContestUI_019" : "ContestUI_018");
    // The team is captured by value, so the rows can still reach it once Refresh has returned.
    team.Fill(shown,
              [contest, own](int at, UIBattleArenaPlayerSlot& slot) { slot.InitData(*contest, at, *own[size_t(at)]); });
}

void UIContestResultPanel::ShowReward() {
    const auto& result = NetData::GetNotiBattleResultData();
    const bool hasReward = !result.reward_item_info.empty();
    cpImage.SetActive(hasReward);
    cpText.SetActive(hasReward);
    if (hasReward) {
        // Of several rewards only the last is shown. back() needs a list that isn't empty, which
        // hasReward makes sure of.
        const auto& last = *result.reward_item_info.back();
        cpImage.SetSprite(ResourcesLoader::GetItemIconSprite(last.item_tid));
        cpText.Set(Format("{0}", int64_t(last.inc_count)));
    }
    const Battle_GroupInfoTable* group = ContestResult::OwnGroup();
    // Two choices in one: is_per_exp picks the proportion fields or the plain ones, is_win the
    // winner's or the loser's. A loss with is_per_exp takes LoseProportionExp; without a group the
    // value is 0 and the line is hidden.
    const uint64_t exp = !group              ? 0
                         : result.is_per_exp ? (result.is_win ? group->WinProportionExp : group->LoseProportionExp)
                                             : (result.is_win ? group->WinExp : group->LoseExp);
    expTitle.SetActive(exp);
    expText.SetActive(exp);
    // The number is in thousandths of a percent: 1250 reads 1.25%.
    expText.Set(Format("{0:N2}%", float(exp) / 1000));
}

// Once: the way back waits for the server, but no longer than for any answer.
void UIContestResultPanel::Close(float delayTime) {
    if (!NetData::isPVPMode()) return UIBasePanel::Close(delayTime);
    // The first call sets the flag and goes on; further presses find it set and end here, so only
    // one request is under way.
    if (std::exchange(isLeaving, true)) return;
    MClient::OnReqExitMode({this, [this, delayTime](const auto&) {
                                // The reply isn't looked at, so a failed request closes the panel
                                // too. The flag is cleared first, so that a later Close can ask
                                // again.
                                isLeaving = false;
                                UIBasePanel::Close(delayTime);
                            }});
}
