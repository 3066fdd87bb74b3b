/*
 * Puts a function into a port for as long as an object lives and gives the former one back at its
 * end, so overlapping binds of one port must end in reverse order.
 */
#pragma once
#include <string>

#include "platform/base/Port.h"

// Binds a port for one test:
//
//     TestBind stage{ports::CurrentStageTid, [] { return 7u; }};
template <class Signature>
class TestBind {
public:
    TestBind(platform::Port<Signature>& port, typename platform::Port<Signature>::Function function)
        : port(port), before(port.SetFunction(function)) {}
    TestBind(const TestBind&) = delete;
    ~TestBind() { port.SetFunction(before); }

private:
    platform::Port<Signature>& port;
    typename platform::Port<Signature>::Function before;
};
// Takes the signature from the port alone, so a lambda can be passed as it is.
template <class Signature, class F>
TestBind(platform::Port<Signature>&, F) -> TestBind<Signature>;
