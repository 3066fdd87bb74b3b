// From a first class to a second one, once its quests are done; later from one second class to another, for money and
// not too often.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/CharacterTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;

namespace {

// The same answer serves a class that can't be taken and a quest that isn't done.
constexpr auto kNotYet = eServerErrorCode::GameServerError;

// A quest that is missing from the list, or still has kNoDate, counts as not rewarded.
bool IsRewarded(const Player& player, uint32_t questTid) {
    return std::ranges::any_of(player.character->state.listQuestNormalInfo, [=](const auto& quest) {
        return quest->quest_tid == questTid && quest->quest_complete_dt != kNoDate;
    });
}

struct LastChange {
    static constexpr std::string_view kName = "class change";
    int64_t at = 0;
    void Keep(Keeper& keep) { keep("at", at); }
};

On<ReqCharacterClassChange> change{[](Player& player, auto& request, auto& answer) {
    auto& info = player.character->Info();
    const CharacterTable *now = GetCharacterByTid(info.CharacterTid), *next = GetCharacterByTid(request.CharacterTid);
    // The null tests come first, since the comparisons after them read both rows. The target must
    // be another class of grade 2 in the same group, so nobody goes back to a first class.
    Require(now && next && now != next && next->ClassGrade == 2 && next->ClassGroup == now->ClassGroup, kNotYet);
    const bool isFirst = now->ClassGrade == 1;
    auto& last = player.character->kept.Get<LastChange>().at;
    if (isFirst) {
        Require(IsRewarded(player, ConfigNumber("ClassChange_Quest")), kNotYet);
    } else {
        // The config holds seconds and the clock milliseconds: with 60 seconds and a last change
        // at 5,000,000, the next may come from 5,060,000 on. This stands before the payment, so a
        // change that comes too soon costs nothing.
        Require(Accounts::Now() >= last + GetConfigValue1_Tid(config::SecondsToNextClass) * int64_t(1000),
                eServerErrorCode::CoolTime);
        answer.CostItem =
            TakeStack(player, ConfigNumber("ClassChange_CostItem"), ConfigNumber("ClassChange_CostItemCnt"));
        player.State().listSkillTraitInfo.clear();  // they were the other class's
    }
    // Written through the reference into the kept record. A first change sets it too, so the wait
    // for the next class starts there.
    last = Accounts::Now();
    info.CharacterTid = next->TID;
    answer.CharacterTid = next->TID;
    answer.StrStat = info.StrStat;
    answer.DexStat = info.DexStat;
    answer.IntStat = info.IntStat;
    answer.ConStat = info.ConStat;
    player.Remember();
    // These calls get the player but not the new class, so CharacterTid has to be stored before
    // them.
    TakeOffUnfit(player);
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_ClassChange);
    RefreshLook(player);
    if (isFirst) SetQuestProgress(player, ConfigNumber("ClassChange_FirstRewardQuest"), {1});
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_ClassChange, next->TID);
}};

}  // namespace
