/*
 * Raises a creature by one star from materials that the player puts into places. Plan begins an
 * empty plan for the selected creature, PickFor and SelectAll fill it, Refresh shows it with
 * stats, cost and buttons, and Evolve sends it. plan and planned belong together: planned is the
 * serial the plan was made for, or 0, and the plan is looked up by it. Cards reads both, so a
 * change in who is spent has to refresh the whole panel. isBusy keeps the plan from being edited
 * here while a request runs.
 */
#include "features/creatures/evolution/CreatureEvolutionTab.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/evolution/CreatureMaterialPopup.h"
#include "features/creatures/evolution/EvolutionBatchPopup.h"
#include "features/creatures/evolution/EvolutionGradesPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/enhance/Staging.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static constexpr char kLayout[] = R"(
    size      620x0
    topleft   0,0    nameText~text.hero 300x30
    topleft   0,32   stepText~text.caption 200x20
    topright  0,0    row 6  lockBtn~button.sign 34x34 evolutionInfoBtn~button.small 170x34
    topleft   0,64   targetCard~item 104x104
    topleft   112,100 arrow~symbol:arrow-right-bold 32x32
    topleft   152,64 nextCard~item 104x104
    topleft   116,88 fullText~text.paragraph 150x60
    topright  0,42   column 6  combatPower~none 340x32 itemKindTab~none 340x46 statList~none 340x76
    topleft   0,212  materialTitle~heading 400x30
    topright  0,210  autoRegistrationBtn~button.small 150x34
    topleft   0,250  matCardList~none 620x108
    topleft   0,364  helpNoticeText~note 620x36
    topleft   0,412  skillTitle~text.caption 300x22
    topleft   0,438  skillList~none 370x50
    bottomleft 0,66  limitInfoText~text.value 380x24
    bottomright 0,62 costGroup~none 230x80
    bottom    0,6    row 12  batchEvolutionBtn~button.blue evolutionBtn~button.gold 300x50
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.evolutionTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.evolutionTab", kLayout};

// A row of the choice is an item, a price or, when neither test holds, a demand for creatures to
// be spent.
template <class Kind>
static bool IsItem(const typename Kind::Material& row) {
    return row.MaterialType == uint8_t(PPStarEvolutioinMaterialType::MaterialItem);
}
// Price rows stay in the choice but get no place of their own; they are shown in costGroup.
template <class Kind>
static bool IsPrice(const typename Kind::Material& row) {
    return row.MaterialType == uint8_t(PPStarEvolutioinMaterialType::CostItem);
}

template <class Kind>
CreatureEvolutionTab<Kind>::CreatureEvolutionTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    matCardList.SetHorizontal(true);
    matCardList.SetCell({104, 104});
    matCardList.SetSpacing(12);
    this->MakeLock(lockBtn);
    evolutionInfoBtn.OnClick(ui::Sound::Press, [this] {
        if (const auto* creature = this->Creature())
            UIMgr::OpenPanel<typename View::GradesPopup>(uint32_t(creature->Tid), uint32_t(creature->Grade));
    });
    autoRegistrationBtn.OnClick(ui::Sound::Press, [this] { SelectAll(); });
    batchEvolutionBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<typename View::BatchPopup>(); });
    evolutionBtn.OnClick(ui::Sound::Press, [this] {
        if (!isBusy) this->panel.Run(Evolve(), "Evolve");
    });
    this->Mark(*this, "EvolutionInfo");
    this->Mark(matCardList, "EvolutionMaterialInfo");
    this->Mark(autoRegistrationBtn, "Btn_AutoRegist");
    this->Mark(evolutionBtn, "Btn_Evoution");
    UIMgr::CreateReddotObject(&batchEvolutionBtn, {View::badges[int(CreatureContentType::Evolution)]});
}

