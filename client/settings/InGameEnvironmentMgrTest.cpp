#include "client/settings/InGameEnvironmentMgr.h"

#include <gtest/gtest.h>

#include "client/settings/SettingDataSet.h"
#include "platform/display/Display.h"
#include "platform/render/Views.h"
#include "platform/storage/Folders.h"
#include "startup/scenes/Ports.h"

using platform::Display;
using enum ports::eGraphicQAChangeType;

TEST(InGameEnvironmentMgrTest, HoldsInTheFieldWhatThePlayerChose) {
    const platform::TemporaryFolders folders;
    SettingDataSet::ReleaseData();
    SettingEnvironmentData& options = SettingDataSet::GetDefaultData().envData;
    options.graphicQual = options.definitionQual = options.playSpeedQual = options.textureQual = 1;
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, options.graphicQual);
    struct {
        ports::eGraphicQAChangeType mode;
        float scale, shadows;
        int interval, textures;
    } const cases[] = {
        {OutGame, 1, 1, 2, 0},   {InGame, 0.6f, 0, 3, 3}, {PetPanel, 0.6f, 0.75f, 3, 3},
        {InGame, 0.6f, 0, 3, 3}, {OutGame, 1, 1, 2, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(int(each.mode));
        InGameEnvironmentMgr::GraphicQualityChange(each.mode);
        EXPECT_EQ(Display::SceneScale(), each.scale);
        EXPECT_EQ(platform::SceneDetail::current.shadows, each.shadows);
        EXPECT_EQ(Display::DrawInterval(), each.interval);
        EXPECT_EQ(Display::TextureLimit(), each.textures);
    }
    EXPECT_FALSE(InGameEnvironmentMgr::isMapModelLoadPossible(1));
    EXPECT_TRUE(InGameEnvironmentMgr::isMapModelLoadPossible(0));
    InGameEnvironmentMgr::SetEnvSettingData(eSettingEnvironmentType::GraphicQuality, 4);
    EXPECT_TRUE(InGameEnvironmentMgr::isMapModelLoadPossible(3));
    EXPECT_FALSE(InGameEnvironmentMgr::isMapModelLoadPossible(4));
    SettingDataSet::ReleaseData();
    Display::SetDrawInterval(1);
}
