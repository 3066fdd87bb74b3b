// What players make of materials.
#include <algorithm>
#include <set>

#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_FailedItemTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/Enhancing.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_character.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using namespace practice;
using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemPosition;
using razevazurov_urediv::MakeItemLimitInfo;
using razevazurov_urediv::MakingItemResultInfo;
using razevazurov_urediv::MakingMaterialInfo;
using enum eServerErrorCode;

namespace {

// ---- what may be made only so often, by all characters of an account

struct Makings {
    static constexpr std::string_view kName = "makings";
    // One record for each character and recipe, even where the limit is for the whole account;
    // CountMakings adds up those that share a limit.
    std::vector<Shared<MakeItemLimitInfo>> counts;
    void Keep(Keeper& keep) { keep("counts", counts); }
};
// Sends the records of all the account's characters at login, since a limit may span them.
LoginAnswer tellMakings{[](Player& player, ResCharacterLogin& answer) {
    answer.listMakingItemLimitInfo = player.account->kept.Get<Makings>().counts;
}};

// Checks the limit and books the makings in one go, so it must come after the other checks and
// before anything is taken. Recipes without a limit leave no record and leave told unset.
void CountMakings(Player& player, const MakeItem_InfoTable& recipe, uint32_t count, Shared<MakeItemLimitInfo>& told) {
    if (!recipe.MakeLimitCount) return;
    enum Scope : uint8_t { OfAccount = 1, OfServer, OfCharacter };
    const uint64_t cuid = player.character->Cuid();
    auto& counts = player.account->kept.Get<Makings>().counts;
    uint64_t made = 0;
    MakeItemLimitInfo* mine = nullptr;
    for (const auto& each : counts) {
        if (each->MakeId != recipe.TID) continue;
        // Records whose period is over are set to 0 before they are added up, also those of other
        // characters, so an old count can't use up the new period.
        if (HasReset(eResetTimeType(recipe.ResetType), each->LastMakeDT)) each->PeriodMakeCnt = 0;
        if (each->Cuid == cuid) mine = each.Get();
        // Each scope is narrower than the one before: an account limit takes every record of the
        // recipe, a server limit those of this server, a character limit only his own there. With
        // a limit of 10 for the account and 4 and 5 made by two characters, one more passes and
        // two are refused.
        if ((recipe.MakeLimitType < OfServer || each->ServerId == uint32_t(player.serverId)) &&
            (recipe.MakeLimitType < OfCharacter || each->Cuid == cuid))
            made += each->PeriodMakeCnt;
    }
    Require(made + count <= recipe.MakeLimitCount, ItemLimitedUse);
    if (!mine) {
        mine = &protocol::Add(counts);
        mine->Cuid = cuid;
        mine->Auid = player.account->auid;
        mine->ServerId = uint32_t(player.serverId);
        mine->MakeId = recipe.TID;
    }
    mine->PeriodMakeCnt = mine->PeriodMakeCnt + count;
    mine->LastMakeDT = mine->LastUpdateDT = Accounts::Now();
    // The answer gets an object of its own, so that later makings don't alter what it tells.
    told = Shared<MakeItemLimitInfo>(new MakeItemLimitInfo(*mine));
}

// ---- materials

struct Material {
    const MakeItem_MaterialTable& row;
    // MakeOne takes from the end of this list. Since Check demands exactly NeedCount for each
    // make, it is never empty before a make that still needs pieces.
    std::vector<uint64_t> pieces;  // for all makes; empty for what stacks
};

// Materials that may replace each other share one number: a row that names 10 as its substitution
// and row 10 itself, which names none, both give 10.
uint32_t GroupOf(const MakeItem_MaterialTable& row) {
    return row.SubstitutionMaterial ? row.SubstitutionMaterial : row.TID;
}

// One test serves both kinds of item. Where the type has an EnchantGrade, the grade must be
// exactly the one asked for, not higher, and the piece must lie in the inventory, so a stored one
// is refused.
void RequirePiece(Player& player, const MakeItem_MaterialTable& row, uint64_t gsn) {
    const auto isFit = [&](const auto& item) {
        if (item->Gsn != gsn || item->Tid != row.MaterialItemID) return false;
        if constexpr (requires { item->EnchantGrade; })
            return item->EnchantGrade == row.ConditionEnchant &&
                   eItemPosition(item->ItemPosition) == eItemPosition::ItemPosition_Inventory;
        return true;
    };
    const auto& state = player.State();
    Require(std::ranges::any_of(state.EquipmentInfos, isFit) || std::ranges::any_of(state.UniqueItemInfos, isFit),
            WrongMaterial);
}

// Each of the recipe's materials, or one that may take its place, and enough of all of them.
std::vector<Material> Check(Player& player, const MakeItem_InfoTable& recipe,
                            const std::vector<Shared<MakingMaterialInfo>>& offered, uint64_t times) {
    // A multiset, because a recipe may ask for the same group twice, and each asks for an offer of
    // its own.
    std::multiset<uint32_t> wanted;
    for (const uint32_t tid : recipe.ConditioMaterialGroup) {
        const MakeItem_MaterialTable* row = GetMakeItemMaterialByTid(tid);
        Require(row, MakeItemMaterialDataNotFound);
        wanted.insert(GroupOf(*row));
    }
    std::vector<Material> materials;
    std::map<uint32_t, uint64_t> stacks;
    std::set<uint64_t> pieces;
    for (const auto& each : offered) {
        const MakeItem_MaterialTable* row = GetMakeItemMaterialByTid(each->Tid);
        Require(row, MakeItemMaterialDataNotFound);
        const auto place = wanted.find(GroupOf(*row));
        Require(place != wanted.end(), WrongMaterial);
        // Erasing by iterator strikes out one demand; erasing by value would strike out all of the
        // same group, and a second one would go unpaid.
        wanted.erase(place);
        const uint64_t need = row->NeedCount * times;
        if (each->Gsns.empty()) {
            // Added up by item rather than by material, since two rows may use the same item: 3
            // and 2 for each of 4 makes must be covered by 20, not by 12 and 8 separately.
            stacks[row->MaterialItemID] += need;
        } else {
            Require(each->Gsns.size() == need, NotEnoughMaterial);
            for (const uint64_t gsn : each->Gsns) {
                // The set spans all materials, so a piece can't be counted twice, neither within
                // one material nor across two.
                Require(pieces.insert(gsn).second, ItemGsnDuplicate);
                RequirePiece(player, *row, gsn);
            }
        }
        materials.push_back({*row, each->Gsns});
    }
    // Whatever is still wanted here was not offered.
    Require(wanted.empty() && !materials.empty(), NotEnoughMaterial);
    // The cost joins the same sums, so an item that is both cost and material must suffice for
    // both.
    stacks[recipe.CostItemID] += recipe.CostItemCount * times;
    for (const auto& [tid, count] : stacks) Require(CountOf(*player.character, tid) >= count, NotEnoughStackItem);
    const auto& state = player.State();
    for (const uint64_t gsn : pieces) {  // before anything is taken
        const auto isLocked = [=](const auto& item) { return item->Gsn == gsn && item->IsLock; };
        Require(!std::ranges::any_of(state.EquipmentInfos, isLocked) &&
                    !std::ranges::any_of(state.UniqueItemInfos, isLocked),
                IsLocked);
        Require(!IsWorn(*player.character, gsn), ItemEquiped);
    }
    return materials;
}

// ---- making

// What stacks is told once, as it is in the end.
struct Stacks {
    Player& player;
    std::set<uint32_t> come{}, gone{};

