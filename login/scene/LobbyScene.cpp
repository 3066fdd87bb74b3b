/*
 * Stands the account's characters at the camp and rearranges them when the choice changes. Show
 * takes the old bodies away, creates new ones and ends in Choose or, with nobody there, in a view
 * of the land. Choose swaps places and starts the camera's meeting together with a turn of the
 * chosen one; Place turns place numbers and `turn` into positions. There is one place more than
 * there are people, and freePlace holds the empty one, so every change is a swap. Introduce plays
 * on the front body and has to stop before that body goes.
 */
#include "login/scene/LobbyScene.h"

#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "login/scene/Camp.h"
#include "platform/math/Random.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Scene.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Screen.h"
#include "rules/units/CharacterHelper.h"
#include "rules/units/WeaponAnimations.h"
#include "rules/units/Weapons.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"

using namespace platform;

namespace {

constexpr float kTurnsFrom = 90, kTurnsTo = 180;

// The first is in front. The others stand behind it where panels at both sides leave them in sight.
constexpr Vector3 kPlaces[] = {{0, 0, 0}, {1.25f, 0, 1.9f}, {-1.3f, 0, 2.4f}, {2.05f, 0, 3.2f}, {-2.2f, 0, 3.7f}};

// Past the fifth place the pattern repeats, shifted back and aside. Index 7 is row 1, place 2:
// {-1.3, 2.4} plus {0.4, 1.6} gives x = -0.9, z = 4.
Vector3 PlaceAt(size_t index) {
    const size_t rows = index / std::size(kPlaces);
    const Vector3 place = kPlaces[index % std::size(kPlaces)] + Vector3{0.4f, 0, 1.6f} * float(rows);
    return {place.x, Camp::HeightAt(place.x, place.z), place.z};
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
    // The camera isn't created below this object, so the shift in OnLate moves the camp and its
    // people relative to it.
    camera = Object::Create("Lobby_MainCamera")->Add<LobbyCamera>();
}

void LobbyScene::Show(std::vector<LobbyPerson> persons, int toChoose) {
    // The routine and the clip play on a body that is about to be released, so they end first.
    StopRoutine("Introduce");
    intro.Stop();
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    for (Person& person : people) {
        if (!person.object || !assets) continue;
        // The weapon comes off before the body is given back, so that it doesn't stay on a pooled
        // object.
        Weapons::Drop(*person.object);
        if (person.polymorph)  // its glow ends with it
            person.object->DestroyNow();
        else
            assets->ReleaseObject(person.object.Get());
    }
    people.clear();
    // Places start out equal to the list's order, and the first free one is behind the last
    // person.
    for (LobbyPerson& person : persons) people.push_back({{std::move(person)}, nullptr, people.size()});
    for (Person& person : people) Embody(person);
    freePlace = people.size();
    chosen = -1;
    if (people.empty())
        camera->LookAtLand();
    else
        Choose(toChoose);
}

// With the weapon in hand, if the shape has any, and a polymorph with its glow.
void LobbyScene::Embody(Person& person) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    if (!assets) return;
    const Polymorph_StarGradeTable* shape = person.polymorph
                                                ? GameCoreGroupLowData::GetPolymorphStarGradeByPolymorphTidNStarGrade(
                                                      person.polymorph, uint8_t(person.starGrade))
                                                : nullptr;
    person.object = assets->GetGameObjectByPool(shape ? shape->PolymorphResource : person.model, Owner());
    // Without a body the person still keeps an entry and a place, so indices go on matching the
    // caller's list; Place skips them.
    if (!person.object) return;
    if (shape) CharacterHelper::CreatePolymorphStarGradeAura(*shape, *person.object);
    Weapons::Hold(*person.object, person.weapon, person.weaponScale);
    ModelView* body = BodyOf(person.object);
    if (body) body->Play(shape ? "Idle" : CharacterHelper::StanceWith(person.weapon));
}

