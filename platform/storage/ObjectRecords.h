#pragma once
#include <cstdint>

// The numbers of MS-NRBF that reader and writer share.
namespace platform::nrbf {

enum Record : uint8_t {
    StreamHeader = 0,
    ClassWithId = 1,
    SystemClassWithTypes = 4,
    ClassWithTypes = 5,
    ObjectString = 6,
    BinaryArray = 7,
    PrimitiveTyped = 8,
    MemberReference = 9,
    Null = 10,
    MessageEnd = 11,
    Library = 12,
    NullMultiple256 = 13,
    NullMultiple = 14,
    ArrayOfPrimitives = 15,
    ArrayOfObjects = 16,
    ArrayOfStrings = 17,
};

enum Type : uint8_t {
    Primitive = 0,
    String = 1,
    AnyObject = 2,
    SystemClass = 3,
    UserClass = 4,
    ObjectArray = 5,
    StringArray = 6,
    PrimitiveArray = 7,
};

enum PrimitiveType : uint8_t {
    Boolean = 1,
    Byte = 2,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    SByte = 10,
    Single = 11,
    TimeSpanTicks = 12,
    DateTimeTicks = 13,
    UInt16 = 14,
    UInt32 = 15,
    UInt64 = 16,
};

constexpr uint64_t kTicksOfDateTime = 0x3FFF'FFFF'FFFF'FFFF;  // above them: whether it is UTC

}  // namespace platform::nrbf
