/*
 * Checks the markers without a server: requests end up in a list instead of the network, and a
 * test world plays the time. The cases cover colours by state, walking, what the own actor sends
 * by itself, and how actors leave the registry.
 */
#include <gtest/gtest.h>

#include "platform/base/TestBind.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_type.h"
#include "protocol/message_world.h"
#include "tools/scenes/netactors/NetTestActor.h"

using platform::Color;
using platform::Vector3;
using projectvosk_enum::eActorState;
using projectvosk_enum::eActorType;
using Vud::MessageType;
using enum eActorState;

namespace {

// Shared by the whole file, so SetUp empties it before each test.
std::vector<MessageType> sent;

class NetActorTest : public testing::Test, platform::TestBinds {
protected:
    void SetUp() override {
        sent.clear();
        // Notes just the type of a request and reports success.
        Answer(ports::SendToServer, [](MessageType type, const auto&) { return sent.push_back(type), true; });
        // An actor made with id 7 is the own one, the others belong to somebody else.
        NetActorMgr::MyActorOID = 7;
    }
    void TearDown() override { NetActorMgr::MyActorOID = 0; }

    // Adds the mesh before the type is set, as colouring needs it. With an id already in use the
    // actor is made but not registered.
    static NetActor& Make(uint64_t id, eActorType type) {
        platform::Object* object = platform::Object::Create("actor");
        object->Add<platform::MeshView>();
        NetActor& actor = object->Add<NetTestActor>()->m_NetActor;
        actor.SetOID(id);
        actor.SetActorType(uint64_t(type));
        NetActorMgr::AddActor(id, actor);
        return actor;
    }
    static Color ColorOf(const NetActor& actor) {
        return actor.RenderActor->GetSceneObject()->Get<platform::MeshView>()->look.tint;
    }
    platform::TestWorld world;
    // Carries no position, so each change of state puts the actor at the origin.
    const projectvosk_messages::NotiChangeState notice;
};

TEST_F(NetActorTest, ShowsStatesByColours) {
    const Color white, green(0, 255, 0), blue(0, 0, 255), red(255, 0, 0);
    // The order of the rows counts, since two actors go through them one after another. eMove
    // expects the colour left by eAttack, and eSkill the state and colour left by eDeath.
    const struct {
        eActorType type;
        eActorState to, is;
        Color color;
    } kCases[] = {
        {eActorType::Monster, eEnterStage, eEnterStage, green},
        {eActorType::Monster, eAttack, eAttack, {0, 255, 255}},
        {eActorType::Monster, eMove, eMove, {0, 255, 255}},
        {eActorType::Monster, eIdle, eIdle, green},
        {eActorType::Monster, eDeath, eDeath, red},
        {eActorType::Monster, eSkill, eDeath, red},  // which isn't shown
        {eActorType::Player, eIdle, eIdle, white},
        {eActorType::Player, eAttack, eAttack, {255, 235, 4}},
        {eActorType::Player, eDoNotAnything, eDoNotAnything, blue},
        {eActorType::Player, eIdle, eIdle, white},
        {eActorType::Player, eExitState, eDoNotAnything, blue},
    };
    NetActor& monster = Make(1, eActorType::Monster);
    NetActor& player = Make(2, eActorType::Player);
    EXPECT_EQ(monster.GetStateID(), eNone);
    for (const auto& each : kCases) {
        NetActor& actor = each.type == eActorType::Monster ? monster : player;
        actor.ChangeState(each.to, notice);
        EXPECT_EQ(actor.GetStateID(), each.is);
        EXPECT_EQ(ColorOf(actor), each.color) << int(each.to);
    }
}

TEST_F(NetActorTest, WalksToItsTargetAndNoFurther) {
    NetActor& actor = Make(1, eActorType::Monster);
    const Vector3 from{1, 0, 0}, to{1, 0, 10};
    const auto go = [&](Vector3 direction) { actor.SetPathMove(from, direction, to, 4); };
    go(Vector3::Forward());
    EXPECT_EQ(actor.GetPosition(), Vector3());  // it doesn't walk yet
    actor.ChangeState(eMove, notice);
    // Without a direction it takes the starting point but doesn't move on.
    go({});
    world.Play(1);
    EXPECT_EQ(actor.GetPosition(), from);  // halted
    go(Vector3::Forward());
    world.Play(1);
    // One second at speed 4. The tolerance leaves room for time being played in whole frames.
    EXPECT_NEAR(actor.GetPosition().z, 4, 0.1);
    EXPECT_EQ(actor.RenderActor->GetSceneObject()->Position(), actor.GetPosition());
    world.Play(2);
    // Two more seconds would make 12, but the target is at 10.
    EXPECT_EQ(actor.GetPosition(), to);
    go(Vector3::Forward());
    actor.ChangeState(eMoveAttack, notice);  // begins where the notice says
    world.Play(1);
    // The path went to the walking state, so the new one has none to follow.
    EXPECT_EQ(actor.GetPosition(), Vector3());
}

TEST_F(NetActorTest, OnlyTheOwnOneAttacksAndRises) {
    NetActor& other = Make(1, eActorType::Player);
    NetActor& own = Make(7, eActorType::Player);
    other.ChangeState(eIdle, notice);
    other.ChangeState(eDeath, notice);
    world.Play(5);
    EXPECT_TRUE(sent.empty());
    own.ChangeState(eIdle, notice);
    world.Play(2.5);
    // Sent at 0, 1 and 2 seconds, the next would be due at 3.
    EXPECT_EQ(sent, std::vector(3, MessageType::req_SetAttackTarget));
    own.ChangeState(eDeath, notice);
    world.Play(2);
    own.ChangeState(eMove, notice);  // which doesn't keep it from asking
    world.Play(2);
    // Three requests for targets and one to rise: the 3 seconds run out during the second wait,
    // though the actor has left the dead state by then.
    EXPECT_EQ(sent.size(), 4u);
    EXPECT_EQ(sent.back(), MessageType::req_Resurrect);
}

TEST_F(NetActorTest, AreForgottenWithTheirObjects) {
    NetActor& first = Make(1, eActorType::Monster);
    // Has the same id, so the registry keeps the first. Its end must not take away the other's
    // entry.
    NetActor& second = Make(1, eActorType::Monster);
    second.RenderActor->GetSceneObject()->DestroyNow();
    EXPECT_EQ(NetActorMgr::GetActor(1), &first);
    first.RenderActor->GetSceneObject()->DestroyNow();
    EXPECT_TRUE(NetActorMgr::GetAllActors().empty());
}

}  // namespace
