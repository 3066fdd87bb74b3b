/*
 * Sets up a stage around the player and keeps track of which of its areas hold them. StartGame
 * makes the loaders, the ground and a zone for each area, sound and dungeon step; the zones then
 * report here, and their reports keep the lists in the shared `stage` in order. Questions about
 * the area, footsteps and surrounding sounds are answered from those lists. ExitGame has to come
 * before ClearEmptyScene, for it reaches the loaders through the host that the latter destroys.
 */
#include "world/map/InGameMapMgr.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DirectionTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "platform/models/Landscape.h"
#include "platform/scene/HitShape.h"
#include "platform/scene/Scene.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "world/map/InGameMapArea.h"
#include "world/map/InGameMapSoundArea.h"
#include "world/map/InGameNpcArea.h"
#include "world/map/MapLoadSplit.h"
#include "world/map/ScenePieces.h"
#include "world/play/AutoPlay.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

namespace {

constexpr uint32_t kSafe = 1;  // an AreaType

// Keeps the loaders and runs their routines, and hears the player's steps.
class MapHost final : public Component {
public:
    MapHost() = default;
    MapHost(const MapHost&) = delete;
    std::vector<std::unique_ptr<MapLoadGroup>> loaders;

private:
    void OnEnable() override {
        EventListner::RegisterListner(events::MainPlayerMovingEvent, {this, [] { PlayStep(); }});
    }
    static void PlayStep();
};

// The Refs are tested before use, since the scene may have ended their objects. The bare pointers
// aren't, so each area has to take itself out before it goes.
struct Stage {
    Ref<MapHost> host;
    Ref<Object> areas, people;
    std::vector<InGameMapArea*> inside;                    // they leave it themselves, at the latest when they end
    std::vector<InGameMapSoundArea*> steps, surroundings;  // around the player, the most important first
    OrderedMap<uint32_t, Ref<InGameNpcArea>> npcAreas;
    std::vector<DungeonMapPathData> path;
    std::vector<Ref<MapChenageObject>> pieces;
} stage;

// The first area in the list decides alone; outside of all there is no sound.
void MapHost::PlayStep() {
    const Stage_DirectionTable* row = stage.steps.empty() ? nullptr : stage.steps[0]->FootprintRow();
    if (row) SoundMgr::instance()->PlayAudio(row->SoundResourceLinkage);
}

float FlatDistance(Vector3 at, const MapAreaData& area) {
    return std::hypot(at.x - area.CenterPos_X, at.z - area.CenterPos_Z);
}

template <class Data>
Vector3 CentreOf(const Data& data) {
    return {data.CenterPos_X, data.CenterPos_Y, data.CenterPos_Z};
}

template <class T, class Data>
void MakeZone(const char* name, const Data& data, Object* parent) {
    Object* sphere = Object::Create(name, parent);
    // Placed before the component is added, so that the zone never exists at the wrong spot.
    sphere->SetPosition(CentreOf(data));
    sphere->Add<T>(data);
}

// What the player hears where several areas of sound overlap.
template <class Order>
void Insert(std::vector<InGameMapSoundArea*>& list, InGameMapSoundArea& area, Order order) {
    // Goes behind those of equal order: into 1, 3, 3 a new 3 comes last and a new 2 second. So an
    // equal newcomer doesn't push aside what is being heard.
    const auto place =
        std::ranges::upper_bound(list, (area.*order)(), {}, [=](auto* each) { return (each->*order)(); });
    list.insert(place, &area);
}

// A row without a class is for everybody.
bool IsHeardBy(const Stage_DirectionTable* row) {
    return row && (!row->SoundClassType || CharacterMgr::isMainPlayerClassType(row->SoundClassType));
}

Bind exitMap{ports::ExitMap, [] {
                 InGameMapMgr::ExitGame();
                 InGameMapMgr::ClearEmptyScene();
             }};

}  // namespace

