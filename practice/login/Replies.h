/*
 * Builds the JSON envelope that the login answers share, with a code beside a result or null, and
 * checks the key of a question.
 */
#pragma once
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/GameCoreSetting.h"
#include "practice/login/LoginServer.h"

// What the login server's answers have in common.

inline std::string Success(nlohmann::json result) {
    return nlohmann::json{{"error_code", 0}, {"result", std::move(result)}}.dump();
}
inline std::string Refusal(int code) { return nlohmann::json{{"error_code", code}, {"result", nullptr}}.dump(); }

// Throws, which LoginServer::Update turns into status 400.
inline void CheckKey(const HttpQuestion& question) {
    if (question.apiKey != GameCoreSetting::instance()->LoginServerKey) throw std::runtime_error("the key is wrong");
}