template <class Kind>
std::vector<PortraitCardData> CreatureEvolutionTab<Kind>::Cards() const {
    std::vector<PortraitCardData> cards;
    for (const auto& creature : Tables::AllOwned()) {
        auto& card = cards.emplace_back(PortraitCardData{.cardType = Tables::cardType, .gsn = creature->Gsn});
        // Being in use goes before being spent, so a creature that is both gets the in-use text.
        // The planned creature itself isn't marked as spent.
        if (card.isEquip())
            card.noticeText = GetLocaleByTid(View::inUse);
        else if (planned && creature->Gsn != planned && plan.IsSpent(creature->Gsn))
            card.noticeText = GetLocaleByTid("CommonUI_0578");
    }
    return PortraitCards::GetSortedCardDataList(std::move(cards));
}

// Nobody is spent who wasn't picked, so the places begin empty.
template <class Kind>
void CreatureEvolutionTab<Kind>::Plan() {
    const auto* creature = this->Creature();
    plan = {};
    // Goes to 0 when nothing is selected, so no serial outlives the plan that was just cleared.
    planned = creature ? creature->Gsn : 0;
    if (creature) plan.Begin(*creature);
}

template <class Kind>
void CreatureEvolutionTab<Kind>::SelectAll() {
    const auto* creature = this->Creature();
    if (isBusy || !creature) return;
    const auto* part = plan.PartOf(creature->Gsn);
    // Copied out before plan is cleared, as part belongs to the old plan. This keeps the
    // alternatives picked for the places, while the creatures to spend are filled in anew.
    auto rows = part ? part->choice : typename CreatureEvolution<Kind>::Choice();
    plan = {};
    planned = creature->Gsn;
    plan.Fill(*creature, std::move(rows));
    this->panel.Refresh();  // the cards tell who is spent
}

template <class Kind>
void CreatureEvolutionTab<Kind>::Refresh() {
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    this->SetActive(row && info);
    if (!row || !info) return;
    // Also true after a successful Evolve, which sets planned to 0 so that the same creature gets
    // a new plan for its new star.
    if (planned != creature->Gsn) {
        Plan();
    } else if (!plan.Holds(*creature)) {
        Plan();
        // Put off instead of done at once, because the panel's own refresh may be what is running
        // this method.
        this->panel.RefreshLater();  // the cards still name those who were chosen
    }

    // A creature of 4 stars looks for the row of 5. Without such a row it is full: the arrow and
    // the next card give way to fullText, and the evolve button stays off.
    const auto* next = Tables::Lookup::StarGradeOf(creature->Tid, creature->Grade + 1);
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    // Counted from 1 for the player, so level 0 is shown as 1.
    stepText.Set(GetLocaleFormatByTid("CommonUI_0222", creature->LimitBreakLevel + 1));
    targetCard.Init({.cardType = Tables::cardType, .gsn = creature->Gsn});
    nextCard.SetActive(next);
    arrow.SetActive(next);
    fullText.SetActive(!next);
    nextCard.Init({.cardType = Tables::cardType, .tid = creature->Tid, .starGrade = creature->Grade + 1});
    this->ShowLock(lockBtn);
    UIMgr::CreateReddotObject(&autoRegistrationBtn, {View::badges[int(CreatureContentType::Evolution)]},
                              {creature->Gsn});
    // Only polymorphs have this tab. It is set up before ShowStats, which reads its condition, and
    // its callback redraws the stats without a full refresh.
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
        itemKindTab.Init(row, true, [this] { ShowStats(); });
    else
        itemKindTab.SetActive(false);
    ShowStats();
    skillSlotList.Show<Kind>(creature->Tid, creature->Grade);
    ShowPlaces();
    ShowButtons(*row, !next);
}

