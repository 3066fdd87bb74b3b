#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct Item_NormalTable;

// Items that do nothing by themselves but are spent in a window. Opens it.
namespace UILogic {

// Answers whether whoever used the item is told that it is done.
bool OpenWhereSpent(const Item_NormalTable& item);

// Spends the item on another name, or on another class and the skills that are given up with it.
struct NewIdentity {
    std::string name{};
    uint32_t characterTid = 0;  // a class's row
    std::vector<uint32_t> extractedSkills{};
};
void ChangeIdentity(uint32_t itemTid, NewIdentity to);

void OpenChangeNicknamePanel(uint32_t itemTid);
void OpenChangeClassPanel(uint32_t itemTid);
void OpenHallOfGodPanel();

}  // namespace UILogic
