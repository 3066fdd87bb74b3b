/*
 * Brings the player to the end of a teleport, through the server or on foot within the stage.
 * OnUseTeleport checks the request, asks with the price and hands over to OnServerTeleport, which
 * starts Teleport or Walk as a coroutine. Teleport and StartTeloeportEvent both go through Travel,
 * which keeps a Departure alive while the server decides and starts ExpectArrival once it has
 * agreed. What a teleport cost is booked apart from this, by the two handlers of the server's
 * answers.
 */
#include "ui/actions/UITeleportHelper.h"

#include "client/model/character/ActorInfo.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "platform/scene/Answer.h"
#include "protocol/message_item.h"
#include "protocol/message_social.h"
#include "rules/dungeons/StageGate.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/Refusals.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Routine;
using platform::Routines;
using platform::Task;
using platform::Vector3;
using UITeleportHelper::Done;

namespace {

constexpr uint32_t kDepartureSound = 40039;

// Fewer than three coordinates give no place, which callers treat like a missing point. Further
// ones are ignored.
std::optional<Vector3> PlaceOf(const Teleport_PointTable& point) {
    const auto& at = point.TeleportPoint;
    if (at.size() < 3) return std::nullopt;
    return Vector3(float(at[0]), float(at[1]), float(at[2]));
}

// ---- by teleport

// While it lasts, what the server says of the world waits. Every end lets it go on.
struct Departure {
    Departure() {
        NetClientData::isTeleportSound = true;
        NetClientData::SetIsTeleport(true);
    }
    // The destructor of a copy would let the world go on while the first departure still lasts.
    Departure(const Departure&) = delete;
    ~Departure() {
        // A departure that failed takes the sound flag back. One that succeeded leaves it set
        // beyond the life of this object.
        if (!hasLeft) NetClientData::isTeleportSound = false;
        NetClientData::SetIsTeleport(false);
    }
    bool hasLeft = false;
};

// Used twice: for the server's answer in Travel, and after it for the arrival in ExpectArrival.
constexpr double kPatience = 10;  // seconds

// Whoever left and arrives nowhere couldn't walk any more. A new connection tells where he is.
Routine ExpectArrival() {
    const auto from = NetData::GetActorBaseInfo()->Position;
    co_await platform::Seconds(kPatience);
    GameCoreManager* core = GameCoreManager::instance();
    // Only a position that is exactly the same as before counts as not arrived. A reconnect that
    // is already under way is left alone.
    if (ports::IsInGameActive() && !core->IsReconnecting() && NetData::GetActorBaseInfo()->Position == from)
        core->ReConnectingStart(false, 0);
}

// Answers true only when the server agreed. The request is owned here and is awaited while the
// Departure exists, so the flags are set before the answer can be handled and are put right on
// each way out.
Task<bool> Travel(Task<bool> request) {
    const Vector3 from = ports::GetMainPlayer().position;
    Departure departure;
    // Empty when the time ran out, false when the request failed. Only the first is told to the
    // player here.
    const std::optional<bool> answer = co_await platform::Within(kPatience, std::move(request));
    if (!answer) UIMgr::Refuse(said::NoTeleportNow);
    if (!answer.value_or(false)) co_return false;
    // Has to be set before the end of the scope, or the destructor would clear the sound flag of a
    // teleport that takes place.
    departure.hasLeft = true;
    Routines::Start(ExpectArrival());
    ports::HoldMainPlayer();
    ports::StartEffect("Fx_Return_Start", {.at = from}, 1);
    // The Departure lives through this wait too, so what the server says of the new world is held
    // back until the effect has begun.
    co_await platform::Seconds(0.3);
    co_return true;
}

// On a yes, done hears of it as soon as the reply is in, before Travel holds the player and plays
// the effect.
Task<bool> AskForTeleport(uint32_t tid, Done done) {
    const auto reply = co_await MClient::OnReqTeleportByInfoTid(tid);
    if (reply) done(true);
    co_return bool(reply);
}
// A player who can't be used is refused before a Departure exists, so no flag is touched and the
// server isn't asked.
Routine Teleport(uint32_t tid, Done done) {
    if (!ports::GetMainPlayer().isUsable) {
        UIMgr::Refuse(said::NoTeleportNow);
        co_return;
    }
    co_await Travel(AskForTeleport(tid, std::move(done)));
}

// ---- on foot

platform::RoutineHandle walk;

// Goes on foot. Auto mode and targets are dropped first, since they could start new blows while
// this waits for the last one to end.
Routine Walk(Vector3 to, Done done) {
    using enum eUnitState;
    const auto isFree = [] {
        const eUnitState state = ports::GetMainPlayer().state;
        return state == Idle || state == Move;
    };
    ports::EnableIndicator(true, 1, 60);
    Tell(ports::SetAutoMode, false);
    ports::DropTargets();
    // A blow that has begun is ended first.
    for (double waited = 0; waited < 4 && ports::GetMainPlayer().cuid; waited += 0.05) {
        // The player must be free at two looks 0.05 seconds apart, as a single one could fall
        // between two blows. After 4 seconds, about 80 looks, the walk is tried anyway. Without a
        // main player, when cuid is 0, there is no wait.
        const bool wasFree = isFree();
        co_await platform::Seconds(0.05);
        if (wasFree && isFree()) break;
    }
    const bool isWalking = ports::StartAutoMove(to);
    ports::ShowIndicator(false);
    done(true);
    // If no walk has begun, no arrival will follow either, so what was planned for it is done
    // below: auto mode comes back if the quest wanted it, and the NPC is talked to.
    if (isWalking) co_return;
    if (NetData::QuestAutoType == eQuestAutoType::AutoAttackMove) Tell(ports::SetAutoMode, true);
    NetData::QuestAutoType = eQuestAutoType::None;
    const uint32_t npcTid = NetData::AutoMoveQuestTalkNpcTid;
    // Cleared before the talk begins, so that the same NPC isn't talked to again on a later
    // arrival.
    NetData::AutoMoveQuestTalkNpcTid = 0;
    UIQuestHelper::TalkOnArrival(npcTid);
}

// ---- what it cost

void TakeCost(const protocol::Shared<razevazurov_urediv::TeleportResultInfo>& result) {
    if (result && result->CostItemTid.Specified() && result->SetItemCount.Specified())
        NetData::RemoveConsumeItem(result->CostItemTid, result->SetItemCount, true);
}
using namespace projectvosk_messages;
// Booked where the answers arrive rather than in the coroutine that asked, so Travel needs to know
// nothing of prices.
RecvHandler::On<ResTeleportByInfoTid> byTid{[](ResTeleportByInfoTid& answer) { TakeCost(answer.TeleportResultInfo); }};
RecvHandler::On<ResFriendTeleport> toFriend{[](ResFriendTeleport& answer) { TakeCost(answer.TeleportResultInfo); }};

// The walk from the main player to a teleport's end; none while a tutorial leads the way.
std::optional<float> WayTo(const Teleport_InfoTable* teleport) {
    const auto* point = teleport ? GetTeleportPointByTid(teleport->TeleportPoint) : nullptr;
    const auto place = point ? PlaceOf(*point) : std::nullopt;
    if (!place || ports::IsTutorialActive()) return std::nullopt;
    return ports::WalkingDistance(*place);
}

// Picks one of four texts, by walk or teleport and with or without the area's name. The nameless
// one also serves when the point has no usable place or no area is found there.
std::string Question(const Teleport_PointTable& point, bool withName, bool isWalk) {
    const auto place = withName ? PlaceOf(point) : std::nullopt;
    const auto* area = place ? GetStageAreaInfo(ports::StageAreaAt(point.StageID, *place)) : nullptr;
    if (!area) return std::string(GetLocaleByTid(isWalk ? "CommonUI_1095" : "CommonUI_0182"));
    return GetLocaleFormatByTid(isWalk ? "CommonUI_1096" : "CommonUI_1097", GetLocaleByTid(area->AreaName));
}

}  // namespace

