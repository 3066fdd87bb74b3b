/*
 * Checks that a named picture is found through the atlas table, cut from its sheet and drawn, and
 * that names without a usable entry give nothing.
 */
#include <gtest/gtest.h>

#include "gamedata/lookups/MapData.h"
#include "platform/draw/Canvas.h"
#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"
#include "platform/storage/ObjectFormat.h"
#include "startup/content/SpriteAtlases.h"
#include "startup/content/TestBundles.h"

namespace {

TEST(SpriteAtlas, PicturesOfTheContentTakeThePlaceOfSigns) {
    using Names = std::map<std::string, std::string>;
    platform::Image sheet(8, 4);
    // Colours the right half only, so that the test would notice if coin were cut from the left
    // one.
    for (int x = 4; x < 8; ++x)
        for (int y = 0; y < 4; ++y) std::ranges::copy(std::array{200, 30, 10, 255}, sheet.At(x, y));
    const auto png = sheet.EncodePng();
    TestBundles bundles;
    bundles.Add("json/resources",
                {{"Binary_ImageAtlasName.txt",
                  platform::WriteObject(Names{{"coin", "Icons"}, {"gem", "Icons"}, {"key", "Lost"}})}});
    bundles.Add("ui_atlas/icons", {{"Icons.txt", "picture Sheet\ngem 0 0 x 4\ncoin 4 0 4 4\n"},
                                   {"Sheet.png", std::string(png.begin(), png.end())}});
    GameCoreGroupLowData::LoadMapData();

    auto context = platform::GraphicsContext::Offscreen();
    if (!context) GTEST_SKIP() << "this machine can't draw without a display";
    const auto renderer = platform::Renderer::Create(std::move(context), 16, 16);
    platform::Renderer::SetMain(renderer.get());
    // gem has a line with x in place of a number, key names an atlas that wasn't added, and sword
    // isn't in the table.
    for (const char* missing : {"", "gem", "key", "sword"})
        EXPECT_FALSE(ResourcesLoader::GetResourceSprite(missing)) << missing;

    platform::DrawList list;
    platform::Canvas(list).Thing({0, 0, 16, 16}, "coin", {});
    platform::Frame frame;
    frame.passes.resize(1);
    frame.passes[0].list = &list;
    renderer->Draw(frame);
    const platform::Image drawn = renderer->Read();
    // Points near two opposite corners show that coin is stretched over the whole canvas.
    for (const int at : {2, 13}) EXPECT_EQ(drawn.At(at, at)[0], 200) << "at " << at;
    // The main renderer was set from a plain pointer, and its owner is destroyed at the end of
    // this test.
    platform::Renderer::SetMain(nullptr);
}

}  // namespace
