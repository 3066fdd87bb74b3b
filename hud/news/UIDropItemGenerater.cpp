/*
 * Shows what was just found in two ways: rows that name an item and stack upwards, and small notes
 * with an amount of gold or experience that rise and fade. Both parts hear of finds through an
 * event and drop them, rather than queue them, while the game is asleep. Both use their nodes
 * again: the rows come from a fixed ring, the notes from a pool that grows when it runs dry. A
 * timed sequence ends each showing by hiding the node.
 */
#include "hud/news/UIDropItemGenerater.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/ui/Motion.h"
#include "ui/actions/Sleep.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/HudNotices.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

class ItemUseAlarm;
class NewEquipmentAlarm;

using platform::Ease;
using platform::Format;
using platform::Sequence;

namespace {

// Five rows with four gaps take 5 * 36 + 4 * 4 = 196, the height of the stage in the drops layout.
// A change to one of these, or to kSlots, needs the other.
constexpr float kWidth = 280, kHeight = 36, kGap = 4;

// What moves by itself has its place from here, not from a layout.
void PlaceRow(ui::Node& row, ui::Vector2 size) {
    // Anchor and pivot both sit at the middle of the lower edge, so a position of 0,0 rests the
    // row on the bottom of the stage and a larger y lifts it.
    row.SetAnchors({0.5f, 0});
    row.SetPivot({0.5f, 0});
    row.SetSizeDelta(size);
    row.SetPointerBlocked(true);
    row.SetActive(false);
}

const ui::LayoutFile drops{"UIDropItemGenerater", R"(
    size    280x196
    bottom  0,0      stage~none 280x196
)"};
// A note is 24 high and rises by 100, which makes the 124 of this stage.
const ui::LayoutFile notes{"UIDropMiniSlotGenerater", R"(
    size    120x124
    bottom  0,0      stage~none 120x124
)"};

}  // namespace

struct UIDropItemGenerater::Slot : ui::View {
    Slot(Node*, const char* name) : View(nullptr, name) {
        SetLook(ui::look::kPlate);
        SetLayout({.flow = ui::Flow::Row, .spacing = 8, .padding = {10, 4}, .across = ui::Align::Centre});
        imageItem.SetWish({.width = 26, .height = 26});
        textName.SetWish({.grow = 1});
        textCount.SetLook(ui::look::kAmount);
    }
    ui::Icon imageItem{this, "imageItem"};
    FontColor textEnchantNum{this, "textEnchantNum"}, textName{this, "textName"};
    ui::Text textCount{this, "textCount"};
    // Kept with the slot, so that a slot taken again early can stop the fade and the move of its
    // former item.
    Sequence fadeSequence{Life()};
    platform::Tween moveTween;
};

UIDropItemGenerater::UIDropItemGenerater(HudPanel* panel, const char* name) : HudPart(panel, name) {
    for (Slot*& slot : slotList) {
        slot = stage.Add<Slot>("slot");
        PlaceRow(*slot, {kWidth, kHeight});
    }
}

void UIDropItemGenerater::Wire() {
    Listen(events::ItemFound, [this](const InvenSlotData& item, bool isDisassembled) {
        if (!UILogic::IsAsleep()) OnAddItem(isDisassembled, item.tid, item.enchant, item.cnt);
    });
}

