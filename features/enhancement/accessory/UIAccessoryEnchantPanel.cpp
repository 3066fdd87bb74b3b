/*
 * Runs the accessory window: three tabs share one chosen slot, and a row of slot cells changes it.
 * Choose hands the slot to the grade page and the accessory worn there to the smelting page, and
 * Refresh then shows the parts of the current tab, fills them and lets the page behind ShownPage
 * draw itself. Tabs and cells are therefore handled by Choose first and Refresh after it. While
 * the window is busy neither of them changes anything.
 */
#include "features/enhancement/accessory/UIAccessoryEnchantPanel.h"

#include <algorithm>
#include <utility>

#include "client/model/items/Gear.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Locale.h"
#include "rules/items/GearRules.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using GameCoreGroupLowData::GetLocaleByTid;
using enum AccessoryEnchantContentType;
using projectvosk_enum::eEquipSlotType;

static PanelFactory<UIAccessoryEnchantPanel> factory;

UIAccessoryEnchantPanel::UIAccessoryEnchantPanel()
    : EnhanceWindow({.form = Form::Window, .width = 960, .dock = ui::Dock::Right}) {
    accessorySlotList.SetColumns(4);
}

void UIAccessoryEnchantPanel::AwakeInit() {
    EnhanceWindow::AwakeInit();
    for (ui::Button* button : {&helpBtn, &scoreHelpBtn})
        button->OnClick([this] {
            if (IsBusy()) return;
            constexpr const char* kHelp[][2] = {{"AccessoryEnchant_Help_001", "AccessoryEnchant_Help_002"},
                                                {"AccessoryEnchant_Help_003", "AccessoryEnchant_Help_004"},
                                                {"AccessoryEnchant_Help_005", "AccessoryEnchant_Help_006"}};
            ui::PlaySound(ui::Sound::Press);
            // The tab's number picks the title and the text, so the pairs must stay in the order
            // of AccessoryEnchantContentType.
            if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
                help->SetContentsText(GetLocaleByTid(kHelp[size_t(type)][0]), GetLocaleByTid(kHelp[size_t(type)][1]));
        });
    // Updates that come while the window is busy are dropped here, so they don't rebuild the page
    // under a running attempt.
    const auto changed = [this] {
        if (!IsBusy()) RefreshLater();
    };
    Listen(events::EquipmentUpdate, changed);
    Listen(events::ItemUpdate, changed);
    Listen(events::PresetEvent, changed);
    Listen(events::ShowFirstForTutorial, [this](uint64_t) { gradeList.ScrollToStart(); });
}

void UIAccessoryEnchantPanel::LateInit(AccessoryEnchantContentType to, uint64_t gsn) {
    if (RefuseWhileBusy()) return;
    // Tab numbers are cast to AccessoryEnchantContentType and back, so the order of this list must
    // match the enum's values.
    contentTab.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(
            {{std::string(GetLocaleByTid("ContentsMenu_124")), eContentsType::AccessoryEnchant},
             {std::string(GetLocaleByTid("ContentsMenu_125")), eContentsType::AccessorySmelting},
             {std::string(GetLocaleByTid("CommonUI_1306")), eContentsType::None}}),
        [this](int tab) { ShowPage(AccessoryEnchantContentType(tab)); });
    UIMgr::CreateReddotObject(&contentTab[0], {eReddotContentsType::AccessoryEnchant});
    UIMgr::CreateReddotObject(&contentTab[1], {eReddotContentsType::AccessorySmelting});
    ui::MarkForTutorial(contentTab[1],
                        {.button = "AccessoryPanel_Btn_SmeltingTab", .tag = "accessorypanel_btn_smeltingtab"});
    // One that another preset wears shows its slot, too.
    const NetData::AccessoryInfoData* item = NetData::GetAccessoryInfo(gsn);
    const eEquipSlotType wanted = item ? ItemHelper::GetEquipSlotType(item->Tid) : eEquipSlotType();
    // An unknown gsn, or an item without an equipment slot, falls back to the first slot.
    Choose(wanted == eEquipSlotType() ? accessories::FirstSlot() : wanted);
    // Set directly, because ShowPage would return at once whenever the wanted tab equals the
    // present type.
    type = to;
    contentTab.OnTabImageEnable(int(type));
}

TryingPage& UIAccessoryEnchantPanel::ShownPage() {
    if (type == Smelting) return smeltPage;
    return type == TotalScore ? static_cast<TryingPage&>(scorePage) : gradePage;
}

