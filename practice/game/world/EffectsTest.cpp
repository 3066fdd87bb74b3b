/*
 * Plays a client against the practice server and checks what is seen of buffs, stuns, casts, hits
 * and arrivals. A test first waits until the player's unit stands ready, then acts on the server's
 * stage, sends a hand-made notice, or calls the client's unit directly. The outcome is read mostly
 * from the client's units, where an effect is an active object below the unit. The server's actor
 * and the client's unit share an id but are two objects, so the tests poll or wait between acting
 * on one and looking at the other.
 */
#include "client/model/character/CharInfo.h"
#include "client/settings/InGameEnvironmentMgr.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/models/ModelView.h"
#include "practice/FieldTest.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "world/models/UnitModelCtrl.h"

using namespace practice;

namespace {

// What one sees of that which works on somebody for a time.
struct EffectsTest : FieldTest {
    static constexpr uint32_t kCourage = 201031, kStun = 201022;  // for a minute, and for two seconds
    // FindBelow looks these up by name, so they have to match the names of the spawned copies,
    // suffix included.
    static constexpr const char *kGlow = "Fx_Buff(Clone)", *kStars = "Fx_Stun(Clone)";

    // The order of the checks matters: players[0] is read only when there is a player, and
    // MyUnit() only when the client has a main player.
    bool IsThere() {  // not while it reconnects
        const auto players = practice.server->game.Players();
        return !players.empty() && ActorOf(*players[0]) && ports::IsInGameActive() && CharacterMgr::m_MainPlayer &&
               MyUnit().InitDone();
    }
    // This happens on the server alone, so a caller has to wait before the client can show it.
    void Give(Actor& to, uint32_t ability) {
        Apply(*StageOf(Me()), to.Id(), to, *GameCoreGroupLowData::GetSkillAbilityByTid(ability));
    }
    // No unit, no such object and an object that is switched off all count as not shown.
    static bool Shows(const UnitBase* unit, const char* effect) {
        const platform::Object* found = unit ? unit->Owner()->FindBelow(effect) : nullptr;
        return found && found->IsActive();
    }
    bool ShowsSoon(const char* effect) {
        return practice.Until([=, this] { return IsThere() && Shows(&MyUnit(), effect); }, kFrame);
    }
    // IsThere is asked here too, so that a unit which is missing for a moment isn't taken for an
    // effect that has ended.
    bool IsSoonOver(const char* effect) {
        return practice.Until([=, this] { return IsThere() && !Shows(&MyUnit(), effect); }, kFrame);
    }
};

}  // namespace

TEST_F(EffectsTest, StunsShowAndPassWhateverGoesWrong) {
    constexpr uint32_t kStunned = 0x20000;
    ForEachFault({"noti_AddSkillAbility", "noti_RemoveSkillAbility"}, [&] {
        ASSERT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
        Give(*ActorOf(Me()), kStun);
        // The stun lasts two seconds, so after eleven it has to be gone, whatever became of the
        // two notices.
        Wait(11);
        EXPECT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
        EXPECT_FALSE(Shows(&MyUnit(), kStars));
        // Missing stars alone would not prove it: the buff controller must have dropped the stun
        // as well.
        EXPECT_FALSE(MyUnit().GetUnitBuffCtrl().HasBuffAbilityKind(kStunned));
    });
    // Once more without a fault. The loop above checks only that nothing is left, which would also
    // hold if a stun never showed.
    Give(*ActorOf(Me()), kStun);
    EXPECT_TRUE(ShowsSoon(kStars));
    EXPECT_TRUE(
        practice.Until([] { return MyUnit().GetUnitModelCtrl()->GetCurrentAniType() == eUnitAni::Stun; }, kFrame));
    EXPECT_TRUE(
        practice.Until([] { return MyUnit().GetUnitModelCtrl()->GetCurrentAniType() != eUnitAni::Stun; }, kFrame));
}

