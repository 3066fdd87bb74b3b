/*
 * Turns what the server says about a character into what its body shows. Each state is a sequence
 * that starts an animation on entry and stays until another is asked for; the controller registers
 * them under the keys of StageCharacterSequenceType. Clip endings come back through
 * OnAnimationNotify, which keeps an attack going blow after blow. The controller also copies the
 * identity out of the server's record and works out how the character relates to the local hero.
 */
#include "world/actors/controllers/StageCharacterController.h"

#include <limits>

#include "platform/text/Text.h"
#include "world/actors/controllers/HeroController.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVGameStage.h"
#include "world/effects/GameSettings.h"

using projectvosk_messages::NotiChangeState;
using Type = StageCharacterSequenceType;

// Initializing this array is what registers the classes, before any stage asks for a controller by
// name.
static const bool known[] = {
    ControllerClasses::RegisterClasses<MonsterController>(&AddController<MonsterController>),
    ControllerClasses::RegisterClasses<BossMonsterController>(&AddController<BossMonsterController>),
    ControllerClasses::RegisterClasses<HeroController>(&AddController<HeroController>),
    ControllerClasses::RegisterClasses<LocalHeroController>(&AddController<LocalHeroController>)};

// ---- what it can be at

namespace {

// Looks up the body on each entry, so a sequence entered without a StageCharacter shows nothing.
// OnAttachedActor restarts the current sequence, which lets a body that comes later catch up.
struct StageCharacterSequence : QVControllerSequence {
    void OnEnter(const std::any& parameter) final {
        if (auto* body = owner->Actor<StageCharacter>()) Begin(*body, parameter);
    }
    virtual void Begin(StageCharacter& body, const std::any& parameter) = 0;
    bool IsFinished() const override { return false; }
};

struct StageCharacterIdle final : StageCharacterSequence {
    void Begin(StageCharacter& body, const std::any&) override { body.SetAnimationIdle(); }
};

struct StageCharacterMove final : StageCharacterSequence {
    void Begin(StageCharacter& body, const std::any& parameter) override {
        // The pointer form of any_cast gives null when the parameter holds no bool, so a move
        // asked for without one runs at 1; only an explicit false walks at 0.5.
        const bool* runs = std::any_cast<bool>(&parameter);
        body.SetAnimationMove(!runs || *runs ? 1 : 0.5f);
    }
};

// One blow after another, in turn.
struct StageCharacterAttack final : StageCharacterSequence {
    void Begin(StageCharacter& body, const std::any&) override {
        // The body counts its first blow from one, the index from zero: a beginning of 1 gives
        // index 0.
        latestAttackIndex = int32_t(body.GetAniNormalAttackBegin()) - 1;
        maxAttackCount = body.GetAniNormalAttackEndCount();
        body.SetAnimationAttack(latestAttackIndex);
    }
    void OnRetryAttack() {
        // Goes back to 0 after the last blow: with a maximum of 4 the indices run 0, 1, 2, 3, 0. A
        // later beginning counts only for the first round.
        latestAttackIndex = latestAttackIndex + 1 < maxAttackCount ? latestAttackIndex + 1 : 0;
        if (auto* body = owner->Actor<StageCharacter>()) body->SetAnimationAttack(latestAttackIndex);
    }
    void OnLeave() override {
        QVActor* body = owner->Actor();
        if (body && body->Director()) body->Director()->Stop();
    }
    int32_t latestAttackIndex = 0, maxAttackCount = 4;
};

struct StageCharacterSkill final : StageCharacterSequence {
    explicit StageCharacterSkill(int32_t castingType) : castingType(castingType) {}
    void Begin(StageCharacter& body, const std::any& parameter) override {
        // Both skill states must be entered with the notice itself as parameter; this form of
        // any_cast throws std::bad_any_cast on any other type.
        const auto& notice = std::any_cast<const protocol::Shared<NotiChangeState>&>(parameter);
        body.SetAnimationSkill(notice->SkillTid, castingType);
    }
    const int32_t castingType;
};

struct StageCharacterStun final : StageCharacterSequence {
    void Begin(StageCharacter& body, const std::any&) override { body.SetAnimationStun(); }
};

struct StageCharacterDeath final : StageCharacterSequence {
    void Begin(StageCharacter& body, const std::any&) override {
        body.SetAnimationDeath();
        // Without settings the body still plays its death but doesn't dissolve.
        if (const GameSettings* look = QVGameAgent::variantAsset())
            body.SetDissolve(look->DeathDissolveColor, 0, 1, look->DeathDissolveDuration, look->DeathDissolveDelay);
    }
    // Takes the dissolve back, so that a body which goes on to another state doesn't keep it.
    void OnLeave() override {
        if (auto* body = owner->Actor<StageCharacter>()) body->SetDissolve({}, 0, 0, 0, 0);
    }
};

}  // namespace

