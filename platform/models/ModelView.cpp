/*
 * Shows a model through one MeshView for each of its parts and moves it by its clips. The meshes
 * and textures are shared between views by way of ModelOnCard. Each frame ModelMotion calls
 * Advance on the enabled views, which moves the time on, makes the calls that are due, works out
 * the pose of the nodes, blends it with the pose before the clip and hands it to parts and
 * sockets. Entries of parts match those of model->parts by index, and clip points into the model
 * or into lent, so it must be cleared before either goes.
 */
#include "platform/models/ModelView.h"

#include <algorithm>
#include <unordered_map>

#include "platform/assets/ObjectTemplate.h"
#include "platform/render/Renderer.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"

namespace platform {

// A model's meshes and pictures, sent to the graphics card once for all who show it.
struct ModelOnCard {
    explicit ModelOnCard(const ModelAsset& model) : renderer(Renderer::Main()) {
        // Without a renderer the ids are 0, but there is still one for each picture and part, so
        // the model's indices stay valid.
        for (const Image& picture : model.pictures)
            textures.push_back(renderer ? renderer->AddTexture(picture, {.repeats = true, .shrinks = true}) : 0);
        for (const ModelAsset::Part& part : model.parts) {
            std::vector<Mesh> levels{part.mesh};
            levels.insert(levels.end(), part.coarser.begin(), part.coarser.end());
            meshes.push_back(renderer ? renderer->AddMesh(levels) : 0);
        }
    }
    ~ModelOnCard() {
        // Ids mean something only to the renderer that gave them, so nothing is removed once
        // another is the main one.
        if (!renderer || renderer != Renderer::Main()) return;
        for (MeshId mesh : meshes) renderer->RemoveMesh(mesh);
        for (TextureId texture : textures) renderer->RemoveTexture(texture);
    }

    // The map holds weak pointers, so a card lives as long as some view holds it. One made for an
    // earlier renderer is replaced, while its holders keep the old one.
    static std::shared_ptr<const ModelOnCard> Of(const AssetRef<ModelAsset>& model) {
        static std::unordered_map<const ModelAsset*, std::weak_ptr<const ModelOnCard>> known;
        std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
        auto& entry = known[model.get()];
        auto card = entry.lock();
        if (!card || card->renderer != Renderer::Main()) entry = card = std::make_shared<const ModelOnCard>(*model);
        return card;
    }

