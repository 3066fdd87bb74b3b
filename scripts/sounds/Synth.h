#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// A small studio: instruments that answer mono sounds, and a stereo tape to put them on.
constexpr int kRate = 32000;
using Wave = std::vector<float>;

float Pitch(int halfTonesFromA4);

Wave Pluck(float hertz, float seconds, float brightness = 0.5f);  // a plucked string
Wave Bell(float hertz, float seconds, float metal = 1);
Wave Flute(float hertz, float seconds);
Wave Pad(float hertz, float seconds);                                          // soft strings that swell and fade
Wave Drum(float hertz, float seconds);                                         // its pitch drops as it fades
Wave Slide(float fromHertz, float toHertz, float seconds);                     // a gliding tone
Wave Call(float hertz, std::string_view vowels, float seconds);                // a voice: "ao" opens, then rounds
Wave Air(float seconds, float fromHertz, float toHertz, float attack = 0.1f);  // filtered noise, its pitch moving

class Tape {
public:
    // A loop: what rings on after the end is heard again at the start.
    explicit Tape(float seconds, bool loop = false);
    // To the left at -1, to the right at 1.
    void Add(const Wave& wave, float at, float volume = 1, float pan = 0);
    void Echo(float amount, float seconds = 1.2f);
    void Write(const std::string& path, bool stereo) const;  // as loud as it goes without clipping

private:
    Wave left, right;
    bool loop;
};
