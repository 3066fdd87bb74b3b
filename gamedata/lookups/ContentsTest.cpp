/*
 * Tests when menus and equipment slots open, with small tables written as JSON and a made-up
 * player. The fixture answers the ports from the global player, so a test sets its fields and then
 * calls the look-ups. Messages are collected in the player as well, which lets a test compare the
 * exact text and the error flag.
 */
#include "gamedata/lookups/Contents.h"

#include <gmock/gmock.h>

#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"

using namespace GameCoreGroupLowData;

namespace {

struct Player {
    uint32_t level = 0, guildLevel = 0;
    bool inGuild = false;
    std::vector<std::string> toasts;
};
// Global because the lambdas that answer the ports capture nothing.
Player player;

struct ContentsTest : testing::Test, platform::TestBinds {
    ContentsTest() {
        // GoogleTest builds a new fixture for each test, so this keeps one test's levels and
        // messages out of the next.
        player = {};
        Answer(ports::CharacterLevel, [] { return player.level; });
        Answer(ports::IsInGuild, [] { return player.inGuild; });
        Answer(ports::GuildLevel, [] { return player.guildLevel; });
        Answer(ports::ShowToastMessage, [](bool isError, std::string_view text) {
            // An error message is stored with "! " in front, so one string shows both the flag and
            // the text.
            player.toasts.push_back((isError ? "! " : "") + std::string(text));
        });
    }
    std::vector<std::string> ToastsOf(eContentsType type) {
        // Clears earlier messages first, so the result holds only those of this one call.
        player.toasts.clear();
        GetContentsIsOpenByContentsType(type, true);
        return player.toasts;
    }
    gamedata::TestTables tables;
};

TEST_F(ContentsTest, MenusOpenWithTheirCondition) {
    tables
        .Set("ContentsMenuOpen", R"([
        {"TID": 1, "ContentsType": 139, "OpenCoditionType": 1, "OpenCoditionValue": 20, "ContentsLocale": "Record", "ContentsMenuPreInfo": 1},
        {"TID": 2, "ContentsType": 140, "OpenCoditionType": 2, "OpenCoditionValue": 3, "ContentsMenuPreInfo": 2},
        {"TID": 3, "ContentsType": 141, "OpenCoditionType": 1, "OpenCoditionValue": 20, "ContentsMenuHide": 1}])")
        .Set("Locale", R"([{"TID": "CommonSMG_0053", "Text": "{0} opens at {1}"}, {"TID": "Record", "Text": "Records"},
                           {"TID": "CommonUI_0860", "Text": "no guild"}, {"TID": "CommonUI_0861", "Text": "guild level"}])");
    using enum eContentsOpenState;
    // The player still has level 0 and no guild. The first two rows fail their conditions and
    // differ by ContentsMenuPreInfo: 1 gives Dim, 2 gives Hide.
    EXPECT_EQ(GetContentsStateByContentsType(eContentsType::PvPRecord), Dim);
    EXPECT_EQ(GetContentsStateByContentsType(eContentsType::Guild), Hide);
    // Hidden by ContentsMenuHide, not by its condition. The next type, Making, has no row and is
    // therefore open.
    EXPECT_EQ(GetContentsStateByContentsType(eContentsType::ExchangeMarket), Hide);
    EXPECT_EQ(GetContentsStateByContentsType(eContentsType::Making), Open);
    EXPECT_THAT(ToastsOf(eContentsType::PvPRecord), testing::ElementsAre("Records opens at 20"));
    EXPECT_THAT(ToastsOf(eContentsType::Guild), testing::ElementsAre("! no guild"));
    // The level is too low here too, but a hidden menu answers before its condition is checked.
    EXPECT_THAT(ToastsOf(eContentsType::ExchangeMarket), testing::IsEmpty());

    // Level 20 just meets the first row. Guild level 2 is one short of 3, so the message changes
    // from the missing guild to its level.
    player = {.level = 20, .guildLevel = 2, .inGuild = true, .toasts = {}};
    EXPECT_EQ(GetContentsStateByContentsType(eContentsType::PvPRecord), Open);
    EXPECT_THAT(ToastsOf(eContentsType::Guild), testing::ElementsAre("! guild level"));
    player.guildLevel = 3;
    EXPECT_TRUE(GetContentsIsOpenByContentsType(eContentsType::Guild));
    EXPECT_EQ(GetContentsOpenLvByContentsType(eContentsType::PvPRecord), 20u);
    // This row asks for a guild level, so there is no character level to report.
    EXPECT_EQ(GetContentsOpenLvByContentsType(eContentsType::Guild), 0u);
}

TEST_F(ContentsTest, EquipmentSlotsOpenWithTheLevel) {
    tables.Set("Character_EquipItemSlot",
               R"([{"TID": 1, "EquipSlotType": 9, "OpenCoditionValue": 30, "EquipSlotOpen": 1},
                                              {"TID": 2, "EquipSlotType": 10}])");
    player.level = 29;
    // Slot 8 has no row and is open, slot 9 lacks one level, and slot 10 has no open flag and
    // stays closed.
    for (auto [slot, isOpen] : {std::pair(8, true), {9, false}, {10, false}})
        EXPECT_EQ(CheckEquipItemSlotState(slot), isOpen) << slot;
    player.level = 30;
    EXPECT_TRUE(CheckEquipItemSlotState(9));
    // The same missing row that leaves slot 8 usable gives the highest possible number as its
    // level limit.
    EXPECT_EQ(GetCharacterEquipItemSlotLvLimit(8), UINT32_MAX);
}

}  // namespace