void InGameMapMgr::StartGame() {
    const uint32_t tid = NetData::GetCharInfoLastStageId();
    if (!stage.host) stage.host = Object::Create("InGameMapMgr")->Add<MapHost>();
    stage.host->loaders = MakeMapLoaders();
    for (const auto& loader : stage.host->loaders) loader->Init(*stage.host);

    // The shape also marks a landscape that is already prepared, so a second start in the same
    // scene doesn't add another.
    if (const auto* land = Scenes::FindComponent<Landscape>(); land && !land->Owner()->Get<HitShape>()) {
        land->Owner()->SetLayer(int(Layer::Ground), true);
        // The bare pointer holds because the shape and the landscape belong to the same object.
        land->Owner()->Add<HitShape>(HitShape::Ground{[land](float x, float z) { return land->Height(x, z); }});
        for (Object* landmark : land->Owner()->Children()) {
            landmark->SetLayer(int(Layer::MapObject), true);
            StandInTheWay(*landmark);
        }
    }
    // Only the areas get this parent, so SetAreaActive leaves sounds and dungeon steps alone.
    if (!stage.areas) stage.areas = Object::Create("AreaObjectParent");
    for (const MapAreaData& area : GameCoreGroupLowData::MapAreaDataDic(tid))
        MakeZone<InGameMapArea>("InGameMapArea", area, stage.areas.Get());
    for (const MapAreaSoundData& sound : GameCoreGroupLowData::MapAreaSoundDataDic(tid))
        MakeZone<InGameMapSoundArea>("InGameMapSoundArea", sound, nullptr);
    CurrentPathIndex = 0;
    const auto* step =
        GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(tid);  // a dungeon's way is its step's
    // Without a dungeon row, the way is looked up by the stage itself.
    stage.path = GameCoreGroupLowData::GetDungeonMapPathDatas(step ? step->TID : tid);
    for (const DungeonMapPathData& step : stage.path)
        MakeZone<InGameDungeonMapPath>("InGameDungeonMapPath", step, nullptr);
}

bool InGameMapMgr::IsReady() { return MapLoadSplit::isWormUpComplete; }

void InGameMapMgr::ExitGame() {
    if (!stage.host) return;
    for (const auto& loader : stage.host->loaders) loader->End();
}

void InGameMapMgr::ClearEmptyScene() {
    if (stage.host) stage.host->Owner()->DestroyNow();
    stage.npcAreas.Clear();
}

// The loaders must be ended first: once `stage` is replaced, nothing here leads to them.
void InGameMapMgr::Drop() {
    ExitGame();
    stage = {};
    CurrentPathIndex = 0;
}

void InGameMapMgr::SetAreaActive(bool on) {
    if (stage.areas) stage.areas->SetActive(on);
}

// ---- areas

void InGameMapMgr::EnterArea(InGameMapArea& area) {
    // Areas without a row stay out, which is why the readers of the list use the row without a
    // test.
    if (area.GetAreaTable()) stage.inside.push_back(&area);
}
void InGameMapMgr::ExitArea(InGameMapArea& area) { std::erase(stage.inside, &area); }

// Nearness is measured as a share of the radius: 30 m from the middle of an area of 100 m (0.3)
// beats 10 m from the middle of one of 20 m (0.5).
const Stage_AreaTable* InGameMapMgr::GetStageAreaInfoByMainPlayer() {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!player) return nullptr;
    const Stage_AreaTable* best = nullptr;
    // Above any share that is let through, so the first one always counts.
    float nearest = 2;
    for (const InGameMapArea* area : stage.inside) {
        // The first safe area entered wins, without a look at the distance.
        if (area->GetAreaTable()->AreaType == kSafe) return area->GetAreaTable();
        const float share = FlatDistance(player->Position(), area->GetMapAreaData()) / area->Radius();
        if (share > 1 || share >= nearest) continue;
        nearest = share;
        best = area->GetAreaTable();
    }
    return best;
}

// Works from the stage's data rather than from the zones, so it can answer for a stage that isn't
// loaded. Among several safe areas the one with the smallest share wins.
const Stage_AreaTable* InGameMapMgr::GetStageAreaInfo(uint32_t stageTid, Vector3 at) {
    struct {
        const Stage_AreaTable* row = nullptr;
        float share = 2;
    } best[2];  // safe ones, others
    for (MapAreaData& area : GameCoreGroupLowData::MapAreaDataDic(stageTid)) {
        const float share = FlatDistance(at, area) / area.Radius;
        if (share > 1) continue;
        const Stage_AreaTable* row = GameCoreGroupLowData::GetStageAreaInfo(area.AreaTID);
        if (!row) continue;
        area.AreaType = row->AreaType;
        // Safe gives false and so the first place, all others the second.
        auto& own = best[row->AreaType != kSafe];
        if (share < own.share) own = {row, share};
    }
    return best[0].row ? best[0].row : best[1].row;
}

