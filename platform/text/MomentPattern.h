#pragma once
#include <string>

#include "platform/time/DateTime.h"

namespace platform {

// "yyyy-MM-dd HH:mm" and the standard ones of one letter. False when there is no such standard pattern.
bool AppendMoment(std::string& out, DateTime moment, std::string_view pattern);
bool AppendSpan(std::string& out, TimeSpan span, std::string_view pattern);

// The full pattern of a standard one, or none.
std::string_view StandardMomentPattern(char letter);

inline constexpr const char* kMonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                              "July",    "August",   "September", "October", "November", "December"};
inline constexpr const char* kDayNames[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                            "Thursday", "Friday", "Saturday"};

}  // namespace platform
