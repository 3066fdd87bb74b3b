/*
 * Answers rays by asking each enabled shape in turn. Shapes enter a shared list when enabled and
 * leave it when disabled, so the list holds plain pointers. Along straightens the ray, sorts out
 * layers, lets Meets choose the test for the kind of shape, and orders what was hit by distance.
 */
#include "platform/scene/HitShape.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/Object.h"

namespace platform {

static std::vector<const HitShape*> shapes;

void HitShape::OnEnable() { shapes.push_back(this); }
void HitShape::OnDisable() { std::erase(shapes, this); }

std::vector<RayHit> HitShape::Along(const Ray& ray, float length, uint32_t layers, float thickness) {
    std::vector<RayHit> hits;
    // The tests below rely on a direction of length 1: only then is the distance along the ray a
    // length in the world.
    const Ray straight{ray.origin, ray.direction.Normalized()};
    for (const HitShape* shape : shapes) {
        RayHit hit;
        if (!(layers >> shape->Owner()->Layer() & 1) || !shape->Meets(straight, length, thickness, hit)) continue;
        hit.object = shape->Owner();
        // With a thickness this is where the flying ball's centre is when it touches a box or
        // capsule, not the point on the surface.
        hit.point = straight.At(hit.distance);
        hits.push_back(hit);
    }
    std::ranges::sort(hits, {}, &RayHit::distance);
    return hits;
}

bool HitShape::Meets(const Ray& ray, float length, float thickness, RayHit& hit) const {
    switch (kind) {
        case Kind::Capsule:
            return MeetsCapsule(ray, length, thickness, hit);
        case Kind::Box:
            return MeetsBox(ray, length, thickness, hit);
        case Kind::Ground:
            return MeetsGround(ray, length, hit);
    }
    return false;
}

bool HitShape::MeetsBox(const Ray& ray, float length, float thickness, RayHit& hit) const {
    const Placement& world = Owner()->World();
    // Turns the ray into the box's axes but doesn't scale it; the scale goes into half instead, so
    // distances remain those of the world.
    const Quaternion back = world.rotation.Inverse();
    const Vector3 from = back * (ray.origin - world.Apply(centre)), way = back * ray.direction;
    const Vector3 half = size * world.scale * 0.5f + Vector3{thickness, thickness, thickness};
    float enter = 0, leave = length;
    // Stays if the ray begins inside: enter is then still 0, and the normal points back along the
    // ray.
    Vector3 normal = -way;
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        // Parallel to these two faces: the ray is between them all the way or not at all, and
        // dividing by way would fail.
        if (std::abs(way.*axis) < 1e-8f) {
            if (std::abs(from.*axis) > half.*axis) return false;
            continue;
        }
        // The face that the ray reaches first. With half 2, from -20 and way 1, side is -1, near
        // is 18 and far is 22.
        const float side = way.*axis > 0 ? -1.f : 1.f;
        const float near = (side * half.*axis - from.*axis) / way.*axis;
        const float far = (-side * half.*axis - from.*axis) / way.*axis;
        if (near > enter) {
            enter = near;
            normal = {};
            normal.*axis = side;
        }
        leave = std::min(leave, far);
    }
    // Also drops boxes beyond the length, where leave is still length, and boxes behind, where
    // leave is negative.
    if (enter > leave) return false;
    hit.distance = enter;
    hit.normal = world.rotation * normal;
    return true;
}

// By the nearest points of the ray and of the axis between the two balls.
bool HitShape::MeetsCapsule(const Ray& ray, float length, float thickness, RayHit& hit) const {
    const Placement& world = Owner()->World();
    // The capsule stands upright whatever the object's rotation. Radius 0.5 and height 2 give
    // balls centred at 0.5 and 1.5 with an axis of 1 between them; if the height is less than two
    // radii, one ball at half height is left.
    const float own = size.x / 2 * world.scale.x, radius = own + thickness, height = size.y * world.scale.y;
    const Vector3 low = world.position + Vector3{0, std::min(own, height / 2), 0};
    const float axis = std::max(0.f, height - 2 * own);
    const Vector3 between = ray.origin - low;
    const float tilt = ray.direction.y, square = 1 - tilt * tilt;
    // Where the ray passes the upright line, then the ball around the axis' point at that height.
    float along = square > 1e-6f ? -(between.x * ray.direction.x + between.z * ray.direction.z) / square : 0;
    // Each round takes the axis point nearest to the ray's present place, then the place on the
    // ray nearest to that point.
    for (int i = 0; i < 2; ++i) {
        const float up = std::clamp(between.y + tilt * along, 0.f, axis);
        along = -Dot(between - Vector3{0, up, 0}, ray.direction);
    }
    const float up = std::clamp(between.y + tilt * along, 0.f, axis);
    const Vector3 middle = low + Vector3{0, up, 0};
    const float miss = (ray.At(along) - middle).SquareLength();
    if (miss > radius * radius) return false;
    const float half = std::sqrt(radius * radius - miss);  // of the way inside
    hit.distance = std::max(0.f, along - half);
    // The first part means that the capsule lies wholly behind the start.
    if (along + half < 0 || hit.distance > length) return false;
    hit.normal = (ray.At(hit.distance) - middle).Normalized();
    return true;
}

bool HitShape::MeetsGround(const Ray& ray, float length, RayHit& hit) const {
    constexpr float kStep = 1;
    const auto isBelow = [&](float distance) {
        const Vector3 at = ray.At(distance);
        return at.y < heightAt(at.x, at.z);
    };
    float above = 0;
    // A ray that starts under the ground doesn't meet it.
    if (isBelow(0)) return false;
    while (!isBelow(std::min(above + kStep, length))) {
        above += kStep;
        if (above >= length) return false;
    }
    float below = std::min(above + kStep, length);
    // Ten halvings narrow a step of 1 to about 0.001. The result is above, the end that isn't
    // under the ground.
    for (int i = 0; i < 10; ++i) {
        const float middle = (above + below) / 2;
        (isBelow(middle) ? below : above) = middle;
    }
    hit.distance = above;
    hit.normal = Vector3::Up();
    return true;
}

}  // namespace platform
