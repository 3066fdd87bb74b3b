/*
 * Turns the account's stored characters into what the lobby shows, and makes beginners out of new
 * ones. The list runs from CharactersOf through SelectionInfo, which looks up the worn weapon and
 * shape in the current preset. FillNewCharacter goes the other way: it fills the state, places the
 * character, hands out the gifts of its class and sets its health from the result. Worn things are
 * kept in two parts, a preset entry with a slot and the item itself, and both carry the same Gsn.
 */
#include "practice/game/lobby/Lobby.h"

#include <algorithm>
#include <stdexcept>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/PCCreationGiveInfoTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/login/Servers.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

using namespace razevazurov_urediv;
using practice::eServerErrorCode;

// The pointers lead into the account, which goes on owning the characters, so they last no longer
// than those do.
std::vector<Character*> CharactersOf(const Player& player) {
    std::vector<Character*> characters;
    for (const auto& character : player.account->characters)
        if (character->server == player.serverId) characters.push_back(character.get());
    // Characters with equal dates keep the order that they have in the account.
    std::ranges::stable_sort(characters, std::greater(), &Character::lastConnDT);
    return characters;
}

Character& OwnCharacter(const Player& player, uint64_t cuid) {
    Character* character = player.account->Find(cuid);
    // Find looks through the whole account, so a character on another server is refused here, with
    // the same answer as one that doesn't exist.
    Require(character && character->server == player.serverId, eServerErrorCode::NotFoundCharacter);
    return *character;
}

// Two steps: the preset's entries for the current index give a Gsn, and that is looked up among
// the owned shapes. An entry whose shape isn't owned is passed over, and the search goes on.
const PolymorphInfo* WornPolymorph(const Character& character) {
    const auto& state = character.state;
    if (!state.Preset) return nullptr;
    for (const auto& worn : state.Preset->Polymorphs)
        if (worn->PresetIndex == state.Preset->CurrentIndex)
            for (const auto& polymorph : state.listPolymorphInfo)
                if (polymorph->Gsn == worn->Gsn) return polymorph.Get();
    return nullptr;
}

protocol::Shared<CharSelectionInfo> SelectionInfo(const Character& character) {
    const CharInfo& from = character.Info();
    auto info = protocol::New<CharSelectionInfo>();
    info->Cuid = from.Cuid;
    info->NickName = from.NickName;
    info->CharacterTid = from.CharacterTid;
    info->Exp = from.Exp;
    info->MaxAchieveLevel = from.MaxAchieveLevel;
    info->Tendency = from.Tendency;
    info->LastStageId = from.LastStageId;
    info->CreateDT = character.createDT;
    info->DeleteDT = character.deleteDT;
    info->LastConnDT = character.lastConnDT;
    info->GuildName = "";
    info->WeaponTid = WornWeapon(character);
    // Without a worn shape both fields keep the values they were made with.
    if (const auto* polymorph = WornPolymorph(character)) {
        info->PolymorphTid = polymorph->Tid;
        info->PolymorphStarGrade = polymorph->Grade;
    }
    return info;
}

// Works as WornPolymorph does, with the slot as a further condition. An entry with the weapon slot
// but another preset's index doesn't count, so changing CurrentIndex changes the answer.
uint32_t WornWeapon(const Character& character) {
    const auto& state = character.state;
    if (!state.Preset) return 0;
    for (const auto& worn : state.Preset->Equips)
        if (worn->SlotType == projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon &&
            worn->PresetIndex == state.Preset->CurrentIndex)
            for (const auto& item : state.EquipmentInfos)
                if (item->Gsn == worn->Gsn) return item->Tid;
    return 0;
}

protocol::Shared<UserSlotInfo> UserSlots(const Account& account) {
    auto slots = protocol::New<UserSlotInfo>();
    slots->CharSlotCount = account.characterSlots;
    slots->StorageSlotCount = account.storageSlots;
    return slots;
}

bool IsCreationClosed(const Player& player) {
    const auto state = FindServer(player.server, player.serverId);
    // A server that isn't found counts as closed.
    return !state || !state->takesNewCharacters;
}

