/*
 * Computes mono sounds sample by sample and mixes them onto a stereo tape that ends up as an Ogg
 * Vorbis file. The instruments hand a function of time to Make, which calls it once per sample
 * from first to last, so those that carry a phase or a filter from sample to sample rely on that
 * order. Add lays a wave on the tape, Echo works on what has been added up to then, and Write
 * scales and encodes the result. The noisy instruments share one random generator, so the order in
 * which sounds are made changes their samples.
 */
#include "scripts/sounds/Synth.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <numbers>
#include <random>
#include <stdexcept>

namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;

// Its state runs on from sound to sound: a noisy sound put in between changes the noise of those
// made after it.
std::minstd_rand noise(1);  // the same sounds every time
float Noise() { return float(noise()) / float(noise.max()) * 2 - 1; }

template <class Sample>
Wave Make(float seconds, Sample sample) {
    // A fraction of a sample is dropped; half a second gives 16000 samples, all zero until the
    // loop fills them.
    Wave wave(size_t(seconds * kRate));
    for (size_t i = 0; i < wave.size(); ++i) wave[i] = sample(float(i) / kRate);
    // No click at the end.
    size_t tail = std::min<size_t>(wave.size(), kRate / 100);
    // Counts back from the end over at most 320 samples, 10 ms: the very last one becomes 0, the
    // one 160 before it is halved. An empty wave has no tail, so nothing is divided by zero.
    for (size_t i = 0; i < tail; ++i) wave[wave.size() - 1 - i] *= float(i) / float(tail);
    return wave;
}

float Swell(float t, float seconds, float attack) {
    // Rises in a line to 1 over the attack and falls in a line to 0 over the last 40 percent. Of a
    // one second sound, t = 0.8 gives 0.2 / 0.4 = 0.5.
    return std::min(t / attack, 1.0f) * std::min((seconds - t) / (seconds * 0.4f), 1.0f);
}

}  // namespace

// Twelve half tones double the frequency: 12 gives 880, -12 gives 220.
float Pitch(int halfTonesFromA4) { return 440 * std::pow(2.0f, float(halfTonesFromA4) / 12); }

Wave Pluck(float hertz, float seconds, float brightness) {
    return Make(seconds, [=](float t) {
        float sum = 0;
        // Partials stay under 12800 Hz, since those above half the sample rate would fold back as
        // false low tones. At 2000 Hz the sixth is the last, at 440 Hz all 13 fit.
        for (int part = 1; part < 14 && hertz * float(part) < kRate / 2.5f; ++part)
            sum += std::sin(kTurn * hertz * float(part) * t) * std::sin(float(part) * 0.7f) / float(part) *
                   std::exp(-t * (1.5f / seconds + float(part * part) * 0.5f * (1 - brightness)));
        // The first factor rises within 2 ms, which avoids a click at the start.
        return sum * std::min(t * 500, 1.0f) * std::exp(-t * 2 / seconds);
    });
}

Wave Bell(float hertz, float seconds, float metal) {
    return Make(seconds, [=](float t) {
        // The upper two partials are scaled by metal, so 0 leaves just the tones at 1 and 2 times
        // the frequency. Higher partials also die sooner, at rates of 3, 7, 11 and 15 over the
        // length.
        float sum = 0, parts[] = {1, 2.0f + 0.01f * metal, 2.76f, 5.4f};
        for (int i = 0; i < 4; ++i)
            sum += std::sin(kTurn * hertz * parts[i] * t) * std::exp(-t * float(3 + i * 4) / seconds) *
                   (i < 2 ? 1 / float(i + 1) : 0.3f * metal);
        return sum * std::min(t * 400, 1.0f);
    });
}

Wave Flute(float hertz, float seconds) {
    float turn = 0, breath = 0;
    return Make(seconds, [=](float t) mutable {
        // The phase is summed up because the vibrato changes the frequency; multiplying a changing
        // frequency by t would make the swings grow with time. The vibrato takes a third of a
        // second to reach its full 0.4 percent.
        turn += kTurn * hertz * (1 + 0.004f * std::sin(kTurn * 5 * t) * std::min(t * 3, 1.0f)) / kRate;
        breath += (Noise() - breath) * 0.3f;
        return (std::sin(turn) + 0.25f * std::sin(2 * turn) + 0.08f * std::sin(3 * turn) + breath * 0.06f) *
               Swell(t, seconds, 0.07f);
    });
}

