#pragma once
#include "gamedata/lookups/MapData.h"
#include "world/map/Zone.h"

struct Stage_AreaTable;

// An area of the stage: the town, a wood. Those that hold the player are in InGameMapMgr's list.
class InGameMapArea final : public Zone {
public:
    explicit InGameMapArea(const MapAreaData& data);
    const Stage_AreaTable* GetAreaTable() const { return row; }
    const MapAreaData& GetMapAreaData() const { return data; }

private:
    void OnPlayerEnter() override;
    void OnPlayerLeave() override;

    const MapAreaData data;
    const Stage_AreaTable* const row;
};

// A step of the way through a dungeon. Whoever reaches it goes on to the next.
class InGameDungeonMapPath final : public Zone {
public:
    explicit InGameDungeonMapPath(const DungeonMapPathData& step) : Zone(step.Radius), index(step.Index) {}

private:
    void OnPlayerEnter() override;
    void OnPlayerLeave() override;
    const int32_t index;
};
