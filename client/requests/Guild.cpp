/*
 * Sends the three guild requests whose members aren't passed one by one: the first arrives ready
 * made, the second is copied out of a guild's info, and the third takes its target from the guild
 * data that the client keeps.
 */
#include "client/requests/Guild.h"

#include "client/model/guild/Guild.h"

namespace MClient {

Sent<ResCreateGuild> OnReqCreateGuild(protocol::Shared<ReqCreateGuild> guild, OnReply<ResCreateGuild> callBack) {
    return OnSendMessage(std::move(guild), std::move(callBack), kOwning);
}

Sent<ResGuildInfoModify> OnReqGuildInfoModify(const razevazurov_urediv::GuildInfo& guild,
                                              OnReply<ResGuildInfoModify> callBack) {
    auto request = protocol::New<ReqGuildInfoModify>();
    request->JoinType = guild.JoinType;
    request->MarkIconId = guild.MarkIconId;
    request->MarkBackId = guild.MarkBackgroundId;
    request->Notice = guild.Notice;
    request->Introduce = guild.Introduce;
    // No manner is named, so the default of OnSendMessage applies, and not kOwning as in the
    // functions around it.
    return OnSendMessage(std::move(request), std::move(callBack));
}

Sent<ResGuildMasterChange> OnReqGuildMasterChange(OnReply<ResGuildMasterChange> callBack) {
    auto request = protocol::New<ReqGuildMasterChange>();
    // The caller can't choose the target, so the stored guild data has to hold the master before
    // this is called.
    request->TargetCuid = NetData::GetGuildDataMasterCuid();
    return OnSendMessage(std::move(request), std::move(callBack), kOwning);
}

}  // namespace MClient
