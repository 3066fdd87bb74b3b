/*
 * Shows the potion that is drunk by itself and unfolds a choice of others. The choice is kept as
 * slot 0 of the left bar: Chosen reads it there, Show draws it, and SelectSlot asks the server to
 * change it. Only after a good reply is the slot stored and the panel drawn again. An ItemUpdate
 * for a listed potion redraws it as well.
 */
#include "hud/quickslots/UIAutoPotionPanel.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "client/requests/Growth.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/ConfigTable.h"
#include "hud/menu/HudPopups.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/tutorial/TutorialMgr.h"

using enum NetData::eQuickSlotItemType;
using enum NetData::eQuickSlotPosType;

namespace {

const ui::LayoutFile layout{"UIAutoPotionPanel", R"(
    size          60x290
    bottom        0,0     openPotionBtn@58
    bottom        0,66    potionSlot
)"};
const ui::LayoutFile choice{"UIAutoPotionPanel.potionSlot", R"(
    size          60x220
    bottom        0,0     column 4  removeBtn=minus-circle@26 autoPotionSlots@54
)"};

// The count only shortens the list: five tids with a count of 3 leave the first three, while a
// count of 7 or a negative one changes nothing, as resize would otherwise add potions with tid 0.
// Without a row the list is empty.
std::vector<uint32_t> Potions() {
    const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(config::AutoPotions);
    std::vector<uint32_t> tids;
    if (row)
        for (const auto tid : row->ConfigValue_1) tids.push_back(uint32_t(tid));
    const int count = GameCoreGroupLowData::GetConfigValue1_Tid(config::AutoPotionChoices);
    if (count >= 0 && size_t(count) < tids.size()) tids.resize(size_t(count));
    return tids;
}

// 0 stands for no potion, also when the slot holds one but its AutoType is off.
uint32_t Chosen() {
    const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Left, 0);
    return slot && slot->AutoType ? uint32_t(slot->IDData) : 0;
}

}  // namespace

void UIAutoPotionPanel::Wire() {
    removeBtn.OnClick(ui::Sound::Tab, [this] { SelectSlot(0); });
    ui::MarkForTutorial(openPotionBtn, {.tag = "hudpanel_selectpotion"});
    for (InvenObject& slot : autoPotionSlots) ui::MarkForTutorial(slot, {.tag = "hudpanel_selectpotion"});
    ui::MarkForTutorial(potionSlot, {.tag = "hudpanel_potions"});
    Listen(events::StartTutorial, [this](uint32_t group) {
        constexpr uint32_t kChoosesAPotion = 202010;
        if (group == kChoosesAPotion) potionSlot.SetActive(false);  // it begins with opening the choice
    });
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        const std::vector<uint32_t> potions = Potions();
        if (std::ranges::find(potions, tid) == potions.end()) return;
        NetData::SetEquipAutoPotion();
        Show();
    });
}

void UIAutoPotionPanel::Refresh(HUDType) {
    potionSlot.SetActive(false);
    Show();
}

void UIAutoPotionPanel::Show() {
    const uint32_t chosen = Chosen();
    if (chosen)
        openPotionBtn.Init(InvenSlotData(chosen, NetData::GetStackableItemCount(chosen)));
    else
        openPotionBtn.Clear();
    openPotionBtn.OnClick(ui::Sound::Tab, [this] {
        potionSlot.SetActive(!potionSlot.IsSwitchedOn());
        // Asked after the flip, so this is the new state, and the closing callback is handed over
        // only on unfolding.
        if (potionSlot.IsSwitchedOn()) CountAsUnfolded(potionSlot, {Life(), [this] { potionSlot.SetActive(false); }});
        Show();
        ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_PotionOpenSlot");
    });
    const std::vector<uint32_t> potions = Potions();
    for (int i = 0; i < autoPotionSlots.size(); ++i) {
        InvenObject& slot = autoPotionSlots[i];
        // Potions beyond the three places aren't shown. Places beyond the potions are switched off
        // and skipped, which keeps the index below within the list.
        slot.SetActive(size_t(i) < potions.size());
        if (!slot.IsSwitchedOn()) continue;
        const uint32_t tid = potions[size_t(i)];
        slot.Init(InvenSlotData(tid, NetData::GetStackableItemCount(tid)), eInvenViewType::MyItem, tid == chosen,
                  eSelectTextType::OnlySelectAndNotText);
        slot.OnClick(ui::Sound::Potion, [this, tid] { SelectSlot(tid); });
    }
}

// The choice holds once the server has taken it.
void UIAutoPotionPanel::SelectSlot(uint32_t itemTid) {
    potionSlot.SetActive(false);
    // While an answer is due, a further choice only folds the list and is dropped.
    if (std::exchange(isAsking, true)) return;
    if (itemTid) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_PotionSelectSlot");
    auto slot = protocol::New<NetData::QuickSlotData>();
    slot->SlotPosType = QuickSlotPosType_Left;
    slot->Slot = 0;
    slot->ItemType = itemTid ? QuickSlotType_Item : QuickSlotType_None;
    slot->IDData = itemTid;
    slot->AutoType = itemTid != 0;
    // The request hangs on the alarm's instance, not on the panel, so a good reply is still stored
    // if the panel is gone by then; self gives null in that case. isAsking is freed before the
    // reply is judged, or a failure would block the next choice.
    MClient::OnReqQuickSlot(*slot, {TimeEventAlarm::instance(), [self = ui::NodeRef(this), slot](const auto& reply) {
                                        auto* panel =
                                            static_cast<UIAutoPotionPanel*>(self.Get());  // goes with the stage
                                        if (panel) panel->isAsking = false;
                                        if (!reply) return;
                                        NetData::AddQuickSlotData(slot);
                                        NetData::SetEquipAutoPotion();
                                        if (panel) panel->Show();
                                    }});
}
