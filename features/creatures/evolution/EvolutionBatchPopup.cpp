/*
 * Evolves several creatures of the lowest star grade that can evolve, with one request. LateInit
 * collects and sorts them, ticks as many as the materials allow and moves those to the front. Each
 * tick then changes the common plan and redraws every row, because what one row takes decides
 * whether another can still be ticked. Evolve sends the plan, compares star grades before and
 * after, and opens the result panel for those that rose.
 */
#include "features/creatures/evolution/EvolutionBatchPopup.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "features/creatures/evolution/EvolutionResultPanel.h"
#include "startup/core/GameCoreManager.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPetEvolutionOnceInfoPopup> petFactory;
static PanelFactory<UIPolymorphEvolutionOnceInfoPopup> polymorphFactory;

// The names on the right are the ones the fields of EvolutionOnceSlot are made with; a change to
// one side needs the other.
static const ui::LayoutFile slotLayout{"EvolutionOnceSlot", R"(
    size      600x84 plate
    fill      0,0    rowBtn~none
    left      12,0   check~check 28x28
    left      52,0   targetCard~item 72x72
    left      140,0  matCards~none 320x72
    right     96,0   arrow~symbol:arrow-right-bold 28x28
    right     12,0   resultCard~item 72x72
)"};

template <class Kind>
void EvolutionBatchPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    for (ui::Button* button : {&closeBtn, &cancelBtn}) button->OnClick(ui::Sound::Close, [this] { Close(); });
    checkAllToggle.OnChange(ui::Sound::Toggle, [this](bool on) { TickAll(on); });
    okBtn.OnClick(ui::Sound::Press, [this] { Run(Evolve(), "Evolve"); });
}

template <class Kind>
void EvolutionBatchPopup<Kind>::LateInit() {
    targets.clear();
    // 0 says that nothing can evolve, and the popup closes before it builds any row.
    const uint32_t lowest = CreatureEvolution<Kind>::PreCheckCanEvolution();
    if (!lowest) return Close();
    std::vector<PortraitCardData> cards;
    // Only one star grade is offered at a time. With creatures at grades 2, 2 and 3 and a lowest
    // of 2, the first two become rows, and the heading names grade 3, the one they reach.
    for (const uint64_t gsn : CreatureEvolution<Kind>::AllThatCanEvolve())
        if (Tables::Owned(gsn)->Grade == lowest) cards.push_back({.cardType = Tables::cardType, .gsn = gsn});
    for (const PortraitCardData& card : PortraitCards::GetSortedCardDataList(std::move(cards)))
        targets.push_back(card.gsn);
    curEvolutionTargetStarGradeText.Set(
        platform::Format("{0} {1}", GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", lowest + 1),
                         GetLocaleByTid("CommonUI_1736")));
    // Ticking follows the sorted order, which decides who gets scarce materials, so it has to come
    // after the sort and before the partition, which asks the plan. If A and C of A, B, C got
    // theirs, the rows stand as A, C, B.
    TickAll(true);
    std::ranges::stable_partition(targets, [this](uint64_t gsn) { return plan.PartOf(gsn) != nullptr; });
}

// As far as it goes; the first ones take what they need.
template <class Kind>
void EvolutionBatchPopup<Kind>::TickAll(bool on) {
    // Switching off empties the whole plan. Switching on keeps the ticked rows with their
    // materials and only tries the rest.
    if (!on) plan = {};
    for (const uint64_t gsn : targets)
        if (const auto* creature = on && !plan.PartOf(gsn) ? Tables::Owned(gsn) : nullptr) plan.Take(*creature);
    RefreshLater();
}

template <class Kind>
void EvolutionBatchPopup<Kind>::Tick(uint64_t gsn) {
    const auto* creature = Tables::Owned(gsn);
    // While a request is under way the plan must stay as it was sent; a creature that is gone
    // cannot be ticked.
    if (isAsking || !creature) return;
    // The plan itself is the ticked state, so the same call ticks and unticks. What is given back
    // is free for the other rows.
    if (plan.PartOf(gsn))
        plan.GiveBack(gsn);
    else
        plan.Take(*creature);
    Refresh();
}

template <class Kind>
void EvolutionBatchPopup<Kind>::Refresh() {
    rondo.Fill(int(targets.size()), [this](int at, EvolutionOnceSlot& row) { ShowRow(targets[size_t(at)], row); });
    // On means that nothing more can be ticked, not that every row is. With two of three rows
    // planned and nothing left for the third, the box is on; with an empty plan it is off. It is
    // set silently, or the redraw would run TickAll.
    checkAllToggle.SetOnSilent(!plan.Parts().empty() && std::ranges::all_of(targets, [this](uint64_t gsn) {
        const auto* creature = Tables::Owned(gsn);
        return plan.PartOf(gsn) || !creature || !plan.Covers(*creature);
    }));
    okBtn.SetInteractable(!isAsking && !plan.Parts().empty());
    ShowPrice();
}

