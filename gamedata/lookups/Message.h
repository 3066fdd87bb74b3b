#pragma once
#include "gamedata/lookups/Lookup.h"

struct BroadCast_InfoTable;
struct EmoticonTable;
struct MailTable;
struct Npc_SpeakDirectTable;
struct Quest_DirectTable;

namespace GameCoreGroupLowData {

const MailTable* GetMailInfoByTid(uint32_t tid);
const BroadCast_InfoTable* GetBroadCastInfo(uint32_t tid);
Rows<BroadCast_InfoTable> GetBroadCastListByCondiType(gamedata::Number type);
// What is spoken in a quest's scene, in its order.
Rows<Quest_DirectTable> GetQuestDirectList(uint32_t group);
const EmoticonTable* GetEmoticonTableByTid(uint32_t tid);
Rows<EmoticonTable> GetEmoticonTableDataList();

}  // namespace GameCoreGroupLowData
