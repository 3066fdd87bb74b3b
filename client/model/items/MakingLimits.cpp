/*
 * Keeps the making records and sums the period counts of those within a scope. Periods that have
 * ended are noticed only when a count is asked for, and the record is set to zero then.
 */
#include "client/model/items/MakingLimits.h"

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/MakeItem_InfoTable.h"

using NetData::MakeItemLimitData;

static ModelPart<RecordGroups<&MakeItemLimitData::MakeId, &MakeItemLimitData::Auid, &MakeItemLimitData::Cuid,
                              &MakeItemLimitData::ServerId>>
    model;

// Each scope adds a condition to the one before: the account, then the server of the last login,
// then the character. A scope of 0 or above 3 matches no record.
static bool IsInScope(const MakeItemLimitData& record, uint32_t scope) {
    enum { Account = 1, Server, Character };
    return scope >= Account && scope <= Character && record.Auid == NetData::GetCharInfoAuid() &&
           (scope < Server || record.ServerId == uint32_t(ports::LastLoginServerID())) &&
           (scope < Character || record.Cuid == NetData::GetCharInfoCuid());
}

void NetData::AddMakeItemLimitInfo(const protocol::Shared<MakeItemLimitData>& record) {
    if (record) model->Keep(record);
}
uint32_t NetData::GetMakeItemLimitCount(uint32_t scope, uint32_t makeId) {
    const MakeItem_InfoTable* row = GameCoreGroupLowData::GetMakeItemInfoByTid(makeId);
    uint32_t count = 0;
    for (const auto& record : model->Group(makeId)) {
        if (!IsInScope(*record, scope)) continue;
        // The reset time follows from when the record was last made. Without a row or a reset type
        // the count never runs out. The zero is written to the kept record, not just left out of
        // this sum.
        if (row && row->ResetType &&
            ServerTime::Now() > TimeEventAlarm::instance()->GetResetDay(eResetTimeType(row->ResetType),
                                                                        ServerTime::ToDatatime(record->LastMakeDT)))
            record->PeriodMakeCnt = 0;
        count += record->PeriodMakeCnt;
    }
    return count;
}
