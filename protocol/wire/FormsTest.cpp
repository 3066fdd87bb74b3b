/*
 * Tests the reader and the writer at the edges of the wire format, mostly with bytes spelled out
 * in hex. Two tables drive the first tests: valid but unusual input has to decode and come back in
 * the usual form, and damaged input has to make Decode throw WireError. The others start from
 * messages in memory or generated bytes: messages that Encode must refuse, a flood of empty
 * records, and records whose lengths take one byte or several.
 */
#include <gtest/gtest.h>

#include "protocol/TestBytes.h"
#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_error.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"

using namespace protocol;
using namespace projectvosk_messages;
using namespace razevazurov_urediv;
using qv::fun_message::FunMessage;
using qv::fun_message::FunRedirectMessage;

// Peers may send what we never write. What comes back is how we write it.
TEST(Wire, ReadsEveryValidForm) {
    // A tag is the field number times 8 plus the wire type: 08 is field 1 as a varint, 0A is field
    // 1 with a length. So 0A 03 05 AC 02 is a block of three bytes that holds 5 and 300, and each
    // of them comes back with a tag of its own.
    struct {
        const char* what;
        const Class& type;
        const char* in;
        // Unknown fields follow the known ones byte for byte, so 48 87 80 00 keeps its needlessly
        // long 7. A record in two parts is merged into one, not replaced by the second.
        const char* out;
    } cases[] = {
        {"list in one block", NotiRemoveActor::descriptor, "0A 03 05 AC 02", "08 05 08 AC 02"},
        {"list in both forms", NotiRemoveActor::descriptor, "08 05 0A 03 06 AC 02 08 07", "08 05 08 06 08 AC 02 08 07"},
        {"empty block", NotiRemoveActor::descriptor, "0A 00", ""},
        {"fields out of order", HpInfo::descriptor, "10 02 08 01", "08 01 10 02"},
        {"last value counts", HpInfo::descriptor, "08 01 08 02", "08 02"},
        {"record in two parts", ActorBaseInfo::descriptor, "08 01 62 02 08 01 18 02 62 02 10 02 20 03",
         "08 01 18 02 20 03 62 04 08 01 10 02"},
        {"bytes in two parts", FunMessage::descriptor, "0A 01 41 0A 02 42 43", "0A 03 41 42 43"},
        {"record as a group", ActorBaseInfo::descriptor, "08 01 18 02 20 03 63 08 01 64",
         "08 01 18 02 20 03 62 02 08 01"},
        {"number of four bytes", FunMessage::descriptor, "35 FF FF FF FF", "30 FF FF FF FF FF FF FF FF FF 01"},
        {"number of eight bytes", FunMessage::descriptor, "31 FE FF FF FF FF FF FF FF",
         "30 FE FF FF FF FF FF FF FF FF 01"},
        {"float of eight bytes", VectorMsg::descriptor, "09 00 00 00 00 00 00 F0 3F", "0D 00 00 80 3F"},
        {"tag and number longer than need be", FunMessage::descriptor, "B0 80 00 81 80 00", "30 01"},
        {"unknown fields, kept as they came", VectorMsg::descriptor, "48 87 80 00 0D 00 00 80 3F 53 08 01 54",
         "0D 00 00 80 3F 48 87 80 00 53 08 01 54"},
        {"unknown codes that are valid", ResError::descriptor, "08 A0 02", "08 A0 02"},
    };
    for (const auto& [what, type, in, out] : cases) {
        Shared<Message> message(type.make());
        EXPECT_NO_THROW(message->Decode(FromHex(in))) << what;
        EXPECT_EQ(Hex(message->Encode()), out) << what;
    }
}

