#pragma once
#include <string>
#include <vector>

namespace platform {

// Texts are UTF-8. Letters of all languages count, whatever the machine's language is.
std::string UpperCase(std::string_view text);
std::string LowerCase(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
// In the order a reader expects (a, B, c, 가): negative, 0 or positive.
int CompareForReaders(std::string_view a, std::string_view b);

// Lengths as servers and tables count them: UTF-16 units, so 1 for a letter of any living language, 2 for an emoji.
int TextLength(std::string_view text);
std::string TextPart(std::string_view text, int from, int length = 1 << 30);

std::string_view Trimmed(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, std::string_view separator, bool dropEmpty = false);
std::string Replaced(std::string_view text, std::string_view old, std::string_view with);

}  // namespace platform
