/*
 * Lets the player tick rows, and gathers the items that fit them. LateInit takes the rows and the
 * saved choice from the derived class; ticks change only chosen, which reaches Save when the save
 * button is pressed. Gather turns such tids into items, in the order in which they stand in the
 * choice.
 */
#include "features/shop/storage/KindSettings.h"

#include <algorithm>

#include "ui/kit/ItemLook.h"

std::vector<InvenSlotData> Gather(const std::vector<GatheredKind>& kinds, const std::vector<uint32_t>& chosen,
                                  const std::vector<InvenSlotData>& from) {
    std::vector<InvenSlotData> gathered;
    const auto take = [&](auto isWanted) { std::ranges::copy_if(from, std::back_inserter(gathered), isWanted); };
    for (const uint32_t tid : chosen) {
        // A tid without a row is passed over. An item that fits two chosen rows is gathered twice.
        const auto row = std::ranges::find(kinds, tid, &GatheredKind::tid);
        if (row == kinds.end()) continue;
        if (row->type == GatheredKind::Single)
            take([&](const InvenSlotData& item) { return item.tid == row->itemTid; });
        else if (row->type == GatheredKind::Kinds)
            for (const uint32_t kind : row->kinds)
                take([&](const InvenSlotData& item) {
                    return item.GetItemKind() == kind && item.GetItemGrade() == row->grade;
                });
    }
    return gathered;
}

void KindSettings::AwakeInit() {
    UIBasePanel::AwakeInit();
    clearBtn.OnClick(ui::Sound::Press, [this] {
        chosen.clear();
        Cleared();
        settingScroll.Refresh();
    });
    saveBtn.OnClick(ui::Sound::Press, [this] {
        // Save comes before Close, so that a panel refreshed by the closing reads the new choice.
        Save(chosen);
        Close();
    });
}

void KindSettings::LateInit() {
    rows = Rows();
    chosen.clear();
    // Tids whose row is gone are dropped here, and so vanish with the next save.
    for (const uint32_t tid : Saved())
        if (std::ranges::find(rows, tid, &GatheredKind::tid) != rows.end()) chosen.push_back(tid);
    settingScroll.SetScrollItems(int(rows.size()), [this](int at, Slot& slot) {
        const GatheredKind& row = rows[size_t(at)];
        if (row.type == GatheredKind::Single)
            ui::ShowItem(slot.itemIcon, row.itemTid);
        else
            slot.itemIcon.SetSprite(row.icon);
        slot.itemIcon.SetGrade(int(row.grade));
        slot.nameText.Set(row.name);
        slot.nameText.OnColorChangerByGrade(int(row.grade));
        slot.checkBox.SetOnSilent(std::ranges::find(chosen, row.tid) != chosen.end());
        slot.checkBox.OnChange(ui::Sound::Toggle, [this, tid = row.tid](bool isOn) {
            // Erasing first keeps each tid single and moves one ticked again to the end: {4, 7}
            // becomes {7, 4} when 4 is unticked and ticked.
            std::erase(chosen, tid);
            if (isOn) chosen.push_back(tid);
        });
    });
}
