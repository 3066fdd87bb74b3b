#pragma once
#include <string_view>

#include "platform/math/Vector.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Picture.h"

struct Stage_InfoTable;

// Where a place of the world lies on a stage's picture, in units from its middle.
struct MapProjection {
    float ratio = 6.92f;  // units a metre
    platform::Vector2 centre;
    platform::Vector2 size;  // of the whole picture

    static MapProjection OfWorldMap(const Stage_InfoTable& stage);
    static MapProjection OfMinimap(const Stage_InfoTable& stage);
    platform::Vector2 operator()(platform::Vector3 place) const {
        return {(place.x - centre.x) * ratio, (place.z - centre.y) * ratio};
    }
};

// The texture of a map's picture; 0 when there is none. Loaded once.
uint32_t MapTexture(std::string_view resource);

// What a widget needs to stand on a map: struct Flag : ui::Icon, MapMark { ... };
struct MapMark {
    platform::Vector2 point;  // of the picture
};

// A map behind a window. What stands on it keeps its size at any zoom; where nothing else hears it, it can be dragged.
class MapView : public ui::Node {
public:
    MapView(Node* parent, const char* name);
    MapView(Node& parent, const char* name) : MapView(&parent, name) {}

    void Show(const MapProjection& projection, std::string_view resource);
    const MapProjection& Projection() const { return projection; }

    // Windows stand over its sides. The picture's edges then stay at those of the view that the left one leaves, and
    // what it looks at stands beside the right one.
    void SetCovered(float left, float right) { covered = {left, right, true}; }

    void SetZoom(float to);  // 1 shows the picture as large as it is
    float Zoom() const { return zoom; }
    // Brings a point of the picture into the middle.
    void LookAt(platform::Vector2 point, double seconds = 0);
    platform::Vector2 Looked() const { return middle; }
    void SetDraggable(bool to) { SetCatchesPointer(to); }

    // Marks stand on the map until they are destroyed. Later ones stand above.
    template <class Mark>
    void Put(Mark& mark, platform::Vector2 point) {
        mark.point = point;
        if (mark.Parent() != &ground) {
            mark.SetParent(&ground);
            mark.SetAnchors({0.5f, 0.5f});
        }
        mark.SetPosition(point * zoom);
    }
    template <class Mark>
    void Put(Mark& mark, platform::Vector3 place) {
        Put(mark, projection(place));
    }

    bool Hears(ui::PointerAct act) const override;
    void OnPointer(ui::PointerAct act, const ui::PointerEvent& event) override;

private:
    void PlaceGround();
    platform::Vector2 Within(platform::Vector2 point) const;

    MapProjection projection;
    // Not declared in it, so that no layout takes them for widgets of the panel.
    ui::Group ground{nullptr, "ground"};
    ui::Picture picture{nullptr, "picture"};
    platform::Vector2 middle;
    struct {
        float left = 0, right = 0;
        bool holdsEdges = false;
    } covered;
    float zoom = 1;
    platform::Tween way;
};
