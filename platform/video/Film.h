#pragma once
#include <memory>
#include <string>

#include "platform/assets/Asset.h"

namespace platform {

// A film from a file or a bundle, without its sound. A thread of its own decodes a few pictures ahead, again from the start when it
// has come to the end.
class Film {
public:
    // Null when it can't be read as a film, which is logged.
    static std::unique_ptr<Film> Open(const std::string& path);
    static std::unique_ptr<Film> Open(AssetRef<TextAsset> file);
    ~Film();

    int Width() const;
    int Height() const;
    double Seconds() const;  // of one run

    // The picture that is due so long after the start, whatever clock that is counted by. Null while the last one stays
    // right, or while the thread is behind; it is good until the next call.
    const Image* At(double seconds);

private:
    struct Reader;
    explicit Film(std::unique_ptr<Reader> reader);
    static std::unique_ptr<Film> Open(std::unique_ptr<Reader> reader, const std::string& name);
    std::unique_ptr<Reader> reader;
};

}  // namespace platform
