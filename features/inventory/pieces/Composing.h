#pragma once
#include <map>

#include "client/model/items/InvenSlotData.h"
#include "platform/scene/Routine.h"
#include "protocol/message_item.h"
#include "ui/framework/panel/Doors.h"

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

// Makes wholes of pieces, in as many requests as it takes, as long as there is room.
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
    void Keep(const projectvosk_messages::ResUseStackableItem& answer);

    Composed done;
    std::map<uint32_t, uint64_t> before;  // of what stacks: the server reports new totals
    bool told[4]{};
};
