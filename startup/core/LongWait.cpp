/*
 * Offers the player a way out when an awaited answer stays away too long. The constructor starts a
 * routine that sleeps until ten seconds have passed since the last news, shows the offer, and
 * takes it back once Heard moves that time forward.
 */
#include "startup/core/LongWait.h"

#include "gamedata/lookups/Locale.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Clock;
using platform::Until;

constexpr double kPatience = 10;

LongWait::LongWait() : LongWait("Startup_Leave", {GameCoreManager::instance(), GameCoreManager::OutGame}) {}

LongWait::LongWait(const char* wayOutKey, platform::Bound<void()> leave)
    : wayOutKey(wayOutKey), leave(std::make_shared<platform::Bound<void()>>(std::move(leave))), heardAt(Clock::Time()) {
    watch = platform::Routines::Start(Watch());
}

LongWait::~LongWait() {
    watch.Stop();
    // Withdraws only an offer of its own that still shows.
    if (isOffered) ports::OfferWayOut({}, {}, {});
}

void LongWait::Heard() { heardAt = Clock::Time(); }

platform::Routine LongWait::Watch() {
    for (;;) {
        co_await Until([this] { return Clock::Time() >= heardAt + kPatience; });
        isOffered = true;
        // The callback holds its own share of `leave`, because calling it may destroy this object.
        ports::OfferWayOut(GetLocaleByTid("Startup_StillTrying"), GetLocaleByTid(wayOutKey),
                           {GameCoreManager::instance(), [leave = leave] { (*leave)(); }});
        co_await Until([this] { return Clock::Time() < heardAt + kPatience; });
        isOffered = false;
        ports::OfferWayOut({}, {}, {});
    }
}
