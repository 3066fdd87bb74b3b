#pragma once
#include <array>
#include <deque>
#include <set>

#include "gamedata/lookups/MapData.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/scene/Object.h"
#include "world/map/MapLoadGroup.h"
#include "world/map/MapLoadSetting.h"

// The scenery near the main player. The stage is cut into squares: those around the player's are filled, a ring around
// them is hidden but kept, and what lies beyond goes. The first squares are filled at once, later ones bit by bit.
class MapLoadSplit final : public MapLoadGroup {
public:
    ~MapLoadSplit() override { Clear(true); }
    static inline bool isWormUpComplete = false;  // the first squares are filled
    void End() override { Clear(false); }

    enum class eMapSplitLoadPriority : uint8_t { VeryHigh, High, Normal, Low, CombineMesh, Count };
    static eMapSplitLoadPriority GetMapSplitLoadPriority(const MapObjectPositionData& object);

private:
    using Object = platform::Object;
    struct Waiting {
        std::string key;  // of the square
        float distance = 0;
        std::vector<const MapObjectPositionData*> objects;
    };

    void Start() override;
    void Clear(bool destroysObjects);
    platform::Routine Begin();
    platform::Routine WatchCell();
    platform::Routine Fill(eMapSplitLoadPriority priority);
    platform::Routine DropFarOnes();

    bool isActivePossible() const;
    void Enter(MapLoadSetting::Cell cell);
    void PlaceAnew();
    void Queue(const std::string& key, float distance, const MapObjectPositionData& object);
    void FillAtOnce();
    void Spend(eMapSplitLoadPriority priority, int budget);
    bool IsShown(const std::string& key) const;
    void Place(const std::string& key, const MapObjectPositionData& object, const platform::AssetRef<>& asset);

    MapObjects objects;
    std::array<std::vector<Waiting>, size_t(eMapSplitLoadPriority::Count)> waiting;
    platform::OrderedMap<std::string, platform::Ref<Object>> squares;
    std::deque<platform::Ref<Object>> toDestroy;
    std::set<std::string, std::less<>> usedModels;
    platform::Ref<Object> parent;
    std::vector<platform::RoutineHandle> routines;
    bool isActive = false;
    platform::Entity life;  // requested models that come later are nobody's
};
