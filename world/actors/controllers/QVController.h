#pragma once
#include <span>

#include "world/actors/QVActor.h"
#include "world/actors/QVDamage.h"

// Drives one actor, whose body stands below its own object: turns it, hands on what hurts it, and does one thing after
// another.
class QVController : public platform::Component {
public:
    QVController() = default;
    QVController(const QVController&) = delete;

    SequenceQueue<QVController> sequences{*this};

    // None without one.
    template <class T = QVActor>
    T* Actor() const {
        return dynamic_cast<T*>(actor.Get());
    }
    // In place of the one before, which is destroyed.
    void SetActor(QVActor* to);
    void RemoveActor(bool withDestroy);  // it stands alone from now on, unless it is destroyed

    // Those who still live, in the order in which they came.
    std::vector<QVActor*> Targets() const;
    void SetTarget(QVActor* to, bool needAppend = false);  // unless it is one already
    void RemoveTarget(const QVActor* target) { std::erase(targets, target); }
    void ClearTargets() { targets.clear(); }
    bool HasInTarget(const QVActor* one) const;
    bool HasInTargets(std::span<QVActor* const> any) const;
    bool HasInTargets(std::span<platform::Object* const> any) const;

    // Turns there smoothly, without looking up or down.
    void SetFaceAngle(platform::Vector3 direction);
    void SetFaceAngle(platform::Quaternion rotation) { facing = rotation; }

    virtual void TakeDamage(const QVDamage& damage, std::span<const std::any> parameters = {});

protected:
    bool findOnHierarchy = true;   // takes the actor that stands there when it is made
    bool awakeSequence = true;     // starts with the first default one
    float faceAngleSensitive = 8;  // how fast it turns

    void StopTurning() { facing.reset(); }

    virtual void OnRegisterSequences() {}
    virtual void OnAttachedActor(QVActor& attached) {}
    virtual void OnDetachedActor(QVActor& detached) {}
    virtual void OnAnimationNotify(std::string_view eventKey) {}  // a clip of its actor has begun or ended

    void WakeUp() override;
    void OnStart() override;
    void OnFrame() override;

private:
    platform::Ref<QVActor> actor;
    std::vector<platform::Ref<QVActor>> targets;
    std::optional<platform::Quaternion> facing;  // while it turns
};
using QVControllerSequence = Sequence<QVController>;

// One that a player steers, by these axes.
class QVPlayerController : public QVController {
public:
    std::string forwardAxisInput = "Vertical", rightAxisInput = "Horizontal", roateAxisInput = "Mouse X";
};
