/*
 * Drives the player's character through a loaded stage by clicking the ground, and checks that it
 * arrives, keeps to the walkable mesh and stands where it should after cut connections, a change
 * of character or disturbed notices. The fixture finds a target that needs a detour, walks there
 * while measuring, and leaves the world to enter it as a named character. The tests note a
 * position first, disturb the game, wait until the client has settled, and only then compare.
 */
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "platform/nav/NavMesh.h"
#include "practice/FieldTest.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Events.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"

using platform::Distance;
using platform::Vector3;

namespace {

class VillageTest : public FieldTest {
protected:
    // Somewhere in sight that one doesn't get to in a straight line.
    static Vector3 BehindSomething() {
        const auto& mesh = platform::NavMesh::Main();
        const Vector3 from = MyUnit().Position();
        // Tries 7 distances, 12 to 24, and at each 11 angles from -40 to 40, measured from the
        // world's z axis and not from where the character looks. The first fitting point wins, so
        // near ones come before far ones.
        for (float out = 12; out < 26; out += 2)
            for (float angle = -40; angle <= 40; angle += 8) {
                Vector3 to = from + platform::Quaternion::Euler({0, angle, 0}) * Vector3{0, 0, out};
                // Nearest has to come first, because it moves the point onto the mesh and the
                // other two tests use the moved point. A straight line that is clipped more than 4
                // short of the target has met something, and a complete path says that there is a
                // way around it.
                if (mesh->Nearest(to, 2, to) && Distance(mesh->Clip(from, to), to) > 4 &&
                    mesh->FindPath(from, to).isComplete)
                    return to;
            }
        throw std::runtime_error("nothing stands in the way");
    }
    void WalkTo(Vector3 to) {
        float furthestOff = 0;
        int steps = 0;
        // The listener writes to a local variable, so it must be removed before this method
        // returns. A walk that fails only notes the failure and still gets there.
        EventListner::RegisterListner(events::MainPlayerMovingEvent, {this, [&] { ++steps; }});
        ClickGround(to);
        EXPECT_TRUE(practice.Until(
            [&] {
                Vector3 near;
                const Vector3 at = MyUnit().Position();
                if (platform::NavMesh::Main()->Nearest(at, 5, near))
                    furthestOff = std::max(furthestOff, Distance(at, near));
                // Both are needed: a character that runs past the target is near but not idle, and
                // before it sets off it is idle but not near.
                return Distance(at, to) < 0.5f && MyUnit().GetUnitState() == eUnitState::Idle;
            },
            0.02))
            << "stands at " << MyUnit().Position().x << " " << MyUnit().Position().z << ", not at " << to.x << " "
            << to.z;
        EventListner::RemoveEvent(events::MainPlayerMovingEvent, this);
        EXPECT_LT(furthestOff, 0.3f);
        EXPECT_GT(steps, 4);
    }
    // Out, and in again as that character.
    void ComeBackAs(std::string_view name) {
        GoBack();
        ASSERT_TRUE(practice.Until([&] { return Slot(name); }, kFrame));
        EXPECT_FALSE(CharacterMgr::m_MainPlayer);
        EXPECT_EQ(CharacterMgr::GetUnitList().size(), 0u);
        Choose(name);
        Press("loginButton");
        ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
        EXPECT_EQ(NetData::GetCharInfoNickName(), name);
    }
};

}  // namespace

