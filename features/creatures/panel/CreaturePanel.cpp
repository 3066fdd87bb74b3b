/*
 * Runs the window around its contents: the menu calls ShowContent, which swaps the active content,
 * and the cards call Press, which changes the selection. Both end by redrawing the cards and the
 * content from current, kind and selected. ShowCards also repairs the selection if its card is
 * gone, so it has to run before the content draws. A busy content blocks changes of entry, kind
 * and card until it is done.
 */
#include "features/creatures/panel/CreaturePanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPetNewPanel> petFactory;
static PanelFactory<UIPolymorphNewPanel> polymorphFactory;

// Both windows share this text and differ only in the name it is registered under. The names in it
// are those that the widgets in the header are constructed with, so a rename has to be made in
// both places.
static constexpr char kLayout[] = R"(
    size      0x0    sides
    fill      0,0    characterDragBox~none
    fill      0,0    characterBackPanel~frame.full
    centre    -30,20 modelPlace~none 420x540
    topleft   28,16  title~title.full 200x40
    topright  24,18  closeBtn~close 36x36
    topright  76,16  contentMenuTab~tabs 860x40
    fill      24,78,24,26  row 0  cardListViewGroup~none -
    fill      24,78,24,26  row 0  - infoTab~none
    top       0,78   soulTab~none
    fill      24,78,24,26  row 0  - evolutionTab~none
    fill      24,78,24,26  row 0  - potentialTab~none
    fill      24,78,24,26  row 0  - dismantleTab~none
    fill      24,78,24,26  row 0  - bookTab~none
    fill      24,78,24,26  row 0  - collectionTab~none
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel", kLayout}, polymorphLayout{"UIPolymorphNewPanel", kLayout};

static constexpr char kListLayout[] = R"(
    size      262x0
    fill      0,0    column 8  sortBtns~none 262x44 cardListScrollRect~none listCntText~text.value 262x24
    topleft   0,200  emptyText~text.message 262x60
)";
static const ui::LayoutFile petList{"UIPetNewPanel.cardListViewGroup", kListLayout},
    polymorphList{"UIPolymorphNewPanel.cardListViewGroup", kListLayout};

// Ties each menu entry to its member. LateInit uses the null result to leave out types that have
// no content.
template <class Kind>
CreatureContent<Kind>* CreaturePanel<Kind>::ContentOf(CreatureContentType type) {
    switch (type) {
        case CreatureContentType::Info:
            return &info;
        case CreatureContentType::Soul:
            return &soul;
        case CreatureContentType::Evolution:
            return &evolution;
        case CreatureContentType::Potential:
            return &potential;
        case CreatureContentType::Dismantle:
            return &dismantling;
        case CreatureContentType::Encyclopedia:
            return &book;
        case CreatureContentType::Collection:
            return &collections;
        default:
            return nullptr;
    }
}

template <class Kind>
void CreaturePanel<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    characterDragBox.deleAction = WorldModelingHelper::TurnModel;
    characterBackPanel.SetPointerBlocked(true);
    modelPlace.SetPointerBlocked(true);
    sortBtns.SetHorizontal(true);
    sortBtns.SetCell({44, 44});
    sortBtns.SetSpacing(6);
    cardListScrollRect.SetColumns(3);
    info.Mark(modelPlace, "ModelingInfo");
    // The creature asked for is remembered rather than moved once, because each ShowCards builds
    // the list anew.
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) {
        firstTid = tid;
        ShowCards();
    });
    // The plan is dropped before the redraw is requested, so that the redraw starts from a new
    // one.
    Listen(View::Evolution(), [this] {
        evolution.PlanAnew();
        RefreshLater();
    });
    RefreshOn(events::PetUpdate, events::PolymorphUpdate, events::UpdateSoulSlot, events::ChangePreset,
              events::PresetEvent, events::LevelUp);
}

// Builds the menu from the contents that exist, and hands it the entry to begin with. Names,
// contents and badges are all looked up by the number of the type, so kNames has to follow the
// order of CreatureContentType.
template <class Kind>
void CreaturePanel<Kind>::LateInit(CreatureContentType first) {
    constexpr const char* kNames[] = {View::info,      "CommonUI_0471", "CommonUI_0472", "CommonUI_0473",
                                      "CommonUI_0474", "CommonUI_0475", "Polymorph_0021"};
    std::vector<Record_DyanmicTabInfo> entries;
    std::vector<std::vector<eReddotContentsType>> badges;
    for (int at = 0; at < int(std::size(kNames)); ++at) {
        if (!ContentOf(CreatureContentType(at))) continue;
        entries.push_back(
            {.TabName = std::string(GetLocaleByTid(kNames[at])), .Index = at, .contentsType = View::contents[at]});
        // An entry without a badge still gets an empty list, which keeps the badges in step with
        // the entries.
        badges.push_back({});
        if (size_t(at) < std::size(View::badges)) badges.back().push_back(View::badges[at]);
    }
    const std::vector<std::vector<uint64_t>> values(badges.size());
    contentMenuTab.OnInit(
        std::move(entries), [this](int to) { ShowContent(to); }, int(first));
    contentMenuTab.InitRedDotObjects(badges, values);
    // Tags an entry for tutorials, and does nothing if the menu has no such entry.
    const auto mark = [this](CreatureContentType tab, std::string_view button, std::string_view tag) {
        if (ui::Button* entry = contentMenuTab.GetDynamicItemByIndex(int(tab)))
            ui::MarkForTutorial(*entry, {.button = button, .tag = tag});
    };
    const std::string kind = View::tutorial;
    mark(CreatureContentType::Soul, kind + "Panel_Btn_SoulTap", platform::LowerCase(kind) + "panel_toptap");
    mark(CreatureContentType::Evolution, kind + "_Btn_EvolutionTab", kind + "_Btn_EvolutionTab");
    mark(CreatureContentType::Potential, kind + "_Btn_PotentialTab", kind + "_Btn_PotentialTab");
}

