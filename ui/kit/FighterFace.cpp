/*
 * Gathers what is known of a player into a Fighter and shows it. FighterOf() reads a contest's
 * record and Myself() the local player's data; ShowFighter() takes the result of either. Empty and
 * zero fields carry meaning on the way: no guild name means no guild, guild level 0 is left out,
 * and server 0 is shown as server 1.
 */
#include "ui/kit/FighterFace.h"

#include <algorithm>

#include "client/model/character/ActorInfo.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"

using platform::Format;

static const ui::LayoutFile markLayout{"GuildMark", R"(
    size  24x24
    fill  0,0  guildMarkBg
    fill  0,0  guildMarkIcon
)"};

void GuildMark::Show(uint32_t backTid, uint32_t markTid) {
    const std::string_view ground = ResourcesLoader::GetGuildMarkSprite(backTid);
    // A backTid that yields no sprite gets the one for no guild mark, so the ground isn't left
    // empty.
    guildMarkBg.SetSprite(ground.empty() ? ResourcesLoader::GetNoneGuildMarkSprite() : ground);
    guildMarkBg.SetGrade(ResourcesLoader::GetGuildMarkTint(backTid));
    // At the layout's 24x24 the sign comes out about 15 wide, so the ground shows around it.
    guildMarkIcon.SetScale(0.62f);
    guildMarkIcon.SetSprite(ResourcesLoader::GetGuildMarkSprite(markTid));
}

// A server_id of 0 is replaced by the player's own server.
Fighter FighterOf(const NetData::BattleCharacterInfoData& who) {
    return {.name = std::string(who.NickName),
            .characterTid = who.CharacterTid,
            .serverId = who.server_id ? uint32_t(who.server_id) : uint32_t(NetData::GetActorBaseInfo()->ServerId),
            .guildName = std::string(who.GuildName),
            .guildBack = who.GuildBackID,
            .guildMark = who.GuildIconID,
            .guildLevel = who.GuildLevel,
            .power = who.BattlePoint};
}

Fighter Myself() {
    Fighter me{.name = std::string(NetData::GetPlayerNickname()), .characterTid = NetData::GetCharInfoCharacterTid()};
    if (const auto& info = NetData::GetActorBaseInfo()) me.serverId = info->ServerId;
    // The total is signed; a negative one cast straight to uint64_t would turn into a huge number.
    me.power = uint64_t(std::max<int64_t>(0, NetData::GetTotalComBatPower()));
    // Without a guild the guild fields keep their empty defaults, which ShowFighter() takes as
    // being in none.
    if (!NetData::GetGuildDataGsn()) return me;
    me.guildName = NetData::GetGuildDataName();
    me.guildBack = NetData::GetGuildDataMarkBackgroundId();
    me.guildMark = NetData::GetGuildDataMarkIconId();
    me.guildLevel = NetData::GetGuildDataLevel();
    return me;
}

void FighterFace::ShowFighter(const Fighter& who) {
    classImage.SetSprite(ResourcesLoader::GetClassIconName(who.characterTid));
    nameText.SetPlain(GameCoreGroupLowData::GetLocaleByTidByNickName(who.name));
    severText.Set(GameCoreGroupLowData::GetServerNameLocaleByTid(who.serverId ? who.serverId : 1));
    const bool isInGuild = !who.guildName.empty();
    guildMark.SetActive(isInGuild);
    guildMark.Show(who.guildBack, who.guildMark);
    // A guild named Wolves reads "Wolves Lv3" at level 3 and just "Wolves" at level 0.
    guildNameText.SetPlain(!isInGuild       ? ""
                           : who.guildLevel ? Format("{0} Lv{1}", who.guildName, who.guildLevel)
                                            : who.guildName);
    battlePowerText.Set(Format("{0:N0}", who.power));
}
