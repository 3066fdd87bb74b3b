/*
 * Plays ability notices from the server against a small test world and checks what they do to
 * units: hit points, damage numbers, who attacked a monster, the attack target and visible
 * effects. The fixture fills the skill tables and collects reported damage, while its helpers
 * build and send the notices. Since an ability's table id also serves as its instance id, a later
 * removal finds what an earlier notice added. Time passes only when a test calls world.Play.
 */
#include "client/settings/SettingDataSet.h"
#include "platform/base/TestBind.h"
#include "platform/text/Format.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "world/HudPorts.h"
#include "world/effects/EffectManager.h"
#include "world/play/AutoPlay.h"
#include "world/units/TestUnits.h"

using projectvosk_messages::NotiAddSkillAbility;
using projectvosk_messages::ReqSetAttackTarget;
using testing::ElementsAre;

namespace {

platform::ObjectTemplate::Maker spark{"TestAura", [](platform::Object*) {}};

struct AbilitiesTest : TestUnits, platform::TestBinds {
    // The values run from 20 to 23 and must match the TIDs of the Skill_Ability rows below.
    enum Ability : uint32_t { kBlow = 20, kHeal, kStun, kWarning };
    AbilitiesTest() {
        tables
            .Set("Skill_Ability", R"([{"TID": 20, "AbilityType": 1}, {"TID": 21, "AbilityType": 101},
                {"TID": 22, "AbilityType": 602, "AbilityKind": 131072, "BuffGroup": 1},
                {"TID": 23, "AbilityType": 4001, "Range": "1", "AbilityValue": "2000"}])")
            .Set("Skill_Range", R"([{"TID": 1, "RangeType": 1, "Radius": 300, "IndicatorEffect": 1}])")
            .Set("Skill_EffectFX", R"([{"TID": 1, "EffectResource": "TestAura"}])");
        // Damage is recorded as "unit: amount", so a blow of 7 on the wolf reads "901: 7". The
        // lambda captures nothing and can reach the list only because it is static.
        Answer(ports::ShowUnitDamage, [](uint64_t suid, int64_t value, bool, uint8_t) {
            numbers.push_back(platform::Format("{0}: {1}", suid, value));
        });
        // Being static, the list outlives a fixture and would otherwise carry numbers over from
        // the test before.
        numbers.clear();
    }
    static NotiAddSkillAbility On(uint64_t target, uint64_t by, uint32_t tid) {
        NotiAddSkillAbility notice;
        notice.TargetOID = target;
        notice.ProviderOID = by;
        notice.AbilityOID = tid;
        notice.SkillAbilityTid = tid;
        notice.DurationMilliSec = 1000;
        return notice;
    }
    void End(uint64_t target, uint32_t tid) {
        projectvosk_messages::NotiRemoveSkillAbility notice;
        notice.TargetOID = target;
        notice.AbilityOID = tid;
        server.Send(notice);
    }
    void Hit(uint64_t target, uint64_t by, uint32_t hpLeft) {
        NotiAddSkillAbility notice = On(target, by, kBlow);
        notice.Damage = 7;
        notice.TargetCurHp = hpLeft;
        server.Send(notice);
    }
    UnitBase& Me() { return *CharacterMgr::m_MainPlayer; }

    static inline std::vector<std::string> numbers;
};

TEST_F(AbilitiesTest, HurtAndHeal) {
    UnitBase& wolf = Wolf();
    Add({Info(1, 2, 101, {})});
    world.Play(0.1);
    Hit(kWolf, kMe, 60);
    Hit(kWolf, 1, 53);  // no business of mine
    EXPECT_EQ(wolf.GetCurrentHp(), 53);
    EXPECT_EQ(wolf.GetMannerModeMonsterAttackerSuid(), kMe);
    // The claim on the wolf is held by its first attacker, so the second blow didn't move it.
    // After 11 seconds without a blow it is free, and the next one to hit takes it.
    world.Play(11, 0.5);
    EXPECT_EQ(wolf.GetMannerModeMonsterAttackerSuid(), 0u);
    Hit(kWolf, 1, 46);
    EXPECT_EQ(wolf.GetMannerModeMonsterAttackerSuid(), 1u);

    NotiAddSkillAbility heal = On(kMe, kMe, kHeal);
    server.Send(heal);  // changes nothing
    EXPECT_EQ(Me().GetCurrentHp(), 100);
    heal.HpChange = -30;
    heal.TargetCurHp = 70u;
    server.Send(heal);
    EXPECT_EQ(Me().GetCurrentHp(), 70);
    // Two blows by unit 1 are missing here, as is the heal that carried no HpChange. A change of
    // -30 is shown as 30, without its sign.
    EXPECT_THAT(numbers, ElementsAre("901: 7", "70: 30"));
}

