/*
 * Measures a single frame with the guild window open, in a guild of over a hundred members with at
 * least three hundred sales. Member starts a practice game, fills the guild on the server with
 * copies and only then admits the player, so the client receives a guild that is already large.
 * The benchmark then opens one tab, waits for the data and times frames with or without change
 * events.
 */
#include <benchmark/benchmark.h>

#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildStorage.h"
#include "client/requests/Ports.h"
#include "features/guild/panel/UIGuild_GuildPanel.h"
#include "platform/base/Log.h"
#include "practice/TestPractice.h"
#include "practice/game/guild/People.h"
#include "ui/panel/UIMgr.h"

namespace {

constexpr int kMembers = 100, kSales = 300;

// In a guild as large as they get, which sells very much.
struct Member {
    Member() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        // Leaving early keeps isReady false, which the benchmark reports as an error instead of
        // measuring an empty window.
        if (!practice.GoToTown() || !practice.Until([] { return ports::IsInGameActive(); })) return;
        practice::Guild& guild = *practice::Guilds::Of(*practice.server).FindByName("Lantern Watch");
        for (uint64_t cuid = 1'000'000'000; guild.members.size() < kMembers; ++cuid) {
            auto member = protocol::New<razevazurov_urediv::GuildMemberInfo>();
            *member = *guild.members[1];
            // The copy brings its model's Cuid along, so it needs one of its own. Counting starts
            // far above ids such as the player's 1001.
            member->Cuid = cuid;
            guild.members.push_back(member);
        }
        // Copies the first sale, so the guild needs at least one to begin with; each copy gets a
        // new serial to stay distinct.
        while (guild.storage.sales.size() < kSales) {
            auto sale = protocol::New<razevazurov_urediv::GuildStorageSellInfo>();
            *sale = *guild.storage.sales[0];
            sale->GuildStorageSellGsn = practice.server->accounts.NewSerial();
            guild.storage.sales.push_back(sale);
        }
        // The player comes on top of the hundred, so the client has everyone once it counts more
        // than kMembers.
        practice::Admit(*practice.server, guild, {practice.server->accounts.Find(1001)->characters.at(0).get()});
        isReady = practice.Until([] { return NetData::GetGuildMemberDatasCnt() > kMembers; });
    }
    void Frame() { practice.world.Frame(1. / 60); }
    TestPractice practice;
    bool isReady = false;
};

// A frame with the window open, alone and with a change in the guild and its storage: the difference is what that
// costs. Goal: 5 ms.
void FrameOfALargeGuild(benchmark::State& state) {
    Member member;
    if (!member.isReady) return state.SkipWithError("the guild isn't reached");
    UIMgr::OpenPanel<UIGuild_GuildPanel>(eGuildTab(state.range(0)));
    if (!member.practice.Until([] { return NetData::GetGuildStorageSellInfos().size() >= kSales; }))
        return state.SkipWithError("sales are missing");
    member.practice.world.Play(1);
    if (eGuildTab(state.range(0)) == eGuildTab::Storage)
        UIMgr::GetPanel<UIGuild_GuildPanel>()->storagePage.views.Select(1);
    member.practice.world.Play(1);
    for (auto _ : state) {
        // The events are raised inside the timed loop, before every frame, while the data stays
        // the same.
        if (state.range(1)) {
            NetData::TriggerGlobalEvent(GlobalEventType::Guild);
            NetData::TriggerGlobalEvent(GlobalEventType::GuildStorage);
        }
        member.Frame();
    }
}
BENCHMARK(FrameOfALargeGuild)
    ->ArgNames({"tab", "change"})
    ->ArgsProduct({{0, 1, 2, 3}, {0, 1}})
    ->Unit(benchmark::kMillisecond);

}  // namespace
