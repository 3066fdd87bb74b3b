// The libraries' pieces in use: states, camera views, a stick, commands and what panels hear.
#include "libs/common/QVGizmoUtility.h"
#include "platform/base/Log.h"
#include "platform/models/MeshBuilder.h"
#include "platform/render/Renderer.h"
#include "platform/render/Views.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/samples/CameraSample.h"
#include "tools/scenes/samples/CommandSample.h"
#include "tools/scenes/samples/SamplesPanel.h"

using namespace platform;

namespace {

// Runs both command texts once, each on a provider made for that call alone.
struct QVCommandText_Sample final : Component {
    void OnStart() override {
        Log::Info("Samples", "{}", CommandText_Example().Process_Replace());
        Log::Info("Samples", "{}", CommandText_Example().Process_Shell());
    }
};

// A line in the world, and others by which one sees that the cube moves.
struct UIFrameDummy final : Component {
    void OnFrame() override {
        QVGizmoUtility::OnDrawLine(Color::Hex(0xE6C57E), {}, {10, 0, 10});
        // Steps of one are exact in a float, so 10 itself is reached: 21 lines each way, a metre
        // apart, on a square of 20 by 20.
        for (float at = -10; at <= 10; ++at) {
            QVGizmoUtility::OnDrawLine(kGrid, {at, 0, -10}, {at, 0, 10});
            QVGizmoUtility::OnDrawLine(kGrid, {-10, 0, at}, {10, 0, at});
        }
    }
    static constexpr Color kGrid = Color::Hex(0x5A6478);
};

ToolScene scene{"Samples", ToolScene::Needs::Nothing, [] {
                    // Set on the shared surroundings, so whatever else uses those gets this sky
                    // too.
                    Surroundings::Shared().sky = {Color::Hex(0x1A2130), Color::Hex(0x303A4C), 0};
                    const Mesh cube = MeshBuilder().Paint(Color::Hex(0xC8643C)).Box({1, 1, 1}).Take();
                    // The camera sample and the panel look for this object by its name when they
                    // are set up, so it has to exist before they are added.
                    Object::Create("cube")->Add<MeshView>(Renderer::Main()->AddMesh(cube));
                    Object* samples = Object::Create("samples");
                    // All the samples share one object, and each starts its own routine, so their
                    // times run side by side.
                    samples->Add<QVState_Sample_Object>();
                    samples->Add<QVState_Sample_Mono>();
                    samples->Add<CameraViewAgent_Sample>();
                    samples->Add<QVCommandText_Sample>();
                    samples->Add<UIFrameDummy>();
                    samples->Add<Script_OrderedDictionary>();
                    samples->Add<ScriptTest>();
                    // Added last, as it looks up the two state samples and the camera sample and
                    // keeps hold of them.
                    samples->Add<SamplesPanel>();
                }};

}  // namespace
