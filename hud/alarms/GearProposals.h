#pragma once
#include <map>
#include <optional>
#include <set>
#include <unordered_map>

#include "core/Immortal.h"
#include "rules/items/FittingGear.h"

// Something better than what is worn there.
struct GearProposal {
    WornPlace place;  // of a crest: the slot whose crest it would replace
    uint64_t gsn = 0;
};

// Knows what would make the character stronger, slot by slot. What changes within a frame is looked at once, late in
// it. What was there at login is only learned; each later gain is proposed once, until it changes or a preset does.
class GearProposals : public Immortal<GearProposals> {
public:
    void Forget();
    void Learn();  // all that is owned now

    // ---- what has changed
    void OnItem(uint32_t tid, uint64_t gsn);
    void OnItemGone(uint32_t tid, uint64_t gsn);
    void OnSlot(WornPlace place);
    void OnAll(bool alsoWhatWasSeen);

    // ---- what to propose
    bool HasNext() const { return !waiting.empty(); }
    std::optional<GearProposal> TakeNext();  // the first slot's
    std::optional<GearProposal> BestAt(WornPlace place) const;
    void PutBack(const GearProposal& proposal);  // it gives way to another
    void CountAsSeen(const GearProposal& proposal);
    bool IsBest(const GearProposal& proposal) const;
    int64_t PowerOf(const GearProposal& proposal);
    int64_t PowerNow(WornPlace place);  // of what is worn there

    void OnLate() override;

protected:
    void Listen() override;

private:
    using Thing = std::pair<projectvosk_enum::eEquipSlotType, uint64_t>;  // a serial counts within its kind
    struct Change {
        bool wholly = false;
        std::set<uint64_t> items;
    };
    struct HashThing {
        size_t operator()(const Thing& thing) const { return thing.second * 31 + size_t(thing.first); }
    };

    void Look(WornPlace place, const Change& change, const FittingGear& fitting);
    void LookAtCrests(projectvosk_enum::eEquipSlotType type, const Change& change, const FittingGear& fitting);
    void Propose(WornPlace place, const Thing& thing, const Change& change);
    int64_t PowerOf(const Thing& thing);
    void OpenWhenDue();
    platform::Routine OpenSoon();

    bool hasLearned = false, beginsAnew = false;
    std::unordered_map<Thing, int64_t, HashThing> powers;
    std::set<Thing> seen;
    std::map<WornPlace, uint64_t> best, waiting;  // in the order of the slots
    std::map<WornPlace, Change> changes;
};
