/*
 * Checks AudioSource first by the clock alone, then by the samples that the loopback output
 * renders. Loudness runs a frame and renders the same stretch of sound each time, so fades and
 * playback advance together.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/sound/AudioSource.h"
#include "platform/sound/SoundOutput.h"

using namespace platform;

namespace {

AssetRef<SoundAsset> Tone(double seconds, double pitch = 0.06) {
    auto sound = std::make_shared<SoundAsset>();
    // The peak of 8000 is about a quarter of the 16-bit range, which leaves room for mixing; pitch
    // is in radians per sample.
    for (int i = 0; i < seconds * sound->rate; ++i) sound->samples.push_back(int16_t(8000 * std::sin(i * pitch)));
    return sound;
}

class SoundTest : public testing::Test {
protected:
    // What is heard during the next part of a second.
    float Loudness(double seconds = 0.1) {
        float loudest = 0;
        for (int i = 0; i < int(seconds / Clock::kFixedStep); ++i) {
            world.Frame();
            for (float sample : SoundOutput::Render(int(Clock::kFixedStep * SoundOutput::kLoopbackRate)))
                loudest = std::max(loudest, std::abs(sample));
        }
        return loudest;
    }
    TestWorld world;
    AudioSource* source = Object::Create("radio")->Add<AudioSource>();
};

}  // namespace

TEST_F(SoundTest, RunsByTheClockWithoutADevice) {
    source->SetClip(Tone(1));
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    world.Play(0.9);
    EXPECT_TRUE(source->IsPlaying());
    world.Play(0.2);
    EXPECT_FALSE(source->IsPlaying());
    source->SetLoop(true);
    source->Play();
    world.Play(5.5);
    EXPECT_TRUE(source->IsPlaying());
    // At 5.5 s the loop is halfway through its sixth round, which it may finish: still playing at
    // 5.9, ended at 6.1.
    source->SetLoop(false);
    world.Play(0.4);
    EXPECT_TRUE(source->IsPlaying());
    world.Play(0.2);
    EXPECT_FALSE(source->IsPlaying());
    source->PlayOneShot(Tone(1));
    source->Owner()->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, MixesFadesAndStops) {
    ASSERT_TRUE(SoundOutput::OpenLoopback());
    EXPECT_EQ(Loudness(), 0);
    source->SetClip(Tone(10));
    source->Play();
    float one = Loudness();
    EXPECT_GT(one, 0.1f);
    source->SetVolume(0.5f);
    // Its answer is dropped, as this stretch may still hold samples from before the change.
    Loudness();
    EXPECT_NEAR(Loudness(), one / 2, one / 20);
    source->PlayOneShot(Tone(0.3, 0.13), 0.5f);
    source->PlayOneShot(Tone(0.3, 0.17), 0.5f);
    Loudness();
    // The clip alone gives half of one; the shots add up to a quarter each, so passing 0.7 shows
    // that they are mixed in.
    EXPECT_GT(Loudness(), one * 0.7f);
    source->FadeTo(0, 1);
    Loudness(0.7);
    // Heard from 0.7 to 0.8 s into the fade, when the volume falls from 0.15 to 0.1, below a
    // quarter.
    float fading = Loudness();
    EXPECT_TRUE(fading > 0 && fading < one / 4) << fading;
    Loudness(0.4);
    EXPECT_LT(Loudness(), 0.001f);
    EXPECT_TRUE(source->IsPlaying());
    // Loud again first, so that the silence below comes from Stop and not from the fade.
    source->SetVolume(1);
    Loudness();
    source->Stop();
    Loudness();
    EXPECT_LT(Loudness(), 0.001f);
    // The mixer outlives the test; left open, it would pass its device on to the next.
    SoundOutput::Close();
}

TEST_F(SoundTest, MoreSoundsThanTheDeviceCanPlayAreNoError) {
    ASSERT_TRUE(SoundOutput::OpenLoopback());
    auto tone = Tone(0.2);
    // So quiet that they don't add up to much; voices that get no source still count as playing.
    for (int i = 0; i < 1000; ++i) source->PlayOneShot(tone, 0.001f);
    EXPECT_TRUE(source->IsPlaying());
    Loudness(1);
    EXPECT_FALSE(source->IsPlaying());
    source->PlayOneShot(tone);
    // The ended voices have given their sources back, so a new one is heard.
    EXPECT_GT(Loudness(), 0.1f);
    SoundOutput::Close();
}
