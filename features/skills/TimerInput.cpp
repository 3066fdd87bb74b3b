/*
 * Edits a pause as minutes and seconds, one picked field at a time. Each edit ends in Settle,
 * which brings the total back between the least and 59:59, so a step past 59 seconds carries into
 * the minutes.
 */
#include "features/skills/TimerInput.h"

#include <algorithm>

void TimerInput::Begin(int minutes, int seconds, int leastSeconds) {
    value[0] = minutes;
    value[1] = seconds;
    least = leastSeconds;
    Pick(true);
}

void TimerInput::Pick(bool minutes) {
    at = minutes ? 0 : 1;
    typed.clear();
    Settle();
}

int TimerInput::Least() const {
    if (at == 0) return least / 60;
    // Once the minutes exceed those of the least, the seconds may go down to 0.
    return value[0] > least / 60 ? 0 : least % 60;
}

// Digits below the least take the place of its last ones, as far as that leaves it large enough.
void TimerInput::Type(int digit) {
    typed += char('0' + digit);
    const int number = std::stoi(typed);
    if (number < Least()) {
        // With a least of 30 seconds, a typed 4 gives 34; typed keeps the bare 4, so a following 5
        // makes 45.
        const int scale = typed.size() > 1 ? 100 : 10;
        value[at] = std::max(Least(), Least() / scale * scale + number);
    } else {
        value[at] = std::min(number, kMost);
    }
    typed = std::to_string(value[at] < kMost ? number : kMost);
    Settle();
}

void TimerInput::Delete() {
    const bool isLast = value[at] < 10;
    value[at] /= 10;
    if (isLast || value[at] < Least())
        typed.clear();
    else if (!typed.empty())
        typed.pop_back();
    value[at] = std::max(value[at], Least());
    Settle();
}

void TimerInput::Most() {
    value[at] = kMost;
    typed.clear();
    Settle();
}

void TimerInput::Step(int by) {
    value[at] += by;
    Settle();
}

void TimerInput::Settle() {
    const int total = std::max(std::min(value[0] * 60 + value[1], kMost * 60 + kMost), least);
    value[0] = total / 60;
    value[1] = total % 60;
}