    void Give(MakingItemResultInfo& result, uint32_t tid, uint64_t count, uint32_t grade) {
        auto& got = result.ResultGetItem.Ensure();
        GiveItem(player, tid, count, got, grade);
        // Remembers only which stacks changed and removes them from this try's result; Tell
        // reports their amounts. Other items stay in the result.
        for (const auto& stack : got.recv_stackitem_array) come.insert(stack->Tid);
        got.recv_stackitem_array.clear();
    }
    void Take(uint32_t tid, uint64_t count) {
        TakeStack(player, tid, count);
        gone.insert(tid);
    }
    // Taking 0 changes no amount and yields the stack as it is now, so this has to run after the
    // last Give and Take. An item both spent and gained is told only once, in AddItems.
    void Tell(ResMakeItem& answer) const {
        for (const uint32_t tid : come) answer.AddItems.push_back(TakeStack(player, tid, 0));
        for (const uint32_t tid : gone)
            if (!come.contains(tid)) answer.DelItems.push_back(TakeStack(player, tid, 0));
    }
};

void MakeOne(const MakeItem_InfoTable& recipe, std::vector<Material>& materials, Stacks& stacks,
             MakingItemResultInfo& result) {
    result.IsSuccess = Happens(recipe.SuccessRate);
    // The second roll happens only after a success, and only for recipes that have a great result,
    // so the great rate is a share of the successes.
    const bool isGreat = result.IsSuccess && recipe.GreatMakeResultItemID && Happens(recipe.GreatSuccessRate);
    if (isGreat) result.IsGreateSuccess = true;
    for (Material& material : materials) {
        // What is kept on failure stays in the list for the next try, and any pieces left at the
        // end were never taken.
        if (!result.IsSuccess && material.row.FailedMakeKeepChangeType) continue;
        if (material.pieces.empty()) {
            stacks.Take(material.row.MaterialItemID, material.row.NeedCount);
            continue;
        }
        for (uint32_t at = 0; at < material.row.NeedCount; ++at) {
            TakeItem(stacks.player, material.pieces.back(), result.ResultDelItem.Ensure());
            material.pieces.pop_back();
        }
    }
    if (isGreat) {
        stacks.Give(result, recipe.GreatMakeResultItemID, recipe.GreatMakeResultCount,
                    recipe.GreatMakeResultItemEnchantGrade);
    } else if (result.IsSuccess) {
        stacks.Give(result, recipe.MakeResultItemID, recipe.MakeResultCount, recipe.MakeResultItemEnchantGrade);
    } else {
        // A failure brings all the listed items together, not one of them; ids without a row are
        // skipped.
        for (const uint32_t tid : recipe.FailedMakeResultItemGroup)
            if (const MakeItem_FailedItemTable* row = GetMakeItemFailedItemInfoByTid(tid))
                stacks.Give(result, row->FailedMakeResultItemID, row->FailedMakeResultCount,
                            row->FailedMakeResultItemEnchantGrade);
    }
}

// Of each outcome that there may be; some tries fail and others don't, so what stacks may all come.
void RequireRoomFor(const Character& character, const MakeItem_InfoTable& recipe, uint32_t times) {
    // Rates at or above this can't fail, so no room is asked for the leftovers of a failure.
    constexpr uint32_t kSurely = 1'000'000;
    std::vector<std::vector<Gain>> outcomes;
    if (recipe.SuccessRate) outcomes.push_back({{recipe.MakeResultItemID, recipe.MakeResultCount}});
    if (recipe.SuccessRate && recipe.GreatSuccessRate)
        outcomes.push_back({{recipe.GreatMakeResultItemID, recipe.GreatMakeResultCount}});
    if (recipe.SuccessRate < kSurely) {
        auto& left = outcomes.emplace_back();
        for (const uint32_t tid : recipe.FailedMakeResultItemGroup)
            if (const MakeItem_FailedItemTable* row = GetMakeItemFailedItemInfoByTid(tid))
                left.push_back({row->FailedMakeResultItemID, row->FailedMakeResultCount});
    }
    // In a batch each of these may turn up, whichever outcome is being checked, so their stacks
    // are counted with every outcome.
    std::set<uint32_t> stacks;
    for (const auto& gains : outcomes)
        for (const Gain& gain : gains)
            if (IsStack(gain.tid)) stacks.insert(gain.tid);
    for (const auto& gains : outcomes) {
        std::vector<Gain> all;
        for (const uint32_t tid : stacks) all.push_back({tid});
        // Gear is checked as if all tries ended alike: ten tries for one sword need room for ten.
        // A mixture never brings more gear than its largest outcome would alone, so checking each
        // outcome by itself is enough.
        for (const Gain& gain : gains)
            if (!IsStack(gain.tid)) all.push_back({gain.tid, gain.count * times});
        RequireRoom(character, all);
    }
}

void RequireAllowed(Player& player, const MakeItem_InfoTable& recipe) {
    Require(IsOfferedOn(uint32_t(player.serverId), recipe.ServerApplyGroup, NoServers::Nowhere),
            MakeItem_NoServerApplyGroup);
    Require(IsNotOver(recipe.EndDate), MakeItem_Expired);
    const uint32_t level = LevelOf(*player.character);
    const auto& window = recipe.MakeItemLimitPlayerLevel;
    // A missing window allows any level, and a bound of 0 is open: 10 and 0 means level 10 and
    // above.
    Require(window.size() < 2 || ((!window[0] || level >= window[0]) && (!window[1] || level <= window[1])),
            LevelNotAllowed);
    if (!recipe.UseableLimitTarget) return;
    const Guild* guild = GuildOf(player);
    const auto* member = guild ? guild->Find(player.character->Cuid()) : nullptr;
    // The target is a set of bits, one for each guild position, with position 1 in the lowest: a
    // target of 5 allows positions 1 and 3. The shift binds tighter than the and. Who has no guild
    // is refused as soon as a target is set.
    Require(member && recipe.UseableLimitTarget & 1u << (uint32_t(member->GuildPosition) - 1), UseableLimit);
}

On<ReqMakeItem> make{[](Player& player, auto& request, auto& answer) {
    // Bounds the work and the size of the answer, as each try rolls for itself and adds a result.
    constexpr uint32_t kMostAtOnce = 100'000;
    const MakeItem_InfoTable* recipe = GetMakeItemInfoByTid(request.Tid);
    const uint32_t times = request.Cnt;
    Require(recipe && recipe->MakeItemHide != 1 && times && times <= kMostAtOnce, MakeItemDataNotFound);
    RequireAllowed(player, *recipe);
    // All refusals come before the first Take. CountMakings is last among them because it already
    // writes its count, which would be used up if a later check refused.
    auto materials = Check(player, *recipe, request.Materials, times);
    RequireRoomFor(*player.character, *recipe, times);
    CountMakings(player, *recipe, times, answer.LimitInfo);

    Stacks stacks{player};
    answer.Tid = recipe->TID;
    // The cost is taken at once for all tries, and failures don't return it.
    if (recipe->CostItemCount) stacks.Take(recipe->CostItemID, uint64_t(recipe->CostItemCount) * times);
    for (uint32_t at = 0; at < times; ++at) MakeOne(*recipe, materials, stacks, protocol::Add(answer.Result));
    stacks.Tell(answer);
    using enum projectvosk_enum::eQuestObjectiveType;
    // Quests count the tries, whether they succeeded or not.
    CountForQuests(player, QuestObjectiveType_MakeItem, recipe->TID, times);
    CountForQuests(player, QuestObjectiveType_MakeItemCategory, recipe->MainCategory, times);
    player.Remember();
}};

}  // namespace
