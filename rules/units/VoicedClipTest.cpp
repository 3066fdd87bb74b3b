/*
 * Checks in a running test world that a voice waits for its place in the timeline, starts at once
 * without one, and ends with Stop or with its VoicedClip.
 */
#include "rules/units/VoicedClip.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/models/Figure.h"
#include "platform/models/ModelView.h"
#include "startup/content/TestBundles.h"
#include "startup/sound/SoundMgr.h"

using namespace platform;

TEST(VoicedClip, TheVoiceSetsInWhereTheTimelineKeepsAPlaceForIt) {
    TestBundles bundles;
    bundles.Add("sound/voice", {{"Cheer.wav", TestBundles::Hum()}});
    // "Staff_Attack_01" comes to this timeline by way of "Attack_01" and then "Attack"; "Cast" has
    // none.
    bundles.Add("timeline", {{"Attack.timeline", "group Success\n0.5 0.6 voice\ngroup Fail\n0.1 0.2 voice"}});
    gamedata::TestTables tables;
    tables.Set("Sound_Info",
               R"([{"TID": 3, "SoundChannel": 7, "SoundType": 4, "SoundResource": "Cheer", "SoundVolume": 1}])");
    ModelView& body = *Object::Create("body")->Add<ModelView>(MakeFigure({}));
    const struct {
        const char *clip, *group;
        double silent;  // seconds
    } cases[] = {{"Staff_Attack_01", "Success", 0.5}, {"Staff_Attack_01", "Fail", 0.1}, {"Cast", "", 0}};
    for (const auto& c : cases) {
        VoicedClip clip;
        EXPECT_GT(clip.Play(body, c.clip, 3, {.group = c.group}), 0);
        // Stops 0.04 s short of the place: for Success at 0.46, still silent. Another 0.1 leads to
        // 0.56, past 0.5, and the voice is heard.
        if (c.silent > 0) bundles.world.Play(c.silent - 0.04);
        EXPECT_EQ(SoundMgr::instance()->isPlaying(7), c.silent == 0) << c.clip << " " << c.group;
        bundles.world.Play(0.1);
        EXPECT_TRUE(SoundMgr::instance()->isPlaying(7)) << c.clip << " " << c.group;
        // Leaves the voice of "Cast" running, so that only the destructor can end it before the
        // check below the loop.
        if (c.silent == 0) continue;
        clip.Stop();
        EXPECT_FALSE(SoundMgr::instance()->isPlaying(7));
    }
    EXPECT_FALSE(SoundMgr::instance()->isPlaying(7));  // it ends with its owner
    VoicedClip none;
    EXPECT_EQ(none.Play(body, "Dance", 3), 0);
    EXPECT_FALSE(SoundMgr::instance()->isPlaying(7));
}
