// Using up what stacks.
#include <map>

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/GlobalCoolTimeTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/items/ItemRules.h"
#include "practice/game/world/Actor.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_world.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;

namespace {

// The map is made on the first call. An ItemFunction built during the static initialisation of
// another file therefore finds it ready, in whatever order the files are initialised.
std::map<ItemFunction::Type, ItemFunction::Function>& Functions() {
    static std::map<ItemFunction::Type, ItemFunction::Function> functions;
    return functions;
}

void CheckCoolTime(Player& player, const Item_NormalTable& row) {
    constexpr int64_t kLeeway = 200;  // the client's clock may run a little ahead
    // Group 0 means no cool time, and a group never started counts as over. An end of 10,000 lets
    // a use pass from 9,800 on, since 9,800 + 200 reaches it.
    const auto isOver = [now = Accounts::Now() + kLeeway](const auto& ends, uint32_t group) {
        const auto end = ends.find(group);
        return !group || end == ends.end() || end->second <= now;
    };
    ItemCoolTimes& times = player.parts.Get<ItemCoolTimes>();
    Require(isOver(times.ends, row.CoolTimeGroup) && isOver(times.globalEnds, row.GlobalCoolTimeID),
            eServerErrorCode::CoolTime);
}
void StartCoolTime(Player& player, const Item_NormalTable& row) {
    ItemCoolTimes& times = player.parts.Get<ItemCoolTimes>();
    // Group 0 is written as well, but isOver never looks at it.
    times.ends[row.CoolTimeGroup] = Accounts::Now() + row.CoolTime;
    if (const GlobalCoolTimeTable* global = GetGlobalCoolTimeByTid(row.GlobalCoolTimeID))
        times.globalEnds[row.GlobalCoolTimeID] = Accounts::Now() + global->CoolTime;
}

// Answers the row of an item that may be used so often.
const Item_NormalTable& CheckUse(Player& player, uint32_t tid, uint64_t count) {
    // Everything is checked before anything changes. Both table rows are required, so Use may
    // dereference the item row without asking again.
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    Require(item && row && row->ItemUseActionType, eServerErrorCode::UseItem_WrongFunction);
    Require(count > 0 && CountOf(*player.character, tid) >= count, eServerErrorCode::NotEnoughStackItem);
    Require(player.character->health.CurHp > 0, eServerErrorCode::NotAlivePlayer);
    CheckWearer(*player.character, *item);
    CheckCoolTime(player, *row);
    return *row;
}

// Answers how many are left.
uint64_t Use(Player& player, const ReqUseStackableItem& request, ResUseStackableItem& answer) {
    const Item_NormalTable& row = CheckUse(player, request.Tid, request.Cnt);
    // Looked up before any effect, so a type nobody registered is refused with the stack still
    // whole.
    const auto function = ItemFunction::Find(ItemFunction::Type(row.ItemFunctionType));
    Require(function, eServerErrorCode::UseItem_WrongFunction);
    ItemUse use{player, *GetItemInfoByTid(row.TID), row, request.Cnt, request, answer};
    // Runs before the cool time and the taking: if it throws, the player keeps both the item and
    // the right to try again.
    function(use);
    StartCoolTime(player, row);
    // A player without an actor has nobody to tell, so the notice is skipped and the use still
    // counts.
    if (const Actor* actor = row.ItemUseEffect ? ActorOf(player) : nullptr) {
        projectvosk_messages::NotiItemUseEffect notice;
        notice.actor_oid = int64_t(actor->Id());
        notice.item_tid = row.TID;
        StageOf(player)->Tell(*actor, notice);
    }
    // The amount comes from use.taken, not from the request, and is read after the function has
    // had the ItemUse in hand.
    return TakeStack(player, row.TID, use.taken)->Cnt;
}

On<ReqUseStackableItem> use{[](Player& player, auto& request, auto& answer) {
    answer.Tid = request.Tid;
    answer.Cnt = Use(player, request, answer);
}};

// The answer tells nothing of what it did.
On<ReqUseWorldStackableItem> useInWorld{[](Player& player, auto& request, auto& answer) {
    // Repacked so that both requests go through Use under the same checks.
    ReqUseStackableItem same;
    same.Tid = request.Tid;
    same.Cnt = request.Cnt;
    // Copied only if given, so that a missing target stays missing for the item's function.
    if (request.TargetOID.Specified()) same.TargetOID = request.TargetOID;
    ResUseStackableItem untold;
    answer.Tid = request.Tid;
    answer.Cnt = Use(player, same, untold);
}};

}  // namespace

namespace practice {

// emplace keeps the first entry: a second function for the same type is ignored without a word.
ItemFunction::ItemFunction(Type type, Function function) { Functions().emplace(type, function); }
ItemFunction::Function ItemFunction::Find(Type type) {
    const auto found = Functions().find(type);
    return found == Functions().end() ? nullptr : found->second;
}

}  // namespace practice
