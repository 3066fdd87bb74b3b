/*
 * Disables a button until a moment on the server's clock and writes the time left behind its
 * caption; the countdown drives this by calling Show().
 */
#include "ui/kit/CoolTimeButton.h"

#include <cmath>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"

using GameCoreGroupLowData::GetLocaleByTid;

void CoolTimeButton::Rest(double seconds) { RestUntil(ServerTime::Now() + platform::TimeSpan::FromSeconds(seconds)); }

void CoolTimeButton::RestUntil(platform::DateTime end) {
    const platform::DateTime now = ServerTime::Now();
    end > now ? rest.Run(now, end) : rest.Stop();
}

void CoolTimeButton::SetUsable(bool to) {
    isUsable = to;
    SetInteractable(isUsable && !IsResting());
}

std::string CoolTimeButton::Wording(platform::TimeSpan left) {
    return platform::Format("{0:#,0}{1}", std::ceil(left.TotalSeconds()), GetLocaleByTid("ShopLimitTime_0005"));
}

// Goes by the text and not by IsResting(), because the countdown reports its first text before it
// runs, and the empty one at its end before it stops.
void CoolTimeButton::Show(const std::string& left) {
    SetInteractable(isUsable && left.empty());
    left.empty() ? SetKey(caption) : Set(platform::Format("{0} ({1})", GetLocaleByTid(caption), left));
}
