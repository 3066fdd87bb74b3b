#include "practice/game/dungeon/PveRun.h"

#include "practice/game/Giving.h"

using namespace projectvosk_messages;

namespace practice {

void PveRun::Describe(Player& to) {
    NotiChangePveModeState notice;
    notice.state_id = projectvosk_enum::ePveModeState(phase);
    if (phase == Phase::Play) notice.round_end_dt = Accounts::Now() + int64_t(SecondsLeft() * 1000);
    to.Send(std::move(notice));
}

void PveRun::Finish() {
    if (isWon) Victory::RunAll(*this);
    for (Player* player : Players()) {
        NotiPveResult notice;
        notice.is_clear = isWon;
        if (isWon) {
            notice.reward_exp = Exp();
            Reward(*player, notice);
            player->Remember();
        }
        player->Send(std::move(notice));
        if (isWon && Exp()) GiveExp(*player, Exp());
    }
}

}  // namespace practice
