/*
 * Lets the player raise the potentials of the chosen creature and, where the rules allow it, break
 * the limit of its step. Refresh looks up the creature, its game data and its step row, then hands
 * the step to ShowPotentials, ShowConditions and ShowButtons. Confirm and AskReset are coroutines
 * started from the buttons, and isBusy keeps a second press from starting another one. Confirm
 * stores the old values in before and sets hasRisen, and the refresh at its end reads both to show
 * what was gained.
 */
#include "features/creatures/potential/CreaturePotentialTab.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "features/creatures/potential/PotentialPopups.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"
#include "views/enhance/Staging.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

// Some entries share a place: fullText lies on conditionTitle, and breakTitle and breakText lie
// over the cnt entries. ShowConditions and ShowButtons keep them apart by conditions that exclude
// each other, and a change there must preserve that.
static constexpr char kLayout[] = R"(
    size      620x0
    topleft   0,0    targetCard~item 104x104
    topleft   120,4  nameText~text.hero 300x30
    topleft   120,36 stepText~text.caption 300x22
    topleft   120,62 combatPower~none 340x44
    topright  0,4    row 6  potentHelpBtn~button.sign:information-outline helpBtn~button.sign:help lockBtn~button.sign @34
    topleft   0,120  statSlotList~none 620x184
    topleft   0,314  conditionTitle~heading 620x30
    topleft   0,348  conditionList~none 620x74
    topleft   0,314  fullText~text.paragraph 620x40
    bottomleft 0,158 cntTitle~text.caption 100x34
    bottomleft 110,158 cntToggles~choice 300x34
    bottomleft 0,158 breakTitle~text.caption 130x34
    bottomleft 140,158 breakText~text.amount 200x34
    bottomleft 0,62  materialCostGroup~none 300x80
    bottomright 0,62 costGroup~none 300x80
    bottom    0,6    row 12  resetBtn~button.blue confirmBtn~button.gold 300x50
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.potentialTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.potentialTab", kLayout};

// Runs parallel to the labels given to cntToggles in the constructor. Tries picks by position, so
// both must be changed together.
constexpr uint32_t kTries[] = {1, 5, 10, 20};

template <class Kind>
CreaturePotentialTab<Kind>::CreaturePotentialTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    cntToggles.SetNames({"1", "5", "10", "20"}, [this](int) { Refresh(); });
    cntToggles.SelectSilent(0);
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Polymorph_Help_001"), GetLocaleByTid(View::potentialHelp));
    });
    this->MakeLock(lockBtn);
    potentHelpBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPotentHelpPopup>(Tables::cardType); });
    confirmBtn.OnClick(ui::Sound::Press, [this] {
        if (!isBusy) this->panel.Run(Confirm(), "Potential");
    });
    resetButton.OnClick(ui::Sound::Press, [this] {
        if (!isBusy) this->panel.Run(AskReset(), "Potential");
    });
    const std::string button = Format("{0}_Btn_PotentialEnchant", View::tutorial);
    ui::MarkForTutorial(confirmBtn, {.button = button, .tag = button});
    this->Mark(resetButton, "Btn_PotentialReset");
    this->Mark(statSlotList, "PotentialInfo");
    this->Mark(cntToggles, "PotentialMaterialInfo");
}

template <class Kind>
std::vector<PortraitCardData> CreaturePotentialTab<Kind>::Cards() const {
    return this->panel.info.Cards();
}

template <class Kind>
void CreaturePotentialTab<Kind>::Enter() {
    // With before empty, the next ShowPotentials takes the current values as its starting point,
    // so a gain made on one creature isn't shown on the next.
    before.clear();
    cntToggles.SelectSilent(0);
}

template <class Kind>
uint32_t CreaturePotentialTab<Kind>::Tries() const {
    // The third toggle, index 2, gives 10 tries; an index outside the table, such as -1, is pulled
    // to the nearest end.
    return kTries[std::clamp(cntToggles.Selected(), 0, int(std::size(kTries)) - 1)];
}

template <class Kind>
std::vector<uint32_t> CreaturePotentialTab<Kind>::Potentials() const {
    std::vector<uint32_t> values;
    // Values follow the order of Tables::caps, so ShowPotentials can pair value, name and limit by
    // index. Without a chosen creature the result is empty.
    if (const auto* creature = this->Creature())
        for (size_t type = 0; type < std::size(Tables::caps); ++type)
            values.push_back(NetData::GetPotentialValue(*creature, typename Kind::PotentialType(type)));
    return values;
}

