/*
 * Leads a tutorial run from step to step until none is left. StartTutorial makes the run and opens
 * the panel, and NextStep shows a step and then waits for input, runs its act or completes it at
 * once. Each of these ways meets in Complete, which holds the panel and lets GoOn call NextStep
 * again. Routines carry the number of the step they were started for and compare it with the run,
 * so one that comes late changes nothing. EndTutorial drops the run, which is what marks the
 * manager as idle.
 */
#include "ui/tutorial/TutorialMgr.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "rules/quest/QuestEvents.h"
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
constexpr double kPatience = 10;  // seconds in which nothing happens
constexpr double kWalk = 60;      // seconds that a character may need to get somewhere

// Input that holds something other than a name never matches.
bool IsSame(std::string_view target, const ports::TutorialInput& input) {
    const auto* name = std::get_if<std::string_view>(&input);
    return name && *name == target;
}

// Without a scene there is no tutorial either, and asking must not make its manager.
TutorialMgr* Running() {
    TutorialMgr* manager = TutorialMgr::Existing();
    return manager && manager->IsActive() ? manager : nullptr;
}

// What other code reaches through the ports. Only the start may create the manager; the other
// calls go through Running and do nothing when no tutorial is active.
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

// NoneEvent has two meanings here: nothing runs, or the step waits for nothing. IsActive tells
// them apart.
eTutorialReadyEventType TutorialMgr::GetCurrentTutorialReadyEventType() const {
    const TutorialStep* step = run ? run->Step() : nullptr;
    return step ? step->ready : NoneEvent;
}

void TutorialMgr::StartTutorial(uint32_t group) {
    const TutorialScript* script = TutorialScript::Find(group);
    // A running group isn't replaced. With group 3 running, a call for 5 logs that 5 has to wait
    // for 3 and changes nothing.
    if (!script || run) {
        Log::Error("TutorialMgr", script ? "group {} has to wait for {}" : "there is no group {}", group,
                   CurrentGroup());
        return;
    }
    // The run is made before the checks because mayStart works on it. The completed number goes
    // back to 0 with it, or the new run's first steps would count as done.
    run = std::make_shared<TutorialRun>(*script);
    completed = 0;
    // Steps name their texts by position, so a script that expects a number of rows is refused
    // when the table has more or fewer. A 0 in the script skips that check.
    if ((script->rows && run->rows.size() != script->rows) || (script->mayStart && !script->mayStart(*run))) {
        Log::Info("TutorialMgr", "group {} can't begin now", group);
        run.reset();
        return;
    }
    // The panel has to be open before NextStep, since ShowStep shows nothing without it.
    PreparePanel();
    EventListner::TriggerEvent(events::StartTutorial, group);
    NextStep();
}

void TutorialMgr::PreparePanel() {
    ports::CloseHudMenu();
    ports::CloseHudPopups();
    UIMgr::PanelsAllCloseExceptionMutePrev();
    EventListner::TriggerEvent(events::OnQuestNormalTabClickEvent);
    UIMgr::OpenPanelUnder<TutorialPanel>(UIMgr::GetUIMessageFrameParent());
}

void TutorialMgr::EndTutorial(uint32_t group) {
    if (!run) return;
    if (group && group != CurrentGroup()) {
        Log::Error("TutorialMgr", "group {} doesn't run, but {}", group, CurrentGroup());
        return;
    }
    // The run goes first: if closing a panel or a listener calls back in here, it finds no run and
    // returns at the top.
    run.reset();
    StopRoutines();
    SoundMgr::instance()->OnStop(kVoice);
    UIMgr::Close<TutorialPanel>();
    UIMgr::Close<NewEquipmentAlarm>();
    // Comes last, so a listener finds the panels closed and may start the next group.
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
                // The script's target says which of the two item ids kept in the run is meant.
                return std::get_if<uint64_t>(&input) &&
                       std::get<uint64_t>(input) == (step->target == kSecondPick ? run->second : run->item);
            // Such a step ends through Act, never through reported input.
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
    // Turns away reports for another step and second reports for this one. When step 4 is told
    // twice, the first sets completed to 4 and the second fails on 4 <= 4.
    if (!run || stepNumber != run->stepNumber || stepNumber <= completed) return;
    completed = stepNumber;
    // Held before the wait, so a press in between can't count for the step that is over.
    if (auto panel = UIMgr::GetPanel<TutorialPanel>()) panel->Hold();
    Run(GoOn(stepNumber, delay));
}
platform::Routine TutorialMgr::GoOn(int stepNumber, double delay) {
    if (delay > 0) co_await platform::Seconds(delay);
    // Whoever holds the stick walks for as long as he likes.
    while (ui::Screen::Main() && ui::Screen::Main()->IsPointerDown()) co_await platform::NextFrame();
    // The run may have ended or moved on during the waits, so it is checked again.
    if (run && run->stepNumber == stepNumber) NextStep();
}

