#include "ui/loading/ContestTeams.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "ui/layout/Generator.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile slot{"ContestTeamSlot", R"(
    size    340x72  plate
    left    14,0    classImage@44~medal
    left    72,-12  row 8  nameText~text.name
    left    72,12   row 6  guildMark@16 guildNameText~text.muted severText~text.muted
    right   14,0    row 6  power@18 battlePowerText~text.value
)"};
static const ui::LayoutFile layout{"ContestTeams", R"(
    left    0,0     column 8  teamA
    right   0,0     column 8  teamB
    center  0,0     row 1  versusText~text.hero
)"};

ContestTeams::ContestTeams(ui::Node* parent, const char* name) : View(parent, name) {
    versusText.Set("VS");
    SetActive(false);
}

void ContestTeams::Show() {
    const auto& teams = NetData::GetChangeBattleStateData().pvp_mode_load_ui_info;
    SetActive(NetData::isPVPMode() && teams && !teams->ateam_cha_info.empty());
    if (!IsSwitchedOn()) return;
    const auto fill = [](auto& slots, const auto& team) {
        for (int at = 0; at < slots.size(); ++at) {
            slots[at].SetActive(size_t(at) < team.size());
            if (slots[at].IsSwitchedOn()) slots[at].ShowFighter(FighterOf(*team[size_t(at)]));
        }
    };
    fill(teamA, teams->ateam_cha_info);
    fill(teamB, teams->bteam_cha_info);
    ui::Arrange(*this, {.form = ui::Form::Hud});
    SetAnchors({0.5f, 0.5f});
    SetSizeDelta({820, 400});
}