// What it is worth now, and what one star more adds.
template <class Kind>
void CreatureEvolutionTab<Kind>::ShowStats() {
    // Fetched here and not passed in, since the callback of itemKindTab also calls this outside
    // Refresh.
    const auto* creature = this->Creature();
    const auto* row = creatures::RowOf<Kind>(creature);
    if (!row) return;
    const auto* next = Tables::Lookup::StarGradeOf(creature->Tid, creature->Grade + 1);
    const int condition = itemKindTab.Condition();
    combatPower.Init(uint64_t(CreaturePower<Kind>::GetPassiveCombatPower(creature->Gsn, condition).Floor()), false,
                     true);
    // With no further star the row is set against itself, so both sides are equal.
    ShowLines(statList, StatTexts<Kind>(condition, row, next ? next : row));
}

template <class Kind>
void CreatureEvolutionTab<Kind>::Leave() {
    // The badges are cleared on leaving and not on entering, so they can still be seen while the
    // tab is open.
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[int(CreatureContentType::Evolution)]);
}

// ---- the places

template <class Kind>
void CreatureEvolutionTab<Kind>::ShowPlaces() {
    // Maps a card's index to its index in the choice, because prices get no card. If the choice is
    // item, price, creature, places holds 0 and 2, and the second card stands for place 2. Without
    // a plan it stays empty and the headings are hidden.
    places.clear();
    const auto* part = plan.PartOf(planned);
    for (size_t place = 0; part && place < part->choice.size(); ++place)
        if (!IsPrice<Kind>(*part->choice[place])) places.push_back(place);
    materialTitle.SetActive(!places.empty());
    autoRegistrationBtn.SetActive(!places.empty());
    helpNoticeText.SetActive(!places.empty());
    matCardList.Fill(int(places.size()), [this](int at, UIPortraitCard& card) { ShowPlace(places[size_t(at)], card); });
}

template <class Kind>
void CreatureEvolutionTab<Kind>::ShowPlace(size_t place, UIPortraitCard& card) {
    const auto* part = plan.PartOf(planned);
    if (!part || place >= part->choice.size()) return;
    const Material& row = *part->choice[place];
    if (IsItem<Kind>(row)) {
        card.InitItemSlot(row.Item);
        card.SetNeedHaveCountText(NetData::GetStackableItemCount(row.Item), row.ItemValue);
    } else {
        const auto& spent = part->spent[place];
        PortraitCardData data{.cardType = Tables::cardType,
                              .tid = row.*Tables::wantedTid,
                              .starGrade = row.StarGrade,
                              .kind = uint8_t(row.*Tables::wantedKind)};
        // The first creature spent stands for the whole place. With 1 of 3 put in, the card shows
        // that one, dimmed, with the counts 1 and 3; with none it shows just the species, stars
        // and kind that are wanted.
        if (!spent.empty()) data.gsn = spent[0];
        data.isDim = spent.size() < row.ItemValue;
        card.Init(data);
        card.SetNeedHaveCountText(spent.size(), row.ItemValue);
    }
    card.OnClick(ui::Sound::Select, [this, place] { PickFor(place); });
}

template <class Kind>
void CreatureEvolutionTab<Kind>::PickFor(size_t place) {
    const auto* part = plan.PartOf(planned);
    if (isBusy || !part || place >= part->choice.size()) return;
    MaterialPlace<Kind> wanted{.chosen = part->choice[place], .serials = part->spent[place]};
    // Rows that share Group and MaterialGroup are alternatives for the same place. Each goes to
    // the popup with the creatures that fit it there.
    for (const Material* row : gamedata::Group<&Material::Group, &Material::MaterialGroup>(
             wanted.chosen->Group, wanted.chosen->MaterialGroup))
        wanted.alternatives.push_back({row, plan.Fitting(planned, place, *row)});
    UIMgr::OpenPanel<typename View::MaterialPopup>(
        std::move(wanted),
        platform::Bound<void(const Material&, std::vector<uint64_t>)>{
            &this->panel, [this, place, of = planned](const Material& row, std::vector<uint64_t> serials) {
                // The popup may answer after another creature has been planned. Its place would
                // then mean something else, so the pick is dropped.
                if (of != planned) return;
                plan.Put(of, place, row, std::move(serials));
                this->panel.Refresh();
            }});
}

