#pragma once
#include "platform/scene/Routine.h"

namespace platform {
class Object;
}
class SummonStage;

// A stone of high grade, alone on the altar, breaks only under a hand that stays until it does. Whoever lets go too
// early sees it calm down, and begins anew.
platform::Routine HoldToOpen(SummonStage& stage, platform::Object& stone);
