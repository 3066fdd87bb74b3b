/*
 * Drives controllers and their bodies through a test world and checks how they handle bodies,
 * targets, turning, walking, clips, server data and weapons. Each test starts with a fresh world
 * and the same walled nav mesh as the main one, and gets its controllers from Make, which hangs a
 * body below each. Where turning, moving or animating is at stake, it lets time pass with Frame or
 * Play before it looks, because these happen over frames.
 */
#include <gmock/gmock.h>

#include "platform/models/Beast.h"
#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMeshBuilder.h"
#include "platform/scene/HitShape.h"
#include "platform/scene/TestWorld.h"
#include "world/actors/MonsterCharacter.h"
#include "world/actors/controllers/CharacterTarget.h"
#include "world/actors/level/QVGameStage.h"

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = StageCharacterSequenceType;

namespace {

// Flat ground of 30 m with a wall of 16 m across its middle.
const std::string& Yard() {
    // Built on the first call and kept, since each test loads it again.
    static const std::string file = [] {
        MeshBuilder ground, wall;
        ground.Ground(
            30, 30, 1, [](float, float) { return 0.f; }, [](float, float) { return Color{}; });
        wall.At({0, -1, 0}).Box({16, 4, 1});
        NavMeshBuilder builder;
        builder.AddGround(ground.Take());
        builder.AddObstacle(wall.Take());
        return builder.Build();
    }();
    return file;
}
// The wall's own 16 by 1 m around the middle; its very edge doesn't count as inside.
bool IsInWall(Vector3 at) { return std::abs(at.x) < 8 && std::abs(at.z) < 0.5f; }

struct Controllers : testing::Test {
    Controllers() { NavMesh::SetMain(NavMesh::Load(Yard())); }
    // The main mesh is shared by the whole program, so it is taken away again.
    ~Controllers() override { NavMesh::SetMain(nullptr); }

    static MonsterCharacter* MakeBody(Object* parent = nullptr) {
        Object* body = Object::Create("Mon_Boar", parent);
        body->Add<ModelView>(MakeBeast({}));
        return body->Add<MonsterCharacter>();
    }
    template <class T>
    static T& Make(Vector3 at = {}) {
        Object* holder = Object::Create("boar");
        holder->SetPosition(at);
        // The body hangs there before the controller is added, which takes it as its actor without
        // a SetActor.
        MakeBody(holder);
        return *holder->Add<T>();
    }
    TestWorld world;
};

// In degrees: 0 looks along +z, 90 along +x.
float YawOf(const QVController& one) { return one.Owner()->Rotation().EulerAngles().y; }

}  // namespace

TEST_F(Controllers, AnActorStandsAtItsControllersPlaceAndGoesWhenAnotherComes) {
    auto& boar = Make<MonsterController>({3, 0, 5});
    // A Ref turns false once its body is destroyed, which a plain pointer couldn't tell.
    const Ref<QVActor> first = boar.Actor();
    ASSERT_TRUE(first);
    MonsterCharacter* second = MakeBody();
    second->Owner()->SetPosition({9, 9, 9});
    boar.SetActor(second);
    boar.SetActor(second);  // it is that already
    EXPECT_FALSE(first);
    EXPECT_EQ(second->Owner()->Position(), (Vector3{3, 0, 5}));
    // False lets the body go but keeps it alive, without a parent; true, further down, destroys
    // it.
    boar.RemoveActor(false);
    EXPECT_FALSE(boar.Actor());
    EXPECT_FALSE(second->Owner()->Parent());
    boar.SetActor(second);
    boar.RemoveActor(true);
    EXPECT_FALSE(Object::Find("Mon_Boar"));
    // From here on there is no body, and damage or a new sequence must still be accepted.
    boar.SetActor(nullptr);
    boar.TakeDamage(Damage(1));
    boar.sequences.SetNext(Type::Type_Attack, {}, true);
}

TEST_F(Controllers, TargetsAreKeptOnceAndForgottenWithTheirBodies) {
    auto& boar = Make<MonsterController>();
    QVActor *one = MakeBody(), *two = MakeBody(), *three = MakeBody();
    boar.SetTarget(one);
    boar.SetTarget(two, true);
    boar.SetTarget(one);  // it is one already, so the others stay
    boar.SetTarget(nullptr);
    EXPECT_THAT(boar.Targets(), ElementsAre(one, two));
    EXPECT_TRUE(boar.HasInTargets(std::array{three, two}));
    EXPECT_FALSE(boar.HasInTargets(std::array{three->Owner()}));
    two->Owner()->DestroyNow();
    EXPECT_THAT(boar.Targets(), ElementsAre(one));
    // Without true as the second argument a new target replaces the others.
    boar.SetTarget(three);
    EXPECT_THAT(boar.Targets(), ElementsAre(three));
    boar.RemoveTarget(three);
    EXPECT_THAT(boar.Targets(), IsEmpty());
}

