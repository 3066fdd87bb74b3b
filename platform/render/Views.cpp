/*
 * Turns the views that hang on scene objects into passes for the renderer. Enabled views stand in
 * static lists; AddCameraPasses goes through the cameras in their order and copies into a pass
 * what each one sees of lamps, glows and meshes. The same cameras also translate between world
 * points and pixels of their part of the window or target.
 */
#include "platform/render/Views.h"

#include <algorithm>

#include "platform/render/DebugDraw.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Object.h"

namespace platform {

// Sorted by their order.
void CameraView::OnEnable() {
    // Goes before the first camera with a higher order, so equals stay in the order in which they
    // were enabled. The order is read only here: a change on an enabled camera doesn't move it.
    auto later = std::find_if(all.begin(), all.end(), [&](const CameraView* other) { return other->order > order; });
    all.insert(later, this);
}

Surroundings& Surroundings::Shared() {
    static Surroundings shared;
    return shared;
}

CameraView* CameraView::Main() {
    for (CameraView* camera : all)
        if (!camera->target) return camera;
    return nullptr;
}

Camera CameraView::Eye() const {
    Camera eye = lens;
    eye.placement = Owner()->World();
    return eye;
}

Vector2 CameraView::TargetSize() const {
    const Renderer* renderer = Renderer::Main();
    // Without a renderer a common window size stands in, so that the sums still work.
    if (!renderer) return {1280, 720};
    return renderer->SizeOf(target);
}

Vector3 CameraView::ToScreen(Vector3 point) const {
    Vector2 size = TargetSize(), shown = size * Vector2{area.width, area.height};
    Vector3 at = Eye().ToScreen(point, shown.x / shown.y);
    // The area's shares are measured from the top but pixels from below. In a window 720 high, an
    // area with Bottom() 0.5 starts at pixel 360.
    return {area.x * size.x + at.x * shown.x, (1 - area.Bottom()) * size.y + at.y * shown.y, at.z};
}

Ray CameraView::FromScreen(Vector2 pixel) const {
    Vector2 size = TargetSize(), shown = size * Vector2{area.width, area.height};
    Vector2 corner{area.x * size.x, (1 - area.Bottom()) * size.y};
    // Undoes ToScreen: takes off the corner, then divides by the size of the shown part.
    return Eye().FromScreen({(pixel.x - corner.x) / shown.x, (pixel.y - corner.y) / shown.y}, shown.x / shown.y);
}

bool CameraView::AnyShows(const Object& thing) {
    constexpr float kMargin = 0.1f;  // it is larger than its middle
    const auto isOn = [](float share) { return share > -kMargin && share < 1 + kMargin; };
    return std::ranges::any_of(all, [&](const CameraView* camera) {
        const Vector2 size = camera->TargetSize() * Vector2{camera->area.width, camera->area.height};
        const Vector3 at = camera->Eye().ToScreen(thing.Position(), size.x / size.y);
        // Shifts first, then tests the lowest bit. z must be above 0, as points behind the camera
        // can also land within the picture.
        return camera->layers >> thing.Layer() & 1 && at.z > 0 && isOn(at.x) && isOn(at.y);
    });
}

SceneDetail SceneDetail::current;

void AddCameraPasses(Frame& frame) {
    for (const CameraView* camera : CameraView::all) {
        const Surroundings& around = camera->surroundings ? *camera->surroundings : Surroundings::Shared();
        Pass& pass = frame.Add();
        pass.target = camera->target;
        pass.area = camera->area;
        pass.clearsColor = camera->clearsColor;
        pass.clear = camera->background;
        pass.camera = camera->Eye();
        pass.sun = around.sun;
        // With a reach of 30 and a share of 0.5, shadows cover 15 metres around a point 10.5
        // metres ahead, so that little is spent on what lies behind the camera.
        pass.sun.shadowReach = camera->shadowReach * SceneDetail::current.shadows;
        pass.sun.shadowCentre = camera->Owner()->World().Apply({0, 0, pass.sun.shadowReach * 0.7f});
        pass.fog = around.isFoggy ? around.fog : Fog();
        // Only a pointer is kept, so the surroundings must live until the frame is drawn. A camera
        // that doesn't clear gets no sky, which would cover the pictures below it.
        if (around.showsSky && camera->clearsColor) pass.sky = &around.sky;

        const Vector3 eye = pass.camera.placement.position, along = pass.camera.placement.rotation * Vector3::Forward();
        auto isSeen = [&](const Component* view) {
            const int layer = view->Owner()->Layer();
            if (!(camera->layers >> layer & 1)) return false;
            const float reach = camera->reach[size_t(layer)];
            // Measures depth along the view, not distance, so the limit is a flat plane and
            // doesn't shift when a thing moves sideways.
            return reach == 0 || Dot(view->Owner()->Position() - eye, along) <= reach;
        };
        for (const LampView* lamp : LampView::all)
            if (isSeen(lamp)) pass.lamps.push_back({lamp->Owner()->Position(), lamp->reach, lamp->color});
        for (const GlowView* glow : GlowView::all)
            if (isSeen(glow))
                pass.sprites.push_back(
                    {.position = glow->Owner()->Position(), .size = glow->size, .color = glow->color});
        const auto distance = [&](const Lamp& lamp) { return (lamp.position - eye).SquareLength(); };
        std::ranges::sort(pass.lamps, {}, distance);
        // Sorting comes first, so the cut drops the farthest lamps. The minimum keeps resize from
        // adding empty ones.
        pass.lamps.resize(std::min(pass.lamps.size(), size_t(SceneDetail::current.lamps)));
        pass.draws.reserve(MeshView::all.size());
        for (const MeshView* view : MeshView::all) {
            if (!isSeen(view)) continue;
            // The first joint's index is the list's size before this view's joints are added.
            // After a figure with 20 joints the next one starts at 20.
            pass.draws.push_back({view->mesh, view->material, view->look, view->Owner()->World() * view->offset,
                                  uint32_t(pass.joints.size()), uint32_t(view->joints.size())});
            pass.joints.insert(pass.joints.end(), view->joints.begin(), view->joints.end());
        }
        if (camera == CameraView::Main()) DebugDraw::AddTo(pass);
    }
}

}  // namespace platform
