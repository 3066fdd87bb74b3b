/*
 * Shows the opponents of a duel contest and lets the player draw others. Show takes the contest
 * and fills the list from what NetData holds, Draw sends the request for opponents, and ShowTime
 * keeps the button in step with the waiting time. Show has to come before the first Draw, since
 * Draw reads the contest that Show stores.
 */
#include <algorithm>

#include "client/requests/Battles.h"
#include "features/pvp/ContestPages.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "world/stage/GameInfoBase.h"

using GameCoreGroupLowData::ConfigNumber;

static const ui::LayoutFile layout{"UICartelContents", R"(
    fill      0,0    column 8  head opponents
    centre    0,0    emptyText~text.muted.centre 500x30
)"};
static const ui::LayoutFile headLayout{"UICartelContents.head", R"(
    size      0x42
    left      4,0    listTitle~heading 300x40
    right     12,0   changeInfoButton~button.blue 180x40
)"};

UICartelContents::UICartelContents(ui::Node* parent, const char* name) : View(parent, name) {
    changeInfoButton.OnClick(ui::Sound::Press, [this] {
        if (contest) Draw(true);
    });
}

void UICartelContents::Draw(bool isChange) {
    asking.Run([this] { return Patiently(MClient::OnReqSearchMatch(contest->BattleTid())); },
               [this, isChange, asked = contest](const auto& reply) {
                   // Only a draw made with the button starts the wait. It counts for the contest
                   // that was asked about, even if another is on show by now.
                   if (isChange && reply)
                       GameInfoBase::BattleModeCountTimerStart(asked->BattleTid(),
                                                               int32_t(ConfigNumber(config::SecondsBetweenOpponents)));
                   if (asked != contest) Draw();  // the player has gone on to the other one
               });
}

void UICartelContents::Show(const Contest& to) {
    contest = &to;
    auto found = NetData::GettBattleCharacterInfoData();
    // Entries without a cuid go first; the rest are put in order of rank, so 7, 3, 7 becomes 3, 7,
    // 7 and the two sevens keep their order.
    std::erase_if(found, [](const auto& who) { return !who->cuid; });
    std::ranges::stable_sort(found, {}, [](const auto& who) { return uint64_t(who->Rank); });
    const auto* record = NetData::GetDuelModeInfoData(to.mode);
    const int32_t tickets = record ? int32_t(record->enter_ticket_count) : 0;
    // An empty list may still fill while a request is under way, so the text waits for its end.
    emptyText.SetActive(found.empty() && !asking);
    // The list is captured by value and is still there when a slot is filled later; the contest is
    // captured by reference and must outlive the list.
    opponents.SetScrollItems(
        int(found.size()),
        [found, tickets, &to](int at, UICommonBattlePlayerSlot& slot) {
            slot.InitData(to, *found[size_t(at)], tickets);
        },
        false);
    ShowTime();
}

void UICartelContents::ShowTime() {
    const int32_t wait = contest ? GameInfoBase::GetCount(contest->BattleTid()) : 0;
    // A wait of 12 greys the button and puts (12) behind its label. At 0 the number goes, but a
    // running request still keeps the button grey.
    changeInfoButton.SetInteractable(wait <= 0 && !asking);
    changeInfoButton.Set(
        wait > 0 ? platform::Format("{0} ({1})", GameCoreGroupLowData::GetLocaleByTid("CommonUI_0274"), wait)
                 : std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0274")));
}
