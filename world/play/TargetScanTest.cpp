/*
 * Checks whom CharacterMgr picks for the main player when options, bites, other players' fights
 * and the scanned list pull in different directions. Each test changes one of these influences and
 * asks Found() again, mostly with the units left where they stand. Rules that expire are tested by
 * playing game time past their end. Options and the navigation mesh are shared by the whole
 * process, so the fixture sets the ones it needs anew for each test.
 */
#include "world/play/TargetScan.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/settings/SettingDataSet.h"
#include "core/Toast.h"
#include "gamedata/lookups/MapData.h"
#include "platform/base/TestBind.h"
#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMeshBuilder.h"
#include "world/map/InGameMapMgr.h"
#include "world/play/AutoPlay.h"
#include "world/units/TestUnits.h"

namespace {

// A wolf 5 m away, one at 10 and a pack's leader at 20, on open ground; the options let the player attack them all.
struct TargetScanTest : TestUnits {
    static constexpr uint64_t kNear = 901, kFar = 902, kLeader = 903, kOther = 80;
    enum Groups : int32_t { kBiters = 1 << 1, kNamed = 1 << 2, kAny = 1 << 6 };

    // Prepares flat ground with a navigation mesh before the units are added. The leader differs
    // from the wolves by its grade, 2 instead of 1, and stands furthest away, so that a choice by
    // rank and a choice by distance give different answers.
    TargetScanTest() {
        tables.Set("Monster", R"([{"TID": 5, "MonsterGrade": 1}, {"TID": 6, "MonsterGrade": 2}])");
        platform::MeshBuilder ground;
        ground.Ground(
            100, 20, 1, [](float, float) { return 0.f; }, [](float, float) { return platform::Color{}; });
        platform::NavMeshBuilder builder;
        builder.AddGround(ground.Take());
        platform::NavMesh::SetMain(platform::NavMesh::Load(builder.Build()));
        Add({Info(kNear, 8, 5, {5, 0, 0}), Info(kFar, 8, 5, {10, 0, 0}), Info(kLeader, 8, 6, {20, 0, 0}),
             Info(kOther, 2, 101, {6, 0, 0})});
        world.Play(1);
        Want(kBiters | kNamed | kAny);
    }
    // The mesh is global and would otherwise stay in place for the next test.
    ~TargetScanTest() override { platform::NavMesh::SetMain(nullptr); }

    static SettingPanelDataGroup& Options() { return SettingDataSet::GetSettingPanelData(); }
    static void Want(int32_t groups) { Options().controlData.immediAttackRank = groups; }
    // Gives 0 when nobody is found, so that a failed expectation shows a number instead of
    // crashing on a null pointer.
    static uint64_t Found() {
        const UnitBase* found = CharacterMgr::GetMainSearchTarget();
        return found ? found->GetSuid() : 0;
    }
    static UnitBase& Unit(uint64_t suid) { return *CharacterMgr::GetUnit(suid); }
};

}  // namespace

TEST_F(TargetScanTest, FindsWhomTheOptionsNameFirst) {
    EXPECT_EQ(Found(), kLeader);
    // The far wolf bites, not the near one, so distance can't explain that it comes first.
    Unit(kMe).TakeDamage({.attacker = &Unit(kFar), .hpLeft = 90});
    EXPECT_EQ(Found(), kFar) << "who bites goes before those with a name";
    world.Play(21, 0.5);
    EXPECT_EQ(Found(), kLeader) << "bites are forgotten";
    // With only this group left, neither bites nor grade count and the nearest wins: 5 m before 10
    // and 20.
    Want(kAny);
    EXPECT_EQ(Found(), kNear);
    // Spares the near wolf for 5 seconds. The next one by distance takes its place, and after 6
    // seconds the near one is back.
    CharacterMgr::AddAttackTargetReleaseInfo(kNear, 5);
    EXPECT_EQ(Found(), kFar);
    world.Play(6, 0.5);
    EXPECT_EQ(Found(), kNear);
}

TEST_F(TargetScanTest, LeavesToOthersWhatTheyFight) {
    Want(kAny);
    // Another player hits the near wolf, which matters only in manner mode: with it off the wolf
    // is still the first choice, with it on the search passes on to the one at 10 m. After 11
    // seconds without a further hit the wolf is free again.
    Unit(kNear).TakeDamage({.attacker = &Unit(kOther), .hpLeft = 50});
    Options().battleData.isMannerModeOn = false;
    EXPECT_EQ(Found(), kNear);
    Options().battleData.isMannerModeOn = true;
    EXPECT_EQ(Found(), kFar);
    world.Play(11, 0.5);
    EXPECT_EQ(Found(), kNear) << "nobody fights it any more";
}

TEST_F(TargetScanTest, PrefersWhomTheScanFound) {
    CharacterMgr::ScanUnits scan = CharacterMgr::GetScanTargets();
    ASSERT_GE(scan.size(), 3u);
    for (size_t i = 0; i < scan.size(); ++i) EXPECT_EQ(scan[i].Index, int(i) + 1);
    // Only the far wolf stays in the list that is adopted. By the options alone the leader would
    // be found, so finding the wolf proves that the list goes first.
    std::erase_if(scan, [](const auto& each) { return each.Unit->GetSuid() != kFar; });
    CharacterMgr::AddCachedScanUnitInfos(scan);
    EXPECT_EQ(Found(), kFar);
    EXPECT_EQ(CharacterMgr::GetScanUnitIndex(kLeader), -1);
    // Once the only listed unit is gone, the choice falls back to the order of the options.
    Remove(kFar);
    world.Play(0.1);
    EXPECT_EQ(Found(), kLeader);
}

TEST_F(TargetScanTest, HuntsInSilenceWhomeverThePlayerChoseInAPeacefulPlace) {
    constexpr uint32_t kStage = 9;
    tables.Set("Stage_Area", R"([{"TID": 1, "AreaType": 1}])");
    // One area of type 1 and radius 50 reaches well beyond the wolves and the other player, so
    // nobody is near enough and yet outside it.
    GameCoreGroupLowData::MapAreaDataDic(kStage) = {{.AreaTID = 1, .Radius = 50}};
    NetData::m_CurrentStageTid = kStage;
    InGameMapMgr::StartGame();
    world.Play(0.1);
    // Static, and set to 0 separately, so that the count starts anew if the test is repeated in
    // one process.
    static int toasts;
    toasts = 0;
    platform::TestBinds binds;
    binds.Answer(ports::ShowToastMessage, [](bool, std::string_view) { ++toasts; });
    Options().battleData.autoTargetRank = 0;
    CharacterMgr::SetAutoMode(true);
    // The player's own choice is another player, not a monster. Three seconds of auto play must
    // neither turn that into an attack nor show a message at each try.
    CharacterMgr::m_MainPlayer->SetTarget(kOther);
    world.Play(3, 0.1);
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetAttackTargetSuid(), 0u);
    EXPECT_EQ(toasts, 0);
    // Auto mode, the running stage and the area list outlive the fixture's own members, so they
    // are put back by hand.
    CharacterMgr::SetAutoMode(false);
    InGameMapMgr::Drop();
    GameCoreGroupLowData::MapAreaDataDic(kStage).clear();
}
