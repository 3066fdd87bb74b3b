#pragma once
#include "platform/scene/Routine.h"

struct Shop_InfoTable;

// Buys a summon, which is used at once, unless one lies in the bag already: that is used first. When the line breaks
// over it, it goes on as soon as the new connection has told that it was paid. Answers whether there was one to use.
platform::Task<bool> BuySummon(const Shop_InfoTable& product, uint32_t costItem);
