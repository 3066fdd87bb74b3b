/*
 * Presents enchant results in one of two ways: a single piece whose outcome appears on a touch, or
 * a set of cards turned one by one or all together. LateInit lays out the covered state, and Tell
 * or Turn uncovers it and notes the index in told. IsSettled then decides whether a touch may
 * close the panel. The artefact panel shares this flow and has its own outcome texts.
 */
#include "features/enhancement/results/UIEnchantResultPanel.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/CombatPower.h"
#include "rules/items/EquipEnchant.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static PanelFactory<UIEnchantResultPanel> factory;
static PanelFactory<UIArtefactResultPanel> artefactFactory;

// Decides between shine and shake, and between the success and failure sounds; whatever is not
// listed counts as not raised.
static bool IsRaised(Outcome outcome) {
    return outcome == Outcome::Success || outcome == Outcome::Great || outcome == Outcome::Brilliant;
}

UIEnchantResultPanel::UIEnchantResultPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) {
    isMutePrevButton = true;  // it is closed by who has seen it
    outcomeText.SetRole(Role::Message);
    touchBtn.SetRole(Role::Primary);
}

void UIEnchantResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    openAllBtn.OnClick(ui::Sound::Press, [this] { Run(TurnAll(), "TurnAll"); });
    touchBtn.OnClick([this] {
        // The same button serves both steps: while the panel is unsettled a touch reveals the
        // outcome, and once it is settled a touch closes.
        if (IsSettled()) {
            ui::PlaySound(ui::Sound::Press);
            Close();
        } else {
            Tell();
        }
    });
    // Goes through the button, so a click beside the dialog follows the same two steps.
    OnDimClick([this] { touchBtn.Click(); });
}

