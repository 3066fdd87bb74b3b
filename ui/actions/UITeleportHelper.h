#pragma once
#include "client/requests/Reply.h"
#include "gamedata/table/Row.h"

struct Teleport_PointTable;

enum class eUITeleportMoveType : int32_t { AutoMove, Teleport };

// Sends the player somewhere: on foot within a stage, or by a teleport that costs something. Whoever has a button that
// leads to a place calls this with its row of the teleport table.
//
//     UITeleportHelper::OnUseTeleport(area->TeleportInfo);
namespace UITeleportHelper {

using Done = platform::Bound<void(bool isOnItsWay)>;

// Asks first, with the price, unless told otherwise. A second press within half a second does nothing.
void OnUseTeleport(uint32_t teleportTid, bool isAreaNameShow = false, bool isShowPopup = true,
                   eUITeleportMoveType moveType = eUITeleportMoveType::Teleport, Done done = {});
// Without a question.
void OnServerTeleport(eUITeleportMoveType moveType, uint32_t teleportTid, const Teleport_PointTable* point,
                      Done done = {});

// Another feature's teleport, with all that belongs to one:
//     UITeleportHelper::StartTeloeportEvent(MClient::OnReqTeleportToFriend(cuid));
void StartTeloeportEvent(platform::Task<bool> request);
template <class Answer>
void StartTeloeportEvent(Sent<Answer> request) {
    StartTeloeportEvent([](Sent<Answer> request) -> platform::Task<bool> {
        const auto reply = co_await request;
        co_return bool(reply);
    }(std::move(request)));
}

// Whether a quest's place is so near that walking is better than paying, or that nothing needs to be done.
bool isQuestNearAutoMoveCheck(uint32_t teleportTid);
bool isQuestTeleportNearCheck(uint32_t teleportTid);
bool isMovePossibleQuestStage(uint32_t stageTid, bool isShowMsg);

}  // namespace UITeleportHelper
