/*
 * Enters exchangeable scene pieces with the map manager and gives models a hit box measured from
 * their vertices.
 */
#include "world/map/ScenePieces.h"

#include <algorithm>

#include "platform/models/ModelView.h"
#include "platform/scene/HitShape.h"
#include "world/map/InGameMapMgr.h"

using namespace platform;

void MapChenageObject::OnStart() { InGameMapMgr::AddMapChenageObject(*this); }

// A box about all of it, narrower than a tree's crown.
static HitShape::Box BoxOf(const ModelAsset& model) {
    // The corners start inside out, so the first vertex replaces both.
    Vector3 least{1e6f, 1e6f, 1e6f}, most = -least;
    for (const ModelAsset::Part& part : model.parts)
        for (const MeshVertex& vertex : part.mesh.vertices) {
            const Vector3 at = vertex.position;
            least = {std::min(least.x, at.x), std::min(least.y, at.y), std::min(least.z, at.z)};
            most = {std::max(most.x, at.x), std::max(most.y, at.y), std::max(most.z, at.z)};
        }
    // Centre and full extent: a tree 4 wide and 6 high gets a box 3.4 wide and 6 high.
    return {(least + most) / 2, (most - least) * Vector3{0.85f, 1, 0.85f}};
}

void StandInTheWay(Object& thing) {
    const auto* view = thing.GetBelow<ModelView>();
    // Without a loaded model there is nothing to measure, and the thing gets no shape.
    if (!view || !view->Model()) return;
    thing.Add<HitShape>(BoxOf(*view->Model()));
    if (std::ranges::count(view->Model()->nodes, "Touch", &ModelAsset::Node::name)) thing.Add<MapTouchObject>();
}
