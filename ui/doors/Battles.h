/*
 * Leads from a kind of content to its tab in the battlefield window, and can do so at compile
 * time; callers must test the result before they use it.
 */
#pragma once
#include <optional>

#include "protocol/enum.h"
#include "ui/doors/Contests.h"

class UIBattleInGameHudPanel;

// None for what is no contest.
constexpr std::optional<BattleFieldContentType> BattleFieldTabOf(projectvosk_enum::eContentsType contents) {
    using enum projectvosk_enum::eContentsType;
    // The tabs Arena and timateFighter are not reached from any content here.
    switch (contents) {
        case eContentsType_1vs1AI:
            return BattleFieldContentType::Cartel;
        case eContentsType_1vs1AIClass:
            return BattleFieldContentType::Strongest;
        case eContentsType_3vs3Relay:
            return BattleFieldContentType::BattleArena;
        case eContentsType_3vs3:
            return BattleFieldContentType::HallOfWarriors;
        case eContentsType_5vs5:
            return BattleFieldContentType::Honor;
        default:
            return std::nullopt;
    }
}
