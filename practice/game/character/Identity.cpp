// Another name or another class, by an item. Afterwards the character is to be chosen again.
#include <algorithm>
#include <map>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/lobby/Lobby.h"

using namespace GameCoreGroupLowData;
using namespace practice;
using enum projectvosk_enum::eItemFunctionType;

namespace {

// The name is checked before it is stored, and LeadBack comes last, when the new name is already
// in place.
ItemFunction rename{ItemFunctionType_NickNameChange, [](ItemUse& use) {
                        CheckName(use.player, use.request.change_nickname);
                        use.player.character->Info().NickName = use.request.change_nickname;
                        use.taken = 1;
                        LeadBack(use.player);
                    }};

// Skills may be given up for what their rows offer.
void Extract(ItemUse& use) {
    // A reference, so the erase below removes the skill from the character itself.
    auto& known = use.player.State().listSkillInfo;
    for (const uint32_t tid : use.request.extrat_skill_tids) {
        const Skill_InfoTable* row = GetSkillInfoByTid(tid);
        // Compares the SkillID of the row and not the tid that was sent. An unknown tid has no
        // row, matches nothing and is refused below before the row is read.
        const auto skill = std::ranges::find_if(known, [&](const auto& each) { return row && each->SkillTid == row->SkillID; });
        Require(skill != known.end() && row->ClassTypeChangeRewardOnOff,
                eServerErrorCode::UseItem_WrongFunction);
        // Rewards and their counts are parallel lists: entry i of one belongs to entry i of the
        // other.
        for (size_t i = 0; i < row->ClassTypeChangeReward.size(); ++i)
            GiveItem(use.player, row->ClassTypeChangeReward[i], row->ClassTypeChangeRewardCnt.Get(i),
                     use.answer.ResultGetItem.Ensure());
        // Erases by the iterator found above, so nothing in between may change the list of skills.
        // Once erased, a skill whose tid is sent twice isn't found again.
        known.erase(skill);
    }
}

ItemFunction another{ItemFunctionType_ClassChange, [](ItemUse& use) {
                         auto& info = use.player.character->Info();
                         const CharacterTable* now = GetCharacterByTid(info.CharacterTid);
                         const CharacterTable* next = GetCharacterByTid(use.request.change_character_tid);
                         // Two equal pointers mean the same class, which is refused. Otherwise the
                         // present class has to list the type of the next one.
                         Require(now && next && now != next && std::ranges::count(now->ChangeableClassType, next->ClassType),
                                 eServerErrorCode::UseItem_WrongFunction);
                         // Extract can still refuse a skill, so it runs before the class is
                         // changed.
                         Extract(use);
                         info.CharacterTid = next->TID;
                         use.player.State().listSkillTraitInfo.clear();  // they were the other class's
                         use.taken = 1;
                         LeadBack(use.player);
                     }};

}  // namespace
