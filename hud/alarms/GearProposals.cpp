/*
 * Finds, slot by slot, gear stronger than what is worn and opens the window that proposes it.
 * Item, slot, preset and level events note the places they touch in changes, and are ignored until
 * Learn has run. OnLate then looks at each noted place once: best records what was found there,
 * waiting only what is still to be shown. Powers are cached by slot type and serial, so a changed
 * item has to pass through OnItem for its new value to count.
 */
#include "hud/alarms/GearProposals.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "hud/alarms/ItemUseAlarm.h"
#include "hud/alarms/NewEquipmentAlarm.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace ItemHelper;
using enum projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eItemCategory;

namespace {

// Also the number of rune places that OnAll notes.
constexpr uint32_t kCrestSlots = 6;

// Crests are looked up in a preset of their own. An entry whose Gsn is 0 counts as nothing worn.
const NetData::PresetData* WornAt(WornPlace place) {
    const uint32_t preset = IsCrestSlot(place.type) ? NetData::m_CrestPresetIndex : NetData::m_PresetIndex;
    const auto* entry = NetData::GetMatchedPresetBySlotType(preset, place.type, place.index);
    return entry && entry->Gsn ? entry : nullptr;
}

bool IsOpen(projectvosk_enum::eEquipSlotType type) {
    const auto isOpen = [](eContentsType contents) {
        return GameCoreGroupLowData::GetContentsIsOpenByContentsType(contents);
    };
    if (!GameCoreGroupLowData::CheckEquipItemSlotState(type)) return false;
    switch (GetItemCategoryByEquipSlotType(type)) {
        case ItemCategory_Accessory:
            return isOpen(eContentsType::Accessory);
        case ItemCategory_Rune:
            return isOpen(eContentsType::RuneEquip);
        case ItemCategory_Crest:
            return isOpen(eContentsType::Crest);
        default:
            return true;
    }
}

}  // namespace

void GearProposals::Forget() {
    StopRoutine("OpenSoon");
    hasLearned = beginsAnew = false;
    powers.clear();
    seen.clear();
    best.clear();
    waiting.clear();
    changes.clear();
}

// Fills the cache of powers but notes nothing in changes, so what is already owned is not taken
// for a gain and the first look need not work out the whole bag.
void GearProposals::Learn() {
    Forget();
    const auto learn = [this](const auto& owned) {
        for (const auto& thing : owned)
            if (const WornPlace place = FittingGear::PlaceOf(thing->Tid); place.type != EquipSlotType_None)
                PowerOf(Thing{place.type, thing->Gsn});
    };
    learn(NetData::GetEquipmentInfos());
    learn(NetData::GetRuneInfoList());
    learn(NetData::GetAccessoryInfos());
    learn(NetData::GetCrestInfos());
    hasLearned = true;
}

void GearProposals::OnItem(uint32_t tid, uint64_t gsn) {
    const WornPlace place = FittingGear::PlaceOf(tid);
    if (!hasLearned || place.type == EquipSlotType_None) return;
    powers.erase({place.type, gsn});
    seen.erase({place.type, gsn});
    changes[place].items.insert(gsn);
}

// All waiting places of the type are searched, as a crest may wait for a slot with another index.
// The empty change at the end makes OnLate find a new best without proposing older things as if
// they were gains.
void GearProposals::OnItemGone(uint32_t tid, uint64_t gsn) {
    const WornPlace place = FittingGear::PlaceOf(tid);
    if (!hasLearned || place.type == EquipSlotType_None) return;
    powers.erase({place.type, gsn});
    seen.erase({place.type, gsn});
    std::erase_if(waiting, [&](const auto& next) { return next.first.type == place.type && next.second == gsn; });
    changes[place];
}

void GearProposals::OnSlot(WornPlace place) {
    if (!hasLearned || place.type == EquipSlotType_None) return;
    // A crest in the sub slot is one fewer for the slot of its own type.
    if (place.type == EquipSlotType_CrestSub) {
        for (const auto type : {EquipSlotType_CrestAtk, EquipSlotType_CrestDef, EquipSlotType_CrestUtil})
            changes[{type}].wholly = true;
        return;
    }
    // LookAtCrests goes through all crest slots of a type at once, so the index is dropped and
    // several changes meet in one entry.
    changes[IsCrestSlot(place.type) ? WornPlace{place.type} : place].wholly = true;
}

