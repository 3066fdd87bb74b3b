/*
 * Checks what players type and cleans it for display. The simple checks match a whole text or look
 * for a pattern in it. A chat line loses quotes and line ends first, then tags, and last has its
 * forbidden words starred. Covering works on a copy in small letters without blanks and carries
 * the marks back to the text as typed, while the slang check searches the text unchanged.
 */
#include "rules/texts/TextChecks.h"

#include <algorithm>
#include <optional>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Words.h"
#include "gamedata/rows/ChatFilterTable.h"
#include "gamedata/rows/NameFilterTable.h"
#include "platform/text/Letters.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"

using namespace GameCoreGroupLowData;
using platform::Pattern;

namespace {

// Values of a filter row's FilterType: the word counts wherever it stands, or only when it is the
// whole text. Rows with another value match nothing.
enum FilterType : uint8_t { kAnywhere, kWhole };

// Parts go one after another, so taking out a later one can join the pieces of an earlier one;
// WithoutTags repeats for that reason.
std::string Without(std::string text, std::initializer_list<std::string_view> parts) {
    for (std::string_view part : parts) text = platform::Replaced(text, part, "");
    return text;
}

// "<color=...>" with whatever stands in it; one that doesn't end stays.
std::string WithoutTag(std::string text, std::string_view opening) {
    // Each round erases at least the opening, so the loop ends; searching from the start again
    // also finds an opening that the last cut has joined.
    for (size_t from; (from = text.find(opening)) != text.npos;) {
        const size_t end = text.find('>', from);
        if (end == text.npos) break;
        text.erase(from, end - from + 1);
    }
    return text;
}

// Tags that remain where others were taken out go too.
std::string WithoutTags(std::string text) {
    // Repeats until a round changes nothing. "<co<b>lor=red>" loses its inner tag in the first
    // round, which leaves "<color=red>" for the second.
    for (std::string before; before != text;) {
        before = text;
        text = WithoutTag(WithoutTag(Without(text, {"</color>", "</size>"}), "<color="), "<size=");
        text = Without(text, {"<sub>", "</sub>", "<sup>", "</sup>", "<b>", "</b>", "<i>", "</i>"});
    }
    return text;
}

// The text is in small letters.
bool StandsAt(std::u32string_view text, size_t at, std::u32string_view word) {
    // Needs at <= text.size(), or the unsigned subtraction would wrap.
    if (text.size() - at < word.size()) return false;
    return std::equal(word.begin(), word.end(), text.begin() + ptrdiff_t(at),
                      [](char32_t letter, char32_t small) { return platform::LowerCase(letter) == small; });
}

// Used for the text and the filter words alike, so that blanks in either don't hinder a match.
std::u32string WithoutBlanks(std::u32string letters) {
    std::erase_if(letters, platform::IsBlank);
    return letters;
}

// Marks in `covered` the letters that belong to forbidden words. The text must be in small letters
// without blanks, and `covered` must have one entry for each of its letters. Words may overlap,
// since marks are only ever set.
template <class Row>
void Cover(std::u32string_view text, Rows<Row> (*beginningWith)(char16_t), std::vector<bool>& covered) {
    const auto look = [&](size_t at, char32_t first) {
        for (const Row* row : beginningWith(platform::FirstUnit(first))) {
            const std::u32string word = WithoutBlanks(platform::LettersOf(row->TextFilter));
            // Blanks are already gone, so "n o o b" also counts as the whole word "noob".
            const bool isWhole = at == 0 && word.size() == text.size();
            if (row->FilterType == kAnywhere || (row->FilterType == kWhole && isWhole))
                if (StandsAt(text, at, word)) std::fill_n(covered.begin() + ptrdiff_t(at), word.size(), true);
        }
    };
    // Words are looked up by their first unit as the table writes it, so "Evil" is found only
    // under the large E. Letters without a large form are looked up once.
    for (size_t at = 0; at < text.size(); ++at) {
        look(at, text[at]);
        if (const char32_t large = platform::UpperCase(text[at]); large != text[at]) look(at, large);
    }
}

// Compares exactly, with case and blanks as they are, unlike Cover.
template <class Row>
bool Holds(std::string_view text, Rows<Row> rows) {
    return std::ranges::any_of(rows, [text](const Row* row) {
        return row->FilterType == kAnywhere ? text.find(row->TextFilter) != text.npos
                                            : row->FilterType == kWhole && text == row->TextFilter;
    });
}

}  // namespace

