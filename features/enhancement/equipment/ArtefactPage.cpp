/*
 * Enchants an artefact by using up unenchanted ones of the item group it needs. Show draws the
 * target with its next step, chances and price; MayTry checks that there is a target, a next step,
 * enough material and the means to pay; Attempt sends the first entries of Materials and plays the
 * result. All three work out the need from the target's present grade. A waiting sound starts in
 * Show, and Hush has to end it when the target goes or the result comes.
 */
#include "features/enhancement/equipment/ArtefactPage.h"

#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/requests/Items.h"
#include "features/enhancement/equipment/EquipAnswers.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/results/EnchantResults.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/EquipEnchant.h"
#include "startup/sound/SoundMgr.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using ItemHelper::ArtefactNeed;

static constexpr uint32_t kWaits = 50241;  // goes on as long as an artefact lies there

ArtefactPage::ArtefactPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : EnchantPage(window, name, titleKey) {
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    // The constructor's parameter has the same name as the member and hides it, hence the explicit
    // this.
    enchantBtn.OnClick([this] { this->window.Try(false); });
    ui::MarkForTutorial(enchantBtn, {.button = "EquipEnchantArte_Btn_Enchant",
                                     .tag = "EquipEnchantPanelNewArteEnchantGroup_Btn_Enchant"});
    ui::MarkForTutorial(*this, {.tag = "EquipEnchantPanelNewArteEnchantGroup_info"});
}

void ArtefactPage::Clear() {
    EnchantPage::Clear();
    Hush();
}
void ArtefactPage::Hush() {
    // Asks only for a sound manager that already exists, and does nothing if there is none.
    if (SoundMgr::Existing()) SoundMgr::Existing()->OnStopBySoundTid(kWaits);
}

bool ArtefactPage::Offers(const NetData::EquipmentData& item) const {
    return ItemHelper::IsArtefact(item.Tid) && GetItemEquipByTid(item.Tid);
}
bool ArtefactPage::Toggle(const InvenSlotData& thing) {
    EnchantPage::Toggle(thing);
    // The base does the choosing, but its answer is dropped: the caller gets false whatever
    // happened.
    return false;
}

