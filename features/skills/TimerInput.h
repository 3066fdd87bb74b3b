#pragma once
#include <cstdint>
#include <string>

// How the pause between two uses of a skill is typed: minutes and seconds, never less than the skill's cool-down.
class TimerInput {
public:
    static constexpr int kMost = 59;  // of each

    void Begin(int minutes, int seconds, int leastSeconds);
    void Pick(bool minutes);  // the field that the keys are for
    void Type(int digit);
    void Delete();
    void Most();
    void Step(int by);

    int Minute() const { return value[0]; }
    int Second() const { return value[1]; }
    bool IsMinute() const { return at == 0; }

private:
    int Least() const;
    void Settle();
    int value[2] = {}, least = 0, at = 0;
    std::string typed;  // since the field was picked
};