void LobbyScene::Choose(int index) {
    chosen = index;
    // `front` points at the place number of whoever is in front, or at freePlace if nobody is.
    size_t* front = &freePlace;
    for (Person& person : people)
        if (person.place == 0) front = &person.place;
    // With three people and 3 free, Choose(2) sends person 0 to place 2 and person 2 to the front.
    // Choose(-1) then sends person 2 to place 3 and leaves 0 free. Choosing the one in front again
    // swaps a number with itself.
    std::swap(*front, Front() ? Front()->place : freePlace);
    // An older turn would go on writing `turn` for the new one in front.
    Tween::StopAll(this);
    if (!Front()) return Place();
    camera->Meet();
    // The turn lasts as long as the camera's meeting, and TurnChosen refuses while that runs, so
    // the player's turning and the tween don't compete.
    Tween::Number(this, kTurnsFrom, kTurnsTo, LobbyCamera::kMeets, [this](float degrees) {
        turn = degrees;
        Place();
    });
    turn = kTurnsFrom;
    Place();
}

void LobbyScene::Place() {
    for (Person& person : people) {
        if (!person.object) continue;
        const Vector3 at = PlaceAt(person.place);
        const float degrees = person.place == 0 ? turn : 180 + 7 * at.x;  // towards the camera
        person.object->SetLocal({at, Quaternion::Euler({0, degrees, 0})});
    }
}

// As size_t, -1 becomes the largest number, so this one comparison covers both nobody and an index
// past the end.
LobbyScene::Person* LobbyScene::Front() { return size_t(chosen) < people.size() ? &people[size_t(chosen)] : nullptr; }

void LobbyScene::TurnChosen(float degrees) {
    LobbyScene* scene = Find();
    if (!scene || !scene->Front() || scene->camera->IsMoving()) return;
    scene->turn += degrees;
    scene->Place();
}

void LobbyScene::Zoom(float by) {
    if (LobbyScene* scene = Find()) scene->camera->Zoom(by);
}

// A narrow window needs the scene nearer, a wide one further away.
void LobbyScene::OnLate() {
    const ui::Screen* screen = ui::Screen::Main();
    const float aspect = screen ? screen->Size().x / screen->Size().y : 1.7777f;
    // At 4:3 this is (1.333 - 1.778) / 0.35, about -1.27, which brings the scene towards the
    // camera.
    Owner()->SetPosition({0, 0, people.empty() ? 0 : (aspect - 1.7777f) / 0.35f});
}

// ---- how a new character presents itself

void LobbyScene::Introduce(uint32_t firstVoice, uint32_t secondVoice) {
    StopRoutine("Introduce");
    intro.Stop();
    Run(IntroduceAgainAndAgain(firstVoice, secondVoice), "Introduce");
}

Routine LobbyScene::IntroduceAgainAndAgain(uint32_t firstVoice, uint32_t secondVoice) {
    constexpr double kAtFirst = 1.3, kPause = 15;
    constexpr float kOfClip = 0.9f, kBack = 0.6f;
    Person* person = Front();
    // The body can disappear during any of the waits, so it's checked again after each one before
    // it's used.
    const Ref<ModelView> body = person ? BodyOf(person->object) : nullptr;
    if (!body) co_return;
    // A weapon without parts to hold counts as none, and the animations for 0 are taken.
    auto names = UIMgr::GetAniName(Weapons::PartsOf(person->weapon).empty() ? 0 : person->weapon);
    body->Play(names[eUnitAni::None_Idle]);
    co_await Seconds(kAtFirst);
    while (body) {
        const bool isFirst = Random::Range(0, 999'999) > 499'999;
        const std::string& clip = names[isFirst ? eUnitAni::Intro_01 : eUnitAni::Intro_02];
        const float seconds = intro.Play(*body, clip.empty() ? "Cast" : clip, isFirst ? firstVoice : secondVoice);
        // The return to idle begins before the clip is over, so the fade has movement left to
        // blend from: a clip of 3 seconds is left after 2.7.
        co_await Seconds(seconds * kOfClip);
        if (body) body->Play(names[eUnitAni::None_Idle], {.fade = kBack});
        co_await Seconds(kPause);
    }
}
