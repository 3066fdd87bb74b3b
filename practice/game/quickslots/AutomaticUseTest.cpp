/*
 * Checks that skills in automatic quick slots are used one after another, and that this goes on
 * when the server's messages about them are spoiled. SetUp gives a second character three skills
 * in three such slots, logs in with it, travels to the meadow and then listens to the traffic. The
 * listener fills the counters that the tests wait for, while Lasts keeps health and mana up.
 */
#include "client/receive/Traffic.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Npc.h"
#include "platform/time/Clock.h"
#include "practice/FieldTest.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "protocol/enum_error.h"
#include "protocol/message_error.h"
#include "protocol/message_world.h"

using namespace practice;
using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;

namespace {

// A wizard in the meadows, whose skills are used by themselves.
struct AutomaticUseTest : FieldTest {
    void SetUp() override {
        FieldTest::SetUp();
        auto& state = AddTwin("Brida", 401).state;
        state.listSkillInfo.clear();
        for (const uint32_t skill : {40101u, 40102u, 40103u}) {
            auto& known = protocol::Add(state.listSkillInfo);
            known.SkillTid = skill;
            known.SkillLevel = 1;
            auto& slot = protocol::Add(state.QuickSlotInfos);
            slot.SlotPosType = projectvosk_enum::eQuickSlotPosType::QuickSlotPosType_Middle;
            // The skill has been added just above, so the size gives places 1, 2 and 3, and place
            // 0 stays empty.
            slot.Slot = uint32_t(state.listSkillInfo.size());
            slot.ItemType = projectvosk_enum::eQuickSlotItemType::QuickSlotType_Skill;
            slot.IDData = skill;
            slot.AutoType = true;
        }
        GoBack();
        Choose("Brida");
        Press("loginButton");
        ASSERT_TRUE(Arrives("Brida"));
        const Vector3 meadow{80, 0, 20};
        ASSERT_TRUE(Comes([this] { return IsThere(); }));
        Travel(Me(), 101, meadow);
        // Being there is asked again, as the journey may take the actor away for a while; anywhere
        // within 5 of the goal will do.
        ASSERT_TRUE(Comes([=, this] { return IsThere() && Distance(MyUnit().Position(), meadow) < 5; }));
        // Added after the journey, so nothing from the login or the way is counted.
        Traffic::listeners.Add({this, [this](Traffic::Way, Vud::MessageType, const protocol::Message& message) {
                                    if (const auto* use = dynamic_cast<const ReqUseSkill*>(&message))
                                        tried.insert(use->SkillTid);
                                    // Every answer counts, whichever skill it is for; tried is
                                    // what tells the skills apart.
                                    used += bool(dynamic_cast<const ResUseSkill*>(&message));
                                    if (const auto* error = dynamic_cast<const ResError*>(&message))
                                        refused += error->Code == eServerErrorCode::UseSKill_StateFail;
                                }});
    }
    // The order matters: Me is asked for only when the server has a player at all.
    bool IsThere() { return !practice.server->game.Players().empty() && ActorOf(Me()) && ports::IsInGameActive(); }
    // Never short of life or mana.
    bool Lasts(const std::function<bool()>& until) {
        return Comes([&] {
            // Left out while the character is away, as there is no actor to heal then.
            if (IsThere()) ChangeHealth(*StageOf(Me()), *ActorOf(Me()), 100'000, 100'000);
            return until();
        });
    }

    std::set<uint32_t> tried;
    int used = 0, refused = 0;
};

}  // namespace

TEST_F(AutomaticUseTest, WaitsForTheEndOfEachSkill) {
    Actor& wolf = StageOf(Me())->Add(
        MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(1003), ActorOf(Me())->position + Vector3{2, 0, 1}, 0));
    // Enough life for the wolf to outlast all the skills that the test waits for.
    HealthOf(wolf).CurHp = HealthOf(wolf).MaxHp = 1'000'000'000;
    const uint64_t id = wolf.Id();
    // The client has to know the wolf before it can be made the target.
    ASSERT_TRUE(Lasts([=] { return CharacterMgr::GetUnit(id) && CharacterMgr::GetUnit(id)->Usable(); }));
    MyUnit().SetAttackTarget(id, false);
    EXPECT_TRUE(Lasts([this] { return used >= 25; }));
    EXPECT_EQ(tried.size(), 3);
    EXPECT_EQ(refused, 0);
}

TEST_F(AutomaticUseTest, GoesOnWhateverGoesWrong) {
    SettingDataSet::GetSettingPanelData().battleData.alwaysUseQuickBuff = true;
    ForEachFault({"res_UseSkill", "noti_ChangeState"}, [this] {
        // The counter runs on through all faults, so each is measured from where it began: with 7
        // before, 9 are needed.
        const int before = used;
        EXPECT_TRUE(Lasts([&] { return practice.server->game.faults.AreOver() && used >= before + 2; }));
    });
}
