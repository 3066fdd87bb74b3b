#include "tools/diagnostics/UIPerformanceInfo.h"

#include "platform/base/Log.h"
#include "platform/display/DrawWish.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/usage/Usage.h"
#include "tools/diagnostics/Profiler.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using platform::Format;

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
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    platform::LowMemory::Listen({this, [this] { OnLowMemoryCall = true; }});

    const auto usage = platform::Usage::Now();
    constexpr int64_t kMB = 1 << 20;
    platform::Log::Error("Performance", "- Reserved: {} Mb", usage.reserved / kMB);
    platform::Log::Error("Performance", "- Allocated: {} Mb", usage.used / kMB);
    platform::Log::Error("Performance", "- Reserved but not allocated: {} Mb", (usage.reserved - usage.used) / kMB);
}

void UIPerformanceInfo::OnFrame() {
    timed += platform::Clock::Delta();
    MeasureRate();
    if (timed < 1) return;
    timed = 0;
    text.Set(Describe());
}

void UIPerformanceInfo::MeasureRate() {
    constexpr int kFrames = 60;
    if (++FrameCnt < kFrames) return;
    FrameCnt = 0;
    const double now = platform::Clock::RealSeconds();
    if (stackTime > 0 && now > stackTime)
        FPSStr =
            Format("- FPS 정보   : ({0:N2} FPS)", kFrames / (now - stackTime) / platform::DrawWish::Now().interval);
    stackTime = now;
}

std::string UIPerformanceInfo::Describe() const {
    using enum ProfilerType;
    return Format("{0} , LowMemory 활성화 여부 : {1}\n\n", FPSStr, OnLowMemoryCall) + "[동적 메모리(추적 가능한)]\n" +
           Profiler::GetUsedAndReservedMemoryText(Memory_TotalUsed, Memory_TotalReserved) +
           "\n\n[전체 할당된 메모리(추적 가능한)]\n" + Profiler::GetNormalMemoryRecordText(Memory_SystemUsed) +
           "\n\n[프레임동안 계산된 배치 , 버텍스 개수 , 드로우콜]\n" +
           Format("Batches :  {0:N0} , Vertices :  {1:N0}, DrawCall :  {2:N0}\n", Profiler::Sample(Render_Batch),
                  Profiler::Sample(Render_Vertex), Profiler::Sample(Render_DrawCall));
}
