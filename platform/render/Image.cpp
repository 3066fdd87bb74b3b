/*
 * Reads pictures from memory into rows of four-byte pixels and writes them as PNG. JPEG goes to
 * its own decoder, the rest to stb. Failures to read or save are logged and show as an empty image
 * or false.
 */
#include "platform/render/Image.h"

#include <cstdio>
#include <string>

#include "platform/base/Log.h"
#include "platform/render/Jpeg.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_NO_STDIO
#define STBI_ONLY_PNG
#define STBI_ONLY_BMP
#define STBI_ONLY_TGA
#define STBI_FAILURE_USERMSG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#pragma clang diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace platform {

// Checks the size a header claims before memory is reserved for it. A file of 100 bytes may claim
// 110000 pixels: 331 x 331 passes, 332 x 332 doesn't.
bool IsBelievable(int64_t width, int64_t height, size_t fileSize) {
    constexpr int64_t kLargest = 8192;
    constexpr size_t kMostPixelsPerByte = 1100;  // a single colour, packed as well as can be
    return width <= kLargest && height <= kLargest && size_t(width) * size_t(height) <= kMostPixelsPerByte * fileSize;
}

Image Image::Decode(std::span<const uint8_t> file) {
    // These two bytes open every JPEG, a format that stb is built without here.
    if (file.size() > 2 && file[0] == 0xFF && file[1] == 0xD8) return DecodeJpeg(file);
    Image image;
    int width = 0, height = 0, channels = 0;
    // stb takes the length as an int; more than 1 GiB is passed as 0 and so refused.
    const int size = file.size() > size_t(1 << 30) ? 0 : int(file.size());
    if (!stbi_info_from_memory(file.data(), size, &width, &height, &channels) ||
        !IsBelievable(width, height, file.size())) {
        Log::Warning("Image", "a picture of {} bytes can't be read", file.size());
        return image;
    }
    // The final 4 asks for four channels whatever the file has, which the copy below relies on.
    uint8_t* pixels = stbi_load_from_memory(file.data(), size, &width, &height, &channels, 4);
    if (!pixels) {
        Log::Warning("Image", "a picture of {} x {} can't be read: {}", width, height, stbi_failure_reason());
        return image;
    }
    image = Image(width, height);
    image.pixels.assign(pixels, pixels + image.pixels.size());
    stbi_image_free(pixels);
    return image;
}

std::vector<uint8_t> Image::EncodePng() const {
    std::vector<uint8_t> file;
    // Adds to the end, so the encoder may deliver the file in pieces. It captures nothing, as a
    // plain C callback requires.
    auto append = [](void* to, void* data, int size) {
        auto* bytes = static_cast<uint8_t*>(data);
        static_cast<std::vector<uint8_t>*>(to)->insert(static_cast<std::vector<uint8_t>*>(to)->end(), bytes,
                                                       bytes + size);
    };
    stbi_write_png_to_func(append, &file, width, height, 4, pixels.data(), width * 4);
    return file;
}

bool Image::SavePng(std::string_view path) const {
    std::vector<uint8_t> encoded = EncodePng();
    std::FILE* file = std::fopen(std::string(path).c_str(), "wb");
    bool written = file && std::fwrite(encoded.data(), 1, encoded.size(), file) == encoded.size();
    // Closing writes out what is still buffered, so a full disk may show only here. It must also
    // happen after a failed write.
    if (file && std::fclose(file)) written = false;
    if (!written) Log::Warning("Image", "{} can't be written", path);
    return written;
}

}  // namespace platform
