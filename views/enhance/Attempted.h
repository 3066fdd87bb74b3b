#pragma once
#include "client/model/items/Items.h"
#include "client/requests/Reply.h"

// Whether an attempt was made. If its answer is lost, the new connection tells what the player has: less of what it
// costs, and what came of it.
//
//     const Attempted isMade(scroll);
//     const auto reply = co_await MClient::ReqEnchantEquipMent(gsn, scroll).Soon();
//     if (!isMade(reply)) co_return false;
class Attempted {
public:
    explicit Attempted(uint32_t cost) : cost(cost), before(NetData::GetStackableItemCount(cost)) {}
    template <class Answer>
    bool operator()(const Reply<Answer>& reply) const {
        return reply || (!reply.error && NetData::GetStackableItemCount(cost) < before);
    }

private:
    uint32_t cost;
    uint64_t before;
};
