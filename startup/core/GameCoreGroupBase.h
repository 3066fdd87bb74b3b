#pragma once
#include <string>

#include "core/GameCoreSetting.h"
#include "platform/scene/Component.h"
#include "platform/scene/Routine.h"
#include "startup/core/LongWait.h"

// How a start-up group ended: with its done code, or with a failure and what happened.
struct GameCoreOutcome {
    GameCoreSetting::eGameCoreErrorCode code;
    std::string reason;
};

// The group told the player itself, in a popup that ends the program.
constexpr auto kPlayerWasTold = GameCoreSetting::eGameCoreErrorCode(1);

// One of the four steps of start-up, which lives on afterwards.
class GameCoreGroupBase : public platform::Component {
public:
    using Code = GameCoreSetting::eGameCoreErrorCode;

    // Does the group's work, reporting how far it is. Never waits for ever for anything but the player.
    platform::Task<GameCoreOutcome> Init(GameCoreProgress to) {
        progress = std::move(to);
        return DoWork();
    }

protected:
    virtual platform::Task<GameCoreOutcome> DoWork() = 0;
    GameCoreProgress progress;
    std::optional<LongWait> wait;  // while a server is asked for something
};
