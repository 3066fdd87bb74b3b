/*
 * Turns the name of a sign into a square of coverage values. The prefix decides the source: "p:"
 * is an outline from the sign table, "u:" a hexadecimal character code in the symbol font, and
 * other names are looked up in the icon font, with their first letter as the last resort.
 * Characters are drawn twice, once to measure them and once to fit. On request, symbols made of
 * thin lines are also filled, at a finer size that is then averaged down. HasSign follows the same
 * prefixes without drawing.
 */
#include "platform/draw/SignMask.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <fstream>
#include <string>
#include <unordered_map>

#include "platform/draw/Font.h"
#include "platform/draw/FontFile.h"
#include "platform/draw/NamedPictures.h"
#include "platform/draw/SignTable.h"

namespace platform {

namespace {

constexpr float kGrid = 64;  // of the outlines

// Reads path text with absolute coordinates, scaled from the grid into the room inside the margin:
// with size 68 and margin 2 the unit is 1, and 32 becomes 34. Numbers must be separated by spaces,
// since strtof takes nothing at a comma and the loop would stay there.
std::vector<uint8_t> DrawOutline(const char* text, int size, int margin) {
    std::vector<OutlinePoint> points;
    std::vector<short> contourEnds;
    std::vector<float> numbers;
    char command = 0;
    float unit = float(size - 2 * margin) / kGrid;
    auto finishCommand = [&] {
        for (size_t i = 0; i + 1 < numbers.size(); i += 2) {
            // The last pair of a curve lies on the line and the pairs before it are control
            // points: six numbers after C give two of kind 2 and one of kind 1. So each curve
            // segment needs its own letter, while one L may carry several points.
            bool isControl = (command == 'Q' || command == 'C') && i + 2 < numbers.size();
            points.push_back({numbers[i] * unit + float(margin), numbers[i + 1] * unit + float(margin),
                              char(!isControl       ? 1
                                   : command == 'C' ? 2
                                                    : 0)});
        }
        numbers.clear();
    };
    while (*text) {
        if (*text == ' ') {
            ++text;
        } else if (*text >= 'A') {
            // Numbers belong to the letter before them, so they are stored before `command`
            // changes. The text must therefore end with a letter, and Z needs the points in place
            // to note the last one's index.
            finishCommand();
            command = *text++;
            if (command == 'Z') contourEnds.push_back(short(points.size() - 1));
        } else {
            char* end;
            numbers.push_back(std::strtof(text, &end));
            text = end;
        }
    }
    return RenderOutline(points, contourEnds, size);
}

// The names of the icon font's signs stand in the style sheet that comes with it.
char32_t IconCharacter(std::string_view name) {
    // Read once, at the first call. If the sheet can't be opened the table stays empty, and such
    // names are drawn as letters.
    static const auto names = [] {
        std::unordered_map<std::string, char32_t> made;
        std::ifstream sheet("/usr/share/fonts-materialdesignicons-webfont/css/materialdesignicons.css");
        constexpr std::string_view kName = ".mdi-", kContent = "content: \"\\";
        std::string icon;
        for (std::string line; std::getline(sheet, line);) {
            // The name is kept across lines because the code may follow on a later one.
            // ".mdi-sword:before {" gives "sword", and a following content of "\F12A" stores
            // 0xF12A for it.
            if (line.starts_with(kName)) icon = line.substr(kName.size(), line.find(':') - kName.size());
            if (size_t at = line.find(kContent); at != std::string::npos)
                made[icon] = char32_t(std::strtoul(line.c_str() + at + kContent.size(), nullptr, 16));
        }
        return made;
    }();
    auto found = names.find(std::string(name));
    return found == names.end() ? 0 : found->second;
}

struct Character {
    FontSource source;
    char32_t code;
    float fill = 1;  // how much of the square it may take
};

Character Find(std::string_view name) {
    if (name.starts_with("u:")) {
        uint32_t code = 0;
        std::from_chars(name.data() + 2, name.data() + name.size(), code, 16);
        return {FontSource::Symbols, code};
    }
    if (char32_t code = IconCharacter(name)) return {FontSource::Icons, code};
    std::string_view left = name;
    char32_t first = left.empty() ? U'?' : TakeCharacter(left);
    // Letters that the first font lacks, such as Chinese ones, come from the second. Both take
    // only 0.8 of the room.
    return {HasGlyph(FontSource::Garamond, first) ? FontSource::Garamond : FontSource::SerifCjk, first, 0.8f};
}

std::vector<uint8_t> DrawCharacter(const Character& character, int size, int margin) {
    int room = size - 2 * margin;
    Coverage drawn = RenderGlyph(character.source, character.code, std::max(1, room));
    int largest = std::max({drawn.width, drawn.height, 1});  // fonts leave room around their signs, or exceed it
    // Corrects the font size by what the first drawing measured. In a room of 64, a sign that came
    // out 80 wide is drawn again at 64 * 64 / 80 = 51, which makes it about 64 wide.
    int fitting = std::max(1, int(float(room) * character.fill * float(room) / float(largest)));
    drawn = RenderGlyph(character.source, character.code, fitting);

    std::vector<uint8_t> pixels(size_t(size) * size);
    // Centres the drawn pixels themselves and ignores the pen offsets. A negative offset means
    // that the sign is larger than the square, and the loops cut it off.
    int left = (size - drawn.width) / 2, top = (size - drawn.height) / 2;
    for (int y = std::max(0, -top); y < drawn.height && top + y < size; ++y)
        for (int x = std::max(0, -left); x < drawn.width && left + x < size; ++x)
            pixels[size_t(top + y) * size + left + x] = drawn.pixels[size_t(y) * drawn.width + x];
    return pixels;
}

// What can't be reached from the edge without crossing a line.
std::vector<uint8_t> FillShape(const std::vector<uint8_t>& lines, int size) {
    constexpr uint8_t kLine = 110;
    std::vector<uint8_t> filled(lines.size(), 255);
    std::vector<int> open;
    auto visit = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= size || y >= size) return;
        int at = y * size + x;
        // A cleared pixel has been visited. Clearing it before it is pushed puts each pixel on the
        // stack once at most.
        if (lines[size_t(at)] >= kLine || !filled[size_t(at)]) return;
        filled[size_t(at)] = 0;
        open.push_back(at);
    };
    for (int i = 0; i < size; ++i) visit(i, 0), visit(i, size - 1), visit(0, i), visit(size - 1, i);
    while (!open.empty()) {
        int x = open.back() % size, y = open.back() / size;
        open.pop_back();
        visit(x + 1, y), visit(x - 1, y), visit(x, y + 1), visit(x, y - 1);
    }
    for (size_t i = 0; i < lines.size(); ++i)
        if (!filled[i]) filled[i] = lines[i];  // keeps the soft edge
    return filled;
}

