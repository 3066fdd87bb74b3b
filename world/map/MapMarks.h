#pragma once
#include <optional>

#include "client/model/social/Party.h"
#include "core/EventListner.h"
#include "platform/base/OrderedMap.h"
#include "platform/math/Vector.h"

class UnitBase;

enum class eMinimapObjectType : uint8_t { MainPlayer, NPC, Boss, Portal, GuildRaid, GuildParty, NormalParty };

struct Record_MiniMapInfo {
    uint64_t UniqueKey = 0;  // a member's character, a person's actor, a portal's point
    eMinimapObjectType type = eMinimapObjectType::MainPlayer;
    platform::Vector3 Position;
    bool isView = false;
    std::string_view spriteName{};  // of people and portals
    uint32_t channel_id = ~0u;      // of none
};

// What maps show of the stage: people, portals, and the members of the player's party or raid, wherever they are.
namespace CharacterMgr {

const Record_MiniMapInfo* GetMapMark(uint64_t key);
const platform::OrderedMap<uint64_t, Record_MiniMapInfo>& MapItemDic();

void AddMapDic(const Record_MiniMapInfo& mark);
void RemoveMapDic(uint64_t key);
void AddAndUpdateMapItemDic(UnitBase& unit);
void AddAndUpdateMapItemDic(eMinimapObjectType kind, const projectvosk_messages::NotiPartyMemberHPUpdate& member);
void ClearMapMarks();
void ListenForMarks();  // to the party and to who moves, from the start of a stage on
inline uint32_t myChannelId = ~0u;

}  // namespace CharacterMgr

namespace events {
inline const Event<> MainPlayerMoveEvent{"MainPlayerMoveEvent"};
inline const Event<Record_MiniMapInfo> ActorMove{"ActorMove"};                // a member, or its kind changed
inline const Event<uint64_t> OnMinimapItemAddEvent{"OnMinimapItemAddEvent"};  // or it changed
inline const Event<uint64_t> OnMinimapItemRemoveEvent{"OnMinimapItemRemoveEvent"};
}  // namespace events
