#pragma once
#include <string_view>

#include "gamedata/Types.h"
#include "platform/base/Bound.h"

// What one does with a party, from wherever it is offered. What can't be is told before the server is asked.
namespace UIPartyManager {

// The button that enters a content. Its leader needs a party of that size with that goal, or is asked whether to go on.
struct Entry {
    eContentsType type{};
    uint32_t dungeonTid = 0, subTid = 0;  // Stage_Dungeon; its Stage_DungeonSub, or the tower's floor or boss's stage
    int partyMinCnt = 0;
    uint32_t orderValue = 0;  // a floor of the proving tower
};
void OnClickBtn_Entry(const Entry& entry);
// The button beside it: founds a party with that goal, or shows the own one.
void OnClickBtn_Party(uint32_t partyTid);

// Who has no party yet may found one first, where `checkHasParty` says so; then he invites anew.
// `TellInvited` is what most show then.
void DoRequestInvitePartyMember(std::string_view nickName, bool checkHasParty, platform::Bound<void()> invited = {});
platform::Bound<void()> TellInvited(std::string_view nickName);
void DoRequestPartyLeave();

enum class PartyType : uint8_t { Normal_Party = 1, Raid_Party };
void OnOpenTeleportPopup(uint64_t cuid, PartyType type, uint32_t guildRaidPartyIndex = 0);
void MoveToPartyMember(uint64_t cuid);

// A party that comes to a new stage takes no more neighbours by itself; its goal stays.
void CheckHasPartyNChangeBotInvite();

}  // namespace UIPartyManager
