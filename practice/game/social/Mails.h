#pragma once
#include "practice/game/Giving.h"
#include "protocol/enum_error.h"

// Letters from the game, with something in them. Whoever owes a player what he can't be handed now sends it:
//
//     SendMail(player, {.mail = kBought, .item = product.ItemID, .count = 3});
namespace practice {

struct Letter {
    uint32_t mail = 0;  // row of Mail: who writes, what, and how long it waits
    uint32_t item = 0;  // goods, a stack, equipment or a rune
    uint64_t count = 1;
    uint32_t enchantGrade = 0;
};
// To the character, or to all of its account where the row's type isn't 1. Equipment and runes are one character's.
protocol::Shared<razevazurov_urediv::MailInfo> SendMail(Owner to, const Letter& letter);

}  // namespace practice
