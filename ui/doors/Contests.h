#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIBattleFieldPanel;
class UIBossPanel;
class UIEventPanel;
class UIRankingPanel;

enum class BattleFieldContentType : int32_t {
    Cartel,
    Strongest,
    BattleArena,
    HallOfWarriors,
    Honor,
    Arena,
    timateFighter,
};
template <>
struct OpenArgs<UIBattleFieldPanel> : Takes<BattleFieldContentType> {};
template <>
struct OpenArgs<UIBossPanel> : Takes<uint32_t, uint32_t> {};  // kind of content, and dungeon; 0: the first
template <>
struct OpenArgs<UIEventPanel> : Takes<uint32_t> {};  // event; 0: the first
template <>
struct OpenArgs<UIRankingPanel> : Takes<uint32_t> {};  // its tab
