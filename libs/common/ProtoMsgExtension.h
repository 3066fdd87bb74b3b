#pragma once
#include "platform/math/Vector.h"

class ProtoMsgExtension {
public:
    // Of a VectorMsg; a missing one is the origin.
    template <class Message>
    static platform::Vector3 GetVector3(const Message* vecMsg) {
        if (!vecMsg) return {};
        return {vecMsg->x, vecMsg->y, vecMsg->z};
    }
};
