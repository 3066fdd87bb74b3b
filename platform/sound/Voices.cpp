/*
 * Keeps the sounds under way as voices in one mixer, timed by the clock whether or not an OpenAL
 * device is open. Start makes a voice and tries to give it a source, which is what makes it
 * audible. Opening a device gives sources to voices already running, and closing takes them back
 * without ending the voices. A hook late in the frame removes those that are over. Voices of the
 * same asset share one buffer, made at its first use.
 */
#include "platform/sound/Voices.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdlib>

#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/FrameLoop.h"
#include "platform/sound/SoundOutput.h"
#include "platform/time/Clock.h"

namespace platform {

namespace {

// The device may lag behind the clock; a sound's last moments are not cut off.
constexpr double kGrace = 0.5;

struct Voice {
    AssetRef<SoundAsset> sound;
    // Even for a loop it holds the end of the first round, from which SetLoop works out the
    // current one.
    double ends;  // by the clock; a loop has no end
    float volume;
    bool loop;
    ALuint source = 0;  // 0 while nothing can be heard

    bool IsPlaying(double now) const { return loop || now < ends; }
};

struct Buffer {
    std::weak_ptr<const SoundAsset> sound;
    ALuint buffer;
};

class Mixer {
public:
    static Mixer& Get() {
        static Mixer mixer;
        return mixer;
    }

    // Takes over the device, which may be null, and closes it again if no context can be made.
    // Voices are kept either way.
    bool Open(ALCdevice* opened, const ALCint* attributes) {
        Close();
        device = opened;
        context = device ? alcCreateContext(device, attributes) : nullptr;
        if (!context || !alcMakeContextCurrent(context)) {
            Close();
            return false;
        }
        for (auto& [id, voice] : voices) Sound(voice);
        return true;
    }

    void Close() {
        // Sources go before buffers, because OpenAL refuses to delete a buffer that a source still
        // uses.
        for (auto& [id, voice] : voices) Silence(voice);
        for (auto& [sound, buffer] : buffers) alDeleteBuffers(1, &buffer.buffer);
        buffers.Clear();
        // The context must be let go before it is destroyed, and destroyed before its device can
        // close.
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
        context = nullptr;
        device = nullptr;
    }

    // Makes a voice audible, from where it is by now.
    void Sound(Voice& voice) {
        if (!context) return;
        // Clears any older error, so that the check below speaks of alGenSources alone.
        alGetError();
        ALuint source = 0;
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) return;  // more at once than the device can; the rest stays silent
        voice.source = source;
        // Placed relative to the listener and left at its position, so it sounds the same wherever
        // the listener is.
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcei(source, AL_BUFFER, ALint(BufferOf(voice.sound)));
        alSourcei(source, AL_LOOPING, voice.loop);
        alSourcef(source, AL_GAIN, voice.volume);
        // The length less what remains: a 3 s sound with 1 s to go starts at 2 s. For a voice just
        // started this is about 0.
        double played = voice.sound->Seconds() - (voice.ends - Clock::RealSeconds());
        if (played > 0.01) alSourcef(source, AL_SEC_OFFSET, float(std::min(played, voice.sound->Seconds())));
        alSourcePlay(source);
    }

    static void Silence(Voice& voice) {
        if (voice.source) alDeleteSources(1, &voice.source);
        voice.source = 0;
    }

    void RemoveEnded() {
        double now = Clock::RealSeconds();
        voices.RemoveIf([&](Voices::Id, Voice& voice) {
            if (voice.IsPlaying(now)) return false;
            // A voice without a source counts as stopped and goes at once. One due to end at 10 s
            // whose source still plays may stay until 10.5, though IsPlaying already answers no.
            ALint state = AL_STOPPED;
            if (voice.source) alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
            if (state == AL_PLAYING && now < voice.ends + kGrace) return false;
            Silence(voice);
            return true;
        });
    }

    OrderedMap<Voices::Id, Voice> voices;
    Voices::Id lastId = 0;
    ALCdevice* device = nullptr;

private:
    ~Mixer() { Close(); }

    ALuint BufferOf(const AssetRef<SoundAsset>& sound) {
        // A new asset can get the address of one that has gone, so the weak pointer must confirm
        // that it is the same.
        if (const Buffer* found = buffers.Find(sound.get()); found && found->sound.lock() == sound)
            return found->buffer;
        // Makes room before adding. A voice holds on to its sound, so the buffer of an expired one
        // is in no source and can be deleted.
        buffers.RemoveIf([](auto, Buffer& old) {
            if (old.sound.expired()) alDeleteBuffers(1, &old.buffer);
            return old.sound.expired();
        });
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, sound->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, sound->samples.data(),
                     ALsizei(sound->samples.size() * sizeof(int16_t)), sound->rate);
        // Held weakly, so that a cached buffer doesn't keep its asset in memory.
        buffers.Set(sound.get(), Buffer{sound, buffer});
        return buffer;
    }

