/*
 * Synthesizes sounds and music, writes them as .ogg files, and writes the JSON table whose rows
 * name them. Small functions lay tones such as Bell, Drum, Air or Pluck on a Tape at given
 * seconds; Play does the same for a whole piece from a Song. kSounds joins a file name, a type and
 * TIDs to the function that makes the Tape. main goes through it once, and the type decides the
 * bundle and, with the entry's own settings, channel and looping. The main theme is written apart
 * and gets no row.
 */
#include <fstream>
#include <iostream>

#include "scripts/sounds/Synth.h"

// All sounds of the game, made by rule, with the rows of the sound table that play them.

namespace {

// ---- the short ones

Tape Notes(std::initializer_list<int> pitches, float apart, float ring, float metal = 0.2f) {
    // One gap for each note and a full ring after them: {3, 10} with 0.05 and 0.18 makes 0.28 s,
    // and the last bell, begun at 0.05, is over at 0.23. With a ring longer than the gap the notes
    // run into each other.
    Tape tape(apart * float(pitches.size()) + ring);
    float at = 0;
    for (int pitch : pitches) {
        tape.Add(Bell(Pitch(pitch), ring, metal), at);
        at += apart;
    }
    return tape;
}

Tape Tick(float hertz, float seconds = 0.06f) {
    Tape tape(seconds);
    tape.Add(Drum(hertz, seconds), 0);
    tape.Add(Air(0.02f, 5000, 2500, 0.001f), 0, 0.4f);
    return tape;
}

Tape Hit(float hertz, float weight) {
    // Three layers that begin together: the blow, which alone takes the weight, a burst of air,
    // and a faint bell at nine times the pitch, 1170 Hz for a blow of 130.
    Tape tape(0.35f);
    tape.Add(Drum(hertz, 0.3f), 0, weight);
    tape.Add(Air(0.12f, 3500, 600, 0.002f), 0, 0.9f);
    tape.Add(Bell(hertz * 9, 0.2f, 1), 0, 0.15f);
    return tape;
}

Tape Whoosh(float from, float to, float seconds) {
    Tape tape(seconds);
    tape.Add(Air(seconds, from, to, seconds * 0.4f), 0);
    return tape;
}

// A shout of one or more syllables, with the room around it.
Tape Shout(float hertz, std::initializer_list<const char*> syllables) {
    // Syllables start 0.3 s apart, but each gets 0.4 s of tape and the whole 0.7 more, which
    // leaves room for the echo: two of them make 1.5 s.
    Tape tape(0.4f * float(syllables.size()) + 0.7f);
    float at = 0;
    for (const char* vowels : syllables) {
        const bool isLast = vowels == syllables.end()[-1];
        tape.Add(Call(hertz * (isLast ? 1.1f : 1), vowels, isLast ? 0.5f : 0.26f), at);
        at += 0.3f;
    }
    tape.Echo(0.25f, 0.8f);
    return tape;
}

Tape Fanfare(std::initializer_list<int> pitches, int chord) {
    // The fixed length limits the pitches: the chord comes 0.13 s after the last of them and lasts
    // 2 s, so with six it ends at 2.78, and with seven it would run over.
    Tape tape(2.8f);
    float at = 0;
    for (int pitch : pitches) {
        tape.Add(Flute(Pitch(pitch), 0.3f), at, 0.5f);
        tape.Add(Bell(Pitch(pitch), 1.2f, 0.3f), at, 0.6f);
        at += 0.13f;
    }
    for (int voice : {0, 4, 7, 12}) tape.Add(Pluck(Pitch(chord + voice), 2, 0.6f), at, 0.5f, float(voice) / 12 - 0.5f);
    tape.Echo(0.5f);
    return tape;
}

// ---- summons

// What is about to break.
Tape Rise(float from, float to, float seconds) {
    // Falls as well, when the first pitch is the higher one, as for UI_StoneCalms. The second
    // slide keeps a fifth above the first, and the air moves at four times the pitch.
    Tape tape(seconds);
    tape.Add(Slide(from, to, seconds), 0, 0.25f, -0.3f);
    tape.Add(Slide(from * 1.5f, to * 1.5f, seconds), 0, 0.18f, 0.3f);
    tape.Add(Air(seconds, from * 4, to * 4, seconds * 0.8f), 0, 0.5f);
    return tape;
}

Tape StoneWaits() {
    Tape tape(6, true);
    // An even number of steps, so that the two pads still alternate where the loop begins again.
    // The bells go 15, 20, 25, 18, 23, 16: steps of five half tones, folded into one octave.
    for (int i = 0; i < 6; ++i) {
        tape.Add(Pad(Pitch(i % 2 ? -5 : -9), 2.6f), float(i), 0.5f, i % 2 ? 0.4f : -0.4f);
        tape.Add(Bell(Pitch(15 + i * 5 % 12), 1.6f, 0.4f), float(i) + 0.4f, 0.12f, float(i) * 0.3f - 0.8f);
    }
    return tape;
}

Tape ArtefactWaits() {
    Tape tape(8, true);
    for (int i = 0; i < 4; ++i) tape.Add(Pad(Pitch(i % 2 ? -12 : -17), 3.4f), float(i) * 2, 0.5f, i % 2 ? 0.3f : -0.3f);
    return tape;
}

Tape SummonFilm() {
    Tape tape(6.5f);
    tape.Add(Air(5, 180, 900, 3.5f), 0, 0.5f);
    // Each pad lies five half tones above the one before. The last starts at 3.3 s and ends with
    // the tape at 6.5.
    for (int i = 0; i < 4; ++i) tape.Add(Pad(Pitch(-14 + i * 5), 3.2f), float(i) * 1.1f, 0.5f, float(i % 2) - 0.5f);
    for (int i = 0; i < 9; ++i) tape.Add(Bell(Pitch(3 + i * 2), 1.2f, 0.5f), 1.5f + float(i) * 0.35f, 0.22f);
    tape.Add(Drum(52, 1.4f), 5, 1.2f);
    tape.Echo(0.5f);
    return tape;
}

// ---- music: chords of a scale, an arpeggio over them, and a tune

struct Song {
    float beat;          // seconds
    int key;             // half tones from A4
    const char* scale;   // its half tones, 'a' is 0
    const char* chords;  // a step of the scale for each bar of four beats, from '1'
    const char* tune;    // for each beat a step above its chord, from '1'; '-' holds, '.' rests; again and again
    float drums, strings, harp, flute;
};

// Steps count from 0 and go on through the octaves: step 8 in kMajor with key 3 is 3 + 12 + 2 =
// 17. A step below 0 would give a negative index, and the scale needs seven letters.
int Step(const Song& song, int step) { return song.key + 12 * (step / 7) + (song.scale[step % 7] - 'a'); }

Tape Play(const Song& song) {
    std::string chords = song.chords, tune = song.tune;
    // Four beats to a bar: 16 chords at 0.42 s a beat make 26.88 s.
    Tape tape(song.beat * 4 * float(chords.size()), true);
    for (size_t bar = 0; bar < chords.size(); ++bar) {
        float at = float(bar) * 4 * song.beat;
        int root = chords[bar] - '1';
        // Every second step of the scale makes the chord, so the scale decides whether it is major
        // or minor. The pads last five beats and overlap the next bar by one.
        for (int voice : {0, 2, 4})
            tape.Add(Pad(Pitch(Step(song, root + voice) - 12), song.beat * 5), at, song.strings,
                     float(voice - 2) * 0.3f);
        tape.Add(Pluck(Pitch(Step(song, root) - 24), song.beat * 4, 0.4f), at, 0.9f * song.harp);
        // Steps above the chord's root, for eight notes of half a beat; 7 is the root an octave
        // higher.
        const int pattern[] = {0, 2, 4, 7, 4, 2, 7, 4};
        for (int i = 0; i < 8; ++i)
            tape.Add(Pluck(Pitch(Step(song, root + pattern[i]) - 12), song.beat * 2), at + float(i) * song.beat / 2,
                     0.5f * song.harp, i % 2 ? 0.5f : -0.4f);
        // Low on beats 0 and 2, higher on 1 and 3; the first is the strongest, and an extra stroke
        // at 3.5 leads into the next bar.
        for (int beat = 0; beat < 4 && song.drums > 0; ++beat) {
            tape.Add(Drum(beat % 2 ? 95 : 62, 0.35f), at + float(beat) * song.beat, song.drums * (beat ? 0.7f : 1));
            if (beat == 3) tape.Add(Drum(95, 0.25f), at + 3.5f * song.beat, song.drums * 0.5f, 0.3f);
        }
    }
    // A loop of its own, since a note of the tune may last beyond its bar. A tune shorter than the
    // piece starts over: 32 beats run twice through 16 bars.
    for (size_t beat = 0; beat < chords.size() * 4; ++beat) {
        char step = tune[beat % tune.size()];
        if (step == '-' || step == '.') continue;
        // Counts the holds after the note: in "3-543---" the first 3 lasts two beats, the second
        // four. The search may go round the end of the tune, and stops at the latest at the note
        // itself.
        size_t end = beat + 1;
        while (tune[end % tune.size()] == '-') ++end;
        // The chord under a note's first beat sets its pitch for its whole length. In BGM_Field
        // beat 4 is a 3 over chord 5: step 6 gives 3 + 11 = 14, and an octave less makes 2.
        int root = chords[beat / 4] - '1';
        // Stays in one range, whatever the chord.
        int pitch = Step(song, root + (step - '1')) - (root > 3 ? 12 : 0);
        tape.Add(Flute(Pitch(pitch), float(end - beat) * song.beat * 1.05f), float(beat) * song.beat, song.flute, 0.1f);
    }
    tape.Echo(0.7f, 2);
    return tape;
}

constexpr const char* kMajor = "acefhjl";
constexpr const char* kMinor = "acdfhik";
// Differs from kMinor in its sixth step only, 9 half tones instead of 8.
constexpr const char* kDorian = "acdfhjk";

Tape Wind() {
    Tape tape(12, true);
    // One pitch repeats after three gusts and the other after two, so the six all differ and the
    // pattern closes with the loop.
    for (int i = 0; i < 6; ++i)
        tape.Add(Air(5, 250 + float(i % 3) * 120, 420 - float(i % 2) * 180, 2), float(i) * 2, 0.6f,
                 i % 2 ? 0.5f : -0.5f);
    return tape;
}

Tape Brook() {
    Tape tape(9, true);
    for (int i = 0; i < 9; ++i)
        tape.Add(Air(2, 900 + float(i % 4) * 160, 1300 - float(i % 3) * 170, 0.8f), float(i), 0.35f,
                 i % 2 ? 0.6f : -0.6f);
    // Remainders scatter pitch and time without a random number, so each run lays the same drops.
    // The last one starts at 8.73 s and ends at 8.79, within the 9.
    for (int i = 0; i < 120; ++i) {  // drops, each of its own size
        const float pitch = 500 + float(i * 37 % 13) * 90;
        tape.Add(Slide(pitch, pitch * 1.5f, 0.06f), float(i) * 0.073f + float(i % 5) * 0.011f, 0.1f,
                 float(i % 7) / 3.5f - 0.9f);
    }
    return tape;
}

// ---- what there is, and which rows of the sound table play it

enum Type { Bgm = 1, Effect, Amb, Voice, System };

struct Entry {
    const char* name;
    // Picks the folder from kBundles and is written as the row's SoundType, so its numbers must
    // fit both.
    Type type;
    float volume;
    // The TIDs that play it; none may be lost from here, since the table is written anew at each
    // run.
    std::vector<uint32_t> rows;
    std::function<Tape()> make;
    // Of a short one that can be ended before its time.
    int channel = 0;
    bool loops = false;
};

const Entry kSounds[] = {
    {"UI_Toggle", System, 0.5f, {40001}, [] { return Tick(900); }},
    {"UI_Cancel",
     System,
     0.5f,
     {40002, 40008, 40036},
     [] {
         return Notes({3, -4}, 0.05f, 0.15f);
     }},
    {"UI_Confirm",
     System,
     0.5f,
     {40003, 40006, 40007, 40025, 40026, 40027, 40028, 40029, 40031, 40032, 40035},
     [] {
         return Notes({3, 10}, 0.05f, 0.18f);
     }},
    {"UI_Lock", System, 0.5f, {40009}, [] { return Tick(420, 0.09f); }},
    {"UI_Unlock", System, 0.5f, {40010}, [] { return Tick(640, 0.09f); }},
    {"UI_Up", System, 0.4f, {40011}, [] { return Notes({12}, 0, 0.08f); }},
    {"UI_Down", System, 0.4f, {40012, 40013}, [] { return Notes({7}, 0, 0.08f); }},
    {"UI_Shop",
     System,
     0.5f,
     {40015},
     [] {
         return Notes({15, 22, 27}, 0.04f, 0.25f, 1);
     }},
    {"UI_Auto",
     System,
     0.5f,
     {40016, 40017},
     [] {
         return Notes({5, 12}, 0.07f, 0.15f);
     }},
    {"UI_Tab", System, 0.45f, {40018}, [] { return Tick(720, 0.05f); }},
    {"UI_Gauge", System, 0.3f, {40019}, [] { return Tick(1100, 0.03f); }},
    {"UI_Item", System, 0.5f, {40021, 40022, 40023}, [] { return Notes({8}, 0, 0.12f, 0.6f); }},
    {"UI_Slot", System, 0.45f, {40024}, [] { return Tick(560, 0.06f); }},
    {"UI_Transform", System, 0.6f, {40033, 40034}, [] { return Whoosh(500, 3000, 0.6f); }},
    {"UI_Teleport", System, 0.6f, {40039, 40040}, [] { return Whoosh(300, 2500, 0.9f); }},
    {"UI_Alert",
     System,
     0.6f,
     {40041, 40042, 40043, 40044, 40045, 999990001, 999990002, 999990003},
     [] {
         return Notes({10, 15, 10, 15}, 0.1f, 0.3f, 0.8f);
     }},
    {"UI_Reward",
     System,
     0.7f,
     {50000, 50001, 50002, 50003, 50004, 50007, 50008},
     [] {
         // C, E and G over a chord on C: 3 is the C above A4 and -9 the one below.
         return Fanfare({3, 7, 10}, -9);
     }},
    {"UI_Victory",
     System,
     0.7f,
     {50005, 50101},
     [] {
         return Fanfare({-2, 3, 7, 10, 15}, -9);
     }},
    {"UI_Defeat",
     System,
     0.7f,
     {50006},
     [] {
         // Goes down where the other fanfares go up.
         return Fanfare({7, 3, -2, -6}, -14);
     }},
    {"UI_Success",
     System,
     0.6f,
     {50201, 50202, 50203, 50206, 50211, 50221, 50222, 50231, 50232, 50244, 50301, 50311, 50312, 50503, 50901},
     [] {
         return Notes({3, 7, 10, 15}, 0.07f, 0.9f);
     }},
    {"UI_MoreSuccess",  // besides, for several grades at once
     System,
     0.6f,
     {50207, 50208},
     [] {
         // The notes of UI_Success an octave higher, so they agree when both are heard.
         return Notes({15, 19, 22, 27}, 0.07f, 1.1f, 0.4f);
     }},
    {"UI_Failure",
     System,
     0.6f,
     {50102, 50204, 50223, 50245, 50504, 50604, 50605, 50606, 50902},
     [] {
         return Notes({3, 2, -3}, 0.12f, 0.5f);
     }},
    // Before it shows how an attempt ends: must not tell.
    {"UI_Attempt", System, 0.5f, {50205, 50242, 50243}, [] { return Whoosh(250, 1600, 0.9f); }},
    {"UI_ArtefactWaits", System, 0.2f, {50241}, ArtefactWaits, 113, true},
    {"UI_Craft", System, 0.6f, {50501, 50502}, [] { return Hit(240, 0.4f); }},
    {"UI_Reveal",
     System,
     0.6f,
     {50601, 50602, 50603, 50607, 50611, 50612, 50613, 50614, 50621, 50622, 50623, 50701, 50711, 50712, 50721, 50722,
      50723, 50724},
     [] {
         return Notes({10, 17, 22}, 0.05f, 0.7f, 0.8f);
     }},
    {"UI_Summon", System, 0.7f, {50811, 50831}, [] { return Whoosh(200, 4000, 1.6f); }},
    {"UI_SummonFilm", System, 0.7f, {50801}, SummonFilm, 110},
    {"UI_StoneLaid", System, 0.6f, {50812}, [] { return Hit(210, 0.5f); }},
    {"UI_StoneWaits", System, 0.35f, {50813, 50832}, StoneWaits, 111, true},
    {"UI_StoneBuilds", System, 0.7f, {50833}, [] { return Rise(110, 880, 3.2f); }, 112},
    {"UI_StoneCalms", System, 0.5f, {50834}, [] { return Rise(440, 110, 1.2f); }, 112},
    {"UI_Summoned",
     System,
     0.6f,
     {50821, 50822},
     [] {
         // The better the summon, the more there is to hear: two notes here, then three, then a
         // fanfare of three, then of five.
         return Notes({7, 12}, 0.06f, 0.5f, 0.5f);
     }},
    {"UI_SummonedRare",
     System,
     0.65f,
     {50823, 50824},
     [] {
         return Notes({5, 12, 17}, 0.07f, 0.8f, 0.6f);
     }},
    {"UI_SummonedEpic",
     System,
     0.7f,
     {50825, 50826, 50835},
     [] {
         return Fanfare({5, 10, 14}, -2);
     }},
    {"UI_SummonedGreat",
     System,
     0.8f,
     {50827, 50828, 50836},
     [] {
         return Fanfare({3, 7, 10, 15, 22}, -9);
     }},

    {"Sfx_Swing", Effect, 0.6f, {60001}, [] { return Whoosh(700, 2200, 0.22f); }},
    {"Sfx_Hit", Effect, 0.8f, {60002}, [] { return Hit(130, 1); }},
    {"Sfx_HeavyHit", Effect, 0.9f, {60003}, [] { return Hit(80, 1.6f); }},
    {"Sfx_Arrow", Effect, 0.6f, {60004}, [] { return Whoosh(3500, 1200, 0.18f); }},
    {"Sfx_Spell",
     Effect,
     0.7f,
     {60005},
     [] {
         return Notes({15, 19, 22, 27}, 0.05f, 0.6f, 1);
     }},
    {"Sfx_Heal",
     Effect,
     0.6f,
     {60006},
     [] {
         return Notes({3, 10, 15, 22}, 0.09f, 0.9f, 0);
     }},
    {"Sfx_Step", Effect, 0.25f, {60007}, [] { return Tick(150, 0.08f); }},
    {"Sfx_Fall", Effect, 0.7f, {60008}, [] { return Hit(60, 1.2f); }},
    {"Sfx_LevelUp",
     Effect,
     0.8f,
     {60009},
     [] {
         return Fanfare({3, 8, 12, 15, 20}, -4);
     }},

    {"Voice_ElvenLord_1",
     Voice,
     0.8f,
     {51001},
     [] {
         return Shout(150, {"e", "ao"});
     }},
    {"Voice_ElvenLord_2",
     Voice,
     0.8f,
     {51002},
     [] {
         // Each character's second shout lies slightly above the first, here 158 Hz to 150.
         return Shout(158, {"a", "i", "a"});
     }},
    {"Voice_HumanKnight_1",
     Voice,
     0.8f,
     {51011},
     [] {
         return Shout(112, {"o", "a"});
     }},
    {"Voice_HumanKnight_2", Voice, 0.8f, {51012}, [] { return Shout(118, {"ua"}); }},
    {"Voice_HumanRogue_1",
     Voice,
     0.8f,
     {51021},
     [] {
         return Shout(176, {"a", "e"});
     }},
    {"Voice_HumanRogue_2",
     Voice,
     0.8f,
     {51022},
     [] {
         return Shout(184, {"i", "ia"});
     }},
    {"Voice_ElvenWizard_1",
     Voice,
     0.8f,
     {51031},
     [] {
         return Shout(236, {"i", "u", "a"});
     }},
    {"Voice_ElvenWizard_2",
     Voice,
     0.8f,
     {51032},
     [] {
         return Shout(248, {"e", "io"});
     }},

    {"Amb_Wind", Amb, 0.4f, {70001}, Wind},
    {"Amb_Brook", Amb, 0.5f, {70002}, Brook},

    {"BGM_Field",
     Bgm,
     0.6f,
     {1, 80001},
     [] {
         return Play({0.42f, 3, kMajor, "1564142515641451", "3-543---5-321---3-585---8-533---", 0, 0.25f, 0.6f, 0.3f});
     }},
    {"BGM_Town",
     Bgm,
     0.6f,
     {80002},
     [] {
         return Play({0.5f, -2, kMajor, "1425144516251451", "5-3-2-1-3---5-433-1-5-8-5-321---", 0, 0.3f, 0.7f, 0.25f});
     }},
    {"BGM_Battle",
     Bgm,
     0.7f,
     {80003},
     [] {
         return Play(
             {0.34f, -5, kMinor, "1167116511674451", "11553-2111535---8-753-5-5-321---", 0.8f, 0.35f, 0.5f, 0.25f});
     }},
    {"BGM_Dungeon",
     Bgm,
     0.6f,
     {80004},
     [] {
         // The first 1 is held for eight beats, over bars with chords 1 and 7, and keeps its
         // pitch.
         return Play(
             {0.6f, -9, kDorian, "1171447111741571", "....1-------3-2-....5-------1---", 0.15f, 0.6f, 0.3f, 0.15f});
     }},
};

// Indexed by Type, which starts at 1, so place 0 is only a filler.
const char* const kBundles[] = {"", "bgm", "effect", "amb", "voice", "ui_system"};

}  // namespace

