#pragma once
#include <string>

#include "platform/time/DateTime.h"
#include "platform/ui/Motion.h"

namespace ui {

// What is left of a cool-down, as short as a small place needs it: "2d", "1h", "5m", "12s", and tenths from ten
// seconds on.
std::string RestText(platform::TimeSpan rest);
std::string RestTextRoundedUp(platform::TimeSpan rest);  // whole minutes and seconds that have begun count

// A wait on the server's clock that somebody watches. It tells each frame what is left, as a share from 1 to 0 and as a
// text, and ends itself; then it tells 0 and no text. As a member after the widget that it belongs to:
//
//     ui::Countdown coolTime{dim, [this](float rest, const std::string& text) { Show(rest, text); }};
class Countdown {
public:
    using Wording = std::string (*)(platform::TimeSpan rest);

    Countdown(Node& on, Callback<void(float rest, const std::string& text)> show, Wording wording = RestText)
        : on(on), show(std::move(show)), wording(wording) {}
    Countdown(const Countdown&) = delete;
    ~Countdown() { running.Stop(); }

    void Run(platform::DateTime start, platform::DateTime end);
    void SetWording(Wording to) { wording = to; }
    void Stop();  // also when it has ended already
    bool IsRunning() const { return running.IsRunning(); }

private:
    bool Step();  // false at the end

    Node& on;
    Callback<void(float, const std::string&)> show;
    Wording wording;
    platform::DateTime start, end;
    Tween running;
};

}  // namespace ui
