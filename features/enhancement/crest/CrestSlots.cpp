/*
 * Answers what the crest slots hold and what a closed one waits for, and draws one row of cells
 * for a kind of slot. The functions in crests read the preset at NetData::m_CrestPresetIndex and
 * the game tables and keep nothing themselves. CrestSlotRow::Show combines them: the count of open
 * slots splits the cells into open and locked, ConditionOf words the hint for the next one, and
 * ActiveSets decides which cells are framed. Clicks go out through the row's callback with kind
 * and index.
 */
#include "features/enhancement/crest/CrestSlots.h"

#include <algorithm>
#include <map>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Item_CrestSlotConditionTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/enum_stat.h"
#include "rules/guild/MyGuild.h"
#include "rules/items/GearRules.h"
#include "rules/quest/QuestRecords.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/theme/Colours.h"
#include "ui/theme/Looks.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eEquipSlotType;

namespace crests {

uint64_t WornAt(eEquipSlotType type, uint32_t index) {
    const auto* entry = NetData::GetMatchedPresetBySlotType(NetData::m_CrestPresetIndex, type, index);
    return entry ? uint64_t(entry->Gsn) : 0;
}

uint32_t ActiveSetOf(uint64_t gsn) {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    // An unknown serial, 0 included, and a set option that isn't active both end as 0, so callers
    // can pass the result of WornAt unchecked.
    if (!crest || !ItemHelper::IsActiveCrestSetOption(*crest)) return 0;
    const auto option = std::ranges::find(crest->Options, uint32_t(projectvosk_enum::eActorStat::ActorStat_SetOpt),
                                          [](const auto& each) { return uint32_t(each->SubOpitonId); });
    return (*option)->SubOpitonValue;
}

std::string_view NameOf(eEquipSlotType type) {
    // Numbered from the attack kind, which gives CrestSlotName_001; a kind whose value is two
    // higher gives 003. A value below the attack kind's would wrap around.
    return GetLocaleByTid(
        platform::Format("CrestSlotName_00{0}", 1 + uint32_t(type) - uint32_t(EquipSlotType_CrestAtk)));
}

Condition ConditionOf(eEquipSlotType type, uint32_t index) {
    // These numbers are matched against the table's condition type, so their order must not
    // change: GuildLv is 2, CombatPower 3 and QuestComplete 4.
    enum { CharacterLv = 1, GuildLv, CombatPower, QuestComplete };
    const auto* row = ItemHelper::GetCrestSlotCondition(type, index);
    // Without a row, as with an unknown type below, the condition is unmet and has no text, so
    // nothing can be opened by it.
    if (!row) return {};
    const uint32_t needed = row->SlotOpenConditionValue;
    switch (row->SlotOpenCondiitonType) {
        case CharacterLv:
            return {NetData::GetCharInfoCurrentLevel() >= needed,
                    GetLocaleFormatByTid("CrestSlotOpenCondition_002", needed)};
        case GuildLv:
            // Membership is tested first, so a guild level left at any value counts for nothing
            // without a guild.
            return {UIGuildManager::IsGuildSpecified() && NetData::GetGuildDataLevel() >= needed,
                    GetLocaleFormatByTid("CrestSlotOpenCondition_003", needed)};
        case CombatPower:
            return {NetData::GetTotalComBatPower() >= int64_t(needed),
                    GetLocaleFormatByTid("CrestSlotOpenCondition_004", platform::Format("{0:N0}", needed))};
        case QuestComplete: {
            const Quest_InfoTable* quest = GetQuestInfo(needed);
            return {UIQuestHelper::isComplete(needed),
                    GetLocaleFormatByTid("CrestSlotOpenCondition_005",
                                         quest ? GetLocaleByTid(quest->Title) : std::string_view())};
        }
        default:
            return {};
    }
}

}  // namespace crests

