/*
 * Lets the player narrow runes down to one set through a button that opens a list. Init fills the
 * list and keeps the callback; a press on a row goes to Choose, which stores the filter, renames
 * the button, shows the effect of the set, closes the list and reports the tid. A tid of 0 stands
 * for all sets.
 */
#include "views/items/UIRuneSetFilter.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Rune_InventoryFilterTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "platform/ui/Button.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;

static const char kAllSets[] = "ShopMCName_001";

// What the set gives: "Attack / Speed".
static std::string EffectOf(const Rune_InventoryFilterTable& filter) {
    std::string text;
    // A filter may name several sets; the effect is taken from the first, and without any it stays
    // empty.
    if (filter.RuneSetID.empty()) return text;
    for (const Rune_SetOptionTable* option : GetRuneSetOptionInfosBySetID(filter.RuneSetID[0]))
        text.append(text.empty() ? "" : " / ").append(ItemHelper::ConvertStatTypeToStatName(option->StatType));
    return text;
}

UIRuneSetFilter::UIRuneSetFilter(ui::Node* parent, const char* name) : View(parent, name) {
    runeFilterScrollOpenBtn.OnClick(ui::Sound::Select, [this] { ShowList(!runeSetFilterScrollRect.IsSwitchedOn()); });
    Clear();
}

void UIRuneSetFilter::Clear() {
    clickCb = {};
    curFilterTid = 0;
    runeFilterScrollOpenBtn.Set(GetLocaleByTid(kAllSets));
    runeSetEffectText.SetActive(false);
    ShowList(false);
}

void UIRuneSetFilter::Init(platform::Callback<void(uint32_t)> clicked) {
    // Clear also drops the callback, so it has to run before the new one is stored.
    Clear();
    clickCb = std::move(clicked);
    const auto rows = GetRuneInvenFilterInfoListByIsHide(false);
    // One row more than there are filters: row 0 is for all sets, so row 3 shows rows[2].
    runeSetFilterScrollRect.SetScrollItems(int(rows.size()) + 1, [this, rows](int at, Row& row) {
        const Rune_InventoryFilterTable* filter = at ? rows[size_t(at - 1)] : nullptr;
        row.filterImg.SetSprite(filter ? filter->RuneSetIcon : "rune");
        row.filterNameText.Set(GetLocaleByTid(filter ? filter->RuneName : kAllSets));
        row.btn.OnClick(ui::Sound::Tab, [this, tid = filter ? filter->TID : 0] { Choose(tid); });
    });
}

void UIRuneSetFilter::Choose(uint32_t filterTid) {
    curFilterTid = filterTid;
    // Without a row for the tid, the button gets the caption for all sets and the effect is
    // hidden.
    const Rune_InventoryFilterTable* filter = GetRuneInvenFilterInfoByTid(filterTid);
    runeFilterScrollOpenBtn.Set(GetLocaleByTid(filter ? filter->FilterTitle : kAllSets));
    runeSetEffectText.SetActive(filter);
    if (filter) runeSetEffectText.Set(EffectOf(*filter));
    ShowList(false);
    // Called last, so the callback finds the choice stored and the list closed.
    if (clickCb) clickCb(filterTid);
}

void UIRuneSetFilter::ShowList(bool open) { runeSetFilterScrollRect.SetActive(open); }
