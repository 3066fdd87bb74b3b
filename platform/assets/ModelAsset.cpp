/*
 * Finds a model's clips by name and works out where its nodes stand at a moment of one. Pose
 * starts from the rest placements, overwrites what the clip's tracks move, using Sample, and then
 * joins each node to its parent.
 */
#include "platform/assets/ModelAsset.h"

#include <algorithm>

namespace platform {

namespace {

Quaternion Sample(const ModelAsset::Track& track, float seconds) {
    // Finds the first key later than the moment, so keys with equal times never cause a division
    // by zero. With keys at 0 and 2, second 1 gives t = 0.5; outside the keys the nearest value
    // holds.
    auto next = std::ranges::upper_bound(track.times, seconds);
    size_t after = size_t(next - track.times.begin());
    if (after == 0) return track.values.front();
    if (after == track.times.size() || track.stepped) return track.values[after - 1];
    const Quaternion &a = track.values[after - 1], &b = track.values[after];
    float t = (seconds - track.times[after - 1]) / (*next - track.times[after - 1]);
    if (track.of == ModelAsset::Track::Of::Rotation) return Slerp(a, b, t);
    Vector3 mixed = Lerp(Vector3{a.x, a.y, a.z}, Vector3{b.x, b.y, b.z}, t);
    return {mixed.x, mixed.y, mixed.z, 1};
}

}  // namespace

const ModelAsset::Clip* ModelAsset::FindClip(std::string_view clip) const {
    // Null if nothing fits; among equal names the first wins.
    const Clip* found = nullptr;
    for (const Clip& candidate : clips)
        if (clip.ends_with(candidate.name) && (!found || candidate.name.size() > found->name.size()))
            found = &candidate;
    return found;
}

void ModelAsset::Pose(const Clip* clip, float seconds, std::vector<Placement>& placed) const {
    placed.resize(nodes.size());
    for (size_t i = 0; i < nodes.size(); ++i) placed[i] = nodes[i].rest;
    if (clip)
        for (const Track& track : clip->tracks) {
            Quaternion value = Sample(track, seconds);
            Placement& node = placed[size_t(track.node)];
            if (track.of == Track::Of::Rotation)
                node.rotation = value;
            else
                (track.of == Track::Of::Position ? node.position : node.scale) = {value.x, value.y, value.z};
        }
    // Parents stand before their children, so a parent's placement is already relative to the
    // model here.
    for (size_t i = 0; i < nodes.size(); ++i)
        if (nodes[i].parent >= 0) placed[i] = placed[size_t(nodes[i].parent)] * placed[i];
}

}  // namespace platform
