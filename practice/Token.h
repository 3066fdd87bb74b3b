#pragma once
#include <string>

// Something that nobody can guess: "3f2a09c1-…", 36 characters.
std::string NewToken();
