// Enchanting equipment: its grade, attributes, magic options, artefacts.
#include <algorithm>

#include "client/model/items/InvenSlotData.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_AttributeEnchantTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/rows/Item_MagicEnchantTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Draw.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/Enhancing.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_item.h"
#include "rules/items/EquipEnchant.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using ItemHelper::Scroll;
using projectvosk_enum::eAttributeType;
using projectvosk_enum::eCalcStatReason;
using projectvosk_enum::eEquipSlotType;

namespace {

// Hands out the player's own record, not a copy, so what a handler writes through it stays. A
// locked piece is refused here, before a handler has spent anything.
EquipmentInfo& Mine(Player& player, uint64_t gsn) {
    EquipmentInfo& item = Owned(player.State().EquipmentInfos, gsn);
    Require(!item.IsLock, eServerErrorCode::EnchantEquip_EquipLocked);
    return item;
}

// Call it after the record has its new values, since the stats are told from them. A destroyed
// piece no longer counts as worn, which is why Fail tells the stats itself.
void Changed(Player& player, uint64_t gsn) {
    player.Remember();
    if (IsWorn(*player.character, gsn)) TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}

// ---- grades

enum class Failure : uint8_t { Kept, Destroyed, Lowered };
// The types and rates are parallel lists, and a type's number is cast straight to Failure, so the
// order of that enum must match the table. With types 0 and 1 at rates 700000 and 300000, a draw
// of 800000 gives index 1, which is Destroyed.
Failure DrawFailure(const Item_EquipEnchantTable& step, bool isSafe) {
    const auto& types = step.EquipEnchantFailedResultType;
    if (isSafe || types.empty()) return Failure::Kept;
    const std::vector<uint32_t> rates(step.EquipEnchantFailedResultRate.begin(),
                                      step.EquipEnchantFailedResultRate.end());
    return Failure(types.Get(DrawIndex(rates)));
}

// A piece that survives is answered with its record; a destroyed one leaves Equip unset and is
// answered with its rewards instead.
void Fail(Player& player, EquipmentInfo& item, const Item_EquipEnchantTable& step, bool isSafe,
          ResEnchantEquip& answer) {
    const Failure failure = DrawFailure(step, isSafe);
    // Grade 0 has nothing below it and stays 0.
    if (failure == Failure::Lowered && item.EnchantGrade) item.EnchantGrade = item.EnchantGrade - 1;
    if (failure != Failure::Destroyed) {
        answer.Equip.Ensure() = item;
        return;
    }
    for (size_t at = 0; at < step.DestructionGetItem.size(); ++at) {
        const uint32_t count = step.DestructionGetItemCount.Get(at);
        // An entry without an item or without a count gives nothing and isn't reported either.
        if (!step.DestructionGetItem[at] || !count) continue;
        GiveStack(player, step.DestructionGetItem[at], count);
        auto& reward = protocol::Add(answer.DestroyRewardItems);
        reward.Tid = step.DestructionGetItem[at];
        reward.Cnt = count;
    }
    // The slot type and whether it was worn must be read before Destroy, which drops the record
    // that item refers to and takes it out of the preset.
    const Item_EquipTable* row = GetItemEquipByTid(item.Tid);
    const bool isWeapon = row && row->EquipSlotType == eEquipSlotType::EquipSlotType_Weapon;
    const bool wasWorn = IsWorn(*player.character, item.Gsn);
    Destroy(player, player.State().EquipmentInfos, item.Gsn);
    if (!wasWorn) return;
    TellStats(player, eCalcStatReason::CalcStatReason_Equip);
    if (isWeapon) RefreshLook(player);
}

// Only a blessed scroll can rise by more than one. With rates 500000, 300000 and 200000 a draw of
// 900000 gives index 2, so a rise of 3; if all three are zero, DrawIndex gives 0 and the rise is
// 1.
uint32_t DrawRise(Scroll scroll, const Item_EquipEnchantTable& step) {
    if (scroll != Scroll::Blessed) return 1;
    const uint32_t rates[] = {step.BlessedEnchant1Rate, step.BlessedEnchant2Rate, step.BlessedEnchant3Rate};
    return DrawIndex(rates) + 1;
}

// Others of its kind are used up, whatever comes of it.
void UseUp(Player& player, const EquipmentInfo& artefact, const std::vector<uint64_t>& others,
           ResEnchantEquip& answer) {
    // Every piece is checked before the first is taken, so a refusal halfway through the list
    // costs nothing. The number must match exactly: one too many is refused as well as one too
    // few.
    const ItemHelper::ArtefactNeed need = ItemHelper::GetArtefactNeed(artefact.Tid, artefact.EnchantGrade);
    Require(need.count && others.size() == need.count, eServerErrorCode::NotEnoughMaterial);
    for (size_t at = 0; at < others.size(); ++at) {
        const EquipmentInfo& other = Owned(player.State().EquipmentInfos, others[at]);
        // Searches only the part of the list before this entry. In 7, 9, 7 the last entry finds
        // the first, so one piece can't count as two.
        const bool isTwice =
            std::find(others.begin(), others.begin() + ptrdiff_t(at), others[at]) != others.begin() + ptrdiff_t(at);
        Require(!isTwice && other.Gsn != artefact.Gsn && !other.EnchantGrade &&
                    GetItemInfoByTid(other.Tid)->ItemGroup == need.itemGroup,
                eServerErrorCode::WrongMaterial);
        Require(!other.IsLock, eServerErrorCode::EnchantEquip_MaterialLocked);
        RequireFree(*player.character, others[at]);
    }
    // Spent checks the price again later, but by then the pieces would be gone; a player short of
    // money must be refused here.
    RequirePrice(*player.character, ItemHelper::GetEquipEnchantPrice(artefact.Tid, artefact.EnchantGrade));
    for (const uint64_t gsn : others) TakeItem(player, gsn, answer.ResultDelItem.Ensure());
}

// Checks the request, takes the payment, rolls, and answers with the changed piece or with what
// its loss gave. Payment comes before the roll, so a failure costs as much as a success.
On<ReqEnchantEquip> enchant{[](Player& player, auto& request, auto& answer) {
    const uint64_t gsn = request.Gsn;
    // A copy, because UseUp takes pieces out of the same list. The record to change is looked up
    // again after the payment.
    const EquipmentInfo known = Mine(player, gsn);
    const Item_EquipTable* row = GetItemEquipByTid(known.Tid);
    const Item_EquipEnchantTable* step = ItemHelper::GetEquipEnchantStep(known.Tid, known.EnchantGrade);
    Require(row && step, eServerErrorCode::EnchantDataNotFound);
    const bool isArtefact = ItemHelper::IsArtefact(known.Tid);
    const uint32_t material = request.MaterialItemTid;
    const Scroll scroll = isArtefact ? Scroll::Normal : ItemHelper::ScrollOf(material);
    // A curse scroll lowers the grade, so it is the one kind that is still accepted at the highest
    // grade.
    Require(scroll == Scroll::Curse || known.EnchantGrade < row->MaxEnchantGrade,
            eServerErrorCode::EnchantEquip_MaxGrade);
    Price price = ItemHelper::GetEquipEnchantPrice(known.Tid, known.EnchantGrade);
    if (isArtefact) {
        UseUp(player, known, request.MaterialGsns, answer);
    } else {
        Require(ItemHelper::FitsEquipment(material, known.Tid, known.EnchantGrade), eServerErrorCode::WrongMaterial);
        // The scroll joins the price, so that Spent checks it with the rest, takes it and reports
        // it. An artefact has no scroll; its pieces are reported in ResultDelItem.
        price.insert(price.begin(), {material, 1});
    }
    Spent(player, price, answer.CostItems);
    answer.Gsn = gsn;
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_EnchantEquipTry, known.Tid);

    EquipmentInfo& item = Mine(player, gsn);
    if (scroll == Scroll::Curse) {
        item.EnchantGrade = item.EnchantGrade - 1;
        answer.IsSuccess = true;
    } else if (Happens(step->SuccessRate)) {
        // Capped because a blessed rise can overshoot: from grade 9 with a highest grade of 10, a
        // rise of 3 still ends at 10.
        item.EnchantGrade = std::min<uint32_t>(item.EnchantGrade + DrawRise(scroll, *step), row->MaxEnchantGrade);
        answer.IsSuccess = true;
        ReachForQuests(player, eQuestObjectiveType::QuestObjectiveType_EquipEnchantGrade, item.EnchantGrade);
    } else {
        answer.IsSuccess = false;
        // Judged by the grade before the attempt: with a safety grade of 3, a piece at 2 can't be
        // harmed and one at 3 can.
        Fail(player, item, *step, known.EnchantGrade < row->SafetyEnchantGrade, answer);
        // Must leave here, since item may refer to a destroyed record and Fail has already filled
        // the answer.
        return Changed(player, gsn);
    }
    answer.Equip.Ensure() = item;
    Changed(player, gsn);
}};

