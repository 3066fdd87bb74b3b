#pragma once
#include "core/Immortal.h"

// Ends the connection of a player who does nothing for too long, so that others find a place.
class ClientKickObserver : public Immortal<ClientKickObserver> {
public:
    void Init() override;

    void StartObserving();
    void StopObserving();
    void UpdateTime();  // the player is there

private:
    platform::Routine OnObserving();
    void EndSession();

    platform::RoutineHandle observing;
    double AddNewTime = 86400, KickTime = 0;  // in seconds of game time: who sleeps with his machine isn't idle
};
