/*
 * Checks when alerts fire by watching the pauses they leave in the stored settings, not by
 * listening for a sound. The fixture gives each test fresh options and empty stored settings, and
 * the test world moves the time on.
 */
#include "client/settings/SettingPanelFunction.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"

namespace {

struct SettingPanelFunctionTest : testing::Test {
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    // The comma operator drops the earlier settings first, so the reference points into newly
    // loaded data. It stands after folders because members are initialised in order, and the
    // temporary folders must be in place by then.
    SettingNoticeTabData& options = (SettingDataSet::ReleaseData(), SettingDataSet::GetSettingPanelData().noticeData);

    SettingPanelFunctionTest() { platform::StoredSettings::DeleteAll(); }
    ~SettingPanelFunctionTest() {
        SettingDataSet::ReleaseData();
        platform::StoredSettings::DeleteAll();
    }

    // Whether the pause before the next one began.
    template <class Alert>
    bool Fires(const char* key, Alert alert) {
        // GetRefreshTime writes a new end under the key only when it lets an alert through, so a
        // changed text means that it fired.
        const std::string before = platform::StoredSettings::GetText(key);
        alert();
        return platform::StoredSettings::GetText(key) != before;
    }
};

TEST_F(SettingPanelFunctionTest, SoundAndShakeComeEveryTenSecondsEach) {
    const char *sound = "SettingPanelHPPotionCountAlarmNotice", *shake = "SettingPanelHPPotionCountVibrationNotice";
    const auto fivePotions = [] { SettingPanelFunction::HPPotionCountAlarmNotice(5); };
    options.hpPotionCnt = 10;
    EXPECT_FALSE(Fires(sound, fivePotions)) << "nobody asked for it";
    options.isHpPotionWarningMute = true;
    EXPECT_FALSE(Fires(sound, [] { SettingPanelFunction::HPPotionCountAlarmNotice(10); }));
    EXPECT_TRUE(Fires(sound, fivePotions));
    world.Play(5);
    options.isHpPotionVibration = true;
    EXPECT_TRUE(Fires(shake, fivePotions));
    // Now at 10.1 s. The shake from second 5 pauses until 15, but this same call lets the sound
    // through again, whose first pause ended at 10. Its next one runs to 20.1, which is why the
    // following step goes on to 20.2.
    world.Play(5.1);
    EXPECT_FALSE(Fires(shake, fivePotions));
    world.Play(10.1);
    EXPECT_TRUE(Fires(sound, fivePotions));
}

TEST_F(SettingPanelFunctionTest, DangerBeginsBelowItsShare) {
    static uint32_t hp;
    const platform::TestBind player{ports::GetMainPlayer, [] { return ports::MainPlayer{.hp = hp, .maxHp = 10}; }};
    options.isHPDangerWarningMute = true;
    hp = 2;
    EXPECT_FALSE(Fires("SettingPanelHPAlarmNotice", SettingPanelFunction::HPAlarmNotice));
    hp = 1;
    EXPECT_TRUE(Fires("SettingPanelHPAlarmNotice", SettingPanelFunction::HPAlarmNotice));
}

}  // namespace
