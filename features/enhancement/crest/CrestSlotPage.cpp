/*
 * Runs a tab on which crests are put on and taken off and slots are opened, once for the main
 * slots and once for the sub slots, as isSub decides. The crest preset at
 * NetData::m_CrestPresetIndex is the source of what is worn; the page itself remembers just the
 * pressed serial and the request that opens a slot. Show rebuilds rows, combat power, totals and
 * effects from that model. Take and Open send requests, and their replies refresh the window
 * before the slot concerned shines. Press leads from a closed slot to AskToOpen and from there,
 * after the popup, to Open.
 */
#include "features/enhancement/crest/CrestSlotPage.h"

#include <algorithm>

#include "client/model/items/Inventory.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/enhancement/crest/UICrestPanel.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_CrestSlotConditionTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/enum_stat.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/actions/UseItem.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/popup/UIPopUp.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eEquipSlotType;
using platform::Format;
using namespace std::string_view_literals;

// The names are those that the members of CrestTotals pass to their constructors, so a rename has
// to be made in both places. Each empty text lies over the top of its list, which works because
// Show turns it on just when that list has no rows.
static const ui::LayoutFile layout{"CrestTotals", R"(
    size     0x200+
    topleft  0,0     totalText~text.name 230x26
    fill     0,30,312,0  column 0  totalList
    topleft  0,32    totalEmptyText~text.muted 230x26
    topleft  246,0   effectText~text.name 290x26
    fill     246,30,0,0  column 0  effectList
    topleft  246,32  effectEmptyText~text.muted 290x26
)"};

// Here countValue and statsDesc belong to the members countText and effectText: the string given
// to the constructor counts, not the member's name.
static const ui::LayoutFile effectLayout{"CrestEffectSlot", R"(
    size      0x92    plate
    topleft   10,4    nameText~text.value 170x22
    topright  8,4     countValue~text.value 94x22
    topleft   10,25   statsDesc~text.paragraph 272x64
)"};

// The parameter is a pointer that hides the member of the same name, hence this->window in the
// callback, which captures nothing but the page.
CrestSlotPage::CrestSlotPage(UICrestPanel* window, const char* name, const char* titleKey, bool isSub)
    : Section(window, name, titleKey), window(*window), isSub(isSub), opening([this] { this->window.Refresh(); }) {
    commonPreset.Init(projectvosk_enum::ePresetType::PresetType_Crest);
    totals.totalText.SetKey(isSub ? "CrestTab_004" : "CrestTab_001");
    totals.effectText.SetKey(isSub ? "CrestTab_003" : "CrestTab_002");
    for (CrestSlotRow& row : slotRows)
        row.pressed = [this](eEquipSlotType type, uint32_t index) { Press(type, index); };
    // The mark spans the first to the third row, which are all in use on the main page alone; the
    // sub page shows one.
    if (!isSub) ui::MarkForTutorial(slotRows[0], {.tag = "crestpanel_mainpos", .last = &slotRows[2]});
}

// The order matters: a kind's position here is the number of its row, both when Show fills the
// rows and when ShineAt looks one up.
std::vector<crests::eEquipSlotType> CrestSlotPage::Kinds() const {
    if (isSub) return {EquipSlotType_CrestSub};
    return {crests::kMainSlots.begin(), crests::kMainSlots.end()};
}

// Worn means having an entry in the preset at m_CrestPresetIndex. A crest that just another preset
// holds yields null and counts as free.
static const NetData::PresetData* EntryOf(uint64_t gsn) {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    return crest ? NetData::GetPresetInfoByTidNGsn(crest->Tid, gsn, NetData::m_CrestPresetIndex) : nullptr;
}

// Those that the other slots wear are left to the other page.
bool CrestSlotPage::Lists(const NetData::CrestInfoData& crest) const {
    const NetData::PresetData* entry = EntryOf(crest.Gsn);
    // A free crest is listed on both pages. One in an attack slot makes the comparison false,
    // which equals isSub on the main page and differs from it on the sub page, so the main page
    // alone lists it.
    return !entry || (eEquipSlotType(entry->SlotType) == EquipSlotType_CrestSub) == isSub;
}
bool CrestSlotPage::IsChosen(uint64_t gsn) const { return EntryOf(gsn); }

// ---- what is worn, and what it gives

