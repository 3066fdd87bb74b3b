/*
 * Turns each stage's text into the files that client and server need. PackStages reads the plan,
 * lays the ground, places the things on it and works out where one may walk; from these it makes
 * the scene, the objects by cell, the marks and the map picture. The client's files go through
 * `add`, the server's straight to a folder. While it goes through the stages it also notes which
 * models they use, and only at the end writes one recipe for each.
 */
#include "practice/content/PackStages.h"

#include <filesystem>
#include <set>
#include <stdexcept>

#include "gamedata/lookups/MapData.h"
#include "platform/assets/AssetBundleName.h"
#include "platform/stages/StageGround.h"
#include "platform/storage/File.h"
#include "platform/storage/ObjectFormat.h"
#include "platform/text/Format.h"
#include "practice/content/StagePicture.h"

using namespace platform;

namespace {

using Add = std::function<void(std::string bundle, std::string path, std::string content)>;

// The middle one is wider because the division below rounds towards zero: everything between -30
// and 30 falls into cell 0.
constexpr int kCell = 30;  // metres; the middle one is twice as wide

// x = 45 and z = -61 give "1_-2".
std::string CellOf(float x, float z) { return std::to_string(int(x) / kCell) + "_" + std::to_string(int(z) / kCell); }

// The position records hold their numbers as text, with at most three decimals.
std::string Text(float number) { return Format("{0:0.###}", number); }

bool IsGrass(Prop prop) { return prop == Prop::Grass; }

// What is large comes first, what only adorns not on the weakest machines.
MapObjectPositionData ObjectOf(const StagePlan::Thing& thing, const StageGround& ground) {
    // The model's name and bundle must agree with the recipes that PackStages adds at its end, or
    // the object would point to a model that no bundle has.
    MapObjectPositionData object;
    object.ModelName = Format("{0}_{1}", NameOf(thing.prop), thing.seed);
    object.AssetBundleName = IsGrass(thing.prop) ? "mapobject_combine/grass/common" : "mapobject/common";
    switch (thing.prop) {
        case Prop::House:
        case Prop::Tower:
        case Prop::Wall:
        case Prop::Arch:
            object.SortNum = 0;
            break;
        case Prop::Oak:
        case Prop::Pine:
            object.SortNum = 1;
            break;
        case Prop::Grass:
            object.SortNum = 3;
            // The remainder spreads the tufts over levels 1 to 3 by their seed: seed 7 gives 1 + 1
            // = 2.
            object.MapLoadLevelValue = int32_t(1 + thing.seed % 3);  // the better the machine, the denser
            break;
        case Prop::Bush:
            object.SortNum = 2;
            object.MapLoadLevelValue = 1;
            break;
        default:
            object.SortNum = 2;
    }
    // The plan knows only where a thing stands on the map; its height comes from the ground.
    const Placement place = PlaceOf(thing, ground);
    object.px = Text(place.position.x);
    object.py = Text(place.position.y);
    object.pz = Text(place.position.z);
    // Things stand upright and turn about the vertical axis alone.
    object.rx = object.rz = "0";
    object.ry = Text(thing.turn);
    object.sx = object.sy = object.sz = Text(thing.scale);
    return object;
}

// Wraps the records in a map with the stage's name as its single key, also when there are no
// records.
template <class Record>
std::string Store(const std::string& stage, std::vector<Record> records) {
    OrderedMap<std::string, std::vector<Record>> stored;
    stored.Set(stage, std::move(records));
    return WriteObject(stored);
}

void AddMarks(const std::string& stage, const StagePlan& plan, const StageGround& ground, const Add& add) {
    // Fills in radius and centre, which the three kinds of records have under the same names. The
    // caller passes a record that already holds what is special to its kind. The height is read
    // from the ground, since a mark has only x and z.
    const auto place = [&](const StagePlan::Marked& marked, auto record) {
        record.Radius = marked.radius;
        record.CenterPos_X = marked.x;
        record.CenterPos_Y = ground.Height(marked.x, marked.z);
        record.CenterPos_Z = marked.z;
        return record;
    };
    std::vector<MapAreaData> areas;
    for (const auto& area : plan.areas)
        areas.push_back(place(area, MapAreaData{.AreaTID = area.id, .MapAreaObjectType = eMapAreaObjectType::Sphere}));
    std::vector<MapAreaSoundData> sounds;
    for (const auto& sound : plan.sounds)
        sounds.push_back(place(sound, MapAreaSoundData{.StageDirectionGroup = sound.id}));
    std::vector<DungeonMapPathData> path;
    for (const auto& step : plan.path)
        path.push_back(place(step, DungeonMapPathData{.DungeonSubTID = step.id, .Index = step.number}));
    add("json/maparea", "MapAreaInfo_" + stage + ".bytes", Store(stage, std::move(areas)));
    // The suffix keeps this name apart from the areas' file, as PackContent refuses two assets of
    // the same name.
    add("json/maparea", "MapAreaInfo_" + stage + "_Sound.bytes", Store(stage, std::move(sounds)));
    // Areas and sounds get a file even when they are empty, a path only if it has steps.
    if (!path.empty()) add("json/dungeonpath", "DungeonMapPathData_" + stage + ".bytes", Store(stage, std::move(path)));
}

}  // namespace

void PackStages(const std::string& stages, const std::string& server, const Add& add) {
    // Kept across the stages, so that a model which stands in several of them is added once.
    // Adding it for each stage would fail in PackContent as a repeated name.
    std::set<std::pair<Prop, uint32_t>> models;
    std::filesystem::create_directories(server);
    for (const auto& file : std::filesystem::directory_iterator(stages)) {
        const std::string stage = file.path().stem(), text = ReadFile(file.path()).value_or("");
        // Whatever fails in here, `add` included, is thrown again with the stage file's path
        // before it.
        try {
            const StagePlan plan = StagePlan::Read(text);
            const StageGround ground(plan);
            const auto things = ThingsOn(plan, ground);
            const std::string ways = WaysBetween(things, ground);
            if (ways.empty()) throw std::runtime_error("nobody could stand anywhere");

            MapObjects objects;
            for (const auto& thing : things) {
                // Things that are far get neither an object nor, through this line, a recipe.
                if (thing.isFar) continue;  // the scene has it
                objects[CellOf(thing.x, thing.z)].push_back(ObjectOf(thing, ground));
                models.emplace(thing.prop, thing.seed);
            }
            const std::string scene = AssetBundleName::ToABName("scene/", stage);
            // Client and server get the same text and the same ways, so both go by one ground.
            add(scene, "scenes/" + stage + ".stage", text);
            add(scene, "Ways_" + stage + ".bytes", ways);
            add("json/map", "Binary_MapObjectPositionExport_" + stage + ".bytes", WriteObject(objects));
            AddMarks(stage, plan, ground, add);
            add("ui_textures", "Map_" + stage + ".png", StagePicture(plan, things));
            // If the first file fails, the second isn't tried.
            if (!WriteFile(server + "/" + stage + ".stage", text, false) ||
                !WriteFile(server + "/" + stage + ".ways", ways, false))
                throw std::runtime_error("its files can't be written");
        } catch (const std::exception& error) {
            throw std::runtime_error(file.path().string() + ": " + error.what());
        }
    }
    // Uses the same test for grass as ObjectOf, and the same pattern for the name.
    for (const auto& [prop, seed] : models)
        add(IsGrass(prop) ? "mapobject_combine/grass/common" : "mapobject/common",
            Format("{0}_{1}.recipe", NameOf(prop), seed), Format("prop {0}\nseed {1}\n", NameOf(prop), seed));
}