TEST_F(Controllers, TurnSmoothlyToWhereTheyWereToldLast) {
    auto& boar = Make<MonsterController>();
    boar.SetFaceAngle(Vector3{-1, 0, 0});
    boar.SetFaceAngle(Vector3{1, 5, 0});  // neither up nor down
    float before = 0;
    // The yaw only grows from 0, which shows that the first order, to the other side, is
    // forgotten. It grows by less than 15 degrees a frame, so it doesn't jump.
    for (int frame = 0; frame < 10; ++frame) {
        world.Frame();
        EXPECT_GT(YawOf(boar), before);
        EXPECT_LT(YawOf(boar), before + 15);
        before = YawOf(boar);
    }
    world.Play(2);
    EXPECT_NEAR(YawOf(boar), 90, 0.3f);
    EXPECT_NEAR(boar.Owner()->Rotation().EulerAngles().x, 0, 0.01f);
    // Neither has a heading on the ground, so the yaw stays.
    for (const Vector3 nowhere : {Vector3{}, Vector3::Up()}) {
        boar.SetFaceAngle(nowhere);
        world.Play(1);
        EXPECT_NEAR(YawOf(boar), 90, 0.3f);
    }
}

TEST_F(Controllers, WalkOnTheGroundAndAroundItsWallsIfTheyAreLed) {
    Object* hero = Object::Create("hero");
    hero->SetPosition({0, 0, 5});
    auto &boar = Make<MonsterController>({0, 0, -5}), &led = Make<MonsterController>({0, 0, -5});
    led.Agent().SetEnabled(true);
    // The wall stands between both and the hero. The boar steps straight at him; the other's agent
    // finds the way round, at least 19 m, which takes about 4 s at speed 5.
    boar.MoveToward(hero, 5);
    led.Owner()->SetRotation(Quaternion::Euler({0, 180, 0}));
    led.SetFaceAngle(Vector3{1, 0, 0});  // which the way soon makes it forget
    led.MoveToward(hero, 5);
    world.Play(1);
    const Vector3 before = led.Owner()->Position();
    world.Frame();
    // The led one looks along its last step, not along +x as it was told before.
    EXPECT_LT(Angle(led.Owner()->Rotation(), Quaternion::LookRotation(led.Owner()->Position() - before)), 5);
    for (int frame = 0; frame < 300; ++frame) {
        world.Frame();
        ASSERT_FALSE(IsInWall(boar.Owner()->Position()));
        ASSERT_FALSE(IsInWall(led.Owner()->Position()));
    }
    EXPECT_FALSE(led.IsMoving());
    EXPECT_LT(Distance(led.Owner()->Position(), hero->Position()), 0.3f);
    // It can't get any nearer, but one that follows doesn't give up when it is stuck.
    EXPECT_TRUE(boar.IsMoving());
    EXPECT_NEAR(boar.Owner()->Position().z, -0.8f, 0.5f);  // before the wall
    // On the boar's side now, some 6.5 m from it, so 2 s at speed 5 are enough.
    hero->SetPosition({5, 0, -5});
    world.Play(2);
    EXPECT_FALSE(boar.IsMoving());
    EXPECT_LT(Distance(boar.Owner()->Position(), hero->Position()), 0.3f);
}

TEST_F(Controllers, NoFrameIsSoLongThatTheyPassAWall) {
    auto& boar = Make<MonsterController>({0, 0, -5});
    boar.MoveTo({3, 0, 5}, 8);
    // At speed 8 a frame of 0.33 s asks for a step of up to 2.64 m, more than the wall is thick.
    // Were only the end of the step looked at, it could land behind.
    for (int frame = 0; frame < 10; ++frame) world.Frame(0.33);
    EXPECT_LT(boar.Owner()->Position().z, -0.5f);
    EXPECT_GT(boar.Owner()->Position().x, 2);  // along it
}

