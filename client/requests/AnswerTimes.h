#pragma once
#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace MClient {

// Answers don't say which request they belong to. They come in the order of the requests, but now and then one never
// comes. So an answer belongs to the oldest request that is no older than usual, which leaves out one that was lost;
// when nothing at all was heard for a while, everything is late, and the oldest since then is meant.
class AnswerTimes {
public:
    void Heard(double now);  // with every message, before Choose
    // Answers a place in `sentAt`, oldest first, which isn't empty.
    size_t Choose(int32_t answerType, const std::vector<double>& sentAt, double now);

private:
    std::unordered_map<int32_t, double> usual;  // seconds, by the answer's type
    double lastHeard = -1, usualSilence = 0;
    double silentFrom = 0, catchesUpUntil = -1;  // the last long silence
};

}  // namespace MClient
