/*
 * Turns the bytes of one file into an asset, choosing the decoder by the ending of the file's
 * name. Decoders report bad input by throwing; DecodeAsset catches that, logs the reason and
 * returns null, so callers only have to test the result. An ending it doesn't know, or none at
 * all, makes a text asset. Sounds go through libsndfile, which reads the bytes in memory through
 * the callbacks of SoundFile.
 */
#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "platform/assets/ModelImport.h"
#include "platform/base/Log.h"
#include "platform/models/ModelRecipe.h"
#include "platform/text/Text.h"
#include "platform/timeline/Timeline.h"

namespace platform {

namespace {

// The file as the sound library reads it.
struct SoundFile {
    std::string_view bytes;
    sf_count_t at = 0;

    static SF_VIRTUAL_IO Calls() {
        SF_VIRTUAL_IO calls;
        calls.get_filelen = [](void* self) { return sf_count_t(static_cast<SoundFile*>(self)->bytes.size()); };
        // Keeps the position within 0 and the size, which read relies on for a count that isn't
        // negative. In a file of 52 bytes, -8 from the end gives 44.
        calls.seek = [](sf_count_t offset, int whence, void* self) {
            auto& file = *static_cast<SoundFile*>(self);
            sf_count_t size = sf_count_t(file.bytes.size());
            sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? file.at : size;
            return file.at = std::clamp<sf_count_t>(from + offset, 0, size);
        };
        calls.read = [](void* into, sf_count_t count, void* self) {
            auto& file = *static_cast<SoundFile*>(self);
            // At the end of the bytes this gives 0, which tells the library that there is no more.
            count = std::min(count, sf_count_t(file.bytes.size()) - file.at);
            std::memcpy(into, file.bytes.data() + file.at, size_t(count));
            file.at += count;
            return count;
        };
        calls.write = [](const void*, sf_count_t, void*) { return sf_count_t(0); };
        calls.tell = [](void* self) { return static_cast<SoundFile*>(self)->at; };
        return calls;
    }
};

std::shared_ptr<SoundAsset> DecodeSound(std::string_view bytes) {
    // The library keeps using these while the sound is open, so they are declared before it and
    // destroyed after it is closed.
    SoundFile file{bytes};
    SF_VIRTUAL_IO calls = SoundFile::Calls();
    SF_INFO info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> open(sf_open_virtual(&calls, SFM_READ, &info, &file), sf_close);
    // With no open file to ask, a null handle gives the error of the failed opening.
    if (!open) throw std::runtime_error(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) throw std::runtime_error("a sound has one channel or two");
    auto sound = std::make_shared<SoundAsset>();
    sound->channels = info.channels;
    sound->rate = info.samplerate;
    // The stated length may be wrong, so only a likely one is believed.
    if (info.frames > 0 && info.frames < sf_count_t(bytes.size()) * 32)
        sound->samples.reserve(size_t(info.frames) * size_t(info.channels));
    std::vector<int16_t> block(size_t(info.channels) * 16384);
    // Counts frames, not samples: a stereo block of 16384 frames holds 32768 numbers. Reading
    // until nothing comes decides the length, whatever the header says.
    while (sf_count_t frames = sf_readf_short(open.get(), block.data(), 16384))
        sound->samples.insert(sound->samples.end(), block.begin(), block.begin() + frames * info.channels);
    return sound;
}

}  // namespace

AssetRef<> DecodeAsset(std::string_view fileName, std::string bytes) {
    // Without a dot, rfind gives npos, which min turns into the size, so the ending is empty
    // instead of substr throwing. "Logo.PNG" gives ".png".
    std::string ending = LowerCase(fileName.substr(std::min(fileName.rfind('.'), fileName.size())));
    auto is = [&](auto... endings) { return ((ending == endings) || ...); };
    std::shared_ptr<Asset> asset;
    try {
        if (is(".png", ".jpg", ".jpeg", ".bmp", ".tga")) {
            auto picture = std::make_shared<PictureAsset>();
            picture->image = Image::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
            if (picture->image.IsEmpty()) throw std::runtime_error("it is no picture");
            asset = std::move(picture);
        } else if (is(".ogg", ".wav", ".flac", ".opus")) {
            asset = DecodeSound(bytes);
        } else if (is(".glb", ".gltf")) {
            asset = ImportModel(bytes);
        } else if (is(".recipe")) {
            asset = MakeFromRecipe(bytes);
        } else if (is(".timeline")) {
            asset = Timeline::Read(bytes);
        } else {
            auto text = std::make_shared<TextAsset>();
            // The text takes over the bytes, which nothing reads afterwards.
            text->text = std::move(bytes);
            asset = std::move(text);
        }
    } catch (const std::exception& error) {
        Log::Error("Assets", "{} can't be read: {}", fileName, error.what());
        return nullptr;
    }
    // "pictures/logo.png" becomes "logo". Without a slash, npos + 1 wraps to 0 and the whole name
    // is kept.
    std::string_view file = fileName.substr(fileName.rfind('/') + 1);
    asset->name = file.substr(0, file.rfind('.'));
    return asset;
}

}  // namespace platform