void UITeleportHelper::OnUseTeleport(uint32_t teleportTid, bool isAreaNameShow, bool isShowPopup,
                                     eUITeleportMoveType moveType, Done done) {
    const bool isWalk = moveType == eUITeleportMoveType::AutoMove;
    const auto* teleport = GetTeleportInfoByTid(teleportTid);
    const auto* point = teleport ? GetTeleportPointByTid(teleport->TeleportPoint) : nullptr;
    // All teleports share one key, so the half second counts across buttons: after a press at 0
    // ms, one at 300 ms for another place gets done(false).
    if (TimeEventAlarm::GetRefreshTime(500, "UITeleportHelper.OnUseTeleport").isCoolTime || !point) {
        done(false);
        return;
    }
    // Only a teleport into another stage is checked here, and the check tells the reason itself. A
    // walk into another stage is turned down by OnServerTeleport.
    if (!isWalk && point->StageID != NetData::GetCharInfoLastStageId() &&
        !isMovePossibleQuestStage(point->StageID, true)) {
        done(false);
        return;
    }
    if (!isShowPopup) return OnServerTeleport(moveType, teleportTid, point, std::move(done));

    // teleport can't be null any more, since point is only found through it.
    const UIPopUp::Cost cost{.itemTid = teleport->PriceItemID,
                             .itemCnt = teleport->PriceItemCount,
                             .isNotEnoughItemCountMsg = true,
                             .isEnoughCntBtnActive = false,
                             .isShowMyCostItem = true};
    auto* clock = TimeEventAlarm::instance();
    const auto told = std::make_shared<Done>(std::move(done));  // one of both buttons uses it
    UIPopUp::SetCostPopup(Question(*point, isAreaNameShow, isWalk), cost,
                          {clock,
                           [moveType, teleportTid, point, told, isWalk](bool isEnough) {
                               SoundMgr::instance()->PlayAudio(kDepartureSound);
                               if (!isEnough) {
                                   (*told)(false);
                                   return;
                               }
                               // A teleport ends the automatic walk first. A walk needs no such
                               // end, as it sets a new goal itself.
                               if (!isWalk) ports::FinishAutoMove();
                               OnServerTeleport(moveType, teleportTid, point, std::move(*told));
                           }},
                          {clock, [told] { (*told)(false); }});
}

