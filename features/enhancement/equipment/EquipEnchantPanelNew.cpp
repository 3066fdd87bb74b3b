/*
 * Runs the enchant window: five tabs, each with a page, and one bag list that they share. LateInit
 * leads through Begin to TakePage, which sets up a tab; UpdateList then prunes the choice,
 * rebuilds and orders things and lets the page draw itself. A tap goes through Take to the page's
 * Toggle, whose answer says whether the bag turns to the other list. type decides which page,
 * badge and help text apply. Changing the tab or piece and closing go through AskBeforeDropping,
 * because options not yet confirmed would be lost.
 */
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/reddot/BadgeEvents.h"
#include "features/enhancement/equipment/EquipBadges.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/BagItems.h"
#include "startup/core/GameCoreManager.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using enum eEnchantContentsType;

namespace {

PanelFactory<EquipEnchantPanelNew> factory;

struct TabRow {
    eContentsType content;
    eReddotContentsType badge;
    const char *button, *tag, *help, *helpText;
};
// The rows are found by the number of eEnchantContentsType, so their order has to follow that
// enum. An empty tag means that the tab gets no tutorial mark.
constexpr TabRow kTabs[] = {
    {eContentsType::EquipEnchant, eReddotContentsType::EquipEnchant, "", "", "EquipEnchant_Help_001",
     "EquipEnchant_Help_002"},
    {eContentsType::EquipMultyEnchant, eReddotContentsType::EquipMultiEnchant, "", "", "EquipMultiEnchant_Help_001",
     "EquipMultiEnchant_Help_002"},
    {eContentsType::EquipElementEnchant, eReddotContentsType::EquipAttrEnchant, "EquipEnchantPanelNew_Btn_TabAttr",
     "EquipEnchantPanelNew_BtnTap_ElementEnchant", "EquipAttribute_Help_001", "EquipAttribute_Help_002"},
    {eContentsType::EquipMagicEnchant, eReddotContentsType::EquipMagicEnchant, "EquipEnchantPanelNew_Btn_TabMagic",
     "EquipEnchantPanelNew_BtnTap_SpellEnchant", "EquipMagicEnchant_Help_001", "EquipMagicEnchant_Help_002"},
    {eContentsType::ArtefactEnchant, eReddotContentsType::EquipArteEnchant, "EquipEnchantPanelNew_Btn_TabArte",
     "EquipEnchantPanelNew_BtnTap_ArtefactEnchant", "ArtifactEnchant_Help_001", "ArtifactEnchant_Help_002"},
};
const TabRow& RowOf(eEnchantContentsType type) { return kTabs[size_t(type)]; }

}  // namespace

EquipEnchantPanelNew::EquipEnchantPanelNew()
    : PickingWindow({.form = Form::Window, .width = 960, .dock = ui::Dock::Right}) {}

void EquipEnchantPanelNew::AwakeInit() {
    PickingWindow::AwakeInit();
    helpBtn.OnClick([this] {
        if (IsBusy()) return;
        ui::PlaySound(ui::Sound::Press);
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid(RowOf(type).help), GetLocaleByTid(RowOf(type).helpText));
    });
    sortBtn.OnClick(ui::Sound::Press, [this] { Sort(); });
    bagMenu.SetKeys({"CommonUI_0086", "EquipEnchantText_0001"}, [this](int menu) { ShowMenu(menu == 1); });

    // What comes of an attempt is shown by the run itself.
    const auto changed = [this] {
        if (!IsBusy()) RefreshLater();
    };
    Listen(events::EquipmentUpdate, changed);
    Listen(events::ItemUpdate, changed);
    Listen(events::UnitDeathByRedDot, [this] {
        Page().DropUnconfirmed();
        RefreshLater();
    });
}

// Also with another piece while it is open.
void EquipEnchantPanelNew::LateInit(eEnchantContentsType to, uint32_t tid, uint64_t gsn, EnchantForCollection wanted) {
    if (RefuseWhileBusy()) return;
    // The question may be answered long after LateInit has returned, so the arguments are captured
    // by value. collection is replaced inside, which leaves the old one in force if the player
    // declines.
    AskBeforeDropping([=, this, wanted = std::move(wanted)] {
        collection = wanted;
        Begin(to, tid, gsn);
    });
}

