/*
 * Turns timetables into events and messages, and watches a made match until the player is ready or
 * the time is up. Alarms are entries in UIUpdate's list of moments; each one, when it fires, sets
 * its successor, so a single call keeps a timetable going. The match is watched by a routine
 * instead, which looks at the matching state every frame.
 */
#include "world/services/PvPMgr.h"

#include "client/model/Login.h"
#include "client/model/pvp/Matching.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "platform/scene/Routine.h"
#include "rules/time/BattleModes.h"
#include "ui/message/Messages.h"
#include "ui/message/UIUpdate.h"

using platform::DateTime;
using platform::TimeSpan;

namespace {

uint32_t logins = 0;  // each makes new alarms, and the old ones fall silent

using Next = DateTime (*)(gamedata::Number);
// Arms one alarm for the next moment that the given function finds. Min and Max mean that there is
// none, and then the chain ends. The event is held by reference, which works because those passed
// here are global objects.
void SetAlarm(eContentsType type, Next next, const Event<eContentsType>& event) {
    const DateTime moment = next(type);
    if (moment == DateTime::Min() || moment == DateTime::Max()) return;
    UIUpdate::instance()->AddDtActionDic(moment, {UIUpdate::instance(), [type, next, &event, login = logins] {
                                                      // Alarms can't be taken back, so each remembers the
                                                      // login it was made in. One from an earlier login
                                                      // does nothing and sets no successor, which keeps
                                                      // events from coming twice after a reconnection.
                                                      if (login != logins) return;
                                                      EventListner::TriggerEvent(event, type);
                                                      SetAlarm(type, next, event);
                                                  }});
}

// While a ranking is settled its battles are closed.
DateTime NextSettlement(gamedata::Number type) {
    return BattleModeHelper::GetCalculateNextOpenDT(BattleModeHelper::GetRankingType(type)).moment;
}
DateTime NextSettled(gamedata::Number type) {
    return BattleModeHelper::GetCalculateNextEndDt(BattleModeHelper::GetRankingType(type)).moment;
}

// Serves both the server's unasked message and the reply to our own request; a failed reply shows
// nothing.
void TellLate(const Reply<projectvosk_messages::ResMatchUnReg>& reply) {
    if (reply) UIMgr::Refuse("ContestSMG_001");
}

platform::RoutineHandle watch;
platform::Routine GiveBackTheMatch() {
    // The handler is tied to this entity, which lives in the routine, so the server's message is
    // heard only while the match is being watched.
    platform::Entity listener;
    // The server may see it first, and says so unasked.
    RecvHandler::AddHandlerCallBack<projectvosk_messages::ResMatchUnReg>({&listener, TellLate});
    do {
        co_await platform::NextFrame();
        // Leaves without a request once the match is no longer waiting or the player is ready. The
        // wait for a frame comes first, so at least one look is taken even if no time remains.
        if (NetData::GetMatchingState() != eMatchingState::MatchMaked || NetData::GetMyMatchingReadyState()) co_return;
    } while (NetData::GetMatchingReadyRemainSec() > 0);
    TellLate(co_await MClient::OnReqMatchUnReg());
}

LoginHook setAlarms{LoginHook::After, [](auto&) { PvPMgr::SetPvPContentsOpenAlarmTimer(); }};

}  // namespace

void PvPMgr::SetPvPContentsOpenAlarmTimer() {
    using enum eContentsType;
    // Must come before the alarms are set, as they copy the number.
    ++logins;
    for (const eContentsType type : {BattleArena, BattlefieldOfHero, BattlefieldOfHonor, ClassDuelPit}) {
        SetAlarm(type, GetNextOpenDT, events::PvPContentsOpen);
        SetAlarm(type, GetNextEndDt, events::PvPContentsClose);
        // The start of a settlement closes the battles and its end opens them, hence the events
        // are the other way round than for the timetable above.
        SetAlarm(type, NextSettlement, events::PvPContentsClose);
        SetAlarm(type, NextSettled, events::PvPContentsOpen);
    }
    for (const eContentsType type : {Verazidedoru, GoblinScout}) {
        SetAlarm(type, GetNextOpenDT, events::BossContentsOpen);
        SetAlarm(type, GetNextEndDt, events::BossContentsClose);
    }
}

void PvPMgr::RegistPreOpenBroadCast(gamedata::Number contentsType) {
    const auto* row = GameCoreGroupLowData::GetContentsMenuOpenInfoByTid(contentsType);
    const DateTime opens = GetNextOpenDT(contentsType);
    if (!row || opens == DateTime::Max()) return;
    const struct {
        const char* text;
        int minutesBefore;
    } notices[] = {{"CommonUI_1621", 10}, {"CommonUI_1622", 5}, {"CommonUI_1623", 0}};
    for (const auto& [text, minutes] : notices) {
        const DateTime moment = opens - TimeSpan::FromMinutes(minutes);
        // Skips notices whose moment has passed. For an opening at 20:00, a call at 19:52 leaves
        // out 19:50 and sets 19:55 and 20:00.
        if (moment <= ServerTime::Now()) continue;
        UIUpdate::instance()->AddDtActionDic(
            moment, {UIUpdate::instance(), [text = text, isLast = !minutes, contentsType, row] {
                         using namespace GameCoreGroupLowData;
                         UIMgr::ShowBroadCastMessage(GetLocaleFormatByTid(text, GetLocaleByTid(row->ContentsLocale)));
                         // Only the notice at the opening itself registers the next round; if the
                         // earlier ones did too, the notices would multiply.
                         if (isLast) RegistPreOpenBroadCast(contentsType);
                     }});
    }
}

void PvPMgr::RegistMatchingReadyTimer() {
    // A new match replaces the old watch, so two routines never give back a place for the same
    // player.
    watch.Stop();
    watch = platform::Routines::Start(GiveBackTheMatch());
}
