#pragma once
#include "features/enhancement/equipment/EnchantPage.h"
#include "ui/kit/RondoRect.h"

struct EnchantResult;

// One scroll for each of many pieces. A pass takes those that stand lowest, or with a curse scroll all that it can
// lower.
class GroupPage : public EnchantPage {
public:
    GroupPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);
    bool Offers(const NetData::EquipmentData& item) const override;
    bool OffersMaterial(uint32_t itemTid) const override;
    bool IsChosen(const InvenSlotData& thing) const override;
    bool Toggle(const InvenSlotData& thing) override;
    void Clear() override;
    void Prune() override;
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void Ended() override;

    RondoRect<InvenObject> slots{this, "slots"};
    ui::Button autoGroupBtn{this, "autoGroupBtn", "CommonUI_0507"}, settingBtn{this, "settingBtn", "CommonUI_1945"};
    InvenObject scrollSlot{this, "scrollSlot"};
    ui::Text scrollNameText{this, "scrollNameText"};
    FontColor cautionText{this, "cautionText"};
    UIEnchantSet targets{this, "targets"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button autoEnchantBtn{this, "autoEnchantBtn", "CommonUI_0078"},
        autoStopBtn{this, "autoStopBtn", "CommonUI_0079"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    std::vector<const NetData::EquipmentData*> Items() const;
    std::vector<uint64_t> NextPass() const;  // who gets a scroll
    Price PriceOf(std::span<const uint64_t> pass) const;
    bool IsForCurse() const;
    bool IsSafe(uint32_t grade) const;  // for all of them, until that grade; 0: the next step
    void OfferOthers(uint32_t tid);
    void AutoSelect();
    void ShowSlots();
    void Stage(const EnchantResult& result);

    std::vector<uint64_t> pieces;
    bool hasBegun = false;  // a run: only its first pass asks whether they may be lost
};
