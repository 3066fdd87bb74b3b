// Rewards of quests that wait to be taken.
#include "features/quest/QuestBadges.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Quest.h"
#include "rules/quest/ClassUp.h"
#include "rules/quest/QuestRecords.h"

using Place = eReddotContentsType;
using enum eEventType;

namespace {

// Where quests have a tab of their own: the lines whose reward is ready.
template <uint8_t... questTypes>
ReddotMgr::Values Lines() {
    // Goes through the quest types in the order of the template arguments and keeps the Group of
    // the lines that are ready, not the quest's TID. Lines<51, 52, 53> therefore puts three types
    // into one list, and with nothing ready the list stays empty.
    ReddotMgr::Values values;
    for (uint8_t questType : {questTypes...})
        for (const Record_NetQuestData* line : UIQuestHelper::GetMyNetRecordDataInfos(questType))
            if (line->isRewardPossible()) values.main.push_back(line->CurrentQuestInfo->Group);
    return values;
}
ReddotMgr::Rule classChange{Place::Quest_Main_ClassUp, {QuestUpdate}, Lines<3>};
ReddotMgr::Rule side{Place::Quest_Sub, {QuestUpdate}, Lines<2>};
ReddotMgr::Rule achievements{Place::Quest_Achievement, {QuestUpdate}, Lines<21>};
ReddotMgr::Rule hunts{Place::Quest_Poly_Pet_Hunt, {QuestUpdate}, Lines<51, 52, 53>};
ReddotMgr::Rule eventQuests{Place::Quest_Normal_ServerEvent, {QuestUpdate}, Lines<31, 32>};
ReddotMgr::Rule abyss{Place::Quest_Abyss, {QuestUpdate}, Lines<41>};

// All four conditions must hold. Once ClassUpNotice has been seen this turns false, and the window
// rule below then drops both entries that depend on it the next time it is worked out.
bool IsClassChangeDue() {
    return NetData::GetPlayerLevel() >= UIQuestHelper::GetClassUpPossibleLevel() &&
           UIQuestHelper::GetLowClassUpClearQuestInfo() && !UIQuestHelper::isConfigClassUpQuestClear() &&
           !ClassUpNotice.IsSeen();
}

// The quest window as a whole: the quest types that have something. The main line tells of itself in the HUD.
ReddotMgr::Rule window{Place::Quest_Hud, {QuestUpdate, LevelUp}, [] {
                           // The other values in this list are quest types of 8 bits, 0 to 255, so
                           // a value with all 64 bits set can't collide with one of them.
                           constexpr uint64_t kClassChange = ~0ull;
                           ReddotMgr::Values values;
                           const bool isDue = IsClassChangeDue();
                           if (isDue) values.main.push_back(kClassChange);
                           for (uint8_t questType : GameCoreGroupLowData::GetAllQuestUITabDic()) {
                               if (questType == uint8_t(eQuestType::Main)) continue;
                               const bool isReady = std::ranges::any_of(
                                   UIQuestHelper::GetQuestUIQuestList(questType), [](const Quest_InfoTable* quest) {
                                       // A quest without a record has not been accepted or is not
                                       // known here, so it counts as not ready instead of being
                                       // dereferenced.
                                       const auto* line = UIQuestHelper::GetRecordOfQuest(quest->TID);
                                       return line && line->isRewardPossible();
                                   });
                               // A due class change marks its tab even while no reward waits
                               // there. The list then holds both kClassChange and the type itself.
                               if (isReady || (isDue && questType == uint8_t(eQuestType::ClassChange)))
                                   values.main.push_back(questType);
                           }
                           return values;
                       }};

}  // namespace

eReddotContentsType UIQuestHelper::GetRedDotContentsType(uint8_t questType) {
    // The numbers for side, achievement, hunt, event and abyss quests are the same as those given
    // to Lines above. A type added to one of them has to be added to the other, or its mark and
    // its place part ways. Unlisted types fall back to Place::Quest.
    switch (questType) {
        case 1:
        case 3:
            return Place::Quest_Main_ClassUp;
        case 2:
            return Place::Quest_Sub;
        case 11:
        case 12:
        case 13:
            return Place::Mission;
        case 21:
            return Place::Quest_Achievement;
        case 31:
        case 32:
            return Place::Quest_Normal_ServerEvent;
        case 41:
            return Place::Quest_Abyss;
        case 51:
        case 52:
        case 53:
            return Place::Quest_Poly_Pet_Hunt;
        default:
            return Place::Quest;
    }
}
