/*
 * Sends one player through a short instance and checks that every way out of it ends at the spot
 * in the village where he came from. SetUp remembers that spot, starts the trial and returns once
 * server and client agree that he is in the cellar. The tests then end it by a win, by time, with
 * the server or by leaving, and ExpectHome waits for the way back.
 */
#include "practice/game/world/Instance.h"

#include "client/model/contents/ContentsMode.h"
#include "client/requests/Contents.h"
#include "practice/FieldTest.h"
#include "practice/game/world/Travel.h"
#include "startup/core/GameCoreManager.h"

namespace {

using practice::Instance;
constexpr uint32_t kCellar = 102, kVillage = 101;

struct Trial : Instance {
    explicit Trial(PracticeServer& server) : Instance(server, kCellar) {
        playSeconds = 60;
        resultSeconds = 5;
    }
    // Keeps every phase told, in order, for the tests to compare its first and last.
    void Describe(Player&) override { told.push_back(phase); }
    bool IsDecided() override { return isWon; }
    void Finish() override { ++finished; }
    bool isWon = false;
    int finished = 0;
    std::vector<Phase> told;
};

struct InstanceTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        home = me().character->position;
        trial = std::make_shared<Trial>(*practice.server);
        practice::Start(trial, {{.cuid = me().character->Cuid()}});
        ASSERT_TRUE(ArrivesIn(kCellar));
    }
    Player& me() { return *practice.server->game.Players().at(0); }
    bool ArrivesIn(uint32_t stage) {
        // The server's side comes first, because me() needs a player in the list; then the client
        // must have the same stage and a usable player.
        return practice.Until([=, this] {
            return !practice.server->game.Players().empty() && practice::ActorOf(me()) &&
                   practice::StageOf(me())->tid == stage && NetData::m_CurrentStageTid == stage &&
                   ports::IsInGameActive() && ports::GetMainPlayer().isUsable;
        });
    }
    void ExpectHome() {
        EXPECT_TRUE(ArrivesIn(kVillage));
        EXPECT_LT(std::hypot(me().character->position.x - home.x, me().character->position.z - home.z), 5);
        EXPECT_FALSE(practice::InstanceOf(me()));
    }
    // The test's own share: phase and counts can still be read after the server has dropped the
    // instance.
    std::shared_ptr<Trial> trial;
    razevazurov_urediv::VectorMsg home;
};

TEST_F(InstanceTest, EndsAndBringsItsPlayersBack) {
    using enum Instance::Phase;
    // The shared cellar has the same number, so only the address tells them apart.
    EXPECT_NE(practice::StageOf(me()), &practice.server->parts.Get<practice::Stages>().Get(kCellar)) << "its own";
    ASSERT_TRUE(practice.Until([this] { return trial->phase == Play; }));
    trial->isWon = true;
    ASSERT_TRUE(practice.Until([this] { return trial->phase == Result; }));
    ExpectHome();
    EXPECT_EQ(trial->finished, 1);
    EXPECT_EQ(trial->told.front(), Wait);
    EXPECT_EQ(trial->told.back(), Over);
}

TEST_F(InstanceTest, ACutLineLeadsBackIntoItAsLongAsItLasts) {
    practice.server->game.CutConnections();
    ASSERT_TRUE(practice.Until([] { return GameCoreManager::instance()->IsReconnecting(); }));
    ASSERT_TRUE(practice.Until([] { return !GameCoreManager::instance()->IsReconnecting(); }));
    EXPECT_TRUE(ArrivesIn(kCellar));
    EXPECT_EQ(practice::StageOf(me()), trial->stage.get());
    EXPECT_TRUE(practice.Until([this] { return trial->phase == Instance::Phase::Play; })) << "it waited";
    // Nobody wins here, so this waits out the 60 seconds of play and the 5 of the result.
    ExpectHome();  // when its time is over
}

TEST_F(InstanceTest, EndsWithTheServerAndLeavesNobodyDead) {
    // Dead while still a member: leaving has to give health back.
    Mine().health.CurHp = 0;
    // The trial holds a reference to the server that is about to end, so the test lets go of it
    // first.
    trial.reset();
    ComeBackAfter(1);
    ExpectHome();
    EXPECT_GT(Mine().health.CurHp, 0u);
}

TEST_F(InstanceTest, CanBeLeft) {
    MClient::ReqExitPveMode();
    ExpectHome();
    EXPECT_TRUE(practice.Until([this] { return trial->phase == Instance::Phase::Over; })) << "nobody is left";
}

}  // namespace
