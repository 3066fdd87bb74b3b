/*
 * Types a list of command lines into GMCommand against a test server and checks for each the text
 * given back and the message sent. Small item tables give categories 1 to 7 one item each, so the
 * choice of request can be followed by id. Lines that must send nothing include unknown ids,
 * unreadable amounts and a grade above the limit.
 */
#include "tools/gm/GMCommand.h"

#include <gtest/gtest.h>

#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_gm.h"

using Vud::MessageType;

TEST(GMCommand, AsksForEachCategoryInItsOwnWay) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    // Each TID equals its category, so "item tid 4" also means category 4.
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 1}, {"TID": 2, "ItemCategory": 2}, {"TID": 3, "ItemCategory": 3},
                                {"TID": 4, "ItemCategory": 4}, {"TID": 5, "ItemCategory": 5}, {"TID": 6, "ItemCategory": 6},
                                {"TID": 7, "ItemCategory": 7}])");
    // The limit of 10 lets grade 7 through and stops 11.
    tables.Set("Item_Equip", R"([{"TID": 4, "MaxEnchantGrade": 10, "PowerGroup": 40}])");
    TestServer server;
    GMCommand command;
    const struct {
        const char *typed, *returned;
        MessageType sent;  // 0: nothing
        uint64_t number = 0;
    } cases[] = {
        {"item tid 1 5", "item tid 1 5", MessageType::req_GMCommand_AddStackableItem, 5},
        {"item tid 2", "item tid 2", MessageType::req_GMCommand_AddStackableItem, 1},
        {"item tid 3 5", "item tid 3 5", MessageType::req_GMCommand_AddUniqueItem},
        {"item TID 4 7", "item tid 4 7", MessageType::req_GMCommand_AddEquip, 7},
        {"item tid 4", "item tid 4", MessageType::req_GMCommand_AddEquip, 1},
        {"item tid 4 11", "item tid 4 11", {}},
        {"item tid 5", "item tid 5", {}},
        {"item tid 6", "item tid 6", MessageType::req_GMCommand_AddCrest},
        {"item tid 7 3", "item tid 7 3", MessageType::req_GMCommand_AddAccessory},
        {"item equip 4 5", "item equip 4 5", {}},
        {"item tid", "item tid", {}},
        {"item tid 99", "item tid 99", {}},
        {"item tid 2 many", "item tid 2 many", {}},
        {"item  tid 2", "item  tid 2", {}},
        {"ITEM tid 2", "", {}},
        {"give item 2", "give item 2", {}},
    };
    for (const auto& [typed, returned, sent, number] : cases) {
        SCOPED_TRACE(typed);
        // Emptied for each case, or messages of earlier lines would count in the size check.
        server.sent.clear();
        EXPECT_EQ(command.SetCommand(typed), returned);
        // A case with {} holds the zero MessageType and expects no message; the others expect
        // exactly one.
        ASSERT_EQ(server.sent.size(), sent == MessageType() ? 0u : 1u);
        if (server.sent.empty()) continue;
        EXPECT_EQ(server.sent[0].type, sent);
        using namespace projectvosk_messages;
        // The number is compared only for stacks and gear; for other requests the message type is
        // all that is checked.
        if (sent == MessageType::req_GMCommand_AddStackableItem)
            EXPECT_EQ(server.Last<ReqGMCommand_AddStackableItem>().Cnt, number);
        if (sent == MessageType::req_GMCommand_AddEquip)
            EXPECT_EQ(server.Last<ReqGMCommand_AddEquip>().EnchantGrade, number);
    }
}
