/*
 * Shows where an item can be got and what it can be used for, as two tabs over one list of table
 * rows. LateInit picks the group and the first tab with rows, Refresh fills the list, and
 * LeadsSomewhere decides which rows get a button. A press goes through a check of the stage to
 * ClickUpdate, which branches on the row's type and opens a shop, a quest, a crafting window, a
 * popup or a teleport. What can refuse is asked before the panels are closed, so a refusal leaves
 * the player where he was.
 */
#include "features/inventory/sources/SourceInfoPanel.h"

#include <utility>

#include "features/inventory/sources/Ways.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Missions.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Shop.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using enum SourceInfoPanel::SourceInfoType;

static PanelFactory<SourceInfoPanel> factory;

namespace {

// The numbers are those of the GetLocationInfoType column, so the order must stay. Four of them
// also travel on as plain numbers: DropMonsterPopup compares with 6 and 9, NpcListPopup with 8 and
// 11.
enum class Way : uint8_t {
    None,
    Product,
    ProductToBuy,
    Npc,
    Recipe,
    Quest,
    MonstersByTeleport,
    OtherProduct,
    Sellers,
    MonstersOnMap,
    Content,
    OtherSellers,
};

Rows<GetLocationInfoTable> PlacesOf(uint32_t group, SourceInfoPanel::SourceInfoType type) {
    return GetLocationInfoByGetLocationInfoGroup(group, uint8_t(type));
}

// Only missions have a window of their own.
std::optional<eMissionTab> MissionTabOf(const Quest_InfoTable& quest) {
    constexpr uint32_t kDaily = 11;
    // Type 11 is tab 0, 12 is tab 1, and so on up to Max. The lower bound has to be checked before
    // the subtraction, which is unsigned and would wrap for smaller types.
    if (quest.QuestType < kDaily || quest.QuestType >= kDaily + uint32_t(eMissionTab::Max)) return {};
    return eMissionTab(quest.QuestType - kDaily);
}

// Decides whether a row gets its button and arrow. It asks whether the target exists in this game,
// not whether the player may go there now; that is left to the press.
bool LeadsSomewhere(const GetLocationInfoTable& row) {
    switch (Way(row.GetLocationInfoType)) {
        case Way::Product:
        case Way::ProductToBuy:
        case Way::OtherProduct:
            return UILogic::HasContent(eContentsType::CashShop);
        case Way::Npc: {
            const Npc_InfoTable* npc = GetNpcInfoByTid(row.GetLocationInfoValue);
            return npc && GetTeleportInfoByTid(npc->TeleportID);
        }
        case Way::Recipe:
            return UILogic::HasContent(eContentsType::Making);
        case Way::Quest: {
            const Quest_InfoTable* quest = GetQuestInfo(row.GetLocationInfoValue);
            // A plain quest needs only its row; a mission needs the mission window as well.
            return quest && (!MissionTabOf(*quest) || UILogic::HasContent(eContentsType::Mission));
        }
        case Way::Content:
            return UILogic::HasContent(row.GetLocationInfoValue);
        default:
            // Monsters and sellers (6, 8, 9, 11) pass unchecked, because their popups have a text
            // for an empty list. Type 0 and numbers above 11 get no button.
            return row.GetLocationInfoType && row.GetLocationInfoType <= uint8_t(Way::OtherSellers);
    }
}

void OpenQuest(const Quest_InfoTable& quest) {
    const auto mission = MissionTabOf(quest);
    // Has to come before the panels are closed, or a refused player would lose the windows he had
    // open.
    if (mission && !UILogic::Passes(UILogic::MayOpen(eContentsType::Mission))) return;
    UIMgr::PanelsAllCloseExceptionMutePrev();
    if (mission)
        UIMgr::OpenPanel<UIMissionPanel>(*mission);
    else
        UIMgr::OpenPanel<UIQuestPanel>(quest.TID);
}

}  // namespace

SourceInfoPanel::SourceInfoPanel() : UIBasePanel({.form = Form::Window, .width = 400, .dock = ui::Dock::Left}) {
    isLateInitializingClose = true;
}

void SourceInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    panelTitleLocaleText.SetRole(Role::Title);
    Btn_Close.OnClick(ui::Sound::Close, [this] { Close(); });
    ScrollRect.SetCell({0, 74});
    btnComponets.SetKeys({"CommonUI_0179", "CommonUI_1513"}, [this](int tab) { SetType(tab ? Use : Source); });
}

