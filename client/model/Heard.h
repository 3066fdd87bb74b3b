/*
 * Turns events and port calls into lines of text that a test can compare. Event listens on behalf
 * of this object, Port and Answer put their own function behind a port through binds, and Take
 * hands out the lines and starts anew. The list is static, so several of these objects would share
 * it, and the end of one clears it for all.
 */
#pragma once
#include <sstream>
#include <string>
#include <vector>

#include "core/EventListner.h"
#include "platform/base/Bound.h"
#include "platform/base/Port.h"
#include "platform/base/TestBind.h"

// For tests: writes down the events it listens to and the ports it answers, "UpdateParty 0", in the order in which they
// came.
//
//     Heard heard;
//     heard.Event(events::UpdateParty).Port<ports::ClosePanel>();
class Heard : public platform::Entity {
public:
    template <class... A>
    Heard& Event(const ::Event<A...>& event) {
        // The name is copied into the lambda, which is called long after this method has returned.
        EventListner::RegisterListner(event,
                                      {this, [name = event.Name()](const A&... values) { Note(name, values...); }});
        return *this;
    }
    template <auto& port>
    Heard& Port() {
        return PortOf<port>(port);
    }
    // The test's own function answers; such calls aren't noted.
    template <class Signature>
    Heard& Answer(platform::Port<Signature>& port, typename platform::Port<Signature>::Function with) {
        binds.Answer(port, with);
        return *this;
    }
    ~Heard() override { all.clear(); }
    // All since the last call.
    std::vector<std::string> Take() { return std::exchange(all, {}); }

private:
    template <auto& port, class R, class... A>
    Heard& PortOf(const platform::Port<R(A...)>&) {
        // PortOf exists to find R and A from the port's type. The answer is R(): 0, false or an
        // empty value.
        return Answer(port, [](A... values) -> R {
            Note(port.Name(), values...);
            return R();
        });
    }
    template <class... A>
    static void Note(const char* name, const A&... values) {
        std::ostringstream line;
        line << name;
        (Write(line, values), ...);
        all.push_back(line.str());
    }
    template <class T>
    static void Write(std::ostringstream& line, const T& value) {
        // Enums are written as numbers. A value that can't be streamed adds nothing, so its line
        // has one word less.
        if constexpr (std::is_enum_v<T>)
            line << ' ' << int64_t(value);
        else if constexpr (requires { line << value; })
            line << ' ' << value;
    }
    static inline std::vector<std::string> all;
    platform::TestBinds binds;
};
