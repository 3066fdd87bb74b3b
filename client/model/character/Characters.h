#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_character.h"

enum class UnitStateType : int32_t { NONE, DELETESTANDBY, DELETE };

// One of the account's characters as the lobby lists it.
struct CharSelectionInfo {
    protocol::Shared<razevazurov_urediv::CharSelectionInfo> info;
    UnitStateType unityStateType = UnitStateType::NONE;

    razevazurov_urediv::CharSelectionInfo* operator->() const { return info.Get(); }
};

// The account's characters on this server, and how many slots it has.
namespace NetData {

using UserSlotData = razevazurov_urediv::UserSlotInfo;

// A character whose DeleteDT this is isn't being deleted.
constexpr int64_t characterDT = 32401000;

void ClearCharacterInfo();
// One whose time has come is left out.
void AddCharacterInfo(const protocol::Shared<razevazurov_urediv::CharSelectionInfo>& record);
template <class List>
void SetCharacterInfos(const List& records) {
    ClearCharacterInfo();
    for (const auto& record : records) AddCharacterInfo(record);
}
void RemoveCharacterInfo(uint64_t cuid);
void OnDeleteCharacter(uint64_t cuid, int64_t deleteDT);
void OnDeleteCharacterCancel(uint64_t cuid);

// Without those whose time has come since.
std::vector<CharSelectionInfo*> GetCharacterInfos();
CharSelectionInfo* GetCharSelectionInfo(uint64_t cuid);
// Selects the character at that place of the list and answers its id; all bits set behind the end.
uint64_t GetCharactorCuid(int32_t index);

void SetLimitCharCreate(bool isLimited);
bool GetLimitCharCreate();  // the server takes no new characters

void SetUserSlotInfo(const protocol::Shared<UserSlotData>& record);
UserSlotData& GetUserSlotInfo();
void SetUserSlotStorageSlotCount(uint32_t count);

}  // namespace NetData
