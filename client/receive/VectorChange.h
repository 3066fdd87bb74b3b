/*
 * Converts between the protocol's vector message and the platform's Vector3, in both directions.
 */
#pragma once
#include "platform/math/Vector.h"
#include "protocol/record_character.h"

namespace RecvHandler {

inline platform::Vector3 VectorChange(const razevazurov_urediv::VectorMsg& vector) {
    return {vector.x, vector.y, vector.z};
}

// Makes a new message with each call, so results are never shared between callers.
inline protocol::Shared<razevazurov_urediv::VectorMsg> VectorChange(platform::Vector3 vector) {
    auto message = protocol::New<razevazurov_urediv::VectorMsg>();
    message->x = vector.x;
    message->y = vector.y;
    message->z = vector.z;
    return message;
}

}  // namespace RecvHandler
