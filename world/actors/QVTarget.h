#pragma once
#include <string_view>
#include <vector>

#include "platform/scene/Object.h"
#include "platform/scene/RayHit.h"

// Whom a line, a broad line or a ball meets, by their HitShape.
//
//     for (StageCharacter* enemy : QVTarget::TraceRange<StageCharacter>(position, 8, {.tag = "Enemy"})) ...
namespace QVTarget {

struct Filter {
    uint32_t layerMask = ~0u;
    std::string_view tag;         // all, when empty
    bool sortByDistance = false;  // by where they stand; otherwise by where they were met
    const platform::Object* exceptObject = nullptr;
};

std::vector<platform::RayHit> TraceHeavyLine(platform::Vector3 origin, float radius, platform::Vector3 direction,
                                             float distance, const Filter& filter = {});
inline std::vector<platform::RayHit> TraceSingleLine(platform::Vector3 origin, platform::Vector3 direction,
                                                     float distance, const Filter& filter = {}) {
    return TraceHeavyLine(origin, 0, direction, distance, filter);
}
inline std::vector<platform::RayHit> TraceRange(platform::Vector3 origin, float radius, const Filter& filter = {}) {
    return TraceHeavyLine(origin, radius, platform::Vector3::Up(), 0, filter);
}

// The components of a class on those that were met.
template <class T>
std::vector<T*> ComponentsOf(const std::vector<platform::RayHit>& hits) {
    std::vector<T*> found;
    for (const platform::RayHit& hit : hits)
        if (T* component = hit.object->Get<T>()) found.push_back(component);
    return found;
}
template <class T>
std::vector<T*> TraceSingleLine(platform::Vector3 origin, platform::Vector3 direction, float distance,
                                const Filter& filter = {}) {
    return ComponentsOf<T>(TraceSingleLine(origin, direction, distance, filter));
}
template <class T>
std::vector<T*> TraceHeavyLine(platform::Vector3 origin, float radius, platform::Vector3 direction, float distance,
                               const Filter& filter = {}) {
    return ComponentsOf<T>(TraceHeavyLine(origin, radius, direction, distance, filter));
}
template <class T>
std::vector<T*> TraceRange(platform::Vector3 origin, float radius, const Filter& filter = {}) {
    return ComponentsOf<T>(TraceRange(origin, radius, filter));
}

}  // namespace QVTarget
