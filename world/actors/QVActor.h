#pragma once
#include <map>
#include <span>

#include "platform/models/ModelView.h"
#include "platform/timeline/TimelinePlayer.h"
#include "world/actors/ClipEvent.h"
#include "world/actors/SequenceQueue.h"

struct QVDamage;

// What a timeline can tell the body that plays it.
enum class DirectorNotifyReservedType : int32_t { EventNotify, NormalAttackProjectile };

// A body in the world. Whoever moves it tells which clip begins: the clip's timeline then plays beside it, and the body
// notices by itself when the clip is over or another has taken its place.
class QVActor : public platform::Component {
public:
    QVActor() = default;
    QVActor(const QVActor& other) : Component(other) {}  // a copy does nothing yet

    // Hears of each begin and end, in place of the body itself.
    using Controller = platform::Bound<void(std::string_view eventKey)>;
    void AttachController(Controller to) { controller = std::move(to); }
    void DetachController() { controller = {}; }

    void OnDirectorClipNotifyBegin(std::string_view eventKey, bool overrided = false);  // overrided: it isn't watched
    void OnDirectorClipNotifyEnd(std::string_view eventKey, bool interrupted);
    bool HasMatchedAnimation(const std::string& pattern) const;  // of those that run; upper case doesn't count

    platform::TimelinePlayer* Director() const { return director.Get(); }  // null as long as nothing has played
    void ActiveDirectorTracks(std::vector<std::string> groups);            // the timeline's others are muted
    const platform::AssetRef<platform::Timeline>& GetDirectorAssetByClip(const std::string& clip);

    SequenceQueue<QVActor> sequences{*this};

    virtual void OnDirectorNotify(DirectorNotifyReservedType) {}
    virtual void OnTakeDamage(const QVDamage& damage, std::span<const std::any> parameters) {}

protected:
    virtual void OnAnimationNotify(std::string_view eventKey) {}
    // Null when it has none; then nobody asks again.
    virtual platform::AssetRef<platform::Timeline> OnLoadDirectorAsset(const std::string& clip) = 0;
    platform::ModelView* View();

private:
    void OnFrame() override;
    void Tell(std::string_view eventKey);
    bool IsOver(std::string_view clip);

    std::vector<std::string> clips;  // that have begun
    std::map<std::string, platform::AssetRef<platform::Timeline>> timelines;
    platform::Ref<platform::TimelinePlayer> director;
    platform::Ref<platform::ModelView> view;
    Controller controller;
};
