#pragma once
#include <set>

#include "client/reddot/ReddotMgr.h"
#include "core/Immortal.h"
#include "hud/tips/TipTable.h"
#include "platform/time/DateTime.h"

// Keeps the tips that hold now. What changes within a frame is gathered, and each condition that it concerns is asked
// once, late in it.
class TipRegister : public Immortal<TipRegister> {
public:
    void Hear(const ReddotMgr::Change& change);
    void Forget();

    std::vector<eContentsTipType> Listed();
    std::vector<uint64_t> Unseen();  // of those listed
    void MarkSeen();
    void Dismiss(const std::vector<eContentsTipType>& kinds);

    void OnLate() override;

protected:
    void Listen() override;

private:
    struct Tip {
        eContentsTipType kind;
        platform::DateTime registered, seen;
        bool isDismissed = false;
        bool IsNew() const { return registered >= seen; }
    };
    struct Changes {
        std::set<eEventType> events;
        std::set<uint32_t> items;
        bool all = false, removal = false;
        bool isEmpty() const { return events.empty() && !all && !removal; }
    };

    void Ask(const TipRow& row, const Changes& changes);
    void Add(eContentsTipType kind, bool isByTime);
    void AddNews(eContentsTipType kind);
    void Remove(eContentsTipType kind);
    bool IsListed(const Tip& tip) const;

    std::vector<Tip> tips;
    Changes changes;
    platform::DateTime now;
    bool needSort = false, isChanged = false;
};
