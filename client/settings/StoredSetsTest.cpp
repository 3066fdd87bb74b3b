/*
 * Tests the stored choices through their public functions: separate lists per character,
 * duplicates, replaced records, unreadable data and the exchange with the server. The fixture
 * answers the main player port with cuid, so a test changes character just by assigning another
 * number. Reload stands for a restart of the program.
 */
#include "client/settings/StoredSets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Login.h"
#include "client/model/Model.h"
#include "client/model/contents/GameOptions.h"
#include "client/requests/TestServer.h"
#include "core/PlayerPrefsData.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"

using namespace InGameHelper;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct StoredSetsTest : testing::Test, platform::TestBinds {
    // Static, because the answer to the port is a lambda without captures. It therefore outlives a
    // test, and the constructor sets it back to 7.
    static inline uint64_t cuid = 0;
    platform::TemporaryFolders folders;

    StoredSetsTest() {
        cuid = 7;
        Answer(ports::GetMainPlayer, [] { return ports::MainPlayer{.cuid = cuid}; });
        platform::StoredSettings::Reload();
    }
    ~StoredSetsTest() {
        NetData::DestroyGameObject();
        platform::StoredSettings::DeleteAll();
    }
};

TEST_F(StoredSetsTest, EachCharacterHasItsOwnBookmarks) {
    EXPECT_TRUE(WorldMapBookmarkSettingDataSet::SetBookmark(30));
    EXPECT_TRUE(WorldMapBookmarkSettingDataSet::SetBookmark(20));
    cuid = 8;
    EXPECT_FALSE(WorldMapBookmarkSettingDataSet::IsBookmark(30));
    EXPECT_TRUE(WorldMapBookmarkSettingDataSet::SetBookmark(40));

    // From here on the lists have to come from storage, which proves that SetBookmark saved them.
    platform::StoredSettings::Reload();  // the program began anew
    cuid = 7;
    // Marked as 30, then 20, yet listed in ascending order.
    EXPECT_THAT(WorldMapBookmarkSettingDataSet::GetAutoRegistData(), ElementsAre(20, 30));
    // A second call for a marked area takes the mark away, hence false.
    EXPECT_FALSE(WorldMapBookmarkSettingDataSet::SetBookmark(20));
    cuid = 8;
    EXPECT_THAT(WorldMapBookmarkSettingDataSet::GetAutoRegistData(), ElementsAre(40));
}

TEST_F(StoredSetsTest, ACollectionThatWasMarkedTwiceStaysMarkedOnce) {
    // Leaves 3, 5, 5 in the list; the removal below takes only one of the fives.
    for (const uint32_t tid : {5u, 3u, 5u}) ItemCollectionBookmarkDataSet::AddTid(tid);
    ItemCollectionBookmarkDataSet::RemoveTid(5);
    EXPECT_THAT(ports::ItemCollectionBookmarks(), ElementsAre(3, 5));
}

TEST_F(StoredSetsTest, ACrestHasOneRecordOfLocks) {
    CrestRefineOptionLockList::AddData({.Gsn = 1, .optionLockIndexList = {{10, 2}}});
    CrestRefineOptionLockList::AddData({.Gsn = 2, .optionLockIndexList = {{20, 4}}});
    // Replaces the first record for crest 1 instead of joining it, and moves that crest behind
    // crest 2.
    CrestRefineOptionLockList::AddData({.Gsn = 1, .optionLockIndexList = {{11, 3}, {12, 1}}});
    cuid = 8;
    EXPECT_THAT(CrestRefineOptionLockList::GetDataList(), IsEmpty());
    cuid = 7;
    EXPECT_THAT(CrestRefineOptionLockList::GetLockData(1), ElementsAre(OptionLock{11, 3}, OptionLock{12, 1}));
    EXPECT_EQ(CrestRefineOptionLockList::GetDataList().back().Gsn, 1u);
    CrestRefineOptionLockList::RemoveData(1);
    EXPECT_THAT(CrestRefineOptionLockList::GetLockData(1), IsEmpty());
}

TEST_F(StoredSetsTest, WhatWasStoredInsteadCountsAsMissing) {
    cuid = 9;
    // Puts a plain text where a list of numbers belongs, before anything in this test has read
    // character 9's list. Reading must give an empty list, and marking must still work afterwards.
    PlayerPrefsData::SetPrefabUtilityData("defaultPackageKey.WorldMapBookmarkSettingRegistList_9", std::string("no"));
    EXPECT_THAT(WorldMapBookmarkSettingDataSet::GetAutoRegistData(), IsEmpty());
    EXPECT_TRUE(WorldMapBookmarkSettingDataSet::SetBookmark(1));
}

TEST_F(StoredSetsTest, TheServerKeepsWhatIsNotSold) {
    platform::TestWorld world;
    TestServer server;
    // Mixes good numbers with a letter, a number with a letter behind it and a space at the end.
    // Only 7 and 9 may survive.
    NetData::strClientDataSellShop = "7 x 9 12a ";
    // Runs the hook that StoredSets registers for after login, which calls LoadData.
    LoginHook::RunAll(LoginHook::After, {});
    EXPECT_THAT(AutoSaleSettingDataSet::GetAutoRegistData(), ElementsAre(7, 9));
    AutoSaleSettingDataSet::AddAutoKeepTid({12, 3, 5});
    world.Frame();
    // The request and the local text must agree, both sorted by number.
    EXPECT_EQ(server.Last<projectvosk_messages::ReqSaveClientData>().save_data, "3 5 12");
    EXPECT_EQ(*NetData::strClientDataSellShop, "3 5 12");
}

}  // namespace
