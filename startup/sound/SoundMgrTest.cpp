/*
 * Plays rows of a small sound table from test bundles and lets the tests move time forward, so
 * that fades can be checked halfway. The results are read from the audio sources on the manager's
 * object: which clip plays, how loud it is and how many sources exist. Volume settings come from a
 * static value that a test may change before it calls RefreshVolume. The last test feeds
 * RepeatDamping with times of its own and needs no sound.
 */
#include "startup/sound/SoundMgr.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "startup/content/TestBundles.h"

namespace {

class SoundMgrTest : public testing::Test, protected TestBundles, protected platform::TestBinds {
protected:
    SoundMgrTest() {
        const std::string wave = Hum();
        Add("sound/bgm", {{"Town.wav", wave}, {"Field.wav", wave}});
        Add("sound/effect", {{"Hit.wav", wave}, {"Fall.wav", wave}});
        // Rows 1 and 2 share a music channel, rows 3 and 4 compete on channel 7 with different
        // levels, row 5 is a one-shot, and row 6 has a type past the last one.
        tables.Set("Sound_Info", R"([
            {"TID": 1, "SoundChannel": 100, "Loop": 1, "SoundType": 1, "SoundResource": "Town", "SoundVolume": 0.8},
            {"TID": 2, "SoundChannel": 100, "Loop": 1, "SoundType": 1, "SoundResource": "Field", "SoundVolume": 0.5},
            {"TID": 3, "SoundChannel": 7, "SoundType": 2, "SoundResource": "Hit", "SoundVolume": 1, "SoundLevel": 2},
            {"TID": 4, "SoundChannel": 7, "SoundType": 2, "SoundResource": "Fall", "SoundVolume": 1, "SoundLevel": 3},
            {"TID": 5, "SoundChannel": 0, "SoundType": 2, "SoundResource": "Hit", "SoundVolume": 1},
            {"TID": 6, "SoundChannel": 8, "SoundType": 6, "SoundResource": "Hit", "SoundVolume": 1}])");
        Answer(ports::GetSoundVolumes, [] { return settings; });
        // Static, so it would otherwise carry one test's settings into the next.
        settings = {};
    }

    // Null when no source is playing a clip of that name, so a test asserts the result before it
    // reads the volume.
    platform::AudioSource* Playing(std::string_view clip) {
        for (platform::Component* component : sound->Owner()->Components())
            if (auto* source = dynamic_cast<platform::AudioSource*>(component))
                if (source->IsPlaying() && source->Clip() && source->Clip()->name == clip) return source;
        return nullptr;
    }
    int Sources() {
        std::vector<platform::AudioSource*> sources;
        sound->Owner()->GetAllBelow(sources);
        return int(sources.size());
    }

    static inline SoundVolumes settings;
    gamedata::TestTables tables;
    SoundMgr* sound = SoundMgr::instance();
};

}  // namespace

TEST_F(SoundMgrTest, FadesFromOneMusicToTheNext) {
    sound->PlayAudio(1);
    world.Play(2);
    ASSERT_TRUE(Playing("Town"));
    EXPECT_NEAR(Playing("Town")->Volume(), 0.8, 0.01);
    sound->PlayAudio(2);
    world.Play(0.75);
    // Half of the 1.5 seconds of fading out have passed, so 0.8 has sunk to 0.4.
    EXPECT_NEAR(Playing("Town")->Volume(), 0.4, 0.05);
    sound->PlayAudio(2);  // it is on its way already
    sound->RefreshVolume();
    // Field's own volume of 0.5 would show here if the refresh reached the fading source.
    EXPECT_NEAR(Playing("Town")->Volume(), 0.4, 0.05);
    world.Play(0.8);
    EXPECT_FALSE(Playing("Town"));
    sound->RefreshVolume();
    // At 1.55 seconds Field has been rising for only 0.05, so the refresh must not lift it to 0.5
    // at once.
    EXPECT_LT(Playing("Field")->Volume(), 0.1);
    world.Play(1.5);
    EXPECT_NEAR(Playing("Field")->Volume(), 0.5, 0.01);
}

TEST_F(SoundMgrTest, KeepsTheNewMusicWhenItsLayerGoesOffMeanwhile) {
    sound->PlayAudio(1);
    world.Play(2);
    sound->PlayAudio(2);
    world.Play(0.5);
    sound->RemoveLayers({eSoundLayer::BGM});
    world.Play(3);
    ASSERT_TRUE(Playing("Field"));
    EXPECT_EQ(Playing("Field")->Volume(), 0);
    sound->AddLayers({eSoundLayer::BGM});
    // The time for fading in ran out while the layer was off, so the volume returns in one step.
    EXPECT_NEAR(Playing("Field")->Volume(), 0.5, 0.01);
}

TEST_F(SoundMgrTest, TitleMusicFollowsTheSettings) {
    settings.music = 0;
    sound->PlayStartStateBGM();
    ASSERT_TRUE(Playing("BGM_MainTheme"));
    EXPECT_EQ(Playing("BGM_MainTheme")->Volume(), 0);
    settings = {.total = 0.5, .music = 0.5};
    sound->RefreshVolume();
    // 0.5 total times 0.5 music times the title's own 0.3.
    EXPECT_NEAR(Playing("BGM_MainTheme")->Volume(), 0.075, 0.001);
}

TEST_F(SoundMgrTest, TheMoreImportantSoundKeepsItsChannel) {
    sound->PlayAudio(3);
    sound->PlayAudio(4);
    EXPECT_TRUE(Playing("Hit"));
    sound->OnStop(7);
    sound->PlayAudio(4);
    // The stopped channel still keeps level 2, which refuses level 3.
    EXPECT_FALSE(Playing("Fall"));
    sound->PlayAudio(6);  // no kind of sound
    EXPECT_FALSE(sound->isPlaying(8));
    sound->RemoveLayers({eSoundLayer::Ingame});
    sound->PlayAudio(3);
    EXPECT_FALSE(sound->isPlaying(7));
}

TEST_F(SoundMgrTest, OnlyMusicPassesFromSceneToScene) {
    sound->PlayAudio(1);
    sound->PlayAudio(3);
    sound->PlayAudio(5);
    const int sources = Sources();
    // One for each of the channels 100 and 7, and one for the one-shot.
    EXPECT_EQ(sources, 3);
    sound->OnEmptyStateClear();
    EXPECT_TRUE(Playing("Town"));
    EXPECT_FALSE(sound->isPlaying(7));
    EXPECT_EQ(Sources(), 2);  // the one-shot may end
    world.Play(11);
    EXPECT_EQ(Sources(), 1);
}

TEST(RepeatDamping, SinksStepByStepAndRecovers) {
    RepeatDamping damping;
    // The first sound is untouched. The second has 0.8 for following closely and 0.8 for one
    // repeat, so 0.64; the repeats then take off 0.2 more each time, down to 0.8 * 0.2.
    const float expected[] = {1, 0.64f, 0.48f, 0.32f, 0.16f};
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(damping.Volume(5, 1, 10 + i * 0.05), expected[i], 1e-5) << i;
    // After a gap of 0.5 seconds the count only falls from 4 to 3, which leaves 0.4; a gap of more
    // than a second clears it.
    EXPECT_NEAR(damping.Volume(5, 1, 10.7), 0.4, 1e-5);
    EXPECT_NEAR(damping.Volume(5, 1, 12), 1, 1e-5);
    // Another sound has no repeats yet, but it follows within 0.1 seconds.
    EXPECT_NEAR(damping.Volume(6, 1, 12.05), 0.8, 1e-5);
}