static const ui::LayoutFile layout{"CrestSlotRow", R"(
    size      0x64
    topleft   0,4   kindText~text.name 130x24
    topleft   0,32  nextText~text.small 130x30
    topright  0,0   slotList 404x62
)"};

CrestCell::CrestCell() {
    setFrame.SetLook(ui::look::kMarked);
    setFrame.Fill();
}

// By its set: whether enough crests of this kind of slot carry it.
static std::map<uint32_t, bool> ActiveSets(crests::eEquipSlotType type) {
    std::map<uint32_t, uint32_t> counts;
    for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, type))
        if (const uint32_t set = crests::ActiveSetOf(worn->Gsn)) ++counts[set];
    std::map<uint32_t, bool> active;
    // One reached step is enough: with steps at 2 and 4, three crests make the set active, one
    // does not. Sets that no crest names are absent from the map.
    for (const auto& [set, count] : counts)
        active[set] = std::ranges::any_of(GetItemEquipSetBySetGroup(set), [count = count](const auto* step) {
            return step->SetConditonCount <= count;
        });
    return active;
}

CrestSlotRow::CrestSlotRow(ui::Node* parent, const char* name) : View(parent, name) {
    slotList.SetColumns(6);
    slotList.SetCell({60, 60});
    slotList.SetSpacing(6);
}

void CrestSlotRow::Show(crests::eEquipSlotType type, uint64_t chosen) {
    const bool isSub = type == EquipSlotType_CrestSub;
    const uint32_t open = NetData::GetCrestOpenSlotCnt(type), most = uint32_t(ItemHelper::GetMaxOpenCount(type));
    // Slots open in order, so the count of open ones is also the index of the next. Once all are
    // open the text below is blank, whatever this returns.
    const crests::Condition next = crests::ConditionOf(type, open);
    kindText.Set(crests::NameOf(type));
    nextText.Set(open >= most ? std::string_view()
                 : next.isMet ? GetLocaleByTid("CrestSlotOpenCondition_001")
                              : std::string_view(next.text));
    nextText.SetColor(next.isMet ? ui::colour::kGood : ui::colour::kMute);
    // Left empty for sub slots, where sets don't count, so no cell of theirs is framed.
    const auto sets = isSub ? std::map<uint32_t, bool>() : ActiveSets(type);
    slotList.Fill(int(most), [=, this](int at, CrestCell& cell) {
        const uint32_t index = uint32_t(at);
        // A locked cell is treated as empty without asking the preset.
        const uint64_t gsn = index < open ? crests::WornAt(type, index) : 0;
        if (const auto crest = NetData::GetCrestInfoByInvenSlotData(gsn))
            cell.Init(*crest, eInvenViewType::MyItem, gsn == chosen, eSelectTextType::OnlySelectAndNotText);
        else
            cell.Clear();
        cell.SetLock(index >= open);
        // An empty cell or a sleeping set looks up 0, which ActiveSets never stores, and so stays
        // without a frame.
        const auto set = sets.find(crests::ActiveSetOf(gsn));
        cell.setFrame.SetActive(set != sets.end() && set->second);
        cell.OnClick([this, type, index] { pressed(type, index); });
        // The badge's number joins kind and index: index 2 of a kind with the value 30 would be
        // 30002. Kinds stay apart as long as a row has fewer than 1000 slots.
        UIMgr::CreateReddotObject(&cell, {isSub ? eReddotContentsType::CrestSub : eReddotContentsType::Crest},
                                  {crests::BadgeOf(type, index)});
        // Marks the next attack slot to open, so the mark moves on with each opening and is set on
        // no cell once the row is full.
        if (type == EquipSlotType_CrestAtk && index == open)
            ui::MarkForTutorial(cell,
                                {.button = "Crestpanel_Btn_FirstAttackSlot", .tag = "crestpanel_firstattackslot"});
        if (isSub && !index)
            ui::MarkForTutorial(cell, {.button = "Crestpanel_Btn_SubSlot", .tag = "crestpanel_subslotpos"});
    });
}
