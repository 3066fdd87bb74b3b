#pragma once
#include "practice/game/Giving.h"
#include "protocol/enum.h"

namespace practice {

// Each star grade that a species reaches is kept in the account's book, and may complete collections. The player hears
// of what is new.
void WriteIntoBook(Owner to, projectvosk_enum::eSummonBookType type, uint32_t tid, uint32_t starGrade);

}  // namespace practice
