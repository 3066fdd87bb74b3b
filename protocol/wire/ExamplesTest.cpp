#include <gtest/gtest.h>

#include "protocol/Registry.h"
#include "protocol/TestBytes.h"
#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_world.h"

using namespace protocol;
using namespace projectvosk_messages;
using razevazurov_urediv::VectorMsg;

template <class T>
static Shared<Message> Make(void (*fill)(T&)) {
    auto message = New<T>();
    fill(*message);
    return message;
}

// What a message's bytes must be, and that they read back to the same.
TEST(Wire, EncodesTheExamples) {
    struct {
        Shared<Message> message;
        const char* hex;
    } cases[] = {
        {Make<NotiRemoveActor>([](auto& m) {
             m.ActorOIDs = {5, 300};
         }),
         "08 05 08 AC 02"},
        {Make<ActorBaseInfo>([](auto& m) { m.ActorOID = 1, m.ActorType = 2, m.TableID = 3; }), "08 01 18 02 20 03"},
        {Make<ActorBaseInfo>([](auto& m) { m.Tendency = -1; }), "08 00 18 00 20 00 28 FF FF FF FF FF FF FF FF FF 01"},
        {Make<VectorMsg>([](auto& m) { m.x = 1.0f; }), "0D 00 00 80 3F"},
        {Make<VectorMsg>([](auto&) {}), ""},
    };
    for (const auto& [message, hex] : cases) {
        EXPECT_EQ(Hex(message->Encode()), hex) << message->GetClass().name;
        Shared<Message> copy(message->GetClass().make());
        copy->Decode(message->Encode());
        EXPECT_EQ(Hex(copy->Encode()), hex);
    }
}

TEST(Wire, DumpsOneLine) {
    ActorBaseInfo actor;
    actor.ActorOID = 7;
    actor.NickName = "Ann \"A\"";
    Add(actor.TotalStatMap).key = 1;
    Add(actor.TotalStatMap).value = -5;
    actor.Position.Ensure().x = 1.5f;
    EXPECT_EQ(actor.Dump(), R"(ActorBaseInfo {ActorOID: 7, NickName: "Ann \"A\"", ActorType: 0, TableID: 0, )"
                            R"(TotalStatMap: [{key: 1}, {value: -5}], Position: {x: 1.5}})");
}

TEST(Wire, DumpsNoSecrets) {
    ReqGameServerLogin login;
    login.Auid = 4711;
    login.CertKey = "open sesame";
    login.ServerId = 3;
    EXPECT_EQ(login.Dump(), "ReqGameServerLogin {Auid: (hidden), CertKey: (hidden), ServerId: 3}");
}

static const Class* FindClass(std::string_view name) {
    for (const KnownType& type : knownTypes)
        if (type.message && std::string_view(type.message->name).ends_with(name)) return type.message;
    return nullptr;
}

// New messages hold what the protocol always sends, and nothing else.
TEST(Wire, WritesNewMessages) {
    const char* cases[][2] = {
        {".ResCharacterLogin", "08 00 A0 05 00"},
        {".ResGameServerLogin", "18 00 20 00"},
        {".ResEnterWorld", "10 00 18 00 20 00 28 00"},
        {".ResCreateCharacter", ""},
        {".ReqUseStackableItem", "08 00 10 00"},
        {".NotiBattleResult", "20 00 28 00 38 00 40 00 48 00"},
        {".GuildInfo", "08 00 18 00 20 00 28 00 30 00 38 00 40 00 48 00 60 00 68 00 78 00"},
        {".ShopBuylimitInfo", "08 00 10 00 18 00 20 00 30 00 38 00"},
        {".ArenaPlayerInfo", "08 00 10 00 20 00 28 00 30 00 C0 01 00 C8 01 00 D0 01 00 D8 01 00 E0 01 00"},
        {".W2CPVPWinNoti", "08 00 10 00 18 00 28 00 30 00 38 00 40 00 48 00"},
        {".C2WArenaModeCreateReq", "08 00 18 00 20 00"},
    };
    for (auto [name, hex] : cases) {
        const Class* type = FindClass(name);
        ASSERT_TRUE(type) << name;
        EXPECT_EQ(Hex(Shared<Message>(type->make())->Encode()), hex) << name;
    }
}

// Bytes as peers exchange them, with what they mean.
TEST(Wire, UnderstandsTheExamples) {
    const char* cases[][3] = {
        {".NotiTotalStatSet", "0A 05 08 2C 10 DC 0B 10 05",
         "Stats: [{StatType: TotalMaxHealthPoint, Stat: 1500}], Reason: CalcStatReason_Level"},
        {".NotiChangedStat", "08 07 12 05 08 2A 10 F4 03", "actor_oid: 7, totalstat_map: [{key: 42, value: 500}]"},
        {".AddStatMapEntry", "08 02 15 00 00 80 3F", "key: 2, value: 1"},
        {".QuickSlotInfo", "10 02 18 07 20 03 28 E9 07 30 00",
         "SlotPosType: QuickSlotPosType_Middle, Slot: 7, ItemType: QuickSlotType_Skill, IDData: 1001, AutoType: false"},
        {".MemoryPositionInfo", "08 01 12 01 41 18 00 25 00 00 00 00 2D 00 00 00 00 35 00 00 00 00",
         "memory_slot: 1, place_name: \"A\", stage_id: 0, position_x: 0, position_y: 0, position_z: 0"},
        {".NotiAddSkillAbility", "08 01 10 02 18 03 20 04 30 05 30 06 C0 02 B8 17",
         "AbilityOID: 1, SkillAbilityTid: 2, TargetOID: 3, ProviderOID: 4, ApplyActorOIDs: [5, 6], DurationMilliSec: "
         "3000"},
        {".ReqGMCommand_Dmg", "08 05 10 FF C7 AF A0 25", "TargetActorOID: 5, Damage: 9999999999"},
        {".ReqMatchReady", "08 65 10 05", "battle_tid: 101, battle_oid: 5"},
        {".NotiChangeBattleState", "08 02 18 0A 18 0B",
         "state_id: eBattleState_WaitPlayer, ready_player_cuids: [10, 11]"},
        {".C2WPveModeCreateReq", "08 01 10 25 18 02 28 05 30 03",
         "pve_mode_oid: 1, mode_type: eContentsType_InfinityTower, mode_tid: 2, cuid_list: [5], mode_sub_tid: 3"},
        {".W2CTeleportAck", "08 00 10 9F 85 3D", "Cuid: 0, errCode: PieceInvenNotEnough"},
        {".C2WCanEnterModeAck", "08 C8 E3 FF FF FF FF FF FF FF 01", "err_code: ErrorCode_3640"},
        {".W2CTeleport", "0A 08 08 00 10 00 20 00 28 00 12 04 08 00 10 00",
         "Req: {Cuid: 0, StageTid: 0, Channel_id: 0, cur_stagetid: 0}, Ack: {Cuid: 0, errCode: ErrorNone}"},
    };
    for (auto [name, hex, meaning] : cases) {
        const Class* type = FindClass(name);
        ASSERT_TRUE(type) << name;
        Shared<Message> message(type->make());
        message->Decode(FromHex(hex));
        EXPECT_EQ(message->Dump(), std::string(name + 1) + " {" + meaning + "}");
        EXPECT_EQ(Hex(message->Encode()), hex) << name;
    }
}
