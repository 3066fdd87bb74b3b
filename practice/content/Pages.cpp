/*
 * Serves small web pages from fixed texts and collects the codes that players type on the coupon
 * page. PageNamed puts a page's text into the common frame; for the coupon page it also hands the
 * code to Type, which keeps it in a list until TakeTypedCodes fetches it. A mutex guards that
 * list, so pages may be served on one thread while another takes the codes.
 */
#include "practice/content/Pages.h"

#include <algorithm>
#include <mutex>
#include <nlohmann/json.hpp>
#include <utility>

namespace {

struct Page {
    const char *name, *title, *text;
};
// The words in braces are places that PageNamed fills in; only the coupon page has its own.
constexpr Page kPages[] = {
    {"notice", "Notices",
     "<p>The practice world is open day and night. Whoever comes from another village is welcome.</p>"
     "<p>The Watch asks everybody to stay on the road after dark.</p>"},
    {"community", "Community", "<p>Players meet in the game's own chat: open it and choose the channel for all.</p>"},
    {"support", "Support",
     "<p>This world runs on your own machine, so nobody else can see into it. If something is wrong, end the practice "
     "server and start it again: characters are kept.</p><p>To begin anew, delete the account in the settings.</p>"},
    {"rules", "Rules of the game",
     "<p>Be kind. Whoever attacks others loses his good name, and the guards see it.</p>"},
    {"terms", "Terms of service",
     "<p>The practice world is there to be tried out. Nothing in it costs money, and nothing in it is worth any.</p>"},
    {"privacy", "Privacy",
     "<p>Names, characters and letters stay in a file on this machine. Nothing is sent anywhere else.</p>"},
    {"chances", "Chances of summons",
     "<p>Each summon draws for itself. Of a hundred, 90 bring a companion of the first grade, 8 one of the second and "
     "2 "
     "one of the third.</p>"},
    {"coupon", "Coupon",
     "<form><input type=hidden name=info value=\"{info}\"><input name=code placeholder=\"Code\" autofocus> "
     "<button>Redeem</button></form><p>{answer}</p><p>WELCOME is good once for every player.</p>"},
};
// The braces of the style sheet stay as they are, because Filled looks for whole words such as
// {title}, which occurs twice here.
constexpr const char* kFrame =
    "<!doctype html><meta "
    "charset=utf-8><title>{title}</title><style>body{background:#121722;color:#efe8d8;font:18px/1.6 "
    "sans-serif;max-width:40em;margin:4em auto;padding:0 1em}h1{color:#e6c57e}input,button{font:inherit;padding:.3em "
    ".6em}</style><h1>{title}</h1>{text}";

// Must be held for each use of `typed`.
std::mutex mutex;
std::vector<TypedCode> typed;

// Replaces each occurrence and goes on behind what it put in, so a replacement that contains
// `what` can't make it loop forever.
std::string Filled(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += with.size()) text.replace(at, what.size(), with);
    return text;
}
// Makes text fit for a quoted HTML attribute: {"character":42} becomes {&quot;character&quot;:42}.
std::string Plain(std::string_view text) {
    std::string plain;
    for (const char c : text) plain += c == '<' ? "&lt;" : c == '&' ? "&amp;" : c == '"' ? "&quot;" : std::string(1, c);
    return plain;
}

// Also answers what the player reads then.
const char* Type(const std::string& information, const std::string& code) {
    // The page was only opened, without a code, so there is nothing to keep and nothing to say.
    if (code.empty()) return "";
    // With `false` a text that isn't JSON gives a discarded value in place of an exception, and
    // the next test turns it away.
    const auto whose = nlohmann::json::parse(information, nullptr, false);
    // A lacking character reads as null and is refused, as are -5, 4.5 and "42" in quotation
    // marks.
    if (!whose.is_object() || !whose.value("character", nlohmann::json()).is_number_unsigned())
        return "Open this page from the game, so that the gift finds you.";
    const std::lock_guard lock(mutex);
    // The code isn't checked here, which is why the answer below says "if".
    typed.push_back({code, whose["character"].get<uint64_t>()});
    return "If the code is good, its gift lies in your mail now.";
}

}  // namespace

std::optional<std::string> PageNamed(std::string_view name, const std::string& information, const std::string& code) {
    const auto page = std::ranges::find(kPages, name, &Page::name);
    if (page == std::end(kPages)) return std::nullopt;
    std::string text = Filled(Filled(kFrame, "{title}", page->title), "{text}", page->text);
    if (name != "coupon") return text;
    // The player's information goes into the hidden field, so that it comes back with the form. It
    // is filled in last: a {answer} inside it stays plain text.
    return Filled(Filled(std::move(text), "{answer}", Type(information, code)), "{info}", Plain(information));
}

std::vector<TypedCode> TakeTypedCodes() {
    const std::lock_guard lock(mutex);
    // Hands over the list and leaves an empty one under the same lock, so each code is taken once
    // and none typed meanwhile gets lost.
    return std::exchange(typed, {});
}