void InGameMapMgr::ClearCurrentStageAreaDic() {
    stage.inside.clear();
    stage.steps.clear();
    // The sounds must be told to fade while the list still names them.
    for (InGameMapSoundArea* area : stage.surroundings) area->FadeOutEnvSound();
    stage.surroundings.clear();
}

// ---- sounds

void InGameMapMgr::EnterSoundArea(InGameMapSoundArea& area) {
    // The two lists are independent: an area may count for footsteps and not for its surroundings,
    // or the other way round.
    if (IsHeardBy(area.FootprintRow())) Insert(stage.steps, area, &InGameMapSoundArea::FootPrintPriorityIdx);
    if (!IsHeardBy(area.EnvRow())) return;
    const InGameMapSoundArea* before = stage.surroundings.empty() ? nullptr : stage.surroundings[0];
    Insert(stage.surroundings, area, &InGameMapSoundArea::EnvSoundPriorityIdx);
    // Something more important is still playing, so the newcomer waits its turn in silence.
    if (stage.surroundings[0] == before) return;
    for (size_t i = 1; i < stage.surroundings.size(); ++i) stage.surroundings[i]->FadeOutEnvSound();
    area.PlayEnvSound();
}

void InGameMapMgr::ExitSoundArea(InGameMapSoundArea& area) {
    std::erase(stage.steps, &area);
    // Has to be asked before the area is taken out. Only if it was the one heard does the next in
    // line take over; otherwise the sound goes on undisturbed.
    const bool wasHeard = !stage.surroundings.empty() && stage.surroundings[0] == &area;
    std::erase(stage.surroundings, &area);
    if (!wasHeard) return;
    area.FadeOutEnvSound();
    if (!stage.surroundings.empty()) stage.surroundings[0]->PlayEnvSound();
}

// ---- people, ways, pieces

void InGameMapMgr::OnCreateNpcGrid(UnitBase& unit) {
    if (unit.GetUnitType() != eUnitType::Npc || !unit.GetNpcData()) return;
    if (!stage.people) stage.people = Object::Create("NpcAreaParent");
    // One area for each TID, used again when the same person is created anew. The lookup adds an
    // empty entry, and an area that has been destroyed is replaced as well.
    Ref<InGameNpcArea>& area = stage.npcAreas[unit.GetNpcData()->TID];
    if (!area) area = Object::Create("InGameNpcArea", stage.people.Get())->Add<InGameNpcArea>();
    area->Init(unit);
}

// Searches by the step's own index, not by its position in the list. Zero if no step has that
// index, as after the last one or without a way.
Vector3 InGameMapMgr::GetNextPathPos() {
    const auto step = std::ranges::find(stage.path, CurrentPathIndex, &DungeonMapPathData::Index);
    return step == stage.path.end() ? Vector3() : CentreOf(*step);
}

// Never goes back: with 2 as the next, reaching 4 makes it 5, and passing 1 later leaves it there.
// Steps in between are skipped.
void InGameMapMgr::SetNextPathIndex(int32_t reached) { CurrentPathIndex = std::max(CurrentPathIndex, reached + 1); }

void InGameMapMgr::AddMapChenageObject(MapChenageObject& piece) {
    std::erase_if(stage.pieces, [](const auto& each) { return !each; });
    stage.pieces.push_back(&piece);
    // Mesh pieces stay hidden until MapObjectChange asks for them.
    if (piece.type == MapChenageObjectType::Mesh) piece.Owner()->SetActive(false);
}

// Shows the pieces of one type and hides all others. Those already destroyed must go first, since
// the loop uses each without a test.
void InGameMapMgr::MapObjectChange(MapChenageObjectType type) {
    std::erase_if(stage.pieces, [](const auto& each) { return !each; });
    for (const auto& piece : stage.pieces) piece->Owner()->SetActive(piece->type == type);
}