TEST_F(EffectsTest, CastingShowsUntilItStrikes) {
    constexpr uint32_t kCastellan = 1014, kGateBreaker = 511;
    ASSERT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
    Stage& stage = *StageOf(Me());
    const uint64_t boss = stage
                              .Add(MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(kCastellan),
                                               ActorOf(Me())->position + Vector3{3, 0, 0}, 0))
                              .Id();
    // The unit is looked up by its id at each call, since it doesn't exist on the client until the
    // server's news has arrived.
    const auto unit = [=] { return CharacterMgr::GetUnit(boss); };
    ASSERT_TRUE(practice.Until([&] { return unit() && unit()->InitDone(); }, kFrame));
    Wait(3);
    BeginSkill(stage, *stage.Find(boss), *GameCoreGroupLowData::GetSkillInfoByTid(kGateBreaker), boss);
    Wait(0.7);
    EXPECT_TRUE(Shows(unit(), kGlow));
    // Glow on the client and cast on the server are compared at the same moment: the one shows
    // while the other hasn't struck.
    EXPECT_FALSE(stage.Find(boss)->fighting.cast->hasStruck);
    EXPECT_TRUE(practice.Until([&] { return !Shows(unit(), kGlow); }, kFrame));
    // Read right after the glow went out, with no further wait, so a glow that ends before the
    // blow fails here.
    EXPECT_TRUE(stage.Find(boss)->fighting.cast->hasStruck);
}

TEST_F(EffectsTest, WhoIsHitFlinchesAndStandsAgain) {
    ASSERT_TRUE(practice.Until([&] { return IsThere() && MyUnit().GetUnitModel()->IsActive(); }, kFrame));
    Wait(1);
    const auto* view = MyUnit().GetUnitModel()->GetBelow<platform::ModelView>();
    // Called on the client's own controller, so no blow from the server is needed. The flinch must
    // run at 0.3 seconds and be over at 0.7.
    MyUnit().GetUnitModelCtrl()->PlayTakeDamageAni(0);
    Wait(0.3);
    EXPECT_TRUE(view->IsPlaying("Damage_Down"));
    Wait(0.4);
    EXPECT_FALSE(view->IsPlaying("Damage_Down"));
}

TEST_F(EffectsTest, WhoArrivesIsSeenAfterItsLight) {
    constexpr uint64_t kGuest = 77;
    ASSERT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
    projectvosk_messages::NotiAddActor come;
    auto& info = protocol::Add(come.ActorInfos);
    // The player's own info serves as a complete template. Both ids are then changed, so that the
    // guest is a unit of its own.
    info = *MyUnit().GetActorBaseInfo();
    info.ActorOID = info.cuid = kGuest;
    projectvosk_messages::NotiChangeState state;
    state.ActorOID = kGuest;
    state.StateID = eActorState::eEnterStage;
    // The state goes out before the actor it speaks of, so the client hears of an entrance by
    // somebody it doesn't know yet.
    Me().Send(std::move(state));
    Me().Send(std::move(come));
    const auto guest = [] { return CharacterMgr::GetUnit(kGuest); };
    ASSERT_TRUE(practice.Until([&] { return guest() && guest()->InitDone(); }, kFrame));
    // The time runs from the end of the unit's setup, not from the sending. The body must stay
    // hidden until 0.6 to 0.8 seconds later.
    const double came = platform::Clock::Time();
    EXPECT_FALSE(guest()->GetUnitModel()->IsActive());
    EXPECT_TRUE(practice.Until([&] { return guest()->GetUnitModel()->IsActive(); }, kFrame));
    EXPECT_NEAR(platform::Clock::Time() - came, 0.7, 0.1);
}

TEST_F(EffectsTest, BodiesAndWeaponsForgetWhoHadThem) {
    ASSERT_TRUE(practice.Until([&] { return IsThere() && Count(eUnitType::Npc) > 0; }, kFrame));
    Wait(1);
    UnitBase* person = nullptr;
    CharacterMgr::ForEachUnit([&](UnitBase& unit) {
        if (unit.GetUnitType() == eUnitType::Npc && unit.Usable() && unit.GetCameraViewCheckResult()) person = &unit;
    });
    ASSERT_TRUE(person && person->GetUnitModel());
    // Info and body are taken now because person must not be used after DeleteUnit. The info
    // brings the same unit back, and the reference allows its new body to be compared with the
    // old.
    const auto info = person->GetActorBaseInfo();
    const platform::Ref<platform::Object> body = person->GetUnitModel();
    person->SetRimLighting({255, 255, 255}, 1, 1, 5, 0);
    // The rim light has to be on here, or finding it at 0 later would prove nothing.
    ASSERT_GT(body->GetBelow<platform::ModelView>()->GetLook().rim.a, 0);
    CharacterMgr::DeleteUnit(info->ActorOID);  // in the middle of it
    Wait(1);
    CharacterMgr::AddCreateUnitReadyData(info, {});
    const auto returned = [&] { return CharacterMgr::GetUnit(info->ActorOID); };
    ASSERT_TRUE(practice.Until([&] { return returned() && returned()->InitDone(); }, kFrame));
    // The very same body is handed out again, so a light left over from its earlier use would be
    // seen on it.
    ASSERT_EQ(returned()->GetUnitModel(), body.Get());
    EXPECT_EQ(body->GetBelow<platform::ModelView>()->GetLook().rim.a, 0);

    // Without shadows, a new weapon casts none either.
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::ShadowEnable, 0);
    MyUnit().GetActorBaseInfo()->WeaponItemTid = 106001;  // one in each hand
    MyUnit().GetUnitModelCtrl()->WeaponUpdate(false);
    const platform::Object* hand = MyUnit().GetSocketByName("Weapon_L");
    // none_of also holds for an empty list, so the weapon has to hang in the hand before its
    // meshes are gathered.
    EXPECT_TRUE(practice.Until([=] { return !hand->Children().empty(); }, kFrame));
    std::vector<platform::MeshView*> meshes;
    hand->GetAllBelow(meshes);
    EXPECT_TRUE(std::ranges::none_of(meshes, [](const auto* mesh) { return mesh->material.castsShadow; }));
    // The setting outlasts this test's units, so it is put back. Only EXPECTs stand between, so a
    // failure there still gets here.
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::ShadowEnable, 15);
}

