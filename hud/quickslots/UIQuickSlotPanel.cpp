/*
 * Runs the two bars of quick slots: which page each shows, whether the middle one is open, and
 * which slots flicker or offer to be emptied. Wire ties the buttons and events to a few redraw
 * methods; those read everything anew from the model, so an event need not say what changed.
 * Chosen pages go through UIQuickSlotMgr, the fold through the preferences, and both are stored
 * per character. Key events end in a slot's Tap, just as if it had been touched.
 */
#include "hud/quickslots/UIQuickSlotPanel.h"

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/settings/ControlKeySetData.h"
#include "core/PlayerPrefsData.h"
#include "hud/quickslots/UIQuickSlotMgr.h"
#include "platform/storage/StoredSettings.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "world/camera/PhotoModeMgr.h"

using enum NetData::eQuickSlotPosType;

namespace {

const ui::LayoutFile layout{"UIQuickSlotPanel", R"(
    size          700x70
    right         0,0     row 4  rightQuickSlots
    right         300,0   column 3  rightQuickslotPages:0@20~hud.level rightQuickslotPages:1@20~hud.level rightQuickslotPages:2@20~hud.level
    right         322,0   expansionBtn=chevron-left@28
    right         354,0   middleQuickSlotGroup
)"};
const ui::LayoutFile middle{"UIQuickSlotPanel.middleQuickSlotGroup", R"(
    size          322x70
    right         0,0     row 4  middleQuickSlots
    right         300,0   column 3  middleQuickSlotPages:0@20~hud.level middleQuickSlotPages:1@20~hud.level middleQuickSlotPages:2@20~hud.level
)"};

std::string KeyOfExpansion() {
    return PlayerPrefsData::MakePrefebsKeyword(std::to_string(NetData::GetCharInfoCuid()) + "_quickslotexpansion");
}
bool IsExpanded() {
    // Folded is the starting value that goes into the lookup.
    bool expanded = false;
    PlayerPrefsData::GetPrefabUtilityData(KeyOfExpansion(), expanded);
    return expanded;
}

}  // namespace

// Each slot learns its bar and its place on the page here, before anything can refresh or tap it.
// The loop runs to quickSlotCount, so that number must agree with the length of both slot arrays
// in the header.
UIQuickSlotPanel::UIQuickSlotPanel(HudPanel* panel, const char* name) : HudPart(panel, name) {
    for (int i = 0; i < UIQuickSlotMgr::quickSlotCount; ++i) {
        middleQuickSlots[i].Place(QuickSlotPosType_Middle, i);
        rightQuickSlots[i].Place(QuickSlotPosType_Right, i);
    }
}

void UIQuickSlotPanel::Wire() {
    ForEachSlot([this](UIQuickSlot& slot) {
        // The slot is a member of this panel, so the captured reference lives as long as the
        // callback. Showing the button on one slot hides it on all the others, so at most one can
        // be emptied at a time.
        slot.onChosen = [this, &slot] {
            ForEachSlot([&](UIQuickSlot& each) { each.ShowCloseButton(&each == &slot); });
        };
    });
    MarkForLessons();
    for (int page = 0; page < middleQuickSlotPages.size(); ++page) {
        middleQuickSlotPages[page].Set(std::to_string(page + 1));
        rightQuickslotPages[page].Set(std::to_string(page + 1));
        middleQuickSlotPages[page].OnClick(ui::Sound::Tab, [this, page] {
            // Both pages are saved together, so the page of the other bar is handed back
            // unchanged.
            UIQuickSlotMgr::SaveQuickSlotIndex(page, UIQuickSlotMgr::rightSelectedPage);
            RefreshBars();
        });
        rightQuickslotPages[page].OnClick(ui::Sound::Tab, [this, page] {
            UIQuickSlotMgr::SaveQuickSlotIndex(UIQuickSlotMgr::middleSelectedPage, page);
            RefreshBars();
        });
    }
    expansionBtn.OnClick([this] {
        const bool open = !middleQuickSlotGroup.IsSwitchedOn();
        ui::PlaySound(open ? ui::Sound::MenuOpen : ui::Sound::MenuClose);
        SetSlotExpansion(open);
    });
    const auto refresh = [this] { RefreshBars(); };
    Listen(events::RefreshQuickslots, refresh);
    // Beyond the redraw this hides the close buttons again, since the slot that offered one may
    // hold something else by now.
    Listen(events::QuickSlotRegistUpdate, [this] {
        RefreshBars();
        QuickSlotFlickerEffectUpdate();
    });
    Listen(events::ReservationSkillUpdate, refresh);
    Listen(events::PolymorphEvolutionByRedDot, refresh);
    Listen(events::PetEvolutionByRedDot, refresh);
    Listen(events::RefreshSkillPanel, refresh);
    // A plain Update of an item leaves the bars as they are; other kinds of change redraw them.
    Listen(events::ItemUpdateByRedDot, [this](eRedDotContentsUpdateType change, uint64_t) {
        if (change != eRedDotContentsUpdateType::Update) RefreshBars();
    });
    Listen(events::QuickSlotFlickerEffectUpdate, [this] {
        QuickSlotFlickerEffectUpdate();
        // With nothing picked the marks stay where they were put last.
        if (UIQuickSlotMgr::currentSelectItem->gsn) MarkForLessons();  // afterwards they go on where it lies
    });
    // The slot number comes with the event, so it is checked against the bar before it is used as
    // an index.
    Listen(events::QuickSlotkEventClick_Middle, [this](int32_t slot) {
        const bool isShown = middleQuickSlotGroup.IsSwitchedOn();
        if (isShown && slot >= 0 && slot < middleQuickSlots.size()) middleQuickSlots[slot].Tap();
    });
    // The right bar always turns to the page; the middle one turns along only while it is open and
    // otherwise keeps its own.
    Listen(events::PhotoModeMgrQuickSlotPageClk, [this](int32_t page) {
        if (page < 0 || page >= rightQuickslotPages.size()) return;
        const bool turnsMiddle = middleQuickSlotGroup.IsSwitchedOn();
        UIQuickSlotMgr::SaveQuickSlotIndex(turnsMiddle ? page : UIQuickSlotMgr::middleSelectedPage, page);
        RefreshBars();
    });
    Listen(events::QuickSlotkEventClick_Right, [this](int32_t slot) {
        if (slot >= 0 && slot < rightQuickSlots.size()) rightQuickSlots[slot].Tap();
    });
}

