/*
 * Finds the parts of start-up that sit on the manager's own object, and ends the program, at once
 * or after a last message. The bridge to the device is made when first asked for; the groups are
 * only looked up, since RunGroup adds each when its turn comes.
 */
#include "startup/core/GameCoreManager.h"

#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/content/GameCoreGroupJson.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"

using GameCoreGroupLowData::GetLocaleByTid;

GameCoreNative* GameCoreManager::GetGameCoreNative() { return Owner()->GetOrAdd<GameCoreNative>(); }
GameCoreGroupAuth* GameCoreManager::GetGameCoreGroupAuth() const { return Owner()->Get<GameCoreGroupAuth>(); }
GameCoreGroupJson* GameCoreManager::GetGameCoreGroupJson() const { return Owner()->Get<GameCoreGroupJson>(); }
GameCoreGroupAssetBundle* GameCoreManager::GetGameCoreGroupAssetBundle() const {
    return Owner()->Get<GameCoreGroupAssetBundle>();
}

void GameCoreManager::OutGame() { platform::FrameLoop::AskToQuit(); }

void GameCoreManager::ShowGameOutPopup() { ShowLastPopup(GetLocaleByTid("CommonUI_0761")); }

void GameCoreManager::ShowErrorPopup(int32_t kickType) {
    // A type that isn't listed, such as 1 or 8, opens no popup, yet the steps before the loop
    // still run for it.
    struct {
        int32_t kickType;
        const char* textKey;
    } constexpr kTexts[] = {
        {0, "CommonUI_0863"}, {2, "UserBan_0102"}, {3, "UserBan_0103"}, {4, "UserBan_0104"},
        {5, "UserBan_0105"},  {6, "UserBan_0106"}, {7, "UserBan_0107"}, {9, "CommonUI_2040"},
    };
    if (isTestMode) platform::Log::Info("Core", ">>>>>>>> ShowErrorPopup {}", kickType);
    // This method is static and may run without a manager; then there is no reconnection to end.
    if (GameCoreManager* core = Existing()) core->EndReconnection();  // its wait sign would cover the message
    ports::ShowIndicator(false);
    for (const auto& text : kTexts)
        if (text.kickType == kickType) ShowLastPopup(GetLocaleByTid(text.textKey));
}
