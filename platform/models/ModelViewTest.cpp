/*
 * Checks the models made by code, the view that plays them and the recipes that describe them. The
 * figure test works out the skinned vertices itself, without a view. The view test runs one object
 * through a TestWorld step by step, so each check builds on the state left by those before it. The
 * recipe test goes through a table of texts and expected complaints.
 */
#include <gtest/gtest.h>

#include "platform/models/Figure.h"
#include "platform/models/ModelRecipe.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

namespace platform {
namespace {

TEST(Figure, StandsOnTheGroundInEveryMovementAndLoopsWithoutAJump) {
    AssetRef<ModelAsset> figure = MakeFigure({.body = FigureStyle::Body::Robe, .height = 2});
    std::vector<Placement> pose, end;
    for (const ModelAsset::Clip& clip : figure->clips) {
        for (float at = 0; at <= 1; at += 0.1f) {
            figure->Pose(&clip, at * clip.seconds, pose);
            float lowest = 10;
            const ModelAsset::Skin& skin = figure->skins[0];
            for (const MeshVertex& vertex : figure->parts[0].mesh.vertices) {
                Vector3 seen{};
                for (int i = 0; i < 4; ++i) {
                    size_t joint = vertex.joints[i];
                    Matrix4 matrix = Matrix4::Of(pose[size_t(skin.joints[joint])]) * skin.toJoint[joint];
                    // Weights are stored as bytes, so 255 stands for a whole share.
                    seen += matrix.Point(vertex.position) * (float(vertex.weights[i]) / 255);
                }
                lowest = std::min(lowest, seen.y);
            }
            // The lowest vertex may neither sink far into the ground nor float above it.
            EXPECT_GT(lowest, -0.2f) << clip.name << " at " << at;
            EXPECT_LT(lowest, 0.25f) << clip.name << " at " << at;
        }
        // Only the clips that are meant to repeat have to end where they begin.
        if (clip.name.find("Idle") == std::string::npos && !clip.name.ends_with("Run") && clip.name != "Walk") continue;
        figure->Pose(&clip, 0, pose);
        figure->Pose(&clip, clip.seconds, end);
        for (size_t i = 0; i < pose.size(); ++i)
            EXPECT_LT(Distance(pose[i].position, end[i].position), 1e-3f) << clip.name;
    }
}

TEST(ModelView, PlaysWhatComesNearestAndFadesIntoIt) {
    TestWorld world;
    Object* object = Object::Create("hero");
    object->SetPosition({10, 0, 0});
    auto* view = object->Add<ModelView>(MakeFigure({}));
    struct {
        const char *asked, *played;
    } cases[] = {{"Run", "Run"}, {"Sword_1hand_Battle_Idle", "Battle_Idle"}, {"Bow_Idle", "Idle"}, {"Dance", "Idle"}};
    // The order matters: "Dance" finds nothing, so the "Idle" of the case before it must still be
    // playing.
    for (auto c : cases) {
        EXPECT_EQ(view->Play(c.asked), std::string_view(c.asked) != "Dance") << c.asked;
        EXPECT_EQ(view->Playing()->name, c.played) << c.asked;
    }

    // Long enough for the default fade of 0.15 seconds to be over.
    world.Play(1);
    Vector3 idle = view->PlaceOf("HandRight").position;
    EXPECT_NEAR(idle.x, 10.2f, 0.2f);
    view->Play("Attack_01", {.loops = false});
    // The fade has only begun, so the hand is still where the idle clip had it.
    EXPECT_LT(Distance(view->PlaceOf("HandRight").position, idle), 0.01f);
    world.Play(0.3);
    EXPECT_GT(Distance(view->PlaceOf("HandRight").position, idle), 0.3f);
    EXPECT_FALSE(view->IsOver());
    world.Play(1);
    EXPECT_TRUE(view->IsOver());

    // A copy moves by itself.
    auto* copy = object->Clone()->Get<ModelView>();
    // Equal counts show that the copy has parts of its own and hasn't made them a second time.
    EXPECT_EQ(copy->Owner()->Components().size(), object->Components().size());
    copy->Play("Run");
    world.Play(0.5);
    Frame frame;
    Object::Create("camera")->Add<CameraView>();
    AddCameraPasses(frame);
    // One draw for the object and one for its copy, as a figure is a single part. Below, both ways
    // to make a model vanish are tried: an inactive object and a view that shows nothing.
    ASSERT_EQ(frame.passes[0].draws.size(), 2u);
    object->SetActive(false);
    copy->Show(nullptr);
    world.Frame();
    frame.passes.clear();
    AddCameraPasses(frame);
    EXPECT_EQ(frame.passes[0].draws.size(), 0u);
}

TEST(ModelRecipe, MakesWhatItSaysOrSaysWhatIsWrong) {
    // A null complaint means that the text must give a model. The first text mixes line ends,
    // double blanks, an empty line and a comment; "1e9" is a proper number but out of range.
    struct {
        const char *text, *complaint;
    } cases[] = {
        {"figure\nhead Helmet\r\nheld  SwordAndShield\n\n# a comment\ncape\ncloth 9C3A34\nheight 2.1", nullptr},
        {"figure", nullptr},
        {"beast\nhead Lizard\nwings\nheight 3", nullptr},
        {"prop Oak\nseed 3\n", nullptr},
        {"figure\nhead Bucket", "\"head Bucket\""},
        {"figure\nfur 102030", "\"fur 102030\""},
        {"beast\nheight tall", "\"height tall\""},
        {"beast\nheight 1e9", "\"height 1e9\""},
        {"prop Cathedral", "\"prop Cathedral\""},
        {"", "begins with"},
    };
    for (const auto& c : cases) {
        try {
            auto model = MakeFromRecipe(c.text);
            EXPECT_EQ(c.complaint, nullptr) << c.text;
            EXPECT_GT(model->parts.at(0).mesh.indices.size(), 100u) << c.text;
        } catch (const std::exception& error) {
            // Has to stop the test here, since the search below can't take a null pointer.
            ASSERT_NE(c.complaint, nullptr) << error.what();
            EXPECT_NE(std::string_view(error.what()).find(c.complaint), std::string_view::npos) << error.what();
        }
    }
}

}  // namespace
}  // namespace platform
