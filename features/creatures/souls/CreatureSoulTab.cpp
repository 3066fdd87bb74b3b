/*
 * Shows the slots in which creatures serve as souls, and what they give together. Refresh fills
 * the main and side slots, sums up the worth of the filled ones and then lets newly opened slots
 * shine, which needs the cells in place. A slot from the game data without an entry of the player
 * is closed; an entry without an owned creature is drawn as free. Between refreshes, known and
 * hasLooked keep what was open, and gone keeps whose removal has been requested.
 */
#include "features/creatures/souls/CreatureSoulTab.h"

#include <algorithm>

#include "features/creatures/info/CreatureSkillPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "features/creatures/souls/SoulEquipPopup.h"
#include "features/creatures/souls/SoulSlotOpenPopup.h"
#include "platform/text/Text.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/theme/Colours.h"
#include "views/enhance/Staging.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

// noEffectText overlaps the potentials and noSkillText the skill list; ShowSum shows either text
// just when the list it covers is empty.
static constexpr char kLayout[] = R"(
    size      900x616
    topleft   0,0    preset~none 200x36
    topleft   0,44   mainTitle~heading 560x30
    topleft   0,80   mainSlots~none 560x180
    topleft   0,264  sideTitle~heading 560x30
    topleft   0,300  sideSlots~none 560x180
    topleft   0,484  skillTitle~heading 560x30
    topleft   0,522  skillList~none 560x70
    topleft   0,524  noSkillText~text.muted 560x26
    topleft   590,44 effectTitle~heading 266x30
    topright  0,40   helpBtn~button.sign:help 34x34
    topleft   590,84 combatPower~none 310x44
    topleft   590,132 potentialTitle~text.caption 310x24
    topleft   590,158 potentialList~none 310x130
    topleft   590,298 statTitle~text.caption 310x24
    topleft   590,324 effectList~none 310x250
    topleft   590,140 noEffectText~text.muted 310x26
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.soulTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.soulTab", kLayout};
// The size is the one SetCell gives the slot lists in the constructor; change both together.
static const ui::LayoutFile cellLayout{"SoulSlotCell", R"(
    size      104x180
    top       0,0    card~item 96x96
    top       0,100  nameText~text.cell 104x20
    top       0,120  stateText~text.muted.centre 104x60
)"};

template <class Kind>
CreatureSoulTab<Kind>::CreatureSoulTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    preset.Init(creatures::SoulViewOf<Kind>::preset);
    for (ui::List<SoulSlotCell>* list : {&mainSlots, &sideSlots}) {
        list->SetHorizontal(true);
        list->SetCell({104, 180});
        list->SetSpacing(8);
    }
    skillList.SetHorizontal(true);
    skillList.SetCell({64, 64});
    skillList.SetSpacing(8);
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(Format("{0} {1}", GetLocaleByTid("CommonUI_0477"), GetLocaleByTid("CommonUI_0576")),
                                  GetLocaleByTid("CommonUI_0463"));
    });
}

template <class Kind>
void CreatureSoulTab<Kind>::Refresh() {
    ShowSlots(mainSlots, 1);
    ShowSlots(sideSlots, 2);
    ShowSum();
    ShineOnNew();
}

// ---- slots

template <class Kind>
void CreatureSoulTab<Kind>::ShowSlots(ui::List<SoulSlotCell>& list, uint32_t type) {
    // The cell function keeps its own copy of rows. ShineOnNew makes the same lookup and relies on
    // row and cell having the same index.
    const auto rows = Tables::Lookup::SoulsBySlotType(type);
    list.Fill(int(rows.size()), [this, rows](int at, SoulSlotCell& cell) { ShowSlot(*rows[size_t(at)], cell); });
}

