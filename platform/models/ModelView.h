#pragma once
#include "platform/assets/ModelAsset.h"
#include "platform/base/Bound.h"
#include "platform/render/Views.h"

namespace platform {

// Shows a model where its object stands, and moves it.
//
//     auto* hero = Object::Create("hero")->Add<ModelView>(MakeFigure({.held = FigureStyle::Held::Sword}));
//     hero->Play("Run");
class ModelView : public Component {
public:
    ModelView() = default;
    explicit ModelView(AssetRef<ModelAsset> model) : model(std::move(model)) {}

    void Show(AssetRef<ModelAsset> to);  // null for nothing
    const AssetRef<ModelAsset>& Model() const { return model; }

    struct How {
        bool loops = true;
        float speed = 1;
        float fade = 0.15f;  // seconds from the pose before
    };
    // Clips of another model with the same bones, instead of those lent before.
    void Lend(std::vector<AssetRef<ModelAsset>> models);
    // False when neither has such a clip; the pose then stays.
    bool Play(std::string_view clip, const How& how);
    bool Play(std::string_view clip) { return Play(clip, {}); }
    const ModelAsset::Clip* Playing() const { return clip; }
    bool IsPlaying(std::string_view name) const { return clip && clip == Find(name); }
    bool IsOver() const { return !clip || (!how.loops && seconds >= clip->seconds); }
    bool WasWhole() const { return wasWhole; }  // it came to its end, if only to begin again
    float Seconds() const { return seconds; }
    void Rewind() { seconds = 0; }
    void Seek(float share) { seconds = clip ? share * clip->seconds : 0; }
    void SetSpeed(float to) { how.speed = to; }

    // The first part that hangs on a node with this in its name. False when there is none.
    bool ShowPart(std::string_view nameHolds, bool on);

    void SetLook(const Look& to);
    const Look& GetLook() const { return look; }
    // In the world: where a weapon, a name or a spark belongs. The object's own place when there is no such node.
    Placement PlaceOf(std::string_view node) const;
    // An object below this one that follows a node of the model, for what hangs on it. Null when there is no such node.
    Object* Socket(std::string_view node);
    // Calls as a clip passes a moment, from 0 to 1; for all clips whose name ends so. The model's own, so it stays when
    // another model is shown.
    void At(std::string_view clip, float moment, Bound<void()> call);
    // How often it moves, for those who are far away; 0 for each frame.
    void SetInterval(float seconds) { interval = seconds; }

private:
    friend struct ModelMotion;
    void WakeUp() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnCloned(const CloneMap& map) override;

    void MakeParts();
    void RemoveParts();
    void ShowParts(bool on);
    void Advance(float by);
    void ApplyPose();
    void TellEvents(float from, float to) const;

    AssetRef<ModelAsset> model;
    std::shared_ptr<const struct ModelOnCard> card;
    std::vector<Ref<MeshView>> parts;
    Look look;

    const ModelAsset::Clip* Find(std::string_view name) const;
    std::vector<std::shared_ptr<const ModelAsset::Clip>> lent;
    const ModelAsset::Clip* clip = nullptr;
    How how;
    float seconds = 0, fadeLeft = 0;
    float interval = 0, waited = 0;
    bool wasWhole = false;
    std::vector<Placement> pose, before;  // of the model's nodes; before: from which it fades

    struct Follower {
        std::string node;
        Ref<Object> object;
        size_t index;  // of the node; none when the model lacks it
    };
    std::vector<Follower> sockets;
    struct ClipEvent {
        std::string clip;
        float moment;
        std::shared_ptr<Bound<void()>> call;
    };
    std::vector<ClipEvent> events;
};

}  // namespace platform
