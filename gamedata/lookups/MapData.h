#pragma once
#include <string>
#include <vector>

#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"
#include "platform/base/OrderedMap.h"

// Where an area of a stage lies; AreaTID names its row.
struct MapAreaData {
    uint32_t AreaTID = 0;
    eMapAreaObjectType MapAreaObjectType = eMapAreaObjectType::Box;
    float Radius = 0;
    float Size_X = 0, Size_Z = 0;
    float CenterPos_X = 0, CenterPos_Y = 0, CenterPos_Z = 0;
    float ROT_X = 0, ROT_Y = 0, ROT_Z = 0;  // degrees
    int32_t AreaType = -1;                  // the row's, once somebody has looked it up

    static constexpr const char* kStoredAs = "MapAreaData";
    void Stored(auto&& member) {
        member("AreaTID", AreaTID);
        member("MapAreaObjectType", MapAreaObjectType);
        member("Radius", Radius);
        member("Size_X", Size_X);
        member("Size_Z", Size_Z);
        member("CenterPos_X", CenterPos_X);
        member("CenterPos_Y", CenterPos_Y);
        member("CenterPos_Z", CenterPos_Z);
        member("ROT_X", ROT_X);
        member("ROT_Y", ROT_Y);
        member("ROT_Z", ROT_Z);
        member("AreaType", AreaType);
    }
};

// Where the sounds of a Stage_Direction group are heard.
struct MapAreaSoundData {
    uint32_t StageDirectionGroup = 0;
    float Radius = 0;
    float Size_X = 0, Size_Z = 0;
    float CenterPos_X = 0, CenterPos_Y = 0, CenterPos_Z = 0;

    static constexpr const char* kStoredAs = "MapAreaSoundData";
    void Stored(auto&& member) {
        member("StageDirectionGroup", StageDirectionGroup);
        member("Radius", Radius);
        member("Size_X", Size_X);
        member("Size_Z", Size_Z);
        member("CenterPos_X", CenterPos_X);
        member("CenterPos_Y", CenterPos_Y);
        member("CenterPos_Z", CenterPos_Z);
    }
};

// A point of the way through a dungeon's step.
struct DungeonMapPathData {
    uint32_t DungeonSubTID = 0;
    float Radius = 0;
    int32_t Index = 0;
    float CenterPos_X = 0, CenterPos_Y = 0, CenterPos_Z = 0;

    static constexpr const char* kStoredAs = "DungeonMapPathData";
    void Stored(auto&& member) {
        member("DungeonSubTID", DungeonSubTID);
        member("Radius", Radius);
        member("Index", Index);
        member("CenterPos_X", CenterPos_X);
        member("CenterPos_Y", CenterPos_Y);
        member("CenterPos_Z", CenterPos_Z);
    }
};

// A thing that stands on a stage. Numbers of places are texts.
struct MapObjectPositionData {
    std::string ModelName;
    int32_t MapLoadLevelValue = 0;  // the least graphics quality at which it is placed; above 3: at none
    int32_t SortNum = 0;            // the smaller, the sooner it is loaded
    std::string AssetBundleName;
    int32_t NotDither = 0;
    std::string px, py, pz, rx, ry, rz, sx, sy, sz;

    static constexpr const char* kStoredAs = "MapObjectPositionData";
    void Stored(auto&& member) {
        member("ModelName", ModelName);
        member("MapLoadLevelValue", MapLoadLevelValue);
        member("SortNum", SortNum);
        member("AssetBundleName", AssetBundleName);
        member("NotDither", NotDither);
        member("px", px);
        member("py", py);
        member("pz", pz);
        member("rx", rx);
        member("ry", ry);
        member("rz", rz);
        member("sx", sx);
        member("sy", sy);
        member("sz", sz);
    }
};
using MapObjects = platform::OrderedMap<std::string, std::vector<MapObjectPositionData>>;  // by cell: "3_-2"

namespace GameCoreGroupLowData {

// Reads what lies beside the tables in the bundles. Stages share their areas' file, so that is read once.
void LoadMapData();

std::vector<MapAreaData>& MapAreaDataDic(uint32_t stageTid);
const std::vector<MapAreaSoundData>& MapAreaSoundDataDic(uint32_t stageTid);
// The points of a dungeon's step.
const std::vector<DungeonMapPathData>& GetDungeonMapPathDatas(uint32_t dungeonSubTid);

// What stands on a scene's ground; nothing for a scene whose objects are its own.
MapObjects LoadMapObjects(std::string_view scene);

// In which bundle a model lies, and in which atlas a picture; empty when it isn't known.
std::string_view GetModelAssetbundleName(std::string_view modelName);
std::string_view GetAtlasName(std::string_view imageName);
std::string_view GetAtlasPath(std::string_view imageName);

}  // namespace GameCoreGroupLowData
