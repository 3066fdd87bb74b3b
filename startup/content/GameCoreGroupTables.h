#pragma once
#include "startup/core/GameCoreGroupBase.h"

// The fourth group: loads every table out of the store.
class GameCoreGroupTables final : public GameCoreGroupBase {
    platform::Task<GameCoreOutcome> DoWork() override;
};
