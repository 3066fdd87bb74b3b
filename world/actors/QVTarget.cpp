/*
 * Finds the shapes that a line, broad line or ball meets, drops unwanted objects and, if asked,
 * sorts the rest by where their objects stand.
 */
#include "world/actors/QVTarget.h"

#include <algorithm>

#include "platform/scene/HitShape.h"

using namespace platform;

std::vector<RayHit> QVTarget::TraceHeavyLine(Vector3 origin, float radius, Vector3 direction, float distance,
                                             const Filter& filter) {
    std::vector<RayHit> hits = HitShape::Along({origin, direction}, distance, filter.layerMask, radius);
    std::erase_if(hits, [&](const RayHit& hit) {
        return hit.object == filter.exceptObject || (!filter.tag.empty() && hit.object->Tag() != filter.tag);
    });
    // The square sorts like the distance itself and spares a root: 3 and 4 give 9 and 16.
    const auto away = [&](const RayHit& hit) { return (hit.object->Position() - origin).SquareLength(); };
    if (filter.sortByDistance) std::ranges::sort(hits, {}, away);
    return hits;
}