namespace UILogic {

bool StrNameCheck(std::string_view text) {
    // Matches asks for the whole text, FoundIn for a place somewhere in it. The star lets an empty
    // text pass.
    static const Pattern pattern("[a-zA-Z가-힣0-9]*");
    return pattern.Matches(text);
}
bool HasForbiddenLetter(std::string_view name) {
    // The forbidden letters come from the configuration, so the pattern is built anew at each
    // call.
    return Pattern(GetConfigValue3ByCountryType(config::NicknameForbidden, true)).FoundIn(name);
}
bool StrCouponCheck(std::string_view text) {
    static const Pattern pattern("[a-zA-Z0-9]*");
    return pattern.Matches(text);
}
bool StrBirthDayCheck(std::string_view text) {
    static const Pattern pattern("[12][0-9]{3}[01][0-9][0-3][0-9]");
    return pattern.FoundIn(text);
}
bool StrPhoneNumCheck(std::string_view text) {
    // Ten or eleven digits: 01 and eight or nine more.
    static const Pattern pattern("01[0-9]{8,9}");
    return pattern.FoundIn(text);
}
bool StrCheck_Empty(std::string_view text) { return text.find(' ') != text.npos; }
bool StrCheck_CharCnt(std::string_view text, int least, int most) {
    const int length = platform::TextLength(text);
    return least <= length && length <= most;
}
bool StrCheck_CharByte(std::string_view text, int least, int most) {
    // Counts bytes, not letters: in UTF-8 a Hangul syllable takes three.
    return least <= int(text.size()) && int(text.size()) <= most;
}

bool IsNickName_Hangle(std::string_view name) {
    const std::u32string letters = platform::LettersOf(name);
    const auto isPlain = [](char32_t letter) {
        // The curved quotes are let through here because the range test below would refuse them;
        // the straight quote and the backtick are refused.
        if (letter == U'‘' || letter == U'’') return true;
        return letter < 0x80 ? letter >= ' ' && letter <= '~' && letter != '\'' && letter != '`'
                             : letter >= U'가' && letter <= U'힣';
    };
    // The range holds 11,172 syllables but EUC-KR encodes only 2,350 as single characters, so the
    // second test refuses rare ones such as 뜠.
    return std::ranges::all_of(letters, isPlain) && platform::FitsEncoding(name, "EUC-KR");
}

bool IsWhitePossibleChattingMacro(std::string_view text) {
    static std::optional<std::pair<std::string, Pattern>> forbidden;
    std::string expression = GetConfigValue3ByCountryType(config::ChatForbidden, true);
    // The pattern is kept between calls together with its expression, and built again only when
    // the configuration gives a different one.
    if (!forbidden || forbidden->first != expression) forbidden.emplace(expression, Pattern(expression));
    return !forbidden->second.FoundIn(platform::Replaced(text, " ", ""));
}

std::string RemoveSCReturnStr(std::string_view text) { return Without(std::string(text), {"\"", "'", "/", "\\", "`"}); }
std::string RemoveCarrigeReturn(std::string_view text) {
    // The backslash goes first and alone, so a typed \n leaves its n, while a typed /n goes
    // altogether.
    return Without(std::string(text), {"\\", "\"", "\n", "/n", "\r"});
}

std::string CheckInputChatMsg(std::string_view text, bool isNicknameCheck) {
    // Tags must go before words are covered: "ba<b>d" becomes "bad" and only then "***".
    return GetReplaceSlangStr(WithoutTags(RemoveCarrigeReturn(text)), isNicknameCheck);
}

std::string GetReplaceSlangStr(std::string_view text, bool isNicknameCheck) {
    std::u32string letters = platform::LettersOf(text), plain = WithoutBlanks(letters);
    std::ranges::transform(plain, plain.begin(), [](char32_t letter) { return platform::LowerCase(letter); });
    std::vector<bool> covered(plain.size());
    // Nicknames are held to the name list; so is chat when its own filter is off.
    if (isNicknameCheck || !IsChatFilter())
        Cover(plain, GetNameFilterTidDic, covered);
    else
        Cover(plain, GetChatFilterTidDic, covered);
    size_t at = 0;
    for (char32_t& letter : letters)
        if (!platform::IsBlank(letter) && covered[at++]) letter = U'*';
    return platform::TextOf(letters);
}

bool StrSlangCheck(std::string_view text, bool isNicknameCheck) {
    return isNicknameCheck || !IsChatFilter() ? Holds(text, GetNameFilter()) : Holds(text, GetChatFilter());
}

}  // namespace UILogic
