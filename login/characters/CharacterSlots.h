#pragma once
#include <vector>

#include "client/model/character/Characters.h"

enum class CharSlotState : uint8_t {
    NONE,
    OPEN,  // free
    LOCK,  // not the player's yet
    SETTING,
    DELETING,   // its character can still be kept
    CREATLOCK,  // free, but the server takes no new characters
    MAX
};

// A place in the lobby's list of characters.
struct CharacterSlot {
    CharSlotState state = CharSlotState::NONE;
    CharSelectionInfo character;  // of SETTING and DELETING
};

constexpr bool HasCharacter(CharSlotState state) {
    return state == CharSlotState::SETTING || state == CharSlotState::DELETING;
}

// Who played last comes first, whoever is to be deleted last. Characters beyond the open places aren't listed.
std::vector<CharacterSlot> ArrangeSlots(std::vector<CharSelectionInfo> characters, int open, int most,
                                        bool isCreationClosed);
// "1 d 4 h 20 min left"; empty when the time has run out.
std::string DeletionTimeText(int64_t deleteDT);