Wave Pad(float hertz, float seconds) {
    return Make(seconds, [=](float t) {
        float sum = 0;
        // Three voices slightly apart beat against each other: 440 Hz is joined by 438.68 and
        // 441.76.
        for (float detuned : {0.997f, 1.0f, 1.004f})
            for (int part = 1; part < 7; ++part)
                sum += std::sin(kTurn * hertz * detuned * float(part) * t + float(part)) / float(part * part);
        return sum * 0.3f * Swell(t, seconds, seconds * 0.35f);
    });
}

Wave Drum(float hertz, float seconds) {
    float turn = 0;
    return Make(seconds, [=](float t) mutable {
        // Starts at three times the frequency and drops towards it; after 25 ms it is at about
        // 1.74 times.
        turn += kTurn * hertz * (1 + 2 * std::exp(-t * 40)) / kRate;
        return (std::sin(turn) + Noise() * 0.4f * std::exp(-t * 80)) * std::exp(-t * 5 / seconds);
    });
}

Wave Slide(float from, float to, float seconds) {
    float turn = 0;
    return Make(seconds, [=](float t) mutable {
        // Glides by equal ratios, not equal steps: halfway from 200 to 800 Hz it is at 400. Both
        // ends must be above zero.
        turn += kTurn * from * std::pow(to / from, t / seconds) / kRate;
        return (std::sin(turn) + 0.2f * std::sin(2 * turn)) * Swell(t, seconds, 0.01f);
    });
}

// A buzz through the two hollows of a mouth, whose shapes make the vowels.
Wave Call(float hertz, std::string_view vowels, float seconds) {
    struct Mouth {
        char vowel;
        float low, high;
    };
    static constexpr Mouth kMouths[] = {
        {'a', 750, 1250}, {'e', 480, 1900}, {'i', 300, 2300}, {'o', 480, 850}, {'u', 330, 750}};
    // Past the end the last vowel holds on, and a letter that isn't in the table sounds as a.
    // There must be at least one vowel. The reference to vowels stays good because Make has
    // finished calling before Call returns.
    const auto shape = [&](size_t at) {
        for (const Mouth& mouth : kMouths)
            if (mouth.vowel == vowels[std::min(at, vowels.size() - 1)]) return mouth;
        return kMouths[0];
    };
    float turn = 0, low[2] = {}, band[2] = {};
    return Make(seconds, [=](float t) mutable {
        const float share = t / seconds, along = share * float(vowels.size());
        const Mouth from = shape(size_t(along)), to = shape(size_t(along) + 1);
        // A vowel holds for 60 percent of its share, then glides into the next. With "ao" over one
        // second, t = 0.4 gives along = 0.8 and mix = 0.5, so the low hollow is at 615, between
        // 750 and 480.
        const float mix = std::clamp((along - std::floor(along) - 0.6f) / 0.4f, 0.f, 1.f);
        // Raised at first, then falling, as one shouts.
        turn += hertz * (1.12f - 0.3f * share * share) * (1 + 0.008f * std::sin(kTurn * 6 * t)) / kRate;
        // Here the phase counts whole turns, kept from 0 to 1, so that the next line can make a
        // falling sawtooth of it.
        turn -= std::floor(turn);
        const float buzz = (1 - 2 * turn) * 0.5f + Noise() * 0.12f;
        float sum = 0;
        for (int hollow = 0; hollow < 2; ++hollow) {
            const float centre =
                hollow ? from.high + (to.high - from.high) * mix : from.low + (to.low - from.low) * mix;
            // One step of a resonant filter tuned to centre. The low part is moved first and the
            // band part then uses its new value; 0.16 is the damping, and a larger one would blur
            // the vowels.
            const float f = 2 * std::sin(kTurn / 2 * centre / kRate);
            low[hollow] += f * band[hollow];
            band[hollow] += f * (buzz - low[hollow] - 0.16f * band[hollow]);
            sum += band[hollow] * (hollow ? 0.6f : 1);
        }
        return sum * Swell(t, seconds, 0.03f);
    });
}

