/*
 * Takes in the server's answers to rune enchanting and works out which runes earn a badge. An
 * answer first updates the remaining items, then goes through RuneShownFirst, which is tied to
 * KeepRune for storing the rune. The badge rule calls RunesToEnchant again on changes to runes,
 * positions, presets or level.
 */
#include "features/runes/Runes.h"

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "platform/text/Format.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using namespace GameCoreGroupLowData;
using projectvosk_messages::ResEnchantRune;
using enum eEventType;

// ---- answers

void KeepRune(ResEnchantRune& answer) {
    if (!answer.Rune) return;
    NetData::AddRuneInfoData(answer.Rune);
    const uint32_t grade = answer.Rune->EnchantGrade;
    // The grade must match exactly: an answer at +10 sends rune_enchant_10, one at +11 sends
    // nothing.
    for (const uint32_t milestone : {5, 7, 10, 13, 15})
        if (grade == milestone)
            GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(
                platform::Format("rune_enchant_{0}", grade));
}

static RecvHandler::On<ResEnchantRune> enchanted{[](ResEnchantRune& answer) {
    for (const auto& left : answer.Items) NetData::AddItemData(left);
    RuneShownFirst::Take(answer);
}};

// ---- badges

static uint32_t GradeOf(const NetData::RuneInfoData& rune) {
    // A missing table row counts as grade 0, so such a rune never ranks above a worn one.
    const Item_InfoTable* row = GetItemInfoByTid(rune.Tid);
    return row ? row->ItemGrade : 0;
}

std::vector<uint64_t> RunesToEnchant() {
    // This limit holds for unworn runes only: one at +8 can still be listed, one at +9 can't. Worn
    // runes stay listed until their own maximum.
    constexpr uint32_t kFarEnough = 9;
    std::vector<uint64_t> serials;
    if (!GetContentsIsOpenByContentsType(eContentsType::RuneEnchant)) return serials;
    const auto runes = NetData::GetRuneInfoList();
    const auto isPossible = [](const NetData::RuneInfoData& rune) {
        return rune.EnchantGrade < GetRuneMaxEnchantGrade(rune.Tid) &&
               NetData::eItemPosition(rune.ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory;
    };
    for (uint32_t slot = 0; slot < 6; ++slot) {
        const auto* place =
            NetData::GetCurrentPresetBySlotType(projectvosk_enum::eEquipSlotType::EquipSlotType_Rune, slot);
        const NetData::RuneInfoData* worn = place && place->Gsn ? NetData::GetRuneInfo(place->Gsn) : nullptr;
        // An empty place adds nothing, even if the bag has runes for it, since there is no worn
        // rune to compare with.
        if (!worn) continue;
        if (isPossible(*worn)) serials.push_back(worn->Gsn);
        for (const auto& rune : runes) {
            const Rune_InfoTable* row = GetRuneInfoByTid(rune->Tid);
            // The loop counts places from 0 and the table from 1, so slot 0 looks for RuneSlotType
            // 1. The grade must be strictly higher: next to a worn rune of grade 3, one of grade 4
            // qualifies and another of grade 3 doesn't.
            if (row && row->RuneSlotType == slot + 1 && rune->Gsn != worn->Gsn && isPossible(*rune) &&
                rune->EnchantGrade < kFarEnough && GradeOf(*rune) > GradeOf(*worn))
                serials.push_back(rune->Gsn);
        }
    }
    return serials;
}

static ReddotMgr::Rule badge{
    eReddotContentsType::RuneEnchant,
    {RuneAdd, RuneUpdate, RuneDelete, LevelUp, PositionChangeRuneAdd, PositionChangeRuneRemove, PresetChange},
    [] { return ReddotMgr::Values{.main = RunesToEnchant()}; }};