template <class Kind>
void CreatureSoulTab<Kind>::ShowSlot(const Slot& slot, SoulSlotCell& cell) {
    const uint32_t id = slot.TID;
    // A negative result means that the slot isn't tied to one potential: it is then titled by its
    // number and counts as "Main" for the tutorial. The others carry their potential's name and
    // count as "Sub".
    const int only = SoulRules<Kind>::PotentialOf(id);
    cell.nameText.Set(only < 0 ? GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0556", slot.SlotTypeIndex)
                               : std::string(Tables::potentialName(only)));
    UIMgr::CreateReddotObject(&cell.card, {View::badges[int(CreatureContentType::Soul)]}, {id});
    const auto* entry = NetData::GetSoulSlotInfo(Tables::soulSlot, id);
    // Press gets the id and looks the entry up anew, so a slot opened after this cell was drawn
    // still leads to the right popup.
    cell.card.OnClick(entry ? ui::Sound::Select : ui::Sound::Lock, [this, id] { Press(id); });
    const char* row = only < 0 ? "Main" : "Sub";
    ui::MarkForTutorial(
        cell.card,
        {.button = Format("{0}Panel_Btn_{1}SoulSlot{2}", View::tutorial, row, entry ? "Equip" : "Lock"),
         .tag = slot.SlotTypeIndex == 1
                    ? Format("{0}panel_soul_{1}soul1", platform::LowerCase(View::tutorial), platform::LowerCase(row))
                    : std::string()});
    if (!entry) return ShowClosed(slot, cell);

    const auto* soul = Tables::Owned(entry->equiped_gsn);
    cell.stateText.SetColor(soul ? ui::colour::kText : ui::colour::kMute);
    if (soul) {
        cell.card.Init({.cardType = Tables::cardType, .gsn = soul->Gsn});
        return cell.stateText.Set(Format("{0:N0}", SoulRules<Kind>::WorthOf(soul, id).power.Floor()));
    }
    cell.card.Init({.cardType = Tables::cardType});
    cell.card.Set({.sprite = "plus"});
    cell.stateText.Set(GetLocaleByTid("CommonUI_0452"));
    // Who isn't there any more leaves the slot.
    const uint64_t gsn = entry->equiped_gsn;
    // With gsn 0 there is nobody to remove. A creature goes into gone when Run accepts the
    // request, which keeps further refreshes from repeating it; if Run declines, the next refresh
    // tries again. The 0 in the request stands in the creature's place and empties the slot.
    if (gsn && !std::ranges::count(gone, gsn) &&
        emptying.Run([id] { return MClient::OnReqSoulEquip(Tables::soulSlot, 0, id); }))
        gone.push_back(gsn);
}

template <class Kind>
void CreatureSoulTab<Kind>::ShowClosed(const Slot& slot, SoulSlotCell& cell) {
    const auto conditions = SoulRules<Kind>::ConditionsOf(slot.TID);
    // The first unmet condition is the one whose text is shown; with none unmet, or no conditions
    // at all, the slot is ready to be opened. conditions has to be a named variable because open
    // points into it.
    const auto open = std::ranges::find_if_not(conditions, &SoulSlotConditionData::IsMet);
    const bool isReady = open == conditions.end();
    cell.card.Init({.cardType = Tables::cardType});
    cell.card.Set({.closed = true});
    cell.stateText.Set(isReady ? std::string(GetLocaleByTid("CommonUI_0453")) : open->text);
    cell.stateText.SetColor(isReady ? ui::colour::kGood : ui::colour::kMute);
}

template <class Kind>
void CreatureSoulTab<Kind>::Press(uint32_t slot) {
    if (NetData::GetSoulSlotInfo(Tables::soulSlot, slot))
        UIMgr::OpenPanel<typename creatures::SoulViewOf<Kind>::EquipPopup>(slot);
    else
        UIMgr::OpenPanel<UISoulSlotOpenPopup>(Tables::cardType, slot);
}

