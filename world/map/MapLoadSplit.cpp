/*
 * Fills the stage with scenery around the main player from records filed by square. WatchCell
 * notices a new square and calls Enter, which creates, shows, hides or gives up squares and queues
 * the records of new ones by priority. The first time FillAtOnce places them all in one go;
 * afterwards one or more Fill routines for each priority spend a small budget at a time through
 * Spend, which loads the models and hands them to Place. The queues hold pointers into objects, so
 * the records must outlive them.
 */
#include "world/map/MapLoadSplit.h"

#include <charconv>

#include "client/settings/InGameEnvironmentMgr.h"
#include "client/settings/KeyPorts.h"
#include "platform/base/Log.h"
#include "platform/scene/Scene.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/map/MapLoadScene.h"
#include "world/map/ScenePieces.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;
using MapLoadSetting::Cell;

namespace {

constexpr std::string_view kGrass = "mapobject_combine/grass/", kFirst = "mapobject_combine/etc";

// Text that does not begin with a number gives 0. from_chars takes no account of the locale, so
// 1.5 is read alike everywhere.
float Number(std::string_view text) {
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

bool IsGrass(const MapObjectPositionData& object) { return object.AssetBundleName.find(kGrass) != std::string::npos; }

}  // namespace

MapLoadSplit::eMapSplitLoadPriority MapLoadSplit::GetMapSplitLoadPriority(const MapObjectPositionData& object) {
    using enum eMapSplitLoadPriority;
    // Grass is asked for first, so neither the other bundle name nor SortNum can move it to
    // another list.
    if (IsGrass(object)) return CombineMesh;
    if (object.AssetBundleName.find(kFirst) != std::string::npos) return VeryHigh;
    // A SortNum of 2 gives Normal, and whatever is above, such as 7, gives Low.
    return object.SortNum == 0 ? VeryHigh : object.SortNum == 1 ? High : object.SortNum == 2 ? Normal : Low;
}

void MapLoadSplit::Start() {
    Clear(true);
    objects = GameCoreGroupLowData::LoadMapObjects(Scenes::Active()->Name());
    if (objects.IsEmpty()) {
        // Set although nothing was filled, so that whoever waits for the first squares is not held
        // up. No routine or listener is started in this case.
        isWormUpComplete = true;  // the scene brings all of its own
        return;
    }
    parent = Object::Find("EnvParent");
    if (!parent) parent = Object::Create("EnvParent");
    isActive = true;
    routines.push_back(ParentScp->Run(Begin()));
    EventListner::RegisterListner(events::OnENVGraphicQualitySetting, {&life, [this] { PlaceAnew(); }});
    EventListner::RegisterListner(events::OnENVShadowEnable, {&life, [this](eEnvShadowEnableType whose) {
                                                                  using enum eEnvShadowEnableType;
                                                                  if (whose == Environment || whose == Grass)
                                                                      PlaceAnew();
                                                              }});
}

// Another grade shows other things, and other shadows.
void MapLoadSplit::PlaceAnew() {
    // Before the first fill there is nothing to renew: WatchCell will enter the square with the
    // settings of that moment.
    if (!isActivePossible() || !isWormUpComplete) return;
    for (const auto& [key, square] : squares)
        if (square) square->DestroyNow();
    squares.Clear();
    for (auto& list : waiting) list.clear();
    // usedModels is still the earlier set here, which lets Enter release the models that the new
    // grade no longer shows.
    Enter(MapLoadSetting::CellOf(CharacterMgr::m_MainPlayer->Position(), MapLoadSetting::EnableCellDefault));
    FillAtOnce();
}

void MapLoadSplit::Clear(bool destroysObjects) {
    isActive = isWormUpComplete = false;
    // The routines work on the lists emptied below, so they stop first.
    for (RoutineHandle& routine : routines) routine.Stop();
    routines.clear();
    if (destroysObjects)
        for (const auto& [key, square] : squares)
            if (square) square->DestroyNow();
    toDestroy.clear();
    squares.Clear();
    for (auto& list : waiting) list.clear();
    usedModels.clear();
    objects.Clear();
}

Routine MapLoadSplit::Begin() {
    using enum eMapSplitLoadPriority;
    co_await Seconds(0.1);
    routines.push_back(ParentScp->Run(WatchCell()));
    routines.push_back(ParentScp->Run(DropFarOnes()));
    // VeryHigh stands here twice on purpose of speed: two routines share its list. With 10 things
    // left, the first takes 5 and the second 2 of the remaining 5, so 7 are asked for in one step.
    for (auto priority : {VeryHigh, VeryHigh, High, Normal, Low, CombineMesh})
        routines.push_back(ParentScp->Run(Fill(priority)));
}

bool MapLoadSplit::isActivePossible() const { return isActive && CharacterMgr::m_MainPlayer; }

// ---- which squares there are

Routine MapLoadSplit::WatchCell() {
    // Stands for no square yet, so the first look at the player always counts as a change.
    Cell cell{-9999, -9999};
    for (double next = 0;; co_await FixedStep()) {
        // continue still passes through the co_await in the loop's head, so this waits a step and
        // does not spin.
        if (!isActivePossible() || Clock::Time() < next) continue;
        next = Clock::Time() + 0.1;
        const Cell now =
            MapLoadSetting::CellOf(CharacterMgr::m_MainPlayer->Position(), MapLoadSetting::EnableCellDefault);
        if (now == cell) continue;
        cell = now;
        Enter(cell);
        // The old value is false only once after Start. Squares entered later are left to the Fill
        // routines, which begin to work when this flag is set.
        if (!std::exchange(isWormUpComplete, true)) FillAtOnce();
        EventListner::TriggerEvent(events::NewGridMapLoad);
    }
}

// With the default of 1, the 3 by 3 squares around the player are shown and the 16 around those
// are kept. When the player goes from 0_0 to 1_0, the squares with x -1 are hidden, those with x
// -2 are given up and those with x 2 are shown or created.
void MapLoadSplit::Enter(Cell cell) {
    const int shown = MapLoadSetting::EnableSearchCellDefaultValue, kept = shown + 1;
    std::set<std::string> near;
    std::set<std::string, std::less<>> models;
    for (int i = -kept; i <= kept; ++i)
        for (int j = -kept; j <= kept; ++j) {
            const std::string key = Cell{cell.x + i, cell.z + j}.Key();
            near.insert(key);
            const auto* things = objects.Find(key);
            if (!things) continue;
            const bool isShown = std::max(std::abs(i), std::abs(j)) <= shown;
            // A square in the outer ring is never created there; it exists only if it was shown
            // before.
            const bool isNew = isShown && !squares.Contains(key);
            if (isNew) squares.Set(key, Object::Create(key, parent.Get()));
            if (const auto* square = squares.Find(key); square && *square) (*square)->SetActive(isShown);
            for (const MapObjectPositionData& thing : *things) {
                // The grade is asked only for shown squares. In the ring each model counts as
                // used, so walking back and forth over a border does not release and reload it.
                if (isShown && !InGameEnvironmentMgr::isMapModelLoadPossible(thing.MapLoadLevelValue)) continue;
                models.insert(thing.ModelName);
                if (isNew) Queue(key, std::hypot(float(i), float(j)), thing);
            }
        }
    // Collected first, because removing from squares would disturb the loop over it.
    std::vector<std::string> gone;
    for (const auto& [key, square] : squares)
        if (!near.contains(key)) gone.push_back(key);
    for (const std::string& key : gone) {
        toDestroy.push_back(squares.Get(key));
        squares.Remove(key);
        // Without this the queues would go on holding records for a square that no longer exists.
        for (auto& list : waiting) std::erase_if(list, [&](const Waiting& each) { return each.key == key; });
    }
    auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (const std::string& model : usedModels)
        if (!models.contains(model)) assets->ReleaseAsset(model);
    usedModels.swap(models);
    // Spend takes from the front, so the nearest come first: 0 for the middle, 1 for a square
    // beside it, about 1.41 for one at a corner.
    for (auto& list : waiting) std::ranges::stable_sort(list, {}, &Waiting::distance);
}

void MapLoadSplit::Queue(const std::string& key, float distance, const MapObjectPositionData& object) {
    auto& list = waiting[size_t(GetMapSplitLoadPriority(object))];
    auto place = std::ranges::find(list, key, &Waiting::key);
    // Each list has one entry for a square, so a later thing for the same square joins it and
    // keeps the distance already noted.
    if (place == list.end()) place = list.insert(place, {key, distance, {}});
    place->objects.push_back(&object);
}

Routine MapLoadSplit::DropFarOnes() {
    for (;; co_await Seconds(0.1)) {
        if (toDestroy.empty()) continue;
        // One square every tenth of a second, so that leaving a whole row does not cost everything
        // in one frame.
        if (toDestroy.front()) toDestroy.front()->Destroy();
        toDestroy.pop_front();
    }
}

// ---- what stands there

void MapLoadSplit::FillAtOnce() {
    // Runs right after Enter, when the lists hold only squares that are shown, so it need not ask
    // IsShown.
    auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (auto& list : waiting)
        for (const Waiting& square : std::exchange(list, {}))
            for (const MapObjectPositionData* object : square.objects)
                Place(square.key, *object, assets->AssetBundleLoad(object->ModelName, object->AssetBundleName));
}

Routine MapLoadSplit::Fill(eMapSplitLoadPriority priority) {
    using enum eMapSplitLoadPriority;
    // kShares has no entry for CombineMesh, whose budget is worked out without it; kPauses has one
    // for each priority.
    constexpr int kShares[] = {2, 3, 5, 10}, kPauses[] = {0, 1, 2, 2, 3};
    for (;;) {
        co_await FixedStep();
        if (!isActivePossible() || !isWormUpComplete) continue;
        size_t left = 0;
        // Things of hidden squares are not counted, or they would raise a budget that Spend cannot
        // use on them.
        for (const Waiting& square : waiting[size_t(priority)])
            if (IsShown(square.key)) left += square.objects.size();
        if (!left) continue;
        // With 40 things left High asks for 13 and Low for 4. The lower bound of 1 lets the last
        // few through, where 4 / 10 would give 0.
        const int budget = priority == CombineMesh ? 1 + InGameEnvironmentMgr::isMapFastLoadProcess()
                                                   : std::max(1, int(left) / kShares[size_t(priority)]);
        for (int i = 0; i < kPauses[size_t(priority)]; ++i) co_await FixedStep();
        Spend(priority, budget);
    }
}

bool MapLoadSplit::IsShown(const std::string& key) const {
    const auto* square = squares.Find(key);
    return square && *square && (*square)->IsSwitchedOn();
}

// What belongs to a hidden square waits until it shows again.
void MapLoadSplit::Spend(eMapSplitLoadPriority priority, int budget) {
    struct Wanted {
        std::string key;
        const MapObjectPositionData* object;
    };
    // The picks are gathered and the list is trimmed before any load is asked for, since place may
    // call Queue and change that same list.
    std::vector<Wanted> wanted;
    auto& list = waiting[size_t(priority)];
    for (Waiting& square : list)
        for (; budget > 0 && !square.objects.empty() && IsShown(square.key); --budget) {
            wanted.push_back({square.key, square.objects.back()});
            square.objects.pop_back();
        }
    std::erase_if(list, [](const Waiting& square) { return square.objects.empty(); });

    auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (const auto& [key, object] : wanted) {
        const auto place = [this, key, object](std::string_view, std::string_view, const AssetRef<>& asset) {
            // Clear turns isActive off and drops the record behind object, so this comes before
            // object is used. The square may also have been given up while the model was loading.
            if (!isActive || !squares.Contains(key)) return;
            if (IsShown(key)) return Place(key, *object, asset);
            // The square was hidden meanwhile, so the thing goes back to wait. Distance 0 puts it
            // in front at the next sort.
            Queue(key, 0, *object);
        };
        assets->AssetBundleLoadBySyncNew(object->ModelName, object->AssetBundleName, {},
                                         eAssetAsyncLoadLayer::MapObject, {&life, place});
    }
}

// The square must exist in squares; both callers see to that.
void MapLoadSplit::Place(const std::string& key, const MapObjectPositionData& object, const AssetRef<>& asset) {
    const auto model = ObjectTemplate::AsTemplate(asset);
    if (!model) return Log::Error("Map", "{} in square {} is no model", object.ModelName, key);
    Object* thing = model->Make(squares.Get(key).Get());
    // Set in world terms after the thing has been put below its square, so the record's numbers
    // hold whatever the parent's own place is.
    thing->SetWorld({{Number(object.px), Number(object.py), Number(object.pz)},
                     Quaternion::Euler({Number(object.rx), Number(object.ry), Number(object.rz)}),
                     {Number(object.sx), Number(object.sy), Number(object.sz)}});
    const bool isNotDithered = object.NotDither == 1 || ports::IsPhotoSettingOpen();
    thing->SetLayer(int(IsGrass(object) ? Layer::Grass
                        : isNotDithered ? Layer::MapObjectByNotDither
                                        : Layer::MapObject),
                    true);
    // Grass follows a shadow setting of its own, which is why Start listens for both kinds.
    SetCastShadow(*thing, InGameEnvironmentMgr::isShadowEnableValue(
                              IsGrass(object) ? eEnvShadowEnableType::Grass : eEnvShadowEnableType::Environment));
    if (!IsGrass(object)) StandInTheWay(*thing);
}