Wave Air(float seconds, float from, float to, float attack) {
    float low = 0, band = 0;
    return Make(seconds, [=](float t) mutable {
        float f = 2 * std::sin(kTurn / 2 * from * std::pow(to / from, t / seconds) / kRate);
        low += f * band;
        // The same kind of filter as in Call, but damped more, so a broad band of the noise gets
        // through.
        band += f * (Noise() - low - 0.6f * band);
        return band * Swell(t, seconds, attack);
    });
}

// The right side takes its length from the left, so left must stay declared before right.
Tape::Tape(float seconds, bool loop) : left(size_t(seconds * kRate)), right(left.size()), loop(loop) {}

void Tape::Add(const Wave& wave, float at, float volume, float pan) {
    size_t start = size_t(at * kRate);
    for (size_t i = 0; i < wave.size(); ++i) {
        size_t place = start + i;
        // Without a loop, what goes past the end is cut. With one it wraps: on a 10 second tape, a
        // wave put at 9.5 sounds on at the start after half a second.
        if (place >= left.size() && !loop) break;
        // Panning takes from the far side and adds nothing to the near one: 0.5 gives the left
        // half and the right all.
        left[place % left.size()] += wave[i] * volume * std::min(1 - pan, 1.0f);
        right[place % left.size()] += wave[i] * volume * std::min(1 + pan, 1.0f);
    }
}

void Tape::Echo(float amount, float seconds) {
    // Each channel has delays of its own, which makes the room wide.
    const float delays[2][4] = {{0.0297f, 0.0371f, 0.0411f, 0.0437f}, {0.0311f, 0.0353f, 0.0427f, 0.0451f}};
    Wave* channels[] = {&left, &right};
    for (int c = 0; c < 2; ++c) {
        // All four delay lines must hear the sound without echo, while their output is already
        // being added to the channel.
        const Wave dry = *channels[c];
        for (float delay : delays[c]) {
            Wave line(size_t(delay * kRate));
            // The gain for one pass through the line, chosen so that the echo falls to a
            // thousandth after the given seconds. For 0.0297 of 1.2 seconds it is about 0.84.
            float back = std::pow(0.001f, delay / seconds), soft = 0;
            // Twice around a loop, so that its start hears its end.
            for (size_t i = 0, round = loop ? 2 : 1; i < dry.size() * round; ++i) {
                float& place = line[i % line.size()];
                float wet = place;
                // Averages with earlier values, so high tones die away faster than low ones.
                soft += (wet - soft) * 0.5f;
                place = dry[i % dry.size()] + soft * back;
                // Just the last round is heard. In a loop the first one merely fills the line.
                if (i >= dry.size() * (round - 1)) (*channels[c])[i % dry.size()] += wet * amount / 4;
            }
        }
    }
}

void Tape::Write(const std::string& path, bool stereo) const {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    // The lower bound keeps a silent tape from being divided by zero.
    float loudest = 0.001f;
    for (size_t i = 0; i < left.size(); ++i) loudest = std::max({loudest, std::abs(left[i]), std::abs(right[i])});
    Wave samples;
    for (size_t i = 0; i < left.size(); ++i) {
        if (stereo) {
            samples.push_back(left[i] / loudest * 0.8f);
            samples.push_back(right[i] / loudest * 0.8f);
        } else {
            // The mean of both sides, scaled to 0.8 as in stereo: half of 0.8 is 0.4.
            samples.push_back((left[i] + right[i]) / loudest * 0.4f);
        }
    }
    SF_INFO info{};
    info.samplerate = kRate;
    info.channels = stereo ? 2 : 1;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    double quality = 0.1;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // The encoder's stack can't take a long sound at once.
    for (size_t at = 0; at < samples.size(); at += 8192)
        sf_write_float(file, samples.data() + at, sf_count_t(std::min<size_t>(8192, samples.size() - at)));
    sf_close(file);
}
