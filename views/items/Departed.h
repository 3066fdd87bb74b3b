#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "client/requests/Reply.h"

// Whether things have left the bag, or the storage. If the answer is lost, the new connection tells what lies there.
// The player hears of the loss when they still do.
//
//     const Departed areSold(things);
//     const auto reply = co_await MClient::OnReqSellItem(...).Soon();
//     if (!areSold(reply)) co_return;
class Departed {
public:
    enum class From : uint8_t { Bag, Storage };
    explicit Departed(std::vector<InvenSlotData> things, From from = From::Bag);
    template <class Answer>
    bool operator()(const Reply<Answer>& reply) const {
        return reply || (!reply.error && HaveLeft());
    }

private:
    uint64_t CountNow(const InvenSlotData& thing) const;
    bool HaveLeft() const;
    std::vector<InvenSlotData> things;  // with as many as there were
    From from;
    uint64_t owner;
};