void UIAccessoryEnchantPanel::ShowPage(AccessoryEnchantContentType to) {
    if (to == type) return;
    if (IsBusy()) {
        // The tab was already tapped, so the picture of the page that is still shown is put back.
        contentTab.OnTabImageEnable(int(type));
        return UIMgr::Refuse(busyKey);
    }
    type = to;
    UIMgr::Close<UIItemInfoPanel>();
    // Choosing the same slot again starts the smelting page afresh with what is worn now and lets
    // the grade list scroll once more.
    Choose(slot);
    Refresh();
}

void UIAccessoryEnchantPanel::Choose(eEquipSlotType to) {
    slot = to;
    gradePage.Choose(slot);
    smeltPage.Choose(ItemHelper::GetAccessoryGsnBySlotType(slot));
    // Only a request: the list can be scrolled once Refresh has filled it.
    goesToTop = true;
}

void UIAccessoryEnchantPanel::ShowSlots() {
    const auto open = accessories::OpenSlots();
    accessorySlotList.Fill(int(open.size()), [this, open](int at, UIEquipAccessorySlot& cell) {
        const eEquipSlotType each = open[size_t(at)];
        cell.Show(each, each == slot);
        cell.OnClick(ui::Sound::Tab, [this, each] {
            if (IsBusy() || (type == Smelting && each == slot)) return;  // it would forget what is locked
            Choose(each);
            Refresh();
        });
        // Slot and grade are packed into one badge number. A slot with value 5 and a MostGrade of
        // 4 gives 5001, 5002 and 5003; the last grade is left out. Grades must stay below 1000, or
        // two slots could share a number.
        if (type == Enchant) {
            std::vector<uint64_t> grades;
            for (uint32_t grade = 1; grade < accessories::MostGrade(each); ++grade)
                grades.push_back(uint64_t(each) * 1000 + grade);
            UIMgr::CreateReddotObject(&cell, {eReddotContentsType::AccessoryEnchant}, grades);
        } else {
            const uint64_t gsn = ItemHelper::GetAccessoryGsnBySlotType(each);
            // An empty slot has gsn 0 and no accessory to smelt, so a badge left on the cell from
            // before is cleared.
            gsn ? void(UIMgr::CreateReddotObject(&cell, {eReddotContentsType::AccessorySmelting}, {gsn}))
                : UIMgr::ClearReddotObject(&cell);
        }
        if (each == eEquipSlotType::EquipSlotType_Necklace)
            ui::MarkForTutorial(cell,
                                {.button = "AccessoryEncahnt_Btn_Necklace", .tag = "AccessoryEncahnt_Btn_Necklace"});
        if (each == eEquipSlotType::EquipSlotType_Earrings)
            ui::MarkForTutorial(
                cell, {.button = "AccessoryPanel_Btn_EaringSlot", .tag = "accessorypanel_smelting_earingslot"});
    });
}

void UIAccessoryEnchantPanel::Refresh() {
    // What is worn can change while the window is open. Choosing again keeps the smelting page
    // from working on an accessory that has been taken off.
    if (smeltPage.Chosen() != ItemHelper::GetAccessoryGsnBySlotType(slot)) Choose(slot);  // another one is worn now
    gradePage.SetActive(type == Enchant);
    smeltPage.SetActive(type == Smelting);
    scorePage.SetActive(type == TotalScore);
    slotSide.SetActive(type != TotalScore);
    gradeList.SetActive(type == Enchant);
    totalSide.SetActive(type == TotalScore);
    if (type == TotalScore)
        scorePage.ShowTotal(totalCombatPower, totalList);
    else
        ShowSlots();
    if (type == Enchant) gradePage.ShowGrades(gradeList);
    const uint32_t top = accessories::TopGrade(slot);
    const uint32_t next = top + ItemHelper::CheckAccessorySlotCanOpen(slot, top + 1);
    // The exchange runs on each refresh, so lastNext stays current even when a scroll was already
    // asked for.
    goesToTop |= next != std::exchange(lastNext, next);
    // Keeps up to three cells before the wanted one in view: a next of 7 scrolls to cell 4, and a
    // next of 2 stops at cell 0. The cast to int comes before the subtraction, as an unsigned 2 -
    // 3 would wrap. The request is used up even when the list is empty.
    if (std::exchange(goesToTop, false) && gradeList.Count()) gradeList.ScrollToCell(std::max(0, int(next) - 3));
    ShownPage().Show();
}