TEST_F(Controllers, AMoveEndsWhereItLeadsOrWithWhomItFollows) {
    auto& boar = Make<MonsterController>({0, 0, -5});
    const Vector3 start = boar.Owner()->Position();
    boar.MoveTo({3, start.y, -5}, 5);
    // 5 x 0.3 = 1.5 m. The whole 3 m take 0.6 s, and the last step is cut to what is left, so it
    // doesn't overshoot.
    world.Play(0.3);
    EXPECT_NEAR(boar.Owner()->Position().x, 1.5f, 0.15f);
    world.Play(0.4);
    EXPECT_FALSE(boar.IsMoving());
    EXPECT_NEAR(boar.Owner()->Position().x, 3, 0.02f);

    Object* hero = Object::Create("hero");
    hero->SetPosition({-10, 0, -5});
    // No speed is given, so it keeps the 5 of the last move.
    boar.MoveToward(hero);
    world.Play(0.2);
    hero->DestroyNow();
    const Vector3 stopped = boar.Owner()->Position();
    // The next frame finds the target gone and ends the move before a step is made, so the place
    // stays exactly the same.
    world.Play(0.2);
    EXPECT_FALSE(boar.IsMoving());
    EXPECT_EQ(boar.Owner()->Position(), stopped);

    boar.Owner()->SetPosition({0, 50, 0});  // no ground there
    boar.MoveTo({3, 50, 0});
    // A step without ground fails, and a move that follows nobody ends with the first failure.
    world.Frame();
    EXPECT_FALSE(boar.IsMoving());

    boar.Agent().SetEnabled(true);
    boar.Owner()->SetPosition(start);
    boar.MoveTo({3, 0, -5});
    EXPECT_FALSE(boar.IsMoving());  // the agent does it alone
    world.Play(1);
    EXPECT_NEAR(boar.Owner()->Position().x, 3, 0.1f);
}

TEST_F(Controllers, ABodyShowsWhatItIsAt) {
    auto& boar = Make<MonsterController>();
    auto& view = *boar.Owner()->GetBelow<ModelView>();
    // Time passes first: the name is read after the body has had 0.1 s to change its clip.
    const auto plays = [&] { return world.Play(0.1), view.Playing()->name; };
    EXPECT_EQ(plays(), "Idle");
    // For a move the parameter chooses the clip: false walks, true or none runs.
    const struct {
        int sequence;
        std::any parameter;
        const char* clip;
        bool mayAttack;
    } cases[] = {{Type::Type_Move, {}, "Run", true},         {Type::Type_Idle, {}, "Idle", true},
                 {Type::Type_Move, false, "Walk", true},     {Type::Type_Stun, {}, "Stun", false},
                 {Type::Type_MoveAttack, true, "Run", true}, {Type::Type_Attack, {}, "Attack_01", true},
                 {Type::Type_Death, {}, "Die", false}};
    for (const auto& [sequence, parameter, clip, mayAttack] : cases) {
        // Urgent, so that none has to wait for the one before it to finish.
        boar.sequences.SetNext(sequence, parameter, true);
        EXPECT_EQ(plays(), clip);
        EXPECT_EQ(boar.allowAttack(), mayAttack) << clip;
    }
    boar.RestoreCaches();
    EXPECT_EQ(plays(), "Idle");
    MonsterCharacter* another = MakeBody();
    boar.sequences.SetNext(Type::Type_Move, false);
    // The first body goes, and view with it, so the new one is asked for its own. It takes up the
    // running sequence with its parameter: a walk.
    boar.SetActor(another);
    world.Frame();
    EXPECT_EQ(another->Owner()->Get<ModelView>()->Playing()->name, "Walk");
    boar.sequences.SetNext(Type::Type_Idle, {}, true);
    another->SetAnimationDamage(1);
    const auto& itsView = *another->Owner()->Get<ModelView>();
    world.Play(0.1);
    EXPECT_EQ(itsView.Playing()->name, "Damage_Left");
    // The damage clip was asked of the body itself, past the queue; it ends by itself and gives
    // way to Idle.
    world.Play(2);
    EXPECT_EQ(itsView.Playing()->name, "Idle");
    boar.RemoveActor(true);
    EXPECT_FALSE(boar.allowAttack());
}

