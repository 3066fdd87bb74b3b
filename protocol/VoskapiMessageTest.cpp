#include "protocol/VoskapiMessage.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <functional>

#include "protocol/MessageTable.h"
#include "protocol/Registry.h"
#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_error.h"
#include "protocol/message_serializer.h"
#include "protocol/message_type.h"
#include "protocol/message_world.h"

using namespace protocol;
using namespace projectvosk_messages;
using namespace std::literals;
using qv::fun_message::FunMessage;
using qv::fun_message::FunMessageExtension;
using qv::fun_message::FunRedirectConnectMessage;
using qv::fun_message::SessionCloseMessage;
using QvNet::VoskapiMessage;
using Vud::MessageTable;
using Vud::MessageType;

struct EnvelopeTest : testing::Test, platform::Entity {
    EnvelopeTest() {
        VoskapiMessage::ParsingErrorCallback.Add({this, [this](const Class* type) { failed.push_back(type); }});
    }

    // As the session sends it.
    static std::string Send(const Message& payload, MessageType id) {
        auto envelope = VoskapiMessage::CreateFunMessage(payload, id);
        envelope->msgtype2 = int32_t(id);
        return envelope->Encode();
    }

    std::vector<const Class*> failed;
};

TEST_F(EnvelopeTest, EncodesTheExamples) {
    ReqSelectContentsServer select;
    select.server_id = 1;
    FunMessageExtension opened, closed;
    opened.session_open.Ensure();
    closed.session_close.Ensure().reason = SessionCloseMessage::Reason::kClosedForRedirection;

    EXPECT_EQ(Send(Ping(), MessageType::ping), "\x30\x64\xA2\x06\x00"s);
    EXPECT_EQ(Send(select, MessageType::req_SelectContentsServer), "\x30\x65\xAA\x06\x02\x08\x01"s);
    EXPECT_EQ(Send(opened, MessageType::extension), "\x30\x0D\x6A\x02\x0A\x00"s);
    EXPECT_EQ(Send(closed, MessageType::extension), "\x30\x0D\x6A\x04\x12\x02\x08\x05"s);
}

TEST_F(EnvelopeTest, CarriesAPayloadThere) {
    NotiRemoveActor gone;
    gone.ActorOIDs = {5, 300};
    std::string bytes = "\x0A\x02id" + Send(gone, MessageType::noti_RemoveActor);
    auto envelope = VoskapiMessage::Deserialize(bytes);

    EXPECT_EQ(*envelope->sid, "id");
    EXPECT_EQ(envelope->Encode(), bytes);
    EXPECT_EQ(VoskapiMessage::GetMessage<NotiRemoveActor>(*envelope, MessageType::noti_RemoveActor)->ActorOIDs,
              gone.ActorOIDs);
    EXPECT_FALSE(VoskapiMessage::GetMessage(*envelope, MessageType::noti_AddActor));
    EXPECT_TRUE(failed.empty());

    EXPECT_FALSE(VoskapiMessage::GetMessage<Ping>(*envelope, MessageType::noti_RemoveActor));
    EXPECT_EQ(failed, std::vector{&NotiRemoveActor::descriptor});

    std::string log;
    VoskapiMessage::DebugString(*envelope, log);
    EXPECT_EQ(log, " {ActorOIDs: [5, 300]}");
}