template <class Kind>
void CreaturePotentialTab<Kind>::Refresh() {
    const auto* creature = this->Creature();
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    const auto* step = Rules::StepOf(creature);
    this->SetActive(info && step);
    if (!info || !step) return;
    targetPortraitCard.Init({.cardType = Tables::cardType, .gsn = creature->Gsn});
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    // Steps count from 1 and LimitBreakLevel from 0: at level 4 the creature is in step 5, and if
    // that is the group's last one, "(Max)" is added.
    const uint32_t last = Tables::Lookup::MaxPotentialStep(info->AddPotentialGroup),
                   now = creature->LimitBreakLevel + 1;
    evolutionGradeValueText.Set(
        GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0222", Format(now >= last ? "{0} (Max)" : "{0}", now)));
    this->ShowLock(lockBtn);
    combatPower.Init(uint64_t(CreaturePower<Kind>::GetPotentialCombatPower(creature->Gsn).Floor()), true, true);
    ShowPotentials(*step);
    ShowConditions(*step);
    ShowButtons(*step);
}

template <class Kind>
void CreaturePotentialTab<Kind>::ShowPotentials(const typename Kind::AddPotential& step) {
    const std::vector<uint32_t> now = Potentials();
    // before outlives a refresh, so the last gain stays visible. It starts over once Enter has
    // cleared it, or when nothing is enchanted, where the old values would show up as a loss.
    if (before.empty() || !NetData::isEnchanted(*this->Creature())) before = now;  // it may have been reset
    // Reading and clearing the flag in one go lets the rise play once; later refreshes draw the
    // same change without motion.
    const bool isNews = std::exchange(hasRisen, false);
    statSlotList.Fill(int(now.size()), [now, last = before, isNews, &step](int at, PotentialRow& row) {
        row.Show(Tables::potentialName(at), last[size_t(at)], now[size_t(at)], step.*Tables::caps[at], isNews);
    });
}

template <class Kind>
void CreaturePotentialTab<Kind>::ShowConditions(const typename Kind::AddPotential& step) {
    const size_t count = step.UpgradeStepMaterial ? step.UpgradeStepConditionType.size() : 0;
    conditionTitle.SetActive(count);
    fullText.SetActive(!count && !Rules::CanPotentialEnchant(this->Selected(), 1, false));
    conditionList.Fill(int(count), [this, &step](int at, LimitBreakConditionSlot& row) {
        const auto index = size_t(at);
        // The lists of a step may differ in length: a missing value counts as 0 and is met at
        // once, a missing text stays empty.
        const uint64_t wanted =
                           index < step.UpgradeStepConditionValue.size() ? step.UpgradeStepConditionValue[index] : 0,
                       has = Rules::GetConditionCurValue(this->Selected(),
                                                         PPOConditionType(step.UpgradeStepConditionType[index]));
        const auto& names = step.UpgradeStepConditionLocale;
        row.titleText.SetText(index < names.size() ? Format(GetLocaleByTid(names[index]), wanted) : "");
        // What exceeds the goal is cut for display, so 130 of 100 reads 100 / 100, while the
        // colour is chosen from the uncut number.
        row.valueText.SetText(Format("{0:N0} / {1:N0}", std::min(has, wanted), wanted));
        row.valueText.OnColorChanger(has >= wanted ? 2 : 1);
    });
}

// ---- what it costs

template <class Kind>
static const typename Kind::Material* RowOfType(uint32_t group, PPStarEvolutioinMaterialType type) {
    // The first match wins; null tells the callers that the group asks nothing of this type.
    for (const auto* row : gamedata::Group<&Kind::Material::Group>(group))
        if (row->MaterialType == uint8_t(type)) return row;
    return nullptr;
}

template <class Kind>
void CreaturePotentialTab<Kind>::ShowButtons(const typename Kind::AddPotential& step) {
    const auto* creature = this->Creature();
    // A due breakthrough goes before further tries: rises is then false, and the toggles give way
    // to the step text.
    const bool breaks = Rules::CanLimitBreakCondition(creature->Gsn),
               rises = !breaks && Rules::CanPotentialEnchant(creature->Gsn, Tries(), false);
    cntTitle.SetActive(rises);
    cntToggles.SetActive(rises);
    limitBreakLocaleText.SetActive(breaks);
    limitBreakText.SetActive(breaks);
    limitBreakText.Set(StepsText(creature->LimitBreakLevel + 1, creature->LimitBreakLevel + 2));
    confirmBtn.SetKey(breaks ? "CommonUI_0482" : "CommonUI_0517");
    confirmBtn.SetInteractable(!isBusy && (breaks || rises));
    resetButton.SetInteractable(!isBusy && (creature->LimitBreakLevel || NetData::isEnchanted(*creature)));
    // A breakthrough is paid once from its own group, tries by their number: a row with ItemValue
    // 3 costs 30 at 10 tries.
    const uint32_t group = breaks ? step.UpgradeStepMaterial : step.UpgradeMaterial, times = breaks ? 1 : Tries();
    const auto show = [&](UISimpleCostGroup& cost, const Material* row, bool withOwned) {
        cost.SetActive(row && (breaks || rises));
        if (row)
            cost.Init({.costItemTid = row->Item,
                       .cost = row->ItemValue * times,
                       .haveCnt = NetData::GetStackableItemCount(row->Item),
                       .needHaveCnt = withOwned});
    };
    show(materialCostGroup, RowOfType<Kind>(group, PPStarEvolutioinMaterialType::MaterialItem), true);
    show(costGroup, RowOfType<Kind>(group, PPStarEvolutioinMaterialType::CostItem), false);
}

template <class Kind>
bool CreaturePotentialTab<Kind>::CanPay(uint32_t materialGroup, uint32_t times) const {
    using enum PPStarEvolutioinMaterialType;
    // Material is checked before cost, and the first that falls short opens its link panel and
    // ends the check, so the player is led to one item at a time. Owning exactly the amount is
    // enough, and a type without a row is passed over.
    for (const auto type : {MaterialItem, CostItem})
        if (const Material* row = RowOfType<Kind>(materialGroup, type);
            row && NetData::GetStackableItemCount(row->Item) < row->ItemValue * times) {
            ports::ShowGetItemContentsLinkPanel(row->Item);
            return false;
        }
    return true;
}

template <class Kind>
Routine CreaturePotentialTab<Kind>::Confirm() {
    const auto* creature = this->Creature();
    const auto* step = Rules::StepOf(creature);
    if (!step) co_return;
    const uint64_t gsn = creature->Gsn;
    const bool breaks = Rules::CanLimitBreakCondition(gsn);
    const uint32_t group = breaks ? step->UpgradeStepMaterial : step->UpgradeMaterial, tries = breaks ? 1 : Tries();
    if (!CanPay(group, tries)) co_return;
    MClient::MaterialMap materials;
    for (const Material* row : gamedata::Group<&Material::Group>(group)) materials.Set(row->MaterialGroup, row->TID);

    // The checks that can end the routine come before this, so a refused press leaves the buttons
    // as they were.
    const Busy busy(isBusy);
    confirmBtn.SetInteractable(false);
    resetButton.SetInteractable(false);
    // before and level are taken ahead of the wait, because the answer may change the record that
    // creature points to.
    before = Potentials();
    const uint32_t level = creature->LimitBreakLevel;
    constexpr Staging kRises[] = {{Outcome::Success, Shine, 50721, 0.5}},
                      kBreaks[] = {{Outcome::Success, Shine, 50722, 1}};
    // When the answer is lost, a new connection has told what became of it.
    if (breaks) {
        co_await (*View::BreakLimit)(gsn, materials, {}).Soon();
        // The pointer from before the wait may be stale, so the creature is looked up again by its
        // gsn. Success is read from its level and not from a reply, which also covers a lost
        // answer; if the level hasn't risen, nothing plays.
        creature = Tables::Owned(gsn);
        if (creature && creature->LimitBreakLevel > level) {
            co_await Play(kBreaks, Outcome::Success, targetPortraitCard);
            UIMgr::OpenPanel<typename View::LimitPopup>(gsn);
        }
    } else if (const auto reply = co_await (*View::Enhance)(gsn, materials, tries, {}).Soon();
               reply || Potentials() != before) {
        // With 10 tries asked for and 7 carried out, the player is told 7. Without a reply the
        // number isn't known, so nothing is said.
        if (reply && reply->Cnt != tries)
            UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1690", uint32_t(reply->Cnt)),
                              PopUpBtnStyle::OK);
        co_await Play(kRises, Outcome::Success, targetPortraitCard);
        hasRisen = true;
    }
    // Must come before the refresh: ShowButtons reads isBusy and would otherwise leave both
    // buttons disabled.
    isBusy = false;
    this->panel.Refresh();
}

template <class Kind>
Routine CreaturePotentialTab<Kind>::AskReset() {
    const auto* creature = this->Creature();
    if (!creature) co_return;
    if (creature->IsLock) {
        UIMgr::Refuse(View::isLocked);
        co_return;
    }
    const uint64_t gsn = creature->Gsn;
    const Busy busy(isBusy);
    // This asks what would come back; the reset itself is sent by the popup once the player
    // agrees. Without a reply no popup opens.
    const auto reply = co_await (*View::AskReset)(gsn);
    isBusy = false;
    this->panel.Refresh();
    if (reply) UIMgr::OpenPanel<typename View::ResetPopup>(gsn, reply->Items);
}

// The member bodies are in this .cpp, so a further kind needs its own line here, or its use fails
// to link.
template class CreaturePotentialTab<creatures::Pets>;
template class CreaturePotentialTab<creatures::Polymorphs>;
