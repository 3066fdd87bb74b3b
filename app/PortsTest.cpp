#include "platform/base/Port.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

// Two ports of one name would mean that one of them is never bound.
TEST(Ports, EachIsDeclaredOnceAndBound) {
    std::map<std::string, int> declared;
    for (const platform::PortBase* port : platform::PortBase::All()) {
        EXPECT_EQ(++declared[port->Name()], 1) << port->Name();
        EXPECT_TRUE(port->IsBound()) << port->Name();
    }
}
