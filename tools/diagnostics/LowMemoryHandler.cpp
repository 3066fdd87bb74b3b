/*
 * Has the game's asset bundle release unused assets when the platform reports low memory or the
 * program loses focus, and does nothing while there is no bundle.
 */
#include "tools/diagnostics/LowMemoryHandler.h"

#include "platform/usage/Usage.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

void LowMemoryHandler::Init() {
    Immortal::Init();
    platform::LowMemory::Listen({this, [] { ReleaseUnusedMemory(); }});
}

void LowMemoryHandler::OnFocus(bool focused) {
    if (!focused) ReleaseUnusedMemory();
}

void LowMemoryHandler::ReleaseUnusedMemory() {
    if (auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle()) assets->ReleaseUnusedAssets();
}