// The fold is read from the preferences each time, so SetSlotExpansion has to store a change or
// the next refresh would undo it.
void UIQuickSlotPanel::Refresh(HUDType) {
    middleQuickSlotGroup.SetActive(IsExpanded());
    RefreshBars();
    QuickSlotFlickerEffectUpdate();
}

void UIQuickSlotPanel::RefreshBars() {
    ForEachSlot([](UIQuickSlot& slot) { slot.Refresh(); });
    // One loop serves both rows of page buttons, which relies on their being equally long.
    for (int page = 0; page < middleQuickSlotPages.size(); ++page) {
        middleQuickSlotPages[page].SetAlpha(page == UIQuickSlotMgr::middleSelectedPage ? 1 : 0.5f);
        rightQuickslotPages[page].SetAlpha(page == UIQuickSlotMgr::rightSelectedPage ? 1 : 0.5f);
    }
}

// While something is picked, every slot invites it; without a window to pick from nothing can be taken out.
void UIQuickSlotPanel::QuickSlotFlickerEffectUpdate() {
    const bool isPicking = *UIQuickSlotMgr::ShowingPanel != UIQuickSlotMgr::eShowingPanel::None;
    ForEachSlot([=](UIQuickSlot& slot) {
        slot.ShowFlicker(isPicking && UIQuickSlotMgr::currentSelectItem->gsn);
        slot.ShowCloseButton(false);
    });
}

// Lessons put nothing where the player has something else, while there is room.
void UIQuickSlotPanel::MarkForLessons() {
    // Old marks go first, or a slot that was marked earlier would keep its tag next to the new
    // one.
    for (const UIQuickSlot& slot : rightQuickSlots) ui::ForgetTutorialMarks(slot);
    const auto mark = [this](int wanted, const char* tag) {
        int at = wanted;
        const int count = rightQuickSlots.size();
        // Goes on to the next free slot and wraps at the end: wanted 1 with 1 and 2 filled gives
        // 3. If all five are filled, five steps lead back to the wanted one, so the mark still has
        // a place.
        for (int tried = 0; tried < count && !rightQuickSlots[at].IsFree(); ++tried) at = (at + 1) % count;
        // A slot that already holds what is picked beats the free one; of several the last counts.
        for (int i = 0; i < count; ++i)
            if (rightQuickSlots[i].HasPicked()) at = i;
        ui::MarkForTutorial(rightQuickSlots[at], {.tag = tag});
    };
    mark(0, "hudpanel_quickslot1");
    mark(1, "hudpanel_quickslot2");
}

void UIQuickSlotPanel::SetSlotExpansion(bool on) {
    // Stored before the group is switched, so a refresh that follows the redraw reads the new
    // state.
    PlayerPrefsData::SetPrefabUtilityData(KeyOfExpansion(), on);
    platform::StoredSettings::Save();
    middleQuickSlotGroup.SetActive(on);
    if (on) Redraw();
}
