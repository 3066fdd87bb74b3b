/*
 * Shows one page of one set of saved places and turns presses into requests. Tab, page, chosen
 * slot and move mode are the state; Show changes tab and page, and Refresh redraws everything from
 * that state and the client's records. Slot numbers run on across the pages, so a choice keeps its
 * meaning when the page changes. Moving, deleting and renaming go through the shared request
 * holder, teleporting through its own helper. The panel does not change records itself: the
 * answers do, and their event brings it back to Refresh.
 */
#include "features/places/UIPlaceMemoryPanel.h"

#include "client/model/Model.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/kit/ReddotObject.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

namespace {

PanelFactory<UIPlaceMemoryPanel> factory;

// The order is that of the buttons in placeTab: ShowTabs turns a pressed index into a tab with it
// and takes index 1 for the guild.
constexpr eLocalPlaceTab kTabs[] = {eLocalPlaceTab::PERSONAL, eLocalPlaceTab::GUILD};

}  // namespace

void UIPlaceMemoryPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    deleteButton.OnClick(ui::Sound::Press, [this] { OnDelete(); });
    renameButton.OnClick(ui::Sound::Press, [this] { OnRename(); });
    // The choice survives the switch, so a place chosen beforehand is the one that the next press
    // moves.
    moveSlotButton.OnClick(ui::Sound::Press, [this] {
        isMove = !isMove;
        Refresh();
    });
    std::vector<std::string> pages;
    // The labels count from 1, the pages from 0: the button "1" shows page 0.
    for (int at = 1; at <= kPages; ++at) pages.push_back(std::to_string(at));
    pageTab.SetNames(pages, [this](int to) { Show(tab, to); });
    // A change of guild can take away the set or the right to edit, and a change of goods alters
    // the amount held beside the cost.
    RefreshOn(events::PlacesChanged, NetData::GuildChangeEvent, NetData::GoodsChangeEvent);
}

// Each opening starts on the first page without a choice. Any value other than GUILD opens the
// personal set.
void UIPlaceMemoryPanel::LateInit(eLocalPlaceTab to) {
    isMove = false;
    selected = kNone;
    Show(to == eLocalPlaceTab::GUILD ? to : eLocalPlaceTab::PERSONAL, 0);
}

void UIPlaceMemoryPanel::OnPanelDisable() {
    // Closing counts as having seen both sets, even if only one tab was shown.
    for (const eLocalPlaceTab each : kTabs) ReddotMgr::AllRemoveReddotContentsValue(PlaceSet::Of(each).badge);
    UIBasePanel::OnPanelDisable();
}

void UIPlaceMemoryPanel::Show(eLocalPlaceTab to, int onPage) {
    // Must come before tab is overwritten. Leaving the set ends move mode, and the next line then
    // drops the choice, because a slot number of one set means nothing in the other.
    if (to != tab) isMove = false;
    if (!isMove) selected = kNone;  // what is being moved stays chosen from page to page
    tab = to;
    page = onPage;
    Refresh();
    slotArray.ScrollToStart();
}

void UIPlaceMemoryPanel::ShowTabs() {
    std::vector<std::string> names;
    for (const eLocalPlaceTab each : kTabs) {
        const PlaceSet& places = PlaceSet::Of(each);
        // A set that does not exist counts as 0 without being read, as in "Name (0/20)" for a
        // limit of 20.
        names.push_back(platform::Format("{0} ({1}/{2})", GetLocaleByTid(places.title),
                                         places.exists() ? places.all().size() : 0, ConfigNumber(places.most)));
    }
    placeTab.SetNames(names, [this](int to) { Show(kTabs[to], 0); });
    // Selected silently, because a normal selection would call Show, which leads through Refresh
    // back here.
    placeTab.SelectSilent(tab == eLocalPlaceTab::GUILD);
    placeTab[1].SetInteractable(PlaceSet::Of(eLocalPlaceTab::GUILD).exists());
    pageTab.SelectSilent(page);
    for (int at = 0; at < kPages; ++at) {
        std::vector<uint64_t> values;
        // Gives each page button the slots it covers. With ten a page, page 1 watches 10 to 19,
        // and page 0 watches 1 to 9 and INT32_MAX, the value under which FollowNews lists slot 0.
        for (int i = 0; i < UIPlaceMemorySlot::kSlotsOfPage; ++i)
            values.push_back(at || i ? uint64_t(at * UIPlaceMemorySlot::kSlotsOfPage + i) : INT32_MAX);
        UIMgr::CreateReddotObject(&pageTab[at], {Places().badge}, values);
    }
}

