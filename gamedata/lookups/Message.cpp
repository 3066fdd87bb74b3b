/*
 * Looks up mails, broadcasts, quest directions and emoticons, either one row by its TID or a range
 * of rows. Only the quest directions need a sorted index of their own; the others use the plain
 * table look-ups.
 */
#include "gamedata/lookups/Message.h"

#include "gamedata/rows/BroadCast_InfoTable.h"
#include "gamedata/rows/EmoticonTable.h"
#include "gamedata/rows/MailTable.h"
#include "gamedata/rows/Npc_SpeakDirectTable.h"
#include "gamedata/rows/Quest_DirectTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// Takes in every row, files it by Group and sorts within the group, so rows with Order 3, 1, 2 are
// answered as 1, 2, 3.
static const Index<Quest_DirectTable, &Quest_DirectTable::Group> inTheirOrder{
    [](auto&) { return true; }, [](auto& a, auto& b) { return a.Order < b.Order; }};

namespace GameCoreGroupLowData {

const MailTable* GetMailInfoByTid(uint32_t tid) { return Find<MailTable>(tid); }
const BroadCast_InfoTable* GetBroadCastInfo(uint32_t tid) { return Find<BroadCast_InfoTable>(tid); }
Rows<BroadCast_InfoTable> GetBroadCastListByCondiType(Number type) {
    return Group<&BroadCast_InfoTable::BroadCastConditionType>(type);
}
// An unknown group gives an empty range.
Rows<Quest_DirectTable> GetQuestDirectList(uint32_t group) { return inTheirOrder(group); }
const EmoticonTable* GetEmoticonTableByTid(uint32_t tid) { return Find<EmoticonTable>(tid); }
Rows<EmoticonTable> GetEmoticonTableDataList() { return All<EmoticonTable>(); }

}  // namespace GameCoreGroupLowData