void TutorialMgr::NextStep() {
    SoundMgr::instance()->OnStop(kVoice);
    const TutorialStep* step;
    do {
        // The number goes up at least once. Each isLeftOut is asked only when its step is reached,
        // so it can depend on what earlier steps stored in the run.
        ++run->stepNumber;
        step = run->Step();
    } while (step && step->isLeftOut && step->isLeftOut(*run));
    if (!step) return EndTutorial();
    ShowStep();
    if (const Quest_TutorialTable* row = run->Text(); row && row->Sound) SoundMgr::instance()->PlayAudio(row->Sound);
    // The watcher runs beside the act, because an act that waits for something in the game may
    // never return.
    if (step->ready == CustomEventUpdate) {
        Run(EndWhenStuck(run->stepNumber));
        Run(Act(run->stepNumber));
    }
    if (step->ready == NoneEvent) Complete(run->stepNumber);
}
void TutorialMgr::ShowStep() {
    const Quest_TutorialTable* row = run->Text();
    // The table writes "0" where a row has no text. An empty text makes the panel hide its note.
    const bool hasText = row && row->TutorialDes != "0";
    if (auto panel = UIMgr::GetPanel<TutorialPanel>())
        panel->Show(*run->Step(), hasText ? GameCoreGroupLowData::GetLocaleByTid(row->TutorialDes) : std::string_view(),
                    run->NpcSelectTid);
}

platform::Routine TutorialMgr::Act(int stepNumber) {
    const std::shared_ptr<TutorialRun> mine = run;  // what the act does may end it
    if (const auto act = mine->Step()->act) co_await act(*mine);
    // Another pointer, or none, means that this run was ended while the act waited; its result no
    // longer matters.
    if (run != mine) co_return;
    if (run->isLost) co_return EndTutorial();
    Complete(stepNumber);
}
// Nobody sits in the dark: it ends when the character neither walks nor travels, or only hunts, and what the step waits
// for doesn't come.
platform::Routine TutorialMgr::EndWhenStuck(int stepNumber) {
    platform::Vector3 place;
    // Two clocks. Walking restarts the first, so standing still for more than 10 seconds ends the
    // run. The second isn't restarted by walking, so a character that hunts back and forth is
    // stopped after 60.
    double stillSince = platform::Clock::Time(), thereSince = stillSince;
    while (run && run->stepNumber == stepNumber && completed < stepNumber) {
        const double now = platform::Clock::Time();
        const ports::MainPlayer player = ports::GetMainPlayer();
        // While a run that travels or leads to a person is out of the game, as between stages,
        // both clocks stand still.
        if (!ports::IsInGameActive() && (run->travels || run->NpcSelectTid)) stillSince = thereSince = now;
        if (Distance(player.position, place) > 0.01f) {
            stillSince = now;
            place = player.position;
        }
        if (now - stillSince > kPatience || now - thereSince > kWalk) co_return EndTutorial();
        co_await platform::NextFrame();
    }
}

void TutorialMgr::OnStageLoaded() {
    if (!run) return;
    if (!run->NpcSelectTid && !run->travels) return EndTutorial();
    PreparePanel();
    // PreparePanel has closed and opened panels, so the step must be shown again. If it is
    // completed already, GoOn brings the next one instead.
    if (run->Step() && completed < run->stepNumber) ShowStep();
}
