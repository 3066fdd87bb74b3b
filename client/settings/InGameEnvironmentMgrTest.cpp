/*
 * Checks how the mode and the chosen grades together shape the drawing, by switching modes and
 * reading the result from DrawWish::Now(). The options are put in place first, and what the
 * manager holds carries over from one step to the next, so the order of the steps counts.
 */
#include "client/settings/InGameEnvironmentMgr.h"

#include <gtest/gtest.h>

#include "client/settings/SettingDataSet.h"
#include "platform/display/DrawWish.h"
#include "platform/storage/Folders.h"
#include "startup/scenes/Ports.h"

using enum ports::eGraphicQAChangeType;

TEST(InGameEnvironmentMgrTest, HoldsInTheFieldWhatThePlayerChose) {
    const platform::TemporaryFolders folders;
    // Options left in memory by another test would otherwise be used here.
    SettingDataSet::ReleaseData();
    SettingEnvironmentData& options = SettingDataSet::GetDefaultData().envData;
    options.graphicQual = options.definitionQual = options.playSpeedQual = options.textureQual = 1;
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, options.graphicQual);
    struct {
        ports::eGraphicQAChangeType mode;
        float scale, shadows;
        int interval, textures;
    } const cases[] = {
        {OutGame, 1, 1, 2, 0},   {InGame, 0.7f, 0, 3, 3}, {PetPanel, 0.7f, 0.75f, 3, 3},
        {InGame, 0.7f, 0, 3, 3}, {OutGame, 1, 1, 2, 0},
    };
    // InGame and OutGame each come twice, so that a switch back is checked for leftovers of the
    // mode before.
    for (const auto& each : cases) {
        SCOPED_TRACE(int(each.mode));
        InGameEnvironmentMgr::GraphicQualityChange(each.mode);
        const platform::Drawing now = platform::DrawWish::Now();
        EXPECT_FLOAT_EQ(now.sceneScale, each.scale);
        EXPECT_EQ(now.detail.shadows, each.shadows);
        EXPECT_EQ(now.interval, each.interval);
        EXPECT_EQ(now.textureLimit, each.textures);
    }
    EXPECT_FALSE(InGameEnvironmentMgr::isMapModelLoadPossible(1));
    EXPECT_TRUE(InGameEnvironmentMgr::isMapModelLoadPossible(0));
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, 4);
    EXPECT_TRUE(InGameEnvironmentMgr::isMapModelLoadPossible(3));
    // The highest grade, 4, reaches detail level 3 and no further.
    EXPECT_FALSE(InGameEnvironmentMgr::isMapModelLoadPossible(4));
    SettingDataSet::ReleaseData();
    {
        platform::DrawWish asleep;
        asleep.interval = 5;
        InGameEnvironmentMgr::GraphicQualityChange(InGame);  // must not wake it
        EXPECT_EQ(platform::DrawWish::Now().interval, 5);
    }
    // The wish ended with its block, so its interval of 5 no longer counts.
    EXPECT_EQ(platform::DrawWish::Now().interval, 1);
}
