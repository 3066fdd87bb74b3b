// The guild that stands over players' heads.
#include "client/model/guild/Guild.h"
#include "client/receive/RecvHandler.h"
#include "features/guild/answers/GuildAnswers.h"
#include "protocol/message_world.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using projectvosk_messages::NotiUpdateGuild;

// Also for those who are still on their way into the world.
static void Change(uint64_t actorId, auto change) {
    UnitBase* unit = CharacterMgr::GetUnit(actorId);
    // A unit in the world is changed directly, one still waiting through the data it will enter
    // with. If neither is known, nothing happens.
    const auto info = unit ? unit->GetActorBaseInfo() : CharacterMgr::WaitingUnit(actorId);
    if (!info) return;
    change(*info);
    // Only a unit that is already in the world has a name on screen to redraw.
    if (unit) unit->OnRefreshUnitNameUI(eUnitNameRefreshType::GuildNameUpdate);
}

void ShowGuild(uint64_t actorId, const GuildOfUnit& guild) {
    // Sets the guild only; the union's fields keep what they had.
    Change(actorId, [&](auto& info) {
        info.GuildGsn = guild.gsn;
        info.GuildName = guild.name;
        info.GuildIconId = guild.icon;
        info.GuildBackId = guild.background;
    });
}

void ShowOwnGuild() {
    // The model may know the guild before the player's own unit exists, and then there is nothing
    // to show it over.
    if (!CharacterMgr::m_MainPlayer) return;
    const NetData::GuildData& guild = NetData::GetGuildData();
    ShowGuild(CharacterMgr::m_MainPlayer->GetSuid(),
              {uint32_t(guild.Gsn), guild.MarkIconId, guild.MarkBackgroundId, guild.Name});
}

static RecvHandler::On<NotiUpdateGuild> updated{[](NotiUpdateGuild& notice) {
    Change(notice.TargetActorOID, [&](auto& info) {
        // A guild id of 0 clears the name. Otherwise a notice without a name leaves the old one
        // standing, while the icon and background are taken over in any case.
        if (!notice.GuildGsn)
            info.GuildName = "";
        else if (notice.GuildName.Specified())
            info.GuildName = notice.GuildName;
        info.GuildGsn = uint32_t(notice.GuildGsn);
        info.GuildIconId = uint32_t(notice.GuildIconID);
        info.GuildBackId = uint32_t(notice.GuildBackID);
        info.UnionGsn = uint32_t(notice.UnionGsn);
        info.UnionName = notice.UnionName;
    });
}};
