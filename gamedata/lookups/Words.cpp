/*
 * Gives out the chat and name filter words and the parts for random nicknames. Filter words can be
 * had all at once or by their first UTF-16 unit, so that a search through a text need only compare
 * the words that may start at a given place.
 */
#include "gamedata/lookups/Words.h"

#include "gamedata/rows/ChatFilterTable.h"
#include "gamedata/rows/NameFilterTable.h"
#include "gamedata/rows/NickNameDiceTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// The first UTF-16 unit of a word; 0 for an empty one.
template <class Row>
char16_t FirstUnit(const Row& row) {
    if (row.TextFilter.empty()) return 0;
    // Bytes past the end read as 0, so a word cut off inside a letter is not read out of range.
    // The cast to uint8_t keeps bytes from 0x80 up from turning negative.
    const auto at = [&](size_t i) { return i < row.TextFilter.size() ? uint32_t(uint8_t(row.TextFilter[i])) : 0; };
    const uint32_t first = at(0);
    if (first < 0x80) return char16_t(first);
    if (first < 0xe0) return char16_t((first & 0x1f) << 6 | (at(1) & 0x3f));
    // The bytes ED 95 9C give D000 + 540 + 1C, which is D55C.
    if (first < 0xf0) return char16_t((first & 0x0f) << 12 | (at(1) & 0x3f) << 6 | (at(2) & 0x3f));
    const uint32_t letter = (first & 0x07) << 18 | (at(1) & 0x3f) << 12 | (at(2) & 0x3f) << 6 | (at(3) & 0x3f);
    // Letters from U+10000 up take two units, and this is the first: U+1F600 gives D83D. Many
    // letters share it, so they land in the same group.
    return char16_t(0xd800 + ((letter - 0x10000) >> 10));
}

// Empty words would otherwise gather under 0.
static const Index<ChatFilterTable, FirstUnit<ChatFilterTable>> chatWords{
    [](auto& row) { return !row.TextFilter.empty(); }};
static const Index<NameFilterTable, FirstUnit<NameFilterTable>> nameWords{
    [](auto& row) { return !row.TextFilter.empty(); }};

namespace GameCoreGroupLowData {

Rows<ChatFilterTable> GetChatFilter() { return All<ChatFilterTable>(); }
const ChatFilterTable* GetChatFilterByTid(uint32_t tid) { return Find<ChatFilterTable>(tid); }
// False also when the table has rows but all their words are empty.
bool IsChatFilter() { return chatWords.GroupCount() > 0; }
Rows<ChatFilterTable> GetChatFilterTidDic(char16_t first) { return chatWords(first); }
Rows<NameFilterTable> GetNameFilter() { return All<NameFilterTable>(); }
const NameFilterTable* GetNameFilterByTid(uint32_t tid) { return Find<NameFilterTable>(tid); }
Rows<NameFilterTable> GetNameFilterByFilterType(uint32_t filterType) {
    return Group<&NameFilterTable::FilterType>(filterType);
}
Rows<NameFilterTable> GetNameFilterTidDic(char16_t first) { return nameWords(first); }

Rows<NickNameDiceTable> GetNickNameDiceByNickNameType(uint32_t nickNameType) {
    return Group<&NickNameDiceTable::NickNameType>(nickNameType);
}

}  // namespace GameCoreGroupLowData
