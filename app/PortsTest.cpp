#include "platform/base/Port.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <map>
#include <string>

// Two ports of one name would mean that one of them is never bound. Lists those that nothing answers yet.
TEST(Ports, EachIsDeclaredOnceInTheWholeProgram) {
    std::map<std::string, int> declared;
    for (const platform::PortBase* port : platform::PortBase::All()) ++declared[port->Name()];
    for (const auto& [name, times] : declared) EXPECT_EQ(times, 1) << name;

    std::printf("Unbound:\n");
    for (const platform::PortBase* port : platform::PortBase::All())
        if (!port->IsBound()) std::printf("  %s\n", port->Name());
}