void CrestSlotPage::Show() {
    const auto kinds = Kinds();
    // Summed unrounded and floored once at the end, so fractions of several crests add up: 10.5
    // and 10.5 would give 21, where flooring each would give 20.
    platform::Exact power;
    std::vector<EquipStatPair> stats;
    // The page has three rows whatever its kind. On the sub page Kinds returns one entry, so rows
    // 1 and 2 are hidden and never index past the end of kinds.
    for (int at = 0; at < slotRows.size(); ++at) {
        slotRows[at].SetActive(at < int(kinds.size()));
        if (at < int(kinds.size())) slotRows[at].Show(kinds[size_t(at)], pressed);
    }
    for (const eEquipSlotType kind : kinds) {
        ItemHelper::GetCrestTotalStatsByEnchantGradeCheck(stats, kind, isSub);
        for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, kind))
            power +=
                isSub ? ItemHelper::GetCrestActivateSubOptionCombatPower(worn->Gsn)
                      : ItemHelper::GetItemCombatPower(projectvosk_enum::eItemCategory::ItemCategory_Crest, worn->Gsn);
    }
    combatPower.Init(uint64_t(power.Floor()), true, true);
    totals.totalEmptyText.SetActive(stats.empty());
    // Read before the call, since the order in which arguments are evaluated is not fixed and the
    // move into the lambda could empty the vector first. The lambda owns the stats, so it can
    // still fill rows after Show has returned. The effects below are handled the same way.
    const int count = int(stats.size());
    totals.totalList.SetScrollItems(
        count,
        [stats = std::move(stats)](int at, UINameValuePairSlot& row) {
            const EquipStatPair& stat = stats[size_t(at)];
            row.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                        ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        },
        false);
    auto effects = isSub ? SubEffects() : Sets();
    totals.effectEmptyText.SetActive(effects.empty());
    const int effectCount = int(effects.size());
    totals.effectList.SetScrollItems(
        effectCount,
        [effects = std::move(effects)](int at, CrestEffectSlot& row) {
            row.nameText.Set(effects[size_t(at)].name);
            row.countText.Set(effects[size_t(at)].count);
            row.effectText.Set(effects[size_t(at)].text);
        },
        false);
}

// A set counts its crests in all main slots.
std::vector<CrestSlotPage::Effect> CrestSlotPage::Sets() const {
    std::vector<ItemHelper::CrestSetCountInfo> sets;
    for (const eEquipSlotType kind : crests::kMainSlots)
        for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, kind)) {
            // 0 stands for no set or one that is asleep; without the skip such crests would be
            // counted together as a set of their own.
            const uint32_t group = crests::ActiveSetOf(worn->Gsn);
            if (!group) continue;
            const auto known = std::ranges::find(sets, group, &ItemHelper::CrestSetCountInfo::SetGroupID);
            // The cast to void gives both branches the same type, as push_back returns nothing.
            known == sets.end() ? sets.push_back({group, 1}) : void(++known->setCount);
        }
    std::vector<Effect> steps;
    // Every step of a set becomes its own line. With three crests worn and steps at 2 and 4, the
    // first reads 2/2 and is coloured, the second reads 3/4 and is not. The minimum keeps surplus
    // crests from showing as 3/2.
    for (const auto& set : sets)
        for (const Item_EquipSetTable* step : GetItemEquipSetBySetGroup(set.SetGroupID)) {
            const int needed = int(step->SetConditonCount);
            const bool isActive = set.setCount >= needed;
            const Skill_InfoTable* skill = GetSkillInfoByTid(step->ApplySkillID);
            const std::string state =
                Format("{0} {1}/{2}", GetLocaleByTid(isActive ? "CommonUI_1185" : "CommonUI_1186"),
                       std::min(set.setCount, needed), needed);
            steps.push_back({std::string(GetLocaleByTid(step->SetStepName)),
                             isActive ? FontColor::Coloured(state, 2) : state,
                             std::string(skill ? GetLocaleByTid(skill->SkillDes) : std::string_view())});
        }
    return steps;
}

