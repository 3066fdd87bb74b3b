#pragma once
#include "client/model/items/InvenSlotData.h"
#include "features/enhancement/EnhanceWindow.h"
#include "gamedata/Types.h"
#include "rules/items/Price.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/Section.h"
#include "views/enhance/UIEnchantSet.h"
#include "views/items/UICommonCombatPower.h"

class EquipEnchantPanelNew;

// A piece and what it is treated with, side by side.
class EnchantPair : public ui::View {
public:
    using View::View;
    void Show(const std::optional<InvenSlotData>& item, const std::optional<InvenSlotData>& material);

    InvenObject equipSlot{this, "equipSlot"};
    ui::Icon plusIcon{this, "plusIcon"};
    InvenObject scrollSlot{this, "scrollSlot"};
    FontColor nameText{this, "nameText"};
    ui::Text gradeText{this, "gradeText"};
};

// A tab of the window: what goes together on it, what that would make, and an attempt at it.
class EnchantPage : public ui::Section, public TryingPage {
public:
    EnchantPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);

    // ---- what the bag beside it offers now
    virtual bool Offers(const NetData::EquipmentData& item) const = 0;
    virtual bool OffersMaterial(uint32_t itemTid) const = 0;

    // ---- what is chosen
    virtual bool IsChosen(const InvenSlotData& thing) const;
    // Takes it or lets it go. Answers whether the bag should show the other list next.
    virtual bool Toggle(const InvenSlotData& thing);
    virtual void Clear();
    virtual void Prune();  // what is gone, locked or used up is no longer chosen
    virtual bool HasUnconfirmed() const { return false; }
    virtual void DropUnconfirmed() {}

    NetData::EquipmentData* Target() const { return NetData::GetEquipmentInfo(target); }
    uint64_t target = 0;    // a serial
    uint32_t material = 0;  // an item id
    uint32_t ranOut = 0;    // the one that was chosen until it was used up

protected:
    void ShowPair(EnchantPair& pair);
    static uint32_t ItemTypeOf(uint32_t tid);  // weapon, armour; 0: unknown
    // Until which grade a series goes on, of those that aren't reached yet.
    void ShowGoals(UIEnchantSet& targets, uint32_t reached, uint32_t most);
    static void ShowPrice(UISimpleCostGroup& group, const Price& price, uint32_t besides = 0);
    // What is missing is said at the press.
    void ShowTryButton(ButtonComponent& button, bool isPossible) const;
    // Leads to where the first missing thing comes from.
    static bool CanPay(const Price& price);

    EquipEnchantPanelNew& window;
    uint32_t goal = 0;  // at which a series stops; 0: none is chosen
};

// While it lives the player hears nothing of a changed combat power: where something can be lost, that would tell how
// the attempt ends.
struct QuietPower {
    explicit QuietPower(bool isQuiet = true);
    ~QuietPower();
    QuietPower(const QuietPower&) = delete;
};
