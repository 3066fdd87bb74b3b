/*
 * Keeps three sets of records, each looked up by a character's cuid or by name: friends, open
 * friend requests and watched players, together with the counts that belong to friendships.
 * Records enter through the Add functions. The yes-or-no helpers defined here treat a null pointer
 * from a lookup as no match, so one search serves both questions. FriendsUpdate is one signal
 * shared by the three sets and doesn't say which of them changed.
 */
#pragma once
#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/record_character.h"

// Friends, requests for friendship in both directions, and the players whose log-ins the character watches.
namespace NetData {

using FriendDataMsgData = razevazurov_urediv::FriendDataMsg;
using FriendReadyDataMsgData = razevazurov_urediv::FriendReadyDataMsg;
using FriendCountInfoDataMsgData = razevazurov_urediv::FriendCountInfoDataMsg;
using AlertData = razevazurov_urediv::AlertInfo;

// Names are compared as they are, in upper case: hand over the name in upper case.

void AddFriendDataList(const protocol::Shared<FriendDataMsgData>& record);
RecordList<FriendDataMsgData> GetFriendDataMsgs();  // those with a name and a character
RecordList<FriendDataMsgData> GetGamePlayingFriendDataMsgs();
// Finds a friend even when the record has no name yet, whereas GetFriendDataMsgs leaves such a
// record out; the list's size can therefore be smaller than the number of friends.
FriendDataMsgData* GetFriendDataMsg(uint64_t cuid);
FriendDataMsgData* GetFriendDataMsgByNickName(std::string_view NickName);
inline bool IsFriendByCuid(uint64_t cuid) { return GetFriendDataMsg(cuid); }
inline bool HaveFriendDataMsg(uint64_t cuid) { return GetFriendDataMsg(cuid); }
inline bool HaveFriendDataMsgs(std::string_view NickName) { return GetFriendDataMsgByNickName(NickName); }
inline bool HaveFriendDataMsgByNickName(std::string_view NickName) { return GetFriendDataMsgByNickName(NickName); }
bool HaveFriendDataMsgsByStateType(uint32_t StateType);
bool IsFriendMaxCount();
void RemoveFriendDataList(uint64_t targetCuid);
// The type of the second argument picks the overload: a bool sets the online state, a uint32_t the
// character. A plain int such as 1 fits both equally well and doesn't compile.
FriendDataMsgData* RefreshFriendData(uint64_t targetCuid, bool isOnline);
void RefreshFriendData(uint64_t targetCuid, uint32_t characterTid);

void SetFriendCountInfo(const protocol::Shared<FriendCountInfoDataMsgData>& record);
const FriendCountInfoDataMsgData& GetFriendCountInfoDataMsgData();
uint32_t GetFriendTodayDeleteCnt();
void AddFriendCountInfoDataMsgDataTodayDeleteCnt(uint32_t AddTodayDeleteCnt);

void AddFriendReadyList(const protocol::Shared<FriendReadyDataMsgData>& record);
RecordList<FriendReadyDataMsgData> GetFriendReadyDataMsgs();
int GetFriendReadyDataMsgsCnt();
FriendReadyDataMsgData* GetFriendReadyByCuid(uint64_t targetCuid);
FriendReadyDataMsgData* GetFriendReadyDataByNickName(std::string_view NickName);
std::string_view GetFriendReadyNickNameByCuid(uint64_t targetCuid);
inline bool HaveFriendReadyDataMsgs(std::string_view nickName) { return GetFriendReadyDataByNickName(nickName); }
void RemoveFriendReadyListByCuid(uint64_t targetCuid);

void AddAlertList(const protocol::Shared<AlertData>& record);
RecordList<AlertData> GetAlertInfos();
int GetAlertInfosCnt();
AlertData* GetAlertData(uint64_t targetCuid);
// Asks about a state, not a player. A 64-bit cuid passed here would be narrowed to 32 bits and
// compared as a state.
bool HaveAlertData(uint32_t StateType);
bool HaveAlertData(std::string_view NickName);
// Being watched isn't enough: a record whose StateType is 5 is found by GetAlertData, yet the
// answer here is false.
inline bool isAlertUseInfo(uint64_t targetCuid) {
    const AlertData* watched = GetAlertData(targetCuid);
    return watched && watched->StateType == 0;
}
void RemoveAlertByCuid(uint64_t targetCuid);
AlertData* RefreshAlertData(uint64_t targetCuid, bool isOnline);
void RefreshAlertData(uint64_t targetCuid, uint32_t characterTid);

}  // namespace NetData

namespace events {
inline const Event<> FriendsUpdate{"FriendsUpdate"};  // friends, requests or the watched
}
