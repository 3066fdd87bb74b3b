#pragma once
#include <span>

#include "client/model/items/InvenSlotData.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Reply.h"
#include "protocol/message_item.h"
#include "ui/panel/Doors.h"
#include "views/enhance/Staging.h"

// One attempt at a piece of equipment: how it was before, and what came of it.
struct EnchantResult {
    static EnchantResult Before(uint64_t gsn);
    void Take(const Reply<projectvosk_messages::ResEnchantEquip>& reply);  // without an answer, as it is now

    InvenSlotData item;                             // before
    RecordList<NetData::PresetData> presets;        // that wore it
    protocol::Shared<NetData::EquipmentData> left;  // none: it was destroyed
    uint32_t after = 0;                             // its grade
    bool isSafe = false, isWeapon = false;
    Outcome outcome = Outcome::Failure;
    std::vector<InvenSlotData> rewards;  // what is left of a destroyed one
};

// In place, without a window of its own.
std::span<const Staging> EnchantStagings();
std::span<const Staging> BeforeTheOutcome();  // the same for all
const char* TextOf(Outcome outcome);          // a key
// Grades that the game's makers count.
void SendEnchantMilestone(const EnchantResult& result, bool isGroup);

// Returns when the player has seen all. As cards they are turned one by one.
platform::Routine ShowEnchantResults(std::vector<EnchantResult> results, bool asCards);
platform::Routine ShowArtefactResult(EnchantResult result);

class UIEnchantResultPanel;
template <>
struct OpenArgs<UIEnchantResultPanel> : Takes<std::vector<EnchantResult>, bool> {};
class UIArtefactResultPanel;
template <>
struct OpenArgs<UIArtefactResultPanel> : Takes<std::vector<EnchantResult>, bool> {};

// What an attribute was, and what it is: type and grade.
struct AttributeChange {
    uint32_t typeBefore = 0, gradeBefore = 0, type = 0, grade = 0;
    const char* titleKey = "";
};
std::string AttributeText(uint32_t type, uint32_t grade);  // "Fire 2", in its colour
class UIElementResultPanel;
template <>
struct OpenArgs<UIElementResultPanel> : Takes<AttributeChange> {};

// What each grade of a piece adds.
class UIEquipEnchantInfoPanel;
template <>
struct OpenArgs<UIEquipEnchantInfoPanel> : Takes<InvenSlotData> {};
// What a magic scroll may give to a piece.
class UIEquipSpellInfoPanel;
template <>
struct OpenArgs<UIEquipSpellInfoPanel> : Takes<InvenSlotData, InvenSlotData> {};
