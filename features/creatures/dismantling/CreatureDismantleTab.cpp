/*
 * Turns a creature back into one of nine stars in return for rewards, at a price in items. Cards
 * gathers the creatures on offer, and Refresh shows the selected one before and after, with
 * rewards and cost. The button leads to Ask, which checks the price and wants a yes, and from
 * there to Dismantle, which sends the request and opens the result panel if it succeeds. While
 * asking is running, the button is off and Ask turns further presses away.
 */
#include "features/creatures/dismantling/CreatureDismantleTab.h"

#include "client/model/items/Items.h"
#include "features/creatures/dismantling/UIDismantleResultPanel.h"
#include "features/creatures/info/ItemCard.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::GetLocaleByTid;

// Serves the preview only: the request carries just the serial, so this number doesn't decide what
// the creature becomes.
constexpr uint32_t kAfter = 9;  // stars that remain

static constexpr char kLayout[] = R"(
    size      620x0
    topleft   60,20  curCard~item 150x150
    top       0,80   arrow~symbol:arrow-right-bold 40x40
    topright  60,20  afterCard~item 150x150
    topleft   10,184 curCombatPower~none 250x44
    topright  10,184 afterCombatPower~none 250x44
    topleft   0,256  rewardTitle~heading 620x30
    topleft   0,298  rewards~none 620x100
    topleft   0,414  noticeText~note 620x40
    bottomleft 0,6   noticeBtn~button.blue 220x50
    bottomright 0,62 costGroup~none 300x80
    bottomright 0,6  dismantleBtn~button.gold 300x50
)";
// Both panels share one layout text, each under its own name.
static const ui::LayoutFile petLayout{"UIPetNewPanel.dismantleTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.dismantleTab", kLayout};

template <class Kind>
CreatureDismantleTab<Kind>::CreatureDismantleTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    rewards.SetHorizontal(true);
    rewards.SetCell({92, 92});
    rewards.SetSpacing(10);
    dismantleBtn.OnClick(ui::Sound::Press, [this] { Ask(); });
    noticeBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Polymorph_0025"), GetLocaleByTid("Polymorph_0028"));
    });
}

template <class Kind>
std::vector<PortraitCardData> CreatureDismantleTab<Kind>::Cards() const {
    std::vector<PortraitCardData> cards;
    for (const auto& creature : Tables::AllOwned()) {
        const auto* row = creatures::RowOf<Kind>(creature.Get());
        // A creature is on offer only if its row names a material and a count above zero, and it
        // isn't in use.
        if (row && row->DisassembleMaterialItem && row->DisassembleMaterialCount &&
            !CreatureEvolution<Kind>::CheckIsUsing(*creature))
            cards.push_back({.cardType = Tables::cardType, .gsn = creature->Gsn});
    }
    return PortraitCards::GetSortedCardDataList(std::move(cards));
}

template <class Kind>
void CreatureDismantleTab<Kind>::Refresh() {
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    // The lines after the return read creature with only row checked, so they count on RowOf
    // giving no row when nothing is selected.
    this->SetActive(row);
    if (!row) return;
    curCard.Init({.cardType = Tables::cardType, .gsn = creature->Gsn});
    // Nobody owns this creature yet, so the card is described by species and stars instead of a
    // serial.
    afterCard.Init({.cardType = Tables::cardType, .tid = creature->Tid, .starGrade = kAfter});
    using Power = CreaturePower<Kind>;
    curCombatPower.Init(uint64_t(Power::GetPassiveCombatPower(creature->Gsn).Floor()), false, true);
    afterCombatPower.Init(uint64_t(Power::GetPassiveCombatPowerByTid(creature->Tid, kAfter).Floor()), false, true);
    rewards.Fill(int(row->DisassembleRewardItem.size()), [row](int at, UIPortraitCard& card) {
        ShowItem(card, row->DisassembleRewardItem[size_t(at)], row->DisassembleRewardCount.Get(size_t(at)));
    });
    dismantleCostGroup.Init({.costItemTid = row->DisassembleMaterialItem,
                             .cost = row->DisassembleMaterialCount,
                             .haveCnt = NetData::GetStackableItemCount(row->DisassembleMaterialItem)});
    dismantleBtn.SetInteractable(!asking);
}

template <class Kind>
void CreatureDismantleTab<Kind>::Ask() {
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    if (!row || asking) return;
    // Holding exactly the cost is enough. With less, the question isn't asked and the player is
    // shown where to get the material.
    if (NetData::GetStackableItemCount(row->DisassembleMaterialItem) < row->DisassembleMaterialCount)
        return ports::ShowGetItemContentsLinkPanel(row->DisassembleMaterialItem);
    std::string gains;
    for (size_t at = 0; at < row->DisassembleRewardItem.size(); ++at)
        if (const auto* item = GameCoreGroupLowData::GetItemInfoByTid(row->DisassembleRewardItem[at])) {
            // Sets two rewards on a line: indexes 1 and 3 get a comma before them, index 2 a line
            // break, so four rewards read as two pairs. The index also counts a reward that has no
            // item row and is skipped.
            if (!gains.empty()) gains += at % 2 ? ", " : "\n";
            gains +=
                platform::Format("{0} x{1:N0}", GetLocaleByTid(item->ItemName), row->DisassembleRewardCount.Get(at));
        }
    // Only the serial is kept for the answer, because the creature may have changed or gone by the
    // time the player says yes.
    UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleFormatByTid(View::askDismantle, gains), PopUpBtnStyle::YESNO,
                      {&this->panel, [this, gsn = creature->Gsn] { Dismantle(gsn); }});
}

template <class Kind>
void CreatureDismantleTab<Kind>::Dismantle(uint64_t gsn) {
    // Looked up again from the serial, and before the request goes out. The rewards shown later
    // are thus those of the stars the creature had, not of the nine it falls to.
    const auto* row = creatures::RowOf<Kind>(Tables::Owned(gsn));
    if (!row) return;
    asking.Run([=] { return (*View::Dismantle)(gsn); },
               [row](const auto& reply) {
                   if (reply) UIMgr::OpenPanel<UIDismantleResultPanel>(GainsOf(*row));
               });
}

// A kind needs its line here to link, as the template bodies are in this .cpp.
template class CreatureDismantleTab<creatures::Pets>;
template class CreatureDismantleTab<creatures::Polymorphs>;