template <class Kind>
void EvolutionBatchPopup<Kind>::ShowRow(uint64_t gsn, EvolutionOnceSlot& row) {
    const auto* creature = Tables::Owned(gsn);
    const auto* part = plan.PartOf(gsn);
    // A ticked row can always be unticked; an unticked one needs enough of what the others leave.
    const bool mayTick = part || (creature && plan.Covers(*creature));
    row.SetGrey(!mayTick);
    row.check.SetOnSilent(part);
    row.check.SetInteractable(mayTick && !isAsking);
    // The new value is ignored, since Tick goes by the plan.
    row.check.OnChange(ui::Sound::Toggle, [this, gsn](bool) { Tick(gsn); });
    row.rowBtn.OnClick(ui::Sound::Toggle, [this, gsn, mayTick] {
        if (mayTick) Tick(gsn);
    });
    if (!creature) return;
    for (UIPortraitCard* card : {&row.targetCard, &row.resultCard})
        card->SetCatchesPointer(false);  // a press on it is one on the row
    row.targetCard.Init({.cardType = Tables::cardType, .gsn = gsn});
    row.resultCard.Init({.cardType = Tables::cardType, .tid = creature->Tid, .starGrade = creature->Grade + 1});
    // Shows the planned materials, or those the plan would pick now. If it finds none, the usual
    // ones stand there, so that a grey row still tells what it lacks.
    auto choice = part ? part->choice : plan.ChoiceFor(*creature);
    if (choice.empty()) choice = CreatureEvolution<Kind>::GetEvolutionDefaultMatInfos(creature->Tid, creature->Grade);
    // The price is left out of the rows, as ShowPrice gives it as a sum for the whole plan.
    std::erase_if(choice, [](const auto* material) {
        return material->MaterialType == uint8_t(PPStarEvolutioinMaterialType::CostItem);
    });
    row.matCards.SetHorizontal(true);
    row.matCards.SetCell({72, 72});
    row.matCards.SetSpacing(8);
    // The choice is captured by copy, because the local vector ends with ShowRow.
    row.matCards.Fill(int(choice.size()), [choice, gsn](int at, UIPortraitCard& card) {
        const auto& material = *choice[size_t(at)];
        card.SetCatchesPointer(false);
        if (material.Item) {
            card.InitItemSlot(material.Item);
            return card.SetNeedHaveCountText(NetData::GetStackableItemCount(material.Item), material.ItemValue);
        }
        // The card describes the creature that is wanted, not a certain one that would be spent.
        card.InitEmptyMat({.cardType = Tables::cardType,
                           .tid = material.*Tables::wantedTid,
                           .starGrade = material.StarGrade,
                           .kind = uint8_t(material.*Tables::wantedKind)});
        // Counted among all owned creatures, without taking off what other rows have planned.
        card.SetNeedHaveCountText(
            CreatureEvolution<Kind>::GetCanAutoMatItemList(material.TID, gsn, Tables::AllOwned()).size(),
            material.ItemValue);
    });
}

template <class Kind>
void EvolutionBatchPopup<Kind>::ShowPrice() {
    // Holds the id of the cost item, not an amount; 0 means that no planned part has one and hides
    // the group. The amount comes from the plan as a whole.
    uint32_t price = 0;
    for (const auto& [gsn, part] : plan.Parts())
        for (const auto* row : part.choice)
            if (row->MaterialType == uint8_t(PPStarEvolutioinMaterialType::CostItem)) price = row->Item;
    costGroup.SetActive(price);
    if (price)
        costGroup.Init({.costItemTid = price,
                        .cost = uint64_t(plan.ItemsTaken(price)),
                        .haveCnt = NetData::GetStackableItemCount(price)});
}

template <class Kind>
Routine EvolutionBatchPopup<Kind>::Evolve() {
    if (isAsking || plan.Parts().empty()) co_return;
    std::vector<protocol::Shared<typename Kind::StarEnchant>> requests;
    // The star grades are noted before asking, since they are the only way to tell afterwards who
    // evolved.
    std::vector<std::pair<uint64_t, uint32_t>> grades;
    for (const auto& [gsn, part] : plan.Parts()) {
        requests.push_back(plan.Request(gsn));
        grades.emplace_back(gsn, Tables::Owned(gsn)->Grade);
    }
    // Set before the redraw, which thereby locks the ticks and the OK button until the answer is
    // in.
    isAsking = true;
    Refresh();
    co_await (*View::Evolve)(std::move(requests)).Soon();
    isAsking = false;
    std::vector<uint64_t> evolved;  // also when only a new connection has told it
    // Judged by the creatures now owned: one noted at grade 3 counts when it stands at 4, and one
    // that no longer exists does not.
    for (const auto& [gsn, grade] : grades)
        if (const auto* creature = Tables::Owned(gsn); creature && creature->Grade > grade) evolved.push_back(gsn);
    // Nothing rose, so the popup stays open and shows the rows as they are now.
    if (evolved.empty()) {
        RefreshLater();
        co_return;
    }
    UIMgr::OpenPanel<typename View::ResultPanel>(std::move(evolved));
    Close();
}

template <class Kind>
void EvolutionBatchPopup<Kind>::Close(float delayTime) {
    // Closing is refused only if both hold: an unanswered request and a connection coming back.
    // Evolve clears isAsking before its own Close, so that one goes through.
    if (isAsking && GameCoreManager::IsComingBack()) return;  // it shows the outcome
    UIBasePanel::Close(delayTime);
}

template class EvolutionBatchPopup<creatures::Pets>;
template class EvolutionBatchPopup<creatures::Polymorphs>;
