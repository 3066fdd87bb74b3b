/*
 * Runs LoadMapData once against made-up assets and then checks what the look-ups answer. The asset
 * loader is replaced by one that reads from a map in memory, so tables and assets must be in place
 * before the load. The records mix good entries with ones that have to be dropped.
 */
#include "gamedata/lookups/MapData.h"

#include <gmock/gmock.h>

#include <map>

#include "core/GameDataStore.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/storage/ObjectFormat.h"

using namespace GameCoreGroupLowData;

namespace {

// By bundle and name, joined with a slash: "json/resources/Binary_ModelPath".
std::map<std::string, std::string> assets;

template <class T>
void Put(const std::string& name, const std::vector<T>& records) {
    // Files hold lists under keys. The loader ignores the keys of these files, so one list under
    // "0" is enough.
    assets[name] = platform::WriteObject(std::map<std::string, std::vector<T>>{{"0", records}});
}

}  // namespace

TEST(MapDataTest, AssetsAreFiledByStageAndStep) {
    // Null stands for an absent asset, which is what stage 4 meets with its linkage "Missing".
    platform::TestBind before{GameDataStore::LoadBinaryAsset, [](std::string_view name, std::string_view bundle) {
                                  auto found = assets.find(std::string(bundle) + "/" + std::string(name));
                                  return found == assets.end() ? nullptr
                                                               : std::make_shared<const std::string>(found->second);
                              }};
    gamedata::TestTables tables;
    // Stages 1 and 2 share a file, stage 3 has none, and the file of stage 4 doesn't exist.
    tables
        .Set("Stage_Info",
             R"([{"TID": 1, "MapAreaInfoLinkage": "MapAreaInfo_1"}, {"TID": 2, "MapAreaInfoLinkage": "MapAreaInfo_1"},
                                 {"TID": 3, "MapAreaInfoLinkage": "0"}, {"TID": 4, "MapAreaInfoLinkage": "Missing"}])")
        .Set("Stage_Area", R"([{"TID": 10, "StageTID": 1}, {"TID": 20, "StageTID": 2}])")
        .Set("Stage_Direction", R"([{"TID": 1, "DirectionGroup": 5}])");
    // Area 20 belongs to stage 2 and area 10 to stage 1, although both come from one file. Area 30
    // has no row and must vanish.
    Put<MapAreaData>("json/maparea/MapAreaInfo_1", {{.AreaTID = 20, .Radius = 3}, {.AreaTID = 10}, {.AreaTID = 30}});
    // Only group 5 has a row in Stage_Direction, so one sound of three remains.
    Put<MapAreaSoundData>("json/maparea/MapAreaInfo_1_Sound",
                          {{.StageDirectionGroup = 5}, {.StageDirectionGroup = 0}, {.StageDirectionGroup = 6}});
    // The same step and Index twice; the radius tells which point was kept.
    Put<DungeonMapPathData>("json/dungeonpath/DungeonMapPathData_1", {{.DungeonSubTID = 7, .Radius = 1, .Index = 2},
                                                                      {.DungeonSubTID = 7, .Radius = 9, .Index = 2}});
    using Names = std::map<std::string, std::string>;
    assets["json/resources/Binary_ModelPath"] = platform::WriteObject(Names{{"Wolf", "monster"}});
    // "gem" has an atlas without a path, so the chain breaks at its second step; "stone" already
    // fails at the first.
    assets["json/resources/Binary_ImageAtlasName"] = platform::WriteObject(Names{{"coin", "Icons"}, {"gem", "Lost"}});
    assets["json/resources/Binary_AtlasPath"] = platform::WriteObject(Names{{"Icons", "ui/icons"}});
    LoadMapData();

    // A size of 2 would mean that the shared file was read once for each stage.
    ASSERT_EQ(MapAreaDataDic(1).size(), 1u);
    ASSERT_EQ(MapAreaDataDic(2).size(), 1u);
    EXPECT_EQ(MapAreaDataDic(2)[0].Radius, 3);
    // Loading leaves the type at its default and doesn't take it from the row.
    EXPECT_EQ(MapAreaDataDic(2)[0].AreaType, -1);
    // Unlike areas, the sound appears under both stages.
    for (uint32_t stage : {1, 2}) EXPECT_EQ(MapAreaSoundDataDic(stage).size(), 1u) << stage;
    ASSERT_EQ(GetDungeonMapPathDatas(7).size(), 1u);
    EXPECT_EQ(GetDungeonMapPathDatas(7)[0].Radius, 1);
    EXPECT_EQ(GetModelAssetbundleName("Wolf"), "monster");
    EXPECT_EQ(GetAtlasPath("coin"), "ui/icons");
    for (const char* missing : {"gem", "stone"}) EXPECT_EQ(GetAtlasPath(missing), "") << missing;
}
