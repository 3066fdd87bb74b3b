#include "features/creatures/collections/CreatureCollectionTab.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/info/CreatureInfoPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "platform/text/Text.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static constexpr char kLayout[] = R"(
    size      900x616
    topleft   0,0    completeType 330x38
    topleft   346,0  searchInput~input 234x38
    topleft   0,50   collectionList~none 580x560
    topright  0,0    statTitle~heading 300x34
    topright  0,44   countText~text.caption 300x24
    topright  0,74   statList~none 300x536
    topright  0,74   emptyStatText~text.paragraph 300x60
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.collectionTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.collectionTab", kLayout};
static const ui::LayoutFile slotLayout{"CollectionInfoSlot", R"(
    size      564x142 plate
    topleft   14,8   nameText~text.name 380x24
    topright  14,8   countText~text.value 120x24
    topleft   14,32  optionText~text.caption 536x20
    topleft   14,58  members~none 536x76
)"};

enum class Complete { All, No, Yes };

template <class Kind>
CreatureCollectionTab<Kind>::CreatureCollectionTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    collectionList.SetCell({564, 142});
    completeType.SetKeys({"CommonUI_0532", "CommonUI_0533", "CommonUI_0534"}, [this](int) {
        collectionList.ScrollToStart();
        Refresh();
    });
    searchInput.OnChange([this] { Refresh(); });
}

template <class Kind>
void CreatureCollectionTab<Kind>::Enter() {
    completeType.SelectSilent(0);
    searchInput.Set("");
}

// By the words in its name, or in a member's.
template <class Kind>
bool CreatureCollectionTab<Kind>::IsWanted(const Collection& row) const {
    const bool isComplete = std::ranges::count(Tables::Collections(), row.TID);
    const auto type = Complete(completeType.Selected());
    if ((type == Complete::Yes && !isComplete) || (type == Complete::No && isComplete)) return false;
    const std::string wanted = platform::LowerCase(searchInput.Value());
    const auto holds = [&](std::string_view key) {
        return platform::LowerCase(GetLocaleByTid(key)).find(wanted) != std::string::npos;
    };
    return wanted.empty() || holds(row.CollectionName) || std::ranges::any_of(row.*Tables::members, [&](uint32_t tid) {
               const auto* info = gamedata::Find<typename Kind::Info>(tid);
               return info && holds(info->Name);
           });
}

template <class Kind>
void CreatureCollectionTab<Kind>::Refresh() {
    std::vector<const Collection*> rows;
    const auto all = gamedata::All<Collection>();
    for (const Collection* row : all)
        if (IsWanted(*row)) rows.push_back(row);
    collectionList.Fill(int(rows.size()),
                        [this, rows](int at, CollectionInfoSlot& slot) { ShowRow(*rows[size_t(at)], slot); });
    countText.Set(
        Format("{0} {1:N0} / {2:N0}", GetLocaleByTid("CommonUI_0546"), Tables::Collections().size(), all.size()));
    std::vector<StatLineText> lines;
    for (const auto& stat : CreaturePower<Kind>::GetCollectionStats())
        lines.push_back({std::string(ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                         ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)});
    statEmptyText.SetActive(lines.empty());
    ShowLines(statList, std::move(lines));
}

template <class Kind>
void CreatureCollectionTab<Kind>::ShowRow(const Collection& row, CollectionInfoSlot& slot) {
    constexpr int kGood = 2;
    const bool isComplete = std::ranges::count(Tables::Collections(), row.TID);
    const auto& members = row.*Tables::members;
    slot.nameText.SetText(GetLocaleByTid(row.CollectionName));
    slot.nameText.OnColorChanger(isComplete ? kGood : 0);
    slot.optionText.SetText(SkillTableHelper::GetCollectionRewardSkillAbilityString(row.CollectionRewardOption));
    slot.countText.SetText(Format("{0} / {1}", std::ranges::count_if(members, NetData::HasSummonBookInfo),
                                  int(row.CollectionConditionCount)));
    slot.countText.OnColorChanger(isComplete ? kGood : 0);
    slot.members.SetHorizontal(true);
    slot.members.SetCell({72, 72});
    slot.members.SetSpacing(8);
    slot.members.Fill(int(members.size()), [this, &members](int at, UIPortraitCard& card) {
        const uint32_t tid = members[size_t(at)];
        const auto* info = gamedata::Find<typename Kind::Info>(tid);
        const uint32_t starGrade = info ? info->Grade : 1;
        card.Init({.cardType = Tables::cardType,
                   .tid = tid,
                   .starGrade = starGrade,
                   .isDim = !NetData::HasSummonBookInfo(tid)});
        card.OnClick(ui::Sound::Select,
                     [tid, starGrade] { UIMgr::OpenPanel<typename View::InfoPopup>(true, tid, starGrade); });
    });
    constexpr auto badge = View::badges[int(CreatureContentType::Collection)];
    UIMgr::CreateReddotObject(&slot, {badge}, {row.TID});
}

template <class Kind>
void CreatureCollectionTab<Kind>::Leave() {
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[int(CreatureContentType::Collection)]);
    UIMgr::Close<typename View::InfoPopup>();
}

template class CreatureCollectionTab<creatures::Pets>;
template class CreatureCollectionTab<creatures::Polymorphs>;
