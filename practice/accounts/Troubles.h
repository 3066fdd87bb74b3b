#pragma once
#include <stdexcept>
#include <string>
#include <vector>

// What players should hear of the file that keeps all they have, each once: it was damaged, or can't be written.
std::vector<std::string> TakeAccountTroubles();

struct DiskRefuses : std::runtime_error {
    using std::runtime_error::runtime_error;
};
