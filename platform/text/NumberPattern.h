#pragma once
#include "platform/text/Decimal.h"

namespace platform {

// "#,0.##;(#);none": the ways to write a positive number, a negative one and zero.
void AppendByPattern(std::string& out, Decimal number, std::string_view pattern);

}  // namespace platform
