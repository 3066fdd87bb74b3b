/*
 * Shows the six rune places of the current preset, the sets they complete and, in a popup, the
 * stats they give. RunePage::Refresh first collects the worn runes and works out the sets, then
 * draws the cells with that result. A press goes to OnRune, which selects a rune or takes off the
 * one already selected. The popup reads the same places through RuneIn and redraws on rune and
 * preset events.
 */
#include "features/character/RunePage.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/character/Worn.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/items/RuneSets.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Staging.h"

using enum projectvosk_enum::eEquipSlotType;
using GameCoreGroupLowData::GetLocaleByTid;

static constexpr uint32_t kSlots = 6;

class UIRuneAllInfoPopup;

static PanelFactory<UIRuneDetailInfoPopup> factory;

// Null for an empty place, which may have no entry or one with a Gsn of 0. Slots count from 0 to
// kSlots - 1.
static NetData::RuneInfoData* RuneIn(uint32_t slot) {
    const auto* entry = NetData::GetMatchedPresetBySlotType(NetData::GetPresetIndex(), EquipSlotType_Rune, slot);
    return entry && entry->Gsn ? NetData::GetRuneInfo(entry->Gsn) : nullptr;
}

RunePage::RunePage(Node* parent, const char* name) : View(parent, name) {
    runeSlotList.SetColumns(int(kSlots));
    runeAllInfoBtn.SetKey("CommonUI_0197");
    runeDetailInfoBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIRuneDetailInfoPopup>(); });
    runeAllInfoBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIRuneAllInfoPopup>(); });
}

void RunePage::Refresh() {
    // All places are read before a cell is drawn, because whether a rune belongs to a set depends
    // on the others.
    std::vector<RuneSets::Rune> worn;
    for (uint32_t slot = 0; slot < kSlots; ++slot)
        if (const auto* rune = RuneIn(slot)) worn.push_back({rune->Gsn, rune->Tid});
    const RuneSets sets(worn);
    runeSlotList.SetScrollItems(
        int(kSlots),
        [this, members = sets.members](int slot, UIChaEquipSlot& cell) {
            cell.Show(EquipSlotType_Rune, uint32_t(slot));
            // Comes before the return for empty places, so that a cell whose rune is gone loses
            // its old click.
            cell.ClearClick();
            const auto& rune = cell.Data();
            if (!rune) return;
            // Changes a copy of the face that Show has set and puts it back whole, so whatever is
            // not touched here stays.
            ui::ItemFace face = cell.Face();
            // Both marks are switched off, as everything on this page is worn.
            face.equipped = face.better = false;
            if (std::ranges::count(members, rune->gsn)) face.kind = "link";  // it counts for a set
            face.chosen = rune->gsn == selected;
            cell.Set(std::move(face));
            cell.OnClick([this, rune = *rune] { OnRune(rune); });
            if (rune->gsn == justWorn) {
                // Reset at once, so the shine plays a single time and not again at the next
                // redraw.
                justWorn = 0;
                Shine(cell, 1);
            }
        },
        false);
    // The text stands in for the list when no set is complete.
    runeSetEffectEmptyText.SetActive(sets.completed.empty());
    runeSetEffectRondo.SetScrollItems(int(sets.completed.size()), [sets = sets.completed](int at, RuneBonusLine& line) {
        line.bonusText.Set(RuneSets::Describe(sets[size_t(at)]));
    });
}

// Works like OnSlot of GearPage. With rune 3 selected, a press on 5 stores 5 and shows its info;
// another press on 5 finds the same serial and asks to take it off.
void RunePage::OnRune(const InvenSlotData& rune) {
    if (std::exchange(selected, rune.gsn) == rune.gsn) {
        ui::PlaySound(ui::Sound::Erase);
        // Cleared before the panel closes, so that the callback below sees another serial and
        // returns early.
        selected = 0;
        UIMgr::Close<UIItemInfoPanel>();
        MClient::OnReqUnEquipment(rune.gsn, EquipSlotType_Rune);
    } else {
        ui::PlaySound(ui::Sound::Item);
        ShowWorn(rune, {Life(), [this, gsn = rune.gsn] {
                            // The info of an earlier rune may end after a new one was chosen; its
                            // serial no longer matches, and the new selection stays.
                            if (selected != gsn) return;
                            selected = 0;
                            Refresh();
                        }});
    }
    Refresh();
}

// ---- all that they give

void UIRuneDetailInfoPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    // The preset event matters as well, since RuneIn reads whichever preset is current.
    RefreshOn(events::RuneUpdateByRedDot, events::PresetEvent);
}

void UIRuneDetailInfoPopup::Refresh() {
    struct Stat {
        std::string name, value;
    };
    // Two groups go into one list: first the main stats, a line for each with its slot, then the
    // options of all runes together. The options wait in sum until the loop ends, and so come
    // last.
    std::vector<Stat> stats;
    std::vector<EquipStatPair> sum;
    for (uint32_t slot = 0; slot < kSlots; ++slot) {
        const auto* rune = RuneIn(slot);
        if (!rune) continue;
        // The label counts slots from 1, so slot 0 is shown as 1.
        for (const EquipStatPair& stat : ItemHelper::GetRuneMainStatList(rune->Tid, rune->EnchantGrade))
            stats.push_back(
                {platform::Format("{0}  {1}", GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1315", slot + 1),
                                  ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                 ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)});
        // An id of 0 marks an option that is not filled, and it is left out of the sum.
        for (const auto& option : rune->Options)
            if (option->SubOpitonId)
                ItemHelper::AddStat(sum,
                                    {.statType = option->SubOpitonId, .statValue = int32_t(option->SubOpitonValue)});
    }
    for (const EquipStatPair& stat : sum)
        stats.push_back({std::string(ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                         ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)});
    // Tests the finished list: runes without a stat to show count as empty, too.
    emptyText.SetActive(stats.empty());
    // Has to be read before stats is moved into the lambda, which then owns the lines for as long
    // as the list needs them.
    const int count = int(stats.size());
    statScroll.SetScrollItems(count, [stats = std::move(stats)](int at, Line& line) {
        line.nameText.Set(stats[size_t(at)].name);
        line.valueText.Set(stats[size_t(at)].value);
    });
}
