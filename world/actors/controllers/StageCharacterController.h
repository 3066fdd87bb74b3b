#pragma once
#include "protocol/message_world.h"
#include "world/actors/StageCharacter.h"
#include "world/actors/controllers/QVAIController.h"

// What a stage character can be at, one at a time: the keys of its controller's sequences. Each lasts until another is
// asked for.
struct StageCharacterSequenceType {
    static constexpr int Type_Idle = 0, Type_Move = 1, Type_Attack = 2, Type_Stun = 3, Type_Death = 4,
                         Type_MoveAttack = 5, Type_Skill = 6, Type_SkillAction = 7;
};

struct ActorAttackCompareType {
    static constexpr int16_t Type_Alliance = 1, Type_SameGuilds = 2, Type_EnemyGuilds = 4, Type_RaidTeam = 8,
                             Type_Party = 16, Type_Monster = 32;
};

struct Damage final : QVDamage {
    explicit Damage(int64_t damageType) { type = damageType; }
    uint32_t overrideHP = 0;
};

// Drives a StageCharacter: it knows whom the server means, and has the body show what it is at. It walks without an
// agent.
//
//     boar->MoveToward(hero);
//     boar->sequences.SetNext(StageCharacterSequenceType::Type_Move, true);  // runs; false walks
class StageCharacterController : public QVAIController {
public:
    int32_t serverID = 0;
    uint32_t factionID = 0;
    bool isGuild = false;
    std::string guildName;
    uint32_t guildMarkImageid = 0, guildBGImageid = 0;
    int32_t tendency = 0;
    uint64_t actorOid = 0, actorType = 0, cuid = 0;
    int64_t actorIdentifyFlag = 0;

    // What the record doesn't tell is the largest number of its kind.
    void SetActorInfo(protocol::Shared<projectvosk_messages::ActorBaseInfo> record);
    const protocol::Shared<projectvosk_messages::ActorBaseInfo>& GetActorInfo() const { return actorInfo; }

    // What it is to the player's own character: some of ActorAttackCompareType.
    int64_t SetCompareAttackFlag(const StageCharacterController& localHero);
    bool ComparerAttackFlag(int64_t flag) const { return (flag & actorIdentifyFlag) > 0; }

    bool IsAt(int sequence) const { return sequences.Current() && *sequences.Current() == sequence; }
    bool allowAttack() const;
    virtual void RestoreCaches();  // forgets what it was at

protected:
    void WakeUp() override;
    void OnRegisterSequences() override;
    void OnAttachedActor(QVActor&) override { sequences.Restart(); }  // another body shows the same
    void OnAnimationNotify(std::string_view eventKey) override;

private:
    protocol::Shared<projectvosk_messages::ActorBaseInfo> actorInfo;
};

class MonsterController : public StageCharacterController {};
class BossMonsterController : public MonsterController {};