// Some rows are finer than they look. 85 80 00 is a long form of tag 5, thus of field number 0,
// and the four bytes behind it make a complete value, so only the number is wrong. In 62 02 48 FF
// 01 the record ends after FF, and the 01 that would finish the number lies outside it.
TEST(Wire, RefusesDamagedBytes) {
    struct {
        const char* what;
        const Class& type;
        const char* bytes;
    } cases[] = {
        {"field number 0", VectorMsg::descriptor, "00"},
        {"field number 0 in a longer tag", VectorMsg::descriptor, "85 80 00 00 00 00 00"},
        {"end of a group that never began", VectorMsg::descriptor, "4C"},
        {"group without an end", VectorMsg::descriptor, "4B 08 01"},
        {"unknown wire type", VectorMsg::descriptor, "4E 00"},
        {"text as a number", ResError::descriptor, "10 05"},
        {"number as a text", ResError::descriptor, "0A 01 05"},
        {"record as a number", ActorBaseInfo::descriptor, "60 05"},
        {"end inside a number", VectorMsg::descriptor, "0D 00 00"},
        {"end inside a tag", VectorMsg::descriptor, "88"},
        {"length past the end", ResError::descriptor, "12 05 41"},
        {"record past the end of its outer record", ActorBaseInfo::descriptor, "62 02 48 FF 01"},
        {"length of 2^64 - 1", ResError::descriptor, "12 FF FF FF FF FF FF FF FF FF 01 41"},
        {"2^32 in 32 bits", ActorBaseInfo::descriptor, "20 80 80 80 80 10"},
        {"2^32 in 32 bits, fixed", ActorBaseInfo::descriptor, "21 00 00 00 00 01 00 00 00"},
        {"32 bits in six bytes", ActorBaseInfo::descriptor, "20 81 80 80 80 80 00"},
        {"2^64", NotiRemoveActor::descriptor, "08 80 80 80 80 80 80 80 80 80 02"},
        {"truth value 2", ResGameServerLogin::descriptor, "18 02"},
        {"float out of range", VectorMsg::descriptor, "09 00 00 00 00 00 00 F0 7E"},
        {"undeclared member", ResError::descriptor, "08 13"},
        {"undeclared member in a gap", NotiChangeState::descriptor, "10 0E"},
    };
    for (const auto& [what, type, bytes] : cases) {
        Shared<Message> message(type.make());
        EXPECT_THROW(message->Decode(FromHex(bytes)), WireError) << what;
    }
}

TEST(Wire, RefusesToWriteWhatNoPeerAccepts) {
    FunRedirectMessage redirect;
    Add(redirect.ports).port = 80;  // its protocol has no member 0
    EXPECT_THROW(redirect.Encode(), WireError);
    // A single record that is null is just not written, but a null element of a list is refused by
    // CheckElement.
    redirect.ports = {nullptr};
    EXPECT_THROW(redirect.Encode(), WireError);
    EXPECT_EQ(redirect.Dump(), "FunRedirectMessage {}");
}

TEST(Wire, RefusesToFillTheMemory) {
    std::string bytes;
    // The explicit length keeps the zero byte, which would end a plain C string. Each pair is an
    // empty record in field 1, and a million of them exceed mostRecords.
    for (int i = 0; i < 1000000; ++i) bytes += std::string_view("\x0A\0", 2);
    EXPECT_THROW(NotiAddActor().Decode(bytes), WireError);
}

// Real messages are larger than a buffer's first size, and than the first sizes of a length.
TEST(Wire, WritesRecordsOfEverySize) {
    // 127 is the last length that fits one byte, 16383 the last that fits two. With a name of 127
    // the record around it already needs two, as tag and length bring it to at least 129 bytes.
    for (size_t size : {0, 1, 120, 127, 128, 1000, 16383, 16384, 3000000}) {
        ActorBaseInfo actor;
        actor.NickName = std::string(size, 'x');
        NotiAddActor before;
        Add(before.ActorInfos) = actor;
        // Lists are written from the last element to the first, so this small record is already in
        // the buffer when the large one needs room, and must survive the growing.
        Add(before.ActorInfos).ActorOID = 5;
        NotiAddActor after;
        after.Decode(before.Encode());
        ASSERT_EQ(after.ActorInfos.size(), 2);
        EXPECT_EQ(after.ActorInfos[0]->NickName, *actor.NickName);
        EXPECT_EQ(after.ActorInfos[1]->ActorOID, 5);
    }
}
