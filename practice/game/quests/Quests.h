#pragma once
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "protocol/enum.h"

struct Quest_InfoTable;
namespace projectvosk_messages {
struct ResQuestComplete;
}

// Quests ask for what players do. Whoever lets them do it says so, and whom it concerns is told:
//
//     CountForQuests(player, QuestObjectiveType_EnchantEquipTry, item.Tid);
namespace practice {

using projectvosk_enum::eQuestObjectiveType;

void CountKill(Owner of, uint32_t monsterTid);
void CountForQuests(Owner of, eQuestObjectiveType type, uint32_t what, uint32_t count = 1);
// What isn't counted but reached, such as a level.
void ReachForQuests(Owner of, eQuestObjectiveType type, uint64_t value);

bool HasDone(const Character& character, uint32_t questTid);

// What a completed quest brings besides its rewards, such as points for a pass. It is told in the answer.
struct QuestDone : Hook<QuestDone, Player&, const Quest_InfoTable&, projectvosk_messages::ResQuestComplete&> {
    using Hook::Hook;
};

}  // namespace practice
