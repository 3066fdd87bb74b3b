// A guild's dungeons: one who may opens them, and for half an hour all members can come and fight the boss.
#include <algorithm>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/Storage.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Spawns.h"
#include "protocol/message_contents.h"
#include "protocol/message_gm.h"
#include "protocol/message_guild.h"
#include "rules/guild/GuildRaids.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;
using enum projectvosk_enum::eServerErrorCode;

namespace practice {

namespace {

// Null means that the guild has never opened this stage. There is one entry for each stage, as
// Open uses an existing one again.
GuildDungeonInfo* Find(const Guild& guild, uint32_t stage) {
    const auto found = std::ranges::find(guild.raids, stage, [](const auto& raid) { return uint32_t(raid->StageId); });
    return found == guild.raids.end() ? nullptr : found->Get();
}

// The server names a dungeon, its only stage and its only step alike.
struct Dungeon {
    const Stage_DungeonTable* row;
    const Stage_DungeonSubTable* step;

    explicit Dungeon(uint32_t tid)
        : row(GameCoreGroupLowData::GetStageDungeonInfoByTid(tid)),
          step(GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(tid)) {
        // After this, row and step are never null, so the code that holds a Dungeon uses them
        // without asking.
        Require(row && step, GameServerError);
    }
    // In milliseconds, like the clock: a ClearTime of 1,800,000 ends the raid half an hour after
    // OpenDT.
    int64_t EndsAt(const GuildDungeonInfo& raid) const { return raid.OpenDT + int64_t(step->ClearTime); }
    // Whether it can be opened again.
    bool IsReset(int64_t opened) const {
        // Takes the moment of opening rather than the raid, so that OnLeave can also ask about the
        // moment before it was put off.
        return ServerTime::ToDatatime(Accounts::Now()) >= UIGuildManager::GetResetDT(row->ResetCycle, row->ResetDay,
                                                                                     row->ResetTime.Get(0),
                                                                                     ServerTime::ToDatatime(opened));
    }
};

struct GuildRun : Instance {
    GuildRun(PracticeServer& server, uint64_t guild, const Dungeon& dungeon, int64_t ends)
        : Instance(server, dungeon.step->DungeonStage), guild(guild), monster(dungeon.step->Boss) {
        waitSeconds = 5;
        // The run lasts until the raid's common end, not for a full term: whoever starts it ten
        // minutes before the end gets 600 seconds. At least one second is left, even if the end
        // passes in the meantime.
        playSeconds = double(std::max<int64_t>(1000, ends - Accounts::Now())) / 1000;
        resultSeconds = GameCoreGroupLowData::ConfigNumber(config::SecondsAfterARaid);
        const auto* row = gamedata::Find<MonsterTable>(monster);
        if (!row) return;
        auto made = MakeMonster(*row, stage->OnGround({}), 180);
        // Id and health are read before the monster is moved into the stage, since made is empty
        // afterwards.
        boss = made->Id();
        health = made->info.HpInfo->CurHp;
        stage->Add(std::move(made));
    }
    void Describe(Player& to) override {
        NotiChangePveModeState notice;
        notice.state_id = projectvosk_enum::ePveModeState(phase);
        to.Send(std::move(notice));
    }
    // All know its end by when it was opened.
    void Wake(double slept) override {
        // The end is derived from OpenDT, so moving that by the time slept gives all members the
        // same new end. Sleeping 90.5 seconds moves it by 90,500 ms, and putOff keeps the sum so
        // that OnLeave can take it back. Once the result is reached, the end no longer matters.
        Instance::Wake(slept);
        Guild* owner = Guilds::Of(server).Find(guild);
        GuildDungeonInfo* raid = owner ? practice::Find(*owner, stage->tid) : nullptr;
        if (!raid || phase >= Phase::Result) return;
        raid->OpenDT = raid->OpenDT + int64_t(slept * 1000);
        putOff += int64_t(slept * 1000);
        TellRaid(server, *owner, raid->StageId);
    }
    // Who slept into a new day in it still has that day's raid.
    void OnLeave(uint64_t) override {
        // Waits for the last member to leave, and concerns only runs that were put off.
        Guild* owner = putOff && Members().empty() ? Guilds::Of(server).Find(guild) : nullptr;
        GuildDungeonInfo* raid = owner ? practice::Find(*owner, stage->tid) : nullptr;
        // Asks with the true moment of opening. If a raid was opened at 23:50, slept through 20
        // minutes and the reset is at midnight, OpenDT says 00:10 and the new day would seem used
        // up; giving back the 20 minutes lets the guild open it again.
        if (!raid || !Dungeon(stage->tid).IsReset(raid->OpenDT - putOff)) return;
        raid->OpenDT = raid->OpenDT - putOff;
        TellRaid(server, *owner, raid->StageId);
    }

