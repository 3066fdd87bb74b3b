#pragma once
#include "practice/game/Hooks.h"

class Player;
struct Shop_InfoTable;
namespace projectvosk_messages {
struct ResShopBuy;
}

namespace practice {

// Whoever bars a purchase refuses it here, before anything is paid.
struct BeforePurchase : Hook<BeforePurchase, Player&, const Shop_InfoTable&> {
    using Hook::Hook;
};

// What so many of a product bring besides goods, such as entries to a contest. It is told in the answer.
struct Purchase : Hook<Purchase, Player&, const Shop_InfoTable&, uint32_t, projectvosk_messages::ResShopBuy&> {
    using Hook::Hook;
};

}  // namespace practice
