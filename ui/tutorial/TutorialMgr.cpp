#include "ui/tutorial/TutorialMgr.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "platform/base/Log.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/OpenContent.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialPanel.h"

using enum eTutorialReadyEventType;
using platform::Log;

class NewEquipmentAlarm;

namespace {

constexpr uint32_t kVoice = 1000;  // the sound channel of its texts
constexpr double kBetweenSteps = 0.03;

bool IsSame(std::string_view target, const ports::TutorialInput& input) {
    const auto* name = std::get_if<std::string_view>(&input);
    return name && *name == target;
}

// Without a scene there is no tutorial either, and asking must not make its manager.
TutorialMgr* Running() {
    TutorialMgr* manager = TutorialMgr::Existing();
    return manager && manager->IsActive() ? manager : nullptr;
}

const platform::Bind binds[] = {
    {ports::IsTutorialActive, [] { return Running() != nullptr; }},
    {ports::StartTutorial, [](uint32_t group) { TutorialMgr::instance()->StartTutorial(group); }},
    {ports::EndTutorial,
     [] {
         if (TutorialMgr* manager = Running()) manager->EndTutorial();
     }},
    {ports::CallTutorialInputData, [](int32_t event, ports::TutorialInput input) {
         if (TutorialMgr* manager = Running())
             manager->CallTutorialInputData(eTutorialReadyEventType(event), std::move(input));
     }}};

}  // namespace

eTutorialReadyEventType TutorialMgr::GetCurrentTutorialReadyEventType() const {
    const TutorialStep* step = run ? run->Step() : nullptr;
    return step ? step->ready : NoneEvent;
}

void TutorialMgr::StartTutorial(uint32_t group) {
    const TutorialScript* script = TutorialScript::Find(group);
    if (!script || run) {
        Log::Error("TutorialMgr", script ? "group {} has to wait for {}" : "there is no group {}", group,
                   CurrentGroup());
        return;
    }
    run.emplace(*script);
    completed = 0;
    if (run->rows.size() != script->rows || (script->mayStart && !script->mayStart(*run))) {
        Log::Info("TutorialMgr", "group {} can't begin now", group);
        run.reset();
        return;
    }
    PreparePanel();
    EventListner::TriggerEvent(events::StartTutorial, group);
    NextStep();
}

void TutorialMgr::PreparePanel() {
    ports::CloseHudMenu();
    ports::CloseHudPopups();
    UIMgr::PanelsAllCloseExceptionMutePrev();
    UIMgr::OpenPanelUnder<TutorialPanel>(UIMgr::GetUIMessageFrameParent());
}

void TutorialMgr::EndTutorial(uint32_t group) {
    if (!run) return;
    if (group && group != CurrentGroup()) {
        Log::Error("TutorialMgr", "group {} doesn't run, but {}", group, CurrentGroup());
        return;
    }
    run.reset();
    StopRoutines();
    SoundMgr::instance()->OnStop(kVoice);
    UIMgr::Close<TutorialPanel>();
    UIMgr::Close<NewEquipmentAlarm>();
    EventListner::TriggerEvent(events::TutorialEnded);
}

void TutorialMgr::CallTutorialInputData(eTutorialReadyEventType type, ports::TutorialInput input) {
    const TutorialStep* step = run ? run->Step() : nullptr;
    if (!step || step->ready != type) return;
    const auto fits = [&] {
        switch (type) {
            case ButtonClk:
            case CustomEventMsg:
            case OpenPanel:
                return IsSame(step->target, input);
            case SelectItem:
                return std::get_if<uint64_t>(&input) && std::get<uint64_t>(input) == run->item;
            case CustomEventUpdate:
                return false;
            default:
                return true;
        }
    };
    if (fits()) Complete(run->stepNumber, kBetweenSteps);
}

// Several may tell of the same end; the first counts.
void TutorialMgr::Complete(int stepNumber, double delay) {
    if (!run || stepNumber != run->stepNumber || stepNumber <= completed) return;
    completed = stepNumber;
    if (auto panel = UIMgr::GetPanel<TutorialPanel>()) panel->Hold();
    Run(GoOn(stepNumber, delay));
}
platform::Routine TutorialMgr::GoOn(int stepNumber, double delay) {
    if (delay > 0) co_await platform::Seconds(delay);
    if (run && run->stepNumber == stepNumber) NextStep();
}

void TutorialMgr::NextStep() {
    SoundMgr::instance()->OnStop(kVoice);
    ++run->stepNumber;
    const TutorialStep* step = run->Step();
    if (!step) return EndTutorial();
    const Quest_TutorialTable* row =
        step->row >= 0 && size_t(step->row) < run->rows.size() ? run->rows[size_t(step->row)] : nullptr;
    const bool hasText = row && row->TutorialDes != "0";
    if (auto panel = UIMgr::GetPanel<TutorialPanel>())
        panel->Show(*step, hasText ? GameCoreGroupLowData::GetLocaleByTid(row->TutorialDes) : std::string_view());
    if (row && row->Sound) SoundMgr::instance()->PlayAudio(row->Sound);
    if (step->ready == CustomEventUpdate) Run(Act(run->stepNumber));
    if (step->ready == NoneEvent) Complete(run->stepNumber);
}
platform::Routine TutorialMgr::Act(int stepNumber) {
    if (const auto act = run->Step()->act) co_await act(*run);
    Complete(stepNumber);
}

void TutorialMgr::OnStageLoaded() {
    if (!run) return;
    if (!run->NpcSelectTid) return EndTutorial();
    PreparePanel();
    Complete(run->stepNumber);
}
void TutorialMgr::OnNpcShows(uint32_t npcTid) {
    if (isContainsNPCTalkTutorial(npcTid)) Complete(run->stepNumber);
}