std::vector<CrestSlotPage::Effect> CrestSlotPage::SubEffects() const {
    std::vector<Effect> effects;
    // Goes by slot rather than by preset entry, so the lines follow the slots' order and carry
    // their number: index 0 is labelled 1. Empty slots are left out, which can leave gaps in the
    // numbering.
    for (uint32_t index = 0; index < NetData::GetCrestOpenSlotCnt(EquipSlotType_CrestSub); ++index) {
        const uint64_t gsn = crests::WornAt(EquipSlotType_CrestSub, index);
        if (!gsn) continue;
        std::vector<EquipStatPair> stats;
        ItemHelper::GetCrestStatsByGsnNEnchantGradeCheck(stats, gsn, true);
        std::string text;
        for (const EquipStatPair& stat : stats)
            text += Format("{0}{1} {2}", text.empty() ? "" : ", ", ItemHelper::ConvertStatTypeToStatName(stat.statType),
                           ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
        effects.push_back({GetLocaleFormatByTid("CommonUI_1176", index + 1), {}, text});
    }
    return effects;
}

// ---- wearing

void CrestSlotPage::Take(uint64_t gsn) {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    if (!crest) return;
    // A sub slot takes a crest whatever its own kind, while on the main page the crest's tid
    // decides between attack, defence and utility.
    const eEquipSlotType type = isSub ? EquipSlotType_CrestSub : ItemHelper::GetEquipSlotType(crest->Tid);
    // Taking a worn crest takes it off. The type above fits its slot because Lists keeps crests
    // worn on the other page out of this one.
    if (EntryOf(gsn))
        return UILogic::OnUnEquipment(gsn, type, {&window, [this](const auto& reply) { Changed(reply.error.Get()); }});
    // A negative index means that no slot can take the crest; it is refused here, before a request
    // is sent.
    const int32_t index = ItemHelper::GetTargetCrestSlotIdx(gsn, isSub);
    if (index < 0) return UIMgr::Refuse("CommonUI_1177");
    // The type and index are captured by value for the reply. Changed runs whether or not it
    // succeeded, the shine just on success and after the refresh.
    UILogic::OnEquipment(gsn, type, uint32_t(index), {&window, [this, type, index](const auto& reply) {
                                                          Changed(reply.error.Get());
                                                          if (reply) ShineAt(type, uint32_t(index));
                                                      }});
}

void CrestSlotPage::ShineAt(eEquipSlotType type, uint32_t index) {
    const auto kinds = Kinds();
    const auto row = std::ranges::find(kinds, type) - kinds.begin();
    // At may find no cell for the index; then nothing shines.
    if (CrestCell* cell = slotRows[int(row)].slotList.At(int(index))) Shine(*cell, 0.8);
}

void CrestSlotPage::Changed(const projectvosk_messages::ResError* error) {
    // Just the limit on worn crests gets a message from here; after any other error the page is
    // merely refreshed.
    if (error && error->Code == projectvosk_enum::eServerErrorCode::CrestEquipCountMax)
        UIMgr::Refuse(isSub ? "CrestSystemMsg_0001" : "CrestSystemMsg_0002");
    // Dropped before the refresh, so that rows drawn by it no longer mark the old serial.
    pressed = 0;
    window.Refresh();
}

void CrestSlotPage::Press(eEquipSlotType type, uint32_t index) {
    // Open slots are numbered from 0 without gaps, so an index at or above their count is a closed
    // one.
    if (index >= NetData::GetCrestOpenSlotCnt(type)) return AskToOpen(type, index);
    const auto crest = NetData::GetCrestInfoByInvenSlotData(crests::WornAt(type, index));
    // An open but empty slot has nothing to select, and the previous choice stays.
    if (!crest) return;
    pressed = crest->gsn;
    window.Tap(*crest);
    // Draws the rows again, as the mark moves with the serial just stored.
    Show();
}

// ---- opening slots

void CrestSlotPage::AskToOpen(eEquipSlotType type, uint32_t index) {
    if (opening) return;
    const uint32_t open = NetData::GetCrestOpenSlotCnt(type);
    // Has to come before the price is looked up: a met condition implies that the slot's row
    // exists, which the dereference further down needs.
    if (!crests::ConditionOf(type, index).isMet) {
        ui::PlaySound(ui::Sound::Lock);
        return void(UIPopUp::SetPopup(GetLocaleByTid("CrestSlotOpenCondition_007"), PopUpBtnStyle::OK));
    }
    ui::PlaySound(index == open ? ui::Sound::Press : ui::Sound::Lock);
    // Slots open strictly in turn. With two open, pressing index 4 names CrestSlotNum_003, the
    // next one due, instead of offering a price.
    if (index != open)
        return void(UIPopUp::SetPopup(GetLocaleFormatByTid("CrestSlotOpenCondition_008", crests::NameOf(type),
                                                           GetLocaleByTid(Format("CrestSlotNum_00{0}", open + 1))),
                                      PopUpBtnStyle::OK));
    const Cost cost = ItemHelper::GetCrestSlotPrice(*ItemHelper::GetCrestSlotCondition(type, index))[0];
    UIPopUp::SetCostPopup(GetLocaleByTid("CrestSlotOpenCondition_006"), {.itemTid = cost.tid, .itemCnt = cost.count},
                          {&window, [this, type, tid = cost.tid](bool) {
                               ports::CallTutorialInputData(
                                   ports::kTutorialButton,
                                   isSub ? "Crestpanel_Btn_SubSlotOpen"sv : "Crestpanel_Btn_AttackSlotOpen"sv);
                               Open(type, tid);
                           }});
}

void CrestSlotPage::Open(eEquipSlotType type, uint32_t costItem) {
    // Taken before the request, because the count may have grown by the time the reply arrives.
    // With three slots open the new one has index 3, and that is the cell to shine.
    const uint32_t next = NetData::GetCrestOpenSlotCnt(type);
    opening.Run([type] { return MClient::OnReqExtendCrestSlot(type); },
                [this, type, next, costItem](const auto& reply) {
                    if (reply.error) ports::ShowGetItemContentsLinkPanel(costItem);
                    if (!reply) return;
                    ui::PlaySound(50607);
                    window.Refresh();
                    ShineAt(type, next);
                });
}