TEST_F(EffectsTest, OutliveNewBodiesAndConnectionsButNotTheirOwner) {
    ASSERT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
    Give(*ActorOf(Me()), kCourage);
    ASSERT_TRUE(ShowsSoon(kGlow));
    projectvosk_messages::NotiAddSkillAbility stun;  // a long one
    stun.SkillAbilityTid = kStun;
    stun.AbilityOID = 70;
    stun.TargetOID = stun.ProviderOID = ActorOf(Me())->Id();
    stun.DurationMilliSec = 40'000;
    Me().Send(std::move(stun));
    ASSERT_TRUE(ShowsSoon(kStars));

    // It becomes another, whose body takes a moment.
    projectvosk_messages::NotiSetApperance look;
    look.TargetActorOID = ActorOf(Me())->Id();
    look.ClassType = projectvosk_enum::eClassType(uint32_t(GameCoreGroupLowData::GetCharacterByTid(201)->ClassType));
    const platform::Object* body = MyUnit().GetUnitModel();
    Me().Send(std::move(look));
    ASSERT_TRUE(practice.Until([&] { return MyUnit().GetUnitModel() && MyUnit().GetUnitModel() != body; }, kFrame));
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetUnitModel()->IsActive(); }, kFrame)) << "and can be seen";
    EXPECT_TRUE(ShowsSoon(kStars));
    // The removal names the stun by its AbilityOID, 70, so the glow of the other effect must
    // remain.
    projectvosk_messages::NotiRemoveSkillAbility over;
    over.AbilityOID = 70;
    over.TargetOID = ActorOf(Me())->Id();
    Me().Send(std::move(over));
    EXPECT_TRUE(IsSoonOver(kStars));
    EXPECT_TRUE(Shows(&MyUnit(), kGlow));

    // The connection is lost.
    practice.server->game.faults.Misbehave("noti_", Fault::Cut);
    // Both waits are needed: first the cut must have happened, then the client must have noticed.
    // Otherwise ShowsSoon could find the glow on the unit from before the loss.
    practice.Until([&] { return practice.server->game.faults.AreOver(); }, kFrame);
    practice.Until([&] { return !IsThere(); }, kFrame);
    EXPECT_TRUE(ShowsSoon(kGlow));

    // Another character has none of it, and this one has it still.
    const std::string own(NetData::GetCharInfoNickName());
    AddTwin("Brida");
    // The twin comes first and the owner last, so the effect has to survive somebody else's visit,
    // and the death below befalls the one who has it.
    for (const std::string& name : {std::string("Brida"), own}) {
        GoBack();
        Choose(name);
        Press("loginButton");
        // The name is compared too, since being in the game alone doesn't tell which of the two is
        // there.
        ASSERT_TRUE(practice.Until([&] { return IsThere() && NetData::GetCharInfoNickName() == name; }, kFrame));
        Wait(1);
        EXPECT_EQ(Shows(&MyUnit(), kGlow), name == own) << name;
    }

    // A death ends it, though nobody says so.
    practice.server->game.faults.Misbehave("noti_RemoveSkillAbility", Fault::Drop);
    ChangeHealth(*StageOf(Me()), *ActorOf(Me()), -1'000'000);
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetUnitState() == eUnitState::Dying; }, kFrame));
    EXPECT_FALSE(Shows(&MyUnit(), kGlow));
}
