/*
 * Shows the two teams of a contest while it loads. ContestTeams::Show reads the load info in the
 * battle state, switches the whole view on or off by it, and hands the fighters of either team to
 * the slots, which write their own texts. The view starts hidden, so nothing is seen until a call
 * finds a contest.
 */
#include "ui/loading/ContestTeams.h"

#include <algorithm>
#include <functional>

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/layout/Generator.h"
#include "ui/layout/LayoutFile.h"

using GameCoreGroupLowData::GetLocaleFormatByTid;

static const ui::LayoutFile slot{"ContestTeamSlot", R"(
    size    420x72  plate
    left    14,0    classImage@44~medal
    left    72,-12  row 8  OrderText~text.muted nameText~text.name severText~text.muted
    left    72,12   row 6  guildMark@16 guildNameText~text.muted 150x18
    right   14,-12  row 6  power@18 battlePowerText~text.value
    right   14,12   row 10 rankText~text.muted ScoreText~text.muted
)"};
static const ui::LayoutFile layout{"ContestTeams", R"(
    left    0,0     column 8  teamA
    right   0,0     column 8  teamB
    center  0,0     row 1  versusText~text.hero
    bottom  0,0     loadingNotiText~text.card 500x30
)"};

void ContestTeamSlot::Show(const NetData::BattleCharacterInfoData& who, int turn) {
    ShowFighter(FighterOf(who));
    constexpr const char* kTurns[] = {"CommonUI_0303", "CommonUI_0304", "CommonUI_0305"};
    // Only the 3vs3 relay numbers its fighters, and there are three labels: a turn of 3 or 4
    // leaves the text off, and the check below then keeps kTurns from being read past its end.
    OrderText.SetActive(NetData::gameModeType == NetData::eContentsType::eContentsType_3vs3Relay &&
                        turn < int(std::size(kTurns)));
    if (OrderText.IsSwitchedOn()) OrderText.SetKey(kTurns[turn]);
    // A rank of 0 is shown as a dash.
    rankText.Set(GetLocaleFormatByTid("CommonUI_1452", who.Rank ? platform::Format("{0:N0}", who.Rank) : "-"));
    ScoreText.Set(GetLocaleFormatByTid("CommonUI_1453", platform::Format("{0:N0}", who.ModePoint)));
}

ContestTeams::ContestTeams(ui::Node* parent, const char* name) : View(parent, name) {
    versusText.Set("VS");
    SetActive(false);
}

void ContestTeams::Show() {
    const auto& teams = NetData::GetChangeBattleStateData().pvp_mode_load_ui_info;
    // A missing teams pointer switches the view off, so the return below must stay ahead of the
    // first use of its lists.
    SetActive(NetData::isPVPMode() && teams && !teams->ateam_cha_info.empty());
    if (!IsSwitchedOn()) return;
    // The team comes in by value: sorting it leaves the order in the battle state alone.
    const auto fill = [](auto& slots, auto team) {
        // Strongest first, and equals keep their order. Other modes keep the order as it came,
        // which the relay's turn labels count by.
        if (NetData::isTeamPVPMode())
            std::ranges::stable_sort(team, std::greater(), [](const auto& who) { return uint64_t(who->BattlePoint); });
        for (int at = 0; at < slots.size(); ++at) {
            // A team of 3 switches slots 3 and 4 off, which may still hold fighters of an earlier
            // contest.
            slots[at].SetActive(size_t(at) < team.size());
            if (slots[at].IsSwitchedOn()) slots[at].Show(*team[size_t(at)], at);
        }
    };
    fill(teamA, teams->ateam_cha_info);
    fill(teamB, teams->bteam_cha_info);
    ui::Arrange(*this, {.form = ui::Form::Hud});
    SetAnchors({0.5f, 0.5f});
    SetSizeDelta({920, 460});
}
