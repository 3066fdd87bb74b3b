#include <gtest/gtest.h>

#include "protocol/TestBytes.h"
#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_world.h"

using namespace protocol;
using namespace projectvosk_messages;
using razevazurov_urediv::HpInfo;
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
