/*
 * Checks RestorationData through its public calls, against a clock and game tables that the
 * fixture controls. Each test feeds losses in as records with a slot and a time of death, then
 * reads back what is still offered, which events went out or which daily counts remain. The model
 * is reached through a reference to shared state, so the fixture destroys it after each test and
 * the next one starts empty.
 */
#include "client/model/character/Restoration.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// It is noon. Experience can be restored for an hour, equipment for two, and there are three slots for it.
struct RestorationTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;
    // Members are initialised in the order of their declaration. Begin fills the tables and sets
    // the server time before it asks for the model, so this has to stay below world and tables.
    RestorationData& lost = Begin();

    RestorationTest() { heard.Event(events::RestoreUpdateByRedDot); }
    ~RestorationTest() { NetData::DestroyGameObject(); }

    RestorationData& Begin() {
        tables.Set("Config", R"([{"TID": 2401, "ConfigValue_1": "3600"}, {"TID": 2411, "ConfigValue_1": "7200"},
                                 {"TID": 2412, "ConfigValue_1": "3"}, {"TID": 3001, "ConfigValue_1": "500"},
                                 {"TID": 100102, "ConfigValue_1": "1"}])");
        // The Config rows have to be in place before this call and before the model is first asked
        // for.
        TimeEventAlarm::instance()->OnInitConfig();
        ServerTime::InitServerTime(platform::DateTime(2024, 3, 5, 12).UnixMilliseconds());
        return NetData::GetRestorationData();
    }
    static auto Exp(uint32_t slot, uint64_t amount, const char* death = "2024-03-05 11:30:00") {
        auto loss = protocol::New<RestorationData::RestoreExpInfo>();
        loss->SlotId = slot;
        loss->DeathLevel = 40;
        loss->ullLossExp = amount;
        loss->DeathDT = death;
        return loss;
    }
    static auto Equipment(uint32_t slot, uint32_t gsn) {
        auto loss = protocol::New<RestorationData::RestoreEquipInfo>();
        loss->SlotId = slot;
        loss->EquipmentGsn = gsn;
        loss->DeathDT = "2024-03-05 11:30:00";
        return loss;
    }
};

}  // namespace

TEST_F(RestorationTest, ALossCanBeHadBackInTimeAndOnce) {
    auto sword = protocol::New<NetData::EquipmentData>();
    sword->Gsn = 100;
    NetData::AddEquipmentData(sword, false);
    // Two of the four stay: "soon" can't be read as a time and counts as long past, and slot 6
    // lies beyond the five for experience.
    lost.SetRestoreExpListInfo({Exp(1, 500), Exp(2, 600), Exp(3, 700, "soon"), Exp(6, 800)});
    // Slot 3 counts because the sword with Gsn 100 is owned. Nothing owned has Gsn 101, and slot 4
    // lies beyond the three that the Config table allows.
    lost.SetRestoreEquipItemListInfo({Equipment(3, 100), Equipment(2, 101), Equipment(4, 100)});
    EXPECT_EQ(lost.GetRestoreExpList().size(), 2u) << "one was long ago, and there are five slots";
    EXPECT_EQ(lost.GetRestoreItemList().size(), 1u) << "the other isn't owned";
    EXPECT_EQ(lost.GetRestoreExpBySlotID(2)->loseExp, 600u);

    // The slot is what picks the loss to remove; the amount of 0 doesn't match the 600 held there.
    lost.SetRemoveExpInfo(Exp(2, 0));
    EXPECT_FALSE(lost.GetRestoreExpBySlotID(2));
    // Death at 11:30 plus 3600 seconds gives 12:30, just the time reached here, so a loss is gone
    // at its deadline and not after it. Equipment lasts 7200 seconds, until 13:30, which the next
    // step reaches.
    world.clock.Advance(1800);
    EXPECT_THAT(lost.GetRestoreExpList(), IsEmpty());
    EXPECT_TRUE(lost.HasRestorationData());
    world.clock.Advance(3600);
    EXPECT_FALSE(lost.HasRestorationData());
    EXPECT_TRUE(lost.HasRestorationEquip(100));
}

TEST_F(RestorationTest, TheBadgeFollowsWhatIsNew) {
    lost.SetRestoreExpSlotInfo(Exp(1, 500));
    // Same slot and same time of death, another amount: the two calls together give one event.
    lost.SetRestoreExpSlotInfo(Exp(1, 600));
    EXPECT_THAT(heard.Take(), ElementsAre("RestoreUpdateByRedDot 0 0 1"));
    lost.SetRestoreExpSlotInfo(Exp(1, 600, "2024-03-05 11:40:00"));
    // Neither an amount of 0 nor the removal from an empty equipment slot adds an event, so five
    // calls give three. In the expected text the first number is 0 for a loss and 2 for a removal,
    // the second is 0 for experience and 1 for equipment, and the last is the slot.
    lost.SetRestoreExpSlotInfo(Exp(1, 0));
    lost.SetRemoveEquipItemInfo(Equipment(1, 100));
    lost.SetRestoreEquipItemSlotInfo(Equipment(1, 100));
    lost.SetRemoveEquipItemInfo(Equipment(1, 100));
    EXPECT_THAT(heard.Take(), ElementsAre("RestoreUpdateByRedDot 0 0 1", "RestoreUpdateByRedDot 0 1 1",
                                          "RestoreUpdateByRedDot 2 1 1"));
}

TEST_F(RestorationTest, TheDaysRestorationsAreForgottenAtTheReset) {
    auto counts = protocol::New<razevazurov_urediv::RestoreExpCountInfo>();
    counts->FreeCnt = counts->CashCnt = 2;
    // It is noon, and the day's reset falls between the first two times: counts from 06:00 stay at
    // 2, those from 04:00 go back to 0.
    for (auto [last, left] : {std::pair("2024-03-05 06:00:00", 2u), {"2024-03-05 04:00:00", 0u}, {"", 0u}}) {
        counts->LastUpdateDT = last;
        // Sets both counts to 2 again in each round, since UpdataUsedCount may have cleared them
        // in the round before.
        lost.SetRestoreExp(counts);
        lost.UpdataUsedCount();
        EXPECT_EQ(lost.freeUsedExpCount, left) << last;
        EXPECT_EQ(lost.cashUsedExpCount, left) << last;
    }
}
