#pragma once
#include "platform/render/Image.h"

namespace platform {

// Empty when it can't be read.
Image DecodeJpeg(std::span<const uint8_t> file);

// Whether a file of that size may hold so many pixels: others would only fill the memory.
bool IsBelievable(int64_t width, int64_t height, size_t fileSize);

}  // namespace platform
