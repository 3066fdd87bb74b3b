/*
 * Tells a player in the field which battles are open and leads them through matching. Refresh
 * picks the display by the matching state: alarms for open battles while nothing is being matched,
 * a state line during matching, and a call to enter once a match is made. During that call a
 * routine named "MatchReadyTime" keeps the button's seconds up to date. Counts and times come from
 * NetData, and events bring on the next Refresh.
 */
#include "hud/battle/UIHudBattleFieldGroup.h"

#include <cmath>

#include "client/model/character/CharInfo.h"
#include "client/requests/Battles.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/time/BattleModes.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/layout/LayoutFile.h"
#include "world/services/PvPMgr.h"

using namespace GameCoreGroupLowData;

namespace {

const ui::LayoutFile layout{"UIHudBattleFieldGroup", R"(
    size    640x380
    top     -110,0  openAlarmRondo~none 364x88
    top     -84,0   matchingStateAlramObj
    centre  0,60    centerObj
)"};
const ui::LayoutFile alarm{"UIHudBattleFieldAlarmObj", R"(
    size  178x40
    fill  0,0     alarmBtn~hud.plate
    left  6,0     alarmIcon@20
    left  32,-8   alarmText 144x18
    left  32,9    alarmCntText~hud.line 144x17
)"};
const ui::LayoutFile call{"UIHudBattleFieldGroup.centerObj", R"(
    size    360x176  plate
    top     0,16     centerTitleText~text.card 340x26
    top     0,50     centerNoticeText~text.cell 340x20
    top     0,78     centerCntText~text.cell 340x20
    bottom  0,16     centerEnterBtn~button.gold 180x42
)"};

// Three players of ten read "(3/10)". The most comes from the battle being matched, so this makes
// sense only during matching.
std::string CountText(int count) {
    return platform::Format("({0:N0}/{1:N0})", count, GetBattleMaxCntByTid(NetData::GetMatchingBattleTid()));
}

}  // namespace

UIHudBattleFieldAlarmObj::UIHudBattleFieldAlarmObj(Node* parent, const char* name) : View(parent, name) {
    // The type is read at the press and not here, so a slot that Init has given another battle
    // opens the new one.
    alarmBtn.OnClick(ui::Sound::Press, [this] {
        if (UILogic::Passes(UILogic::MayOpen(type))) UILogic::OpenContent(type);
    });
}
void UIHudBattleFieldAlarmObj::Init(eContentsType to) {
    type = to;
    // A type without a row leaves icon and name empty.
    const ContentsMenuOpenTable* row = GetContentsOpenInfoByContentsType(type);
    alarmIcon.SetSprite(row ? row->ContentIcon : "");
    alarmText.Set(row ? GetLocaleByTid(row->ContentsLocale) : "");
    alarmCntText.SetKey("CommonUI_0270");
}

void UIHudBattleFieldGroup::Wire() {
    // Two alarms of 178 and the gap of 6 make 362, which fits the list's 364. Two rows of 40 with
    // the same gap make 86 of its 88, so all four watched battles have room.
    openAlarmRondo.SetColumns(2);
    openAlarmRondo.SetSpacing(6);
    centerEnterBtn.OnClick(ui::Sound::Press, [] {
        // Both ids are read at the press, so they belong to the match of that moment.
        MClient::OnReqMatchReady(NetData::GetMatchingBattleTid(), NetData::GetMatchingBattleOid());
    });
    RedrawOn(events::MatchingStateChange, events::MatchingPlayerCntChange, events::MatchingReadyPlayerCntChange,
             events::PvPContentsOpen, events::PvPContentsClose, events::LevelUp, events::UpdateParty,
             NetData::PartyChangeEvent);
}

void UIHudBattleFieldGroup::Refresh(HUDType type) {
    constexpr eContentsType kWatched[] = {eContentsType::BattleArena, eContentsType::BattlefieldOfHero,
                                          eContentsType::BattlefieldOfHonor, eContentsType::ClassDuelPit};
    SetActive(type == HUDType::InField);
    const eMatchingState state = NetData::GetMatchingState();
    std::vector<eContentsType> open;
    // A battle has to pass all four checks below to be listed. Outside this state the list stays
    // empty and hides.
    if (state == eMatchingState::NoneMatching && !UIPartyManager::IsInParty())  // whose members can't join
        for (const eContentsType each : kWatched)
            if (UILogic::HasContent(each) && GetContentsIsOpenByContentsType(each) &&
                PvPMgr::IsContentsOpenTimeCheck(each) && BattleModeHelper::WhyClosed(each).empty())
                open.push_back(each);
    openAlarmRondo.SetActive(!open.empty());
    // Taken before the call, since its lambda moves the list away and the order of arguments isn't
    // fixed.
    const int count = int(open.size());
    openAlarmRondo.SetScrollItems(
        count, [open = std::move(open)](int at, UIHudBattleFieldAlarmObj& slot) { slot.Init(open[size_t(at)]); },
        false);
    // Stays on when a match is made, so the state line and the call in the centre show together.
    matchingStateAlramObj.SetActive(state != eMatchingState::NoneMatching);
    centerObj.SetActive(state == eMatchingState::MatchMaked);
    if (state != eMatchingState::NoneMatching) ShowMatching();
    // Comes before the return below, or the routine would run on after the match is entered or
    // called off. It also keeps a second refresh from starting another.
    Stop();
    if (state != eMatchingState::MatchMaked) return;
    centerCntText.Set(CountText(NetData::GetMatchingReadyPlayerCnt()));
    // Begins at once and repeats ten times a second, so the whole seconds shown change almost on
    // time.
    panel.Every(0, 0.1, "MatchReadyTime", [this] { ShowReadyTime(); });
}
void UIHudBattleFieldGroup::Stop() { panel.StopRoutine("MatchReadyTime"); }

void UIHudBattleFieldGroup::ShowMatching() {
    const int found = NetData::GetMatchingPlayerCnt(),
              most = int(GetBattleMaxCntByTid(NetData::GetMatchingBattleTid()));
    // Init writes a name and a standard text of its own, so it must come before the two texts
    // below, which replace them. Without a row the icon stays as it was.
    if (const Battle_InfoTable* battle = GetBattleInfoByTid(NetData::GetMatchingBattleTid()))
        matchingStateAlramObj.Init(eContentsType(battle->ContentsType));
    // With room for 10, the first text is for 10 found, the second for 6 to 9 and the third for up
    // to 5. Half of an odd number is rounded down: of 5, the second begins at 3.
    matchingStateAlramObj.alarmText.SetKey(found >= most      ? "CommonUI_0296"
                                           : found > most / 2 ? "CommonUI_0293"
                                                              : "CommonUI_1559");
    matchingStateAlramObj.alarmCntText.Set(CountText(found));
}
void UIHudBattleFieldGroup::ShowReadyTime() {
    const bool isReady = NetData::GetMyMatchingReadyState();
    // Who has agreed can't press again; the button then only shows the time.
    centerEnterBtn.SetInteractable(!isReady);
    // Rounded down, so 7.9 seconds show as 7. The seconds go into either text.
    centerEnterBtn.Set(GetLocaleFormatByTid(isReady ? "CommonUI_1459" : "CommonUI_0298",
                                            std::floor(NetData::GetMatchingReadyRemainSec())));
}
