#pragma once
#include <nlohmann/json.hpp>
#include <string_view>

namespace platform {

// The libraries follow nested values by recursion, which a document made for it could drive through the stack's end.
bool NestsTooDeeply(std::string_view json);

// For what comes from outside. Discarded when it can't be read.
template <class Json = nlohmann::json>
Json ReadJson(std::string_view text) {
    return NestsTooDeeply(text) ? Json(Json::value_t::discarded) : Json::parse(text, nullptr, false);
}

}  // namespace platform
