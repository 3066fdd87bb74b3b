/*
 * Runs the model stage in an offscreen window with models made in code. The fixture turns the mode
 * on and brings a puppet as a pet; the tests then compare a pixel of the drawn window or ask a
 * model to play a clip. Time has to pass after each request before its result can be checked.
 */
#include "views/models/WorldModelingHelper.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "gamedata/table/TestTables.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/display/Display.h"
#include "platform/models/Beast.h"
#include "platform/models/Figure.h"
#include "platform/models/ModelView.h"
#include "platform/render/Renderer.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Screen.h"
#include "startup/content/TestBundles.h"

using namespace platform;

namespace {

ObjectTemplate::Maker puppet{"Test_Puppet",
                             [](Object* root) { root->Add<ModelView>(MakeFigure({.body = FigureStyle::Body::Robe})); }};

ObjectTemplate::Maker wolf{"Test_Wolf", [](Object* root) { root->Add<ModelView>(MakeBeast({})); }};

struct ModelStageTest : testing::Test, Entity, TestBundles {
    ModelStageTest() {
        ui::Screen::Main(&screen);
        Display::Open({.width = 1280, .height = 720, .offscreen = true});
        WorldModelingHelper::EnableWorldModelingMode();
        world.Play(0.2);
        Bring("Test_Puppet", WorldModelingHelper::ModelingType::Pet);
    }
    void Bring(const char* model, WorldModelingHelper::ModelingType type) {
        // Getting one and giving it straight back leaves the pool with an object for the request
        // below.
        assets->ReleaseObject(assets->GetGameObjectByPool(model));  // which no bundle has
        WorldModelingHelper::AsyncSetModel(type, model, {this, [this](Object& model) { shown = &model; }});
        world.Play(0.2);
    }
    ~ModelStageTest() override {
        Display::Close();
        // The screen is a member and is about to die.
        ui::Screen::Main(nullptr);
    }
    // In the middle of the window's left half.
    Color Seen() {
        world.Frame();
        const Image picture = Display::Picture();
        if (const char* folder = std::getenv("VOSK_PICTURES"))
            picture.SavePng(std::string(folder) + "/model" + std::to_string(++pictures) + ".png");
        // The middle of the popup's picture, too: 170 + 300 / 2 is 320, and 60 + 600 / 2 is 360.
        const uint8_t* pixel = picture.At(320, 360);
        return {pixel[0], pixel[1], pixel[2]};
    }
    ui::Screen screen;
    Ref<Object> shown;
    int pictures = 0;
};

}  // namespace

TEST_F(ModelStageTest, AModelStandsInAPopupsPictureUntilThatIsGone) {
    ASSERT_TRUE(shown);
    const Color behind = Seen();
    {
        ui::Picture picture(screen, "characterRawImg");
        picture.Place({170, 60, 300, 600});
        WorldModelingHelper::EnableWorldModelRTMode(&picture);
        EXPECT_NE(Seen(), behind);
        EXPECT_EQ(Renderer::Main()->SizeOf(picture.Texture()).x, 300);
        WorldModelingHelper::EnableWorldModelRTMode(nullptr);
        EXPECT_EQ(picture.Texture(), 0u);
        // Set once more, so that the picture dies at the end of this block while it is in use.
        WorldModelingHelper::EnableWorldModelRTMode(&picture);
    }
    // The eye finds out that its picture is gone only when a frame runs.
    world.Frame();
    EXPECT_EQ(Seen(), behind);
    WorldModelingHelper::DisableWorldModelingMode();
    world.Play(0.2);
    EXPECT_FALSE(WorldModelingHelper::IsModelReadyToShow());
}

TEST_F(ModelStageTest, AFormIsLentThePosesThatItLacks) {
    gamedata::TestTables tables;
    tables.Set("ModelAnimation", R"([{"TID": 1, "AniType": 30, "AniName": "Sword_1hand_Pose_01"}])");
    Add("animations/woman", {{"Sword_1hand_Pose_01.recipe", "figure"}});
    Bring("Test_Wolf", WorldModelingHelper::ModelingType::Pet);
    // As a pet the wolf keeps its own clips. Only the second request, as a polymorph, makes Stand
    // change its clip set, and the same pose then plays.
    EXPECT_FALSE(shown->GetBelow<ModelView>()->Play("Sword_1hand_Pose_01"));
    Bring("Test_Wolf", WorldModelingHelper::ModelingType::Polymorph);
    EXPECT_TRUE(shown->GetBelow<ModelView>()->Play("Sword_1hand_Pose_01"));
}