// ---- attributes

On<ReqAttributeEnchantEquip> strengthen{[](Player& player, auto& request, auto& answer) {
    EquipmentInfo& item = Mine(player, request.Gsn);
    const uint32_t type = ItemHelper::AttributeOfStone(request.MaterialItemTid);
    const uint32_t grade = ItemHelper::AttributeGradeFor(item, request.MaterialItemTid);
    const Item_AttributeEnchantTable* step = GetItemAttributeEnchantByEquipAttributeGrade(grade);
    Require(type, eServerErrorCode::WrongMaterial);
    // A grade at the maximum is refused before Spent, so no stone is lost on a step that can't
    // succeed.
    Require(step && grade < step->EquipAttributeMaxGrade, eServerErrorCode::AttributeEnchantDataNotFound);
    Spent(player, ItemHelper::GetAttributePrice(item, request.MaterialItemTid), answer.CostItems);
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_AttributeEnchantTry, item.Tid);
    // On a failure type and grade stay as they were and only the price is gone; the answer carries
    // the piece either way.
    if (Happens(step->SuccessRate)) {
        item.AttributeType = eAttributeType(type);
        item.AttributeEnchantGrade = grade + 1;
        CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_AttributeEnchant, item.Tid);
    }
    answer.Equip.Ensure() = item;
    Changed(player, item.Gsn);
}};

