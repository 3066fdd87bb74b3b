/*
 * Shows one GearProposal at a time on a HUD card and asks the server to equip it when its button
 * is pressed. GearProposals supplies the candidates: ShowNext takes them until Show can draw one,
 * and Refresh and Close lead back to ShowNext. Tutorials change this: the card's own tour keeps it
 * open on what a quest asks for, while another one puts the proposal back and closes it. When the
 * proposals run out, the item card gets its turn.
 */
#include "hud/alarms/NewEquipmentAlarm.h"

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemHelper.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "hud/alarms/ItemUseAlarm.h"
#include "hud/menu/HudPopups.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"

using enum projectvosk_enum::eItemCategory;
using platform::Format;

namespace {

constexpr uint32_t kTourOfThis = 10000;  // a tutorial's group

const ui::LayoutFile layout{"NewEquipmentAlarm", R"(
    size   0x0
    right  16,-14  card
)"};
const ui::LayoutFile cardLayout{"NewEquipmentAlarm.card", R"(
    size         380x116  plate
    topleft      14,14    invenObj @64
    topleft      92,6     itemNameText~hud.text 246x28
    topleft 92,34 row 6 combatPowerLocaleText~hud.line combatPowerValueText~hud.text combatPowerDifValueText~hud.text
    bottomright  12,12    equipBtn~button.gold 130x36
    topright     6,6      closeBtn~close
)"};
PanelFactory<NewEquipmentAlarm> factory;

// Reads the records of equipment, runes and crests without a null check, so the thing must still
// be owned. Show makes sure of its item row before it calls this.
uint32_t EnchantGradeOf(const GearProposal& proposal) {
    switch (ItemHelper::GetItemCategoryByEquipSlotType(proposal.place.type)) {
        case ItemCategory_Equip:
            return NetData::GetEquipmentInfo(proposal.gsn)->EnchantGrade;
        case ItemCategory_Rune:
            return NetData::GetRuneInfo(proposal.gsn)->EnchantGrade;
        case ItemCategory_Crest:
            return NetData::GetCrestInfoData(proposal.gsn)->EnchantGrade;
        default:  // accessories have their slot's
            return NetData::GetAccessorySlotEnchantGradeBySlotType(proposal.place.type);
    }
}

}  // namespace

void NewEquipmentAlarm::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = isDefaultOpenPanel = isMutePrevButton = true;
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });  // in the card
    equipBtn.OnClick(ui::Sound::Press,
                     [this] { MClient::OnReqEquipment(current.gsn, current.place.type, current.place.index); });
    ui::MarkForTutorial(equipBtn, {.button = "NewEquipAlarm_Equip", .tag = "newequipalarm_equip_btn"});
    Listen(events::StartTutorial, [this](uint32_t group) {
        if (group == kTourOfThis) return ShowWanted();
        // The base's Close follows directly, so no further proposal is taken for a card that is
        // going away.
        if (current.gsn) GearProposals::instance()->PutBack(current);  // until that ends
        UIBasePanel::Close();
    });
}

// Its tour belongs to a quest that asks to wear something: that goes first, whatever else is better.
void NewEquipmentAlarm::ShowWanted() {
    // The first quest step with a fitting candidate decides and ends the search. If that candidate
    // is already on the card, nothing changes; otherwise it takes the place of the current one,
    // which is put back once the new one is drawn.
    GearProposals& proposals = *GearProposals::instance();
    for (const Record_NetQuestData* line : UIQuestHelper::GetMyNetRecordDataInfos(uint32_t(eQuestType::Sub))) {
        const Quest_ObjectiveTable* step = line->GetCurrentLowObjective();
        if (!step || step->ObjectiveType != uint32_t(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_Equip))
            continue;
        const auto wanted = proposals.BestAt(FittingGear::PlaceOf(step->Value1.Get(0)));
        if (!wanted) continue;
        if (wanted->gsn == current.gsn) return;
        const GearProposal other = std::exchange(current, *wanted);
        if (Show() && other.gsn) proposals.PutBack(other);
        return;
    }
}

void NewEquipmentAlarm::LateInit() {
    if (!ShowNext()) UIBasePanel::Close();
}

void NewEquipmentAlarm::Refresh() {
    // Show draws again, as power or grade may have changed. If the thing is outdone or gone, Close
    // takes the next; without a current one there is nothing to do.
    if (GearProposals::instance()->IsBest(current) && Show()) return;
    if (current.gsn) Close();
}

bool NewEquipmentAlarm::ShowNext() {
    // Candidates that have gone in the meantime are dropped here, until one can be drawn or none
    // is left.
    while (const auto next = GearProposals::instance()->TakeNext()) {
        current = *next;
        if (!Show()) continue;
        CountAsUnfolded(card, {this, [this] { Close(); }});
        return true;
    }
    // A gsn of 0 tells Refresh and the tutorial listener that nothing is on the card.
    current = {};
    return false;
}

bool NewEquipmentAlarm::Show() {
    GearProposals& proposals = *GearProposals::instance();
    const uint32_t tid = ItemHelper::GetItemTidByEquipSlotTypeAndGsn(current.place.type, current.gsn);
    if (!GameCoreGroupLowData::GetItemInfoByTid(tid)) return false;  // it is gone
    // Comes after the check above, so what couldn't be shown doesn't count as seen.
    proposals.CountAsSeen(current);
    const InvenSlotData item(tid, 1, current.gsn, EnchantGradeOf(current));
    invenObj.Init(item);
    // The handler holds its own copy of the item, so a click opens what was drawn with it; each
    // Show sets a new one.
    invenObj.OnClick([item] {
        EventListner::TriggerEvent(events::ReleaseBagSelect);
        ItemView view = ItemView::Owned(item, OpenInfoPanelType::INVENTORY);
        view.showSources = true;
        UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
    });
    ui::ShowItemName(itemNameText, item);
    const int64_t power = proposals.PowerOf(current);
    combatPowerValueText.Set(Format("{0:N0}", power));
    // The gain over what the place holds now: a helmet of 30 over a worn one of 10 gives (▲20).
    combatPowerDifValueText.Set(Format("(▲{0:N0})", power - proposals.PowerNow(current.place)));
    combatPowerDifValueText.OnColorChanger(2);
    return true;
}

void NewEquipmentAlarm::Close(float delayTime) {
    const TutorialMgr& tutorial = *TutorialMgr::instance();
    // The tour needs the card, so it can't be closed until that ends.
    if (tutorial.IsActive() && tutorial.CurrentGroup() == kTourOfThis) return;
    if (!tutorial.IsActive()) {
        // The panel stays open and only its content changes. Under another tutorial this is
        // skipped and the panel just closes.
        if (ShowNext()) return;
        ItemUseAlarm::TryShowPopup();
    }
    UIBasePanel::Close(delayTime);
}
