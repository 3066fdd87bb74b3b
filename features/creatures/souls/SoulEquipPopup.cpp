/*
 * Runs the window in which a creature is picked for one soul slot. LateInit fixes the slot, and
 * Refresh rebuilds everything from the owned creatures: the row of the soul in the slot, the
 * ranked offers, the details and the buttons. A press on a row goes through Choose, which stores
 * the choice and refreshes. Equip and the unequip button end in Ask, which sends the request, and
 * the window stays open until the answer comes.
 */
#include "features/creatures/souls/SoulEquipPopup.h"

#include <algorithm>
#include <tuple>

#include "features/creatures/souls/PotentHelpPopup.h"
#include "platform/text/Format.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::Format;

static PanelFactory<UIPetSoulEquipPopupNew> petFactory;
static PanelFactory<UIPolymorphSoulEquipPopupNew> polymorphFactory;

// nowRow and noneText share one place, as do soulList and emptyText, because Refresh shows one of
// each pair. The left column is 326 wide and info starts at 772 - 420 = 352, which leaves a gap of
// 26.
static const ui::LayoutFile bodyLayout{"SoulEquipBody", R"(
    size      772x470
    topleft   0,0    nowTitle~heading 326x28
    topleft   0,32   nowRow~none 326x76
    topleft   0,40   noneText~text.muted 326x24
    topleft   0,116  listTitle~heading 326x28
    topleft   0,150  soulList~none 326x320
    topleft   0,154  emptyText~text.message 326x60
    topright  0,0    info~none 420x470
    topright  0,0    helpBtn~button.sign:information-outline 34x34
)"};
// The names match those that the fields of SoulChoiceRow pass on, such as noteDesc for noteText,
// so a rename has to be made in both places.
static const ui::LayoutFile rowLayout{"SoulChoiceRow", R"(
    size      320x72
    fill      0,0    slotSelectBtn~plate
    fill      0,0    selectFrame~selected
    left      8,0    card~item 58x58
    topleft   76,12  nameText~text.name 160x22
    topleft   76,38  noteDesc~text.muted 160x20
    right     12,0   row 6 betterIcon=arrow-up-bold@16 potentialValue~text.value
)"};

template <class Kind>
void SoulEquipPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    body.noneText.SetKey(creatures::SoulViewOf<Kind>::noSoul);
    body.emptyText.SetKey(creatures::SoulViewOf<Kind>::noOther);
    body.helpBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPotentHelpPopup>(Tables::cardType); });
    equipBtn.OnClick(ui::Sound::Press, [this] { Equip(); });
    unequipBtn.OnClick(ui::Sound::Close, [this] { Ask(0); });
    ui::MarkForTutorial(equipBtn, {.button = "SoulEquipPanel_Btn_Equip", .tag = "soulequippopup_equip"});
    ui::MarkForTutorial(body.info, {.tag = "soulequippopup_soulinfo"});
    // The tutorial names a species here, and Offered then moves it to the top of the list.
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) {
        firstTid = tid;
        Refresh();
    });
    Listen(events::TakePickedForTutorial, [this] { Equip(); });
    // Both kinds share this code, so it listens for the updates of both.
    RefreshOn(events::PetUpdate, events::PolymorphUpdate);
}

template <class Kind>
void SoulEquipPopup<Kind>::LateInit(uint32_t to) {
    // A choice made for an earlier slot must not carry over to this one. Without a table row there
    // is nothing to title, and the window closes.
    slot = to;
    chosen = 0;
    const auto* row = gamedata::Find<typename Tables::Soul>(slot);
    if (!row) return Close();
    const int only = SoulRules<Kind>::PotentialOf(slot);
    titleText.Set(only < 0 ? GetLocaleFormatByTid("CommonUI_0641", row->SlotTypeIndex)
                           : GetLocaleFormatByTid("CommonUI_0642", row->SlotTypeIndex, Tables::potentialName(only)));
}

template <class Kind>
const typename Kind::Record* SoulEquipPopup<Kind>::Now() const {
    const auto* entry = NetData::GetSoulSlotInfo(Tables::soulSlot, slot);
    return entry ? Tables::Owned(entry->equiped_gsn) : nullptr;
}

// The best of each species, by what counts in this slot. Of the species that is in it only those that are better.
template <class Kind>
std::vector<uint64_t> SoulEquipPopup<Kind>::Offered() const {
    struct Ranked {
        int64_t decides;
        bool isUsed;
        uint32_t starGrade;
        platform::Exact power;
        int grade, kind, number;
        const Record* soul;
        // The sort is ascending, so values that should come high first are negated, and !isUsed
        // puts creatures of the current preset ahead. starGrade is widened to a signed type first:
        // negated as unsigned, 0 would stay 0 and come before all other grades. Kind 0 counts as
        // 255 and goes last, so kinds 0, 2, 1 end up as 1, 2, 0.
        auto Order() const {
            return std::tuple(-decides, !isUsed, -int64_t(starGrade), -power, -grade, kind ? kind : 255, number);
        }
    };
    std::vector<Ranked> all;
    for (const auto& creature : Tables::AllOwned()) {
        const auto* info = gamedata::Find<typename Kind::Info>(creature->Tid);
        if (!info) continue;
        all.push_back({SoulRules<Kind>::Decides(*creature, slot),
                       Tables::IsInPreset(creature->Gsn, NetData::GetPresetIndex()), creature->Grade,
                       CreaturePower<Kind>::GetPotentialCombatPower(creature->Gsn), info->Grade, info->*Tables::kind,
                       int(info->SortNum), creature.Get()});
    }
    std::ranges::stable_sort(all, {}, &Ranked::Order);
    std::vector<uint64_t> best;
    std::vector<uint32_t> seen;
    const Record* now = Now();
    // The list is sorted, so the first creature of a species is its best. It is marked as seen
    // even if it is the one in the slot, which keeps its lesser fellows out. With 90 and 70 of one
    // species, 90 is offered if 70 is in the slot, but 70 isn't if 90 is.
    for (const Ranked& one : all) {
        if (std::ranges::count(seen, one.soul->Tid)) continue;
        seen.push_back(one.soul->Tid);
        if (one.soul != now) best.push_back(one.soul->Gsn);
    }
    const auto first = std::ranges::find_if(best, [this](uint64_t gsn) { return Tables::Owned(gsn)->Tid == firstTid; });
    // Moves that one offer to the front and keeps the order of the others.
    if (first != best.end()) std::rotate(best.begin(), first, first + 1);
    return best;
}

