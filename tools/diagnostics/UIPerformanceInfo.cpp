/*
 * Shows frame rate, memory and drawing counts in a read-out over the game. AwakeInit wires the
 * buttons, listens for low memory and logs the memory taken at that moment. OnFrame counts each
 * frame but rebuilds the text with Describe only about once a second.
 */
#include "tools/diagnostics/UIPerformanceInfo.h"

#include "platform/base/Log.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/usage/Usage.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace platform;

static PanelFactory<UIPerformanceInfo> factory;
static ui::LayoutFile layout{"UIPerformanceInfo", "top-left 360,112 readOut"};
static ui::LayoutFile readOutLayout{"UIPerformanceInfo.readOut", R"(
    size         420x278  hud.plate
    top-left     14,10    text 392x220
    bottom-left  14,10    row 6  copyBtn 96x34 closeBtn 96x34
)"};

UIPerformanceInfo::UIPerformanceInfo() : UIBasePanel({.form = Form::Hud}) {}

void UIPerformanceInfo::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    copyBtn.SetRole(Role::Secondary);
    closeBtn.SetRole(Role::Secondary);
    copyBtn.OnClick(ui::Sound::Press, [this] { ui::WriteClipboard(text.Value()); });
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });  // in the read-out
    // Nothing sets it back, so the read-out tells whether memory ran low at all since the panel
    // woke.
    LowMemory::Listen({this, [this] { OnLowMemoryCall = true; }});

    const auto usage = Usage::Now();
    constexpr int64_t kMB = 1 << 20;
    Log::Error("Performance", "- Reserved: {} Mb", usage.reserved / kMB);
    Log::Error("Performance", "- Allocated: {} Mb", usage.used / kMB);
    Log::Error("Performance", "- Reserved but not allocated: {} Mb", (usage.reserved - usage.used) / kMB);
}

void UIPerformanceInfo::OnFrame() {
    timed += Clock::Delta();
    // Must come before the early return, or frames between refreshes would be missing from the
    // rate.
    rate.Count();
    // timed starts at 1, so the first frame fills the text at once. With frames of 0.3 s the next
    // refresh comes at 1.2 s, and the surplus is dropped.
    if (timed < 1) return;
    timed = 0;
    text.Set(Describe());
}

std::string UIPerformanceInfo::Describe() const {
    using enum ProfilerType;
    return Format("{0} , LowMemory 활성화 여부 : {1}\n\n", rate.Text(), OnLowMemoryCall) + Profiler::GetMemoryText() +
           "[프레임동안 계산된 배치 , 버텍스 개수 , 드로우콜]\n" +
           Format("Batches :  {0:N0} , Vertices :  {1:N0}, DrawCall :  {2:N0}\n", Profiler::Sample(Render_Batch),
                  Profiler::Sample(Render_Vertex), Profiler::Sample(Render_DrawCall));
}
