/*
 * Takes UTF-8 texts apart into code points and joins them again by way of ICU's UTF-16 strings,
 * maps and classifies single code points, and tries whether a text can be written in a named
 * encoding. A caller that changes letters goes through LettersOf, works on the result and ends
 * with TextOf. Nothing is kept between calls.
 */
#include "platform/text/Letters.h"

#include <unicode/uchar.h>
#include <unicode/ucnv.h>
#include <unicode/unistr.h>

#include <memory>
#include <vector>

#include "platform/base/Log.h"

namespace platform {

static icu::UnicodeString Wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
}

std::u32string LettersOf(std::string_view text) {
    const icu::UnicodeString wide = Wide(text);
    std::u32string letters;
    // There are never more letters than UTF-16 units, so this is room enough.
    letters.reserve(size_t(wide.length()));
    // moveIndex32 steps over both halves of a surrogate pair, which therefore gives one letter.
    for (int32_t at = 0; at < wide.length(); at = wide.moveIndex32(at, 1)) letters += char32_t(wide.char32At(at));
    return letters;
}

std::string TextOf(std::u32string_view letters) {
    std::string text;
    icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(letters.data()), int32_t(letters.size()))
        .toUTF8String(text);
    return text;
}

char32_t LowerCase(char32_t letter) { return char32_t(u_tolower(UChar32(letter))); }
char32_t UpperCase(char32_t letter) { return char32_t(u_toupper(UChar32(letter))); }
bool IsBlank(char32_t letter) { return u_isUWhiteSpace(UChar32(letter)); }
// Above 0xFFFF this is the first half of the pair: U+1F600 gives 0xD83D.
char16_t FirstUnit(char32_t letter) { return char16_t(letter > 0xFFFF ? U16_LEAD(letter) : letter); }

bool FitsEncoding(std::string_view text, const char* encoding) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UConverter, void (*)(UConverter*)> converter(ucnv_open(encoding, &error), ucnv_close);
    // Left alone, ICU writes a substitute for a character the encoding lacks and reports success.
    // Stopping makes that an error. When opening has failed, this call does nothing and the error
    // stays for the check below.
    ucnv_setFromUCallBack(converter.get(), UCNV_FROM_U_CALLBACK_STOP, nullptr, nullptr, nullptr, &error);
    if (U_FAILURE(error)) {
        Log::Error("Text", "no encoding {}: {}", encoding, u_errorName(error));
        return false;
    }
    const icu::UnicodeString wide = Wide(text);
    std::vector<char> bytes(size_t(wide.length()) * 4 + 8);
    ucnv_fromUChars(converter.get(), bytes.data(), int32_t(bytes.size()), wide.getBuffer(), wide.length(), &error);
    return U_SUCCESS(error);
}

}  // namespace platform