    // What it has lost since counts for all who fight it now.
    bool IsDecided() override {
        // A boss that is no longer on the stage counts as dead, with 0 health left.
        Actor* enemy = stage->Find(boss);
        const uint32_t left = enemy && !enemy->IsDead() ? uint32_t(HealthOf(*enemy).CurHp) : 0u;
        if (left < health) {
            std::vector<uint64_t> fighting;
            // At the final blow everyone on the stage counts, whatever their target is.
            for (const auto& [id, actor] : stage->All())
                if (actor->player && (actor->fighting.target == boss || !left)) fighting.push_back(id);
            // Whole division: a loss of 100 among three gives 33 each, and the rest is dropped.
            // With nobody fighting, the loop doesn't run, so there is no division by zero and the
            // loss goes to no one.
            for (const uint64_t cuid : fighting) shares[cuid] += (health - left) / fighting.size();
        }
        // Set after sharing, so each loss is counted once. If the boss heals, this rises too, and
        // later losses count from there.
        health = left;
        return !left;
    }
    void Finish() override {
        // Health is 0 only when the boss is beaten. When time runs out there is no winner, so
        // neither the loot nor the clearing date is written.
        Guild* winner = health ? nullptr : Guilds::Of(server).Find(guild);
        GuildDungeonInfo* raid = winner ? practice::Find(*winner, stage->tid) : nullptr;
        if (!raid) return;
        // A clearing date that isn't before OpenDT is what closes the entrance for the rest of
        // this opening.
        raid->ClearDT = Accounts::Now();
        AddLoot(server, *winner, monster, shares);
        TellRaid(server, *winner, raid->StageId);
    }
    static void TellRaid(PracticeServer& server, const Guild& of, uint32_t stageTid) {
        NotiGuildDungeonInfoUpdate notice;
        for (const auto& raid : of.raids)
            if (raid->StageId == stageTid) notice.listGuildDungeonInfo = {raid};
        TellGuild(server, of, notice);
    }

    // Kept as an id and looked up at each use, because the guild may be gone before the run is
    // over.
    const uint64_t guild;
    const uint32_t monster;
    uint64_t boss = 0;
    // As last seen by IsDecided, which measures the next loss against it.
    uint32_t health = 0;
    int64_t putOff = 0;  // by the machine's sleep
    // Health taken from the boss, by character id. Entries stay when a fighter leaves, so an
    // earlier part in the fight still counts for the loot.
    std::map<uint64_t, uint64_t> shares;
};

// Weak pointers, so this list alone keeps no run alive.
struct GuildRuns {
    std::vector<std::weak_ptr<GuildRun>> all;
};

// Checks neither level, cost nor reset, since both ways to open share it. ClearDT has to go back
// to 0 here, or the last victory could keep the entrance closed. The result refers to the entry in
// guild.raids.
GuildDungeonInfo& Open(Player& player, Guild& guild, const Dungeon& dungeon) {
    GuildDungeonInfo* raid = Find(guild, dungeon.step->DungeonStage);
    if (!raid) {
        raid = &protocol::Add(guild.raids);
        raid->StageId = dungeon.step->DungeonStage;
    }
    raid->Cuid = player.character->Cuid();
    raid->OpenDT = Accounts::Now();
    raid->ClearDT = 0;
    player.Remember();
    return *raid;
}

On<ReqGuildDungeonOpen> open{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildAuthorityType::GuildDungeonOpen);
    const Dungeon dungeon(request.DungeonTid);
    Require(guild.info->Level >= dungeon.row->OpenGuildLevel, Guild_NotEnoughLevel);
    const GuildDungeonInfo* raid = Find(guild, dungeon.step->DungeonStage);
    // Either it was never opened or its reset has passed since; a raid that was won early still
    // has to wait for that.
    Require(!raid || dungeon.IsReset(raid->OpenDT), GameServerError);
    TakeStack(player, dungeon.row->ActiveConditionItem, dungeon.row->ActiveConditionItemCount);
    answer.DeleteItemInfo.Ensure().Tid = dungeon.row->ActiveConditionItem;
    answer.DeleteItemInfo->Cnt = dungeon.row->ActiveConditionItemCount;
    answer.GuildDungeoninfo.Ensure() = Open(player, guild, dungeon);
    GuildRun::TellRaid(player.server, guild, dungeon.step->DungeonStage);
}};
On<ReqGMCommand_ForceGuildDungeonOpen> openForTesters{[](Player& player, auto& request) {
    Require(player.server.isForTesters, LoginError_InvalidParameter);
    // Goes straight to Open, so no level, item or reset is asked for, and a raid that is already
    // open starts its time anew.
    const uint32_t stage = Open(player, OwnGuild(player), Dungeon(request.DungeonTid)).StageId;
    GuildRun::TellRaid(player.server, OwnGuild(player), stage);
}};

On<ReqGuildDungeonEnterMode> enter{[](Player& player, auto& request, auto&) {
    const Guild& guild = OwnGuild(player);
    const Dungeon dungeon(request.DungeonTid);
    const GuildDungeonInfo* raid = Find(guild, dungeon.step->DungeonStage);
    // ClearDT is 0 until the boss is beaten, so it lies before OpenDT just while the fight is
    // still to be won. The end itself is already too late.
    Require(raid && raid->ClearDT < raid->OpenDT && Accounts::Now() < dungeon.EndsAt(*raid), GameServerError);
    auto& runs = player.server.parts.Get<GuildRuns>().all;
    // Expired runs are tested first, as locking one would give null. The search below relies on
    // this clearing when it uses each locked run unchecked.
    std::erase_if(runs, [](const auto& run) { return run.expired() || run.lock()->phase == Instance::Phase::Over; });
    for (const auto& run : runs)
        if (const auto there = run.lock();
            there->guild == guild.Id() && there->stage->tid == dungeon.step->DungeonStage)
            return Join(*there, player);
    // The first member to enter creates the run; those who come later find it above by guild and
    // stage and join it.
    const auto run = std::make_shared<GuildRun>(player.server, guild.Id(), dungeon, dungeon.EndsAt(*raid));
    runs.push_back(run);
    Start(run, {{.cuid = player.character->Cuid()}});
}};

}  // namespace

}  // namespace practice
