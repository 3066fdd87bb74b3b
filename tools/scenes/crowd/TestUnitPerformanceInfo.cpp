/*
 * Gathers frame times and once a second rewrites two texts: measurements in the first, the
 * settings of the crowd in the second. The measured text can be switched off by a setting, while
 * the second is written regardless.
 */
#include "tools/scenes/crowd/TestUnitPerformanceInfo.h"

#include "client/settings/TestUnitSetting.h"
#include "core/StopWatchMgr.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/ui/Text.h"

using namespace platform;

void TestUnitPerformanceInfo::OnFrame() {
    // Starts at 1, so the first frame already writes.
    timed += Clock::Delta();
    rate.Count();
    if (timed < 1) return;
    timed = 0;
    text.Set(TestUnitSetting::isShowingPerformanceUI ? Measured() : "");

    using namespace TestUnitSetting;
    // CurrentQuallity is the index here, so it has to stay within 0 to 3.
    constexpr const char* kQualities[] = {"하", "중", "상", "최상"};
    text2.Set(Format("유닛랜덤 생성 여부 : {0}\n생성한 유닛 개수 : {1}\n그래픽 퀄리티 : {2}\n", isRandomUnitCreate,
                     CurrentCreateUnitCnt, kQualities[CurrentQuallity]) +
              Format("생성 된 애니메이션 개수 : {0}\n생성 된 애니메이터 개수 : {1}\n", CreateAninationCount,
                     CreateAnimatorCount) +
              Format("애니메이션 실행중 유무 : {0}\n레거시 애니 {1}프레임마다 1번 호출\n그림자 활성화 : {2}\n",
                     isPlayAnimation, LegacyAnimFrameCount, isAllUnitShadows));
}

std::string TestUnitPerformanceInfo::Measured() const {
    using enum ProfilerType;
    const double delta = Clock::Delta();
    // The placeholders are numbered out of order: a delta of 0.02 shows 50 FPS, then 20 ms. A
    // delta of 0 shows 0 FPS instead of dividing by it.
    const std::string rates =
        rate.Text() + Format("\n- FPS 정보2 : ({1:N2} FPS) {0:0.0} DT ms \n", delta * 1000, delta > 0 ? 1 / delta : 0) +
        StopWatchMgr::GetloadingMilliseconds() + "\n";
    if (!isRecording) return rates;
    return rates + Profiler::GetMemoryText() + "[프레임동안 계산된 배치 및 버텍스 개수]\n" +
           Format("Batches :  {0:N0} , Vertices :  {1:N0}\n", Profiler::Sample(Render_Batch),
                  Profiler::Sample(Render_Vertex));
}
