/*
 * Shows one pooled model in an additive scene, behind a panel or in a popup's picture.
 * EnableWorldModelingMode loads the scene and covers the world; until then AsyncSetModel does
 * nothing. When a requested model arrives, the one before goes back to its pool, the new one is
 * stood under its anchor and the caller is told. Of the stage's two cameras, PictureEye blanks the
 * main one while it is active and gives it back when it stops.
 */
#include "views/models/WorldModelingHelper.h"

#include <algorithm>
#include <string>
#include <vector>

#include "gamedata/lookups/MapData.h"
#include "platform/models/ModelView.h"
#include "platform/render/Renderer.h"
#include "platform/render/Views.h"
#include "platform/scene/Scene.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Screen.h"
#include "rules/units/ClipSets.h"
#include "rules/units/Weapons.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "views/models/WorldCover.h"
#include "world/effects/EffectManager.h"

using namespace platform;

namespace {

constexpr char kScene[] = "Characters_UI";

// Draws what the model's camera sees into a popup's picture instead, as sharp as it is seen there.
struct PictureEye : Component {
    void OnEnable() override {
        model->layers = 0;
        Fit();
    }
    void OnLate() override { Fit(); }
    void OnDisable() override {
        // The picture lets go of the texture before SetTarget removes it.
        if (Shown()) Shown()->SetTexture(0);
        if (model) model->layers = ~0u;
        SetTarget(0);
    }

    ui::Picture* Shown() const { return static_cast<ui::Picture*>(picture.Get()); }
    void Fit() {
        // Once the popup's picture has died, switching off runs OnDisable, which returns the model
        // to the main camera without any call from the popup.
        if (!Shown() || !Renderer::Main()) return Owner()->SetActive(false);
        // A picture of 300 by 600 units at 1.5 pixels per unit needs 450 by 900 pixels.
        const Vector2 pixels = Shown()->Size() * (ui::Screen::Main() ? ui::Screen::Main()->PixelsPerUnit() : 1);
        const Vector2 off = pixels - Renderer::Main()->SizeOf(view->target);
        // The target has whole pixels, so a width of 300.6 differs from it by 0.6 for good.
        // Without this slack it would be made anew in every frame.
        if (view->target && std::fabs(off.x) < 2 && std::fabs(off.y) < 2) return;
        SetTarget(Renderer::Main()->AddTarget(int(pixels.x), int(pixels.y)));
        Shown()->SetTexture(view->target);
    }
    void SetTarget(TextureId to) {
        if (view->target && Renderer::Main()) Renderer::Main()->RemoveTexture(view->target);
        view->target = to;
    }
    ui::NodeRef picture;
    Ref<CameraView> view, model;
};

// Far below the world, so that neither is seen in the other.
struct ModelStage : Component {
    void WakeUp() override {
        constexpr Vector3 kBelow{0, -2000, 0};
        Owner()->SetPosition(kBelow);
        CameraView* model = AddEye("Character_Camera", Color::Hex(0x141A26));
        Object* lamp = Object::Create("light", Owner());
        lamp->SetLocalPosition({1.2f, 2.6f, -2.2f});
        lamp->Add<LampView>(Color{255, 240, 220}, 9.f);
        characters = Object::Create("Characters_Location", Owner());
        pets = Object::Create("Pet_Location", Owner());
        // The cameras stand at z -3.6, so a pet is 2.8 away where a character is 3.6, and a little
        // raised.
        pets->SetLocalPosition({0, 0.35f, -0.8f});

        CameraView* view = AddEye("RT_Camera", Color{0, 0, 0, 0});
        // Off before PictureEye is added, because its OnEnable uses the view and the model, which
        // are set only below.
        view->Owner()->SetActive(false);
        inPicture = view->Owner()->Add<PictureEye>();
        inPicture->view = view;
        inPicture->model = model;
    }
    CameraView* AddEye(const char* name, Color background) {
        Object* eye = Object::Create(name, Owner());
        eye->SetLocalPosition({0, 1.25f, -3.6f});
        auto* view = eye->Add<CameraView>(100);  // over the world's
        view->background = background;
        view->surroundings = surroundings;
        view->shadowReach = 8;
        return view;
    }
    Ref<Object> characters, pets;
    Ref<PictureEye> inPicture;
    std::shared_ptr<Surroundings> surroundings = [] {
        auto made = std::make_shared<Surroundings>();
        made->showsSky = made->isFoggy = false;
        return made;
    }();
};
SceneContent scene{kScene, [] { Object::Create(kScene)->Add<ModelStage>(); }};

Ref<Object> prevModel;
constexpr Vector3 kToCamera{0, 180, 0};
Vector3 turned;
std::string TagKey;                     // of the request that counts
std::vector<std::string> LoadedModels;  // which others in the world may have, too

ModelStage* Stage() { return Scenes::FindComponent<ModelStage>(); }
GameCoreGroupAssetBundle* Pools() { return GameCoreManager::instance()->GetGameCoreGroupAssetBundle(); }

// The next who gets it may be somebody in the world.
void ReleaseModel() {
    // prevModel stays set here. Both callers replace it at once, or the same object could be
    // released twice.
    if (!prevModel || !Pools()) return;
    EffectManager::RemoveEffectsOf(*prevModel);
    Weapons::Drop(*prevModel);
    Pools()->ReleaseObject(prevModel.Get());
}

void Stand(Object& model, WorldModelingHelper::ModelingType type) {
    using enum WorldModelingHelper::ModelingType;
    const bool isPet = type == Pet;
    if (!isPet)
        ClipSets::Change(model,
                         type == Polymorph ? UnitAnimationClipType::Polymorph_Pose : UnitAnimationClipType::ClassChange,
                         false);
    model.SetParent(isPet ? Stage()->pets.Get() : Stage()->characters.Get());
    // Half a turn faces the cameras at negative z. It is also stored in turned, so that TurnModel
    // doesn't go on from the last model's angle.
    model.SetLocal({{}, Quaternion::Euler(turned = kToCamera)});
    model.SetActive(true);
    if (auto* body = model.GetBelow<ModelView>()) {
        body->SetLook({});  // who had it before may have died far away
        body->SetInterval(0);
        // Pets go straight to Idle; others get it only if they have no None_Idle.
        if (isPet || !body->Play("None_Idle")) body->Play("Idle");
    }
}

}  // namespace