std::vector<uint64_t> ArtefactPage::Materials() const {
    const NetData::EquipmentData* item = Target();
    const ArtefactNeed need = item ? ItemHelper::GetArtefactNeed(item->Tid, item->EnchantGrade) : ArtefactNeed();
    std::vector<std::pair<bool, uint64_t>> found;  // free ones last
    // Ends here when the step needs no group, and also without a target, whose need is an empty
    // one.
    if (!need.itemGroup) return {};
    for (const auto& other : NetData::GetEquipmentInfos()) {
        const Item_InfoTable* row = GetItemInfoByTid(other->Tid);
        // The target can belong to the needed group itself, so its own serial has to be ruled out
        // or it would count as its own material. Enchanted and locked artefacts and those outside
        // the inventory don't count either.
        if (row && row->ItemGroup == need.itemGroup && ItemHelper::IsArtefact(other->Tid) && other->Gsn != target &&
            !other->EnchantGrade && !other->IsLock &&
            NetData::eItemPosition(other->ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory)
            found.push_back({row->BindType != 1, other->Gsn});
    }
    // Only the flag is compared, and false sorts before true. Serials 10, 11 and 12 with flags
    // true, false and true come out as 11, 10, 12. The order matters because Attempt uses them up
    // from the front.
    std::ranges::stable_sort(found, {}, &std::pair<bool, uint64_t>::first);
    std::vector<uint64_t> serials;
    for (const auto& each : found) serials.push_back(each.second);
    return serials;
}

void ArtefactPage::Show() {
    const NetData::EquipmentData* item = Target();
    const Item_EquipTable* equipment = item ? GetItemEquipByTid(item->Tid) : nullptr;
    const auto* step = item ? ItemHelper::GetEquipEnchantStep(item->Tid, item->EnchantGrade) : nullptr;
    // Having a step for the present grade isn't enough; the grade must also be below the item's
    // maximum.
    const bool isPossible = equipment && step && item->EnchantGrade < equipment->MaxEnchantGrade;
    for (ui::Node* part : {(ui::Node*)&materialText, (ui::Node*)&materialSlot, (ui::Node*)&successText,
                           (ui::Node*)&failText, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(isPossible);
    gradeText.SetActive(item);
    ShowTryButton(enchantBtn, isPossible);
    const auto shown = NetData::GetEquipmentInfoByInvenSlotData(target);
    // Without a target, or without its slot data, the slot is shown empty, opens the menu when
    // clicked, and the waiting sound is stopped.
    if (!item || !shown) {
        targetSlot.Clear();
        targetSlot.Set({.sprite = "gem", .closed = true});
        targetSlot.OnClick([this] { window.ShowMenu(false); });
        Hush();
        targetNameText.Set(GetLocaleByTid("ArtifactEnchantText_0002"));
        targetNameText.OnColorChanger(3);
        return;
    }
    targetSlot.Init(*shown, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    targetSlot.OnClick([this, shown] { window.Tap(*shown); });
    // Not started during an attempt: Attempt stops the sound before it shows the result, and a
    // refresh in between would bring it back.
    if (!window.IsTrying()) ui::PlaySound(kWaits);
    targetNameText.Set(GetLocaleByTid(GetItemInfoByTid(item->Tid)->ItemName));
    targetNameText.OnColorChangerByGrade(GetItemInfoByTid(item->Tid)->ItemGrade);
    const uint32_t grade = item->EnchantGrade;
    gradeText.Set(isPossible ? platform::Format("+{0} > +{1}", grade, grade + 1)
                             : std::string(GetLocaleByTid("ArtifactEnchantText_0003")));
    if (!isPossible) return;

    // Rates count 10,000 to the percent, so a rate of 250,000 is shown as 25.
    constexpr uint32_t kPercent = 10'000;
    const ArtefactNeed need = ItemHelper::GetArtefactNeed(item->Tid, grade);
    materialSlot.SetItemInfoByTid(item->Tid, Materials().size(), need.count);
    successText.Set(GetLocaleFormatByTid("CommonUI_1365", step->SuccessRate / kPercent));
    const auto& types = step->EquipEnchantFailedResultType;
    const auto& rates = step->EquipEnchantFailedResultRate;
    // The chance of loss is shown only when the step has exactly two failure results and the
    // second is of type 1; rates[1] is then its chance.
    const bool canBeLost = types.size() == 2 && rates.size() == 2 && types[1] == 1;
    failText.SetActive(canBeLost);
    if (canBeLost) failText.Set(GetLocaleFormatByTid("CommonUI_1366", rates[1] / kPercent));
    ShowPrice(costGroup, ItemHelper::GetEquipEnchantPrice(item->Tid, grade));
}

bool ArtefactPage::MayTry() {
    Prune();
    const NetData::EquipmentData* item = Target();
    if (!item) return Refuse("CommonUI_1362");
    const ArtefactNeed need = ItemHelper::GetArtefactNeed(item->Tid, item->EnchantGrade);
    const Price price = ItemHelper::GetEquipEnchantPrice(item->Tid, item->EnchantGrade);
    // A need of zero or an empty price means that there is no further step to try.
    if (!need.count || price.empty()) return Refuse("CommonUI_1364");
    if (Materials().size() < need.count) {
        const auto kinds = GetItemInfoByItemGroup(need.itemGroup);
        // Too little material opens the panel on where to get it, for the first item of the group,
        // instead of a refusal text.
        if (!kinds.empty()) ports::ShowGetItemContentsLinkPanel(kinds[0]->TID);
        return false;
    }
    return CanPay(price);
}

platform::Task<bool> ArtefactPage::Attempt() {
    // Taken before the request, because the reply changes the artefact and the result has to
    // compare both states.
    EnchantResult result = EnchantResult::Before(target);
    std::vector<uint64_t> used = Materials();
    // Keeps just as many as the step needs, bound ones first. This counts on the checks in MayTry:
    // a shorter list would be padded with zeros, and a need of zero would leave no used[0] to look
    // up below.
    used.resize(ItemHelper::GetArtefactNeed(result.item.tid, result.item.enchant).count);
    const QuietPower quiet;
    const EquipShownFirst shown;
    const auto reply = co_await MClient::ReqEnchantArtefact(target, used).Soon();
    // A first material that still exists shows that nothing was used up, so no result is played
    // even if the reply carries no error.
    if (reply.error || NetData::GetEquipmentInfo(used[0])) co_return false;  // also if its answer was lost
    result.Take(reply);
    // The same staging plays whatever came of the attempt; the outcome is shown only by the result
    // that follows.
    co_await Play(BeforeTheOutcome(), Outcome::Success, targetSlot);
    Hush();
    co_await ShowArtefactResult(std::move(result));
    co_return true;
}
