/*
 * Checks loading by name, decoding and model import against small files that are built in memory.
 * Picture, Sound and Model make valid files; the fixture writes them to a temporary folder and
 * mounts it as "test", so tests can load by mount and name. The tests of damaged or skinned models
 * skip the folder and hand altered model text straight to DecodeAsset. Those edits search for
 * exact pieces of the text in Model, down to its byte offsets, so a change there has to be carried
 * over to them.
 */
#include "platform/assets/Assets.h"

#include <gmock/gmock.h>

#include <cstring>
#include <thread>

#include "platform/assets/ObjectTemplate.h"
#include "platform/base/TestBind.h"
#include "platform/crypto/Base64.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/text/Text.h"

using namespace platform;

namespace {

std::string Picture() {
    Image image(2, 1);
    // Only one channel of the second pixel is set, so a picture that comes back with pixels or
    // channels swapped fails the check for 200.
    image.At(1, 0)[2] = 200;
    std::vector<uint8_t> png = image.EncodePng();
    return {png.begin(), png.end()};
}

template <class T>
std::string BytesOf(std::initializer_list<T> values) {
    // Copies the values as they lie in memory, which fits both WAV and glTF only on a
    // little-endian machine.
    return {reinterpret_cast<const char*>(values.begin()), values.size() * sizeof(T)};
}

std::string Sound() {
    std::string samples = BytesOf<int16_t>({100, -100, 300, -300});
    // Plain 16-bit PCM in stereo: 8000 frames a second at 4 bytes each make 32000 bytes a second.
    // Four samples are 8 bytes of data, or two frames.
    return "RIFF" + BytesOf<uint32_t>({36 + 8}) + "WAVEfmt " + BytesOf<uint32_t>({16}) + BytesOf<uint16_t>({1, 2}) +
           BytesOf<uint32_t>({8000, 32000}) + BytesOf<uint16_t>({4, 16}) + "data" + BytesOf<uint32_t>({8}) + samples;
}

// A triangle with a picture, on a turned node that moves along x.
std::string Model(int lastIndex = 2) {
    // Positions fill bytes 0 to 35, times 36 to 43, translations 44 to 67 and indices 68 to 79.
    // The accessors below name these offsets, and the picture therefore starts at 80.
    std::string bytes = BytesOf<float>({0, 0, 0, 1, 0, 0, 0, 1, 0}) + BytesOf<float>({0, 2}) +
                        BytesOf<float>({0, 0, 0, 4, 0, 0}) + BytesOf<uint32_t>({0, 1, uint32_t(lastIndex)});
    const std::string picture = Picture(), at = std::to_string(bytes.size());
    bytes += picture;
    return R"({"asset":{"version":"2.0"},"scene":0,"scenes":[{"nodes":[0]}],
      "nodes":[{"name":"root","children":[1],"translation":[5,0,1]},{"name":"body","mesh":0,"rotation":[0,0.7071068,0,0.7071068]}],
      "meshes":[{"primitives":[{"attributes":{"POSITION":0},"indices":3,"material":0}]}],
      "images":[{"bufferView":1,"mimeType":"image/png"}],"textures":[{"source":0}],
      "materials":[{"pbrMetallicRoughness":{"baseColorFactor":[1,0.5,0,1],"baseColorTexture":{"index":0}},"doubleSided":true}],
      "animations":[{"name":"walk","channels":[{"sampler":0,"target":{"node":0,"path":"translation"}}],
                     "samplers":[{"input":1,"output":2}]}],
      "accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"},
                   {"bufferView":0,"byteOffset":36,"componentType":5126,"count":2,"type":"SCALAR"},
                   {"bufferView":0,"byteOffset":44,"componentType":5126,"count":2,"type":"VEC3"},
                   {"bufferView":0,"byteOffset":68,"componentType":5125,"count":3,"type":"SCALAR"}],
      "bufferViews":[{"buffer":0,"byteLength":)" +
           at + R"(},{"buffer":0,"byteOffset":)" + at + R"(,"byteLength":)" + std::to_string(picture.size()) +
           R"(}],"buffers":[{"byteLength":)" + std::to_string(bytes.size()) +
           R"(,"uri":"data:application/octet-stream;base64,)" + ToBase64(bytes) + "\"}]}";
}

struct Glow : Component {
    int woken = 0;
    void WakeUp() override { ++woken; }
};
// The Glow sits on a child and not on the root, so a test has to look below a copy to find it.
ObjectTemplate::Maker lantern{"Lantern", [](Object* root) { Object::Create("flame", root)->Add<Glow>(); }};

