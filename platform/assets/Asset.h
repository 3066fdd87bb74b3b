#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/render/Image.h"

namespace platform {

class Object;

// Something that ships with the program or comes in a bundle. Once loaded it never changes, so any thread may read it,
// and it lives as long as somebody holds it.
struct Asset {
    virtual ~Asset() = default;
    std::string name;
};
template <class T = Asset>
using AssetRef = std::shared_ptr<const T>;

// Any file that isn't of a kind below: a text, a layout, bytes.
struct TextAsset final : Asset {
    std::string text;
};

struct PictureAsset final : Asset {
    Image image;
};

struct SoundAsset final : Asset {
    int channels = 1, rate = 44100;
    std::vector<int16_t> samples;  // of all channels in turn
    double Seconds() const { return double(samples.size()) / channels / rate; }
};

// By the file name's ending. Null when the file is damaged, which is logged. Any thread may call it.
AssetRef<> DecodeAsset(std::string_view fileName, std::string bytes);

}  // namespace platform