    Renderer* renderer;
    std::vector<TextureId> textures;
    std::vector<MeshId> meshes;
};

// All that are live, moved once a frame.
struct ModelMotion {
    static inline std::vector<ModelView*> live;
    static void Run() {
        for (ModelView* view : live) view->Advance(float(Clock::Delta()));
    }
    static inline FrameHook hook{Phase::Animation, "Models", Run};
};

static Bind showModel{
    ShowModel, [](Object* object, const AssetRef<ModelAsset>& model) { object->GetOrAdd<ModelView>()->Show(model); }};

void ModelView::WakeUp() {
    // For a model given to the constructor. Parts that Show() has already made must not be made
    // twice.
    if (model && parts.empty()) MakeParts();
}
void ModelView::OnEnable() {
    ModelMotion::live.push_back(this);
    ShowParts(true);
}
void ModelView::OnDisable() {
    // live holds plain pointers, so a view has to leave it before it goes.
    std::erase(ModelMotion::live, this);
    ShowParts(false);
}
void ModelView::OnDestroy() { RemoveParts(); }

void ModelView::OnCloned(const CloneMap& map) {
    // The copied references still point at the original's parts and sockets; map gives their
    // counterparts. The clip pointer can stay, as lent shares its clips with the copy.
    for (Ref<MeshView>& part : parts) part = map(part);
    for (Follower& socket : sockets) socket.object = map(socket.object);
    events.clear();  // whoever listened listens to the original
}

void ModelView::Show(AssetRef<ModelAsset> to) {
    if (to == model && !parts.empty()) return;
    RemoveParts();
    model = std::move(to);
    // The old clip points into the old model or into lent, whose tracks carry the old model's node
    // numbers. Sockets and events stay for the next model.
    clip = nullptr;
    lent.clear();
    if (model) MakeParts();
}

// Gives nodes.size() when no node has the name, which callers check for.
static size_t IndexOf(const ModelAsset& model, std::string_view node) {
    return size_t(std::ranges::find(model.nodes, node, &ModelAsset::Node::name) - model.nodes.begin());
}

void ModelView::MakeParts() {
    card = ModelOnCard::Of(model);
    for (size_t i = 0; i < model->parts.size(); ++i) {
        const ModelAsset::Material& from = model->parts[i].material;
        Material material;
        if (from.picture >= 0 && size_t(from.picture) < card->textures.size())
            material.texture = card->textures[size_t(from.picture)];
        material.bothSides = from.bothSides;
        parts.push_back(Owner()->Add<MeshView>(card->meshes[i], material));
    }
    // The new views know nothing of the look set earlier. The sockets need their index in this
    // model before ApplyPose uses it.
    SetLook(look);
    model->Pose(nullptr, 0, pose);
    for (Follower& socket : sockets) socket.index = IndexOf(*model, socket.node);
    ApplyPose();
}

void ModelView::RemoveParts() {
    for (const Ref<MeshView>& part : parts)
        if (MeshView* view = part.Get()) view->Destroy();
    parts.clear();
    card.reset();
}

void ModelView::ShowParts(bool on) {
    for (const Ref<MeshView>& part : parts)
        if (MeshView* view = part.Get()) view->SetEnabled(on);
}

bool ModelView::ShowPart(std::string_view nameHolds, bool on) {
    for (size_t i = 0; i < parts.size(); ++i) {
        const ModelAsset::Part& part = model->parts[i];
        if (model->nodes[size_t(part.node)].name.find(nameHolds) == std::string::npos) continue;
        if (MeshView* view = parts[i].Get()) view->SetEnabled(on);
        return true;
    }
    return false;
}

void ModelView::SetLook(const Look& to) {
    look = to;
    for (size_t i = 0; i < parts.size(); ++i) {
        MeshView* view = parts[i].Get();
        if (!view) continue;
        // The tint is worked out from the material's own colour each time, so repeated calls don't
        // darken it further. Channels multiply as shares of 255: 128 and 200 give 100.
        const Color own = model->parts[i].material.color;
        auto times = [](uint8_t a, uint8_t b) { return uint8_t(a * b / 255); };
        view->look = to;
        view->look.tint = {times(to.tint.r, own.r), times(to.tint.g, own.g), times(to.tint.b, own.b),
                           times(to.tint.a, own.a)};
    }
}

// ---- movement

void ModelView::Lend(std::vector<AssetRef<ModelAsset>> models) {
    if (lent.empty() && models.empty()) return;
    // clip may point into lent, which is about to be emptied.
    if (std::ranges::any_of(lent, [&](const auto& own) { return own.get() == clip; })) clip = nullptr;
    lent.clear();
    for (const AssetRef<ModelAsset>& from : models) {
        if (!from || !model) continue;
        for (const ModelAsset::Clip& each : from->clips) {
            ModelAsset::Clip own = each;
            std::erase_if(own.tracks, [&](ModelAsset::Track& track) {
                // Tracks are matched by node name: one for node 7 there becomes node 4 if that is
                // where the name stands here. Tracks whose node is missing here are dropped.
                const size_t node = IndexOf(*model, from->nodes[size_t(track.node)].name);
                track.node = int(node);
                return node == model->nodes.size();
            });
            lent.push_back(std::make_shared<const ModelAsset::Clip>(std::move(own)));
        }
    }
}

const ModelAsset::Clip* ModelView::Find(std::string_view name) const {
    // Lent clips come first, so they replace the model's own of the same name.
    for (const auto& own : lent)
        if (own->name == name) return own.get();
    return model->FindClip(name);
}

bool ModelView::Play(std::string_view name, const How& to) {
    if (!model) return false;
    const ModelAsset::Clip* found = Find(name);
    if (!found) return false;
    // Asking again for the loop that already plays changes only speed and fade, so Play can be
    // called each frame. A clip that doesn't loop starts anew. This must be known before how is
    // overwritten.
    const bool goesOn = found == clip && how.loops && to.loops;
    how = to;
    if (goesOn) return true;
    before = pose;
    fadeLeft = clip ? to.fade : 0;
    clip = found;
    seconds = 0;
    wasWhole = false;
    // Shows the first moment at once. A step of 0 passes by the interval and the events and leaves
    // a fade at its very beginning.
    Advance(0);
    return true;
}

void ModelView::Advance(float by) {
    if (!model || !clip) return;
    // Short steps are saved up and made as one: with an interval of 0.1 and frames of 0.04, the
    // third moves by 0.12.
    if (interval > 0 && by > 0) {
        waited += by;
        if (waited < interval) return;
        by = std::exchange(waited, 0);
    }
    const float from = seconds;
    seconds += by * how.speed;
    if (!events.empty() && by > 0) TellEvents(from, seconds);
    // A call may have shown another model, or none, or lent other clips.
    if (!model || !clip) return;
    // Must come before the time wraps, after which it's below the clip's length again.
    wasWhole |= seconds >= clip->seconds;
    if (how.loops && clip->seconds > 0)
        seconds = std::fmod(seconds, clip->seconds);
    else
        seconds = std::min(seconds, clip->seconds);
    model->Pose(clip, seconds, pose);
    if (fadeLeft > 0) {
        fadeLeft = std::max(0.f, fadeLeft - by);
        // The share of the old pose, from 1 down to 0: with a fade of 0.15, it's two thirds after
        // 0.05 seconds.
        const float old = how.fade > 0 ? fadeLeft / how.fade : 0;
        for (size_t i = 0; i < pose.size(); ++i) {
            pose[i].position = Lerp(pose[i].position, before[i].position, old);
            pose[i].rotation = Slerp(pose[i].rotation, before[i].rotation, old);
        }
    }
    ApplyPose();
}

void ModelView::ApplyPose() {
    for (size_t i = 0; i < parts.size(); ++i) {
        MeshView* view = parts[i].Get();
        if (!view) continue;
        const ModelAsset::Part& part = model->parts[i];
        if (part.skin < 0) {
            view->offset = pose[size_t(part.node)];
            continue;
        }
        // toJoint takes a vertex from the model at rest into the joint's space, and the pose takes
        // it from there to where the joint is now.
        const ModelAsset::Skin& skin = model->skins[size_t(part.skin)];
        view->joints.resize(skin.joints.size());
        for (size_t joint = 0; joint < skin.joints.size(); ++joint)
            view->joints[joint] = Matrix4::Of(pose[size_t(skin.joints[joint])]) * skin.toJoint[joint];
    }
    for (const Follower& socket : sockets)
        if (socket.object && socket.index < pose.size()) socket.object->SetLocal(pose[socket.index]);
}

Placement ModelView::PlaceOf(std::string_view node) const {
    const size_t index = model ? IndexOf(*model, node) : 0;
    // A missing node has the index nodes.size(), which is also the size of the pose, so it ends at
    // the object's own place.
    return index < pose.size() ? Owner()->World() * pose[index] : Owner()->World();
}

Object* ModelView::Socket(std::string_view node) {
    const size_t index = model ? IndexOf(*model, node) : 0;
    if (!model || index == model->nodes.size()) return nullptr;
    auto known = std::ranges::find(sockets, node, &Follower::node);
    if (known == sockets.end()) known = sockets.insert(known, {std::string(node), nullptr, index});
    // The same object is given for a name each time; a new one is made only if it has been
    // destroyed.
    if (!known->object) {
        known->object = Object::Create(node, Owner());
        known->object->SetLocal(pose[index]);
    }
    return known->object.Get();
}

// ---- what happens at a moment of a clip

void ModelView::At(std::string_view name, float moment, Bound<void()> call) {
    events.push_back({std::string(name), moment, std::make_shared<Bound<void()>>(std::move(call))});
}

void ModelView::TellEvents(float from, float to) const {
    const float whole = clip->seconds;
    if (whole <= 0) return;
    std::vector<std::shared_ptr<Bound<void()>>> due;  // one may show another model
    for (const ClipEvent& event : events) {
        if (!clip->name.ends_with(event.clip)) continue;
        float at = event.moment * whole;
        // The time hasn't wrapped yet, so a moment early in a loop is looked for in the next
        // round. In a clip of 1 second, from 0.9 to 1.1, the moment 0.05 counts as 1.05 and is
        // due.
        if (at < from && how.loops) at += whole;
        if (at >= from && at < to) due.push_back(event.call);
    }
    for (const auto& call : due) (*call)();
}

}  // namespace platform
