/*
 * Turns an unordered list of characters into the lobby's row of places, and words the time that a
 * deletion still leaves. The list is sorted before it is laid out, so a place and its character
 * share one index.
 */
#include "login/characters/CharacterSlots.h"

#include <algorithm>
#include <tuple>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"

std::vector<CharacterSlot> ArrangeSlots(std::vector<CharSelectionInfo> characters, int open, int most,
                                        bool isCreationClosed) {
    // DeleteDT decides first; among equals the minus sign puts the latest LastConnDT in front. The
    // list was passed by value, so the caller's order stays as it was.
    std::ranges::stable_sort(characters, {}, [](const CharSelectionInfo& character) {
        return std::tuple(character->DeleteDT, -character->LastConnDT);
    });
    std::vector<CharacterSlot> slots;
    slots.resize(size_t(std::max(0, most)));
    for (int i = 0; i < int(slots.size()); ++i) {
        CharacterSlot& slot = slots[size_t(i)];
        if (i >= open) {
            slot.state = CharSlotState::LOCK;
        } else if (i < int(characters.size())) {
            slot.character = characters[size_t(i)];
            slot.state =
                slot.character->DeleteDT > NetData::characterDT ? CharSlotState::DELETING : CharSlotState::SETTING;
        } else {
            slot.state = isCreationClosed ? CharSlotState::CREATLOCK : CharSlotState::OPEN;
        }
    }
    return slots;
}

std::string DeletionTimeText(int64_t deleteDT) {
    const int64_t left = (deleteDT - ServerTime::NowMilliseconds()) / 1000;
    if (left <= 0) return {};
    // With 102000 seconds left this gives 1 day, 28 % 24 = 4 hours and 1700 % 60 = 20 minutes.
    return GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0743", left / 86400, left / 3600 % 24, left / 60 % 60);
}
