#include "protocol/ServerDataHelper.h"

#include "protocol/wire/Encoder.h"

bool ServerDataHelper::IsValueEqual(const protocol::Message* a, const protocol::Message* b) {
    if (!a || !b || a == b) return a == b;
    protocol::Encoder one, other;
    return &a->GetClass() == &b->GetClass() && one.EncodeAnything(*a) == other.EncodeAnything(*b);
}
