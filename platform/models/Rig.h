#pragma once
#include <initializer_list>

#include "platform/assets/ModelAsset.h"

namespace platform {

// A joint of a figure made by code, at its place in the model at rest.
struct RigJoint {
    const char* name;
    int parent;
    Vector3 place;
};

// How a figure stands at one moment: turns in degrees, as Quaternion::Euler takes them, and a shift of the whole.
class RigPose {
public:
    explicit RigPose(int joints) : turns(size_t(joints)) {}
    Vector3& operator[](int joint) { return turns[size_t(joint)]; }
    const Vector3& operator[](int joint) const { return turns[size_t(joint)]; }
    Vector3 shift{};  // of the first joint

private:
    std::vector<Vector3> turns;
};

// Makes a model of one skinned part whose joints all have their own space.
class RigBuilder {
public:
    RigBuilder(const char* name, std::span<const RigJoint> joints);

    // From fine to coarse.
    void SetMesh(std::vector<Mesh> levels);

    void SetSize(Vector3 scale);  // of the whole

    // pose(at, pose) for moments from 0 to 1 of the clip. A loop ends as it begins.
    template <class F>
    void AddClip(const char* name, float seconds, F pose, int steps = 16) {
        std::vector<RigPose> poses;
        for (int step = 0; step <= steps; ++step) {
            poses.emplace_back(int(model->nodes.size()));
            pose(float(step) / float(steps), poses.back());
        }
        AddTracks(name, seconds, poses);
    }

    std::shared_ptr<ModelAsset> Take() { return std::move(model); }

private:
    void AddTracks(const char* name, float seconds, const std::vector<RigPose>& poses);

    std::shared_ptr<ModelAsset> model = std::make_shared<ModelAsset>();
};

}  // namespace platform
