#pragma once
#include <optional>
#include <string>
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "protocol/record_character.h"

enum class RestoreType : int32_t {
    EXP = 10,
    ITEM = 20,
    MAX = 21,  // already restored
};

// One slot of what a death took.
struct RestoreInfo {
    int32_t slotNum = 0;  // the server's, from 1
    RestoreType type{};
    bool isInfo = false;  // holds something
    int32_t costCount = 0;
    int64_t deathDT = INT64_MAX;  // until when it can be had back, in seconds since the year 1
};
struct RestoreExpSlotInfo : RestoreInfo {
    uint32_t deathLevel = 0;
    uint64_t loseExp = 0;
};
struct RestoreEquipItemSlotInfo : RestoreInfo {
    uint64_t gsn = 0;  // among the character's equipment until its time is over
    InvenSlotData equip;
};

// What death took from the character and can be had back for a while: experience and equipment, in so many slots each.
// What is answered can still be restored.
class RestorationData {
public:
    using RestoreExpInfo = razevazurov_urediv::RestoreExpInfo;
    using RestoreEquipInfo = razevazurov_urediv::RestoreEquipInfo;

    RestorationData();

    void SetRestoreExpSlotInfo(const protocol::Shared<RestoreExpInfo>& loss);
    void SetRestoreExpListInfo(const RecordList<RestoreExpInfo>& losses);
    void SetRemoveExpInfo(const protocol::Shared<RestoreExpInfo>& restored);
    std::vector<RestoreExpSlotInfo> GetRestoreExpList() const;
    std::optional<RestoreExpSlotInfo> GetRestoreExpBySlotID(int32_t slot) const;

    void SetRestoreEquipItemSlotInfo(const protocol::Shared<RestoreEquipInfo>& loss);
    void SetRestoreEquipItemListInfo(const RecordList<RestoreEquipInfo>& losses);
    void SetRemoveEquipItemInfo(const protocol::Shared<RestoreEquipInfo>& restored);
    std::vector<RestoreEquipItemSlotInfo> GetRestoreItemList() const;
    std::optional<RestoreEquipItemSlotInfo> GetRestoreItemBySlotID(int32_t slot) const;
    bool HasRestorationEquip(uint64_t gsn) const;  // or had been lost before

    bool HasRestorationData() const;

    // How often experience was restored today. UpdataUsedCount notices a new day.
    uint32_t freeUsedExpCount = 0, cashUsedExpCount = 0;
    std::string lastExpUpdateDT;
    void SetRestoreExp(const protocol::Shared<razevazurov_urediv::RestoreExpCountInfo>& counts);
    void UpdataUsedCount();

private:
    std::vector<std::optional<RestoreExpSlotInfo>> expList;
    std::vector<std::optional<RestoreEquipItemSlotInfo>> equipList;
};

namespace NetData {
RestorationData& GetRestorationData();
}
