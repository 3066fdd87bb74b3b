/*
 * Connects two requests from elsewhere in the program to the effects of items. Using an item leads
 * from its row to an effect row and on to the unit that used it, while healing is passed straight
 * to the EffectManager.
 */
#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "ui/actions/Ports.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// What is seen of using an item.

static platform::Bind used{ports::ShowItemEffect, [](uint64_t actorId, uint32_t itemTid) {
                               UnitBase* unit = CharacterMgr::GetUnit(actorId);
                               const Item_NormalTable* item = GameCoreGroupLowData::GetItemNormalByTid(itemTid);
                               const auto* effect =
                                   item ? GameCoreGroupLowData::GetSkillEffectFXByTid(item->ItemUseEffect) : nullptr;
                               // The unit may be unknown here, and an item may have no effect row;
                               // either way nothing is shown.
                               if (unit && effect) EffectManager::UseItemEffect(*unit, *effect);
                           }};
static platform::Bind healed{ports::ShowHealing, EffectManager::CreateEffectInItemTid};
