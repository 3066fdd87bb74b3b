/*
 * Does the everyday work on UTF-8 texts: case, comparison, length, trimming, splitting and
 * replacing. Work that depends on letters goes to ICU through Wide and Narrow, with a shortcut for
 * ASCII in the case changes, while trimming, splitting and replacing work on bytes. TextLength and
 * TextPart both count in UTF-16 units, so their numbers fit together. The collator in Order is the
 * only thing kept between calls.
 */
#include "platform/text/Text.h"

#include <unicode/coll.h>
#include <unicode/unistr.h>

namespace platform {

namespace {

icu::UnicodeString Wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
}
std::string Narrow(const icu::UnicodeString& text) {
    std::string result;
    return text.toUTF8String(result);
}

bool IsAscii(std::string_view text) {
    for (char c : text)
        if (c & 0x80) return false;
    return true;
}

template <class Change>
std::string ChangedAscii(std::string_view text, Change change) {
    std::string result(text);
    for (char& c : result) c = change(c);
    return result;
}

// Made once, at the first call. If ICU can't make it, it stays null and CompareForReaders falls
// back to the order of bytes.
const icu::Collator* Order() {
    static const std::unique_ptr<icu::Collator> collator = [] {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::Collator> made(icu::Collator::createInstance(icu::Locale::getRoot(), error));
        if (U_FAILURE(error)) made.reset();
        return made;
    }();
    return collator.get();
}

}  // namespace

std::string UpperCase(std::string_view text) {
    if (IsAscii(text)) return ChangedAscii(text, [](char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; });
    // The root locale keeps the result the same in every system language; Turkish rules would turn
    // i into a dotted capital.
    return Narrow(Wide(text).toUpper(icu::Locale::getRoot()));
}

std::string LowerCase(std::string_view text) {
    if (IsAscii(text)) return ChangedAscii(text, [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return Narrow(Wide(text).toLower(icu::Locale::getRoot()));
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    // Equal bytes spare the conversion. Folding may change the length, so ß equals ss.
    return a == b || Wide(a).caseCompare(Wide(b), U_FOLD_CASE_DEFAULT) == 0;
}

int CompareForReaders(std::string_view a, std::string_view b) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Collator* order = Order();
    return order ? order->compareUTF8(icu::StringPiece(a.data(), int32_t(a.size())),
                                      icu::StringPiece(b.data(), int32_t(b.size())), error)
                 : a.compare(b);
}

int TextLength(std::string_view text) {
    int length = 0;
    // Bytes that continue a character add nothing, and one of four bytes adds two, as it is a
    // surrogate pair in UTF-16.
    for (char c : text) length += (c & 0xC0) != 0x80 ? (uint8_t(c) >= 0xF0 ? 2 : 1) : 0;
    return length;
}

std::string TextPart(std::string_view text, int from, int length) {
    // The part only points into the wide text, which lives until Narrow has copied it.
    return Narrow(Wide(text).tempSubString(from, length));
}

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view kBlank = " \t\r\n\v\f";
    size_t from = text.find_first_not_of(kBlank);
    return from == text.npos ? std::string_view() : text.substr(from, text.find_last_not_of(kBlank) - from + 1);
}

// The parts point into the text, which must outlive them.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator, bool dropEmpty) {
    std::vector<std::string_view> parts;
    // With <= the empty part behind a last separator counts too: "a," gives "a" and "".
    for (size_t from = 0; from <= text.size();) {
        // An empty separator would be found at every position without moving on, so the whole text
        // is one part instead.
        size_t end = separator.empty() ? text.npos : text.find(separator, from);
        std::string_view part = text.substr(from, end == text.npos ? end : end - from);
        if (!part.empty() || !dropEmpty) parts.push_back(part);
        if (end == text.npos) break;
        from = end + separator.size();
    }
    return parts;
}

std::string Replaced(std::string_view text, std::string_view old, std::string_view with) {
    if (old.empty()) return std::string(text);
    std::string result;
    size_t from = 0;
    // The search goes on behind what was found, so the inserted text isn't searched again: aaa
    // with aa replaced by b gives ba.
    for (size_t at; (at = text.find(old, from)) != text.npos; from = at + old.size())
        result.append(text, from, at - from).append(with);
    return result.append(text, from);
}

}  // namespace platform
