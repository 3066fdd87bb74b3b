#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "client/model/Model.h"
#include "gamedata/Types.h"
#include "protocol/enum_stat.h"
#include "protocol/record_item.h"
#include "ui/panel/Doors.h"

// What tells the player how the character gets on: new levels, new power, new contents, and what a death took.

// ---- a new level
struct LevelUpPanelData {
    int32_t newLevel = 0;
    int32_t divisionStatPoint = 0;  // stat points gained
    bool isRestore = false;         // a level that was lost and came back brings no points
    int32_t levelBefore = 0;        // several may come at once
};
class UILevelUpPanel;
template <>
struct OpenArgs<UILevelUpPanel> : Takes<LevelUpPanelData> {};

// What the level did to the stats. It comes with a notice of its own, before or after the level's.
struct LevelUpStateSlotData {
    projectvosk_enum::eActorStat statType{};
    int64_t beforStat = 0, afterStat = 0;
};
inline ModelValue<std::vector<LevelUpStateSlotData>> levelUpStats;

class UIContentsOpenPanel;
template <>
struct OpenArgs<UIContentsOpenPanel> : Takes<std::vector<eContentsType>> {};

class UIHudBattlePower;
template <>
struct OpenArgs<UIHudBattlePower> : Takes<int64_t, int64_t> {};  // combat power before and now

class UIClassChangeComplete;
template <>
struct OpenArgs<UIClassChangeComplete> : Takes<uint32_t> {};  // the new class's row

// ---- a death
struct DeathPanelData {
    bool isCostKnown = true;
    uint64_t lostExp = 0;
    int32_t lostCityPoint = 0;
    uint32_t lostHunterPoint = 0, lostWarPoint = 0;

    uint64_t killerActorType = 0;  // a set of eActorType
    uint32_t killerTid = 0;        // of a monster
    std::string killerNickName;
    uint32_t killerServerTid = 0;
    bool isKillerGuild = false;
    std::string killerGuildName;
    uint32_t killerGuildIconId = 0, killerGuildBackId = 0;  // 0: none

    std::vector<protocol::Shared<razevazurov_urediv::EquipmentInfo>> lostItemList;
};
class UIDeathPanel;
template <>
struct OpenArgs<UIDeathPanel> : Takes<DeathPanelData> {};

namespace events {
inline const Event<> LevelUpStats{"UILevelUpPanel::SetStatList"};
}
