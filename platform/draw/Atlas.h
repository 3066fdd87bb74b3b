#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "platform/math/Rect.h"

namespace platform {

// Where a small picture lies in the atlas.
struct AtlasPlace {
    Rect part;  // 0 to 1 of its page
    uint8_t page = 0;
};

// The pages of glyphs, baked shapes and signs, as plain pixels: all that draws uses one texture and so one command.
class Atlas {
public:
    static constexpr int kPageSize = 2048;

    static Atlas& Main();

    // Takes over the pixels: red, green, blue and coverage, row by row. At most a page minus a border of one.
    AtlasPlace Add(int width, int height, const uint8_t* pixels);
    AtlasPlace White() const { return white; }  // for plain colours

    // Once a frame, before anything is drawn: an atlas grown too large is emptied and filled again from what is still
    // in use. Whoever keeps vertices must then draw them anew: compare Round().
    void Tidy();
    void Empty();
    uint32_t Round() const { return round; }

    // ---- for the renderer
    struct Region {
        int16_t x, y, width, height;
        uint8_t page;
    };
    const std::vector<Region>& Regions() const { return regions; }  // in the order in which they were filled
    int PageCount() const { return int(pages.size()); }
    const uint8_t* Pixels(int page) const { return pages[page].get(); }

private:
    struct Shelf {
        uint8_t page;
        int x, y, height;
    };
    Atlas();
    Shelf& FindShelf(int width, int height);

    std::vector<std::unique_ptr<uint8_t[]>> pages;
    std::vector<Region> regions;
    std::vector<Shelf> shelves;
    int floor = 0;  // where the last page is still empty
    AtlasPlace white;
    uint32_t round = 0, framesInRound = 0;
    int pageLimit;
};

}  // namespace platform