TEST_F(Controllers, BlowsFollowEachOtherUntilSomethingElseIsAskedFor) {
    auto& boar = Make<MonsterController>();
    auto& view = *boar.Owner()->GetBelow<ModelView>();
    world.Frame();
    boar.sequences.SetNext(Type::Type_Attack);
    world.Frame();
    const float length = view.Playing()->seconds;
    int blows = 1;
    float before = 0;
    // 3.5 lengths hold the first blow and three restarts, 4 in all, with half a clip to spare on
    // either side of the count. A restart shows as a clip time below that of the frame before.
    for (float played = 0; played < length * 3.5f; played += 0.02f, before = view.Seconds()) {
        world.Frame();
        if (view.Seconds() < before) ++blows;
    }
    EXPECT_EQ(blows, 4);
    boar.sequences.SetNext(Type::Type_Idle, {}, true);
    // Long enough for two more blows, if any were still to come.
    world.Play(length * 2);
    EXPECT_EQ(view.Playing()->name, "Idle");
}

TEST_F(Controllers, KnowWhomTheServerMeans) {
    auto &boar = Make<MonsterController>(), &hero = Make<MonsterController>();
    auto info = protocol::New<projectvosk_messages::ActorBaseInfo>();
    info->ActorOID = 5;
    info->ActorType = 8;
    boar.SetActorInfo(info);
    // The message leaves these unset, so they show its defaults: not 0, but 2147483647 and all
    // bits set.
    EXPECT_EQ(boar.serverID, 2147483647);
    EXPECT_EQ(boar.cuid, ~0ull);
    EXPECT_EQ(boar.guildMarkImageid, 4294967295u);
    EXPECT_EQ(boar.guildBGImageid, 4294967295u);
    EXPECT_FALSE(boar.isGuild);
    // 33 is 32 + 1; faction 2 for the hero, set below, takes the 1 away.
    EXPECT_EQ(boar.SetCompareAttackFlag(hero), 33);
    EXPECT_TRUE(boar.ComparerAttackFlag(ActorAttackCompareType::Type_Monster));
    EXPECT_FALSE(boar.ComparerAttackFlag(ActorAttackCompareType::Type_Party));
    hero.factionID = 2;
    EXPECT_EQ(boar.SetCompareAttackFlag(hero), 32);
}

TEST_F(Controllers, AHeroPutsHisWeaponAwayInTimeAndFindsWhomToStrike) {
    auto& hero = Make<LocalHeroController>();
    // The controller isn't told of this end, so its schedule stays until the next body is
    // attached. Were it not removed then, two schedules would count, and the 2 s would be gone
    // after 1.
    hero.Actor()->Owner()->DestroyNow();
    hero.SetActor(MakeBody());
    hero.SetWaitWeaponReleaseTime(2);
    hero.SetWaitWeaponReleaseTime(-1);
    world.Play(1);
    // Counted down in steps of about 0.1 s, so it is only nearly 1.
    EXPECT_NEAR(hero.GetRemainTime(), 1, 0.15f);
    // 2.3 s have passed after this; the time is clamped at 0, so it can be compared exactly.
    world.Play(1.3);
    EXPECT_FALSE(hero.HasWaitWeaponReleaseTime());

    MonsterController* all[3];
    for (int i = 0; i < 3; ++i) {
        all[i] = &Make<MonsterController>({0, 0, float(2 + i)});
        all[i]->actorOid = uint64_t(10 + i);
        all[i]->Owner()->Add<HitShape>(HitShape::Capsule{0.5f, 1});
        // The nearest, at 2 m, has no tag; those at 3 and 4 m are the enemies 11 and 12.
        if (i) all[i]->Owner()->SetTag("Enemy");
    }
    uint64_t target = 1;
    EXPECT_TRUE(CharacterTarget::TargetAttack(target, hero, "Enemy", 8));
    EXPECT_EQ(target, 11u);
    EXPECT_FALSE(CharacterTarget::TargetAttack(target, hero, "Friend", 8));
    EXPECT_EQ(target, 0u);
    StageCharacterController* const list[] = {all[0], all[1]};
    // Nothing filters this list beforehand: the untagged one at 2 m comes first, and the enemy at
    // 3 m no longer counts.
    EXPECT_FALSE(CharacterTarget::FindTargetCollider(list, "Enemy", {}));

    Object* arm = Object::Create("arm", all[2]->Owner());
    arm->SetTag("Enemy");
    // The first shape has no tag and is left out; the arm's leads to the controller on its parent.
    HitShape* const shapes[] = {all[0]->Owner()->Get<HitShape>(), arm->Add<HitShape>(HitShape::Capsule{0.2f, 1})};
    EXPECT_EQ(CharacterTarget::ColliderListChange(shapes, "Enemy"), (std::vector<StageCharacterController*>{all[2]}));
}
