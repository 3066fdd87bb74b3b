#pragma once
#include <vector>

#include "client/reddot/ReddotTypes.h"
#include "hud/tips/Tips.h"
#include "protocol/enum.h"

// A kind of tip: after which events its condition is asked again.
struct TipRow {
    eContentsTipType kind;
    std::vector<eEventType> events;

    // A badge that says the same, by its place and, if it has several meanings, by the id.
    struct Badge {
        eReddotContentsType place{};
        uint64_t id = 0;
        enum Of : uint8_t { Main, Sub, Any } of = Main;
    } badge{};

    // Of what needs a certain material: other items that come and go don't matter.
    projectvosk_enum::eItemKind material{};
};
const std::vector<TipRow>& TipTable();
