#pragma once
#include "client/model/social/Party.h"
#include "core/EventListner.h"
#include "platform/math/Vector.h"

class UnitBase;

enum class eMinimapObjectType : uint8_t { MainPlayer, NPC, Boss, Portal, GuildRaid, GuildParty, NormalParty };

struct Record_MiniMapInfo {
    uint64_t UniqueKey = 0;
    bool isView = false;
    std::string_view spriteName;
    eMinimapObjectType type = eMinimapObjectType::MainPlayer;
    platform::Vector3 Position;
    uint32_t channel_id = ~0u;  // of none
};

// What maps show of the stage.
namespace CharacterMgr {

const Record_MiniMapInfo* GetMapMark(uint64_t key);
void AddMapDic(uint64_t key, const Record_MiniMapInfo& mark);
void RemoveMapDic(uint64_t key);
void AddAndUpdateMapItemDic(UnitBase& unit);
void AddAndUpdateMapItemDic(ports::PartyMarker kind, const projectvosk_messages::NotiPartyMemberHPUpdate& member);
bool CreatePortalRecordMinimap(uint32_t teleportPointTid);
void SetPartyItemClear();
void ForgetPartyCheckUnit(uint64_t cuid);
void ClearMapMarks();
inline uint32_t myChannelId = ~0u;

}  // namespace CharacterMgr

namespace events {
inline const Event<> MainPlayerMoveEvent{"MainPlayerMoveEvent"};
inline const Event<Record_MiniMapInfo> ActorMove{"ActorMove"};                // a member of the party
inline const Event<uint64_t> OnMinimapItemAddEvent{"OnMinimapItemAddEvent"};  // or it changed
inline const Event<uint64_t> OnMinimapItemRemoveEvent{"OnMinimapItemRemoveEvent"};
}  // namespace events