int main() {
    Play({0.5f, -2, kMajor, "1645146514564151", "1---5-323---8-535---6-533-2-1---", 0.25f, 0.5f, 0.5f, 0.3f})
        .Write("assets/Sound/BGM_MainTheme.ogg", true);

    std::ofstream table("practice/world/tables/sounds/Sound_Info.json");
    table << "[";
    const char* separator = "\n";
    for (const Entry& sound : kSounds) {
        // Printed and flushed before the sound is made, so one sees which it is at.
        std::cout << sound.name << std::endl;
        // Music and surroundings loop by their type, others only by their own flag, such as
        // UI_StoneWaits.
        bool music = sound.type == Bgm, loops = music || sound.type == Amb || sound.loops;
        sound.make().Write(
            std::string("practice/world/bundles/sound+") + kBundles[sound.type] + "/" + sound.name + ".ogg", loops);
        // Music shares one channel, so that the next piece fades the last one out; voices, so that one can be silenced.
        int channel = music ? 100 : sound.type == Amb ? 101 : sound.type == Voice ? 102 : sound.channel;
        // One file, many rows: UI_Cancel is made once and gets 40002, 40008 and 40036, alike but
        // for the TID.
        for (uint32_t row : sound.rows) {
            table << separator << R"(  {"TID": )" << row;
            if (channel) table << R"(, "SoundChannel": )" << channel;
            if (loops) table << R"(, "Loop": 1)";
            table << R"(, "SoundType": )" << sound.type << R"(, "SoundResource": ")" << sound.name
                  << R"(", "SoundLevel": 1, "SoundVolume": )" << sound.volume << "}";
            // Only the first row goes without a comma before it, as JSON wants.
            separator = ",\n";
        }
    }
    table << "\n]\n";
}
