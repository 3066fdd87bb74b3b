/*
 * Tests the way from camera and batches to finished pixels, and the reading of picture files.
 * Camera and batch tests need no graphics at all. The Pictures tests draw small scenes into a 64 x
 * 48 window, once for desktop OpenGL and once for OpenGL ES, and compare single pixels; they are
 * skipped where no context can be made. The Image tests feed the decoder whole, cut and damaged
 * files.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <random>
// after stdio, which it needs
#include <jpeglib.h>

#include "platform/draw/Canvas.h"
#include "platform/render/Batches.h"
#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"

namespace platform {
namespace {

// A square of one metre that faces the camera at the origin.
Mesh Square() {
    Mesh mesh;
    // From lower left over the top to lower right, which is clockwise for a camera that looks
    // along +z. v is 0 at the upper edge, so the first row of a picture lies on top.
    for (Vector2 corner : {Vector2{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}})
        mesh.vertices.push_back({{corner.x, corner.y, 0}, {0, 0, -1}, corner.x + 0.5f, 0.5f - corner.y});
    mesh.indices = {0, 1, 2, 0, 2, 3};
    return mesh;
}

TEST(Camera, ScreenAndWorldAgree) {
    Camera eye = Camera::LookingAt({3, 8, -10}, {0, 1, 2}, 50), flat = eye;
    flat.height = 12;
    const float aspect = 1.6f;
    for (const Camera& camera : {eye, flat}) {
        EXPECT_NEAR(camera.ToScreen({0, 1, 2}, aspect).x, 0.5f, 1e-4f);
        EXPECT_GT(camera.ToScreen(camera.placement.Apply({1, 0, 5}), aspect).x, 0.5f);  // right is right
        for (Vector3 point : {Vector3{0, 0, 0}, {-3, 0, 4}, {5, 0, 1}}) {
            Vector3 screen = camera.ToScreen(point, aspect);
            // The ray back from the screen is cut at height 0, which is why the points tried have
            // y = 0.
            EXPECT_LT(Distance(camera.FromScreen({screen.x, screen.y}, aspect).AtHeight(0), point), 1e-3f);
            Vector3 clip = (camera.Projection(aspect) * camera.View()).Point(point);
            // Clip space runs from -1 to 1 and the screen from 0 to 1, hence the half and the
            // shift.
            EXPECT_NEAR(clip.x * 0.5f + 0.5f, screen.x, 1e-4f);
            EXPECT_NEAR(clip.y * 0.5f + 0.5f, screen.y, 1e-4f);
            EXPECT_GT(clip.z, -1);
            EXPECT_LT(clip.z, 1);
        }
    }
}

TEST(Batches, OneCallForManyAndNoneForWhatIsOutOfView) {
    std::vector<MeshInfo> meshes{MeshInfo::Of(std::vector<Mesh>{Square(), Square(), Square()}), MeshInfo::Of({})};
    Pass pass;
    for (int i = 0; i < 100; ++i) {
        // Textures and distances alternate, so neighbours in the list never fit together and only
        // grouping can bring the hundred down to two calls.
        MeshDraw draw{.mesh = 1, .placement = {{0, 0, 5 + float(i % 2) * 0.1f}}};
        draw.material.texture = i % 2 ? 7 : 0;
        pass.draws.push_back(draw);
    }
    pass.draws.push_back({.mesh = 1, .placement = {{0, 0, -5}}});   // behind the camera
    pass.draws.push_back({.mesh = 1, .placement = {{0, 0, 450}}});  // far: coarse
    pass.draws.push_back({.mesh = 2});                              // removed
    for (float z : {4.f, 5.f, 4.5f}) {
        MeshDraw glass{.mesh = 1, .placement = {{0, 0, z}}};
        glass.look.tint.a = 128;
        pass.draws.push_back(glass);
    }
    Batches batches;
    Matrix4 view = pass.camera.Projection(1) * pass.camera.View();
    batches.Build(pass, {view, {}, 600}, meshes);
    // 100 in the crowd, the far one and three of glass make 104. The one behind the camera is the
    // hidden one, and the removed mesh counts as neither.
    EXPECT_EQ(batches.drawn, 104);
    EXPECT_EQ(batches.hidden, 1);
    // Near ones with texture 0, the far one at its coarser level, those with texture 7, and the
    // glass.
    ASSERT_EQ(batches.batches.size(), 4u);
    EXPECT_EQ(batches.batches[0].count, 50u);
    EXPECT_EQ(batches.batches[1].level, 2);
    EXPECT_EQ(batches.batches[2].material.texture, 7u);
    // Glass is blended over what is there already, so it must come after the solid things. It was
    // added at 4, 5 and 4.5 metres and has to come out sorted.
    const Batch& glass = batches.batches[3];  // last, from far to near
    ASSERT_EQ(glass.count, 3u);
    const float distances[] = {5, 4.5f, 4};
    // A draw takes up stride rows. The third one's w is the shift along z, which equals the
    // distance here because the camera stands at the origin.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(batches.rows[glass.firstRow + size_t(i * glass.stride) + 2].w, distances[i]);

    // More than a call takes.
    pass.draws.assign(1000, {.mesh = 1, .placement = {{0, 0, 5}}});
    // The same object is used again: a total of 1000 also shows that nothing of the first build is
    // left.
    batches.Build(pass, {view, {}, 600}, meshes);
    uint32_t count = 0;
    for (const Batch& batch : batches.batches) {
        count += batch.count;
        EXPECT_EQ(batch.firstRow % Batches::kRowAlignment, 0u);
        EXPECT_LE(int(batch.count) * batch.stride, Batches::kRowsPerCall);
    }
    EXPECT_EQ(count, 1000u);
}

TEST(Batches, FiguresAreCoarserInACrowd) {
    const std::vector<MeshInfo> meshes{MeshInfo::Of(std::vector<Mesh>{Square(), Square(), Square()})};
    const auto levelAmong = [&](size_t figures, float away) {
        Pass pass;
        // A joint count above zero is what makes these draws figures.
        pass.draws.assign(figures, {.mesh = 1, .placement = {{0, 0, away}}, .jointCount = 1});
        Batches batches;
        batches.Build(pass, {pass.camera.Projection(1) * pass.camera.View(), {}, 600}, meshes);
        return batches.batches.at(0).level;
    };
    // Both number and distance count: at 5 metres 80 figures stay fine and 300 do not, yet at 3
    // metres even 300 do.
    EXPECT_EQ(levelAmong(80, 5), 0);
    EXPECT_EQ(levelAmong(300, 5), 1);
    EXPECT_EQ(levelAmong(300, 3), 0) << "near ones stay as they are";
}

class Pictures : public testing::TestWithParam<bool> {
protected:
    void SetUp() override {
        auto context = GraphicsContext::Offscreen(GetParam());
        if (!context) GTEST_SKIP() << "this machine can't draw without a display";
        renderer = Renderer::Create(std::move(context), 64, 48);
    }
    Color At(int x, int y, TextureId target = 0) {
        Image image = renderer->Read(target);
        const uint8_t* pixel = image.At(x, y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    // Allows a difference of 3 in each channel, since drivers round differently.
    static bool IsNear(Color a, Color b) {
        return std::abs(a.r - b.r) < 4 && std::abs(a.g - b.g) < 4 && std::abs(a.b - b.b) < 4 && std::abs(a.a - b.a) < 4;
    }
    std::unique_ptr<Renderer> renderer;
};
INSTANTIATE_TEST_SUITE_P(, Pictures, testing::Bool(), [](const auto& info) { return info.param ? "Gles" : "Desktop"; });

const Color kRed(255, 0, 0), kGreen(0, 255, 0), kBlue(0, 0, 255);

TEST_P(Pictures, WorldPictureAndTargetStandTheSameWayUp) {
    // A picture with a red upper left quarter, on a square in the world, seen by a camera into a target, shown in a
    // list.
    Image picture(8, 8);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) {
            Color color = x < 4 && y < 4 ? kRed : kBlue;
            // Relies on r, g, b and a lying one after the other in Color, as they do in a pixel.
            std::copy_n(&color.r, 4, picture.At(x, y));
        }
    Frame frame;
    frame.passes.resize(2);
    Pass &inner = frame.passes[0], &outer = frame.passes[1];
    // The pass that fills the target must stand before the one that shows it.
    inner.target = renderer->AddTarget(32, 32);
    inner.clearsColor = true;
    inner.clear = Color(0, 0, 0, 0);
    // Two metres on 32 pixels make 16 pixels a metre, so the square covers 8 to 24 both ways and
    // its red quarter 8 to 16. Around it the target stays clear and lets the green through.
    inner.camera.height = 2;
    inner.draws.push_back({.mesh = renderer->AddMesh(Square()), .placement = {{0, 0, 5}}});
    inner.draws[0].material = {.texture = renderer->AddTexture(picture), .lit = false};
    DrawList list;
    Canvas canvas(list);
    canvas.Fill({0, 0, 64, 48}, kGreen);
    canvas.Picture({0, 0, 32, 32}, inner.target);
    outer.clearsColor = true;
    outer.list = &list;
    renderer->Draw(frame);

    EXPECT_EQ(At(2, 2, inner.target).a, 0);
    struct {
        int x, y;
        Color seen;
    } cases[] = {{2, 2, kGreen}, {12, 12, kRed}, {20, 12, kBlue}, {12, 20, kBlue}, {20, 20, kBlue}, {40, 40, kGreen}};
    for (const auto& c : cases) EXPECT_TRUE(IsNear(At(c.x, c.y), c.seen)) << c.x << ", " << c.y;

    // A film is a texture that changes.
    Image next(2, 2);
    for (size_t i = 0; i < next.pixels.size(); i += 4) std::copy_n(&kGreen.r, 4, &next.pixels[i]);
    // A texel covers two pixels here. Texels 6 and 7 land on pixels 20 to 24, so (22, 22) turns
    // green while (18, 18), in texel 5, stays blue.
    renderer->UpdateTexture(inner.draws[0].material.texture, next, 6, 6);
    renderer->Draw(frame);
    EXPECT_TRUE(IsNear(At(22, 22), kGreen) && IsNear(At(18, 18), kBlue));

    // The same square from behind is not drawn.
    inner.draws[0].placement.rotation = Quaternion::AngleAxis(180, Vector3::Up());
    renderer->Draw(frame);
    EXPECT_TRUE(IsNear(At(12, 12), kGreen));
}

TEST_P(Pictures, MasksToneAndFadeReachThePixels) {
    DrawList list;
    Canvas canvas(list);
    canvas.Fill({0, 0, 64, 48}, kBlue);
    // What is drawn up to UseMask only shapes the mask. The red then gets through within 12 pixels
    // of (16, 16): (6, 6) is about 14 away and stays blue.
    list.BeginMask();
    canvas.Disc({16, 16}, 12, Color());
    list.UseMask();
    canvas.Fill({0, 0, 64, 48}, kRed);
    list.EndMask();
    // Half white over blue lifts red and green to 128 and leaves blue at 255.
    canvas.Fill({40, 0, 10, 10}, Color(255, 255, 255, 128));
    list.SetTone(Tone::Grey());
    // Green has a weight of about 0.587 in grey, and 0.587 * 255 is about 150.
    canvas.Fill({50, 0, 10, 10}, kGreen);
    list.SetTone({});
    list.SetMaterial(Material2D::Additive);
    // Adding red to the blue below gives (255, 0, 255), where plain blending would give red.
    canvas.Fill({40, 20, 10, 10}, kRed);
    Frame frame;
    frame.passes.resize(1);
    frame.passes[0].list = &list;
    renderer->Draw(frame);
    struct {
        int x, y;
        Color seen;
    } cases[] = {{16, 16, kRed},
                 {6, 6, kBlue},
                 {30, 30, kBlue},
                 {45, 5, Color(128, 128, 255)},
                 {55, 5, Color(150, 150, 150)},
                 {45, 25, Color(255, 0, 255)}};
    for (const auto& c : cases) EXPECT_TRUE(IsNear(At(c.x, c.y), c.seen)) << c.x << ", " << c.y;
}

TEST_P(Pictures, ABlurSoftensWhatLiesUnderItOnly) {
    DrawList list;
    Canvas canvas(list);
    canvas.Fill({0, 0, 64, 48}, kBlue);
    canvas.Fill({32, 0, 32, 48}, kRed);
    list.Blur(8);
    canvas.Fill({0, 0, 64, 16}, kGreen);
    Frame frame;
    frame.passes.resize(1);
    frame.passes[0].list = &list;
    renderer->Draw(frame);
    // Row 15 is the last one of the green bar, which came after the blur: its edge must still be
    // sharp.
    EXPECT_TRUE(IsNear(At(30, 15), kGreen));
    // Both points are some 30 pixels from the border between the colours, too far for a radius of
    // 8 to mix them.
    EXPECT_TRUE(IsNear(At(2, 40), kBlue) && IsNear(At(62, 40), kRed));
    Color middle = At(32, 40);
    EXPECT_TRUE(middle.r > 90 && middle.b > 90) << int(middle.r) << ", " << int(middle.b);
}

TEST_P(Pictures, ThingsShadeWhatLiesBehindThemInTheSunOnly) {
    Frame frame;
    frame.passes.resize(1);
    Pass& pass = frame.passes[0];
    pass.clearsColor = true;
    pass.camera.height = 4;
    // The light goes as far to the right as it goes into the picture. Sky and ground give none, so
    // shade is nearly black.
    pass.sun = {.direction = {1, 0, 1}, .color = Color(), .skyLight = Color(0, 0, 0), .groundLight = Color(0, 0, 0)};
    pass.sun.shadowCentre = {0, 0, 10};
    pass.sun.shadowReach = 10;
    MeshId square = renderer->AddMesh(Square());
    pass.draws = {{.mesh = square, .placement = {{0, 0, 10}, {}, {10, 10, 10}}},  // a wall
                  {.mesh = square, .placement = {{-1, 0, 9}}}};  // its shade falls one metre to the right
    renderer->Draw(frame);
    // Four metres on 48 pixels make 12 pixels a metre. The shade is centred at x = 0 and reaches 6
    // pixels to each side of (32, 24); the points at (32, 4) and (50, 24) lie outside it.
    EXPECT_LT(At(32, 24).r, 20);
    EXPECT_GT(At(32, 4).r, 150);
    EXPECT_GT(At(50, 24).r, 150);
    pass.sun.shadowReach = 0;
    renderer->Draw(frame);
    EXPECT_GT(At(32, 24).r, 150);

    // At night only that is bright which shines by itself.
    pass.sun.color = Color(0, 0, 0);
    Mesh window = Square();
    // A normal of zero length marks a surface that shines by itself and shows its full colour
    // without any sun.
    for (MeshVertex& vertex : window.vertices) vertex.normal = {};
    pass.draws.push_back({.mesh = renderer->AddMesh(window), .placement = {{0, 0, 8}}});
    renderer->Draw(frame);
    EXPECT_TRUE(IsNear(At(32, 24), Color()));
    EXPECT_LT(At(50, 24).r, 20);
}

TEST(Image, PngKeepsEveryPixelAndRubbishIsRefused) {
    Image image(3, 2);
    // The 24 bytes run from 0 to 253 with no two alike, alpha included, so a swapped channel or
    // row would be noticed.
    for (size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = uint8_t(i * 11);
    std::vector<uint8_t> file = image.EncodePng();
    EXPECT_EQ(Image::Decode(file).pixels, image.pixels);
    // Half a file must give an empty picture, not the upper half of one.
    file.resize(file.size() / 2);
    EXPECT_TRUE(Image::Decode(file).IsEmpty());
    EXPECT_TRUE(Image::Decode({}).IsEmpty());

    // A plain picture packs into very few bytes, and the check of size against pixels must still
    // let it pass.
    Image plain(2000, 2000);
    EXPECT_EQ(Image::Decode(plain.EncodePng()).width, 2000);
    // An 18-byte header that promises 8192 x 8192 pixels, and nothing behind it.
    const std::vector<uint8_t> promise{0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 32, 0, 32, 32, 0};
    EXPECT_TRUE(Image::Decode(promise).IsEmpty());
}

TEST(Image, JpegIsReadWhateverBecameOfIt) {
    constexpr int kSize = 40;
    std::vector<uint8_t> grey(kSize, 200);
    uint8_t* bytes = nullptr;
    unsigned long size = 0;
    jpeg_compress_struct writer{};
    jpeg_error_mgr errors;
    // The error handler has to be in place before jpeg_create_compress, which may already report
    // through it.
    writer.err = jpeg_std_error(&errors);
    jpeg_create_compress(&writer);
    // Given a null buffer, the library allocates one itself and leaves it to the caller to free.
    // Pointer and size are final only after jpeg_finish_compress.
    jpeg_mem_dest(&writer, &bytes, &size);
    writer.image_width = writer.image_height = kSize;
    writer.input_components = 1;
    writer.in_color_space = JCS_GRAYSCALE;
    // Picks its settings by in_color_space, which must therefore be set before.
    jpeg_set_defaults(&writer);
    jpeg_start_compress(&writer, TRUE);
    // The same row is written 40 times; jpeg_write_scanlines moves next_scanline on and so ends
    // the loop.
    for (JSAMPROW row = grey.data(); writer.next_scanline < kSize;) jpeg_write_scanlines(&writer, &row, 1);
    jpeg_finish_compress(&writer);
    jpeg_destroy_compress(&writer);
    const std::vector<uint8_t> file(bytes, bytes + size);
    std::free(bytes);

    const Image image = Image::Decode(file);
    ASSERT_EQ(image.width, kSize);
    // JPEG loses a little, hence the tolerance of 3. It has no alpha, so that must be filled in as
    // 255.
    EXPECT_NEAR(image.At(20, 20)[1], 200, 3);
    EXPECT_EQ(image.At(20, 20)[3], 255);
    // A fixed seed, so that a failure comes back on the next run.
    std::mt19937 random(1);
    for (int i = 0; i < 2000; ++i) {  // it may show something, but must harm nothing
        std::vector<uint8_t> damaged = file;
        // Spares the first two bytes, by which a JPEG is known; otherwise the damage would hardly
        // get as far as the JPEG decoder.
        for (int byte = 0; byte < 3; ++byte) damaged[2 + random() % (damaged.size() - 2)] = uint8_t(random());
        Image::Decode(damaged);
    }
}

}  // namespace
}  // namespace platform
