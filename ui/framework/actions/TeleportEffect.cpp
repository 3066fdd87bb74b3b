/*
 * Ends automatic walking, plays the departure effect where the player stood, and clears the
 * teleport flag 0.3 seconds later.
 */
#include "ui/framework/actions/TeleportEffect.h"

#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"

platform::Routine UITeleportHelper::TeleportEffectUpdate(platform::Vector3 from) {
    ports::FinishAutoMove();
    ports::StartEffect("Fx_Return_Start", {.on = {}, .at = from}, 1);
    co_await platform::Seconds(0.3);
    NetClientData::SetIsTeleport(false);
}
