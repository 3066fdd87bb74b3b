/*
 * Learns how long each type of answer usually takes and uses it to match an answer to one of the
 * waiting requests.
 */
#include "client/requests/AnswerTimes.h"

#include <algorithm>

namespace MClient {

namespace {
constexpr double kLongSilence = 1;  // seconds
constexpr double kBurst = 0.2;      // how long what was held up takes to arrive
constexpr double kLeeway = 0.3;
constexpr double kLearning = 0.2;  // the weight of a new measure
}  // namespace

void AnswerTimes::Heard(double now) {
    const double silence = lastHeard < 0 ? 0 : now - lastHeard;
    const double longest = std::max(kLongSilence, 2.5 * usualSilence);
    if (silence > longest) {
        silentFrom = lastHeard;
        catchesUpUntil = now + kBurst;
    }
    if (silence > 0) usualSilence += kLearning * (std::min(silence, longest) - usualSilence);
    lastHeard = now;
}

size_t AnswerTimes::Choose(int32_t answerType, const std::vector<double>& sentAt, double now) {
    const auto [known, isFirst] = usual.try_emplace(answerType, now - sentAt.front());
    if (isFirst) return 0;
    double& delay = known->second;
    const bool isLate = now <= catchesUpUntil;
    const auto fits = [&](double sent) {
        // With a usual delay of 0.5, requests up to 1.3 seconds old fit: of two sent 3 and 0.6
        // seconds ago, the second is chosen.
        return now - sent <= 2 * delay + kLeeway || (isLate && sent + delay / 2 >= silentFrom);
    };
    const auto found = std::ranges::find_if(sentAt, fits);
    // If none fits, the newest is taken.
    const auto chosen = found == sentAt.end() ? found - 1 : found;
    // Answers that were held up would distort the usual delay.
    if (!isLate) delay += kLearning * (now - *chosen - delay);
    return size_t(chosen - sentAt.begin());
}

}  // namespace MClient
