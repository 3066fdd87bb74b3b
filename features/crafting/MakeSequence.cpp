// From the press to the results.
#include "client/model/items/Items.h"
#include "client/requests/Trade.h"
#include "features/crafting/MakeRequests.h"
#include "features/crafting/MakingDoors.h"
#include "features/crafting/UIMakingPanel.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "platform/time/Clock.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/Refusals.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "views/items/Departed.h"

using projectvosk_messages::ResMakeItem;

static constexpr uint32_t kGaugeSound = 50501;

// What a make takes whether or not it succeeds.
static std::vector<InvenSlotData> UsedUp(const Crafting::Materials& materials, const auto& list) {
    std::vector<InvenSlotData> things;
    for (size_t at = 0; at < materials.size(); ++at) {
        const MakeItem_MaterialTable& material = *materials[at];
        // Whether these go depends on the outcome, so their absence would prove nothing about the
        // make.
        if (material.FailedMakeKeepChangeType) continue;
        // A stack has no serial to look for, so the item id stands for it, with a count of 1
        // whatever the make takes.
        if (list[at]->Gsns.empty()) things.emplace_back(material.MaterialItemID, 1);
        for (const uint64_t gsn : list[at]->Gsns) things.emplace_back(material.MaterialItemID, 1, gsn);
    }
    return things;
}

// Whoever lost the line over it hears that it was done.
static platform::Task<Reply<ResMakeItem>> TellIfLost(Sent<ResMakeItem> make, Departed areUsed) {
    auto reply = co_await make.Soon();
    // Said only when no good reply came and areUsed still finds the materials gone. Both
    // parameters are taken by value, so they live in the coroutine across the wait.
    if (areUsed(reply) && !reply) UIMgr::Say("Crafting_Done");
    co_return reply;
}

Routine UIMakingPanel::Make() {
    constexpr double kGauge = 3, kFull = 0.4;  // seconds
    // Read once, so that fetching, checks and request agree on the number even if the amount is
    // changed during a wait.
    const uint32_t times = uint32_t(makingAmount.Count());
    progressBarImage.Set(0);  // full since the last make
    if (const Crafting::Fetch fetch = Crafting::FetchFor(materials, times, spare); !fetch.items.empty()) {
        if (!UILogic::Passes(Crafting::WhyNotFetch(fetch))) co_return;
        // Cleared first, or the success of an earlier fetch would pass for this one if no reply
        // arrives.
        isFetched = false;
        fetching.Run([&] { return MClient::OnReqStorageToInven(fetch.items); },
                     [this](const auto& reply) { isFetched = bool(reply); });
        // The request refers to fetch, which lives until the end of this if, so the wait has to
        // stay inside it.
        co_await platform::Until([this] { return !fetching; });
        if (!isFetched) co_return;
    }
    if (Crafting::TimesOf(materials, spare) < times) co_return;  // something was used meanwhile
    const bool isTooHeavy = Crafting::IsTooHeavy(*recipe, materials),
               canPay = GoodsInfo::HasCountCp(uint64_t(recipe->CostItemCount) * times);
    // Both reasons are told before leaving, not just the first.
    if (isTooHeavy) UIMgr::Refuse(said::TooMuchToCarry);
    if (!canPay) UIMgr::Refuse("CommonUI_1170");
    if (isTooHeavy || !canPay) co_return;

    // Ties flag and sound to a scope: the destructor turns them off however the block is left,
    // also when the coroutine is destroyed during a wait.
    struct Filling {
        explicit Filling(UIMakingPanel& panel) : panel(panel) { Set(true); }
        ~Filling() { Set(false); }
        void Set(bool on) {
            panel.isFilling = on;
            panel.RefreshLater();
            on ? SoundMgr::instance()->PlayAudio(kGaugeSound) : SoundMgr::instance()->OnStopBySoundTid(kGaugeSound);
        }
        UIMakingPanel& panel;
    };
    {
        const Filling filling(*this);
        for (const double start = platform::Clock::Time(); platform::Clock::Time() < start + kGauge;) {
            co_await platform::NextFrame();
            // The clock is read again after the frame, so the last step reaches or passes 3
            // seconds and the gauge ends full. At 1.5 seconds it stands at half.
            progressBarImage.Set(platform::Clock::Time() - start, kGauge);
        }
        co_await platform::Seconds(kFull);
    }
    Ask(times);
}

void UIMakingPanel::Ask(uint32_t times) {
    // More than 3 seconds have passed since the last check, so what is owned is read and counted
    // again before anything is sent.
    spare = SpareItems();
    if (Crafting::TimesOf(materials, spare) < times) return UIMgr::Refuse(said::CraftingStopped);
    // The gauge stays full until the answer is there.
    const auto list = Crafting::ListOf(materials, times, spare);
    // The first function refers to the local times and list, so it has to be called before Ask
    // returns. The second runs on the answer and holds just the panel.
    asking.Run(
        [&] { return TellIfLost(MClient::OnReqMakeItem(recipe->TID, list, times), Departed(UsedUp(materials, list))); },
        [this](const auto& reply) {
            // Reset before the reply is looked at, so a failed request goes back to 1 make as
            // well.
            isReplaced = false;
            makingAmount.Set(1);
            if (!reply) return;
            std::vector<Crafting::Result> results;
            for (const auto& each : reply->Result) results.push_back(Crafting::ResultOf(*recipe, *each));
            UIMgr::OpenPanel<UIMakingResultPanel>(std::move(results));
        });
}

void UIMakingPanel::StopMaking() {
    if (!making.IsRunning()) return;
    making.Stop();
    UIMgr::Refuse(said::CraftingStopped);
}

// Make ends without waiting for the answer, so a request can be under way when there is no gauge
// left to stop.
bool UIMakingPanel::RefuseWhileAsking() const {
    if (asking) UIMgr::Refuse("CommonUI_1171");
    return bool(asking);
}
