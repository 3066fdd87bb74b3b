/*
 * Reads a stage's text line by line into a StagePlan. StagePlan::Read wraps each line in a Words;
 * the first word picks a reader in kWords or else names a thing, and the reader takes the further
 * words in order and adds to the plan. A word that is missing, left over or malformed ends in
 * Words::Refuse, which throws with the whole line, so no half-read plan gets out.
 */
#include "platform/stages/StagePlan.h"

#include <charconv>
#include <stdexcept>

#include "platform/text/Text.h"

namespace platform {

namespace {

constexpr float kFurthest = 5000;

// The words of one line, taken one after another.
class Words {
public:
    explicit Words(std::string_view line) : line(line), words(Split(line, " ", true)) {}

    bool IsOver() const { return at == words.size(); }
    std::string_view Next() {
        if (IsOver()) Refuse();
        return words[at++];
    }
    float Float() { return Read<float>(); }
    // The default counts only at the end of the line: a word that is there but is no number is
    // still refused, and a thing's size can't be given without its turn.
    float Float(float otherwise) { return IsOver() ? otherwise : Float(); }
    uint32_t Count() { return Read<uint32_t>(); }
    uint32_t Count(uint32_t otherwise) { return IsOver() ? otherwise : Count(); }
    Color Colour() { return Color::Hex(Read<uint32_t>(16)); }
    Color Colour(Color otherwise) { return IsOver() ? otherwise : Colour(); }
    Prop Thing() {
        const auto prop = PropNamed(Next());
        if (!prop) Refuse();
        return *prop;
    }
    StagePlan::Spot Spot() {
        const float x = Float(), z = Float();
        // Braces evaluate from left to right, so the radius is read after x and z. In the
        // arguments of a plain call the order would be open.
        return {x, z, Float()};
    }
    std::vector<Vector2> Places() {
        std::vector<Vector2> places;
        // Takes the rest of the line, so places have to come last. With fewer than two places, or
        // an odd count of numbers, Float runs out of words and refuses.
        while (!IsOver() || places.size() < 2) {
            const float x = Float();
            places.push_back({x, Float()});
        }
        return places;
    }
    [[noreturn]] void Refuse() const { throw std::runtime_error("the stage says \"" + std::string(line) + "\""); }

private:
    template <class T, class... Base>
    T Read(Base... base) {
        const std::string_view word = Next();
        T value{};
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value, base...);
        // The whole word has to be used up: 12m is refused, not read as 12.
        if (error != std::errc() || end != word.data() + word.size()) Refuse();
        // Written as a negation because from_chars also reads nan, for which the comparison is
        // false.
        if constexpr (std::is_same_v<T, float>)
            if (!(std::abs(value) <= kFurthest)) Refuse();
        return value;
    }
    std::string_view line;
    std::vector<std::string_view> words;
    size_t at = 0;
};

// Through all the places, without a corner at any.
std::vector<Vector2> Rounded(const std::vector<Vector2>& places) {
    constexpr int kPieces = 6;
    std::vector<Vector2> points;
    // Past the last place the last one is repeated, as the first is before the start, so each
    // piece of the curve has the four places it needs.
    const auto place = [&](size_t i) { return places[std::min(i, places.size() - 1)]; };
    for (size_t i = 0; i + 1 < places.size(); ++i) {
        const Vector2 before = place(i ? i - 1 : 0), from = place(i), to = place(i + 1), after = place(i + 2);
        // t = 0 gives exactly from, so the curve passes through each place. t never gets to 1: the
        // next stretch supplies that point, or the push_back after the loop. Two places give 7
        // points, three give 13.
        for (int piece = 0; piece < kPieces; ++piece) {
            const float t = float(piece) / kPieces;
            points.push_back((from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * (t * t) +
                              (from * 3 - before - to * 3 + after) * (t * t * t)) *
                             0.5f);
        }
    }
    points.push_back(places.back());
    return points;
}

void AddRow(StagePlan& plan, Words& words) {
    const Prop prop = words.Thing();
    const float length = prop == Prop::Wall ? 6 : prop == Prop::Fence ? 2 : 3;
    const std::vector<Vector2> places = words.Places();
    for (size_t i = 0; i + 1 < places.size(); ++i) {
        const Vector2 way = places[i + 1] - places[i];
        // Takes the nearest whole number of pieces and scales them to fill the stretch: 15 m of
        // wall gets 3 pieces of 6 m at a scale of 0.83. A short stretch still gets one.
        const int count = std::max(1, int(std::lround(way.Length() / length)));
        const float turn = -std::atan2(way.y, way.x) / kDegreesToRadians;
        for (int each = 0; each < count; ++each) {
            const Vector2 at = places[i] + way * ((float(each) + 0.5f) / float(count));
            plan.things.push_back(
                {prop, at.x, at.y, turn, way.Length() / length / float(count), uint32_t(each % 3 + 1)});
        }
    }
}

// The name comes apart from the words because it is the first word of a plain line but the second
// after far.
void AddThing(StagePlan& plan, Words& words, std::string_view name, bool isFar) {
    const auto prop = PropNamed(name);
    if (!prop) words.Refuse();
    StagePlan::Thing& thing = plan.things.emplace_back();
    thing.prop = *prop;
    thing.x = words.Float();
    thing.z = words.Float();
    thing.turn = words.Float(0);
    thing.scale = words.Float(1);
    thing.seed = words.Count(1);
    thing.isFar = isFar;
}

StagePlan::Marked Marked(Words& words, bool hasNumber) {
    StagePlan::Marked marked;
    marked.id = words.Count();
    if (hasNumber) marked.number = int32_t(words.Count());
    // Assigns only the Spot part and leaves id and number as they were read.
    static_cast<StagePlan::Spot&>(marked) = words.Spot();
    return marked;
}

// Looked up before the names of things, so a word added here hides a thing of the same name.
const struct {
    std::string_view word;
    void (*read)(StagePlan&, Words&);
} kWords[] = {
    {"size",
     [](StagePlan& plan, Words& words) {
         plan.size = words.Float();
         // The size decides how many points the grid has: 2000 at a step of 2 makes 1001 a row,
         // about a million in all.
         if (plan.size < 10 || plan.size > 2000) words.Refuse();
     }},
    {"grass", [](StagePlan& plan, Words& words) { plan.grass[0] = words.Colour(), plan.grass[1] = words.Colour(); }},
    {"hills",
     [](StagePlan& plan, Words& words) {
         plan.waveHeight = words.Float();
         plan.waveLength = words.Float();
         // StageGround divides by this length, so 0 must not get through.
         if (plan.waveLength < 1) words.Refuse();
     }},
    {"hill",
     [](StagePlan& plan, Words& words) {
         plan.hills.push_back({words.Spot(), words.Float()});
     }},
    {"level",
     [](StagePlan& plan, Words& words) {
         plan.levels.push_back({words.Spot(), words.Float(0)});
     }},
    {"rim", [](StagePlan& plan, Words& words) { plan.rimFrom = words.Float(), plan.rimHeight = words.Float(); }},
    {"road",
     [](StagePlan& plan, Words& words) {
         const float width = words.Float();
         const Color color = words.Colour();
         plan.roads.push_back({width, 0, color, Rounded(words.Places())});
     }},
    {"brook",
     [](StagePlan& plan, Words& words) {
         const float width = words.Float(), depth = words.Float();
         const Color color = words.Colour();
         plan.brooks.push_back({width, depth, color, Rounded(words.Places())});
     }},
    {"paint",
     [](StagePlan& plan, Words& words) {
         const Color color = words.Colour();
         plan.paints.push_back({words.Spot(), color});
     }},
    {"far", [](StagePlan& plan, Words& words) { AddThing(plan, words, words.Next(), true); }},
    {"row", AddRow},
    {"strew",
     [](StagePlan& plan, Words& words) {
         StagePlan::Strewn& strewn = plan.strewn.emplace_back();
         // The limit bounds the work in ThingsOn, which makes up to four tries for each and
         // compares a try with the things already there.
         strewn.count = int(std::min(words.Count(), 5000u));
         static_cast<StagePlan::Spot&>(strewn) = words.Spot();
         // At least one kind is read, as ThingsOn takes a remainder by their number.
         do strewn.props.push_back(words.Thing());
         while (!words.IsOver());
     }},
    {"clear", [](StagePlan& plan, Words& words) { plan.clearings.push_back(words.Spot()); }},
    {"sun",
     [](StagePlan& plan, Words& words) {
         const float x = words.Float(), y = words.Float();
         plan.around.sun.direction = {x, y, words.Float()};
         plan.around.sun.color = words.Colour(plan.around.sun.color);
     }},
    {"shade",
     [](StagePlan& plan, Words& words) {
         plan.around.sun.skyLight = words.Colour();
         plan.around.sun.groundLight = words.Colour();
     }},
    {"shadow", [](StagePlan& plan, Words& words) { plan.around.sun.shadowReach = words.Float(); }},
    {"fog",
     [](StagePlan& plan, Words& words) {
         const Color color = words.Colour();
         const float start = words.Float();
         // fogs keeps each line in order, while fog ends up as the last one.
         plan.around.fog = plan.around.fogs.emplace_back(Fog{color, start, words.Float()});
     }},
    {"sky",
     [](StagePlan& plan, Words& words) {
         plan.around.showsSky = true;
         plan.around.sky.above = words.Colour();
         plan.around.sky.horizon = words.Colour();
     }},
    {"lamp",
     [](StagePlan& plan, Words& words) {
         StagePlan::Lamp& lamp = plan.lamps.emplace_back();
         lamp.place.x = words.Float();
         lamp.place.z = words.Float();
         // The height comes third in the text, after x and z.
         lamp.place.y = words.Float();
         lamp.reach = words.Float();
         lamp.color = words.Colour();
     }},
    {"area", [](StagePlan& plan, Words& words) { plan.areas.push_back(Marked(words, false)); }},
    {"sound", [](StagePlan& plan, Words& words) { plan.sounds.push_back(Marked(words, false)); }},
    {"path", [](StagePlan& plan, Words& words) { plan.path.push_back(Marked(words, true)); }},
    {"gate", [](StagePlan& plan, Words& words) { plan.gates.push_back(Marked(words, false)); }},
    {"spawn", [](StagePlan& plan, Words& words) { plan.spawns.push_back(Marked(words, true)); }},
};

}  // namespace

StagePlan StagePlan::Read(std::string_view text) {
    StagePlan plan;
    // Only a line with sky turns this on again.
    plan.around.showsSky = false;
    for (std::string_view line : Split(text, "\n", true)) {
        line = Trimmed(line);
        if (line.empty() || line[0] == '#') continue;
        Words words(line);
        const std::string_view word = words.Next();
        const auto known = std::ranges::find(kWords, word, [](const auto& each) { return each.word; });
        if (known != std::end(kWords))
            known->read(plan, words);
        else
            AddThing(plan, words, word, false);
        // House 1 2 3 4 5 6 fills x, z, turn, size and seed; the 6 is left over, so the line is
        // refused.
        if (!words.IsOver()) words.Refuse();
    }
    return plan;
}

}  // namespace platform
