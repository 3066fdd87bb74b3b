/*
 * Lets a caller open the battlefield window on one contest, and finds the contest that belongs to
 * a type of contents. The two are meant to be chained: ask BattleFieldTabOf first, and open the
 * window only if it gives a value.
 */
#pragma once
#include <cstdint>
#include <optional>

#include "protocol/enum.h"
#include "ui/panel/Doors.h"

class UIBattleFieldPanel;
enum class BattleFieldContentType : int32_t {
    Cartel,
    Strongest,
    BattleArena,
    HallOfWarriors,
    Honor,
    Arena,
    timateFighter,
};
template <>
struct OpenArgs<UIBattleFieldPanel> : Takes<BattleFieldContentType> {};

// None for what is no contest.
constexpr std::optional<BattleFieldContentType> BattleFieldTabOf(projectvosk_enum::eContentsType contents) {
    using enum projectvosk_enum::eContentsType;
    // eContentsType_3vs3 gives HallOfWarriors, for example. Arena and timateFighter are never
    // given, as no case leads to them.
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