void EquipEnchantPanelNew::Begin(eEnchantContentsType to, uint32_t tid, uint64_t gsn) {
    // Both flags outlast a showing: a leaves still set from before would let Close skip its
    // question.
    leaves = isSorted = false;
    std::vector<Record_DyanmicTabInfo> tabs;
    for (int tab = 0; tab < int(std::size(kTabs)); ++tab)
        tabs.push_back(
            {.TabName = std::string(GetLocaleByTid(platform::Format("ContentsMenu_{0}", uint32_t(kTabs[tab].content)))),
             .Index = tab,
             .contentsType = kTabs[tab].content});
    mainTab.OnInitNonFirstSelect(std::move(tabs), [this](int tab) { ShowPage(eEnchantContentsType(tab)); });
    for (int tab = 0; tab < mainTab.Count(); ++tab) {
        if (*kTabs[tab].tag) ui::MarkForTutorial(mainTab[tab], {.button = kTabs[tab].button, .tag = kTabs[tab].tag});
        UIMgr::CreateReddotObject(&mainTab[tab], {kTabs[tab].badge});
    }
    // The pages keep their choice between showings, so the ones that are not about to be shown are
    // emptied as well.
    for (const eEnchantContentsType each : {Single, Multi, Attr, Magic, Arte}) PageOf(each).Clear();
    // Set before TakePage, which then sees no change of tab. Otherwise the tab of the last showing
    // would count as looked at now.
    type = to;
    TakePage(to);
    const NetData::EquipmentData* item = NetData::GetEquipmentInfo(gsn);
    // The piece goes before the material: tid is tried only if the serial gives no piece that this
    // tab takes. If neither fits, the tab opens with nothing chosen.
    if (item && !item->IsLock && Page().Offers(*item)) {
        Page().Toggle(*NetData::GetEquipmentInfoByInvenSlotData(gsn));
        // The piece is settled, so the bag goes on to the materials. Artefacts are treated with
        // pieces, so their list stays. ShowMenu also updates the list, which the other branch has
        // to do itself.
        ShowMenu(to != Arte);
    } else if (tid && Page().OffersMaterial(tid) && NetData::GetStackableItemCount(tid)) {
        Page().Toggle(InvenSlotData(eInvenItemType::Item, tid, NetData::GetStackableItemCount(tid)));
        UpdateList();
    }
}

EnchantPage& EquipEnchantPanelNew::PageOf(eEnchantContentsType of) {
    switch (of) {
        case Multi:
            return groupPage;
        case Attr:
            return attributePage;
        case Magic:
            return magicPage;
        case Arte:
            return artefactPage;
        // Single has no case of its own and comes here, as would a value added to the enum without
        // a case.
        default:
            return gradePage;
    }
}

void EquipEnchantPanelNew::Refresh() {
    if (IsBusy()) Forget();
    UpdateList();
}

// ---- tabs

// What was rolled but not confirmed is lost by leaving it, so that is asked first.
template <class Then>
void EquipEnchantPanelNew::AskBeforeDropping(Then then) {
    // With nothing unconfirmed, then runs at once; otherwise it runs after a yes, and not at all
    // after a no. Callers must put what depends on the answer into then and not after the call.
    if (!Page().HasUnconfirmed()) return then();
    UIPopUp::SetPopup(GetLocaleByTid("EquipMagicEnchantText_0001"), PopUpBtnStyle::YESNO, {this, [this, then] {
                                                                                               // Dropped before then runs, so that a step in it
                                                                                               // that checks for unconfirmed options does not ask
                                                                                               // again.
                                                                                               Page().DropUnconfirmed();
                                                                                               then();
                                                                                           }});
}