// Those that were opened just now.
template <class Kind>
void CreatureSoulTab<Kind>::ShineOnNew() {
    std::vector<uint32_t> open;
    for (const auto& entry : NetData::GetSoulSlotInfos())
        if (entry->soul_slot_type == Tables::soulSlot) open.push_back(entry->slot_id);
    for (const auto& [list, type] : {std::pair(&mainSlots, 1u), std::pair(&sideSlots, 2u)}) {
        const auto rows = Tables::Lookup::SoulsBySlotType(type);
        for (size_t at = 0; at < rows.size(); ++at) {
            const bool isNew = std::ranges::count(open, rows[at]->TID) && !std::ranges::count(known, rows[at]->TID);
            // At the first refresh known is empty and the slots opened long ago would count as
            // new, so hasLooked holds the effect back.
            SoulSlotCell* cell = isNew && hasLooked ? list->At(int(at)) : nullptr;
            if (!cell) continue;
            ui::PlaySound(50701);
            Shine(cell->card, 0.8);
        }
    }
    // Replaced after both lists are compared, so that a slot shines once and the next refresh
    // starts from the state seen here.
    known = std::move(open);
    hasLooked = true;
}

// ---- what they add up to

template <class Kind>
void CreatureSoulTab<Kind>::ShowSum() {
    // Indexed by place, so souls that lend the same potential add up in one element.
    std::vector<SoulWorth::Potential> potentials(std::size(Tables::potentials));
    std::vector<EquipStatPair> stats;
    struct Lent {
        uint32_t skill, tid, starGrade;
    };
    std::vector<Lent> skills;
    platform::Exact power;
    for (const auto& entry : NetData::GetSoulSlotInfos()) {
        const auto* soul = entry->soul_slot_type == Tables::soulSlot ? Tables::Owned(entry->equiped_gsn) : nullptr;
        if (!soul) continue;
        const SoulWorth worth = SoulRules<Kind>::WorthOf(soul, entry->slot_id);
        power += worth.power;
        for (const SoulWorth::Potential& one : worth.potentials) {
            potentials[size_t(one.place)].own += one.own;
            potentials[size_t(one.place)].value += one.value;
        }
        // Stats are gathered through AddStat, while skills are appended as they come: a skill lent
        // by two souls gets two icons, each with its own lender's tid and grade.
        for (const EquipStatPair& stat : worth.stats) ItemHelper::AddStat(stats, stat);
        for (const uint32_t skill : worth.skills) skills.push_back({skill, soul->Tid, soul->Grade});
    }
    combatPower.Init(uint64_t(power.Floor()), true, true);

    // This local hides the member of the same name that ShineOnNew compares with. The place is
    // stored beside the sum because leaving out potentials without an own value shifts the row
    // numbers.
    std::vector<std::pair<int, SoulWorth::Potential>> known;
    for (int place = 0; place < int(potentials.size()); ++place)
        if (potentials[size_t(place)].own) known.push_back({place, potentials[size_t(place)]});
    // The sizes are read before the lists are moved into the row functions. Arguments are
    // evaluated in no fixed order, so calling size() inside those calls could find an emptied
    // list.
    const int count = int(known.size()), effects = int(stats.size()), lent = int(skills.size());
    noEffectText.SetActive(!count);
    potentialTitle.SetActive(count);
    statTitle.SetActive(effects);
    potentialList.SetScrollItems(
        count,
        [known = std::move(known)](int at, UINameValuePairSlot& row) {
            const auto& [place, sum] = known[size_t(at)];
            const int64_t gain = sum.value - sum.own;
            row.SetData(Tables::potentialName(place), Format("{0:N0}", sum.value),
                        gain ? Format("(+{0:N0})", gain) : "");
        },
        false);
    effectList.SetScrollItems(
        effects,
        [stats = std::move(stats)](int at, UINameValuePairSlot& row) {
            const EquipStatPair& stat = stats[size_t(at)];
            row.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                        "+" + ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        },
        false);
    // Has to stay above Fill, whose row function takes skills away.
    noSkillText.SetActive(skills.empty());
    skillList.Fill(lent, [skills = std::move(skills)](int at, UISkillIcon& icon) {
        const Lent& one = skills[size_t(at)];
        icon.Init_View(one.skill);
        icon.OnClick(ui::Sound::Select,
                     [one] { UIMgr::OpenPanel<typename View::SkillPopup>(one.skill, one.tid, one.starGrade); });
    });
}

template class CreatureSoulTab<creatures::Pets>;
template class CreatureSoulTab<creatures::Polymorphs>;
