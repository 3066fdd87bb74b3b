#pragma once
#include <string>

// The names of new characters.
namespace nickname {

constexpr int kMostLetters = 8;

enum class Fault : uint8_t { None, Empty, Letter, Word };  // a letter or a word that no name may have

Fault Check(std::string_view name);
const char* TextOf(Fault fault);  // the text key
bool IsTooLong(std::string_view name);
std::string Random();  // of two words from the tables; empty without any

}  // namespace nickname
