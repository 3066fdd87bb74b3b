#include "login/scene/LobbyScene.h"

#include <algorithm>
#include <cmath>

#include "login/scene/Camp.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Scene.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "rules/units/Weapons.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"

using namespace platform;

namespace {

// The first is in front. The others stand behind it where panels at both sides leave them in sight.
constexpr Vector3 kPlaces[] = {{0, 0, 0}, {1.25f, 0, 1.9f}, {-1.3f, 0, 2.4f}, {2.05f, 0, 3.2f}, {-2.2f, 0, 3.7f}};

Vector3 PlaceAt(size_t index) {
    const size_t rows = index / std::size(kPlaces);
    const Vector3 place = kPlaces[index % std::size(kPlaces)] + Vector3{0.4f, 0, 1.6f} * float(rows);
    return {place.x, Camp::HeightAt(place.x, place.z), place.z};
}

// Narrow screens see as much from side to side as wide ones.
float FieldOfView() {
    constexpr float kWide = 16.f / 9, kHalf = 0.384f;  // of its height, a metre away
    const ui::Screen* screen = ui::Screen::Main();
    const float aspect = screen ? screen->Size().x / screen->Size().y : kWide;
    return 2 * std::atan(kHalf * std::max(1.f, kWide / aspect)) / kDegreesToRadians;
}

ModelView* BodyOf(const Ref<Object>& object) { return object ? object->GetBelow<ModelView>() : nullptr; }

Bind build{ports::BuildLobbyScene, [] { Object::Create("Scene_Set")->Add<LobbyScene>(); }};

}  // namespace

LobbyScene* LobbyScene::Find() { return Scenes::FindComponent<LobbyScene>(); }

void LobbyScene::WakeUp() {
    Object::Create("Camp", Owner())->Add<Camp>();
    Object* light = Object::Create("light", Owner());  // on the faces of those in front
    light->SetLocalPosition({0.9f, 2.1f, -2.4f});
    light->Add<LampView>(Color{196, 176, 160}, 5.f);

    camera = Object::Create("Lobby_MainCamera", Owner())->Add<CameraView>();
    camera->shadowReach = 16;
    Aim(eye, target);
}

void LobbyScene::Show(std::vector<Look> looks, int toChoose) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (Person& person : people)
        if (person.object && assets) {
            Weapons::Drop(*person.object);
            assets->ReleaseObject(person.object.Get());
        }
    people.clear();
    for (Look& look : looks) people.push_back({.look = std::move(look), .place = people.size()});
    for (Person& person : people) {
        person.object = assets ? assets->GetGameObjectByPool(person.look.model, Owner()) : nullptr;
        if (person.object) Weapons::Hold(*person.object, person.look.weaponTid);
        if (ModelView* body = BodyOf(person.object)) body->Play("Idle");
    }
    idleFrom = 0;
    chosen = 0;
    Choose(toChoose);
    for (Person& person : people)
        if (person.object) person.object->SetLocal({PlaceAt(person.place), Quaternion::Euler({0, person.turn, 0})});
}

void LobbyScene::Choose(int index) {
    if (size_t(index) >= people.size()) return;
    chosen = index;
    Person& next = people[size_t(index)];
    for (Person& person : people)
        if (person.place == 0) std::swap(person.place, next.place);
    for (Person& person : people) person.turn = 180 + 7 * PlaceAt(person.place).x;  // towards the camera
}

void LobbyScene::TurnChosen(float degrees) {
    LobbyScene* scene = Find();
    if (scene && size_t(scene->chosen) < scene->people.size()) scene->people[size_t(scene->chosen)].turn += degrees;
}

void LobbyScene::Play(std::string_view clip) {
    if (size_t(chosen) >= people.size()) return;
    ModelView* body = BodyOf(people[size_t(chosen)].object);
    if (body && body->Play(clip, {.loops = false})) idleFrom = Clock::Time() + body->Playing()->seconds;
}

void LobbyScene::Walk(Person& person) {
    constexpr float kSpeed = 1.9f, kTurning = 9;
    if (!person.object) return;
    const Placement now = person.object->Local();
    const Vector3 way = PlaceAt(person.place) - now.position;
    const float step = kSpeed * float(Clock::Delta()), left = way.Length();
    const bool walks = left > step;
    if (walks != person.walks) {
        person.walks = walks;
        if (ModelView* body = BodyOf(person.object)) body->Play(walks ? "Walk" : "Idle");
    }
    const Quaternion wanted =
        walks ? Quaternion::LookRotation({way.x, 0, way.z}) : Quaternion::Euler({0, person.turn, 0});
    person.object->SetLocal({walks ? now.position + way * (step / left) : PlaceAt(person.place),
                             Slerp(now.rotation, wanted, 1 - std::exp(-kTurning * float(Clock::Delta()))), now.scale});
}

void LobbyScene::Aim(Vector3& from, Vector3& to) const {
    if (people.empty()) {
        const float drift = float(std::sin(Clock::Time() * 0.08));
        from = {2.1f + 0.7f * drift, 1.9f, -8.4f};
        to = {0.4f * drift, 8.6f, 58};
    } else {
        from = {0, 1.4f, -4.3f};
        to = {0, 1.02f, 0};
    }
}

void LobbyScene::OnFrame() {
    Vector3 wantedEye, wantedTarget;
    Aim(wantedEye, wantedTarget);
    const float step = 1 - std::exp(-4 * float(Clock::Delta()));
    eye = Lerp(eye, wantedEye, step);
    target = Lerp(target, wantedTarget, step);
    camera->Owner()->SetWorld(Camera::LookingAt(eye, target).placement);
    camera->lens.fieldOfView = FieldOfView();

    for (Person& person : people) Walk(person);
    if (!idleFrom || Clock::Time() < idleFrom) return;
    idleFrom = 0;
    if (size_t(chosen) < people.size())
        if (ModelView* body = BodyOf(people[size_t(chosen)].object)) body->Play("Idle");
}
