/*
 * Draws the matching page of one contest and sends the player's steps: join, leave, accept or
 * decline. The matching state of the contest's battle, read afresh on each Show, decides which
 * buttons and counters appear; the handlers in ContestAnswers.cpp change that state. Show has to
 * run before Join, which reads the contest it sets. All requests share one holder, and the start
 * and ready buttons are blocked while it is busy.
 */
#include <cmath>

#include "client/model/pvp/Matching.h"
#include "client/requests/Battles.h"
#include "features/pvp/ContestPages.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using enum eMatchingState;

// The three buttons of the last row belong to different states, so Show leaves at most one of them
// visible.
static const ui::LayoutFile layout{"UIBattleArenaContent", R"(
    fill      0,0      -~section
    top       0,30     infoText~text.message 480x230
    bottom    0,140    matchingStateText~text.card 440x30
    bottom    0,112    matchingCntText~text.muted.centre 300x24
    bottom    0,186    matchingReadyBtn~button.gold 220x50
    bottom    0,36     row 12  matchingStartBtn~button.gold 220x50 matchingBtn~button.blue 180x50 matchingReadyCancleBtn~button.blue 180x50
)"};

UIBattleArenaContent::UIBattleArenaContent(ui::Node* parent, const char* name) : View(parent, name) {
    matchingStartBtn.OnClick(ui::Sound::Press, [this] { Join(); });
    matchingBtn.OnClick(ui::Sound::Press, [this] {
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1457"), PopUpBtnStyle::YESNO,
                          {Life(), [this] { asking.Run([] { return Patiently(MClient::OnReqMatchUnReg()); }); }});
    });
    // Builds the press handler for accepting and declining, which take the same two values. They
    // are read at the press, because the match is not yet known when the page is built. The sender
    // is held by reference and must outlive the page.
    const auto answer = [this](const auto& sender) {
        return [this, &sender] {
            asking.Run(
                [&] { return Patiently(sender(NetData::GetMatchingBattleTid(), NetData::GetMatchingBattleOid())); });
        };
    };
    matchingReadyBtn.OnClick(ui::Sound::Press, answer(MClient::OnReqMatchReady));
    matchingReadyCancleBtn.OnClick(ui::Sound::Press, answer(MClient::OnReqMatchReadyCancle));
}

void UIBattleArenaContent::Join() {
    // Comes before the checks, so the tickets count as looked at even if the player may not fight.
    LookedAtTickets(*contest);
    if (asking || !MayFight()) return;
    const uint32_t tid = contest->BattleTid();
    // Set before asking, because the handler of the answer sets only the state and not the battle
    // it belongs to. If the request fails, the reply below puts it back to 0.
    NetData::SetMatchingBattleTid(tid);
    asking.Run([tid] { return Patiently(MClient::OnReqMatchReg(tid)); },
               [tid](const auto& reply) {
                   NetData::SetMatchingBattleTid(reply ? tid : 0);
                   // The player is the first one waiting.
                   if (reply) NetData::SetMatchingPlayerCnt(1);
               });
}

void UIBattleArenaContent::Show(const Contest& to) {
    contest = &to;
    const uint32_t tid = to.BattleTid();
    const eMatchingState state = NetData::GetMatchingStateByTid(tid);
    const auto* record = NetData::GetDuelModeInfoData(to.mode);
    infoText.SetKey(to.helpText);
    matchingStartBtn.SetActive(state == NoneMatching);
    matchingBtn.SetActive(state == Matching);
    matchingReadyBtn.SetActive(state == MatchMaked);
    matchingReadyCancleBtn.SetActive(state == MatchMaked);
    // Without a record for the mode there are no known tickets, so the button stays blocked.
    matchingStartBtn.SetInteractable(record && record->enter_ticket_count > 0 && !asking);

    const int most = int(GetBattleMaxCntByTid(tid));
    const int count = state == MatchMaked ? NetData::GetMatchingReadyPlayerCnt() : NetData::GetMatchingPlayerCnt();
    const bool isOnTheWay = state != NoneMatching;
    matchingStateText.SetActive(isOnTheWay);
    matchingCntText.SetActive(isOnTheWay);
    // Whole-number division: with 5 players at most the half is 2, so the text changes at 3. A
    // made match has its own text whatever the count.
    matchingStateText.SetKey(state == MatchMaked ? "CommonUI_0295"
                             : count > most / 2  ? "CommonUI_0293"
                                                 : "CommonUI_0290");
    matchingCntText.Set(platform::Format("({0}/{1})", count, most));
    ShowTime();
}

// Separate from Show because it depends only on the player's readiness, the request and the
// remaining time. Once ready, the button is blocked and changes its text.
void UIBattleArenaContent::ShowTime() {
    const bool isReady = NetData::GetMyMatchingReadyState();
    matchingReadyBtn.SetInteractable(!isReady && !asking);
    // Rounded down, so 9.8 seconds left show as 9.
    matchingReadyBtn.Set(GetLocaleFormatByTid(isReady ? "CommonUI_1459" : "CommonUI_0298",
                                              std::floor(NetData::GetMatchingReadyRemainSec())));
}