// Swaps the type and leaves the grade alone. There is no roll: once paid, it succeeds.
On<ReqAttributeEnchantChange> change{[](Player& player, auto& request, auto& answer) {
    EquipmentInfo& item = Mine(player, request.Gsn);
    const eAttributeType type = request.AttributeType;
    // The piece must already have an attribute, and the new type must differ from it and have rows
    // in the table. All of these share one error code.
    Require(ItemHelper::AttributeItemOf(request.MaterialItemTid) == ItemHelper::AttributeItem::Change &&
                item.AttributeEnchantGrade && type != eAttributeType(item.AttributeType) &&
                !GetItemAttributeInfoByAttributeType(type).empty(),
            eServerErrorCode::WrongMaterial);
    Spent(player, ItemHelper::GetAttributePrice(item, request.MaterialItemTid), answer.CostItems);
    item.AttributeType = type;
    answer.Equip.Ensure() = item;
    Changed(player, item.Gsn);
}};

// ---- magic options

// What was rolled last, until it is confirmed.
struct RolledOptions {
    static constexpr std::string_view kName = "rolled options";
    struct Option : MagicOption {
        void Keep(Keeper& keep) { keep("id", id), keep("value", value); }
    };
    // The piece the roll belongs to. A character has one waiting roll, so rolling for another
    // piece replaces it.
    uint64_t gsn = 0;
    std::vector<Option> options;
    void Keep(Keeper& keep) { keep("gsn", gsn), keep("options", options); }
};