void GearProposals::OnAll(bool alsoWhatWasSeen) {
    if (!hasLearned) return;
    if (alsoWhatWasSeen) {
        seen.clear();
        beginsAnew = true;
    }
    // Steps through the enum's numbers, so it depends on their order. Runes are left to the next
    // loop because their places differ by index.
    for (auto type = EquipSlotType_Weapon; type < EquipSlotType_Rune; type = decltype(type)(int(type) + 1))
        OnSlot({type});
    for (uint32_t index = 0; index < kCrestSlots; ++index) OnSlot({EquipSlotType_Rune, index});
}

// Taking a proposal does not mark it as seen; CountAsSeen does that, and PutBack lets it wait
// again.
std::optional<GearProposal> GearProposals::TakeNext() {
    if (waiting.empty()) return {};
    const GearProposal next{waiting.begin()->first, waiting.begin()->second};
    waiting.erase(waiting.begin());
    return next;
}

std::optional<GearProposal> GearProposals::BestAt(WornPlace place) const {
    const auto found = best.find(place);
    if (found == best.end()) return {};
    return GearProposal{place, found->second};
}
void GearProposals::PutBack(const GearProposal& proposal) {
    seen.erase({proposal.place.type, proposal.gsn});
    waiting[proposal.place] = proposal.gsn;
}

void GearProposals::CountAsSeen(const GearProposal& proposal) {
    seen.insert({proposal.place.type, proposal.gsn});
    const auto again = waiting.find(proposal.place);
    if (again != waiting.end() && again->second == proposal.gsn) waiting.erase(again);
}

bool GearProposals::IsBest(const GearProposal& proposal) const {
    const auto found = best.find(proposal.place);
    return found != best.end() && found->second == proposal.gsn;
}

int64_t GearProposals::PowerOf(const GearProposal& proposal) {
    return PowerOf(Thing{proposal.place.type, proposal.gsn});
}
int64_t GearProposals::PowerNow(WornPlace place) {
    const auto* worn = WornAt(place);
    return worn ? PowerOf(Thing{place.type, worn->Gsn}) : 0;
}
// The new entry is worked out once and then kept until OnItem, OnItemGone or Forget erases it.
// Fractions are dropped, so 100.9 does not beat 100.2.
int64_t GearProposals::PowerOf(const Thing& thing) {
    const auto [known, isNew] = powers.try_emplace(thing);
    if (isNew) known->second = GetItemCombatPower(GetItemCategoryByEquipSlotType(thing.first), thing.second).Floor();
    return known->second;
}

// ---- late in a frame

void GearProposals::OnLate() {
    if (changes.empty()) return;
    const FittingGear fitting;
    // Emptying changes first means that whatever is reported during a look is kept for the next
    // call instead of altering the map being walked.
    for (const auto& [place, change] : std::exchange(changes, {})) Look(place, change, fitting);
    const bool isAnew = std::exchange(beginsAnew, false);
    if (UIMgr::isOpenPanel<NewEquipmentAlarm>())
        isAnew ? UIMgr::Close<NewEquipmentAlarm>() : UIMgr::GetPanel<NewEquipmentAlarm>()->Refresh();
    else
        OpenWhenDue();
}

void GearProposals::OpenWhenDue() {
    if (HasNext() && !TutorialMgr::instance()->IsActive() && !IsRunning("OpenSoon")) Run(OpenSoon(), "OpenSoon");
}

// A reward brings several things at once: one window for all of them.
platform::Routine GearProposals::OpenSoon() {
    co_await platform::Seconds(1);
    // During that second the thing may have gone or a tutorial begun; after a tutorial,
    // TutorialEnded calls OpenWhenDue again.
    if (!HasNext() || TutorialMgr::instance()->IsActive()) co_return;
    ItemUseAlarm::StandAside();
    UIMgr::OpenPanel<NewEquipmentAlarm>();
}

void GearProposals::Look(WornPlace place, const Change& change, const FittingGear& fitting) {
    if (IsCrestSlot(place.type)) return LookAtCrests(place.type, change, fitting);
    best.erase(place);
    // What already waits stays unless the whole slot changed, whereas best is found anew on every
    // look.
    if (change.wholly) waiting.erase(place);
    if (!IsOpen(place.type)) return;
    // Only more than what is worn counts: with 100 worn and 90, 120 and 120 in the bag, the first
    // 120 wins. With nothing better gsn stays 0 and nothing is proposed. An empty slot counts as
    // 0.
    int64_t strongest = PowerNow(place);
    uint64_t gsn = 0;
    for (const FittingGear::Piece& piece : fitting.Of(place))
        if (const int64_t power = PowerOf(Thing{place.type, piece.gsn}); power > strongest) {
            strongest = power;
            gsn = piece.gsn;
        }
    if (gsn) Propose(place, {place.type, gsn}, change);
}

