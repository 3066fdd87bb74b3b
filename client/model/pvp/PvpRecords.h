#pragma once
#include <string_view>
#include <vector>

#include "client/model/Records.h"
#include "protocol/record_contents.h"

enum class PvPResultType : int32_t { NONE, VICTORY, ASSISTANCE, DEFEAT };

struct pvpRecordData {
    int32_t NetlistIndex;
    PvPResultType result;
    protocol::Shared<razevazurov_urediv::PvpListInfo> info;
};

struct pvpDetailedPanelSlotData {
    bool isWinner = false;
    uint32_t channel_id = 0, unit_id = 0;
    uint64_t unit_gsn = 0;
    std::string nickname;
    int32_t warPoint = 0, pvpPoint = 0, huntPoint = 0;
    uint32_t total_damage = 0, combatPower = 0;
};

// The character's fights with other players.
class PvPDataSet {
public:
    using PvpInfo = razevazurov_urediv::PvpInfo;
    using PvpListInfo = razevazurov_urediv::PvpListInfo;
    using PvpRankingInfo = razevazurov_urediv::PvpRankingInfo;
    using PvpDetailInfo = razevazurov_urediv::PvpDetailInfo;

    PvpInfo info;
    uint32_t myRank = 0;
    uint64_t pvpMockeryGSN = 0, pvpRevengeGsn = 0;  // the records that the player answers now

    void SetPvPDataSet(const protocol::Shared<PvpInfo>& summary, const RecordList<PvpListInfo>& records);
    void SaveDataInfo(const protocol::Shared<PvpInfo>& summary);

    RecordList<PvpListInfo> pvpRecordInfoes;  // oldest first
    void SaveDataPvPRecordList(const protocol::Shared<PvpListInfo>& record);
    std::vector<pvpRecordData> GetPvpRecordList(bool win, bool lose, bool assiste) const;
    void Clear() { pvpRecordInfoes.clear(); }

    RecordList<PvpRankingInfo> pvpRankingListInfos;
    RecordList<PvpRankingInfo> LoadDataPvpRanking(uint32_t rank) const;
    RecordList<PvpRankingInfo> LoadDataPvpRankingList() const;  // the first hundred ranks, in order

    // The fight whose details are shown.
    struct pvpDetailedPanelData {
        uint64_t recordListGsn = 0;
        protocol::Shared<PvpListInfo> recordInfo;  // none when the record is gone
        protocol::Shared<PvpDetailInfo> detailedInfo;
        std::vector<pvpDetailedPanelSlotData> slotList;  // the winner and who helped
    } detailData;
    void SetInfoAboutDetailedPanelData(uint64_t pvplListGsnToDetailedPanel,
                                       const protocol::Shared<PvpDetailInfo>& detail);
    void SetInfoAboutPvpMockeryResult(int64_t lastDateTime, uint32_t count);
    void SetInfoAboutPvpRevengeResult(int64_t lastDateTime, uint32_t count) {
        SetInfoAboutPvpMockeryResult(lastDateTime, count);
    }

    // Whether the character says something after a fight; remembered on this machine for each character.
    static bool isPvPMessageWin();
    static bool isPvPMessageLose();
    static void SetPvPMessageWin(bool on);
    static void SetPvPMessageLose(bool on);
};

namespace NetData {
PvPDataSet& GetPvpData();
}
