/*
 * Counts how often the scan port is called while the world's time is played forward, with
 * settings, stage and the player's state changed in between.
 */
#include "client/model/character/CharInfo.h"
#include "client/settings/SettingDataSet.h"
#include "platform/base/TestBind.h"
#include "startup/scenes/Ports.h"
#include "world/HudPorts.h"
#include "world/units/TestUnits.h"

struct AutoScanTest : TestUnits, platform::TestBinds {
    static inline int scans;
    AutoScanTest() {
        tables.Set("Stage_Info", R"([{"TID": 1, "HUDType": 3}, {"TID": 2, "HUDType": 4}])");
        scans = 0;
        Answer(ports::ScanUnits, [] { ++scans; });
    }
    ~AutoScanTest() override {
        // The manager and the settings outlive a single test, so both are put back here.
        ports::StopAutoScan();
        SettingDataSet::ReleaseData();
    }
    int ScansIn(double seconds) {
        scans = 0;
        world.Play(seconds, 0.1);
        return scans;
    }
};

TEST_F(AutoScanTest, LooksAroundWhereItMayAsOftenAsThePlayerWants) {
    auto& wanted = SettingDataSet::GetSettingPanelData().scanData;
    wanted.AutoScanTerm = 1;
    NetData::m_CurrentStageTid = 1;
    ports::InitAutoScan();
    EXPECT_EQ(ScansIn(11), 0);
    wanted.isEnableAutoScan = true;
    ports::InitAutoScan();
    // Term 1 is 5 seconds, so 11 seconds hold the scans at 5 and 10.
    EXPECT_EQ(ScansIn(11), 2);
    Tell(kMe, eActorState::eDeath);
    // The routine keeps running for a dead player and skips its turns at 15 and 20; those at 25
    // and 30 count again without a new start.
    EXPECT_EQ(ScansIn(11), 0);
    Tell(kMe, eActorState::eIdle);
    EXPECT_EQ(ScansIn(11), 2);
    ports::StopAutoScan();
    EXPECT_EQ(ScansIn(11), 0);
    NetData::m_CurrentStageTid = 2;
    ports::InitAutoScan();
    EXPECT_EQ(ScansIn(11), 0);
}