// The strongest takes the first empty slot, or else the weakest crest's. Of a group that has as many as it may, the
// strongest only takes the place of a weaker one of its own.
void GearProposals::LookAtCrests(projectvosk_enum::eEquipSlotType type, const Change& change,
                                 const FittingGear& fitting) {
    for (uint32_t index = 0; index < kCrestSlots; ++index) {
        best.erase({type, index});
        if (change.wholly) waiting.erase({type, index});
    }
    if (!IsOpen(type)) return;

    std::map<uint32_t, bool> isFull;                             // by kind of crest
    std::map<uint32_t, std::pair<int64_t, uint64_t>> strongest;  // by group; 0 for all that may still grow
    for (const FittingGear::Piece& piece : fitting.Of({type})) {
        if (NetData::GetPresetInfoByTidNGsn(piece.item->TID, piece.gsn, NetData::m_CrestPresetIndex)) continue;
        const auto [full, isNew] = isFull.try_emplace(piece.item->TID);
        if (isNew) full->second = IsCrestGroupOverCnt(piece.gsn, false);
        // Crests that may still be added all compete under 0, those of a full group only among
        // themselves. A new leader is {0, 0}, so a crest without power never leads.
        auto& leader = strongest[full->second ? piece.item->ItemGroup : 0];
        if (const int64_t power = PowerOf(Thing{type, piece.gsn}); power > leader.first) leader = {power, piece.gsn};
    }
    // The map runs from group 0 up, so crests that may still be added come first. If their leader,
    // at 80, is proposed for slot 2 over a crest of 50, a full group's leader of 90 aimed at the
    // same slot is passed over, since best already has the place.
    for (const auto& [group, leader] : strongest) {
        const int32_t index = leader.second ? GetTargetCrestSlotIdx(leader.second, false) : -1;
        if (index < 0) continue;
        const WornPlace place{type, uint32_t(index)};
        if (leader.first > PowerNow(place) && !best.contains(place)) Propose(place, {type, leader.second}, change);
    }
}

// best also takes things owned since login or already shown, so BestAt can answer with them;
// waiting takes only what is unseen and either gained or in a slot that changed wholly.
void GearProposals::Propose(WornPlace place, const Thing& thing, const Change& change) {
    best[place] = thing.second;
    if (!seen.contains(thing) && (change.wholly || change.items.contains(thing.second))) waiting[place] = thing.second;
}

// ---- who tells it

void GearProposals::Listen() {
    // A new preset lets things already seen be proposed again; a level-up leaves them seen.
    EventListner::RegisterListner(events::ChangePreset, {this, [this] { OnAll(true); }});
    EventListner::RegisterListner(events::OnNotiLevelUp, {this, [this] { OnAll(false); }});
    EventListner::RegisterListner(events::TutorialEnded, {this, [this] { OpenWhenDue(); }});  // which held it back
    // Another class or shape can wield other weapons.
    const auto weapon = [this](auto&&...) { OnSlot({EquipSlotType_Weapon}); };
    EventListner::RegisterListner(events::NotiCharacterClassChange, {this, weapon});
    EventListner::RegisterListner(events::PolymorphChangeByRedDot, {this, weapon});
    EventListner::RegisterListner(events::CrestSlotOpenByRedDot, {this, [this](uint64_t type, uint64_t) {
                                                                      OnSlot({decltype(EquipSlotType_Weapon)(type)});
                                                                  }});
}

// Between these two hooks hasLearned is false, so items that arrive during login are not proposed
// as gains.
static LoginHook forget{LoginHook::Before, [](auto&) { GearProposals::instance()->Forget(); }};
static LoginHook learn{LoginHook::After, [](auto&) { GearProposals::instance()->Learn(); }};
// With no instance yet the event passes by without creating one; Learn reads all that is owned
// anyway.
static platform::Bind changed{ports::ChangeOrAddItemEvent, [](uint32_t tid, uint64_t gsn, bool) {
                                  if (auto* proposals = GearProposals::Existing()) proposals->OnItem(tid, gsn);
                              }};
static platform::Bind gone{ports::RemoveItemEvent, [](uint32_t tid, uint64_t gsn) {
                               if (auto* proposals = GearProposals::Existing()) proposals->OnItemGone(tid, gsn);
                           }};
static platform::Bind worn{ports::ChangeSlotEvent, [](projectvosk_enum::eEquipSlotType type, uint32_t slotIndex, bool) {
                               if (auto* proposals = GearProposals::Existing()) proposals->OnSlot({type, slotIndex});
                           }};
