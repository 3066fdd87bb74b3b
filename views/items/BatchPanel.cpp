/*
 * Runs a routine for a panel and marks the panel busy until it ends. Both ways to start wrap the
 * work in Guard, which sets and clears the flag that Close and the back key ask for.
 */
#include "views/items/BatchPanel.h"

#include "startup/core/GameCoreManager.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/message/Indicator.h"
#include "ui/message/Messages.h"

using platform::Routines;

void BatchPanel::RunBatch(Routine work) {
    constexpr bool kWhileHidden = true;
    if (!isBusy) Routines::Start(Guard(this, std::move(work)), this, "batch", kWhileHidden);
}

static Routine EndOutsideTheWorld(platform::RoutineHandle batch) {
    // Wakes when the batch is over or the game is in its login state, whichever comes first.
    co_await platform::Until(
        [&batch] { return !batch.IsRunning() || FSM_SceneState::instance()->Current_State() == _STATE::LOGIN; });
    batch.Stop();
}

void BatchPanel::RunToTheEnd(Routine work) {
    // Being static, it is shared by all panels: a batch started by one makes the others refuse.
    static platform::RoutineHandle running;  // maybe of a panel that is gone
    if (isBusy || running.IsRunning()) return TellBusy();
    running = Routines::Start(Guard(this, std::move(work)));
    Routines::Start(EndOutsideTheWorld(running));
}

// The flag ends with the routine, however that ends.
Routine BatchPanel::Guard(platform::Ref<BatchPanel> panel, Routine work) {
    struct Busy {
        // Whether to cover is copied, because the cover must also be lifted when the panel is gone
        // by then.
        explicit Busy(const platform::Ref<BatchPanel>& panel) : panel(panel), covers(panel->coversWhileBusy) {
            Set(true);
        }
        ~Busy() { Set(false); }
        void Set(bool to) {
            if (panel) panel->isBusy = panel->isBlockPrevBtn = to;
            if (covers) UIMgr::EnableIndicatorByServer(to, "batch", 0.5f);
        }
        platform::Ref<BatchPanel> panel;
        bool covers;
    };
    {
        // The inner scope clears the flag before BatchEnded is called, so an override can close
        // the panel there without being refused.
        const Busy busy(panel);
        co_await std::move(work);
    }
    if (panel) panel->BatchEnded();
}

void BatchPanel::TellBusy() const { UIMgr::Refuse(busyKey); }

bool BatchPanel::RefuseWhileBusy() const {
    if (isBusy) TellBusy();
    return isBusy;
}

void BatchPanel::Close(float delayTime) {
    if (!isBusy) return UIBasePanel::Close(delayTime);
    if (!GameCoreManager::IsComingBack()) TellBusy();  // a new connection closes all, not the player
}
