/*
 * Tests giving and taking on a character made anew for each test, using the real item and level
 * tables. The calls go through an Owner without a player, so the tests look at the character's
 * records, the returned records and the refusals, not at notices.
 */
#include "practice/game/Giving.h"

#include <gtest/gtest.h>

#include <set>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/LevelTable.h"
#include "practice/TestPractice.h"
#include "practice/TestRefusal.h"
#include "practice/game/lobby/Lobby.h"

using namespace practice;

namespace {

constexpr uint32_t kPotion = 220101, kSword = 101001;

class GivingTest : public testing::Test {
protected:
    // The character goes through the same filling as a new one, so it starts with gear and
    // presets. The server takes ownership of it, and the plain pointer kept here refers to the
    // character that it holds.
    GivingTest() {
        PracticeServer& server = *practice.server;
        Account& account = server.accounts.SignIn(5, "7");
        auto made = std::make_unique<Character>();
        made->state.CharInfo.Ensure().NickName = "Otter";
        FillNewCharacter(server, *made, account, *GameCoreGroupLowData::GetCharacterByTid(201));
        character = &server.accounts.AddCharacter(account, std::move(made));
    }
    Owner Otter() { return {*practice.server, *character}; }

    TestPractice practice;
    Character* character;
};

}  // namespace

TEST_F(GivingTest, CountsStacks) {
    // A new character may have some already, so the counts below are relative to this.
    const uint64_t before = CountOf(*character, kPotion);
    const auto first = GiveStack(Otter(), kPotion, 3);
    GiveStack(Otter(), kPotion, 4);
    EXPECT_EQ(first->Cnt, before + 3) << "what was told stays true for its moment";
    // 3 and 4 were added, so taking `before` + 5 leaves 2. The refused 3 that follows must not
    // touch them, or the next take of 2 would fail.
    EXPECT_EQ(TakeStack(Otter(), kPotion, before + 5)->Cnt, 2u);
    EXPECT_EQ(RefusalOf([&] { TakeStack(Otter(), kPotion, 3); }), eServerErrorCode::NotEnoughStackItem);
    EXPECT_EQ(TakeStack(Otter(), kPotion, 2)->Cnt, 0u);
    GiveStack(Otter(), kPotion, ~0ull);
    EXPECT_GT(GiveStack(Otter(), kPotion, 5)->Cnt, 1u << 30) << "never over the edge";
    EXPECT_EQ(RefusalOf([&] { GiveStack(Otter(), kSword, 1); }), eServerErrorCode::WrongItemCategory);
    EXPECT_EQ(RefusalOf([&] { GiveStack(Otter(), 4711, 1); }), eServerErrorCode::ItemDataNotFound);
}

TEST_F(GivingTest, DrawsThePowerOfGearThatComesLater) {
    std::set<uint32_t> first, found;
    for (const auto& item : character->state.EquipmentInfos) first.insert(item->PowerId);
    // The range is 1 to 3. If each is equally likely, the chance that one of them is missing after
    // 100 draws is below one in 10^17.
    for (int i = 0; i < 100; ++i) found.insert(GiveEquipment(Otter(), kSword)->PowerId);
    EXPECT_EQ(first, std::set<uint32_t>{1});
    EXPECT_EQ(found, (std::set<uint32_t>{1, 2, 3}));
    EXPECT_EQ(GiveEquipment(Otter(), kSword, 0, 2)->PowerId, 2u);
}

TEST_F(GivingTest, TakesOnlyWhatLiesFree) {
    ResultGetItem got;
    GiveItem(Otter(), kSword, 2, got);
    ASSERT_EQ(got.recv_equip_array.size(), 2u);
    // This locks the character's own piece, because the answer holds the same record as the list.
    got.recv_equip_array[1]->IsLock = true;
    ResultDelItem gone;
    const auto take = [&](uint64_t gsn) { return RefusalOf([&] { TakeItem(Otter(), gsn, gone); }); };
    EXPECT_EQ(take(character->state.Preset->Equips.at(0)->Gsn), eServerErrorCode::ItemEquiped);
    EXPECT_EQ(take(got.recv_equip_array[1]->Gsn), eServerErrorCode::IsLocked);
    EXPECT_EQ(take(got.recv_equip_array[0]->Gsn), eServerErrorCode::ErrorNone);
    // The first take removed it, so the same serial isn't found a second time, and `gone` must
    // still hold it once only.
    EXPECT_EQ(take(got.recv_equip_array[0]->Gsn), eServerErrorCode::ItemNotFoundInInven);
    EXPECT_EQ(gone.EquipGsns, std::vector<uint64_t>{got.recv_equip_array[0]->Gsn});
}

TEST_F(GivingTest, RaisesTheLevelOnceForEachHeight) {
    const auto expOf = [](uint32_t level) { return int64_t(GameCoreGroupLowData::GetLevelByLevel(level)->TotalExp); };
    const auto& info = character->Info();
    GiveExp(Otter(), expOf(3));
    EXPECT_EQ(info.MaxAchieveLevel, 3u);
    const uint32_t points = info.StatPoint;
    // 10 more than the character has, so the loss has to stop at 0. The highest level stays at 3,
    // and climbing back gives no points.
    GiveExp(Otter(), -expOf(3) - 10);
    EXPECT_EQ(info.Exp, 0u);
    GiveExp(Otter(), expOf(3));
    EXPECT_EQ(info.StatPoint, points) << "none for a level that was lost and won again";
    GiveExp(Otter(), INT64_MAX);
    // The gain stops at the table's highest total, so the present level and the highest one
    // reached are the same.
    EXPECT_EQ(GameCoreGroupLowData::GetLevelByTotalExp(info.Exp), info.MaxAchieveLevel);
}
