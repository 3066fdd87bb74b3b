/*
 * Holds the fixed table of contests and the lookups into it by mode, by tab and by the current
 * battle. The lookups return pointers to the table's own rows, so these stay valid for the whole
 * run and can be compared to tell contests apart. MayFight is the common check before a battle and
 * tells the player the first reason against it.
 */
#include "features/pvp/Contests.h"

#include <algorithm>
#include <cmath>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Inventory.h"
#include "client/model/pvp/Matching.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eContentsType;
using enum BattleFieldContentType;
using Badge = eReddotContentsType;

namespace {

// The values follow the order of the members in Contest, and five neighbouring ones are plain
// text, so a swapped pair would still compile. Tabs and modes must be unique, as a lookup stops at
// the first match.
constexpr Contest kContests[] = {
    {Cartel, eContentsType_1vs1AI, Badge::PvpContents1vs1AI, "duelPit_btn_tab", "ContestTab_01", "Challenge_000",
     "CommonUI_1460", "ContestTab_01", "ContestInfo_01"},
    {Strongest, eContentsType_1vs1AIClass, Badge::PvpContents1vs1AIClass, "classDuelPit_btn_tab", "ContestTab_05",
     "ChooseStrongest_000", "CommonUI_1461", "ContestTab_05", "ContestInfo_05"},
    {BattleArena, eContentsType_3vs3Relay, Badge::PvpContents3vs3Relay, "battleArena_btn_tab", "ContestTab_02",
     "HemicycleUI_000", "CommonUI_1462", "CommonUI_1454", "ContestInfo_02"},
    {HallOfWarriors, eContentsType_3vs3, Badge::PvpContents3vs3, "battlefieldOfHero_btn_tab", "ContestTab_06",
     "FieldOfHero_000", "CommonUI_1463", "CommonUI_1455", "ContestInfo_06"},
    {Honor, eContentsType_5vs5, Badge::PvpContents5vs5, "battlefieldOfHonor_btn_tab", "ContestTab_04",
     "FieldOfHonor_000", "CommonUI_1464", "CommonUI_1456", "ContestInfo_04"},
};

// Compares the given member of each row with the value; null if none has it.
const Contest* Find(auto member, auto value) {
    const auto found = std::ranges::find(kContests, value, member);
    return found == std::end(kContests) ? nullptr : found;
}

}  // namespace

bool Contest::IsDuel() const { return tab == Cartel || tab == Strongest; }
uint32_t Contest::BattleTid() const {
    const Battle_InfoTable* row = GetBattleInfoContentsType(mode);
    // 0 when the tables have no battle for the mode.
    return row ? row->TID : 0;
}

const Contest* FindContest(projectvosk_enum::eContentsType mode) { return Find(&Contest::mode, mode); }
const Contest* ContestAt(BattleFieldContentType tab) { return Find(&Contest::tab, tab); }
// Goes from the battle's number to its row and from the row's content type to the contest. Null if
// either step finds nothing, so callers must check.
const Contest* CurrentContest() {
    const Battle_InfoTable* row = GetBattleInfoByTid(NetData::BattleTid);
    return row ? FindContest(projectvosk_enum::eContentsType(row->ContentsType)) : nullptr;
}

bool MayFight() {
    constexpr int kFullBag = 90;  // percent
    const double load = NetData::InventoryWeightRatio();
    // A ratio that isn't finite is skipped, since turning it into an int would be undefined. The
    // percentage is cut, not rounded: 0.899 gives 89 and passes, 0.95 gives 95 and is refused. A
    // full bag is named before a party or guild raid party.
    const char* refusal = std::isfinite(load) && int(load * 100) >= kFullBag                 ? "CommonUI_0661"
                          : UIPartyManager::hasNormalParty() || NetData::HaveGuildRaidPary() ? "CommonSMG_0004"
                                                                                             : nullptr;
    if (refusal) {
        UIPopUp::SetPopup(GetLocaleByTid(refusal), PopUpBtnStyle::OK);
        return false;
    }
    // Checked last: a player who is already being matched gets a short message instead of a window
    // to confirm.
    if (NetData::GetMatchingState() == eMatchingState::NoneMatching) return true;
    UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1450"), eMsgPriority::Immediately);
    return false;
}

std::string RankText(int64_t rank) { return rank ? platform::Format("{0:N0}", rank) : "-"; }
