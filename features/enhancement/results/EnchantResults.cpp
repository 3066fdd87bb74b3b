/*
 * Records an enchant attempt in two halves and supplies what is needed to present it. Before takes
 * a snapshot of the piece; Take then sets what is left, the new grade and the outcome against that
 * snapshot, so Before has to come first and ahead of the request. The remaining functions map
 * outcomes to effects and text keys, send an event for raised grades, and open the result panels
 * as routines that last as long as the panel is open.
 */
#include "features/enhancement/results/EnchantResults.h"

#include "client/model/items/Gear.h"
#include "client/model/items/ItemViews.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/EquipEnchant.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/panel/UIMgr.h"

using projectvosk_enum::eEquipSlotType;

EnchantResult EnchantResult::Before(uint64_t gsn) {
    EnchantResult result;
    if (const auto item = NetData::GetEquipmentInfoByInvenSlotData(gsn)) result.item = *item;
    result.presets = NetData::GetPresetInfosByGsn(gsn);
    // Until Take runs, the result reads as a piece whose grade has not changed.
    result.after = result.item.enchant;
    result.isSafe = ItemHelper::IsSafeToEnchant(result.item.tid, result.item.enchant);
    result.isWeapon = eEquipSlotType(result.item.GetEquipSlotType()) == eEquipSlotType::EquipSlotType_Weapon;
    return result;
}

void EnchantResult::Take(const Reply<projectvosk_messages::ResEnchantEquip>& reply) {
    // The client's own record is the fallback, and it stands when there is no reply, or when a
    // successful reply brings no piece. An unsuccessful reply always replaces it, and if that one
    // carries no piece, left becomes empty and the outcome is Destroyed.
    left = protocol::Shared<NetData::EquipmentData>(NetData::GetEquipmentInfo(item.gsn));
    if (reply) {
        for (const auto& reward : reply->DestroyRewardItems) rewards.emplace_back(reward->Tid, reward->Cnt);
        if (reply->Equip || !reply->IsSuccess) left = reply->Equip;
    }
    after = left ? uint32_t(left->EnchantGrade) : 0;
    outcome = left ? OutcomeOf(item.enchant, after) : Outcome::Destroyed;
}

std::span<const Staging> EnchantStagings() {
    // Static storage keeps the returned span valid after the function ends.
    static constexpr Staging kStagings[] = {
        {Outcome::Success, Shine, 50201, 1.5},   {Outcome::Great, Shine, 50202, 1.5},
        {Outcome::Brilliant, Shine, 50203, 1.5}, {Outcome::Failure, Shake, 50204, 1.5},
        {Outcome::Lowered, Shake, 50204, 1.5},   {Outcome::Destroyed, Shake, 50204, 1.5},
    };
    return kStagings;
}

std::span<const Staging> BeforeTheOutcome() {
    static constexpr Staging kMoves[] = {{Outcome::Success, Shine, 50242, 0.9}};
    return kMoves;
}

const char* TextOf(Outcome outcome) {
    switch (outcome) {
        case Outcome::Success:
            return "CommonUI_0677";
        case Outcome::Great:
            return "CommonUI_1328";
        case Outcome::Brilliant:
            return "CommonUI_1327";
        case Outcome::Lowered:
            return "CommonUI_1331";
        // Failure and Destroyed share this text. A panel that wants its own words for a lost piece
        // has to choose them before it calls here.
        default:
            return "CommonUI_0678";
    }
}

void SendEnchantMilestone(const EnchantResult& result, bool isGroup) {
    const uint32_t before = result.item.enchant;
    // Unchanged, lowered and destroyed pieces send nothing, since their grade after is not above
    // the one before.
    if (result.after <= before) return;
    const auto milestone = [=](std::initializer_list<uint32_t> grades) {
        if (result.after < *grades.begin()) return 0u;
        for (const uint32_t grade : grades)
            if (before < grade) return grade;
        return 0u;
    };
    const uint32_t grade = result.isWeapon ? milestone({6, 9, 12}) : milestone({4, 6, 8});
    if (grade)
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(
            platform::Format("{0}_enchant_{1}_{2}", result.isWeapon ? "wep" : "arm", isGroup ? "mul" : "sin", grade));
}

std::string AttributeText(uint32_t type, uint32_t grade) {
    using namespace GameCoreGroupLowData;
    const auto rows = GetItemAttributeInfoByAttributeType(type);
    // Also keeps rows[0] below from being read when the lookup finds nothing.
    if (!type || !grade || rows.empty()) return std::string(GetLocaleByTid("CommonUI_1332"));
    return platform::Format("<color=#{0}>{1} {2}</color>", rows[0]->AttributeColor,
                            GetLocaleByTid(rows[0]->AttributeName), grade);
}

// The results are taken by value, so the coroutine owns them and does not depend on the caller's
// variables. It waits on the panel's open state, so it ends however the panel comes to be closed.
template <class Panel>
static platform::Routine Show(std::vector<EnchantResult> results, bool asCards) {
    UIMgr::OpenPanel<Panel>(std::move(results), asCards);
    co_await platform::Until([] { return !UIMgr::isOpenPanel<Panel>(); });
}
platform::Routine ShowEnchantResults(std::vector<EnchantResult> results, bool asCards) {
    return Show<UIEnchantResultPanel>(std::move(results), asCards);
}
platform::Routine ShowArtefactResult(EnchantResult result) {
    // The panel takes a list, so the one result is wrapped in it; false selects the single view
    // instead of cards.
    return Show<UIArtefactResultPanel>({std::move(result)}, false);
}
