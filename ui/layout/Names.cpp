/*
 * Reads what the words in a widget's name say. ReadName looks among the names already read; for a
 * new one Read splits it with SplitWords, gathers the meanings of its words as bits from a table,
 * and cuts a type word from either end to get the stem. A name is read once, and the result stays
 * as long as the program runs.
 */
#include "ui/layout/Names.h"

#include <algorithm>
#include <map>
#include <unordered_map>

namespace ui {
namespace {

struct Meaning {
    Word word;
    const char* words;
};

// A word may stand in several lines: confirm gets the bits of both Answer and Act. Words match
// whole and exactly, so a misspelling listed here serves names spelled that way.
constexpr Meaning kMeanings[] = {
    {Word::Unseen, "effect fx anim particle template prefab grayscale original trigger dim glow"},
    {Word::Lock, "lock"},
    {Word::Badge, "new recommend hot badge sale"},
    {Word::Select, "select"},
    {Word::Close, "close back exit"},
    {Word::Answer, "ok yes confirm positive accept cancel no negative decline"},
    {Word::Act,
     "ok yes confirm positive accept enter start buy connet connect join apply receive receipt get making make enchant "
     "enhance evolution compose reward regist"},
    {Word::Money, "gold money dia goods"},
    {Word::Notice, "info notice noti guide help desc"},
    {Word::Empty, "empty none nothing"},
    {Word::Title, "title"},
    {Word::Name, "name"},
    {Word::Price, "cost price"},
    {Word::Power, "power"},
    {Word::Plus, "plus"},
    {Word::Minus, "minus"},
    {Word::Least, "min clear"},
    {Word::Most, "max"},
    {Word::Keypad, "key pad keypad"},
    {Word::Count, "cnt count num number amount"},
    {Word::Health, "hp"},
    {Word::Mana, "mp"},
    {Word::Level, "level lv"},
    {Word::Class, "class"},
    {Word::Map, "map minimap"},
};

// Words that say what kind of thing a widget is, not what it is for.
constexpr const char* kTypeWords =
    "txt text btn button obj object go img image icon comp component group gruop locale bar scroll rect list toggle "
    "slot tr trans transform parent form gauge gage panel root label ui m tab tabs on off input field choice slider";

const std::unordered_map<std::string_view, uint32_t>& Meanings() {
    static const auto table = [] {
        // The keys are views into the literals of kMeanings, which outlive the table. Each Word
        // takes one bit, so the mask has room for 32 of them.
        std::unordered_map<std::string_view, uint32_t> made;
        for (const Meaning& meaning : kMeanings)
            for (std::string_view left = meaning.words; !left.empty();) {
                // The last word has no space behind it, so find gives npos and the end is capped
                // at what is left.
                size_t end = std::min(left.find(' '), left.size());
                made[left.substr(0, end)] |= 1u << int(meaning.word);
                left.remove_prefix(std::min(end + 1, left.size()));
            }
        return made;
    }();
    return table;
}

bool IsTypeWord(const std::string& word) {
    // The spaces at both ends let the first and last word match like the others, and keep con from
    // matching inside icon.
    static const std::string list = " " + std::string(kTypeWords) + " ";
    return list.find(" " + word + " ") != std::string::npos;
}

NameInfo Read(std::string_view name) {
    NameInfo info;
    auto words = SplitWords(name);
    for (const auto& word : words)
        if (auto found = Meanings().find(word); found != Meanings().end()) info.meanings |= found->second;
    // At most one word goes from each end, and the last one left stays: btnOkText gives ok, and
    // btn alone stays btn.
    if (words.size() > 1 && IsTypeWord(words.front())) words.erase(words.begin());
    if (words.size() > 1 && IsTypeWord(words.back())) words.pop_back();
    if (!words.empty()) info.first = words.front();
    for (const auto& word : words) info.stem += (info.stem.empty() ? "" : " ") + word;
    return info;
}

bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsLower(char c) { return c >= 'a' && c <= 'z'; }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Whether a word begins at this letter, which follows another one.
bool BeginsWord(std::string_view name, size_t at) {
    // Needs a letter before this one, so at must be 1 or more; SplitWords asks only inside a word.
    char before = name[at - 1], here = name[at];
    if (IsDigit(before) != IsDigit(here)) return true;
    if (!IsUpper(here)) return false;
    return !IsUpper(before) || (at + 1 < name.size() && IsLower(name[at + 1]));  // the end of PVPRecord's PVP
}

}  // namespace

const NameInfo& ReadName(std::string_view name) {
    // Entries of a map do not move when others are added, so the references given out stay valid.
    static std::map<std::string, NameInfo, std::less<>> known;
    auto found = known.find(name);
    if (found == known.end()) found = known.emplace(name, Read(name)).first;
    return found->second;
}

std::vector<std::string> SplitWords(std::string_view name) {
    std::vector<std::string> words;
    std::string word;
    auto finish = [&] {
        if (!word.empty()) words.push_back(std::move(word));
        word.clear();
    };
    for (size_t at = 0; at < name.size(); ++at) {
        char c = name[at];
        // Bytes above 127 count as letters and are kept as they are, so a UTF-8 character is not
        // cut apart.
        bool letter = IsUpper(c) || IsLower(c) || IsDigit(c) || (c & 0x80);
        if (!letter) {
            finish();
            continue;
        }
        if (!word.empty() && BeginsWord(name, at)) finish();
        word += IsUpper(c) ? char(c - 'A' + 'a') : c;
    }
    finish();
    return words;
}

}  // namespace ui
