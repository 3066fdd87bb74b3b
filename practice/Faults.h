#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

// What can go wrong with a server's answer, on purpose.
enum class Fault : uint8_t {
    None,
    Delay,    // it comes some seconds late
    Drop,     // it never comes
    Double,   // it comes twice
    Reorder,  // the next one overtakes it
    Damage,   // its content is no valid message
    Fail,     // nothing is done, and an error comes in its place
    Cut,      // the connection ends in its place
};

// Which answers misbehave. They are named as on the wire ("res_CharacterLogin") or by address ("/login/account"); the
// session's own messages count as answers too.
class Faults {
public:
    static constexpr double kDelaySeconds = 4;

    // Every answer with this in its name, so many times.
    void Misbehave(std::string_view part, Fault fault, int times = 1) {
        planned.push_back({std::string(part), fault, times});
    }
    void Clear() { planned.clear(); }
    // Whether all of it has happened.
    bool AreOver() const {
        return std::ranges::all_of(planned, [](const Planned& plan) { return plan.times == 0; });
    }

    // Asked once before an answer is made, and once when it is sent.
    bool TakeFail(std::string_view answer) { return Take(answer, true) == Fault::Fail; }
    Fault Take(std::string_view answer) { return Take(answer, false); }

private:
    Fault Take(std::string_view answer, bool fail) {
        for (Planned& plan : planned)
            if (plan.times > 0 && (plan.fault == Fault::Fail) == fail && answer.find(plan.part) != answer.npos)
                return --plan.times, plan.fault;
        return Fault::None;
    }

    struct Planned {
        std::string part;
        Fault fault;
        int times;
    };
    std::vector<Planned> planned;
};
