/*
 * Lists collections as rows that fold out to show their members. Show takes the rows, sorts them
 * and fills the list, and ShowRow draws a single one, including its progress, its badge and, if it
 * is open, the cards of its members. Which rows are open is kept as a set of ids in the list
 * itself, and a click on a row changes that set and refreshes.
 */
#include "features/creatures/collections/CollectionList.h"

#include <algorithm>
#include <tuple>

#include "features/creatures/info/CreatureInfoPopup.h"
#include "rules/skills/Abilities.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static const ui::LayoutFile layout{"CollectionInfoSlot", R"(
    size      0x0 plate
    fill      0,0    column 4  head~none 0x58 members~none 0x84
)"};
static const ui::LayoutFile headLayout{"CollectionInfoSlot.head", R"(
    size      0x58
    fill      0,0    rowBtn~none
    left      10,0   arrow 22x22
    topleft   42,8   nameText~text.name 380x22
    topleft   42,32  optionText~text.caption 470x20
    right     14,0   countText~text.value 90x22
)"};

template <class Kind>
static bool IsComplete(uint32_t collection) {
    // The number of matches turns into a bool: 0 is false, anything else is true.
    return std::ranges::count(creatures::TablesOf<Kind>::Collections(), collection);
}

template <class Kind>
CollectionList<Kind>::CollectionList(ui::Node* parent, const char* name, bool coversBehind)
    : RondoVerticalRect<CollectionInfoSlot>(parent, name), coversBehind(coversBehind) {
    // Open rows are taller than closed ones, so the list can't count on one height for all.
    SetVarying(true);
    SetSpacing(6);
}

template <class Kind>
void CollectionList<Kind>::Show(std::vector<const Collection*> of) {
    // Kept as a member because the closure given to Fill reads rows through this whenever it draws
    // a slot.
    rows = std::move(of);
    std::ranges::stable_sort(rows, {}, [](const Collection* row) {
        // Sorts by three keys, smallest first. False comes before true, hence the negated test
        // that puts complete rows on top; the negated grade puts high grades first. A complete
        // collection of grade 2 comes before an incomplete one of grade 6, and among incomplete
        // ones 6 (as -6) comes before 2 (as -2). The cast makes the grade signed before it is
        // negated.
        return std::tuple(!IsComplete<Kind>(row->TID), -int(row->Grade), row->TID);
    });
    Fill(int(rows.size()), [this](int at, CollectionInfoSlot& slot) { ShowRow(*rows[size_t(at)], slot); });
}

template <class Kind>
void CollectionList<Kind>::ShowRow(const Collection& row, CollectionInfoSlot& slot) {
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    constexpr int kGood = 2;
    // Open rows are known by id, not by position, so they stay open when a new sort moves them.
    const bool isComplete = IsComplete<Kind>(row.TID), isOpen = open.contains(row.TID);
    // Refers to the table row's own data, which the closure for the members below goes on using
    // after this call.
    const auto& members = row.*Tables::members;
    slot.arrow.SetSprite(isOpen ? "chevron-down" : "chevron-right");
    slot.nameText.SetText(GetLocaleByTid(row.CollectionName));
    slot.nameText.OnColorChanger(isComplete ? kGood : 0);
    slot.optionText.SetText(SkillTableHelper::GetCollectionRewardSkillAbilityString(row.CollectionRewardOption));
    slot.countText.SetText(isComplete ? std::string(GetLocaleByTid("CommonUI_0534"))
                                      : platform::Format("{0} / {1}",
                                                         std::ranges::count_if(members, NetData::HasSummonBookInfo),
                                                         int(row.CollectionConditionCount)));
    slot.countText.OnColorChanger(isComplete ? kGood : 0);
    slot.countText.SetAlign(ui::Along::Right);
    slot.rowBtn.OnClick(isOpen ? ui::Sound::Close : ui::Sound::Press, [this, tid = row.TID] {
        // erase returns how many ids it removed: 1 means the row was open and is now closed, 0
        // means it was closed and gets inserted.
        if (!open.erase(tid)) open.insert(tid);
        Refresh();
    });
    constexpr auto badge = View::badges[int(CreatureContentType::Collection)];
    // The slot may have shown another collection before, so the badge of an incomplete row has to
    // be cleared and not just left out.
    if (isComplete)
        UIMgr::CreateReddotObject(&slot.rowBtn, {badge}, {row.TID});
    else
        UIMgr::ClearReddotObject(&slot.rowBtn);

    slot.members.SetActive(isOpen);
    // Closed rows skip the cards, which spares the lookups for members that nobody sees.
    if (!isOpen) return;
    slot.members.SetHorizontal(true);
    slot.members.SetCell({72, 72});
    slot.members.SetSpacing(8);
    slot.members.Fill(int(members.size()), [this, &members](int at, UIPortraitCard& card) {
        const uint32_t tid = members[size_t(at)];
        const auto* info = gamedata::Find<typename Kind::Info>(tid);
        // A member without a row in the table still gets a card, at star grade 1.
        const uint32_t starGrade = info ? info->Grade : 1;
        card.Init({.cardType = Tables::cardType,
                   .tid = tid,
                   .starGrade = starGrade,
                   .isDim = !NetData::HasSummonBookInfo(tid)});
        card.OnClick(ui::Sound::Select,
                     [=, this] { UIMgr::OpenPanel<typename View::InfoPopup>(coversBehind, tid, starGrade); });
    });
}

template class CollectionList<creatures::Pets>;
template class CollectionList<creatures::Polymorphs>;