void EquipEnchantPanelNew::ShowPage(eEnchantContentsType to) {
    if (to == type) return;
    mainTab.OnTabImageEnable(int(type));  // until it is certain
    if (IsBusy()) return UIMgr::Refuse(busyKey);
    AskBeforeDropping([this, to] { TakePage(to); });
}

void EquipEnchantPanelNew::TakePage(eEnchantContentsType to) {
    // Page() goes by type, so this empties the page being left, and the same call after the
    // assignment empties the one being entered.
    Page().Clear();
    // A tab counts as looked at when it is left, not when it is entered, so its marks can be seen
    // while it is open. Taking the same tab again leaves them alone.
    if (type != to) LookedAtEnchantBadges(RowOf(type).badge);
    type = to;
    Page().Clear();
    mainTab.OnTabImageEnable(int(type));
    for (const eEnchantContentsType each : {Single, Multi, Attr, Magic, Arte}) PageOf(each).SetActive(each == type);
    bagMenu.SetActive(type != Arte);
    bagMenu[1].SetKey(type == Attr ? "EquipAttributeText_0001" : "EquipEnchantText_0001");
    // A new tab starts with the pieces. The menu is moved silently because the list is updated
    // below anyway.
    showsMaterials = false;
    bagMenu.SelectSilent(0);
    Forget();
    UpdateList();
    invenScrollRect.ScrollToStart();
}

// The three must hold together: an attempt is running, it is not one that tries again, and combat
// power is being kept quiet.
bool EquipEnchantPanelNew::WaitsForTouch() const {
    return IsBusy() && !TriesAgain() && NetClientData::NotShowCombatPowerNoti;
}

void EquipEnchantPanelNew::ShowMenu(bool materials) {
    // The tap may have moved the menu already, so it is put back on the list that is really shown.
    if (WaitsForTouch()) return bagMenu.SelectSilent(showsMaterials);
    // Artefacts have no list of materials, and this also holds for a tap on the empty scroll slot,
    // which asks for one.
    materials &= type != Arte;
    bagMenu.SelectSilent(materials);
    showsMaterials = materials;
    UpdateList();
    invenScrollRect.ScrollToStart();
}

// ---- the bag

void EquipEnchantPanelNew::UpdateList() {
    // Has to come first: the cells and the page below ask what is chosen, and a piece that was
    // locked or sold must not answer.
    Page().Prune();
    if (showsMaterials) {
        things.clear();
        for (const auto& stack : NetData::GetItemDatas())
            if (stack->Cnt && !ItemHelper::GetLock(stack->Tid, 0) && Page().OffersMaterial(stack->Tid))
                things.emplace_back(eInvenItemType::Item, stack->Tid, stack->Cnt);
    } else {
        things = ItemHelper::GetBagItems({.menu = eInvenMenuType::Normal, .sortType = 1});
        // Whatever has no equipment record falls out here, so other bag items need no filter of
        // their own.
        std::erase_if(things, [this](const InvenSlotData& thing) {
            const NetData::EquipmentData* item = NetData::GetEquipmentInfo(thing.gsn);
            return !item || item->IsLock || !Page().Offers(*item);
        });
    }
    Arrange();
    ShowThings();
    Page().Show();
}

void EquipEnchantPanelNew::ShowThing(const InvenSlotData& thing, InvenObject& cell) {
    const bool isChosen = Page().IsChosen(thing);
    // A chosen thing stays highlighted even if another is being explained. The button text appears
    // on the explained one alone: UnRegist if it is chosen, Regist if not.
    cell.Init(thing, eInvenViewType::MyItem, isChosen || IsExplained(thing),
              !IsExplained(thing) ? eSelectTextType::OnlySelect
              : isChosen          ? eSelectTextType::UnRegist
                                  : eSelectTextType::Regist);
    // things has been arranged by now, so the mark follows whichever thing stands first.
    if (thing.SameCheck(things[0])) ui::MarkForTutorial(cell, {.tag = "EquipEnchantPanelNew_InvenObjectSlot1"});
    // The badge rules list serials, which stacks do not have.
    if (thing.gsn) UIMgr::CreateReddotObject(&cell, {RowOf(type).badge}, {thing.gsn});
}

