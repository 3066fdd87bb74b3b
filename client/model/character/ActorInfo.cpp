/*
 * Holds the record that describes the main player in the world. On entering, it is filled from the
 * server's answer and from the character, guild, union and preset data known by then, so those and
 * the preset index must be set first. A later record from elsewhere can replace the whole of it.
 */
#include "client/model/character/ActorInfo.h"

#include "client/model/creatures/Creatures.h"
#include "client/model/creatures/Souls.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/PlayerPorts.h"

namespace {

struct State {
    protocol::Shared<NetData::ActorBaseInfo> player = protocol::New<NetData::ActorBaseInfo>();
};
ModelPart<State> model;

}  // namespace

void NetData::SetActorBaseInfo(const protocol::Shared<ActorBaseInfo>& record) {
    // Null is ignored, as CreateLocalPlayerActorBaseInfo dereferences the held record without a
    // test.
    if (record) model->player = record;
}
const protocol::Shared<NetData::ActorBaseInfo>& NetData::GetActorBaseInfo() { return model->player; }

void NetData::CreateLocalPlayerActorBaseInfo(const projectvosk_messages::ResEnterWorld& answer) {
    ActorBaseInfo& player = *model->player;
    const CharData& character = GetCharInfo();
    player.ActorOID = answer.MyPlayerOID;
    player.ActorType = answer.ActorType;
    player.NickName = character.NickName;
    player.cuid = character.Cuid;
    player.TableID = character.CharacterTid;
    player.Tendency = character.Tendency;
    player.ServerId = uint32_t(ports::LastLoginServerID());
    player.Position = answer.Position;
    // The player gets an HpInfo object of its own, filled with the answer's values; when the
    // answer has none, it keeps a new object's defaults instead of being null.
    player.HpInfo = protocol::New<razevazurov_urediv::HpInfo>();
    if (answer.HpInfo) *player.HpInfo = *answer.HpInfo;

    const GuildData& guild = GetGuildData();
    player.GuildName = guild.Name;
    player.GuildIconId = guild.MarkIconId;
    player.GuildBackId = guild.MarkBackgroundId;
    player.GuildGsn = uint32_t(guild.Gsn);
    if (const UnionMainData* guildUnion = GetUnionMainInfo()) {
        player.UnionGsn = guildUnion->Gsn;
        player.UnionName = guildUnion->Name;
    }

    const auto weapon = GetPresetItem(m_PresetIndex, eEquipSlotType::EquipSlotType_Weapon, 0);
    // A missing weapon is written as 0, like a missing polymorph or pet below, so a record filled
    // before doesn't go on showing the old one.
    player.WeaponItemTid = weapon ? weapon->tid : 0;
    const PolymorphData* polymorph = GetPolymorphDataByPresetIndex(m_PresetIndex);
    player.PolymorphTid = polymorph ? polymorph->Tid : 0;
    player.PolymorphStarGrade = polymorph ? polymorph->Grade : 0;
    const PetData* pet = GetPetItemByPresetIndex(m_PresetIndex);
    player.PetTid = pet ? pet->Tid : 0;
    player.PetStarGrade = pet ? pet->Grade : 0;
}