TEST_F(EnvelopeTest, ReportsWhatItCannotReadOrWrite) {
    auto damaged = VoskapiMessage::Deserialize("\xC2\x3E\x02\x08\x80"s);  // noti_AddActor, cut inside a number
    EXPECT_FALSE(VoskapiMessage::GetMessage(*damaged, MessageType::noti_AddActor));

    // 250,000 empty records in two parts: a few bytes here, and a lot of memory.
    std::string part;
    for (int i = 0; i < 125'000; ++i) part += "\x0A\x00"s;
    part = "\xC2\x3E\x90\xA1\x0F" + part;
    EXPECT_FALSE(VoskapiMessage::GetMessage(*VoskapiMessage::Deserialize(part + part), MessageType::noti_AddActor));
    ASSERT_EQ(failed.size(), 2u);
    failed.pop_back();

    NotiChangeState state;
    state.StateID = projectvosk_enum::eActorState(14);
    EXPECT_FALSE(VoskapiMessage::CreateFunMessage(state, MessageType::noti_ChangeState));
    EXPECT_EQ(failed, (std::vector{&NotiAddActor::descriptor, &NotiChangeState::descriptor}));
}

TEST(MessageTable, KnowsNamesAndPayloads) {
    struct {
        int id;
        const char* name;
        const Class* payload;
    } cases[] = {
        {1000, "noti_AddActor", &NotiAddActor::descriptor},
        {999, "_CommonMessgaeEnd", &CommonMessgageEnd::descriptor},
        {13, "extension", &FunMessageExtension::descriptor},
        {70000, "_ContentsMessageEnd", nullptr},
        {1003, "", nullptr},
        {0, "", nullptr},
        {-1, "", nullptr},
    };
    for (auto [id, name, payload] : cases) {
        EXPECT_EQ(MessageTable::Lookup(MessageType(id)), name);
        if (payload || !*name) EXPECT_EQ(MessageTable::GetType(MessageType(id)), payload);
    }
}

TEST(Serializer, OrdersItsKeys) {
    using qv::fun_message::FunRedirectMessage;
    const std::array keys{
        message_serializer::GetKeyImpl(EnumerationOf<MessageType>::value),  // has none
        message_serializer::GetKeyImpl(FunMessage::descriptor),
        message_serializer::GetKeyImpl(FunRedirectMessage::ServerPort::descriptor),
        message_serializer::GetKeyImpl(razevazurov_urediv::VectorMsg::descriptor),
        message_serializer::GetKeyImpl(EnumerationOf<projectvosk_enum::eServerErrorCode>::value),
        message_serializer::GetKeyImpl(ActorBaseInfo::TotalStatMapEntry::descriptor),
        message_serializer::GetKeyImpl(ResError::descriptor),
    };
    EXPECT_EQ(keys.front(), -1);
    EXPECT_TRUE(std::ranges::is_sorted(keys, std::less_equal()));
}

TEST(Serializer, WritesAndReadsByKey) {
    using Result = FunRedirectConnectMessage::Result;
    using Value = message_serializer::Value;
    const int resultKey = message_serializer::GetKeyImpl(EnumerationOf<Result>::value);
    const int envelopeKey = message_serializer::GetKeyImpl(FunMessage::descriptor);
    const int last = int(knownTypes.size()) - 1;
    auto value = [](int32_t number) {
        return message_serializer::EnumerationValue{&EnumerationOf<Result>::value, number};
    };
    auto isEmpty = [](const Value& value) { return std::holds_alternative<std::monostate>(value); };

    std::string out;
    message_serializer::Serialize(resultKey, value(3), out);
    EXPECT_EQ(out, "\x08\x03"s);
    message_serializer::Serialize(last + 1, value(3), out);
    message_serializer::Serialize(-1, value(3), out);
    EXPECT_EQ(out.size(), 2);
    EXPECT_THROW(message_serializer::Serialize(resultKey, value(4), out), WireError);
    EXPECT_THROW(message_serializer::Serialize(resultKey, {}, out), WireError);
    EXPECT_THROW(message_serializer::Serialize(envelopeKey, New<Ping>(), out), WireError);

    EXPECT_TRUE(isEmpty(message_serializer::Deserialize(last + 1, {}, "\x03")));
    EXPECT_FALSE(isEmpty(message_serializer::Deserialize(last, {}, "")));
    EXPECT_EQ(std::get<2>(message_serializer::Deserialize(resultKey, {}, "\x03")).number, 3);
    EXPECT_THROW(message_serializer::Deserialize(resultKey, {}, "\x04"), WireError);
    auto envelope = New<FunMessage>();
    message_serializer::Deserialize(envelopeKey, envelope, "\x30\x64");
    EXPECT_EQ(envelope->msgtype2, 100);
}