class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        WriteFile(folders.Path() + "/pictures/logo.png", Picture());
        WriteFile(folders.Path() + "/click.wav", Sound());
        WriteFile(folders.Path() + "/rows.tsv", "a\tb");
        WriteFile(folders.Path() + "/broken.png", "no picture");
        WriteFile(folders.Path() + "/thing.gltf", Model());
        // Comes after the files are written; the folder itself exists by then, since members are
        // built before the constructor's body runs.
        Assets::Mount("test", Assets::Folder(folders.Path()));
    }
    // Runs before the members are destroyed, so the mount never outlives its folder.
    ~AssetsTest() override { Assets::Unmount("test"); }

    TestWorld world;
    TemporaryFolders folders;
};

}  // namespace

TEST_F(AssetsTest, FindsEachKindByNameAndAnswersNoneOnAMiss) {
    auto logo = Assets::Load<PictureAsset>("test", "pictures/logo");
    ASSERT_TRUE(logo);
    EXPECT_EQ(logo->name, "logo");
    EXPECT_EQ(logo->image.At(1, 0)[2], 200);
    // A second load without a type must give the same asset as the typed one.
    EXPECT_EQ(Assets::Load("test", "pictures/logo"), logo);
    EXPECT_EQ(Assets::Load<TextAsset>("test", "rows")->text, "a\tb");
    auto click = Assets::Load<SoundAsset>("test", "click");
    ASSERT_TRUE(click);
    EXPECT_EQ(click->channels, 2);
    EXPECT_THAT(click->samples, testing::ElementsAre(100, -100, 300, -300));

    // The wrong type, a damaged file, an unknown name and an unknown mount all answer with an
    // empty reference, not an exception.
    EXPECT_FALSE(Assets::Load<SoundAsset>("test", "pictures/logo"));
    EXPECT_FALSE(Assets::Load("test", "broken"));
    EXPECT_FALSE(Assets::Load("test", "missing"));
    EXPECT_FALSE(Assets::Load("nowhere", "click"));
    EXPECT_FALSE(Assets::Has("test", "missing"));
}

TEST_F(AssetsTest, LoadsOnAnotherThreadAndOnceForAllWhoWait) {
    std::vector<AssetRef<PictureAsset>> got;
    bool missed = false;
    // Both lambdas stay in named variables because a coroutine reaches its captures through the
    // lambda object, which must live until the routine ends.
    auto load = [&]() -> Routine { got.push_back(co_await Assets::LoadSoon<PictureAsset>("test", "pictures/logo")); };
    auto miss = [&]() -> Routine { missed = !co_await Assets::LoadSoon("test", "missing"); };
    Routines::Start(load());
    Routines::Start(load());
    Routines::Start(miss());
    // A miss is answered within Start, while a hit has not arrived before the first frame.
    EXPECT_TRUE(missed);
    EXPECT_TRUE(got.empty());
    // Frames have to run for the waiting routines to go on. The limit of 5000 rounds, each at
    // least a millisecond, ends the test if nothing arrives.
    for (int i = 0; i < 5000 && got.size() < 2; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Frame();
    }
    ASSERT_EQ(got.size(), 2u);
    EXPECT_TRUE(got[0]);
    EXPECT_EQ(got[0], got[1]);
    EXPECT_EQ(Assets::Load("test", "pictures/logo"), got[0]);
}

TEST_F(AssetsTest, ModelsArriveInTheLeftHandedWorld) {
    auto model = Assets::Load<ModelAsset>("test", "thing");
    ASSERT_TRUE(model);
    const Mesh& mesh = model->parts[0].mesh;
    EXPECT_EQ(mesh.vertices[1].position, (Vector3{-1, 0, 0}));
    // Mirroring turns the triangle's winding round, so the importer swaps the last two corners: 0,
    // 1, 2 becomes 0, 2, 1.
    EXPECT_THAT(mesh.indices, testing::ElementsAre(0, 2, 1));
    EXPECT_EQ(mesh.vertices[0].normal, (Vector3{0, 0, 1}));  // still faces the way it did
    // The file's 0.5 becomes 0.5 * 255 + 0.5 = 128.
    EXPECT_EQ(model->parts[0].material.color, Color(255, 128, 0));
    EXPECT_TRUE(model->parts[0].material.bothSides);
    EXPECT_EQ(model->pictures.at(size_t(model->parts[0].material.picture)).At(1, 0)[2], 200);

    std::vector<Placement> placed;
    // Second 1 lies halfway between the keys at 0 and 2, so x = 4 in the file gives 2, mirrored to
    // -2. The track replaces the rest position (5, 0, 1) instead of adding to it.
    model->Pose(model->FindClip("walk"), 1, placed);
    // A quarter turn to the file's left is one to the world's right, seen from above.
    Vector3 ahead = placed[1].rotation * Vector3::Forward();
    EXPECT_LT(Distance(placed[1].position, {-2, 0, 0}), 1e-5f);
    EXPECT_LT(Distance(ahead, {-1, 0, 0}), 1e-5f);
}

