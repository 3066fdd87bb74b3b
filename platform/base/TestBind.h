#pragma once
#include <vector>

#include "platform/base/Callback.h"
#include "platform/base/Port.h"

namespace platform {

// Binds a port for one test:
//
//     TestBind stage{ports::CurrentStageTid, [] { return 7u; }};
template <class Signature>
class TestBind {
public:
    TestBind(Port<Signature>& port, typename Port<Signature>::Function function)
        : port(port), before(port.SetFunction(function)) {}
    TestBind(const TestBind&) = delete;
    ~TestBind() { port.SetFunction(before); }

private:
    Port<Signature>& port;
    typename Port<Signature>::Function before;
};
template <class Signature, class F>
TestBind(Port<Signature>&, F) -> TestBind<Signature>;

// The same for a fixture that derives from it: Answer(ports::CurrentStageTid, [] { return 7u; });
class TestBinds {
public:
    TestBinds() = default;
    TestBinds(const TestBinds&) = delete;
    ~TestBinds() {
        while (!restores.empty()) {
            restores.back()();
            restores.pop_back();
        }
    }
    template <class Signature>
    void Answer(Port<Signature>& port, typename Port<Signature>::Function with) {
        restores.push_back([&port, before = port.SetFunction(with)] { port.SetFunction(before); });
    }

private:
    std::vector<Callback<void()>> restores;
};

}  // namespace platform
