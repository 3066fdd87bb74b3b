/*
 * Runs a panel's requests as one routine and keeps the panel open until they end. RunBatch wraps
 * the work in Guard, whose Busy object holds the flag that Close checks.
 */
#include "ui/shared/items/BatchPanel.h"

#include "gamedata/lookups/Locale.h"
#include "ui/framework/message/Indicator.h"
#include "ui/framework/message/Messages.h"

void BatchPanel::RunBatch(Routine work) {
    constexpr bool kWhileHidden = true;
    // Work that comes while another batch runs is dropped, not queued.
    if (!isBusy) platform::Routines::Start(Guard(std::move(work)), this, "batch", kWhileHidden);
}

// The flag ends with the routine, however that ends.
Routine BatchPanel::Guard(Routine work) {
    struct Busy {
        explicit Busy(BatchPanel& panel) : panel(panel) { Set(true); }
        ~Busy() { Set(false); }
        void Set(bool to) {
            panel.isBusy = panel.isBlockPrevBtn = to;
            if (panel.coversWhileBusy) UIMgr::EnableIndicatorByServer(to, "batch", 0.5f);
        }
        BatchPanel& panel;
    };
    {
        // The block ends before BatchEnded, so an override finds the panel free and can close it.
        const Busy busy(*this);
        co_await std::move(work);
    }
    BatchEnded();
}

bool BatchPanel::RefuseWhileBusy() const {
    if (isBusy) UIMgr::ShowToastMessage(eToastType::Type_Error, GameCoreGroupLowData::GetLocaleByTid(busyKey));
    return isBusy;
}

void BatchPanel::Close(float delayTime) {
    if (!RefuseWhileBusy()) UIBasePanel::Close(delayTime);
}