std::string_view EquipEnchantPanelNew::TakeText(const InvenSlotData& thing) {
    return GetLocaleByTid(Page().IsChosen(thing) ? "CommonUI_1179" : "CommonUI_1339");
}

void EquipEnchantPanelNew::Sort() {
    if (IsBusy()) return;
    // Stays set until Begin, so later updates keep the order the player asked for.
    isSorted = true;
    UpdateList();
}

// What is worn, then by what it is and how good.
void EquipEnchantPanelNew::Arrange() {
    const auto key = [](const InvenSlotData& thing) {
        const bool isWorn =
            thing.gsn && NetData::HasMatchedPresetByTidNGsn(NetData::GetPresetIndex(), thing.tid, thing.gsn);
        // Smaller keys come first, so what should be high is negated: enchant 7 gives -7 and
        // stands before 5 with -5. The cast to a signed 64-bit number comes before the minus, as
        // an unsigned value would wrap. false sorts before true, which puts worn pieces in front.
        return std::tuple(!isWorn, thing.gsn ? thing.GetInventorySortOrder() : 0,
                          -int64_t(thing.GetItemUseLevels().Get(0)), -int64_t(thing.GetItemGrade()),
                          -int64_t(thing.enchant), thing.tid);
    };
    // Sorted before the collection is looked at; the partition is stable, so pieces it does not
    // want keep this order.
    if (isSorted) std::ranges::stable_sort(things, {}, key);
    if (showsMaterials || collection.items.empty()) return;
    // Pieces that the collection still waits for go to the front. With grade 5 wanted, one at 3
    // moves up and one at 5 stays behind. The result is the range of the others, so its begin is
    // where the wanted ones end.
    const auto others = std::ranges::stable_partition(things, [this](const InvenSlotData& thing) {
        return std::ranges::count(collection.items, thing.tid) && thing.enchant < collection.grade;
    });
    std::ranges::stable_sort(things.begin(), others.begin(), {}, [](const InvenSlotData& thing) {
        const Item_InfoTable* row = thing.GetItemTableData();
        // Among wanted pieces the highest enchant comes first, and at the same grade one with
        // BindType 1 goes before the rest. A piece without a table row counts as one of the rest.
        return std::pair(-int64_t(thing.enchant), !row || row->BindType != 1);
    });
}

// ---- choosing

void EquipEnchantPanelNew::Take(const InvenSlotData& thing) {
    // thing is copied, since UpdateList rebuilds the list it may come from and the question may be
    // answered later.
    const auto take = [this, thing] {
        ui::PlaySound(ui::Sound::Press);
        Forget();
        // Toggle has to stand before the test of type: the other way round, && would skip it for
        // artefacts and nothing could be chosen there.
        if (Page().Toggle(thing) && type != Arte)
            ShowMenu(!showsMaterials);
        else
            UpdateList();
    };
    // Only a tap on a piece puts unconfirmed options at stake, so materials are taken without a
    // question.
    thing.gsn ? AskBeforeDropping(take) : take();
}

// ---- its end

void EquipEnchantPanelNew::CantAct() {
    // Lets the coming Close pass without asking, even if there are unconfirmed options.
    leaves = true;
    After(0, "Leave", [this] { Close(); });
}

void EquipEnchantPanelNew::Close(float delayTime) {
    // While busy or leaving, the base class decides alone and no question is put.
    if (IsBusy() || leaves) return PickingWindow::Close(delayTime);
    // A new connection closes all windows, but what was rolled is still there.
    if (GameCoreManager::IsComingBack() && Page().HasUnconfirmed()) return;
    AskBeforeDropping([this, delayTime] { PickingWindow::Close(delayTime); });
}

void EquipEnchantPanelNew::OnPanelDisable() {
    // The tab open at the end is not left through TakePage, so its badge is settled here.
    LookedAtEnchantBadges(RowOf(type).badge);
    ArtefactPage::Hush();
    PickingWindow::OnPanelDisable();
}