    OrderedMap<const SoundAsset*, Buffer> buffers;
    ALCcontext* context = nullptr;
};

FrameHook tidy{Phase::Late, "Sound", [] { Mixer::Get().RemoveEnded(); }};

}  // namespace

Voices::Id Voices::Start(AssetRef<SoundAsset> sound, float volume, bool loop) {
    // 0 stands for no voice; real ids count up from 1.
    if (!sound || sound->samples.empty()) return 0;
    Mixer& mixer = Mixer::Get();
    // Worked out before the next line moves the sound away.
    double ends = Clock::RealSeconds() + sound->Seconds();
    Voice& voice = mixer.voices.Set(++mixer.lastId, Voice{std::move(sound), ends, std::max(volume, 0.0f), loop});
    // May find no source to give; the id is valid all the same, and the voice runs silently.
    mixer.Sound(voice);
    return mixer.lastId;
}

void Voices::Stop(Id id) {
    Mixer& mixer = Mixer::Get();
    // The source goes first, as the voice holds the only record of it.
    if (Voice* voice = mixer.voices.Find(id)) Mixer::Silence(*voice);
    mixer.voices.Remove(id);
}

void Voices::SetVolume(Id id, float volume) {
    Voice* voice = Mixer::Get().voices.Find(id);
    if (!voice) return;
    // OpenAL rejects a negative gain, so such a volume becomes silence.
    voice->volume = std::max(volume, 0.0f);
    if (voice->source) alSourcef(voice->source, AL_GAIN, voice->volume);
}

void Voices::SetLoop(Id id, bool loop) {
    Voice* voice = Mixer::Get().voices.Find(id);
    if (!voice || voice->loop == loop) return;
    // Plays on to the end of the round it is in.
    double now = Clock::RealSeconds(), length = voice->sound->Seconds();
    // Moves the end from the first round to the current one: a 1 s loop begun at 0 and released at
    // 5.5 gets 6. Left at 1, it would be over at once.
    if (voice->loop)
        while (voice->ends < now) voice->ends += length;
    voice->loop = loop;
    if (voice->source) alSourcei(voice->source, AL_LOOPING, loop);
}

bool Voices::IsPlaying(Id id) {
    const Voice* voice = Mixer::Get().voices.Find(id);
    return voice && voice->IsPlaying(Clock::RealSeconds());
}

// A machine without a sound card is no fault; the library beneath would write a dozen lines about it.
static void Ignore(const char*, int, const char*, int, const char*, ...) {}
static void SilenceAlsa() {
    // Looked up at run time, so the program also starts where this library is absent; then there
    // is no handler to set.
    void* library = dlopen("libasound.so.2", RTLD_NOW);
    using Handler = decltype(&Ignore);
    const auto setHandler =
        library ? reinterpret_cast<int (*)(Handler)>(dlsym(library, "snd_lib_error_set_handler")) : nullptr;
    if (setHandler) setHandler(Ignore);
    // The last 0 leaves a level alone that the environment already sets.
    setenv("ALSOFT_LOGLEVEL", "0", 0);
}

bool SoundOutput::Open() {
    SilenceAlsa();
    // Without a device the mixer gets null and answers false, after closing what was open before.
    if (Mixer::Get().Open(alcOpenDevice(nullptr), nullptr)) return true;
    Log::Info("Sound", "there is no sound device; the game runs silently");
    return false;
}

void SoundOutput::Close() { Mixer::Get().Close(); }

bool SoundOutput::OpenLoopback() {
    // An extension, so it has to be asked for by name; where it is missing, the answer is null and
    // opening fails.
    auto open = LPALCLOOPBACKOPENDEVICESOFT(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    // Pairs of name and value, ended by 0. They must match Render, which expects two floats per
    // frame.
    const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 kLoopbackRate,
                                 0};
    return open && Mixer::Get().Open(open(nullptr), attributes);
}

std::vector<float> SoundOutput::Render(int frames) {
    static auto render = LPALCRENDERSAMPLESSOFT(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    // Begins as zeros, so without a device the answer is silence of the length asked for.
    std::vector<float> samples(size_t(frames) * 2);
    if (ALCdevice* device = Mixer::Get().device) render(device, samples.data(), frames);
    return samples;
}

}  // namespace platform
