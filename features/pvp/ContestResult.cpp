/*
 * Takes in the result of a battle and answers questions about it for the window that shows it
 * later. Keep writes rewards, experience, kills and standing into the model at once, after setting
 * aside the standing from before the battle. OwnTeam and OwnGroup read the stored result rather
 * than an argument, so they speak of the last battle. ShowMissed opens the window for a result
 * that came in the background.
 */
#include "features/pvp/ContestResult.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/BattleState.h"
#include "client/reddot/BadgeEvents.h"
#include "features/pvp/Contests.h"
#include "features/pvp/UIContestResultPanel.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/rows/Battle_GroupInfoTable.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "ui/panel/UIMgr.h"

using namespace NetData;

namespace {

// Changes only with a result that has a standing; after other battles it keeps the earlier one.
ModelValue<ContestResult::Standing> before;

// Null when the player isn't in that team.
const BattleCharacterInfoData* FindMe(const RecordList<BattleCharacterInfoData>& team) {
    return FindIn<&BattleCharacterInfoData::cuid>(team, GetCharInfoCuid());
}

// As the model has it; after a new login, as the player went into the battle.
ContestResult::Standing StandingIn(eContentsType mode) {
    // Tries the record of the last result, then the contest's record if the first is missing or
    // has no rank, then the player's entry in the stored teams. If nothing is found, rank and
    // score are 0.
    const DuelModeInfoData* record = GetDuelModeInfoDataResult(mode);
    if (!record || !record->rank) record = GetDuelModeInfoData(mode);
    if (record) return {record->rank, record->score};
    const auto* me = FindMe(ContestResult::OwnTeam());
    return me ? ContestResult::Standing{int64_t(me->Rank), int32_t(me->ModePoint)} : ContestResult::Standing();
}

// Those who fought the last round of a relay won or lost it with the battle.
void KeepLastRound(bool isWin) {
    // The exchange empties the list while handing it over, so a round is counted once even if
    // another result follows.
    for (const uint64_t fighter : std::exchange(*roundPlayerCuids, {})) {
        const bool isOurs = FindIn<&BattleCharacterInfoData::cuid>(ContestResult::OwnTeam(), fighter);
        // 1 for a win, 2 for a loss. Ours with a won battle, or theirs with a lost one, gives 1;
        // the two mixed cases give 2.
        AddBattleModePlayerResultData(fighter, isOurs == isWin ? 1 : 2);
    }
}

}  // namespace

const ContestResult::Standing& ContestResult::Before() { return before; }

const RecordList<BattleCharacterInfoData>& ContestResult::OwnTeam() {
    // Static, because the method returns a reference and needs an empty list that outlives the
    // call.
    static const RecordList<BattleCharacterInfoData> none;
    const auto& teams = GetNotiBattleResultData().pvp_mode_load_ui_info;
    if (!teams) return none;
    // The player's side can be either team, so it is found by looking for the player in both.
    return FindMe(teams->bteam_cha_info)   ? teams->bteam_cha_info
           : FindMe(teams->ateam_cha_info) ? teams->ateam_cha_info
                                           : none;
}

const Battle_GroupInfoTable* ContestResult::OwnGroup() {
    const auto& mode = GetNotiBattleResultData().duel_mode_info;
    const auto* me = FindMe(OwnTeam());
    const Battle_InfoTable* battle = mode ? GameCoreGroupLowData::GetBattleInfoContentsType(mode->mode_type) : nullptr;
    if (!me || !battle) return nullptr;
    // The lower bound belongs to the group and the upper one to the next: with 1000 to 1500, 1000
    // points fit and 1500 don't. Rows without exactly two bounds are passed over.
    for (const auto* row : GameCoreGroupLowData::GetBattleGroupByTid(battle->BattleGroupTID))
        if (row->ScoreRange.size() == 2 && row->ScoreRange[0] <= me->ModePoint && me->ModePoint < row->ScoreRange[1])
            return row;
    return nullptr;
}

void ContestResult::Keep(const NotiBattleResultData& result) {
    AddBattleRankingInfoData(result);
    // Must come before the new standing is stored below, since StandingIn reads the very records
    // that are replaced there.
    if (result.duel_mode_info) before = StandingIn(result.duel_mode_info->mode_type);
    for (const auto& reward : result.reward_item_info)
        AddItemData(reward->item_tid, uint64_t(reward->result_count), false);
    // An experience of 0 leaves the player's value untouched.
    if (result.result_exp) SetCharInfoExp(uint64_t(result.result_exp));
    ClearBattleKillCountInfoData();  // who beat nobody isn't named
    for (const auto& kills : result.kill_count_info) AddBattleKillCountInfoData(kills);
    KeepLastRound(result.is_win);
    // A battle without a standing ends here, with its rewards, kills and last round already kept.
    if (!result.duel_mode_info) return;
    // The standing goes on, such as into a new season, while the result waits to be looked at.
    const protocol::Shared standing(new DuelModeInfoData(*result.duel_mode_info));
    AddDuelModeInfoDataResult(standing);
    KeepStanding(standing);
    Tell(events::PvpContentsInfoUpdateByRedDot, uint64_t(eContentsType(standing->mode_type)));
}

void ContestResult::ShowMissed(eContentsType mode) {
    NotiBattleResultData& result = m_NotiBattleResultData;
    if (!result.is_background_result || !result.duel_mode_info || result.duel_mode_info->mode_type != mode) return;
    // Cleared before the window opens, so the same result isn't shown again at the next look.
    result.is_background_result = false;
    UIMgr::OpenPanel<UIContestResultPanel>();
}
