/*
 * Lets the panel and the badges treat the character's places and the guild's alike. Each row of
 * one constant table joins the set's title, badge and configuration rows with functions that read
 * the client's records or send a request, and Of picks the row. A request only reports whether the
 * server agreed; the records change in the answer handlers of PlaceAnswers.cpp.
 */
#include "features/places/PlaceSet.h"

#include "client/model/guild/Guild.h"
#include "client/requests/Growth.h"
#include "rules/guild/MyGuild.h"

namespace {

// Reduces any reply to yes or no, so that requests with different reply types fit the same Task
// pointers. The request is taken by value, so the coroutine owns it while it waits.
PlaceSet::Task Ask(auto sent) {
    const auto reply = co_await std::move(sent);
    co_return bool(reply);
}

// The order matters, as Of uses the comparison as index: GUILD gives row 1, any other tab row 0.
constexpr PlaceSet kSets[] = {
    {eLocalPlaceTab::PERSONAL, eReddotContentsType::PlaceMemory, "MemoryUI_0001", 90001, 90003, 90004,
     [] { return true; }, [] { return true; }, NetData::GetMemoryPositionDatas, NetData::GetMemoryPositionData,
     [](uint32_t slot) { return Ask(MClient::OnReqMemoryPositionRemove(slot)); },
     [](uint32_t slot, std::string name) { return Ask(MClient::OnReqMemoryPositionNameChange(slot, name)); },
     [](uint32_t from, uint32_t to) { return Ask(MClient::OnReqMemoryPositionSlotChange(from, to)); },
     [](uint32_t slot) { return Ask(MClient::OnReqMemoryPositionTeleport(slot)); }},
    {eLocalPlaceTab::GUILD, eReddotContentsType::PlaceMemory_Guild, "MemoryUI_0002", 100038, 100040, 100041,
     UIGuildManager::IsGuildSpecified,
     [] { return UIGuildManager::GetAuthority(GuildAuthorityType::GuildMemoyPositionSet); },
     NetData::GetGuildMemoryPositionDatas, NetData::GetGuildMemoryPositionData,
     [](uint32_t slot) { return Ask(MClient::OnReqGuildMemoryPositionRemove(slot)); },
     [](uint32_t slot, std::string name) { return Ask(MClient::OnReqGuildMemoryPositionNameChange(slot, name)); },
     [](uint32_t from, uint32_t to) { return Ask(MClient::OnReqGuildMemoryPositionSlotChange(from, to)); },
     [](uint32_t slot) { return Ask(MClient::OnReqGuildMemoryPositionTeleport(slot)); }},
};

}  // namespace

const PlaceSet& PlaceSet::Of(eLocalPlaceTab tab) { return kSets[tab == eLocalPlaceTab::GUILD]; }
