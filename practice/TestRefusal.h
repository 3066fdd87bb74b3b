#pragma once
#include "practice/game/Player.h"
#include "protocol/enum_error.h"

// Why the server refuses to do something; no error when it does it. For tests that ask it directly.
template <class Do>
projectvosk_enum::eServerErrorCode RefusalOf(Do action) {
    try {
        action();
    } catch (const Refused& refusal) {
        return refusal.code;
    }
    return projectvosk_enum::eServerErrorCode::ErrorNone;
}
