#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/math/Vector.h"
#include "ui/panel/Doors.h"

enum class eQuestTab : int32_t { Main, Sub, ClassLvUp, Achievement };

class UIQuestPanel;
template <>
struct OpenArgs<UIQuestPanel> : Takes<uint32_t, eQuestTab> {};  // the quest to show; 0: the one that runs

class UIQuestAcceptPopUp;
template <>
struct OpenArgs<UIQuestAcceptPopUp> : Takes<uint32_t> {};  // the quest

// What follows the talk: the quest's reward, the tutorial that the quest leads to, or the very first one.
enum class eQuestDialogOpenType : int32_t { TalkNormal, TalkNextTutorialStart, TalkFirstConnect };
class UIQuestDialog;
template <>
struct OpenArgs<UIQuestDialog> : Takes<uint32_t, uint32_t, eQuestDialogOpenType> {};  // quest, pages

enum class eQuestRouletteType : int32_t { UseItem, SummonQuestClear };
class UIQuestSummonsRoulettePopUp;
template <>
struct OpenArgs<UIQuestSummonsRoulettePopUp> : Takes<eQuestRouletteType, uint32_t> {};  // the item or the quest

// Things that were won, or that are to be won.
struct Record_QuestCommonRewardInfo {
    struct Reward {
        uint32_t Tid = 0;
        uint64_t ItemCount = 0;
    };
    bool isRewardGet = true;  // it says so in place of the texts
    std::string TitleName{}, ContentsName{};
    std::vector<Reward> Rewards{};
};
class UIQuestCommonRewardPopUp;
template <>
struct OpenArgs<UIQuestCommonRewardPopUp> : Takes<Record_QuestCommonRewardInfo> {};

class UIBossAutoMovePanel;
template <>
struct OpenArgs<UIBossAutoMovePanel> : Takes<platform::Vector3> {};  // where the main player walks by itself
