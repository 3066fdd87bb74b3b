#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "protocol/record_item.h"
#include "ui/panel/Doors.h"

// What a death took, and who gives it back.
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

class UIRestorationPanel;