// Order matters here: the old content is hidden and left before current changes, and the new one
// is entered before the first Refresh draws it. The index has to be one that ContentOf knows,
// since the new content is used without a null check; LateInit offers no others.
template <class Kind>
void CreaturePanel<Kind>::ShowContent(int to) {
    if (to == current) return;
    if (CreatureContent<Kind>* before = Current()) {
        // The menu is told to mark the old entry again, as the content stays where it is.
        if (before->IsBusy()) return contentMenuTab.OnTabImageEnable(current);
        before->SetActive(false);
        before->Leave();
    }
    current = to;
    // Each entry starts with all kinds, whatever was filtered in the one before.
    kind = 0;
    CreatureContent<Kind>* content = Current();
    cardListViewGroup.SetActive(content->HasCards());
    characterBackPanel.SetActive(content != &info);
    content->SetActive(true);
    content->Enter();
    UIMgr::Close<SourceInfoPanel>();
    Refresh();
}

template <class Kind>
void CreaturePanel<Kind>::Refresh() {
    CreatureContent<Kind>* content = Current();
    // There is no content until the first entry is chosen, and events may ask for a redraw before
    // that.
    if (!content || content->IsBusy()) return;  // it draws itself afterwards
    if (content->HasCards()) ShowCards();
    content->Refresh();
}

// ---- the cards

template <class Kind>
void CreaturePanel<Kind>::ShowKinds() {
    sortBtns.Fill(View::kinds, [this](int at, ui::Item& button) {
        button.Set({.sprite = std::string(creatures::TablesOf<Kind>::iconOfKind(at)), .chosen = at == kind});
        button.OnClick(ui::Sound::Tab, [this, at] {
            // Checked at the press and not when the sign is drawn, because a content can become
            // busy in between.
            if (at == kind || !Current() || Current()->IsBusy()) return;
            kind = at;
            ShowCards();
            cardListScrollRect.ScrollToStart();
            // ShowCards has already applied the new kind, so this takes the first card that is
            // left, or 0 if there is none.
            Press(cards.empty() ? 0 : cards[0].gsn);
        });
    });
}

// Rebuilds the cards in a fixed order: fetch, count, filter by kind, bring the wanted one forward,
// then settle the selection. The content itself isn't redrawn here; Refresh and Press do that
// right after.
template <class Kind>
void CreaturePanel<Kind>::ShowCards() {
    using Tables = creatures::TablesOf<Kind>;
    CreatureContent<Kind>* content = Current();
    if (!content) return;
    cards = content->Cards();
    // What can be taken apart counts by itself.
    const size_t counted = content == &dismantling ? cards.size() : Tables::AllOwned().size();
    // An owned creature is found by its serial; any other card is looked up by the tid that it
    // carries.
    const auto infoOf = [](const PortraitCardData& card) {
        const auto* owned = Tables::Owned(card.gsn);
        return gamedata::Find<typename Kind::Info>(owned ? owned->Tid : card.tid);
    };
    if (kind)
        std::erase_if(cards, [&](const PortraitCardData& card) {
            const auto* row = infoOf(card);
            // While a kind is chosen, cards without an info row go as well, since their kind can't
            // be told.
            return !row || row->*Tables::kind != kind;
        });
    if (firstTid) {
        const auto first = std::ranges::find_if(cards, [&](const PortraitCardData& card) {
            const auto* row = infoOf(card);
            return row && row->TID == firstTid;
        });
        // Moves one card to the front and keeps the order of the others: with the third wanted, a,
        // b, c, d becomes c, a, b, d.
        if (first != cards.end()) std::rotate(cards.begin(), first, first + 1);
    }
    // The chosen creature may have been used up or filtered out. The first card then takes over,
    // or 0 if the list is empty, and the content is told as if the player had picked it.
    if (std::ranges::find(cards, selected, &PortraitCardData::gsn) == cards.end()) {
        selected = cards.empty() ? 0 : cards[0].gsn;
        content->Chosen();
    }

    const size_t most = size_t(GameCoreGroupLowData::ConfigNumber(View::mostOwned));
    listCntText.SetText(platform::Format("{0:N0} / {1:N0}", counted, most));
    // The comparison serves as the colour index: 1 while there is room, 0 once the limit is
    // reached.
    listCntText.OnColorChanger(counted < most);
    emptyListObjText.SetActive(cards.empty());
    emptyListObjText.SetKey(content->EmptyText());
    ShowKinds();
    // While there is room, one more cell follows the cards. With 12 cards and room left there are
    // 13 cells, and FillCard gets 12 for the last, which is past the end of cards.
    cardListScrollRect.SetScrollItems(
        int(cards.size() + (counted < most)), [this](int at, UIPortraitCard& card) { FillCard(size_t(at), card); },
        false);
}