// Takes the next slot of the ring, fills it, starts its fade and then moves all rows on show to
// their new places.
void UIDropItemGenerater::OnAddItem(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count) {
    Slot* slot = slotList[size_t(currentNum)];
    // Goes round: after slot 4 comes (4 + 1) % 5 = 0, the one that was used longest ago.
    currentNum = (currentNum + 1) % kSlots;
    // The slot may still be on show from its last turn. Erased first, it stands in the list once,
    // at the end where the newest belongs.
    std::erase(currentViewSlotList, slot);
    currentViewSlotList.push_back(slot);
    if (const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(itemTid)) {
        const std::string name(GameCoreGroupLowData::GetLocaleByTid(item->ItemName));
        ui::ShowItem(slot->imageItem, itemTid);
        slot->textName.Set(isDisassembled ? std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1560")) + name
                                          : name);
        slot->textName.OnColorChangerByGrade(item->ItemGrade);
        // An enchant grade of 0 and a count of 1 show no number; a count of 1500 reads x1,500.
        slot->textEnchantNum.SetActive(enchantGrade);
        slot->textEnchantNum.Set(Format("+{0}", enchantGrade));
        slot->textCount.SetActive(count > 1);
        slot->textCount.Set(Format("x{0:N0}", count));
        slot->SetActive(true);
        slot->SetAlpha(0);
        // Without this the old sequence would run to its end and hide the slot while it shows the
        // new item.
        slot->fadeSequence.Stop();
        slot->fadeSequence = Sequence(slot->Life());
        // A row lasts 1 + 0.5 + 0.2 = 1.7 seconds, then takes itself off the list.
        slot->fadeSequence.Add(ui::FadeTo(slot, 1, 1).With(Ease::OutCubic))
            .Pause(0.5)
            .Add(ui::FadeTo(slot, 0, 0.2).With(Ease::OutCubic))
            .Call([this, slot] {
                std::erase(currentViewSlotList, slot);
                slot->SetActive(false);
            });
    }
    // Only the newest two have room below a proposal to wear or use something.
    const bool isCrowded = UIMgr::isOpenPanel<NewEquipmentAlarm>() || UIMgr::isOpenPanel<ItemUseAlarm>();
    // The oldest go first. Their fades run on, and the erase at the end of each then finds nothing
    // to remove.
    while (isCrowded && currentViewSlotList.size() > 2) {
        currentViewSlotList.front()->SetActive(false);
        currentViewSlotList.erase(currentViewSlotList.begin());
    }
    for (size_t at = 0; at < currentViewSlotList.size(); ++at) {
        Slot* shown = currentViewSlotList[at];
        // How many newer rows lie beneath this one. Of three rows, the oldest has two and goes to
        // y = 40 * 2 = 80, while the newest goes to 0.
        const size_t above = currentViewSlotList.size() - 1 - at;
        shown->moveTween.Stop();
        // Only the newest is set down one row below the stage, to slide in; the others move on
        // from where they are.
        if (!above) shown->SetPosition({0, -kHeight});
        shown->moveTween = ui::MoveTo(shown, {0, (kHeight + kGap) * float(above)}, 1).With(Ease::OutCubic);
    }
}

struct UIDropMiniSlotGenerater::Note : ui::View {
    Note(Node*, const char* name) : View(nullptr, name) {
        SetLayout({.flow = ui::Flow::Row, .spacing = 4, .along = ui::Align::Centre, .across = ui::Align::Centre});
        imageIcon.SetWish({.width = 18, .height = 18});
        textCount.SetLook(ui::look::kHudText);
    }
    ui::Icon imageIcon{this, "imageIcon"};
    ui::Text textCount{this, "textCount"};
};

void UIDropMiniSlotGenerater::Wire() {
    Listen(events::ExpCpFound, [this](uint32_t exp, uint32_t gold) {
        // The event carries both amounts and each instance shows just one of them, as isGold says.
        // An amount of 0 makes no note.
        const uint32_t amount = isGold ? gold : exp;
        if (amount && !UILogic::IsAsleep()) AddMiniDrop(amount);
    });
}

void UIDropMiniSlotGenerater::AddMiniDrop(uint32_t amount) {
    constexpr float kRise = 100;
    // A note is made only when all others are still rising or fading, so the pool grows to the
    // largest number shown at one time.
    if (sleepSlotList.empty()) {
        sleepSlotList.push_back(stage.Add<Note>("note"));
        PlaceRow(*sleepSlotList.back(), {120, 24});
    }
    Note* note = sleepSlotList.front();
    sleepSlotList.erase(sleepSlotList.begin());
    note->SetLastSibling();
    note->imageIcon.SetActive(isGold);
    if (isGold) ui::ShowItem(note->imageIcon, GoodsInfo::CpTid());
    note->textCount.Set(Format(isGold ? "{0:N0}" : "EXP {0:N0}", amount));
    note->SetActive(true);
    note->SetAlpha(0);
    note->SetPosition({0, 0});
    // The sequence needs no handle to stop it: the note returns to the pool in the last step, so
    // it can't be taken again while it still moves.
    Sequence(note->Life())
        .Add(ui::MoveTo(note, {0, kRise}, 1))
        .Join(ui::FadeTo(note, 1, 1))
        .Pause(0.2)
        .Add(ui::FadeTo(note, 0, 0.5))
        .Call([this, note] {
            note->SetActive(false);
            sleepSlotList.push_back(note);
        });
}
