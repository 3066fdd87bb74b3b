#pragma once
#include <string>

namespace platform {

// Texts letter by letter, for whoever compares or replaces some of them.
std::u32string LettersOf(std::string_view text);
std::string TextOf(std::u32string_view letters);
char32_t LowerCase(char32_t letter);
char32_t UpperCase(char32_t letter);
bool IsBlank(char32_t letter);
char16_t FirstUnit(char32_t letter);  // of its UTF-16 form

// Whether an older encoding, such as "EUC-KR", has all of them.
bool FitsEncoding(std::string_view text, const char* encoding);

}  // namespace platform
