/*
 * Deletes runes that were picked singly or by grade. The grade toggles add to or take from the
 * base panel's choice, and the choice in turn resets the toggles once it is empty. The second
 * panel reuses all of this but hands the picked runes to whoever opened it instead of sending a
 * request.
 */
#include "features/inventory/disposal/RuneDeletePanel.h"

#include "client/model/items/ItemHelper.h"
#include "client/requests/Items.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<RuneDeletePanel> factory;
static PanelFactory<UIRuneDeletePanel> pickFactory;

void RuneDeletePanel::AwakeInit() {
    PickPanel::AwakeInit();
    filter.menu = eInvenMenuType::Rune;
    filter.possible = ItemHelper::ReturnDeletePossible;
    for (int at = 0; at < SelectToggles.size(); ++at) {
        // Four toggles, so grades 1 to 4; higher ones have to be picked singly.
        const uint32_t grade = uint32_t(at) + 1;
        SelectToggles[at].Set(ItemHelper::GetGradeName(grade));
        SelectToggles[at].OnChange(ui::Sound::Toggle, [this, grade](bool on) { AllSelectItemByGrade(grade, on); });
    }
    sortBtn.SetActive(false);  // they stand by what they are
    DeleteButton.SetRole(Role::Danger);
    DeleteButton.OnClick(ui::Sound::Press, [this] { Confirm(); });
}

// Each rune has its own lock, so its serial number is asked for too.
bool RuneDeletePanel::Offers(const InvenSlotData& item) const { return !ItemHelper::GetLock(item.tid, item.gsn); }

void RuneDeletePanel::AllSelectItemByGrade(uint32_t grade, bool add) {
    const auto isOfGrade = [=](const InvenSlotData& item) { return item.GetItemGrade() == grade; };
    if (add) return TakeAll(isOfGrade);
    // Redraws only if something really left the choice.
    if (std::erase_if(chosen, isOfGrade)) ShowAll();
}

Routine RuneDeletePanel::DoAll(std::vector<InvenSlotData> items) {
    std::vector<uint64_t> serials;
    for (const InvenSlotData& item : items) serials.push_back(item.gsn);
    // All runes go in one request. Without a good answer the first one stands for the batch: if it
    // is gone, the deletion counts as done. The list must therefore not be empty, which the button
    // sees to.
    if (co_await MClient::OnReqDeleteRune(serials, {}, true).Soon() || !CountNow(items[0])) UIMgr::Say("CommonUI_1396");
    EventListner::TriggerEvent(events::ItemDelete);
}

void RuneDeletePanel::ChosenChanged() {
    DeleteButton.SetInteractable(!chosen.empty());
    // Silent, so that clearing the toggles doesn't call AllSelectItemByGrade again.
    if (chosen.empty())
        for (ui::Toggle& toggle : SelectToggles) toggle.SetOnSilent(false);
}

// Precious is what has been enchanted at all, or is of grade 5 or above.
bool UIRuneDeletePanel::IsPrecious(const InvenSlotData& item) const {
    constexpr uint32_t kLegend = 5;
    return item.enchant > 0 || item.GetItemGrade() >= kLegend;
}

Routine UIRuneDeletePanel::DoAll(std::vector<InvenSlotData> items) {
    // The action comes from LateInit. Nothing is awaited; co_return only makes this a coroutine,
    // as the base class demands.
    deleAction(items);
    co_return;
}