// The new callback is stored before the old one is called, so whoever opened the panel earlier
// learns that it now serves another. On the first opening the old one is the empty default.
void SourceInfoPanel::LateInit(uint32_t locationGroup, platform::Bound<void()> closed) {
    std::exchange(EndCb, std::move(closed))();
    getLocationId = locationGroup;
    const bool hasSources = !PlacesOf(locationGroup, Source).empty(), hasUses = !PlacesOf(locationGroup, Use).empty();
    btnComponets[0].SetActive(hasSources);
    btnComponets[1].SetActive(hasUses);
    // Sources win over uses. If there are neither, both tabs are hidden and the type None goes
    // into the lookup.
    _curType = hasSources ? Source : hasUses ? Use : None;
}

void SourceInfoPanel::SetType(SourceInfoType type) {
    // exchange returns the old type, so pressing the tab that is already shown doesn't rebuild the
    // list.
    if (std::exchange(_curType, type) != type) Refresh();
}

void SourceInfoPanel::Refresh() {
    // The comparison gives the tab number: Source is 0, Use is 1, and -1 selects none.
    btnComponets.SelectSilent(_curType == None ? -1 : _curType == Use);
    const Rows<GetLocationInfoTable> places = PlacesOf(getLocationId, _curType);
    emptyText.SetActive(places.empty());
    // The rows are copied into the callback, since it can run after Refresh has returned. The
    // press handler refers to the table row itself, not to this copy.
    ScrollRect.SetScrollItems(int(places.size()), [this, places](int index, SourceInfoSlot& slot) {
        const GetLocationInfoTable& row = *places[size_t(index)];
        slot.SourceIcon.SetSprite(row.GetLocationInfoIcon);
        slot.Text_Title.Set(GetLocaleByTid(row.GetLocationInfoName));
        slot.Text_Info.SetWrap(true);
        slot.Text_Info.Set(GetLocaleByTid(row.GetLocationInfoDesc));
        slot.leadsOn.SetSprite("chevron-right");
        for (ui::Node* node : std::initializer_list<ui::Node*>{&slot.Btn_Tel, &slot.leadsOn})
            node->SetActive(LeadsSomewhere(row));
        slot.Btn_Tel.OnClick(ui::Sound::Press, [this, &row] {
            // Asked for every way alike, before ClickUpdate looks at the type.
            if (UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::FieldStage}))) ClickUpdate(row);
        });
    });
}

// Follows a row to its target. A type outside the enum matches no case and does nothing.
void SourceInfoPanel::ClickUpdate(const GetLocationInfoTable& row) {
    const uint32_t value = row.GetLocationInfoValue;
    const auto leave = [] { UIMgr::PanelsAllCloseExceptionMutePrev(); };  // this one goes, too
    switch (const Way way = Way(row.GetLocationInfoType)) {
        case Way::None:
            return;
        case Way::Product:
        case Way::ProductToBuy:
        case Way::OtherProduct:
            leave();
            // The flag is true for type 2 alone; 1 and 7 open the same shop without it.
            UIMgr::OpenPanel<UICashShopPanel>(value, way == Way::ProductToBuy);
            return;
        case Way::Npc:
            // The answer comes later, and leave() closes this panel before the teleport is used.
            // So the inner callback keeps copies of both and reads nothing of the panel.
            if (const Npc_InfoTable* npc = GetNpcInfoByTid(value))
                Ways::AskHow(npc->TeleportID, {this, [leave, teleport = npc->TeleportID](eUITeleportMoveType how) {
                                                   leave();
                                                   UITeleportHelper::OnUseTeleport(teleport, false, false, how);
                                               }});
            return;
        case Way::Recipe:
            if (!UILogic::Passes(UILogic::MayOpen(eContentsType::Making))) return;
            leave();
            UIMgr::OpenPanel<UIMakingPanel>(value);
            return;
        case Way::Quest:
            if (const Quest_InfoTable* quest = GetQuestInfo(value)) OpenQuest(*quest);
            return;
        case Way::MonstersByTeleport:
        case Way::MonstersOnMap:
            leave();
            UIMgr::OpenPanel<DropMonsterPopup>(uint8_t(way), value);
            return;
        case Way::Sellers:
        case Way::OtherSellers:
            leave();
            UIMgr::OpenPanel<NpcListPopup>(uint8_t(way), value);
            return;
        case Way::Content:
            // Content that isn't open yet is refused with a message while the panels are still
            // there.
            if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(value)) {
                UILogic::Passes(Refusal::With(said::ContentNotOpenYet));
                return;
            }
            leave();
            UIQuestHelper::OpenUIPanelType(value);
    }
}

void SourceInfoPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // Emptied before the call, so one opening is reported once, and a callback that opens the
    // panel again can set a new one.
    std::exchange(EndCb, {})();
}
