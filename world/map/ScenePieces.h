#pragma once
#include <vector>

#include "platform/scene/Object.h"

// Pieces of a stage's scene that show in turn.

enum class MapChenageObjectType : uint8_t { Terrain, Mesh };

// One of two that stand for each other; InGameMapMgr::MapObjectChange chooses the kind that shows.
class MapChenageObject final : public platform::Component {
public:
    explicit MapChenageObject(MapChenageObjectType type) : type(type) {}
    const MapChenageObjectType type;

private:
    void OnStart() override;
};

// What a player may tap on to go there, though it is no ground: a fire, a boat. Its model says so by a node "Touch".
class MapTouchObject final : public platform::Component {};

// From now on taps and looks meet it, so the camera sees through it where it hides the player.
void StandInTheWay(platform::Object& thing);

// Shows some objects while it is on, others while it is off.
class InGameModelToggle final : public platform::Component {
public:
    struct InGameToggleInfo {
        platform::Ref<platform::Object> ModelObject;
        bool showsWhenOn = true;
    };
    std::vector<InGameToggleInfo> TotalToggleObjects;

    void OnToggle(bool on) {
        for (const InGameToggleInfo& each : TotalToggleObjects)
            if (each.ModelObject) each.ModelObject->SetActive(on == each.showsWhenOn);
    }
};
