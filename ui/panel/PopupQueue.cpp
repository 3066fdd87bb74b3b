/*
 * Shows queued popups one at a time from a single routine that looks for work every half second.
 * Adding an entry puts it in line; the routine opens it, waits while its panel shows, and then
 * drops it or tries again. Deleting only marks an entry, and the routine removes it when it gets
 * there. Clearing also stops the routine, so nothing opens until PopupPanelReadyInit starts it
 * again.
 */
#include "ui/panel/PopupQueue.h"

#include <algorithm>
#include <deque>

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/PartyEntry.h"
#include "client/model/guild/GuildRaid.h"
#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "ui/panel/Ports.h"

using platform::Seconds;

namespace {

class PopupQueue : public Immortal<PopupQueue> {
public:
    PopupQueue() = default;
    PopupQueue(const PopupQueue&) = delete;

    struct Entry {
        const UIPathBase* record;
        platform::Callback<void()> open;
        bool isSingleContentsOpen;
        bool isClose = false;
    };

    Entry* Find(const UIPathBase* record) {
        auto found = std::ranges::find(entries, record, &Entry::record);
        return found == entries.end() ? nullptr : &*found;
    }
    void Start() {
        if (!IsRunning("Popups")) Run(ShowInTurn(), "Popups");
    }

    std::deque<Entry> entries;

private:
    static constexpr int kMostTries = 10;

    Entry* Next() {
        if (!ports::IsInGameActive() || entries.empty()) return nullptr;
        if (!(NetData::isSoloMode() || NetData::isPVPMode())) return &entries.front();
        // In solo or PvP mode the first entry allowed there overtakes those ahead of it, which
        // keep their places.
        auto found = std::ranges::find_if(entries, &Entry::isSingleContentsOpen);
        return found == entries.end() ? nullptr : &*found;
    }
    void Drop(const UIPathBase* record) {
        std::erase_if(entries, [&](const Entry& entry) { return entry.record == record; });
    }

    // Each opens once the one before it was dealt with. One that doesn't show is tried again, up to ten times.
    Routine ShowInTurn() {
        int tries = 0;
        for (;; co_await Seconds(0.5)) {
            Entry* entry = Next();
            if (!entry) continue;
            // The record is kept and the entry looked up again after each call or wait, since the
            // queue may change meanwhile and leave the pointer dangling.
            const UIPathBase* record = entry->record;
            if (entry->isClose) {
                Drop(record);
                continue;
            }
            auto open = std::move(entry->open);  // it may add itself again
            open();
            // Put back for another try, unless the popup queued itself again and brought a new
            // callback.
            if ((entry = Find(record)) && !entry->open) entry->open = std::move(open);
            co_await Seconds(0.1);
            while (ports::IsInGameActive() && (entry = Find(record)) && !entry->isClose &&
                   UIMgr::IsEnablePanel(UIMgr::GetRaw(record->Type)))
                co_await Seconds(0.5);
            if (!ports::IsInGameActive() || !(entry = Find(record))) continue;
            // Counting from 0, the first nine passes make 1 to 9 and go round again; the tenth
            // makes 10 and the entry is dropped. A marked entry is dropped without counting.
            if (!entry->isClose && ++tries < kMostTries) continue;
            Drop(record);
            tries = 0;
        }
    }
};

}  // namespace

void UIMgr::AddPopupPanelReady(const UIPathBase* record, bool isSingleContentsOpen, platform::Callback<void()> open) {
    if (!record) return;
    PopupQueue::Entry fresh{record, std::move(open), isSingleContentsOpen};
    if (PopupQueue::Entry* known = PopupQueue::instance()->Find(record))
        *known = std::move(fresh);
    else
        PopupQueue::instance()->entries.push_back(std::move(fresh));
}

void UIMgr::DeletePopupPanelReady(const UIPathBase* record) {
    if (PopupQueue* queue = PopupQueue::Existing())
        if (PopupQueue::Entry* entry = queue->Find(record)) entry->isClose = true;
}

void UIMgr::AllClearPopupPanelReady() {
    if (PopupQueue* queue = PopupQueue::Existing()) {
        queue->entries.clear();
        queue->StopRoutines();
    }
}

void UIMgr::PopupPanelReadyInit() { PopupQueue::instance()->Start(); }

void UIMgr::DungeonAgreeInitClose() {
    constexpr std::string_view kPanel = "DungeonRuneEnterAgreementPanel";
    NetData::dicNotiPartyEnterModeAgreeAck->Clear();
    NetData::dungeonAgreeOpenTime = platform::DateTime();
    // Marked before the panel closes, so that the routine doesn't take the closed panel for one to
    // try again.
    DeletePopupPanelReady(UIPathRecord::GetUIPathBase(kPanel));
    CloseRaw(kPanel, 0);
}

static platform::Bind dungeonAgree{ports::DungeonAgreeInitClose, UIMgr::DungeonAgreeInitClose};