TEST_F(VillageTest, WalksAmongPeopleAndFindsItsPlaceAgain) {
    AddTwin("Otter");
    for (int round : {1, 2}) {
        SCOPED_TRACE(round);
        EXPECT_TRUE(practice.Until([] { return Count(eUnitType::Npc) >= 4 && Count(eUnitType::Player) >= 2; }, kFrame));
        WalkTo(BehindSomething());

        // The line is cut: for a moment, then for a minute.
        int returns = 0;
        EventListner::RegisterListner(events::ReConnectionSuccess, {this, [&](int32_t) { ++returns; }});
        for (double seconds : {5., 60.}) {
            const Vector3 place = MyUnit().Position();
            const double end = platform::Clock::Time() + seconds;
            const int before = returns;
            // The comma cuts the connections at each check before the time is looked at, so a
            // client that has got through in the meantime is thrown out again until the 5 or 60
            // seconds are over.
            EXPECT_TRUE(practice.Until(
                [&] { return practice.server->game.CutConnections(), platform::Clock::Time() >= end; }, 0.2));
            EXPECT_TRUE(practice.Until([&] { return returns > before && Count(eUnitType::Npc) >= 4; }, kFrame));
            EXPECT_EQ(platform::Scenes::Active()->Name(), "Brookvale");
            EXPECT_LT(Distance(MyUnit().Position(), place), 1);
        }
        EventListner::RemoveEvent(events::ReConnectionSuccess, this);

        // Another character has another place; the first keeps its own.
        const Vector3 place = MyUnit().Position();
        const std::string name(NetData::GetCharInfoNickName());
        const uint64_t cuid = MyUnit().GetCuid();
        ComeBackAs("Otter");
        EXPECT_GT(Distance(MyUnit().Position(), place), 1);
        EXPECT_FALSE(CharacterMgr::GetUnitByCuid(cuid));
        ComeBackAs(name);
        EXPECT_LT(Distance(MyUnit().Position(), place), 1);
    }
}

TEST_F(VillageTest, ComesBackThoughTheLineBreaksAgain) {
    const auto isBack = [] {
        return ports::IsInGameActive() && !GameCoreManager::instance()->IsReconnecting() && Count(eUnitType::Npc) >= 4;
    };
    const Vector3 place = MyUnit().Position();
    practice.server->game.CutConnections();
    ASSERT_TRUE(practice.Until([] { return GameCoreManager::instance()->IsReconnecting() && !ports::IsInGameActive(); },
                               kFrame));
    practice.server->game.CutConnections();  // as the stage is being loaded
    EXPECT_TRUE(practice.Until(isBack, kFrame));
    EXPECT_LT(Distance(MyUnit().Position(), place), 1);

    // A line that stays open, but silent, is as good as none.
    auto& faults = practice.server->game.faults;
    // The count of 1 << 30 keeps the fault from being used up before Clear ends it.
    faults.Misbehave("", Fault::Drop, 1 << 30);
    ASSERT_TRUE(practice.Until([] { return GameCoreManager::instance()->IsReconnecting(); }));
    faults.Clear();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIIndicatorPanel>()) << "nothing can be pressed meanwhile";
    EXPECT_TRUE(practice.Until(isBack, kFrame));
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIIndicatorPanel>(); }, kFrame));
}

// Notices come late, twice, in another order, or not at all: everybody stands where the server has them in the end.
TEST_F(VillageTest, AgreesWithTheServerWhateverGoesWrong) {
    const Vector3 home = MyUnit().Position();
    Vector3 away;  // in sight, free of people, and so far that a lost walk is noticed
    ASSERT_TRUE(platform::NavMesh::Main()->Nearest(home + Vector3{-5, 0, -2}, 1, away));
    ForEachFault({"noti_ActorMove", "noti_ChangeState"}, [&] {
        // Goes to and fro: away is about 5.4 from home, as the offset is 5 and 2. A character
        // within 2 of home is sent away, and one that stands elsewhere, even halfway, is sent
        // home.
        const Vector3 to = Distance(MyUnit().Position(), home) < 2 ? away : home;
        const auto isThere = [&] { return Distance(MyUnit().Position(), to) < 0.6f; };
        ClickGround(to);
        Wait(6);
        for (int again = 0; again < 4 && !isThere(); ++again) {  // as one does when nothing happens
            ClickGround(to);
            Wait(6);
        }
        EXPECT_TRUE(isThere()) << "stands at " << MyUnit().Position().x << " " << MyUnit().Position().z << ", not at "
                               << to.x << " " << to.z;
    });
}
