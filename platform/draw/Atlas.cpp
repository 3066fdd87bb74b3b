#include "platform/draw/Atlas.h"

#include <algorithm>
#include <cstring>

#include "platform/base/Log.h"

namespace platform {

namespace {
constexpr int kLeastPages = 4, kMostPages = 16;  // 16 MB each
constexpr uint32_t kFramesBetweenRounds = 1800;
}  // namespace

Atlas& Atlas::Main() {
    static Atlas atlas;
    return atlas;
}

Atlas::Atlas() : pageLimit(kLeastPages) { Empty(); }

void Atlas::Empty() {
    ++round;
    pages.clear();
    regions.clear();
    shelves.clear();
    uint8_t pixels[4 * 4 * 4];
    memset(pixels, 255, sizeof pixels);
    white = Add(4, 4, pixels);
    constexpr float kPixel = 1.f / kPageSize;
    white.part = {white.part.x + 2 * kPixel, white.part.y + 2 * kPixel, 0, 0};  // its middle, so nothing bleeds in
}

void Atlas::Tidy() {
    ++framesInRound;
    if (PageCount() <= pageLimit) return;
    // Full again so soon: all of it is in use, and emptying it each time would cost more than the memory.
    if (framesInRound < kFramesBetweenRounds && pageLimit < kMostPages) {
        pageLimit += 2;
        return;
    }
    framesInRound = 0;
    Empty();
}

AtlasPlace Atlas::Add(int width, int height, const uint8_t* pixels) {
    if (width < 1 || height < 1 || width > kPageSize - 2 || height > kPageSize - 2) {
        Log::Warning("Atlas", "a picture of {} x {} has no place on a page", width, height);
        return white;
    }
    Shelf& shelf = FindShelf(width, height);
    int x = shelf.x, y = shelf.y;
    shelf.x += width + 1;

    uint8_t* page = pages[shelf.page].get();
    for (int row = 0; row < height; ++row)
        memcpy(page + (size_t(y + row) * kPageSize + x) * 4, pixels + size_t(row) * width * 4, size_t(width) * 4);
    regions.push_back({int16_t(x), int16_t(y), int16_t(width), int16_t(height), shelf.page});
    constexpr float kPixel = 1.f / kPageSize;
    return {{float(x) * kPixel, float(y) * kPixel, float(width) * kPixel, float(height) * kPixel}, shelf.page};
}

// Pictures of about the same height stand side by side.
Atlas::Shelf& Atlas::FindShelf(int width, int height) {
    for (Shelf& shelf : shelves)
        if (height <= shelf.height && height * 5 >= shelf.height * 4 && shelf.x + width < kPageSize) return shelf;
    int shelfHeight = std::min((height + 3) & ~3, kPageSize - 2);
    if (pages.empty() || floor + shelfHeight >= kPageSize) {
        // A strip over a small picture costs less than another page.
        Shelf* lowest = nullptr;
        for (Shelf& shelf : shelves)
            if (height <= shelf.height && shelf.x + width < kPageSize && (!lowest || shelf.height < lowest->height))
                lowest = &shelf;
        if (lowest) return *lowest;
        pages.push_back(std::make_unique<uint8_t[]>(size_t(kPageSize) * kPageSize * 4));
        floor = 1;
    }
    shelves.push_back({uint8_t(pages.size() - 1), 1, floor, shelfHeight});
    floor += shelfHeight + 1;
    return shelves.back();
}

}  // namespace platform
