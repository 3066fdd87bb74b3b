/*
 * Checks that characters leave the list when their deletion falls due, and that choosing by place
 * copes with bad numbers. The server time starts at a fixed moment and the test moves the clock
 * itself, so the real date has no influence.
 */
#include "client/model/character/Characters.h"

#include <gtest/gtest.h>

#include "client/model/session/NetClientData.h"
#include "client/time/ServerTime.h"
#include "platform/scene/TestWorld.h"

using platform::DateTime;

namespace {

class CharactersTest : public testing::Test {
protected:
    platform::TestWorld world;
    const int64_t now = DateTime(2024, 3, 5).UnixMilliseconds();
    CharactersTest() { ServerTime::InitServerTime(now); }
    ~CharactersTest() { NetData::DestroyGameObject(); }

    void Add(uint64_t cuid, int64_t deleteDT) {
        auto record = protocol::New<razevazurov_urediv::CharSelectionInfo>();
        record->Cuid = cuid;
        record->CreateDT = 1700000000000;
        record->DeleteDT = deleteDT;
        NetData::AddCharacterInfo(record);
    }
};

}  // namespace

TEST_F(CharactersTest, ADeletedOneLeavesTheListWhenItsTimeHasCome) {
    Add(1, NetData::characterDT);
    // One millisecond too late, so it isn't even stored.
    Add(2, now - 1);
    Add(3, now + 5000);
    Add(4, 1700000000000);  // deleted when it was made: stays known
    EXPECT_EQ(NetData::GetCharSelectionInfo(2), nullptr);
    EXPECT_NE(NetData::GetCharSelectionInfo(4), nullptr);
    // Counts 1 and 3: character 4 is stored, but the list leaves it out as its time is past.
    EXPECT_EQ(NetData::GetCharacterInfos().size(), 2u);
    // Goes beyond the five seconds that character 3 had left.
    world.clock.Advance(6);
    EXPECT_EQ(NetData::GetCharacterInfos().size(), 1u);

    // Character 3 left only the list, not the map, so cancelling brings it back.
    NetData::OnDeleteCharacterCancel(3);
    EXPECT_EQ(NetData::GetCharacterInfos().size(), 2u);
    NetData::OnDeleteCharacter(1, now);
    EXPECT_EQ(NetData::GetCharSelectionInfo(1)->unityStateType, UnitStateType::DELETESTANDBY);
}

TEST_F(CharactersTest, APlaceBehindTheEndSelectsNothing) {
    Add(11, NetData::characterDT);
    Add(12, NetData::characterDT);
    EXPECT_EQ(NetData::GetCharactorCuid(1), 12u);
    for (int place : {2, -1}) EXPECT_EQ(NetData::GetCharactorCuid(place), ~uint64_t(0));
    // Still the place from the valid call.
    EXPECT_EQ(NetClientData::selectSlotIndex, 1);
}
