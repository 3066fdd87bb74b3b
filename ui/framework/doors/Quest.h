#pragma once
#include <cstdint>

#include "platform/math/Vector.h"
#include "ui/framework/panel/Doors.h"

enum class eQuestTab : int32_t { Main, Sub, ClassLvUp, Achievement };

class UIQuestPanel;
template <>
struct OpenArgs<UIQuestPanel> : Takes<uint32_t, eQuestTab> {};  // the quest to show; 0: the one that runs

enum class eMissionTab : int32_t { Daily, Week, Month, Max };

class UIMissionPanel;
template <>
struct OpenArgs<UIMissionPanel> : Takes<eMissionTab> {};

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

class UIBossAutoMovePanel;
template <>
struct OpenArgs<UIBossAutoMovePanel> : Takes<platform::Vector3> {};  // where the main player walks by itself
