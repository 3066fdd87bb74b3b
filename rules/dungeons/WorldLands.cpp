/*
 * Builds the tabs of the world map and their lands from the stage and area tables. ReadAll groups
 * neighbouring stages that share a WorldMapList, collects their areas and notes the chain of
 * dungeon floors, and Describe then makes a land of each area. Another lookup turns a region's
 * index into its stage.
 */
#include "rules/dungeons/WorldLands.h"

#include <algorithm>
#include <tuple>

#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"

using namespace GameCoreGroupLowData;

namespace {

LandSlotInfo Describe(const Stage_AreaTable& area, const std::vector<uint32_t>& chain) {
    LandSlotInfo land{.table = &area};
    // An area linked to a point takes that point's place, others use their own id.
    land.place = GetTeleportPointPosByTid(area.WorldMapPointLinkage ? area.WorldMapPointLinkage : area.TID);
    const bool isEntrance = !chain.empty() && chain.front() == area.TID;
    // Floors go to dungeons and to the land that heads the chain, but not to a village, even if it
    // does.
    if (land.Kind() == AreaKind::Dungeon || (land.Kind() != AreaKind::Village && isEntrance)) land.dungeonList = chain;
    land.appearList = land.Kind() == AreaKind::Village ? area.AppearNPCList : area.AppearMonsterList;
    // A list with a single 0 means that nobody appears.
    if (land.appearList.size() == 1 && !land.appearList[0]) land.appearList = {};
    return land;
}

}  // namespace

uint32_t LandSlotInfo::Tid() const { return table->TID; }
AreaKind LandSlotInfo::Kind() const { return AreaKind(table->AreaKind); }
const LandSlotInfo* MapTabButtonInfo::Land(uint32_t areaTid) const {
    // The pointer leads into lands and holds only as long as that vector isn't changed.
    const auto found = std::ranges::find(lands, areaTid, &LandSlotInfo::Tid);
    return found == lands.end() ? nullptr : &*found;
}

std::vector<MapTabButtonInfo> WorldLands::ReadAll() {
    std::vector<MapTabButtonInfo> tabs;
    std::vector<const Stage_InfoTable*> stages;  // with the parts in their order
    for (const Stage_InfoTable* stage : GetStageInfoWorldStages())
        if (stage->WorldMapList) stages.push_back(stage);

    // A part ends where WorldMapList changes. Values 1, 1, 2 give two tabs, but 1, 2, 1 would give
    // three, so stages of one part must be neighbours.
    for (auto part = stages.begin(); part != stages.end();) {
        const Stage_InfoTable* main = *part;
        std::vector<const Stage_AreaTable*> areas = GetStageAreaInfos(main->TID);
        std::vector<uint32_t> chain;
        for (++part; part != stages.end() && (*part)->WorldMapList == main->WorldMapList; ++part) {
            const Stage_AreaTable* area = GetStageAreaInfo((*part)->TID);
            if (!area) continue;
            areas.push_back(area);
            // The first floor's link names the land where the dungeon begins: link 50 with stages
            // 61 and 62 gives 50, 61, 62.
            if (chain.empty()) chain.push_back(area->WorldMapPointLinkage);
            chain.push_back((*part)->TID);
        }
        // Areas with equal keys keep their order, with the main stage's before the others.
        std::ranges::stable_sort(areas, {}, [](const Stage_AreaTable* area) {
            return std::tuple(area->WorldMapPointLinkage, area->StageAreaGroup, area->WorldMapNum);
        });
        MapTabButtonInfo& tab = tabs.emplace_back(MapTabButtonInfo{.stage = main});
        for (const Stage_AreaTable* area : areas) tab.lands.push_back(Describe(*area, chain));
    }
    return tabs;
}

const Stage_InfoTable* WorldLands::GetStageInfoByWorldMapRegionIdx(int region) {
    static constexpr const char* kBases[kRegions] = {"RavceIsland",       "NortheasternChastel", "SouthwestChastel",
                                                     "SouthwestChastel2", "NorthNecropolis",     "SouthNecropolis",
                                                     "NorthNecropolis2"};
    return region >= 0 && region < kRegions ? GetStageInfoByWorldMapBase(kBases[region]) : nullptr;
}
