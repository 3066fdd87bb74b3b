#pragma once
#include <vector>

namespace platform {

// A call to something that stands further up the house. Declared below under its variable's own name, bound above:
//
//     inline Port<void(std::string_view text)> ShowErrorToast{"ShowErrorToast"};            // below
//     static Bind toast{ShowErrorToast, [](std::string_view text) { ... }};                 // above
//
// While it is unbound, a call answers empty, and the first one is logged among the details.
class PortBase {
public:
    const char* Name() const { return name; }
    bool IsBound() const { return bound; }
    static std::vector<const PortBase*> All();  // of the program

protected:
    explicit PortBase(const char* name);
    ~PortBase() = default;
    void LogUnbound() const;

    const char* name;
    bool bound = false;
    mutable bool logged = false;

private:
    PortBase* next;
};

template <class Signature>
class Port;

template <class R, class... A>
class Port<R(A...)> : public PortBase {
public:
    using Function = R (*)(A...);
    explicit Port(const char* name) : PortBase(name) {}

    R operator()(A... values) const {
        if (function) return function(static_cast<A&&>(values)...);
        LogUnbound();
        return R();
    }

    // Answers what was bound before, so that a test can put it back.
    Function SetFunction(Function to) {
        Function before = function;
        function = to;
        bound = to != nullptr;
        return before;
    }

private:
    Function function = nullptr;
};

struct Bind {
    template <class R, class... A>
    Bind(Port<R(A...)>& port, typename Port<R(A...)>::Function function) {
        port.SetFunction(function);
    }
};

}  // namespace platform
