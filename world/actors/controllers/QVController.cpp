/*
 * Joins a controller to one actor and keeps the targets it is after. While waking it can take the
 * actor already standing below its object; SetActor and RemoveActor change that later, telling the
 * subclass before the old actor goes and after the new one is in place. Each frame the current
 * sequence runs first, so a facing it asks for is already turned toward in the same frame.
 */
#include "world/actors/controllers/QVController.h"

#include <algorithm>

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

using namespace platform;

void QVController::WakeUp() {
    if (findOnHierarchy) SetActor(Owner()->GetBelow<QVActor>());
    OnRegisterSequences();
}
void QVController::OnStart() {
    if (awakeSequence && !sequences.Current()) sequences.SetDefault();
}
void QVController::OnFrame() {
    sequences.Update();
    if (!facing) return;
    // Covers a share of the angle that is left: at 0.02 s and a sensitivity of 8 that is 16 %, so
    // the turn slows toward its end. The 0.15 below ends it, as the rest would only keep
    // shrinking.
    const Quaternion now = Slerp(Owner()->Rotation(), *facing, float(Clock::Delta()) * faceAngleSensitive);
    Owner()->SetRotation(now);
    if (Angle(now, *facing) < 0.15f) facing.reset();
}

void QVController::SetFaceAngle(Vector3 direction) {
    direction.y = 0;
    // A direction straight up or down has no heading once y is gone, so the earlier facing stays.
    if (direction.Length() > 0.001f) SetFaceAngle(Quaternion::LookRotation(direction));
}

// ---- the actor

void QVController::SetActor(QVActor* to) {
    if (to == actor.Get()) return;
    if (QVActor* before = actor.Get()) {
        OnDetachedActor(*before);
        before->DetachController();
        // An actor on the controller's own object loses only its component; destroying the object
        // would take the controller along.
        before->Owner() == Owner() ? before->DestroyNow() : before->Owner()->DestroyNow();
    }
    actor = to;
    if (!to) return;
    if (Object* body = to->Owner(); body != Owner()) {
        body->SetParent(Owner());
        body->SetLocal({{}, {}, body->Local().scale});
    }
    OnAttachedActor(*to);
    to->AttachController({this, [this](std::string_view eventKey) { OnAnimationNotify(eventKey); }});
}

void QVController::RemoveActor(bool withDestroy) {
    QVActor* removed = actor.Get();
    if (!removed) return;
    OnDetachedActor(*removed);
    actor = nullptr;
    Object* body = removed->Owner();
    if (body != Owner()) body->SetParent(nullptr);
    if (withDestroy) body == Owner() ? removed->DestroyNow() : body->DestroyNow();
}

void QVController::TakeDamage(const QVDamage& damage, std::span<const std::any> parameters) {
    if (actor) actor->OnTakeDamage(damage, parameters);
}

// ---- its targets

std::vector<QVActor*> QVController::Targets() const {
    std::vector<QVActor*> living;
    for (const auto& target : targets)
        if (target) living.push_back(target.Get());
    return living;
}

void QVController::SetTarget(QVActor* to, bool needAppend) {
    // Asking for a known target changes nothing, not even without needAppend: with A and B listed,
    // SetTarget(A) keeps both.
    if (!to || HasInTarget(to)) return;
    if (!needAppend) targets.clear();
    targets.push_back(to);
}

bool QVController::HasInTarget(const QVActor* one) const {
    // Null is refused first, since the entry of a destroyed target also yields null and would
    // match.
    return one && std::ranges::count(targets, one, &Ref<QVActor>::Get) > 0;
}
bool QVController::HasInTargets(std::span<QVActor* const> any) const {
    return std::ranges::any_of(any, [this](const QVActor* one) { return HasInTarget(one); });
}
bool QVController::HasInTargets(std::span<Object* const> any) const {
    return std::ranges::any_of(any, [this](const Object* one) { return one && HasInTarget(one->Get<QVActor>()); });
}
