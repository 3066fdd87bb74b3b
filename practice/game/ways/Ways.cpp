// Ways that are paid for, and what others may do to a player.
#include <algorithm>

#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Actor.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// Each check comes before the travel and the payment, so a refused request changes nothing.
// Require must not return when its condition fails, since the row and the actor are used right
// after it.
On<ReqTeleportByInfoTid> teleport{[](Player& player, auto& request, auto& answer) {
    const Teleport_InfoTable* row = GameCoreGroupLowData::GetTeleportInfoByTid(request.Tid);
    Require(row, eServerErrorCode::EnterStageERROR_DisableStage);
    const Actor* actor = ActorOf(player);
    Require(actor && !actor->IsDead(), eServerErrorCode::NotAlivePlayer);
    Require(CountOf(*player.character, row->PriceItemID) >= row->PriceItemCount, eServerErrorCode::NotEnoughStackItem);
    TravelToPoint(player, row->TeleportPoint);
    // A price of 0 passes the check on the stock with nothing owned, and ends here: nothing is
    // taken and the answer has no cost.
    if (!row->PriceItemCount) return;
    auto& result = answer.TeleportResultInfo.Ensure();
    result.CostItemTid = row->PriceItemID;
    result.UseItemCount = row->PriceItemCount;
    result.SetItemCount = TakeStack(player, row->PriceItemID, row->PriceItemCount)->Cnt;
}};

On<ReqSaveGameOption> saveOption{[](Player& player, auto& request, auto&) {
    auto& options = player.State().listGameOptionInfo;
    auto kept =
        std::ranges::find_if(options, [&](const auto& one) { return one->GameOptionType == request.option_type; });
    // One entry for each option type: a known type is overwritten where it stands, and only a new
    // one is added, so saving again doesn't lengthen the list.
    auto& option = kept == options.end() ? protocol::Add(options) : **kept;
    option.GameOptionType = request.option_type;
    option.OptionValue = request.option_value;
    player.Remember();
}};

}  // namespace
