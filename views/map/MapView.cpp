/*
 * Shows a stage's picture that can be zoomed, dragged and moved to a point. World places become
 * picture points through MapProjection, and the ground, which carries picture and marks, is
 * shifted so that the point in middle lies at the centre of the free view. Zooming, looking and
 * dragging all change middle or zoom and then call PlaceGround. Marks keep their unzoomed point,
 * from which their position is worked out again.
 */
#include "views/map/MapView.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <utility>

#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/assets/Asset.h"
#include "platform/render/Renderer.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

using platform::Vector2;
using ui::PointerAct;

namespace {

// The sync value counts millionths, so 6920000 gives a ratio of 6.92, and 0 falls back to 6.9.
// MapXZ is a corner: with corner -100 and size 200 the centre is 0.
MapProjection Project(const Stage_InfoTable& stage, uint32_t sync) {
    constexpr float kMillionths = 1e6f;
    const auto at = [](const auto& list, size_t index) { return float(list.Get(index)); };
    MapProjection projection{.ratio = sync ? float(sync) / kMillionths : 6.9f};
    const Vector2 size{at(stage.MapXZSize, 0), at(stage.MapXZSize, 1)};
    projection.centre = Vector2{at(stage.MapXZ, 0), at(stage.MapXZ, 1)} + size / 2;
    projection.size = size * projection.ratio;
    return projection;
}

}  // namespace

MapProjection MapProjection::OfWorldMap(const Stage_InfoTable& stage) {
    return Project(stage, stage.WorldMapResourceSync);
}
MapProjection MapProjection::OfMinimap(const Stage_InfoTable& stage) {
    return Project(stage, stage.MiniMapResourceSync);
}

uint32_t MapTexture(std::string_view resource) {
    static std::map<std::string, uint32_t, std::less<>> known;
    const bool isNone = resource.size() == 4 && std::ranges::equal(resource, std::string_view("none"), {},
                                                                   [](char c) { return char(std::tolower(c)); });
    platform::Renderer* renderer = platform::Renderer::Main();
    if (isNone || resource.empty() || !renderer) return 0;
    static const platform::Renderer* owner = nullptr;  // another one knows none of them
    // Texture numbers belong to one renderer, so a change of renderer empties the cache before it
    // is searched.
    if (std::exchange(owner, renderer) != renderer) known.clear();
    if (const auto found = known.find(resource); found != known.end()) return found->second;
    auto* bundles = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    const auto asset = bundles ? bundles->AssetBundleLoad<platform::PictureAsset>(resource, "ui_textures") : nullptr;
    // A failed load is not remembered, and the next call tries again.
    return asset ? known[std::string(resource)] = renderer->AddTexture(asset->image) : 0;
}

MapView::MapView(Node* parent, const char* name) : Node(parent, name, ui::Kind::Custom) {
    SetClips(true);
    ground.SetParent(this);
    ground.SetAnchors({0.5f, 0.5f});
    picture.SetParent(&ground);
    picture.Fill();
}

// Marks already on the map keep their points, which came from the former projection. Put them
// again after showing another stage.
void MapView::Show(const MapProjection& to, std::string_view resource) {
    projection = to;
    const uint32_t texture = MapTexture(resource);
    picture.SetTexture(texture);
    picture.SetActive(texture);
    PlaceGround();
}

void MapView::SetZoom(float to) {
    if (zoom == to) return;
    zoom = to;
    // Zooming out widens the view, so a middle that was allowed before may now lie too near the
    // edge.
    middle = Within(middle);
    PlaceGround();
    // The picture is a child of the ground too, but no MapMark, and the cast passes over it.
    for (ui::Node* child : ground.Children())
        if (const auto* mark = dynamic_cast<const MapMark*>(child)) child->SetPosition(mark->point * zoom);
}

// With zoom 2, middle x 100 and a left cover of 200, the ground goes to 100 - 200 = -100.
void MapView::PlaceGround() {
    ground.SetSizeDelta(projection.size * zoom);
    ground.SetPosition(Vector2{covered.left / 2, 0} - middle * zoom);
}

Vector2 MapView::Within(Vector2 point) const {
    if (!covered.holdsEdges) return point;
    const auto clamped = [this](float at, float whole, float room) {
        // Half of what the view can't show at once. A picture of 1000 in a room of 400 allows 300
        // either way at zoom 1 and 400 at zoom 2; one smaller than the room stays centred.
        const float most = std::max(0.f, whole - room / zoom) / 2;
        return std::clamp(at, -most, most);
    };
    const Vector2 view = Size();
    return {clamped(point.x, projection.size.x, view.x - covered.left), clamped(point.y, projection.size.y, view.y)};
}

void MapView::LookAt(Vector2 point, double seconds) {
    constexpr float kMargin = 60;
    // In a view of 1000 with covers of 200 and 100 this is 400 - 100 - 60 = 240.
    const float free = (Size().x - covered.left) / 2 - covered.right - kMargin;  // at the right of the middle
    Vector2 to = Within(point);
    // Comes after Within and may overrule it: keeping the point clear of the right window matters
    // more than the picture's edge.
    if (covered.right > 0) to.x = std::max(to.x, point.x - free / zoom);
    way.Stop();
    if (seconds > 0) {
        way = platform::Tween::Start(Life(), seconds, [this, from = middle, to](float share) {
                  middle = platform::Tween::Between(from, to, share);
                  PlaceGround();
              }).With(platform::Ease::OutCubic);
        return;
    }
    middle = to;
    PlaceGround();
}

bool MapView::Hears(PointerAct act) const {
    return act == PointerAct::BeginDrag || act == PointerAct::Drag || Node::Hears(act);
}
void MapView::OnPointer(PointerAct act, const ui::PointerEvent& event) {
    if (act == PointerAct::Drag && event.button == 0) {
        // The middle moves against the pointer, so the picture follows it, and dividing by zoom
        // keeps the two in step.
        const Vector2 most = projection.size / 2, to = middle - event.delta / zoom;
        way.Stop();
        // The first clamp holds even where Within lets everything pass, so the middle can't be
        // dragged off the picture.
        middle = Within({std::clamp(to.x, -most.x, most.x), std::clamp(to.y, -most.y, most.y)});
        PlaceGround();
    }
    Node::OnPointer(act, event);
}
