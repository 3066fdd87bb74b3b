/*
 * Builds a skinned ModelAsset from a list of joints, meshes and poses. The nodes stand in the
 * order of the joints, so a joint's number in a RigPose is also its node. SetSize has to come
 * before the clips, because a clip's shift is stored with the size already in it.
 */
#include "platform/models/Rig.h"

#include <algorithm>

namespace platform {

RigBuilder::RigBuilder(const char* name, std::span<const RigJoint> joints) {
    model->name = name;
    ModelAsset::Skin& skin = model->skins.emplace_back();
    for (const RigJoint& joint : joints) {
        // Places are given in the model but stored relative to the parent: a joint at height 1.4
        // under one at 1.0 gets 0.4.
        const Vector3 parent = joint.parent < 0 ? Vector3{} : joints[size_t(joint.parent)].place;
        skin.joints.push_back(int(model->nodes.size()));
        skin.toJoint.push_back(Matrix4::Of({-joint.place}));
        model->nodes.push_back({joint.name, joint.parent, {joint.place - parent}});
    }
}

void RigBuilder::SetMesh(std::vector<Mesh> levels) {
    ModelAsset::Part& part = model->parts.emplace_back();
    part.mesh = std::move(levels.front());
    levels.erase(levels.begin());
    part.coarser = std::move(levels);
    part.skin = 0;
}

void RigBuilder::SetSize(Vector3 scale) {
    Placement& root = model->nodes[0].rest;
    root.position = root.position * scale;
    root.scale = scale;
}

void RigBuilder::AddTracks(const char* name, float seconds, const std::vector<RigPose>& poses) {
    ModelAsset::Clip& clip = model->clips.emplace_back();
    clip.name = name;
    clip.seconds = seconds;
    std::vector<float> times;
    // Spreads the poses evenly, three over 2 seconds at 0, 1 and 2. There must be at least two, or
    // this divides by zero.
    for (size_t i = 0; i < poses.size(); ++i) times.push_back(seconds * float(i) / float(poses.size() - 1));

    for (int joint = 0; joint < int(model->nodes.size()); ++joint) {
        // A joint that never turns needs no track.
        if (std::ranges::all_of(poses, [&](const RigPose& pose) { return pose[joint] == Vector3{}; })) continue;
        ModelAsset::Track& track = clip.tracks.emplace_back();
        track.node = joint;
        track.of = ModelAsset::Track::Of::Rotation;
        track.times = times;
        for (const RigPose& pose : poses) track.values.push_back(Quaternion::Euler(pose[joint]));
    }
    if (std::ranges::all_of(poses, [](const RigPose& pose) { return pose.shift == Vector3{}; })) return;
    ModelAsset::Track& track = clip.tracks.emplace_back();
    track.of = ModelAsset::Track::Of::Position;
    track.times = times;
    const Placement& rest = model->nodes[0].rest;
    for (const RigPose& pose : poses) {
        const Vector3 place = rest.position + pose.shift * rest.scale;
        // Values have four numbers; a place fills the first three.
        track.values.push_back({place.x, place.y, place.z, 1});
    }
}

}  // namespace platform
