/*
 * Fills the places of many collections one by one: it takes the first piece that fits, sends the
 * request, waits and then looks at the place to see whether it worked. A counter lets the answer
 * handler know that such a run is going on, and the outcome is told once at the end.
 */
#include "features/collection/RegisterAll.h"

#include <optional>

#include "client/requests/Trade.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "rules/items/CollectionPieces.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;

// A count rather than a flag, so that the end of one run doesn't hide another that is still going.
static int running = 0;

bool Collections::IsRegisteringAll() { return running > 0; }

// By its number, because a new sign-in makes all collections anew.
static std::shared_ptr<ItemCollectionItemIconData> PlaceAt(uint32_t collection, size_t index) {
    // Null also stands for a collection that is gone or over, which ends the loop over its places.
    const auto found = GetItemCollectionSlotDataByTid(collection);
    return found && !found->IsOver() && index < found->itemIconData.size() ? found->itemIconData[index] : nullptr;
}

// Takes the list by value: a coroutine keeps its parameters, while a reference could outlive its
// vector across a wait.
platform::Routine Collections::RegisterAll(std::vector<uint32_t> collections) {
    struct Running {
        Running() { ++running; }
        // Runs even if the routine is destroyed in the middle of a wait, so the counter can't get
        // stuck.
        ~Running() { --running; }
    };
    uint64_t added = 0;
    bool hasFailed = false;
    {
        const Running now;
        std::optional<CollectionPieces> pieces;  // until something is given away
        for (const uint32_t collection : collections)
            for (size_t at = 0; const auto place = PlaceAt(collection, at); ++at) {
                if (!pieces) pieces.emplace();
                const auto fitting = pieces->For(*place);
                if (fitting.empty()) continue;
                const SpareItems::Piece piece = fitting[0];
                // The old set would still offer the piece that is now being sent. Places that
                // nothing fits share one set.
                pieces.reset();
                co_await MClient::OnReqRegItemCollection(collection, place->slotId, piece.tid, piece.gsn).Soon();
                // Fetched again, as the collections may have been replaced during the wait. A
                // place that has vanished counts as failed.
                const auto after = PlaceAt(collection, at);
                const bool isFilled = after && after->isRegiste;
                added += isFilled;
                hasFailed |= !isFilled;
            }
    }
    if (added) UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleFormatByTid("Collection_Added", added));
    // Both messages can appear: three added and one failed gives the toast and the refusal. With
    // nothing added and nothing failed, there was nothing to add.
    if (hasFailed || !added) UIMgr::Refuse(hasFailed ? "CommonUI_1433" : said::NothingToAdd);
}