void UIPlaceMemoryPanel::Refresh() {
    ShowTabs();
    slotArray.SetScrollItems(
        UIPlaceMemorySlot::kSlotsOfPage,
        [this](int index, UIPlaceMemorySlot& slot) {
            const int number = int(SlotAt(index));
            const bool isKept = Holds(number);
            slot.Init({.placeTap = tab,
                       .page = page,
                       .index = index,
                       .slot = number,
                       .name = isKept ? std::string(Places().find(uint32_t(number))->place_name) : std::string(),
                       .isMover = isKept});
            slot.SetSlotFunc([this](int at) { OnSlot(at); });
            slot.SetTeleportFunc([this](int at) { OnTeleport(at); });
            slot.slotSeleter.SetActive(isKept && number == selected);
        },
        false);
    const bool mayEdit = Places().mayEdit();
    for (ui::Button* button : {&deleteButton, &moveSlotButton, &renameButton}) button->SetActive(mayEdit);
    moveSlotButton.SetSelected(isMove);
    const uint32_t cost = ConfigNumber(Places().costItem);
    costItemGroup.InitHave(cost, NetData::GetStackableItemCount(cost));
}

void UIPlaceMemoryPanel::OnSlot(int index) {
    const int slot = int(SlotAt(index));
    // In move mode one of the two slots must hold a place. With nothing kept in either there is
    // nothing to move.
    if (isMove && !Holds(slot) && !Holds(selected)) return UIMgr::Refuse("CommonUI_1106");
    // With a kept slot 3 chosen, a press on 12 gives from 3 and slot 12, a move. With nothing kept
    // chosen, from equals the pressed slot, and the press only chooses it.
    const int from = isMove && Holds(selected) ? selected : slot;
    selected = slot;
    if (from != slot) {
        // Dropped before asking, so the next press chooses afresh instead of moving again.
        selected = kNone;
        asking.Run([&] { return Places().move(uint32_t(from), uint32_t(slot)); });
    }
    Refresh();
    // Holds only after a plain choice, since a move has cleared the selection. The row may be
    // null.
    if (Holds(slot) && selected == slot)
        if (UIPlaceMemorySlot* row = slotArray.At(index)) row->ReddotUpdate();
}

void UIPlaceMemoryPanel::OnTeleport(int index) {
    const uint32_t slot = SlotAt(index), item = ConfigNumber(Places().costItem),
                   count = ConfigNumber(Places().costCount);
    UIPopUp::SetNeedCostPopup(
        GetLocaleByTid("CommonUI_0182"),
        {.itemTid = item, .itemCnt = NetData::GetStackableItemCount(item), .isNotEnoughItemCountMsg = true}, count,
        {this, [this, slot, item, count](bool isEnough) {
             // A count of 0 makes the trip free, so it starts whatever isEnough says.
             if (isEnough || !count)
                 UITeleportHelper::StartTeloeportEvent(Places().teleport(slot));
             else
                 ports::ShowGetItemContentsLinkPanel(item);
         }});
}

void UIPlaceMemoryPanel::OnDelete() {
    if (!Holds(selected)) return UIMgr::Say("CommonUI_1107");
    // The slot is copied when the question opens, so a later choice does not change which place is
    // deleted.
    UIPopUp::SetPopup(GetLocaleByTid("MemoryUI_0006"), PopUpBtnStyle::YESNO,
                      {this, [this, slot = uint32_t(selected)] { asking.Run([&] { return Places().remove(slot); }); }});
}

void UIPlaceMemoryPanel::OnRename() {
    // No choice at all is passed over silently; only a chosen slot without a place gets the
    // refusal.
    if (selected == kNone) return;
    if (!Holds(selected)) return UIMgr::Refuse("CommonUI_1108");
    UIPopUp::SetInputPopup(GetLocaleByTid("MemoryUI_0005"), Places().find(uint32_t(selected))->place_name,
                           {this, [this, slot = uint32_t(selected)](std::string name) {
                                asking.Run([&] { return Places().rename(slot, std::move(name)); });
                            }});
}
