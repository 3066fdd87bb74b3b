#include "protocol/Message.h"

#include <gtest/gtest.h>

#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_error.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;

TEST(Message, KnowsWhatIsAbsent) {
    ResError error;
    EXPECT_EQ(error.Code, eServerErrorCode::LoginError_InvalidParameter);  // the first member that is declared
    EXPECT_EQ(*error.Msg, "");
    error.Msg.SetSpecified(true);
    EXPECT_EQ(error.Encode(), std::string("\x12\0", 2));
    error.Msg = nullptr;
    error.Code = eServerErrorCode::ErrorNone;
    error.Code.SetSpecified(false);
    error.Code.SetSpecified(true);
    EXPECT_EQ(error.Encode(), "\x08\x01");

    qv::fun_message::FunMessage envelope;
    envelope.sid.SetSpecified(true);
    EXPECT_FALSE(envelope.sid.Specified());
}

// The player's model updates its records in place, and hands parts of one message to another.
TEST(Message, SharesItsRecords) {
    auto shown = protocol::New<ActorBaseInfo>();
    auto held = shown;
    ActorBaseInfo received;
    received.TableID = 7;
    received.Position.Ensure().x = 1;
    received.Decode("\xF2\x7F\x01Z");  // a field of a newer server

    *held = received;
    received.Position->x = 2;
    EXPECT_EQ(shown->TableID, 7);
    EXPECT_EQ(shown->Position->x, 2);
    EXPECT_EQ(shown->Encode(), received.Encode());
    EXPECT_THROW((void)shown->Direction->x, protocol::WireError);
}