// ---- the buttons

template <class Kind>
void CreatureEvolutionTab<Kind>::ShowButtons(const typename Kind::StarGrade& row, bool isFull) {
    const auto* creature = this->Creature();
    const bool isReached = CreatureEvolution<Kind>::IsEvolutionConditionClear(creature);
    // The condition is told only while it stands in the way, so not for a full creature.
    limitInfoText.SetActive(!isFull && !isReached);
    limitInfoText.SetText(GetLocaleFormatByTid(row.EvloutionConditionLocale, row.EvloutionConditionValue));
    limitInfoText.OnColorChanger(1);

    const auto* part = plan.PartOf(planned);
    const Material* price = nullptr;
    // False without a plan, and made false by any item that is short. A missing price isn't
    // counted here: the button stays usable, and Evolve answers the press by showing where to get
    // the price item.
    bool hasItems = part;
    if (part)
        for (const Material* each : part->choice) {
            if (IsPrice<Kind>(*each)) price = each;
            if (IsItem<Kind>(*each)) hasItems &= NetData::GetStackableItemCount(each->Item) >= each->ItemValue;
        }
    costGroup.SetActive(price && !isFull);
    if (price)
        costGroup.Init({.costItemTid = price->Item,
                        .cost = price->ItemValue,
                        .haveCnt = NetData::GetStackableItemCount(price->Item)});
    evolutionBtn.SetInteractable(!isFull && isReached && !isBusy && hasItems && plan.IsWhole(planned));
    // The batch isn't tied to the selected creature, so it can be open even when that one is full
    // or lacks materials.
    batchEvolutionBtn.SetInteractable(!isBusy && CreatureEvolution<Kind>::PreCheckCanEvolution());
}

template <class Kind>
Routine CreatureEvolutionTab<Kind>::Evolve() {
    const auto* part = plan.PartOf(planned);
    // Goes by planned and not by the selection, so the creature raised is the one the plan was
    // made for.
    const auto* creature = Tables::Owned(planned);
    if (!part || !creature) co_return;
    for (const Material* row : part->choice)
        if (IsPrice<Kind>(*row) && NetData::GetStackableItemCount(row->Item) < row->ItemValue) {
            // Leaves before isBusy is taken, so the plan stays and the player can try again once
            // the price is there.
            ports::ShowGetItemContentsLinkPanel(row->Item);
            co_return;
        }
    {
        // Holds isBusy until the end of this block. The refresh below must stay outside it, or the
        // buttons would be drawn as still busy.
        const Busy busy(isBusy);
        // Turned off by hand, as nothing here redraws the buttons before the wait begins.
        evolutionBtn.SetInteractable(false);
        // Serial and grade are copied because planned may change during the wait and the
        // creature's record may be replaced.
        const uint64_t gsn = planned;
        const uint32_t grade = creature->Grade;
        co_await (*View::Evolve)({plan.Request(gsn)}).Soon();
        // Looked up again, since the pointer from before the wait can't be relied on; the creature
        // may even be gone.
        creature = Tables::Owned(gsn);
        // Success is read from the grade and not from the reply. A creature that had 3 stars and
        // now has 4 gets the effect; one still at 3 skips it, and planned stays set.
        if (creature && creature->Grade > grade) {  // also when only a new connection has told it
            constexpr Staging kRises[] = {{Outcome::Success, Shine, 50711, 0.9}};
            co_await Play(kRises, Outcome::Success, targetCard);
            // Makes the coming refresh drop the used plan, which it otherwise might keep because
            // the serial is the same.
            planned = 0;
        }
    }
    this->panel.Refresh();
    this->panel.ShowSelected();
}

// The template bodies, Evolve among them, are in this .cpp, so each kind is instantiated here for
// other files to link to.
template class CreatureEvolutionTab<creatures::Pets>;
template class CreatureEvolutionTab<creatures::Polymorphs>;
