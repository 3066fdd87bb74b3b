// Polymorphs and pets, whose windows are twins: using them, their souls, their evolution and their potential.
#include <algorithm>

#include "features/quest/tutorial/Steps.h"
#include "platform/ui/Button.h"
#include "rules/creatures/KindTables.h"
#include "ui/kit/TutorialMark.h"

using enum eTutorialReadyEventType;
using namespace tutorial;
using creatures::Pets;
using creatures::Polymorphs;
using creatures::TablesOf;

namespace {

// What their windows call the same widgets.
struct Marks {
    // The rows set here are those of the shortest way to each tab. A tour that reaches the menu or
    // the soul tab later moves the step with At; the other two tabs are used as they are, in row
    // 5.
    TutorialStep menu, soulTab, evolutionTab, potentialTab;
    std::string_view card, model, stats, use;
    std::string_view soul, closedSoul, openSoul, sideSoul, closedSideSoul, openSideSoul, unlock;
    std::string_view evolution, evolutionNeeds, fill, evolve;
    std::string_view potential, potentialNeeds, reset, enhance;
};
// Fills Marks by position, in the order in which its members are declared. Two names swapped would
// still compile and point at the wrong widget. Both spellings are passed because the preprocessor
// can't change case: "Pet" and "pet" give "HudPanel_Btn_Pet" and "hudpanel_pet".
#define MARKS(Kind, kind)                                                                                       \
    {                                                                                                           \
        {1, ButtonClk, "HudPanel_Btn_" Kind, "hudpanel_" kind},                                                 \
            {2, ButtonClk, Kind "Panel_Btn_SoulTap", kind "panel_toptap"},                                      \
            {5, ButtonClk, Kind "_Btn_EvolutionTab", Kind "_Btn_EvolutionTab"},                                 \
            {5, ButtonClk, Kind "_Btn_PotentialTab", Kind "_Btn_PotentialTab"}, Kind "Panel_PotraitCardSlot1",  \
            Kind "_ModelingInfo", Kind "_StatInfo", Kind "_Btn_" Kind, kind "panel_soul_mainsoul1",             \
            Kind "Panel_Btn_MainSoulSlotLock", Kind "Panel_Btn_MainSoulSlotEquip", kind "panel_soul_subsoul1",  \
            Kind "Panel_Btn_SubSoulSlotLock", Kind "Panel_Btn_SubSoulSlotEquip",                                \
            "SoulSlotOpenPopup_Btn_" Kind "SlotOpen", Kind "_EvolutionInfo", Kind "_EvolutionMaterialInfo",     \
            Kind "_Btn_AutoRegist", Kind "_Btn_Evoution", Kind "_PotentialInfo", Kind "_PotentialMaterialInfo", \
            Kind "_Btn_PotentialReset", Kind "_Btn_PotentialEnchant"                                            \
    }
// The general template holds the names for polymorphs, and only pets have a version of their own.
// A third kind would compile and silently get the polymorph names.
template <class Kind>
constexpr Marks kMarks MARKS("Polymorph", "polymorph");
template <>
constexpr Marks kMarks<Pets> MARKS("Pet", "pet");
#undef MARKS

// ---- an item that helps, and a creature: `item` and `second`

template <class Kind>
auto OwnedOf(const TutorialRun& run) {
    const auto all = TablesOf<Kind>::AllOwned();
    // Takes the first creature with the tid of `run.second`, and gives null if the player has
    // none. The caller below only asks whether there is one.
    const auto found = std::ranges::find_if(all, [&](const auto& each) { return each->Tid == run.second; });
    return found == all.end() ? nullptr : found->Get();
}

template <class Kind>
Routine ShowCreature(TutorialRun& run) {
    // The start condition only made sure of the item. Whether the creature is there can be told no
    // earlier than here, after the steps in which the item was used.
    run.isLost = !OwnedOf<Kind>(run);
    co_await platform::NextFrame();
    co_await ShowSecond(run);
}

template <class Kind, uint32_t row, uint32_t actionType, eContentsType contents>
bool MayTeach(TutorialRun& run) {
    // The group gives the rows to read: 205020 becomes 2050200, so the item comes from row 2050202
    // and, with 6 as `row`, the creature from 2050206.
    const uint32_t texts = run.script.group * 10;
    return run.TakeItem(texts + 2, 23) && run.TakeSecond(texts + row, actionType) && IsOpen(contents) && OwnsItem(run);
}

// The first part uses the item and the second shows the creature. Three rows go to the bag and one
// to the menu, so the creature's menu button, row 1 by default, moves to row 4.
template <class Kind>
constexpr TutorialStep kUse[] = {
    OpenBag(),
    Do(ShowItem),
    PickItem(1),
    PressItemButton(2),
    Do(CloseWindows),
    OpenMenu(3),
    At(4, kMarks<Kind>.menu),
    Do(ShowCreature<Kind>),
    {5, SelectItem, kSecondPick, kMarks<Kind>.card, TextSide::Right},
    {6, EmptyClk, "", kMarks<Kind>.model, TextSide::Left},
    {7, EmptyClk, "", kMarks<Kind>.stats, TextSide::Left},
    {8, SelectMaskClk, "", kMarks<Kind>.use, TextSide::Above},
    Do(PressAtEnd),
};
const TutorialScript shapes{205020, 9, kUse<Polymorphs>, MayTeach<Polymorphs, 6, 91, eContentsType::Polymorph>};
const TutorialScript companions{206020, 9, kUse<Pets>, MayTeach<Pets, 6, 121, eContentsType::Pet>};

// ---- evolution

template <class Kind>
bool IsGrown(const TutorialRun& run) {  // any of them: the window may show each
    using Lookup = typename TablesOf<Kind>::Lookup;
    // One creature at its highest star is enough, even if others of its kind could still grow.
    // With a highest star of 5, grade 5 counts and 4 doesn't.
    return std::ranges::any_of(TablesOf<Kind>::AllOwned(), [&](const auto& each) {
        return each->Tid == run.second && each->Grade >= Lookup::MaxStarGrade(Lookup::StarGradesOf(each->Tid));
    });
}
// The first star costs another of one star, and the lesson has brought one of their like. Where there are others, and
// for later stars, the price may be one that the player wants to keep.
template <class Kind>
bool IsDear(const TutorialRun& run) {
    using Lookup = typename TablesOf<Kind>::Lookup;
    const uint32_t first = Lookup::MinStarGrade(Lookup::StarGradesOf(uint32_t(run.second)));
    int alike = 0;
    for (const auto& each : TablesOf<Kind>::AllOwned()) {
        const bool isAlike = each->Tid == run.second;
        // One of the same kind tells by having risen above the first star; one of another kind by
        // being at that star, where it could be used up as the price. Others of another kind don't
        // matter.
        if (isAlike ? each->Grade > first : each->Grade == first) return true;
        alike += isAlike;
    }
    // Two alike at the first star, one to grow and one to pay, make the step cheap, and the button
    // is pressed at the end. With only one the count is 1, so the press is left out.
    return alike < 2;
}
// The step that fills in the material and the PressLast behind it share one condition and have to
// keep it. PressLast goes by position in the list, so alone it would press a button that was never
// shown.
template <class Kind>
constexpr TutorialStep kEvolve[] = {
    OpenBag(),
    Do(ShowItem),
    PickItem(1),
    PressItemButton(2),
    Do(CloseWindows),
    OpenMenu(3),
    At(4, kMarks<Kind>.menu),
    kMarks<Kind>.evolutionTab,
    Do(ShowCreature<Kind>),
    {6, SelectItem, kSecondPick, kMarks<Kind>.card, TextSide::Right},
    {7, EmptyClk, "", kMarks<Kind>.evolution, TextSide::Left},
    {8, EmptyClk, "", kMarks<Kind>.evolutionNeeds, TextSide::Above},
    {9, SelectMaskClk, "", kMarks<Kind>.fill, TextSide::Above, nullptr, IsGrown<Kind>},
    Do(PressLast, IsGrown<Kind>),
    {10, SelectMaskClk, "", kMarks<Kind>.evolve, TextSide::Above},
    Do(PressAtEnd, IsDear<Kind>),
};
const TutorialScript shapesEvolve{205070, 11, kEvolve<Polymorphs>,
                                  MayTeach<Polymorphs, 7, 103, eContentsType::PolymorphEvolution>};
const TutorialScript petsEvolve{206070, 11, kEvolve<Pets>, MayTeach<Pets, 7, 133, eContentsType::PetEvolution>};

// ---- potential

template <class Kind>
bool IsTrained(const TutorialRun& run) {  // a try may take some of it back
    // One trained creature of this kind is enough to leave out the press at the end. The button is
    // still shown and explained, but the tour doesn't spend a try.
    return std::ranges::any_of(TablesOf<Kind>::AllOwned(), [&](const auto& each) {
        return each->Tid == run.second && NetData::isEnchanted(*each);
    });
}
// Takes the same way as the lesson on evolution up to the tab. The button for the reset is only
// explained and never pressed; the one for enhancing is pressed after the tour, unless IsTrained
// holds.
template <class Kind>
constexpr TutorialStep kPotential[] = {
    OpenBag(),
    Do(ShowItem),
    PickItem(1),
    PressItemButton(2),
    Do(CloseWindows),
    OpenMenu(3),
    At(4, kMarks<Kind>.menu),
    kMarks<Kind>.potentialTab,
    Do(ShowCreature<Kind>),
    {6, SelectItem, kSecondPick, kMarks<Kind>.card, TextSide::Right},
    {7, EmptyClk, "", kMarks<Kind>.potential, TextSide::Left},
    {8, EmptyClk, "", kMarks<Kind>.potentialNeeds, TextSide::Above},
    {9, EmptyClk, "", kMarks<Kind>.reset, TextSide::Above},
    {10, SelectMaskClk, "", kMarks<Kind>.enhance, TextSide::Above},
    Do(PressAtEnd, IsTrained<Kind>),
};
const TutorialScript shapesPotential{205090, 11, kPotential<Polymorphs>,
                                     MayTeach<Polymorphs, 7, 108, eContentsType::PolymorphPotential>};
const TutorialScript petsPotential{206090, 11, kPotential<Pets>, MayTeach<Pets, 7, 138, eContentsType::PetPotential>};

// ---- souls

constexpr std::string_view kUnlockTag = "soulslotopenpopup_open";

template <class Kind, uint32_t slot>
bool IsSlotOpen(const TutorialRun&) {
    // A slot counts as open once there is info on it. The lists below ask for slot 1 as the main
    // one and 11 as the side one.
    return NetData::GetSoulSlotInfo(TablesOf<Kind>::soulSlot, slot);
}
// It may be refused, for want of money or by the server, and then nothing more can be shown. The button that opens it
// rests while the server is asked.
template <class Kind, uint32_t slot>
Routine AwaitSlot(TutorialRun& run) {
    // Returns at once if the slot is open already, so the step needs no condition of its own.
    while (!IsSlotOpen<Kind, slot>(run)) {
        const auto* open = dynamic_cast<const ui::Button*>(ui::FindForTutorial(kUnlockTag));
        // While the button rests, the answer is still to come, and the loop looks again in the
        // next frame. If the button is gone, or can be pressed again with the slot still closed,
        // the tour is given up. So the tap has to come before this step, with the button already
        // at rest.
        run.isLost = !open || open->IsInteractable();
        if (run.isLost) co_return;
        co_await platform::NextFrame();
    }
}

// Rows 6 and 8 point at the same slot but wait for different buttons, one for the closed slot and
// one for the open. If it is open from the start, 6 and 7 are left out and the text goes from row
// 5 to 8.
template <class Kind>
constexpr TutorialStep kSoul[] = {
    OpenBag(),
    Do(ShowItem),
    PickItem(1),
    PressItemButton(2, "ItemInfoPanel_Btn_Use"),
    Do(CloseWindows),
    OpenMenu(3),
    At(4, kMarks<Kind>.menu),
    At(5, kMarks<Kind>.soulTab),
    {6, ButtonClk, kMarks<Kind>.closedSoul, kMarks<Kind>.soul, TextSide::Right, nullptr, IsSlotOpen<Kind, 1>},
    {7, ButtonClk, kMarks<Kind>.unlock, kUnlockTag, TextSide::Below, nullptr, IsSlotOpen<Kind, 1>},
    Do(AwaitSlot<Kind, 1>),
    {8, ButtonClk, kMarks<Kind>.openSoul, kMarks<Kind>.soul, TextSide::Right},
    {9, EmptyClk, "", "soulequippopup_slotlist"},
    Do(PressLast),
    {10, EmptyClk, "", "soulequippopup_soulinfo", TextSide::Left},
    {11, EmptyClk, "", "soulequippopup_equip", TextSide::Above},
    Do(PressAtEnd),
};
// Less than MayTeach asks: there is no creature to take and no content to be open, only the item.
// For group 205040 its row is 2050402.
constexpr auto kOwnsItem = [](TutorialRun& run) {
    return run.TakeItem(run.script.group * 10 + 2, 23) && OwnsItem(run);
};
const TutorialScript shapeSoul{205040, 12, kSoul<Polymorphs>, kOwnsItem};
const TutorialScript petSoul{206040, 12, kSoul<Pets>, kOwnsItem};

// Needs nothing from the bag, so the steps for the menu and the soul tab keep their own rows 1 and
// 2. The tour ends with an explanation and presses nothing afterwards.
template <class Kind>
constexpr TutorialStep kSideSoul[] = {
    OpenMenu(),
    kMarks<Kind>.menu,
    kMarks<Kind>.soulTab,
    {3, ButtonClk, kMarks<Kind>.closedSideSoul, kMarks<Kind>.sideSoul, TextSide::Right, nullptr, IsSlotOpen<Kind, 11>},
    {4, ButtonClk, kMarks<Kind>.unlock, kUnlockTag, TextSide::Below, nullptr, IsSlotOpen<Kind, 11>},
    Do(AwaitSlot<Kind, 11>),
    {5, ButtonClk, kMarks<Kind>.openSideSoul, kMarks<Kind>.sideSoul, TextSide::Right},
    {6, EmptyClk, "", "soulequippopup_slotlist"},
    Do(PressLast),
    {7, EmptyClk, "", "soulequippopup_soulinfo", TextSide::Left},
};
// Neither of these two has a start condition here, unlike the lessons on the main slot, which need
// an item. If the side slot is open already, six of the eight rows are shown.
const TutorialScript shapeSideSoul{10600, 8, kSideSoul<Polymorphs>};
const TutorialScript petSideSoul{10700, 8, kSideSoul<Pets>};

}  // namespace