namespace {

// Falls back when the table has no such row. The stored number is signed and is cast, so a
// negative one would come out as a huge count.
uint32_t Config(uint32_t tid, uint32_t otherwise) {
    const int32_t value = GameCoreGroupLowData::GetConfigValue1_Tid(tid);
    return value == GameCoreGroupLowData::kNoConfigValue ? otherwise : uint32_t(value);
}

// Beginners wear what they are given, and all begin alike.
void Give(practice::Owner to, const PCCreationGiveInfoTable& gift) {
    ResultGetItem got;
    practice::GiveItem(to, gift.RewardID, gift.RewardCnt, got);
    // Equipment alone is put on; whatever else the gift holds stays in the bag.
    for (const auto& item : got.recv_equip_array) {
        const auto* row = GameCoreGroupLowData::GetItemEquipByTid(item->Tid);
        // The lowest power of the item's group replaces what the item came with, so two beginners
        // of a class don't differ by luck.
        item->PowerId = GameCoreGroupLowData::GetItemEquipPowerMinPowerByPowerGroup(row->PowerGroup);
        // The preset must exist by now, which FillNewCharacter sees to before the first gift.
        auto& worn = protocol::Add(to.State().Preset->Equips);
        worn.Gsn = item->Gsn;
        worn.SlotType = projectvosk_enum::eEquipSlotType(row->EquipSlotType);
    }
}

}  // namespace

void PlaceAtStart(Character& character) {
    for (const auto* stage : gamedata::All<Stage_InfoTable>()) {
        const auto* place = stage->CreateStage ? gamedata::First<&Teleport_PointTable::StageID>(stage->TID) : nullptr;
        // A stage that takes beginners but has no point with three coordinates is skipped, and the
        // next one in the table gets its turn.
        if (!place || place->TeleportPoint.size() < 3) continue;
        character.Info().LastStageId = stage->TID;
        character.position.x = float(place->TeleportPoint[0]);
        character.position.y = float(place->TeleportPoint[1]);
        character.position.z = float(place->TeleportPoint[2]);
        return;
    }
    throw std::runtime_error("no stage takes new characters");
}

// The order matters: the preset comes before the gifts, which write into it, and the stats come
// last. The caller sets the name and the server, which aren't touched here.
void FillNewCharacter(PracticeServer& server, Character& character, const Account& account, const CharacterTable& row) {
    auto& state = character.state;
    CharInfo& info = character.Info();
    info.Auid = uint32_t(account.auid);
    info.CharacterTid = row.TID;
    info.MaxAchieveLevel = 1;
    info.Tendency = row.DefaultTendencyPoint;
    PlaceAtStart(character);
    info.LastCityChangeDT = kNoDate;

    CharSlotInfo& slots = state.CharSlotInfo.Ensure();
    slots.InvenNormalSlotCount = Config(config::InventorySlots, 100);
    slots.InvenRuneSlotCount = 50;
    slots.RestoreExpSlotCount = slots.RestoreEquipmentSlotCount = 10;
    slots.CrestAttackSlotCnt = slots.CrestDefenseSlotCnt = slots.CrestUtilSlotCnt = slots.CrestSubSlotCnt = 1;
    state.UserSlotInfo = UserSlots(account);

    PresetInfos& presets = state.Preset.Ensure();
    presets.PolymorphSoulPresets.Ensure();
    presets.PetSoulPresets.Ensure();
    state.RestoreExpCountinfo.Ensure();
    PvpInfo& pvp = state.Pvpinfo.Ensure();
    pvp.WinText = pvp.LoseText = pvp.TeaseText = "";
    pvp.LastDeathDt = pvp.LastPvpDt = pvp.LastUpdDt = kNoDate;
    state.FriendCountInfoDataMsg.Ensure().LastDeleteDT = kNoDate;
    state.NoteLimitInfo.Ensure().LastUpdateDT = kNoDate;
    state.strClientDataNPCShop = state.strClientDataSellShop = state.strClientDataOption = state.strClientDataStorage =
        "";

    // ClassType is a set of bits, and 0 means everybody. A gift with 6 goes to the classes 2 and
    // 4, but not to class 1.
    for (const auto* gift : gamedata::All<PCCreationGiveInfoTable>())
        if (!gift->ClassType || gift->ClassType & row.ClassType) Give({server, character}, *gift);
    practice::NewCharacter::RunAll(server, character);

    // Worked out after gifts and hooks, from the character as they leave it, so that it starts
    // with full health and mana.
    const auto stats = practice::StatsOf(character);
    character.health.CurHp = character.health.MaxHp =
        uint32_t(stats.at(projectvosk_enum::eActorTotalStat::TotalMaxHealthPoint));
    character.health.CurMp = character.health.MaxMp =
        uint32_t(stats.at(projectvosk_enum::eActorTotalStat::TotalMaxManaPoint));
}
