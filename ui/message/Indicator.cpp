#include "ui/message/Indicator.h"

#include <algorithm>
#include <map>

#include "core/Immortal.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"

namespace {

struct ServerIndicatorCntData {
    int SendCnt = 0;    // not yet answered
    double SendDT = 0;  // when the last of them went out
};

// Dropped with the world, like the requests that it counts.
struct PendingRequests : Immortal<PendingRequests> {
    std::map<std::string, ServerIndicatorCntData, std::less<>> byName;
};

constexpr float kServerLifeTime = 10, kEndless = 9999;
constexpr double kTooOld = 5;  // seconds after which a request no longer holds the sign

// Whoever else waits or is done meanwhile, a reconnection has its sign until it ends.
bool IsKept() { return GameCoreManager::instance()->IsReconnecting(); }

}  // namespace

void UIMgr::EnableIndicatorByServer(bool show, std::string_view packetName, float startDelay) {
    if (platform::LowerCase(packetName).find("noti_") != std::string::npos) return;
    auto& pending = PendingRequests::instance()->byName;
    double now = platform::Clock::Time();
    if (show) {
        ServerIndicatorCntData& data = pending[std::string(packetName)];
        ++data.SendCnt;
        data.SendDT = now;
        OpenPanel<UIIndicatorPanel>(startDelay, IsKept() ? kEndless : kServerLifeTime);
        return;
    }
    if (auto known = pending.find(packetName); known != pending.end()) --known->second.SendCnt;
    bool waits = std::ranges::any_of(
        pending, [now](const auto& entry) { return entry.second.SendCnt > 0 && entry.second.SendDT + kTooOld > now; });
    if (waits) return;
    pending.clear();
    if (!IsKept()) Close<UIIndicatorPanel>();
}

void UIMgr::EnableIndicator(bool show, float imageDelay, float lifeTime) {
    if (show) {
        OpenPanelUnder<UIIndicatorPanel>(GetUIIndicatorFrameParent(), imageDelay, IsKept() ? kEndless : lifeTime);
        return;
    }
    if (IsKept()) return;
    auto& pending = PendingRequests::instance()->byName;
    if (std::ranges::any_of(pending, [](const auto& entry) { return entry.second.SendCnt > 0; })) {
        // It stays for their answers, no longer than it would have for them alone.
        if (isOpenPanel<UIIndicatorPanel>()) OpenPanel<UIIndicatorPanel>(imageDelay, kServerLifeTime);
        return;
    }
    pending.clear();
    Close<UIIndicatorPanel>();
}
