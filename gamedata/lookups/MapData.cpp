/*
 * Loads the data that lies beside the tables in bundles and files it in maps shared by all
 * look-ups here. LoadMapData walks over the stages, reads the files their linkage names, and sorts
 * areas and sounds by stage and path points by dungeon step. It must run before the look-ups,
 * which only read these maps. Objects of a scene are the exception: they are read at each call and
 * not kept.
 */
#include "gamedata/lookups/MapData.h"

#include <string>
#include <unordered_map>

#include "core/GameDataStore.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/storage/ObjectFormat.h"
#include "platform/text/Text.h"

using namespace gamedata;

template <class K, class V>
using Map = platform::OrderedMap<K, V>;
using Names = std::unordered_map<std::string, std::string>;

static Map<uint32_t, std::vector<MapAreaData>> areas;
static Map<uint32_t, std::vector<MapAreaSoundData>> sounds;
static Map<uint32_t, std::vector<DungeonMapPathData>> paths;
// The last two form a chain: a picture leads to its atlas, and the atlas to its path.
static Names bundleOfModel, atlasOfImage, pathOfAtlas;

// Empty when the bundle has no such asset.
template <class T>
static T LoadAsset(const std::string& asset, std::string_view bundle) {
    const GameDataStore::Bytes bytes = GameDataStore::LoadBinaryAsset(asset, bundle);
    // A missing asset is normal and passes silently; only one that can't be read is logged. Both
    // give an empty result, so callers can loop over it without a check.
    if (!bytes) return {};
    if (auto read = platform::ReadObject<T>(*bytes)) return std::move(*read);
    platform::Log::Error("GameData", "{} of {} can't be read", asset, bundle);
    return {};
}

static void LoadStage(const Stage_InfoTable& stage, bool withAreas) {
    using namespace GameCoreGroupLowData;
    const std::string name(stage.MapAreaInfoLinkage);
    // One file holds the areas of all stages that share it. Each area goes to the stage named by
    // its own row, not to the stage being loaded, so a second reading would add every area twice.
    // Areas without a row are dropped.
    if (withAreas)
        for (auto& [key, list] : LoadAsset<Map<std::string, std::vector<MapAreaData>>>(name, "json/maparea"))
            for (const MapAreaData& area : list)
                if (auto row = GetStageAreaInfo(area.AreaTID)) areas[row->StageTID].push_back(area);
    // Sounds name no stage, so they are filed under the one being loaded, and stages with a common
    // file each get a copy. Sounds of group 0 or of a group without rows are dropped.
    for (auto& [key, list] :
         LoadAsset<Map<std::string, std::vector<MapAreaSoundData>>>(name + "_Sound", "json/maparea"))
        for (const MapAreaSoundData& sound : list)
            if (sound.StageDirectionGroup && !GetStageDirectionByGroup(sound.StageDirectionGroup).empty())
                sounds[stage.TID].push_back(sound);
}

static void LoadPath(const Stage_InfoTable& stage) {
    // The path file is named after the area file: MapAreaInfo_1 leads to DungeonMapPathData_1.
    const std::string name = platform::Replaced(stage.MapAreaInfoLinkage, "MapAreaInfo_", "DungeonMapPathData_");
    for (auto& [key, list] : LoadAsset<Map<std::string, std::vector<DungeonMapPathData>>>(name, "json/dungeonpath"))
        for (const DungeonMapPathData& point : list) {
            // The first point with an Index wins within a step; the others keep the order of the
            // file.
            auto& path = paths[point.DungeonSubTID];
            if (std::ranges::find(path, point.Index, &DungeonMapPathData::Index) == path.end()) path.push_back(point);
        }
}

static std::string_view NameIn(const Names& names, std::string_view key) {
    auto found = names.find(std::string(key));
    // The view points into the map's own string, so it ends when LoadMapData reads the names
    // again.
    return found == names.end() ? std::string_view() : found->second;
}

namespace GameCoreGroupLowData {

void LoadMapData() {
    bundleOfModel = LoadAsset<Names>("Binary_ModelPath", "json/resources");
    atlasOfImage = LoadAsset<Names>("Binary_ImageAtlasName", "json/resources");
    pathOfAtlas = LoadAsset<Names>("Binary_AtlasPath", "json/resources");
    // The names above are read at each call, but the stage data only while there are no areas, as
    // the lists are appended to and would double.
    if (!areas.IsEmpty()) return;
    std::vector<std::string_view> read;
    for (auto stage : All<Stage_InfoTable>()) {
        const std::string_view name = stage->MapAreaInfoLinkage;
        // Both an empty linkage and "0" mean that the stage has no files.
        if (name.empty() || name == "0") continue;
        const bool isNew = std::ranges::find(read, name) == read.end();
        if (isNew) read.push_back(name);
        // Called for repeated names too, because each stage needs its own sounds.
        LoadStage(*stage, isNew);
        if (isNew) LoadPath(*stage);
    }
}

// Can be changed by the caller, so that AreaType can be filled in later; the other two lists are
// read-only.
std::vector<MapAreaData>& MapAreaDataDic(uint32_t stageTid) { return areas[stageTid]; }
const std::vector<MapAreaSoundData>& MapAreaSoundDataDic(uint32_t stageTid) { return sounds[stageTid]; }
const std::vector<DungeonMapPathData>& GetDungeonMapPathDatas(uint32_t dungeonSubTid) { return paths[dungeonSubTid]; }

MapObjects LoadMapObjects(std::string_view scene) {
    return LoadAsset<MapObjects>("Binary_MapObjectPositionExport_" + std::string(scene), "json/map");
}

std::string_view GetModelAssetbundleName(std::string_view modelName) { return NameIn(bundleOfModel, modelName); }
std::string_view GetAtlasName(std::string_view imageName) { return NameIn(atlasOfImage, imageName); }
std::string_view GetAtlasPath(std::string_view imageName) { return NameIn(pathOfAtlas, GetAtlasName(imageName)); }

}  // namespace GameCoreGroupLowData
