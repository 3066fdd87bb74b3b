// What strengthens all members: skills that the guild enhances and activates out of its storage, and its points.
#include <algorithm>

#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/Storage.h"
#include "protocol/message_guild.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using namespace razevazurov_urediv;
using enum eServerErrorCode;
using enum GuildAuthorityType;

namespace {

// The skills that work on a character because of its guild, kept with it, since stats are asked of it alone.
struct FromGuild {
    static constexpr std::string_view kName = "guild's effects";
    std::vector<uint32_t> skills;
    void Keep(Keeper& keep) { keep("skills", skills); }
};

// Reads just the list that strengthen last put on the character, never the guild itself. Each
// skill is followed through its abilities to their options, and the fixed value at index 0 is
// added to the stat that the option names. A tid without a row is skipped.
StatSource effects{[](const Character& character, AddedStats& stats) {
    // Get is called on the character's kept data, which is const here, hence the cast. The list is
    // read and not changed.
    for (const uint32_t tid : const_cast<Character&>(character).kept.Get<FromGuild>().skills)
        if (const Skill_InfoTable* skill = GetSkillInfoByTid(tid))
            for (const uint32_t call : skill->CallAbility)
                if (const Skill_AbilityTable* ability = GetSkillAbilityByTid(call))
                    for (const uint32_t value : ability->AbilityValue)
                        if (const auto* option = GetSkillAbilityOptionByTid(value))
                            stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
}};

// The buff for the members' summed points comes first, then the activated skills in the guild's
// own order. Strengthen compares whole lists, so the order has to stay the same from one call to
// the next.
std::vector<uint32_t> SkillsThatWork(const Guild& guild) {
    std::vector<uint32_t> skills;
    uint32_t points = 0;
    for (const auto& member : guild.members) points += member->GuildPoint;
    if (const Guild_PointBuffTable* buff = GetGuildPointBuffDataByGuildPoint(points)) skills.push_back(buff->Buff);
    // A skill that was never activated has kNoDate and does not count. One whose time has run out
    // drops off here by itself, with its record and level left as they are.
    for (const auto& skill : guild.skills)
        if (const Guild_SkillTable* row = GetGuildSkillByGroupAndStep(skill->SkillGroup, skill->SkillLevel);
            row && skill->ExpireDT != kNoDate && skill->ExpireDT > Accounts::Now())
            skills.push_back(row->GuildSkill);
    return skills;
}

// Stats are told again just when the list differs from the one kept. Whoever has left a guild gets
// an empty list, which takes the effects away on the next pass.
Tick strengthen{1, [](PracticeServer& server, double) {
                    for (Player* player : server.game.Players()) {
                        const Guild* guild = GuildOf(*player);
                        auto now = guild ? SkillsThatWork(*guild) : std::vector<uint32_t>();
                        auto& kept = player->character->kept.Get<FromGuild>().skills;
                        if (kept == now) continue;
                        kept = std::move(now);
                        TellStats(*player);
                    }
                }};

// Finds the guild's record of this skill group or begins one. The group needs a row, and the
// members' points together must reach what it asks: with 300 and 450 points, a group that opens at
// 700 is open and one at 800 is refused.
GuildSkillInfo& SkillOf(Guild& guild, uint32_t group) {
    const Guild_SkillInfoTable* row = GetGuildSkillInfoByGuildSkillGroup(group);
    uint32_t points = 0;
    for (const auto& member : guild.members) points += member->GuildPoint;
    Require(row && points >= row->OpenSkillGuildPoint, NotEnoughGuildPoint);
    for (const auto& skill : guild.skills)
        if (skill->SkillGroup == group) return *skill;
    auto& skill = protocol::Add(guild.skills);
    skill.SkillGroup = group;
    // Without a date the new skill counts as not active, both in SkillsThatWork and in activate.
    skill.ExpireDT = kNoDate;
    return skill;
}
// Call it after SkillOf has returned for the same group: the result of the search is dereferenced
// without a check, so the record must already be there.
Shared<GuildSkillInfo> Share(const Guild& guild, uint32_t group) {
    return *std::ranges::find_if(guild.skills, [=](const auto& skill) { return skill->SkillGroup == group; });
}

On<ReqGetGuildSkill> skills{
    [](Player& player, auto&, auto& answer) { answer.GuildSkillInfos = OwnGuild(player).skills; }};

// To the next step, if it succeeds. It is paid in any case.
On<ReqGuildSkillEnchant> enchant{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildSkillEnchant);
    GuildSkillInfo& skill = SkillOf(guild, request.GuildSkillGroup);
    const Guild_SkillTable* now = GetGuildSkillByGroupAndStep(skill.SkillGroup, skill.SkillLevel);
    // The costs and the chance stand in the row of the present step, but the next step must exist
    // too. At the last step this refuses before anything is paid.
    Require(now && GetGuildSkillByGroupAndStep(skill.SkillGroup, skill.SkillLevel + 1), EnchantDataNotFound);
    // Looks at each cost before the next loop takes the first one, so that a shortage of the
    // second item does not cost the guild the first.
    for (size_t i = 0; i < now->EnchantCostID.size(); ++i)
        Require(CountInStorage(guild, now->EnchantCostID[i]) >= now->EnchantCostCnt.Get(i),
                Guild_StorageNotEnoughStackItem);
    for (size_t i = 0; i < now->EnchantCostID.size(); ++i)
        answer.GuildStorageItemInfos.push_back(
            TakeFromStorage(guild, now->EnchantCostID[i], now->EnchantCostCnt.Get(i)));
    constexpr int kCertain = 10'000;
    // The rate counts in ten-thousandths: with 2'500 the level rises if the draw is below 2'500,
    // about one time in four. The costs are already gone by now.
    if (platform::Random::Range(0, kCertain) < int(now->EnchantSuccessRate)) skill.SkillLevel = skill.SkillLevel + 1;
    answer.GuildSkillInfo = Share(guild, request.GuildSkillGroup);
    player.Remember();
}};

On<ReqGuildSkillActive> activate{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildSkillActive);
    GuildSkillInfo& skill = SkillOf(guild, request.GuildSkillGroup);
    const Guild_SkillTable* row = GetGuildSkillByGroupAndStep(skill.SkillGroup, skill.SkillLevel);
    Require(row, EnchantDataNotFound);
    // A running skill can't be prolonged. It may be activated again from the moment its end is
    // reached, which is also when SkillsThatWork stops counting it.
    Require(skill.ExpireDT == kNoDate || skill.ExpireDT <= Accounts::Now(), Guild_SkillAlreadyActive);
    for (size_t i = 0; i < row->ActiveCostID.size(); ++i)
        answer.GuildStorageItemInfo = TakeFromStorage(guild, row->ActiveCostID[i], row->ActiveCostCnt.Get(i));
    skill.ExpireDT = Accounts::Now() + int64_t(row->GuildSkillDurationTime);
    answer.GuildSkillInfo = Share(guild, request.GuildSkillGroup);
    player.Remember();
    NotiGuildSkillActive notice;
    notice.GuildSkillInfo = answer.GuildSkillInfo;
    TellGuild(player.server, guild, notice);
}};

}  // namespace
