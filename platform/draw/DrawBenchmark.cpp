/*
 * Measures how long it takes to fill a draw list with 2000 texts or plates, and sets the same work
 * done by Dear ImGui beside it. Each measurement clears its list and fills it again in every
 * round, and only vertices and indices are made: nothing is sent to a graphics card. KeptTexts
 * appends a list drawn beforehand instead, so its distance from Texts shows what keeping a text
 * saves.
 */
#include <benchmark/benchmark.h>
#include <imgui/imgui.h>

#include "platform/draw/Canvas.h"

// Beside each, the same work by a widely used library for drawing interfaces.
namespace platform {
namespace {

constexpr int kCount = 2000;
constexpr char kText[] = "Longsword +7";

// Holds a context with one frame left open for as long as it lives, since the background list is
// to be filled within a frame.
struct Peer {
    Peer() {
        ImGui::CreateContext();
        // Without a name no settings file is read or written.
        ImGui::GetIO().IniFilename = nullptr;
        ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
        unsigned char* pixels;
        int width, height;
        font = fonts.AddFontDefault();
        // Builds the font's pixels, which must exist before NewFrame.
        fonts.GetTexDataAsRGBA32(&pixels, &width, &height);
        ImGui::GetIO().DisplaySize = {1280, 720};
        ImGui::NewFrame();
        list = ImGui::GetBackgroundDrawList();
    }
    ~Peer() {
        ImGui::EndFrame();
        ImGui::DestroyContext();
    }
    // A list that was reset has neither clip rectangle nor texture, so both are pushed again, as
    // the library does itself at the start of a frame.
    void Clear() {
        list->_ResetForNewFrame();
        list->PushClipRectFullScreen();
        list->PushTextureID(ImGui::GetIO().Fonts->TexID);
    }
    ImFont* font;
    ImDrawList* list;
};

// Ten to a row, by whole division. The last, 1999, lands at x = 1130 and y = 711.5, so the
// starting points stay within 1280 x 720.
Vector2 Place(int i) { return {float(i % 10) * 125 + 5, float(i / 10) * 3.5f + 15}; }

void Texts(benchmark::State& state) {
    DrawList list;
    Canvas canvas(list);
    for (auto _ : state) {
        // The vectors keep their memory, so after the first rounds the time goes into writing and
        // not into allocating.
        list.Clear();
        for (int i = 0; i < kCount; ++i) canvas.Text(Place(i), kText, {.size = 15});
        // Keeps the compiler from dropping work whose result nobody reads.
        benchmark::DoNotOptimize(list.vertices.data());
    }
}
BENCHMARK(Texts)->Unit(benchmark::kMicrosecond);

void TextsOfThePeer(benchmark::State& state) {
    Peer peer;
    for (auto _ : state) {
        peer.Clear();
        for (int i = 0; i < kCount; ++i) peer.list->AddText(peer.font, 13, {Place(i).x, Place(i).y}, ~0u, kText);
        benchmark::DoNotOptimize(peer.list->VtxBuffer.Data);
    }
}
BENCHMARK(TextsOfThePeer)->Unit(benchmark::kMicrosecond);

void Plates(benchmark::State& state) {  // a round plate with a line around it
    DrawList list;
    Canvas canvas(list);
    for (auto _ : state) {
        list.Clear();
        for (int i = 0; i < kCount; ++i) {
            Rect rect{Place(i).x, Place(i).y, 120, 30};
            canvas.Fill(rect, {Corner::Round, 6}, Color::Hex(0x252E40));
            canvas.Outline(rect, {Corner::Round, 6}, 1, Color::Hex(0x8F7647));
        }
        benchmark::DoNotOptimize(list.vertices.data());
    }
}
BENCHMARK(Plates)->Unit(benchmark::kMicrosecond);

void PlatesOfThePeer(benchmark::State& state) {
    Peer peer;
    for (auto _ : state) {
        peer.Clear();
        for (int i = 0; i < kCount; ++i) {
            ImVec2 from{Place(i).x, Place(i).y}, to{from.x + 120, from.y + 30};
            // This library packs colours with red in the lowest byte, so 0xFF402E25 is the
            // 0x252E40 of Plates.
            peer.list->AddRectFilled(from, to, 0xFF402E25, 6);
            peer.list->AddRect(from, to, 0xFF47768F, 6);
        }
        benchmark::DoNotOptimize(peer.list->VtxBuffer.Data);
    }
}
BENCHMARK(PlatesOfThePeer)->Unit(benchmark::kMicrosecond);

// What a widget that didn't change costs each frame.
void KeptTexts(benchmark::State& state) {
    DrawList text, list;
    // Drawn once outside the loop, so looking up glyphs isn't part of the time.
    Canvas(text).Text({0, 0}, kText, {.size = 15});
    for (auto _ : state) {
        list.Clear();
        for (int i = 0; i < kCount; ++i) list.Append(text, {.x = Place(i).x, .y = Place(i).y});
        benchmark::DoNotOptimize(list.vertices.data());
    }
}
BENCHMARK(KeptTexts)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace platform