TEST_F(AbilitiesTest, HuntingGoesOnAfterAStun) {
    Wolf();
    CharacterMgr::SetAutoMode(true);
    Me().SetAttackTarget(kWolf, false);
    server.Send(On(kMe, kWolf, kStun));
    // Counted after the stun, so that the one request expected below can come only from its end.
    // Ending the same stun again must send nothing more.
    const size_t before = server.sent.size();
    End(kMe, kStun);
    ASSERT_EQ(server.sent.size(), before + 1);
    EXPECT_EQ(server.Last<ReqSetAttackTarget>().TargetActorOID, kWolf);
    End(kMe, kStun);
    EXPECT_EQ(server.sent.size(), before + 1);
}

// What the server says of my fight may be older than what I want.
TEST_F(AbilitiesTest, ALateNoticeDoesntTakeBackWhatThePlayerChose) {
    Wolf();
    const auto fights = [&](uint64_t whom) {
        projectvosk_messages::NotiChangeState notice;
        notice.ActorOID = kMe;
        notice.StateID = eActorState::eAttack;
        notice.TargetOID = whom;
        server.Send(notice);
    };
    Me().SetAttackTarget(kWolf, false);
    Me().SetAttackTarget(0, false);
    // Two choices have been sent by now, the wolf and then nobody, and neither is answered. The
    // notices below are ignored while an answer is outstanding: after none of 2, after 1 of 2, and
    // only after 2 of 2 is the wolf accepted. Accepting it sends no request of its own.
    const size_t asked = server.sent.size();
    fights(kWolf);
    EXPECT_EQ(Me().GetAttackTargetSuid(), 0u);
    server.Send(projectvosk_messages::ResSetAttackTarget());
    fights(kWolf);
    EXPECT_EQ(Me().GetAttackTargetSuid(), 0u);
    server.Send(projectvosk_messages::ResSetAttackTarget());
    fights(kWolf);  // the server has its reasons
    EXPECT_EQ(Me().GetAttackTargetSuid(), kWolf);
    EXPECT_EQ(server.sent.size(), asked);
}

TEST_F(AbilitiesTest, EffectsLastAsLongAsTheirReason) {
    auto* assets = GameCoreManager::instance()->Owner()->Add<GameCoreGroupAssetBundle>();
    assets->EmptySceneRestartData();
    UnitBase& wolf = Wolf();
    const auto shown = [&] {
        world.Play(0.5);
        return platform::Object::Find("TestAura(Clone)") != nullptr;
    };
    // The effect is found through the tables: ability 23 names range 1, whose IndicatorEffect 1
    // leads to "TestAura".
    server.Send(On(kWolf, kMe, kWarning));
    EXPECT_TRUE(shown());
    End(kWolf, kWarning);
    EXPECT_FALSE(shown());

    Tell(kWolf, eActorState::eAttack);
    const UnitBase::StateEffect whileAttacking{eUnitState::Attack, "TestAura", true};
    // The wolf is attacking, so an effect tied to Dying is refused, while the one tied to Attack
    // lasts until the wolf turns idle.
    EXPECT_EQ(wolf.SpawnEffect({eUnitState::Dying, "TestAura", true}), EffectManager::kNone);
    wolf.SpawnEffect(whileAttacking);
    EXPECT_TRUE(shown());
    Tell(kWolf, eActorState::eIdle);
    EXPECT_FALSE(shown());
    // Given 60 seconds and no state, this effect could end within the test only because its unit
    // is removed.
    wolf.SpawnEffect({.name = "TestAura", .seconds = 60});
    EXPECT_TRUE(shown());
    Remove(kWolf);
    EXPECT_FALSE(shown());
}

}  // namespace