void UIEnchantResultPanel::LateInit(std::vector<EnchantResult> to, bool cardsWanted) {
    results = std::move(to);
    // Results from an earlier opening must not count as seen for the new list.
    told.clear();
    asCards = cardsWanted;
    // Has to come before results[0] is read below.
    if (results.empty()) return Close();
    for (ui::Node* part : {(ui::Node*)&itemSlot, (ui::Node*)&itemNameText, (ui::Node*)&gradeText})
        part->SetActive(!asCards);
    // Hidden in both modes at first. Tell brings them back for a single piece, while with cards
    // they stay hidden.
    for (ui::Node* part :
         {(ui::Node*)&outcomeText, (ui::Node*)&optionList, (ui::Node*)&combatPower, (ui::Node*)&rewardText})
        part->SetActive(false);
    cards.SetActive(asCards);
    openAllBtn.SetActive(asCards);
    // With cards the button stays locked until Turn finds the panel settled.
    touchBtn.SetInteractable(!asCards);
    if (asCards)
        return cards.SetScrollItems(int(results.size()), [this](int at, InvenObject& cell) { ShowCard(at, cell); });

    const EnchantResult& result = results[0];
    const Item_InfoTable* row = result.item.GetItemTableData();
    ShowItem(result.item);
    itemNameText.Set(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    itemNameText.OnColorChangerByGrade(row ? row->ItemGrade : 0);
    // A preview from before the outcome is told: a piece at +3 reads "+3 > +4", even if the result
    // will turn out to be +5 or a loss.
    gradeText.Set(Format("+{0} > +{1}", result.item.enchant, result.item.enchant + 1));
}

// A new connection closes it, perhaps before it has told anything.
void UIEnchantResultPanel::OnPanelDisable() {
    // The loss of a piece is announced even when the panel goes away unseen. One destroyed result
    // among several is enough, whether or not its own card has been turned.
    if (!IsSettled() && std::ranges::count(results, Outcome::Destroyed, &EnchantResult::outcome))
        UIMgr::Refuse(said::ItemDestroyed);
    UIBasePanel::OnPanelDisable();
}

// ---- a single one

void UIEnchantResultPanel::ShowItem(const InvenSlotData& item) {
    itemSlot.Init_View(item);
    itemSlot.Set_View_PresetData(results[0].presets);
}

void UIEnchantResultPanel::Tell() {
    // Index 0 is the one piece of this mode; noting it lets the next touch close the panel.
    told.push_back(0);
    const EnchantResult& result = results[0];
    const bool isRaised = IsRaised(result.outcome), isLost = result.outcome == Outcome::Destroyed;
    ui::PlaySound(GetSounds().touch);
    ui::PlaySound(isRaised ? GetSounds().success : GetSounds().failure);
    // These add to the success sound. From +3 to +5 the first one plays, and from +3 to +6 both
    // do; a great sound of 0 turns them off.
    if (GetSounds().great && result.after > result.item.enchant + 1) ui::PlaySound(GetSounds().great);
    if (GetSounds().great && result.after > result.item.enchant + 2) ui::PlaySound(GetSounds().great + 1);
    // A copy, so the stored result keeps the grade from before, which the texts and comparisons
    // below still need. A destroyed piece is shown with its old grade.
    InvenSlotData item = result.item;
    if (!isLost) item.enchant = result.after;
    ShowItem(item);
    (isRaised ? Shine : Shake)(itemSlot, 1);
    outcomeText.SetActive(true);
    outcomeText.Set(GetLocaleByTid(TextFor(result)));
    outcomeText.OnColorChanger(isRaised ? 2 : 1);
    gradeText.SetActive(!isLost);
    gradeText.Set(result.after == result.item.enchant ? Format("+{0}", result.after)
                                                      : Format("+{0} > +{1}", result.item.enchant, result.after));
    ShowStats(result);
    // Null when there is no reward or its table row is not found, and then no reward text is
    // shown. The last reward is the one named here.
    const Item_InfoTable* left = result.rewards.empty() ? nullptr : result.rewards.back().GetItemTableData();
    rewardText.SetActive(isLost && left);
    if (left) rewardText.Set(Format("{0} x{1}", GetLocaleByTid(left->ItemName), result.rewards.back().cnt));
}

void UIEnchantResultPanel::ShowStats(const EnchantResult& result) {
    const NetData::EquipmentData* item = result.left.Get();
    // A destroyed piece has no record to read from, and artefacts are shown without stats.
    const bool hasStats = item && !ItemHelper::IsArtefact(item->Tid);
    // The comparison needs two different grades; combat power is shown for an unchanged piece as
    // well.
    optionList.SetActive(hasStats && result.after != result.item.enchant);
    combatPower.SetActive(hasStats);
    if (!hasStats) return;
    combatPower.Init(uint64_t(ItemHelper::GetItemCombatPower(*item).Floor()), true);
    // Compares the grade before with the one after; the last argument is true if the piece went
    // down.
    const auto lines = ItemHelper::SetEquipmentStats(item->Tid, result.item.enchant, item->PowerId, result.after,
                                                     result.after < result.item.enchant);
    optionList.Fill(int(lines.size()),
                    [lines](int at, UIEquipEnchantOptionSlot& line) { line.SetData(lines[size_t(at)]); });
}

const char* UIEnchantResultPanel::TextFor(const EnchantResult& result) const {
    return result.outcome == Outcome::Destroyed ? said::ItemDestroyed : TextOf(result.outcome);
}
// One text covers all three raised outcomes here, where the base panel words each of them
// differently.
const char* UIArtefactResultPanel::TextFor(const EnchantResult& result) const {
    return IsRaised(result.outcome)               ? "CommonUI_0677"
           : result.outcome == Outcome::Destroyed ? "EquipEnchantText_0005"
           : result.outcome == Outcome::Lowered   ? "CommonUI_1333"
                                                  : "CommonUI_1334";
}

// ---- cards

void UIEnchantResultPanel::ShowCard(int index, InvenObject& cell) {
    const EnchantResult& result = results[size_t(index)];
    // Read afresh for every cell drawn, so told is what decides which face a card shows.
    const bool isTold = std::ranges::count(told, size_t(index)), isLost = result.outcome == Outcome::Destroyed;
    // Once turned, a lost piece gives way to its first reward; without rewards the piece itself
    // remains.
    cell.Init_View(isTold && isLost && !result.rewards.empty() ? result.rewards.front() : result.item);
    cell.Set_View_PresetData(result.presets);
    ui::ItemFace face = cell.Face();
    // A covered card shows just the grade from before, so it gives nothing away.
    if (!isTold) {
        face.text = Format("+{0}", result.item.enchant);
        cell.OnClick(ui::Sound::Press, [this, index] { Turn(size_t(index)); });
    } else {
        if (!isLost) face.text = Format("+{0}", result.after);
        face.note = GetLocaleByTid(TextOf(result.outcome));
    }
    cell.Set(std::move(face));
}

void UIEnchantResultPanel::Turn(size_t index) {
    // Keeps an index from entering told twice if a card is clicked again.
    if (std::ranges::count(told, index)) return;
    // Must come before RefreshCells, because ShowCard looks here to draw the turned face.
    told.push_back(index);
    const bool isRaised = IsRaised(results[index].outcome);
    // Success plays 50201 and the next two outcomes 50202 and 50203, which relies on Great and
    // Brilliant following Success directly in the enum.
    ui::PlaySound(isRaised ? 50201 + uint32_t(results[index].outcome) - uint32_t(Outcome::Success) : 50204);
    cards.RefreshCells();
    // There may be no cell for this index at the moment; the card still counts as turned, without
    // the movement.
    if (InvenObject* cell = cards.At(int(index))) (isRaised ? Shine : Shake)(*cell, 0.8);
    openAllBtn.SetActive(!IsSettled());
    touchBtn.SetInteractable(IsSettled());
}

Routine UIEnchantResultPanel::TurnAll() {
    // Locked during the run, so a second press cannot start it again. Turn hides the button once
    // everything is settled, and it is unlocked at the end for the next opening.
    openAllBtn.SetInteractable(false);
    // The player can turn cards during the pauses, so told is checked again at each step, and
    // cards already turned cost no waiting time.
    for (size_t at = 0; at < results.size(); ++at)
        if (!std::ranges::count(told, at)) {
            Turn(at);
            co_await platform::Seconds(0.1);
        }
    openAllBtn.SetInteractable(true);
}
