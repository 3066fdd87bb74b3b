#pragma once
#include "features/enhancement/crest/CrestPage.h"
#include "features/enhancement/crest/CrestSlots.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/UICommonPreset.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

namespace projectvosk_messages {
struct ResError;
}

// A set that worn crests belong to, or what a crest in a sub slot gives.
struct CrestEffectSlot : ui::View {
    CrestEffectSlot() { countText.SetAlign(ui::Along::Right); }
    ui::Text nameText{this, "nameText"}, countText{this, "countValue"}, effectText{this, "statsDesc"};
};

// What all that is worn gives, and where it comes from.
class CrestTotals : public ui::View {
public:
    using View::View;
    ui::Text totalText{this, "totalText"};
    RondoRect<UINameValuePairSlot> totalList{this, "totalList"};
    ui::Text totalEmptyText{this, "totalEmptyText", "CommonUI_1793"};
    ui::Text effectText{this, "effectText"};
    RondoRect<CrestEffectSlot> effectList{this, "effectList"};
    ui::Text effectEmptyText{this, "effectEmptyText", "CommonUI_1793"};
};

// The slots of attack, defence and utility, or the sub slots, in which only a crest's sub-options count: wears crests,
// takes them off, opens slots.
class CrestSlotPage : public ui::Section, public CrestPage, public TryingPage {
public:
    CrestSlotPage(UICrestPanel* window, const char* name, const char* titleKey, bool isSub);

    bool Lists(const NetData::CrestInfoData& crest) const override;
    bool IsChosen(uint64_t gsn) const override;  // it is worn
    void Take(uint64_t gsn) override;
    void Clear() override { pressed = 0; }
    const char* TakeKey() const override { return "CommonUI_1180"; }
    void Show() override;
    bool MayTry() override { return false; }
    platform::Task<bool> Attempt() override { co_return false; }

    UICommonPreset commonPreset{this, "commonPreset"};
    ui::Many<CrestSlotRow, 3> slotRows{this, "slotRows"};
    UICommonCombatPower combatPower{this, "combatPower"};
    CrestTotals totals{this, "totals"};

private:
    using eEquipSlotType = crests::eEquipSlotType;
    struct Effect {
        std::string name, count, text;
    };
    std::vector<eEquipSlotType> Kinds() const;
    std::vector<Effect> Sets() const;
    std::vector<Effect> SubEffects() const;
    void Press(eEquipSlotType type, uint32_t index);
    void AskToOpen(eEquipSlotType type, uint32_t index);
    void Open(eEquipSlotType type, uint32_t costItem);
    void ShineAt(eEquipSlotType type, uint32_t index);
    void Changed(const projectvosk_messages::ResError* error);

    UICrestPanel& window;
    const bool isSub;
    uint64_t pressed = 0;  // the serial in the slot that was pressed last
    OneRequest opening;
};
