/*
 * Runs ICU regular expressions over UTF-8 texts. The constructor compiles the expression once and
 * leaves compiled null if it is wrong, which Matches, FoundIn and Replace check first. They then
 * go through Compiled::Run, which makes a matcher with a time limit and answers with the caller's
 * fallback when anything fails.
 */
#include "platform/text/Pattern.h"

#include <unicode/regex.h>

#include "platform/base/Log.h"

namespace platform {

namespace {

// In steps of the matcher, some tenths of a millisecond each.
constexpr int32_t kTimeLimit = 500;

icu::UnicodeString Wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
}

}  // namespace

struct Pattern::Compiled {
    std::unique_ptr<icu::RegexPattern> pattern;

    template <class Result, class Use>
    Result Run(std::string_view text, Result otherwise, Use use) const {
        UErrorCode error = U_ZERO_ERROR;
        // The matcher refers to this string instead of copying it, so it needs a name and must
        // outlive the matcher.
        icu::UnicodeString wide = Wide(text);
        std::unique_ptr<icu::RegexMatcher> matcher(pattern->matcher(wide, error));
        if (matcher) matcher->setTimeLimit(kTimeLimit, error);
        Result result = U_SUCCESS(error) ? use(*matcher, error) : otherwise;
        // Running out of time shows only as an error set during the search, so the result counts
        // only after this second check.
        if (U_SUCCESS(error)) return result;
        Log::Warning("Pattern", "gave up on a text of {} bytes: {}", text.size(), u_errorName(error));
        return otherwise;
    }
};

Pattern::Pattern(std::string_view expression, int options) {
    UErrorCode error = U_ZERO_ERROR;
    UParseError place;
    uint32_t flags =
        (options & IgnoreCase ? UREGEX_CASE_INSENSITIVE : 0) | (options & DotMatchesNewLine ? UREGEX_DOTALL : 0);
    std::unique_ptr<icu::RegexPattern> pattern(icu::RegexPattern::compile(Wide(expression), flags, place, error));
    if (U_SUCCESS(error))
        compiled.reset(new Compiled{std::move(pattern)});
    else
        Log::Warning("Pattern", "\"{}\" is no regular expression: {}", expression, u_errorName(error));
}

// These stand here because unique_ptr can delete a Compiled only where the type is complete, and
// the header just declares it.
Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;
Pattern& Pattern::operator=(Pattern&&) noexcept = default;

bool Pattern::Matches(std::string_view text) const {
    return compiled &&
           compiled->Run(text, false, [](auto& matcher, auto& error) { return bool(matcher.matches(error)); });
}

bool Pattern::FoundIn(std::string_view text) const {
    return compiled && compiled->Run(text, false, [](auto& matcher, auto& error) { return bool(matcher.find(error)); });
}

std::string Pattern::Replace(std::string_view text, std::string_view with) const {
    if (!compiled) return std::string(text);
    // The fallback is the text itself, so a replacement that gives up halfway changes nothing.
    return compiled->Run(text, std::string(text), [&](auto& matcher, auto& error) {
        std::string result;
        matcher.replaceAll(Wide(with), error).toUTF8String(result);
        return result;
    });
}

}  // namespace platform