// Idle is the default, to which RestoreCaches returns. Type_Move and Type_MoveAttack show the same
// through separate instances, so IsAt can tell them apart; the two skill states differ only in
// their casting type.
void StageCharacterController::OnRegisterSequences() {
    sequences.Add(Type::Type_Idle, std::make_unique<StageCharacterIdle>(), true);
    sequences.Add(Type::Type_Move, std::make_unique<StageCharacterMove>());
    sequences.Add(Type::Type_Attack, std::make_unique<StageCharacterAttack>());
    sequences.Add(Type::Type_Stun, std::make_unique<StageCharacterStun>());
    sequences.Add(Type::Type_Death, std::make_unique<StageCharacterDeath>());
    sequences.Add(Type::Type_MoveAttack, std::make_unique<StageCharacterMove>());
    sequences.Add(Type::Type_Skill, std::make_unique<StageCharacterSkill>(1));
    sequences.Add(Type::Type_SkillAction, std::make_unique<StageCharacterSkill>(3));
}

// ---- the controller

void StageCharacterController::WakeUp() {
    QVAIController::WakeUp();
    Agent().SetEnabled(false);
}

template <class T>
static T Or(const protocol::Optional<T>& value, T absent) {
    return value.Specified() ? T(value) : absent;
}

// A null record is stored, but the fields keep what the last one said. factionID isn't set here,
// though SetCompareAttackFlag depends on it.
void StageCharacterController::SetActorInfo(protocol::Shared<projectvosk_messages::ActorBaseInfo> record) {
    actorInfo = std::move(record);
    if (!actorInfo) return;
    constexpr uint32_t kNone = std::numeric_limits<uint32_t>::max();
    actorOid = actorInfo->ActorOID;
    actorType = actorInfo->ActorType;
    cuid = Or(actorInfo->cuid, std::numeric_limits<uint64_t>::max());
    // The substitute is the largest int32_t, 2147483647, because the field is signed: the largest
    // uint32_t would turn into -1.
    serverID = int32_t(Or(actorInfo->ServerId, uint32_t(std::numeric_limits<int32_t>::max())));
    isGuild = actorInfo->GuildName.Specified();
    guildName = *actorInfo->GuildName;
    guildMarkImageid = Or(actorInfo->GuildIconId, kNone);
    guildBGImageid = Or(actorInfo->GuildBackId, kNone);
    tendency = actorInfo->Tendency;
}

// Starts from zero on each call and isn't refreshed by itself, so it has to be called again after
// a faction or type changes. A monster (bit 8 of actorType) of the hero's own faction gets 1 | 32
// = 33.
int64_t StageCharacterController::SetCompareAttackFlag(const StageCharacterController& localHero) {
    constexpr uint64_t kMonster = 8;
    actorIdentifyFlag = 0;
    if (localHero.factionID == factionID) actorIdentifyFlag |= ActorAttackCompareType::Type_Alliance;
    if (actorType & kMonster) actorIdentifyFlag |= ActorAttackCompareType::Type_Monster;
    return actorIdentifyFlag;
}

bool StageCharacterController::allowAttack() const {
    return Actor() && !IsAt(Type::Type_Stun) && !IsAt(Type::Type_Death);
}

// Actor and server record stay; only state, movement and targets are dropped.
void StageCharacterController::RestoreCaches() {
    sequences.SetDefault();
    ClearMovements();
    ClearTargets();
}

void StageCharacterController::OnAnimationNotify(std::string_view eventKey) {
    using namespace QVDirectorClipEvent;
    if (ParseClipNotifyTypeFromKey(eventKey) != ClipNotifyType::End) return;
    // Lower case lets the words below match however the key is written.
    const std::string key = platform::LowerCase(eventKey);
    const auto has = [&key](std::string_view word) { return key.find(word) != key.npos; };
    auto* body = Actor<StageCharacter>();
    if (!body) return;
    auto* attack = dynamic_cast<StageCharacterAttack*>(sequences.Find(Type::Type_Attack));
    // While the body still matches an attack animation no further blow is started, and a clip that
    // ends after the attack state was left is ignored. The end of a damage clip matters only at
    // idle, as the other states show something of their own.
    if (has("attack") && attack && IsAt(Type::Type_Attack) && !body->HasMatchedAnimation("attack"))
        attack->OnRetryAttack();
    else if (has("damage") && IsAt(Type::Type_Idle))
        body->OnFinishedDamageAction();
}
