/*
 * Keeps the account's characters by id, along with the slot record and the limit on new ones.
 * Expiry is tested when a character is added and again when the list is read, as a deletion can
 * fall due in between. Pointers handed out lead into the map and mustn't be used once their entry
 * is removed or the map is cleared.
 */
#include "client/model/character/Characters.h"

#include "client/model/session/NetClientData.h"
#include "client/time/ServerTime.h"

namespace {

struct State {
    platform::OrderedMap<uint64_t, CharSelectionInfo> characters;
    NetData::UserSlotData slots;
    bool isLimited = false;
};
ModelPart<State> model;

}  // namespace

void NetData::ClearCharacterInfo() { model->characters.Clear(); }
void NetData::AddCharacterInfo(const protocol::Shared<razevazurov_urediv::CharSelectionInfo>& record) {
    // Equal DeleteDT and CreateDT skip the expiry test, so such a character is stored though its
    // time is past.
    if (!record || (record->DeleteDT != record->CreateDT && ServerTime::IsExpired(record->DeleteDT))) return;
    model->characters.Set(record->Cuid, {record});
}
void NetData::RemoveCharacterInfo(uint64_t cuid) { model->characters.Remove(cuid); }
void NetData::OnDeleteCharacter(uint64_t cuid, int64_t deleteDT) {
    CharSelectionInfo* character = GetCharSelectionInfo(cuid);
    if (!character) return;
    // Time and state change as a pair, here and in the cancel; the list goes by the time alone.
    character->info->DeleteDT = deleteDT;
    character->unityStateType = UnitStateType::DELETESTANDBY;
}
void NetData::OnDeleteCharacterCancel(uint64_t cuid) {
    CharSelectionInfo* character = GetCharSelectionInfo(cuid);
    if (!character) return;
    // A mark and not a moment: GetCharacterInfos lets it through before comparing times.
    character->info->DeleteDT = characterDT;
    character->unityStateType = UnitStateType::NONE;
}

std::vector<CharSelectionInfo*> NetData::GetCharacterInfos() {
    std::vector<CharSelectionInfo*> list;
    for (auto& [cuid, character] : model->characters)
        if (character->DeleteDT == characterDT || ServerTime::ToDatatime(character->DeleteDT) > ServerTime::Now())
            list.push_back(&character);
    return list;
}
CharSelectionInfo* NetData::GetCharSelectionInfo(uint64_t cuid) { return model->characters.Find(cuid); }
uint64_t NetData::GetCharactorCuid(int32_t index) {
    // A place outside the map leaves the former selection untouched.
    if (index >= 0 && index < model->characters.Count()) {
        NetClientData::selectSlotIndex = index;
        return std::next(model->characters.begin(), index)->first;
    }
    return ~uint64_t(0);
}

void NetData::SetLimitCharCreate(bool isLimited) { model->isLimited = isLimited; }
bool NetData::GetLimitCharCreate() { return model->isLimited; }

void NetData::SetUserSlotInfo(const protocol::Shared<UserSlotData>& record) {
    if (record) model->slots = *record;
}
NetData::UserSlotData& NetData::GetUserSlotInfo() { return model->slots; }
void NetData::SetUserSlotStorageSlotCount(uint32_t count) { model->slots.StorageSlotCount = count; }
