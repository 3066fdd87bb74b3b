#pragma once
#include <any>
#include <cstdint>

struct QVDamageType {
    static constexpr int64_t Type_None = 0;
};

// What hurts an actor. Games derive their own from it, with their own kinds.
struct QVDamage {
    virtual ~QVDamage() = default;

    int64_t type = QVDamageType::Type_None;
    double amount = 0;
    std::any parameter;

protected:
    QVDamage() = default;
};