// Each pixel is the mean of a square of finer ones.
std::vector<uint8_t> Shrink(const std::vector<uint8_t>& fine, int size, int times) {
    if (times == 1) return fine;
    std::vector<uint8_t> pixels(size_t(size) * size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            int sum = 0;
            for (int j = 0; j < times; ++j)
                for (int i = 0; i < times; ++i)
                    sum += fine[size_t(y * times + j) * size_t(size * times) + size_t(x * times + i)];
            // With times 4, eight full pixels of sixteen give 2040 / 16 = 127.
            pixels[size_t(y) * size + x] = uint8_t(sum / (times * times));
        }
    return pixels;
}

}  // namespace

SignMask DrawSign(std::string_view name, int size, int margin, bool fillLineDrawings) {
    // A "p:" name without an outline goes on to Find like other names.
    if (name.starts_with("p:"))
        if (const char* outline = SignOutline(name.substr(2))) return {DrawOutline(outline, size, margin), {}};
    Character character = Find(name);
    if (!fillLineDrawings || character.source != FontSource::Symbols)
        return {DrawCharacter(character, size, margin), {}};

    // Whether lines touch depends on how finely they are drawn, so that is the same for all sizes.
    constexpr int kFine = 128;
    // Rounds up to reach at least 128: size 24 gives 6 times and a fine square of 144. The margin
    // grows by the same factor, so that it is right again after shrinking.
    const int times = std::max(1, (kFine + size - 1) / size), fine = size * times;
    std::vector<uint8_t> pixels = DrawCharacter(character, fine, margin * times);
    std::vector<uint8_t> filled = FillShape(pixels, fine);
    auto inked = [](uint8_t pixel) { return pixel > 127; };
    auto ink = std::count_if(pixels.begin(), pixels.end(), inked);
    auto shape = std::count_if(filled.begin(), filled.end(), inked);
    // When the lines already cover more than 0.62 of the filled shape, the sign is solid enough
    // and filling would only lose its details. 700 inked pixels of 1000 stay plain, 300 of 1000
    // count as a line drawing.
    if (double(ink) > 0.62 * double(shape)) return {DrawCharacter(character, size, margin), {}};
    return {Shrink(filled, size, times), Shrink(pixels, size, times)};
}

bool HasSign(std::string_view name) {
    // The pointer counts as true when there is an outline.
    if (name.starts_with("p:")) return SignOutline(name.substr(2));
    if (name.starts_with("u:")) return HasGlyph(FontSource::Symbols, Find(name).code);
    return IconCharacter(name);
}

}  // namespace platform
