#pragma once
#include <cstdint>

struct Item_NormalTable;

// Items that do nothing by themselves but are spent in a window. Opens it.
namespace UILogic {

// Answers whether whoever used the item is told that it is done.
bool OpenWhereSpent(const Item_NormalTable& item);

void OpenChangeNicknamePanel(uint32_t itemTid);
void OpenChangeClassPanel(uint32_t itemTid);
void OpenHallOfGodPanel();

}  // namespace UILogic
