#pragma once
#include <vector>

#include "platform/base/Callback.h"
#include "platform/scene/Component.h"
#include "platform/scene/RayHit.h"

namespace platform {

// What taps and looks meet: a person's capsule, a house's box, the ground. Shapes only answer rays; nothing is pushed
// or falls.
//
//     unit->Add<HitShape>(HitShape::Capsule{0.4f, 1.8f});
//     for (const RayHit& hit : HitShape::Along(camera->FromScreen(pixel), 300)) ...
class HitShape final : public Component {
public:
    struct Capsule {
        float radius, height;  // stands on the object's place
    };
    struct Box {
        Vector3 centre, size;  // in the object's space
    };
    struct Ground {
        Callback<float(float x, float z)> height;  // in the world
    };

    explicit HitShape(Capsule capsule) : kind(Kind::Capsule), centre{0, capsule.height / 2, 0} {
        size = {capsule.radius * 2, capsule.height, capsule.radius * 2};
    }
    explicit HitShape(Box box) : kind(Kind::Box), centre(box.centre), size(box.size) {}
    explicit HitShape(Ground ground) : kind(Kind::Ground), heightAt(std::move(ground.height)) {}
    HitShape(const HitShape&) = delete;

    // All that a ray of that length meets, the nearest first. With a thickness it is as if a ball flew along.
    static std::vector<RayHit> Along(const Ray& ray, float length, uint32_t layers = ~0u, float thickness = 0);

private:
    enum class Kind : uint8_t { Capsule, Box, Ground };
    void OnEnable() override;
    void OnDisable() override;
    bool Meets(const Ray& ray, float length, float thickness, RayHit& hit) const;
    bool MeetsBox(const Ray& ray, float length, float thickness, RayHit& hit) const;
    bool MeetsCapsule(const Ray& ray, float length, float thickness, RayHit& hit) const;
    bool MeetsGround(const Ray& ray, float length, RayHit& hit) const;

    Kind kind;
    Vector3 centre, size;
    Callback<float(float, float)> heightAt;
};

}  // namespace platform