TEST_F(AssetsTest, DamagedModelsAreRefused) {
    // Three vertices allow indices 0 to 2, so 3 is the first one out of range.
    EXPECT_FALSE(DecodeAsset("a.gltf", Model(3)));
    std::string good = Model();
    const std::string deep = "{\"extras\":" + std::string(100'000, '[');
    // Each pair damages one thing. The first puts a 9 before the picture's length, and
    // "children":[0] makes the root its own child.
    for (auto [part, by] : {std::pair("80,\"byteLength\":", "80,\"byteLength\":9"),  // of the picture
                            std::pair("\"byteOffset\":80", "\"byteOffset\":99999999"), std::pair("{", deep.c_str()),
                            std::pair("\"count\":3", "\"count\":9999"), std::pair("\"mesh\":0", "\"mesh\":7"),
                            std::pair("\"children\":[1]", "\"children\":[0]"),
                            std::pair("byteOffset\":36", "byteOffset\":99999"), std::pair("{\"asset\"", "{\"asset")}) {
        std::string damaged = good;
        // If Model no longer contains the piece, replace throws on the failed find, so the case
        // can't pass unnoticed.
        damaged.replace(damaged.find(part), std::strlen(part), by);
        EXPECT_FALSE(DecodeAsset("a.gltf", damaged)) << by;
    }
}

TEST_F(AssetsTest, VerticesFollowOnlyJointsThatAreThere) {
    // A skin is fine on a mesh without joint attributes; its vertices then follow nothing.
    std::string good = Replaced(Model(), R"("mesh":0)", R"("mesh":0,"skin":0)");
    good = Replaced(good, R"("meshes")", R"("skins":[{"joints":[0]}],"meshes")");
    EXPECT_TRUE(DecodeAsset("a.gltf", good));

    // Without its parent's link the second node is in the file but not in the scene, so it can't
    // serve as a joint.
    const std::string outside = Replaced(good, R"("children":[1],)", "");
    EXPECT_FALSE(DecodeAsset("a.gltf", Replaced(outside, R"("joints":[0])", R"("joints":[1])")));

    // The fifth accessor reads the first 48 bytes as both joints and weights. The vertices get
    // (0,0,0,1), (0,0,0,1) and (0,0,2,0), so they follow joints 1, 1 and 2.
    std::string second = Replaced(good, R"("POSITION":0)", R"("POSITION":0,"JOINTS_0":4,"WEIGHTS_0":4)");
    second = Replaced(second, R"("count":3,"type":"SCALAR"})",
                      R"("count":3,"type":"SCALAR"},{"bufferView":0,"componentType":5126,"count":3,"type":"VEC4"})");
    EXPECT_FALSE(DecodeAsset("a.gltf", second));
    // Three joints are just enough for index 2, and the same node may stand in the list twice.
    EXPECT_TRUE(DecodeAsset("a.gltf", Replaced(second, R"("joints":[0])", R"("joints":[0,1,0])")));
}

TEST_F(AssetsTest, TemplatesGiveWakingCopies) {
    auto lantern = Assets::Load<ObjectTemplate>("effects", "Lantern");
    ASSERT_TRUE(lantern);
    Object* copy = lantern->Make();
    EXPECT_EQ(copy->Name(), "Lantern(Clone)");
    EXPECT_EQ(copy->GetBelow<Glow>()->woken, 1);
    Object* other = lantern->Make(copy);
    EXPECT_EQ(other->Parent(), copy);
    EXPECT_EQ(Scenes::FindComponents<Glow>().size(), 2u);  // the original sleeps

    // Static, so the lambda can set it without a capture; it is emptied at the end so as not to
    // hold the model after the test.
    static AssetRef<ModelAsset> shown;
    TestBind before{ShowModel, [](Object*, const AssetRef<ModelAsset>& model) { shown = model; }};
    auto thing = ObjectTemplate::AsTemplate(Assets::Load("test", "thing"));
    EXPECT_EQ(thing->Make()->Name(), "thing(Clone)");
    EXPECT_EQ(shown, Assets::Load("test", "thing"));
    shown.reset();
}
