#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string_view>

// What is sound of a damaged text that was written with one blank a level: a value that can't be read is left out, and
// no more. Always an object.
nlohmann::json Salvage(std::string_view text);
