#pragma once
#include "core/EventListner.h"

namespace events {
// Some have evolved, and others were spent on it.
inline const Event<> PolymorphEvolution{"PolymorphEvolution"};
inline const Event<> PetEvolution{"PetEvolution"};
}  // namespace events
