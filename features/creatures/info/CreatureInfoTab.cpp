/*
 * Shows the chosen creature in full and lets the player use it, stop using it, lock it or look up
 * where it comes from. Refresh fills what depends on the creature alone and ends in ShowStats,
 * which fills what also depends on the item kind: stats, combat power and the model. A change of
 * item kind runs ShowStats alone. The rules near the end put a badge on creatures that evolved,
 * which Refresh takes off one by one and Leave all at once.
 */
#include "features/creatures/info/CreatureInfoTab.h"

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/collections/CreatureCollectionsPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/ItemTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Skills.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using GameCoreGroupLowData::GetLocaleByTid;
using enum eEventType;

// summonBtn and unSummonBtn are each as wide as the whole tab, so their row has room for one of
// them; Refresh shows one and hides the other.
static constexpr char kLayout[] = R"(
    size      330x0
    topleft   0,0    classIcon~medal 44x44
    topleft   54,0   nameText~text.hero 200x28
    topleft   54,28  gradeText~text.caption 80x20
    topleft   134,29 stars~stars 100x18
    topright  0,4    row 6  helpBtn~button.sign:help lockBtn~button.sign @34
    topleft   0,56   combatPower~none 330x44
    topleft   0,92   evolutionTitle~text.caption 220x24
    topright  0,92   evolutionText~text.value 60x24
    topleft   0,128  column 8  itemKindTab~none 330x52 statTitle~heading 330x30 statList~none 330x130 skillTitle~heading 330x30 skillList~none 330x66
    bottom    0,62   row 10  getPlaceBtn~button.blue 160x42 collectionBtn~button.blue 160x42
    bottom    0,6    row 10  unSummonBtn~button.blue 330x48 summonBtn~button.gold 330x48
)";
// Both kinds share one text, registered once under the name of each panel's tab.
static const ui::LayoutFile petLayout{"UIPetNewPanel.infoTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.infoTab", kLayout};

template <class Kind>
CreatureInfoTab<Kind>::CreatureInfoTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name), model(panel) {
    evolutionText.SetAlign(ui::Along::Right);
    this->MakeLock(lockBtn);
    helpButton.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(
                platform::Format("{0} {1}", GetLocaleByTid(View::info), GetLocaleByTid("CommonUI_0576")),
                GetLocaleByTid(View::help));
    });
    // Looks the creature up at the press, not when the handler is made, so it follows the current
    // choice. With no creature or no row nothing opens.
    getPlaceButton.OnClick(ui::Sound::Select, [this] {
        const auto* creature = this->Creature();
        const auto* row = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
        if (row) UIMgr::OpenPanel<SourceInfoPanel>(row->GetLocation);
    });
    collectionInfoButton.OnClick(ui::Sound::Select, [this] {
        if (const auto* creature = this->Creature())
            UIMgr::OpenPanel<typename View::CollectionsPopup>(uint32_t(creature->Tid));
    });
    summonBtn.OnClick(View::useSound, [this] { Use(this->Selected()); });
    // A gsn of 0 stands for none, which ends the use.
    unSummonBtn.OnClick(View::stopSound, [this] { Use(0); });
    this->Mark(summonBtn, platform::Format("Btn_{0}", View::tutorial));
    this->Mark(statList, "StatInfo");
}

// Makes a card for each owned creature, notes on it whether it is in use, and leaves the order to
// GetSortedCardDataList.
template <class Kind>
std::vector<PortraitCardData> CreatureInfoTab<Kind>::Cards() const {
    std::vector<PortraitCardData> cards;
    for (const auto& creature : Tables::AllOwned()) {
        // This reference is good only until the next emplace_back, which may move the cards, so
        // the notice is set within the same turn.
        PortraitCardData& card =
            cards.emplace_back(PortraitCardData{.cardType = Tables::cardType, .gsn = creature->Gsn});
        if (card.isEquip()) card.noticeText = GetLocaleByTid(View::inUse);
    }
    return PortraitCards::GetSortedCardDataList(std::move(cards));
}

// Needs both the species and its star grade row. Without either the tab hides and the model is
// taken away, so nothing of the last creature stays in view.
template <class Kind>
void CreatureInfoTab<Kind>::Refresh() {
    const auto* creature = this->Creature();
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    const auto* row = creatures::RowOf<Kind>(creature);
    this->SetActive(row && info);
    if (!row || !info) return model.Show(nullptr);
    // Being shown counts as being looked at: this takes off the gsn that Rose put on.
    ReddotMgr::RemoveReddotContentsValue(View::badges[0], creature->Gsn);

    classIcon.SetSprite(info->*Tables::kindIcon);
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    gradeText.SetText(ItemHelper::GetGradeName(info->Grade));
    gradeText.OnColorChangerByGrade(info->Grade);
    stars.Set(creature->Grade);
    // The level counts from 0 but is shown from 1, so level 0 reads as 1.
    evolutionText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0222", creature->LimitBreakLevel + 1));
    this->ShowLock(lockBtn);
    // In use means being in the preset that is active now; being in another one leaves summonBtn
    // showing.
    const bool isUsed = Tables::IsInPreset(creature->Gsn, NetData::GetPresetIndex());
    summonBtn.SetActive(!isUsed);
    unSummonBtn.SetActive(isUsed);
    // A location of 0 means there is no source to open, so the button goes.
    getPlaceButton.SetActive(info->GetLocation);
    // Must come before ShowStats below, which reads the condition and item kind from this tab.
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
        itemKindTab.Init(row, true, [this] { ShowStats(); });
    else
        itemKindTab.SetActive(false);
    skillList.Show<Kind>(creature->Tid, creature->Grade);
    ShowStats();
}

// Looks the creature and its row up again, because the item kind tab calls this without going
// through Refresh.
template <class Kind>
void CreatureInfoTab<Kind>::ShowStats() {
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    if (!row) return;
    const int condition = itemKindTab.Condition();
    ShowLines(statList, StatTexts<Kind>(condition, BirthRow<Kind>(creature->Tid), row));
    combatPower.Init(uint64_t(CreaturePower<Kind>::GetPassiveCombatPower(creature->Gsn, condition).Floor()), true,
                     true);
    // With the same row and another item kind the model is kept, and only its weapon may change.
    model.Show(row, itemKindTab.ItemKind());
}

// The panel closes after either button, whether the use starts or ends.
template <class Kind>
void CreatureInfoTab<Kind>::Use(uint64_t gsn) {
    View::Use(gsn);
    this->panel.Close();
}

// Clears the badges of this kind altogether, also for creatures that were not looked at one by
// one.
template <class Kind>
void CreatureInfoTab<Kind>::Leave() {
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[0]);
    model.Show(nullptr);
}

// ---- badges: those that rose to another star grade since they were looked at

template <class Kind>
static void Rose(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    // Other events, and creatures that the player does not own, give no badge. Neither does a
    // content that is still closed.
    if (change.event != creatures::ViewOf<Kind>::evolved || !creatures::TablesOf<Kind>::Owned(change.value)) return;
    if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(creatures::ViewOf<Kind>::content))
        unseen.main.push_back(change.value);
}
// Each rule names the event it listens to, and Rose checks the event again against the one of its
// kind.
static ReddotMgr::Rule pets{eReddotContentsType::Pet, {PetEvolution}, Rose<creatures::Pets>};
static ReddotMgr::Rule polymorphs{eReddotContentsType::Polymorph, {PolymorphEvolution}, Rose<creatures::Polymorphs>};

template class CreatureInfoTab<creatures::Pets>;
template class CreatureInfoTab<creatures::Polymorphs>;
