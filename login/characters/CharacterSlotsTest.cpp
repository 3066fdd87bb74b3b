/*
 * Checks the order and the states that ArrangeSlots gives, by writing five places as one short
 * line of text and comparing that.
 */
#include "login/characters/CharacterSlots.h"

#include <gmock/gmock.h>

using enum CharSlotState;

static std::string Show(const std::vector<CharSelectionInfo>& characters, int open, bool isCreationClosed = false) {
    std::string text;
    for (const CharacterSlot& slot : ArrangeSlots(characters, open, 5, isCreationClosed)) {
        // Indexed by CharSlotState, so the order has to follow the enum. SETTING adds nothing
        // before the Cuid and DELETING adds a minus: "-1" is character 1 awaiting deletion.
        constexpr const char* kStates[] = {"?", "free", "locked", "", "-", "closed"};
        text += kStates[size_t(slot.state)];
        if (HasCharacter(slot.state)) text += std::to_string(slot.character->Cuid);
        text += ' ';
    }
    return text;
}

TEST(CharacterSlots, WhoPlayedLastComesFirstAndWhoIsToBeDeletedLast) {
    std::vector<CharSelectionInfo> characters;
    const auto add = [&](uint64_t cuid, int64_t lastPlayed, int64_t deletion = NetData::characterDT) {
        auto& record = characters.emplace_back(protocol::New<razevazurov_urediv::CharSelectionInfo>());
        record->Cuid = cuid;
        record->LastConnDT = lastPlayed;
        record->DeleteDT = deletion;
    };
    // One past characterDT is enough to count as DELETING, and it outweighs the latest LastConnDT
    // of the three.
    add(1, 900, NetData::characterDT + 1);
    add(2, 100);
    add(3, 500);

    EXPECT_EQ(Show(characters, 4), "3 2 -1 free locked ");
    EXPECT_EQ(Show(characters, 4, true), "3 2 -1 closed locked ");
    EXPECT_EQ(Show(characters, 2), "3 2 locked locked locked ") << "no places for more";
    // Nine open places still give five, since the list's length comes from the other limit.
    EXPECT_EQ(Show({}, 9), "free free free free free ");
}