bool WorldModelingHelper::IsModelReadyToShow() { return Stage(); }

void WorldModelingHelper::EnableWorldModelingMode() {
    if (Stage()) return;
    Scenes::Load(kScene, Scenes::Mode::Additive);
    // The stage owns the cover, so the scene has to be loaded first.
    WorldCover::Lay(Stage());
}

void WorldModelingHelper::DisableWorldModelingMode() {
    if (!Stage()) return;
    // The model hangs below the stage and must be back in its pool before the scene is unloaded.
    // The bundles come after it, as only unused ones are removed.
    UnloadCurModel();
    if (Pools())
        for (const std::string& model : std::exchange(LoadedModels, {})) Pools()->RemoveUnusedAssetBundle(model);
    WorldCover::Lift(Stage());
    Scenes::Unload(kScene);
}

void WorldModelingHelper::AsyncSetModel(ModelingType type, std::string_view modelName, Bound<void(Object&)> shown) {
    if (!Stage() || !Pools()) return;
    if (prevModel) prevModel->SetActive(false);  // also when the next one never comes
    if (type != ModelingType::Pet && std::ranges::find(LoadedModels, modelName) == LoadedModels.end())
        LoadedModels.emplace_back(modelName);
    Pools()->GetGameObjectByPoolAndSync(
        modelName, GameCoreGroupLowData::GetModelAssetbundleName(modelName), TagKey, eAssetAsyncLoadLayer::Normal,
        {GameCoreManager::instance(),
         [type, shown = std::move(shown)](std::string_view tag, std::string_view, Object* model) mutable {
             if (!model) return;
             // The answer belongs to a request that no longer counts, or the stage has gone
             // meanwhile. The object still has to go back to its pool.
             if (tag != TagKey || !Stage()) return Pools()->ReleaseObject(model);
             ReleaseModel();
             prevModel = model;
             Stand(*model, type);
             shown(*model);
         }});
}

void WorldModelingHelper::UnloadCurModel() {
    // A model still on its way no longer matches after this, and is released when it arrives.
    TagKey.clear();
    ReleaseModel();
    prevModel = nullptr;
}

void WorldModelingHelper::EnableWorldModelRTMode(ui::Picture* picture) {
    PictureEye* eye = Stage() ? Stage()->inPicture.Get() : nullptr;
    if (!eye || eye->picture == picture) return;
    // Off while the old picture is still set, so that OnDisable clears that one's texture; then on
    // again for the new one. Null leaves it off.
    eye->Owner()->SetActive(false);
    eye->picture = picture;
    eye->Owner()->SetActive(picture);
}

void WorldModelingHelper::TurnModel(float degrees) { SetModelRotation(turned + Vector3{0, degrees, 0}); }
void WorldModelingHelper::SetModelRotation(const Vector3& degrees) {
    // Without a model, turned stays as it was. From 180, TurnModel(-30) gives 150.
    if (prevModel) prevModel->SetLocalRotation(Quaternion::Euler(turned = degrees));
}
