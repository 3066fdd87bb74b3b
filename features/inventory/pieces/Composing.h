#pragma once
#include <map>
#include <set>

#include "client/model/items/InvenSlotData.h"
#include "platform/scene/Routine.h"
#include "protocol/message_item.h"
#include "ui/panel/Doors.h"

// What came of composing.
struct Composed {
    struct Creature {
        uint32_t tid, starGrade;
    };
    std::vector<Creature> polymorphs, pets;
    std::vector<InvenSlotData> items;
};

class UIPeaceComposeResultPanel;
template <>
struct OpenArgs<UIPeaceComposeResultPanel> : Takes<Composed> {};

// Makes wholes of pieces, in as many requests as it takes, as long as there is room. What stops it the player reads.
class Composing {
public:
    Composing();

    // Of one kind. When the server refuses, the rest of it goes on or is left.
    enum class Refused { GoOn, Leave };
    platform::Routine Compose(uint32_t pieceTid, uint64_t wholes, Refused then);
    Composed Done() const;

private:
    struct Room {
        size_t kind;
        uint64_t left;
    };
    void Tell(const Room& room);  // that it is too little, once for each kind
    bool MayUse(uint32_t pieceTid) const;
    void Keep(const projectvosk_messages::ResUseStackableItem& answer);
    void KeepNew();  // all that has come since: an answer was lost
    void KeepCreatures(std::vector<Composed::Creature>& into, const auto& list);
    void KeepThings(const auto&... lists);
    void KeepStack(uint32_t tid);
    bool IsNew(const auto& one) { return known.emplace(one.Tid, one.Gsn).second; }
    uint64_t CountBefore(uint32_t tid) const;

    Composed done;
    std::map<uint32_t, uint64_t> before;            // of what stacks: the server reports new totals
    std::set<std::pair<uint32_t, uint64_t>> known;  // by id and serial
    bool told[4]{};
};
