/*
 * Checks how the fight data is trimmed, filtered, detailed and switched, through the same methods
 * that the views use. The fixture gives each test its own temporary folders and drops the model
 * afterwards, and Fight makes records that carry just an id and a result.
 */
#include "client/model/pvp/PvpRecords.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "platform/storage/Folders.h"

namespace {

struct PvpRecordsTest : testing::Test {
    platform::TemporaryFolders folders;
    PvPDataSet& fights = NetData::GetPvpData();
    // The data set is one for the whole process; without this, the fights of one test would be
    // counted in the next.
    ~PvpRecordsTest() { NetData::DestroyGameObject(); }

    static auto Fight(uint64_t gsn, int result) {
        auto record = protocol::New<PvPDataSet::PvpListInfo>();
        record->PvpListGsn = gsn;
        record->ePvpResult = projectvosk_enum::ePvpResult(result);
        return record;
    }
};

}  // namespace

TEST_F(PvpRecordsTest, TheNewestHundredStay) {
    RecordList<PvPDataSet::PvpListInfo> old;
    for (uint64_t gsn = 1; gsn <= 150; ++gsn) old.push_back(Fight(gsn, 1));
    fights.SetPvPDataSet({}, old);
    EXPECT_EQ(fights.pvpRecordInfoes.size(), 150u);
    fights.SaveDataPvPRecordList(Fight(151, 1));
    ASSERT_EQ(fights.pvpRecordInfoes.size(), 100u);
    // Of 151 records the first 51 went, so the oldest one left has the id 52.
    EXPECT_EQ(fights.pvpRecordInfoes.front()->PvpListGsn, 52u);
}

TEST_F(PvpRecordsTest, AreChosenByTheirResult) {
    for (int result : {0, 1, 2, 7}) fights.SaveDataPvPRecordList(Fight(result, result));
    // Only wins are asked for, so 0 and 2 drop out, while 7 passes as an unknown result. Its index
    // 3 is its place among the four stored records.
    auto chosen = fights.GetPvpRecordList(true, false, false);
    ASSERT_EQ(chosen.size(), 2u);
    EXPECT_EQ(chosen[0].result, PvPResultType::VICTORY);
    EXPECT_EQ(chosen[1].result, PvPResultType::NONE) << "one of an unknown kind is always shown";
    EXPECT_EQ(chosen[1].NetlistIndex, 3);
}

TEST_F(PvpRecordsTest, DetailsNameTheWinnerAndWhoHelped) {
    fights.SaveDataPvPRecordList(Fight(5, 1));
    auto detail = protocol::New<PvPDataSet::PvpDetailInfo>();
    for (uint32_t unit : {0, 12, 0}) protocol::Add(detail->AssistInfos).AssistorUnitId = unit;
    fights.SetInfoAboutDetailedPanelData(5, detail);
    ASSERT_EQ(fights.detailData.slotList.size(), 2u);
    EXPECT_EQ(fights.detailData.slotList[1].unit_id, 12u);
    // Set through the details and read from the list: both hold the same record.
    fights.SetInfoAboutPvpMockeryResult(99, 2);
    EXPECT_EQ(fights.pvpRecordInfoes[0]->PvpOptionCnt, 2u);
}

TEST_F(PvpRecordsTest, EachCharacterHasItsOwnMessages) {
    NetData::GetCharInfo().Cuid = 1;
    PvPDataSet::SetPvPMessageWin(false);
    EXPECT_FALSE(PvPDataSet::isPvPMessageWin());
    EXPECT_TRUE(PvPDataSet::isPvPMessageLose());
    // Changing the id is enough, since the key is made anew at each call.
    NetData::GetCharInfo().Cuid = 2;
    EXPECT_TRUE(PvPDataSet::isPvPMessageWin());
}
