#pragma once
#include <istream>
#include <stdexcept>

#include "platform/timeline/Timeline.h"
#include "world/units/UnitBase.h"

// What the kinds of clips have in common: how they read their line, and whose body it is that plays them.
template <class T>
T Next(std::istream& words, const char* what) {
    T value;
    if (!(words >> value)) throw std::runtime_error(std::string(what) + " is missing");
    return value;
}

template <class Clip>
std::unique_ptr<platform::TimelineClip> ReadClip(std::istream& words) {
    return std::make_unique<Clip>(words);
}

// None in the lobby and in windows.
inline UnitBase* UnitOf(const platform::Object& model) {
    return model.Parent() ? model.Parent()->Get<UnitBase>() : nullptr;
}
