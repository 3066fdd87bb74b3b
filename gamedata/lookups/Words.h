#pragma once
#include "gamedata/lookups/Lookup.h"

struct ChatFilterTable;
struct NameFilterTable;
struct NickNameDiceTable;

namespace GameCoreGroupLowData {

// Words that chat lines and names may not hold (FilterType 0) or be (1).
Rows<ChatFilterTable> GetChatFilter();
const ChatFilterTable* GetChatFilterByTid(uint32_t tid);
// Whether there is a chat filter at all; without one the name filter serves chat too.
bool IsChatFilter();
// The words that begin with a UTF-16 unit.
Rows<ChatFilterTable> GetChatFilterTidDic(char16_t first);
Rows<NameFilterTable> GetNameFilter();
const NameFilterTable* GetNameFilterByTid(uint32_t tid);
Rows<NameFilterTable> GetNameFilterByFilterType(uint32_t filterType);
Rows<NameFilterTable> GetNameFilterTidDic(char16_t first);

// What random names are made of: type 1 stands before type 2.
Rows<NickNameDiceTable> GetNickNameDiceByNickNameType(uint32_t nickNameType);

}  // namespace GameCoreGroupLowData