// Draws one cell, either a creature or the extra one that leads to sources. Badges are cleared
// wherever none belongs, because the same card may have had one in an earlier fill.
template <class Kind>
void CreaturePanel<Kind>::FillCard(size_t at, UIPortraitCard& card) {
    if (at >= cards.size()) {
        UIMgr::ClearReddotObject(&card);
        return card.SetSourceInfoMode(creatures::TablesOf<Kind>::cardType);
    }
    PortraitCardData& data = cards[at];
    data.isSelected = data.gsn == selected;
    card.Init(data);
    // Keeps the serial and not the index or the reference, as cards is replaced by each ShowCards.
    // A press on the chosen card changes nothing and only informs the tutorial.
    card.OnClick(ui::Sound::Select, [this, gsn = data.gsn] {
        if (gsn != selected) return Press(gsn);
        if (const auto* creature = creatures::TablesOf<Kind>::Owned(gsn)) ui::PickedForTutorial(creature->Tid);
    });
    if (!at) ui::MarkForTutorial(card, {.tag = platform::Format("{0}Panel_PotraitCardSlot1", View::tutorial)});
    if (size_t(current) < std::size(View::badges))
        UIMgr::CreateReddotObject(&card, {View::badges[current]}, {data.gsn});
    else
        UIMgr::ClearReddotObject(&card);
}

// Makes a creature the chosen one. The tutorial hears of the press even if a busy content then
// refuses it. The serial is stored before Chosen, so that the content reads the new one; a serial
// that isn't among the cards is replaced by the first card in ShowCards.
template <class Kind>
void CreaturePanel<Kind>::Press(uint64_t gsn) {
    if (const auto* creature = creatures::TablesOf<Kind>::Owned(gsn)) ui::PickedForTutorial(creature->Tid);
    if (!Current() || Current()->IsBusy()) return;
    selected = gsn;
    Current()->Chosen();
    ShowCards();
    Current()->Refresh();
}

// Scrolls after the press, because only then are the cards and the selection up to date.
template <class Kind>
void CreaturePanel<Kind>::Select(uint64_t gsn) {
    Press(gsn);
    ShowSelected();
}
template <class Kind>
void CreaturePanel<Kind>::ShowSelected() {
    const auto card = std::ranges::find(cards, selected, &PortraitCardData::gsn);
    if (card != cards.end()) cardListScrollRect.ScrollToCell(int(card - cards.begin()));
}

template <class Kind>
void CreaturePanel<Kind>::Lock() {
    const auto* creature = creatures::TablesOf<Kind>::Owned(selected);
    // Asks for the opposite of the present state, so one button serves for both. Without an owned
    // creature nothing is sent.
    if (creature) locking.Run([&] { return Patiently(MClient::OnReqLock(!creature->IsLock, View::lock, selected)); });
}

// ---- its life

template <class Kind>
void CreaturePanel<Kind>::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    WorldModelingHelper::EnableWorldModelingMode();
}
// Undoes OnPanelEnable in reverse, and lets the content leave while the modelling mode is still
// on.
template <class Kind>
void CreaturePanel<Kind>::OnPanelDisable() {
    if (CreatureContent<Kind>* content = Current()) content->Leave();
    WorldModelingHelper::DisableWorldModelingMode();
    UIBasePanel::OnPanelDisable();
}
template <class Kind>
void CreaturePanel<Kind>::Close(float delayTime) {
    // Only both together keep the window open: a busy content, and a game that is coming back.
    // Otherwise even a busy one closes.
    if (Current() && Current()->IsBusy() && GameCoreManager::IsComingBack()) return;  // it shows the outcome
    UIMgr::Close<SourceInfoPanel>();
    UIMgr::Close<typename View::InfoPopup>();
    UIBasePanel::Close(delayTime);
}

// The members are defined in this source file, so both kinds have to be instantiated here for
// other sources to link against them. A new kind needs its own line.
template class CreaturePanel<creatures::Pets>;
template class CreaturePanel<creatures::Polymorphs>;
