/*
 * Declares an enchant page whose rolled options are kept apart from the piece's own until they are
 * confirmed, dropped or replaced. The overrides let code that knows just EnchantPage ask which
 * items and materials fit, learn whether something is pending, and run the attempt. The rolled
 * list is the shared state behind this: the pending query reads it directly, so there is no second
 * flag to keep in step.
 */
#pragma once
#include "features/enhancement/equipment/EnchantPage.h"
#include "features/enhancement/smelting/SmeltPage.h"
#include "ui/kit/RondoRect.h"
#include "views/enhance/UIOptionGaugeSlot.h"

namespace projectvosk_messages {
struct ResMagicEnchantEquip;
}

// Rolls magic options. They wait beside the piece's own until they are confirmed, or rolled again.
class MagicPage : public EnchantPage {
public:
    MagicPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);
    bool Offers(const NetData::EquipmentData& item) const override;
    bool OffersMaterial(uint32_t itemTid) const override;
    void Clear() override;
    void Prune() override;
    bool HasUnconfirmed() const override { return !rolled.empty(); }
    // Empties the local list and does no more: no request goes out and no widget is redrawn here.
    // HasUnconfirmed answers false straight afterwards.
    void DropUnconfirmed() override { rolled.clear(); }
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    // Members are built in declaration order after the EnchantPage base, so the base part is
    // complete when the widgets receive this.
    EnchantPair pair{this, "pair"};
    SmeltHeading currentHeading{this, "currentHeading", "CommonUI_1944"};
    ui::List<UIOptionGaugeSlot> currentList{this, "currentList"};
    SmeltHeading resultHeading{this, "resultHeading", "CommonUI_1933"};
    ui::List<UIOptionGaugeSlot> resultList{this, "resultList"};
    ui::Text selectText{this, "selectText", "EquipMagicEnchantText_0004"},
        enchantText{this, "enchantText", "EquipMagicEnchantText_0005"};
    ui::Text countText{this, "countText", "CommonUI_1954"}, countValue{this, "countValue"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button infoBtn{this, "infoBtn", "CommonUI_1955"}, confirmBtn{this, "confirmBtn", "CommonUI_1351"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_1943"};

private:
    void ShowOptions(ui::List<UIOptionGaugeSlot>& list, std::vector<MagicOption> options, bool addEffect);
    int64_t PowerNow() const;
    int64_t PowerThen() const;  // with what waits
    void OnRoll();
    void OnConfirm();
    void Take(const projectvosk_messages::ResMagicEnchantEquip& answer);
    platform::Task<void> AskWhatWaits();

    // Empty means that nothing waits.
    std::vector<MagicOption> rolled;
    bool confirms = false, hasChanged = false;
};
