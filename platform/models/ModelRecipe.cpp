/*
 * Builds a model from a few lines of text. The first word chooses the maker. The rest is cut into
 * lines of a word and a value, and the Apply overload for the maker's style stores the value in
 * the member that the word names. A word or value that doesn't fit throws std::runtime_error with
 * the line quoted, so a half-read style never reaches a maker.
 */
#include "platform/models/ModelRecipe.h"

#include <charconv>
#include <span>
#include <stdexcept>

#include "platform/models/Beast.h"
#include "platform/models/Figure.h"
#include "platform/models/Scenery.h"

namespace platform {

namespace {

// Cuts the next word off the front of text, which then begins right after it. With only blanks
// left, find_first_not_of gives npos, the clamp takes all of the text and the word comes out
// empty. The word points into the caller's text and is valid only as long as that is.
std::string_view TakeWord(std::string_view& text, std::string_view blanks) {
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    std::string_view word = text.substr(0, text.find_first_of(blanks));
    text.remove_prefix(word.size());
    return word;
}

// One line: a word, and what it is set to.
struct Line {
    // Members are initialised in this order and both take from the same text, so word must stay
    // declared before value.
    std::string_view word, value;

    explicit Line(std::string_view text) : word(TakeWord(text, " \t\r")), value(TakeWord(text, " \t\r")) {}

    [[noreturn]] void Refuse() const {
        throw std::runtime_error("the recipe says \"" + std::string(word) + " " + std::string(value) + "\"");
    }
    void Read(bool& into) const { into = true; }
    void Read(float& into) const {
        auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), into);
        // The whole value must be a number: "2m" stops before the m and is refused. The negated
        // range test also refuses NaN, for which both comparisons are false.
        if (error != std::errc() || end != value.data() + value.size() || !(into > 0 && into < 100)) Refuse();
    }
    void Read(uint32_t& into, int base = 10) const {
        auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), into, base);
        if (error != std::errc() || end != value.data() + value.size()) Refuse();
    }
    void Read(Color& into) const {
        uint32_t hex = 0;
        // Hex digits without 0x: with it, parsing would stop at the x and the value be refused.
        Read(hex, 16);
        into = Color::Hex(hex);
    }
    // The names in the enumeration's order.
    template <class E>
    void Read(E& into, std::span<const std::string_view> names) const {
        // The place in names becomes the enumerator: "Robe" is 1 in kBodies. A list out of step
        // with its enumeration would choose a wrong one without an error.
        for (size_t i = 0; i < names.size(); ++i)
            if (names[i] == value) {
                into = E(i);
                return;
            }
        Refuse();
    }
};

void Apply(const Line& line, FigureStyle& style) {
    static constexpr std::string_view kHeads[] = {"Short", "Long", "Hood", "Helmet", "Hat", "Horns"};
    static constexpr std::string_view kBodies[] = {"Tunic", "Robe", "Plate"};
    static constexpr std::string_view kHeld[] = {
        "Nothing", "Sword", "SwordAndShield", "GreatSword",  "Daggers", "Staff",
        "Bow",     "Axe",   "Hammer",         "GreatHammer", "Orb"};
    if (line.word == "head") return line.Read(style.head, kHeads);
    if (line.word == "body") return line.Read(style.body, kBodies);
    if (line.word == "held") return line.Read(style.held, kHeld);
    if (line.word == "cape") return line.Read(style.cape);
    if (line.word == "pointedEars") return line.Read(style.pointedEars);
    if (line.word == "skin") return line.Read(style.skin);
    if (line.word == "hair") return line.Read(style.hair);
    if (line.word == "cloth") return line.Read(style.cloth);
    if (line.word == "trim") return line.Read(style.trim);
    if (line.word == "leather") return line.Read(style.leather);
    if (line.word == "metal") return line.Read(style.metal);
    if (line.word == "height") return line.Read(style.height);
    if (line.word == "breadth") return line.Read(style.breadth);
    line.Refuse();
}

void Apply(const Line& line, BeastStyle& style) {
    static constexpr std::string_view kHeads[] = {"Wolf", "Boar", "Bear", "Horse", "Deer", "Cat", "Lizard"};
    if (line.word == "head") return line.Read(style.head, kHeads);
    if (line.word == "wings") return line.Read(style.wings);
    if (line.word == "fur") return line.Read(style.fur);
    if (line.word == "belly") return line.Read(style.belly);
    if (line.word == "dark") return line.Read(style.dark);
    if (line.word == "height") return line.Read(style.height);
    if (line.word == "bulk") return line.Read(style.bulk);
    line.Refuse();
}

struct PropStyle {
    Prop prop = Prop::Oak;
    uint32_t seed = 1;
};

void Apply(const Line& line, PropStyle& style) {
    if (line.word == "prop") {
        if (const auto prop = PropNamed(line.value)) return void(style.prop = *prop);
        line.Refuse();
    }
    if (line.word == "seed") return line.Read(style.seed);
    line.Refuse();
}

template <class Style>
Style ReadStyle(std::string_view text) {
    Style style;
    while (!text.empty()) {
        std::string_view line = text.substr(0, text.find('\n'));
        // The clamp is for a last line without a newline: "seed 3" has 6 characters, and cutting
        // off 7 would reach past the end.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        if (Line read(line); !read.word.empty() && read.word[0] != '#') Apply(read, style);
    }
    return style;
}

}  // namespace

std::shared_ptr<ModelAsset> MakeFromRecipe(std::string_view text) {
    std::string_view rest = text;
    const std::string_view kind = TakeWord(rest, " \t\r\n");
    if (kind == "figure") return MakeFigure(ReadStyle<FigureStyle>(rest));
    if (kind == "weapon") return MakeWeapon(ReadStyle<FigureStyle>(rest));
    if (kind == "beast") return MakeBeast(ReadStyle<BeastStyle>(rest));
    if (kind == "prop") {
        // A prop is named on the first line itself, so this reads the text from its start and
        // "prop" goes through Apply just as "seed" does.
        const auto style = ReadStyle<PropStyle>(text);
        return MakeProp(style.prop, style.seed);
    }
    throw std::runtime_error("a recipe begins with figure, weapon, beast or prop");
}

}  // namespace platform
