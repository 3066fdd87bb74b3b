/*
 * Takes the answer to a skill's enhancement: what it cost leaves the bag, then the skill's new
 * record is stored.
 */
#include "client/model/character/Skills.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "protocol/message_social.h"

using projectvosk_messages::ResSkillEnchant;

static RecvHandler::On<ResSkillEnchant> enchanted{[](ResSkillEnchant& answer) {
    for (const auto& cost : answer.CostItems) NetData::RemoveConsumeItem(cost->Tid, cost->Cnt, true);
    NetData::AddSkillInfo(answer.CharacterSkillinfo);
}};