template <class Kind>
void SoulEquipPopup<Kind>::FillRow(const Record& soul, SoulChoiceRow& row) {
    using Words = creatures::SoulViewOf<Kind>;
    const auto* info = gamedata::Find<typename Kind::Info>(soul.Tid);
    const uint64_t gsn = soul.Gsn;
    const Record* now = Now();
    // Asks about this very creature, while IsSoul below goes by species. The first note is
    // therefore for a creature that is in no slot itself.
    const bool isSoul = NetData::GetSoulSlotIndex(Tables::soulSlot, gsn) != NetData::kNoSoulSlot;
    row.card.Init({.cardType = Tables::cardType, .gsn = gsn});
    row.card.SetCatchesPointer(false);  // a press on it is one on the row
    row.nameText.SetText(info ? GetLocaleByTid(info->Name) : std::string_view());
    row.nameText.OnColorChangerByGrade(info ? info->Grade : 0);
    const char* note = !isSoul && Tables::IsSoul(soul.Tid)                  ? Words::isSoul
                       : Tables::IsInPreset(gsn, NetData::GetPresetIndex()) ? creatures::ViewOf<Kind>::inUse
                                                                            : nullptr;
    row.noteText.Set(note ? GetLocaleByTid(note) : std::string_view());
    const int64_t decides = SoulRules<Kind>::Decides(soul, slot);
    row.potentialText.Set(Format("{0:N0}", decides));
    // An empty slot counts as 0, so a creature worth 5 gets the arrow there and one worth 0
    // doesn't.
    row.betterIcon.SetActive(&soul != now && decides > (now ? SoulRules<Kind>::Decides(*now, slot) : 0));
    row.selectFrame.SetActive(gsn == chosen);
}

template <class Kind>
void SoulEquipPopup<Kind>::Refresh() {
    const Record* now = Now();
    offered = Offered();
    // The chosen creature may be gone or no longer on offer, so the choice is checked against the
    // fresh list before rows, details and buttons use it.
    if (!std::ranges::count(offered, chosen)) chosen = 0;
    body.nowRow.SetActive(now);
    body.noneText.SetActive(!now);
    if (now) {
        FillRow(*now, body.nowRow);
        // A press on the soul in the slot drops the choice, and the details go back to that soul.
        body.nowRow.selectBtn.OnClick(ui::Sound::Tab, [this] { Choose(0); });
    }
    body.emptyText.SetActive(offered.empty());
    body.soulList.SetActive(!offered.empty());
    body.soulList.SetScrollItems(
        int(offered.size()),
        [this](int at, SoulChoiceRow& row) {
            const uint64_t gsn = offered[size_t(at)];
            const Record* soul = Tables::Owned(gsn);
            if (!soul) return;
            FillRow(*soul, row);
            // The gsn is captured rather than the position, so the press still means the same
            // creature if the order changes.
            row.selectBtn.OnClick(ui::Sound::Tab, [this, gsn] { Choose(gsn); });
            constexpr bool isPet = std::is_same_v<Kind, creatures::Pets>;
            ui::MarkForTutorial(
                row.selectBtn, {.button = isPet ? "SoulEquipPopup_Btn_PetSelect" : "SoulEquipPopup_Btn_PolymorphSelect",
                                .tag = at ? "" : "soulequippopup_slotlist"});
        },
        false);
    body.info.template Show<Kind>(slot, chosen ? Tables::Owned(chosen) : now, now);
    // Both buttons stay off while a request is under way; the callback of asking is Refresh, which
    // sets them again.
    equipBtn.SetInteractable(chosen && !asking);
    unequipBtn.SetInteractable(now && !asking);
}

template <class Kind>
void SoulEquipPopup<Kind>::Choose(uint64_t gsn) {
    chosen = gsn;
    if (const Record* soul = Tables::Owned(gsn)) ui::PickedForTutorial(soul->Tid);
    Refresh();
}

// ---- into the slot, and out of it

template <class Kind>
void SoulEquipPopup<Kind>::Equip() {
    // The tutorial event calls this too, without regard to whether the button is enabled.
    if (!chosen) return;
    if (NetData::GetSoulSlotIndex(Tables::soulSlot, chosen) == NetData::kNoSoulSlot) return Ask(chosen);
    // A creature that is in a soul slot already is moved only after a yes. Its gsn is captured, so
    // the yes applies to the one asked about even if the choice changes meanwhile.
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_2080"), PopUpBtnStyle::YESNO,
                      {this, [this, gsn = chosen] { Ask(gsn); }});
}

// The answer closes it.
template <class Kind>
void SoulEquipPopup<Kind>::Ask(uint64_t gsn) {
    asking.Run([this, gsn] { return MClient::OnReqSoulEquip(Tables::soulSlot, gsn, slot); });
}

// The member templates are defined in this source file, so a kind that isn't instantiated here
// would fail to link.
template class SoulEquipPopup<creatures::Pets>;
template class SoulEquipPopup<creatures::Polymorphs>;