// A teleport needs only teleportTid. A walk needs a point with a full place, in the stage where
// the character is: from stage 11 to a point in stage 12 the player gets a refusal and
// done(false).
void UITeleportHelper::OnServerTeleport(eUITeleportMoveType moveType, uint32_t teleportTid,
                                        const Teleport_PointTable* point, Done done) {
    if (moveType == eUITeleportMoveType::Teleport) {
        Routines::Start(Teleport(teleportTid, std::move(done)));
        return;
    }
    const auto place = point ? PlaceOf(*point) : std::nullopt;
    if (!place || !point->StageID || point->StageID != NetData::GetCharInfoLastStageId()) {
        if (point) UIMgr::Refuse("CommonUI_1098");
        done(false);
        return;
    }
    // An earlier Walk may still be waiting for a blow to end. Left running, it would start its own
    // move later and override this one.
    walk.Stop();
    walk = Routines::Start(Walk(*place, std::move(done)));
}

void UITeleportHelper::StartTeloeportEvent(Task<bool> request) {
    SoundMgr::instance()->PlayAudio(kDepartureSound);
    // The request is a parameter, not a capture: captures live in the lambda, which is gone after
    // this statement, while parameters are kept in the coroutine's frame until it ends.
    Routines::Start([](Task<bool> request) -> Routine { co_await Travel(std::move(request)); }(std::move(request)));
}

// True only if the price is at least one blessed scroll and the way is known and no longer than
// the configured limit. With a limit of 30, a way of 30 is walked and one of 31 is paid for.
bool UITeleportHelper::isQuestNearAutoMoveCheck(uint32_t teleportTid) {
    const auto* teleport = GetTeleportInfoByTid(teleportTid);
    const auto* price = teleport ? GetItemInfoByTid(teleport->PriceItemID) : nullptr;
    if (!price || !teleport->PriceItemCount ||
        price->ItemKind != projectvosk_enum::eItemKind::ItemKind_TeleportScrollBless)
        return false;
    const auto way = WayTo(teleport);
    return way && *way <= float(GetConfigValue1_Tid(config::MetresToWalkInsteadOfPaying));
}
bool UITeleportHelper::isQuestTeleportNearCheck(uint32_t teleportTid) {
    const auto way = WayTo(GetTeleportInfoByTid(teleportTid));
    // The price plays no part here. A way of exactly 10 is no longer near, and an unknown one
    // never is.
    return way && *way < 10;
}

bool UITeleportHelper::isMovePossibleQuestStage(uint32_t stageTid, bool isShowMsg) {
    const Refusal refusal = RefusalOfStage(stageTid);
    return isShowMsg ? UILogic::Passes(refusal) : !refusal.IsRefused();
}
