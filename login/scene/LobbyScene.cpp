#include "login/scene/LobbyScene.h"

#include <cmath>

#include "platform/models/Landscape.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Scene.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"

using namespace platform;

namespace {

constexpr float kBetweenPeople = 0.95f;
constexpr Vector3 kFire{0, 0, 3.2f};

float HeightAt(float x, float z) {
    const float far = std::max(0.f, std::hypot(x, z) - 14);
    return 0.06f * std::sin(x * 0.7f) * std::cos(z * 0.5f) +
           far * far * 0.0032f * (1 + 0.4f * std::sin(x * 0.11f + z * 0.07f));
}

Color GroundColor(float x, float z) {
    const float path = Clamp01(1.4f - std::abs(x + 0.8f * std::sin(z * 0.25f)) * 0.8f);
    const Color grass = Lerp(Color::Hex(0x47583A), Color::Hex(0x5E6B40), 0.5f + 0.5f * std::sin(x * 1.3f + z * 0.9f));
    return Lerp(grass, Color::Hex(0x8A7657), path);
}

Bind build{ports::BuildLobbyScene, [] { Object::Create("Scene_Set")->Add<LobbyScene>(); }};

}  // namespace

LobbyScene* LobbyScene::Find() { return Scenes::FindComponent<LobbyScene>(); }

void LobbyScene::WakeUp() {
    Surroundings& around = Surroundings::Shared();
    around.sun = {.direction = {0.5f, -0.62f, -0.55f},
                  .color = {255, 176, 112},
                  .skyLight = {84, 92, 138},
                  .groundLight = {58, 50, 52}};
    around.fog = {.color = {150, 116, 122}, .start = 18, .end = 95};
    around.sky = {.above = {46, 54, 104}, .horizon = {232, 160, 118}, .sunGlow = 0.8f};

    camera = Object::Create("Lobby_MainCamera", Owner())->Add<CameraView>();
    camera->lens.fieldOfView = 42;
    camera->shadowReach = 14;
    Aim(eye, target);
    BuildLand();
}

void LobbyScene::BuildLand() {
    auto* land = Object::Create("land", Owner())->Add<Landscape>(160, HeightAt, GroundColor);
    land->Place(Prop::Tower, {-11, 0, 36}, 20, 1.35f, 3);
    land->Place(Prop::Tower, {8.5f, 0, 40}, -10, 1.6f, 5);
    land->Place(Prop::Arch, {-1.5f, 0, 34}, 0, 1.9f, 1);
    land->Place(Prop::House, {-9, 0, 17}, 60, 1, 2);
    land->Place(Prop::House, {10, 0, 19}, -50, 1, 4);
    land->Place(Prop::Tent, {-4.6f, 0, 6.4f}, 150, 1, 1);
    land->Place(Prop::Tent, {5, 0, 6.8f}, 205, 1, 2);
    land->Place(Prop::Crate, {3.4f, 0, 4.2f}, 25, 1, 1);
    land->Place(Prop::Crate, {-3.2f, 0, 4.9f}, 60, 0.8f, 2);
    for (int i = 0; i < 46; ++i) {
        // A loose ring of wood and stones that leaves the way open.
        const float angle = float(i) * 2.399f, out = 9 + std::fmod(float(i) * 3.7f, 24.f);
        const Vector3 at{std::cos(angle) * out, 0, 12 + std::sin(angle) * out};
        if (std::abs(at.x) < 5 || at.z < 3) continue;
        const Prop kinds[] = {Prop::Pine, Prop::Oak, Prop::Pine, Prop::Rock, Prop::Bush};
        land->Place(kinds[i % 5], at, angle * 57, 0.9f + 0.1f * float(i % 4), uint32_t(i + 1));
    }
    for (int i = 0; i < 60; ++i) {
        const float angle = float(i) * 2.399f, out = 2.4f + std::fmod(float(i) * 1.9f, 9.f);
        land->Place(Prop::Grass, {std::cos(angle) * out, 0, 4 + std::sin(angle) * out}, angle * 57, 1, uint32_t(i % 7));
    }
    for (float x : {-2.6f, 2.6f}) {
        land->Place(Prop::Torch, {x, 0, 1.6f}, 0, 1, 1);
        land->PlaceLamp({x, 2, 1.5f}, {255, 150, 70}, 5);
    }
    Object* light = Object::Create("fire", Owner());
    light->SetLocalPosition(kFire + Vector3{0, 0.8f, 0});
    fire = light->Add<LampView>(Color{255, 140, 60}, 7.f);
}

Vector3 LobbyScene::PlaceOf(int index) const {
    // Close together in two rows, so that panels at both sides leave them in sight.
    const float x = (float(index) - float(people.size() - 1) / 2) * kBetweenPeople, z = index % 2 ? 1.5f : 0;
    return {x, HeightAt(x, z), z};
}

void LobbyScene::Show(std::vector<std::string> models, int toChoose) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (Person& person : people)
        if (person.object && assets) assets->ReleaseObject(person.object.Get());
    people.clear();
    for (std::string& model : models) people.push_back({std::move(model), {}});
    for (int i = 0; i < int(people.size()); ++i) {
        Object* object = assets ? assets->GetGameObjectByPool(people[size_t(i)].model, Owner()) : nullptr;
        if (!object) continue;
        object->SetLocal({PlaceOf(i), Quaternion::Euler({0, 180, 0})});
        if (auto* view = object->GetBelow<ModelView>()) view->Play("Idle");
        people[size_t(i)].object = object;
    }
    Choose(toChoose);
}

void LobbyScene::Choose(int index) { chosen = index; }

void LobbyScene::Turn(float degrees) {
    if (size_t(chosen) >= people.size() || !people[size_t(chosen)].object) return;
    Object& object = *people[size_t(chosen)].object;
    object.SetLocalRotation(Quaternion::Euler({0, degrees, 0}) * object.Local().rotation);
}

void LobbyScene::Play(std::string_view clip) {
    if (size_t(chosen) >= people.size() || !people[size_t(chosen)].object) return;
    auto* view = people[size_t(chosen)].object->GetBelow<ModelView>();
    if (view && view->Play(clip, {.loops = false})) idleFrom = Clock::Time() + view->Playing()->seconds;
}

void LobbyScene::Aim(Vector3& from, Vector3& to) const {
    if (people.empty()) {
        const float drift = float(std::sin(Clock::Time() * 0.08));
        from = {-2.5f + 2.5f * drift, 2.3f, -7};
        to = {0.6f * drift, 3.6f, 14};
    } else {
        const Vector3 place = PlaceOf(chosen);
        from = place + Vector3{0, 1.45f, -5.2f};
        to = place + Vector3{0, 1.05f, 0};
    }
}

void LobbyScene::OnFrame() {
    Vector3 wantedEye, wantedTarget;
    Aim(wantedEye, wantedTarget);
    const float step = 1 - std::exp(-4 * float(Clock::Delta()));
    eye = Lerp(eye, wantedEye, step);
    target = Lerp(target, wantedTarget, step);
    camera->Owner()->SetWorld(Camera::LookingAt(eye, target).placement);

    const double time = Clock::Time();
    fire->reach = 6.6f + 0.5f * float(std::sin(time * 11) * std::sin(time * 7.3));
    if (idleFrom && time >= idleFrom) {
        idleFrom = 0;
        if (size_t(chosen) < people.size() && people[size_t(chosen)].object)
            if (auto* view = people[size_t(chosen)].object->GetBelow<ModelView>()) view->Play("Idle");
    }
}
