#pragma once
#include <map>
#include <memory>
#include <optional>

#include "gamedata/table/Row.h"
#include "ui/kit/Icon.h"
#include "views/map/MapView.h"
#include "world/map/MapMarks.h"

// The main player on a map, turned the way it looks.
class MapArrow : public ui::Icon, public MapMark {
public:
    MapArrow();
    void Follow(MapView& map, bool isOwnStage);  // hidden while there is none

    struct Pose {
        platform::Vector3 place;
        float yaw = 0;  // degrees, clockwise from the north
    };
    static std::optional<Pose> PoseOfMainPlayer();
};

struct MapIcon : ui::Icon, MapMark {
    MapIcon();
    void SetKind(eMinimapObjectType type, std::string_view ownPicture = {});  // members of a group have none
};

// The gates of an area, by their Teleport_Point rows; 0 is none.
class MapPortals {
public:
    void Show(MapView& map, const gamedata::List<uint32_t>& points);

private:
    std::vector<std::unique_ptr<MapIcon>> icons;
};

// The others whom a map shows, each under the key of its record.
class MapMarkers {
public:
    explicit MapMarkers(MapView& map) : map(map) {}

    // Makes them anew from all records that are wanted; none for another stage than the player's.
    void Rebuild(bool isOwnStage);
    void Update(uint64_t key);  // it came, changed or went
    void Move(const Record_MiniMapInfo& record);
    void Clear();
    bool onlyMembers = false;  // of the party and the guild's raid

private:
    void Show(const Record_MiniMapInfo& record);

    MapView& map;
    std::map<uint64_t, std::unique_ptr<MapIcon>> icons;
    bool isShown = false;
};