void TellRolled(Player& player, uint64_t gsn, ResMagicEnchantEquip& answer) {
    const RolledOptions& rolled = player.character->kept.Get<RolledOptions>();
    answer.Gsn = gsn;
    // A roll that waits for another piece isn't told: the answer then names the piece asked about
    // and carries no options.
    if (rolled.gsn != gsn) return;
    for (const MagicOption& option : rolled.options) {
        auto& told = protocol::Add(answer.MagicOptions);
        told.MagicOptionId = option.id;
        told.MagicOptionValue = option.value;
    }
}

// Without a scroll it asks what waits: who lost an answer has paid for it.
On<ReqMagicEnchantEquip> roll{[](Player& player, auto& request, auto& answer) {
    const EquipmentInfo& item = Mine(player, request.Gsn);
    const uint32_t scroll = request.MaterialItemTid;
    if (!scroll) return TellRolled(player, item.Gsn, answer);
    const Item_EquipEnchantTable* step = ItemHelper::GetEquipEnchantStep(item.Tid, item.EnchantGrade);
    Require(step && ItemHelper::FitsForMagic(scroll, item.Tid), eServerErrorCode::MagicEnchantDataNotFound);
    const uint32_t grade = GetItemInfoByTid(scroll)->ItemGrade;
    const Item_MagicEnchantTable& row = *ItemHelper::GetMagicEnchantRow(item.Tid, grade);
    Spent(player, ItemHelper::GetMagicEnchantPrice(item.Tid, scroll), answer.CostItems);
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_MagicEnchantTry, item.Tid);

    RolledOptions& rolled = player.character->kept.Get<RolledOptions>();
    // Replaced only after the payment went through, so a refused request leaves the older roll
    // waiting.
    rolled = {item.Gsn, {}};
    const std::vector<uint32_t> rates(row.MagicEnchantOptionCountRate.begin(), row.MagicEnchantOptionCountRate.end());
    // One count is drawn for the whole roll and used for each group below: with a count of 2, two
    // matching groups are drawn from twice each.
    const uint32_t count = row.MagicEnchantOptionCount.Get(DrawIndex(rates), 1);
    for (const auto& rows : GetItemMagicEnchantGroupByGroupNGrade(step->MagicEnchantGroup)) {
        // The first row speaks for its whole group; groups meant for another scroll grade are
        // skipped.
        if (rows[0]->ConditionMaterialItemGrade != grade) continue;
        for (uint32_t at = 0; at < count; ++at)
            if (const auto* drawn = Draw<&Item_MagicEnchantGroupTable::Rate>(rows))
                rolled.options.push_back({{drawn->TID, uint32_t(drawn->StatValue)}});
    }
    TellRolled(player, item.Gsn, answer);
    player.Remember();
}};

// Moves the waiting roll onto the piece. Nothing is paid here, as the roll was paid for when it
// was made.
On<ReqMagicEnchantEquipConfirm> confirm{[](Player& player, auto& request, auto& answer) {
    EquipmentInfo& item = Mine(player, request.Gsn);
    RolledOptions& rolled = player.character->kept.Get<RolledOptions>();
    Require(rolled.gsn == item.Gsn && !rolled.options.empty(), eServerErrorCode::MagicEnchantEquipConfirm_Wrong);
    // The piece has four places. With two rolled options the empty entries added here overwrite
    // the third and fourth, so nothing of the old set is left among the new.
    rolled.options.resize(4);
    const auto take = [&](auto& id, auto& value, size_t at) {
        id = rolled.options[at].id;
        value = rolled.options[at].value;
    };
    take(item.MagicOpitonId1, item.MagicOpitonValue1, 0);
    take(item.MagicOpitonId2, item.MagicOpitonValue2, 1);
    take(item.MagicOpitonId3, item.MagicOpitonValue3, 2);
    take(item.MagicOpitonId4, item.MagicOpitonValue4, 3);
    // Emptied so that the same roll can't be confirmed twice; a repeated request is refused by the
    // check above.
    rolled = {};
    answer.Equip.Ensure() = item;
    Changed(player, item.Gsn);
}};

}  // namespace
