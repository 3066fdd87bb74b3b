/*
 * Each time its object is enabled, starts the wait for removal afresh; a loop or a delay of zero
 * or less starts none.
 */
#include "world/effects/QVObjectDestroyer.h"

#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

void QVObjectDestroyer::OnEnable() {
    StopRoutine("delay");
    if (bLoop || removeDelay <= 0) return;
    After(removeDelay, "delay", [this] {
        if (isNotWithDraw) return;
        if (auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle()) assets->ReleaseObject(Owner());
    });
}
