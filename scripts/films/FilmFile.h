#pragma once
#include <memory>
#include <string>

#include "platform/render/Image.h"

// Writes pictures into a film, one after the other.
class FilmFile {
public:
    FilmFile(const std::string& path, int width, int height, int perSecond);
    ~FilmFile();
    void Add(const platform::Image& picture);
    bool Finish();  // false when something went wrong

private:
    struct State;
    std::unique_ptr<State> state;
};
