/*
 * Runs a row of tabs that may be locked or hidden. Two numbers must be kept apart: a position
 * counts from 0 along the row, while an index is the number given in the tab's info, and
 * selectedIndex and the callback use the latter. Build stores the infos and makes the buttons; a
 * press then runs through OnSelect to Tap, which checks the lock, and on to OnTabImageEnable,
 * which selects and tells the callback. LockCheckEvent redraws the locks after a build and when
 * FollowLocks calls it.
 */
#include "ui/kit/UIDynamicTab.h"

#include <algorithm>

#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "platform/text/Format.h"
#include "rules/texts/ContentsTexts.h"
#include "ui/kit/FollowLocks.h"
#include "ui/message/Messages.h"

UIDynamicTab::UIDynamicTab(Node* parent, const char* name) : Tabs(parent, name) {
    ui::FollowLocks(*this, [this] { LockCheckEvent(); });
    // Silenced, because each tab brings its own sound, played below; a number of 0 there plays
    // none.
    SetSound(0);
    OnSelect([this](int position) {
        if (uint32_t sound = infos[size_t(position)].TabClickSoundTid) ui::PlaySound(sound);
        Tap(position);
    });
}

std::vector<Record_DyanmicTabInfo> UIDynamicTab::CreateDynamicTapInfoList(const std::vector<std::string>& names) {
    std::vector<Record_DyanmicTabInfo> infos;
    // The size before adding is the index, so the names get 0, 1, 2 in order.
    for (const auto& name : names) infos.push_back({.TabName = name, .Index = int(infos.size())});
    return infos;
}

std::vector<Record_DyanmicTabInfo> UIDynamicTab::CreateDynamicTapInfoList(
    const std::vector<std::pair<std::string, eContentsType>>& contents) {
    std::vector<Record_DyanmicTabInfo> infos;
    for (const auto& [name, type] : contents)
        infos.push_back({.TabName = name, .Index = int(infos.size()), .contentsType = type});
    return infos;
}

void UIDynamicTab::Build(std::vector<Record_DyanmicTabInfo> to, platform::Callback<void(int)> action, bool overlap) {
    infos = std::move(to);
    callBack = std::move(action);
    tellsAgain = overlap;
    std::vector<std::string> names;
    for (const auto& info : infos) names.push_back(info.TabName);
    // Taken before SetNames changes the count. Only tabs beyond it get a handler: going from 3 to
    // 5 wires positions 3 and 4, as the first three have theirs already.
    const int known = std::min(Count(), int(names.size()));
    SetNames(names);
    for (int position = known; position < Count(); ++position)  // a press on the open one counts, too: Tap decides
        (*this)[position].OnClick([this, position] { Select(position); });
    LockCheckEvent();
}

void UIDynamicTab::OnInit(std::vector<Record_DyanmicTabInfo> to, platform::Callback<void(int)> action, int selectIndex,
                          bool isTabOverlapClickCall) {
    // Forgotten first, or a tab with the same index as before would count as already open and the
    // callback might not be told.
    selectedIndex = kNone;
    Build(std::move(to), std::move(action), isTabOverlapClickCall);
    // Goes through the same lock check as a press, so when that tab is locked none is selected and
    // the callback stays silent.
    if (!infos.empty()) Tap(std::max(0, PositionOf(selectIndex)));
}

void UIDynamicTab::OnInitNonFirstSelect(std::vector<Record_DyanmicTabInfo> to, platform::Callback<void(int)> action,
                                        bool isTabOverlapClickCall) {
    Build(std::move(to), std::move(action), isTabOverlapClickCall);
    // Keeps the former index if a new tab has it, even at another position; otherwise none is
    // selected.
    SelectSilent(PositionOf(selectedIndex));
}

// Gives the first match or -1, so a second tab with the same index would never be found.
int UIDynamicTab::PositionOf(int index) const {
    auto found = std::ranges::find(infos, index, &Record_DyanmicTabInfo::Index);
    return found == infos.end() ? -1 : int(found - infos.begin());
}

ui::Button* UIDynamicTab::GetDynamicItemByIndex(int index) {
    int position = PositionOf(index);
    return position < 0 ? nullptr : &(*this)[position];
}

// Hidden, locked or open, as the content's row says. A locked one tells beside its name what opens it.
void UIDynamicTab::LockRefresh(int position) {
    const Record_DyanmicTabInfo& info = infos[size_t(position)];
    ui::Button& tab = (*this)[position];
    // Counts only without a content; with one, the content's state replaces it below.
    bool isLocked = ports::CharacterLevel() < info.openConditionLv;
    std::string condition;
    if (info.contentsType == eContentsType::None) {
        tab.SetActive(true);
        if (isLocked) condition = platform::Format("Lv.{0:N0}", info.openConditionLv);
    } else {
        auto state = GameCoreGroupLowData::GetContentsStateByContentsType(info.contentsType);
        tab.SetActive(state != eContentsOpenState::Hide);
        isLocked = state != eContentsOpenState::Open;
        if (isLocked) condition = UILogic::GetContentsLimitLocale(info.contentsType);
    }
    tab.SetGrey(isLocked);
    // The condition is joined to a copy: TabName stays plain, or each redraw would add another.
    // Quests with a level of 30 reads Quests Lv.30, the level in smaller type.
    tab.Set(condition.empty() ? info.TabName : info.TabName + "  <size=12>" + condition + "</size>");
}

// Redraws through LockRefresh, so a locked tab keeps its condition. The position must be that of
// an existing info.
void UIDynamicTab::SetTabText(int position, std::string_view text) {
    infos[size_t(position)].TabName = text;
    LockRefresh(position);
}

void UIDynamicTab::LockCheckEvent() {
    for (int position = 0; position < int(infos.size()); ++position) LockRefresh(position);
}

void UIDynamicTab::Tap(int position) {
    const Record_DyanmicTabInfo& info = infos[size_t(position)];
    SelectSilent(PositionOf(selectedIndex));  // until it is clear that the tapped one is open
    // Where there is a content, its own check below decides and the level is ignored.
    if (info.contentsType == eContentsType::None && ports::CharacterLevel() < info.openConditionLv) {
        UIMgr::ShowToastMessage(eToastType::Type_Error, platform::Format("Lv.{0:N0}", info.openConditionLv));
        return;
    }
    if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(info.contentsType, true)) OnTabImageEnable(info.Index);
}

void UIDynamicTab::OnTabImageEnable(int index) {
    int position = PositionOf(index);
    if (position < 0 || (index == selectedIndex && !tellsAgain)) return;
    selectedIndex = index;
    SelectSilent(position);
    // Told last, so PrevIndex() already gives the new index inside the callback.
    if (callBack) callBack(index);
}

void UIDynamicTab::SelectSilent(int position) {
    const bool isThere = position >= 0 && position < int(infos.size());
    // Keeps the tab's index, not its position, so the choice can be found again after a rebuild in
    // another order.
    selectedIndex = isThere ? infos[size_t(position)].Index : kNone;
    Tabs::SelectSilent(position);
}

void UIDynamicTab::SetTabSelectByIdx(int position) {
    if (position >= 0 && position < int(infos.size())) Tap(position);
}
void UIDynamicTab::SetTabOnEnableTab(int position, bool on) {
    if (position >= 0 && position < int(infos.size())) (*this)[position].SetSelected(on);
}
// The callback hears of it only when the tabs were built to tell again. With none selected, the
// position is -1 and nothing happens.
void UIDynamicTab::SetTabPrevIndexSelect() { SetTabSelectByIdx(PositionOf(selectedIndex)); }

void UIDynamicTab::CreateRedDotObjects(const std::vector<std::vector<eReddotContentsType>>& contents,
                                       const std::vector<std::vector<uint64_t>>& values) {
    // Lists for another number of tabs are ignored as a whole.
    if (contents.size() == infos.size()) InitRedDotObjects(contents, values);
}

void UIDynamicTab::CreateRedDotObjectsSub(const std::vector<std::vector<eReddotContentsType>>& contents,
                                          const std::vector<std::vector<uint64_t>>& values) {
    if (contents.size() != infos.size() || values.size() != infos.size()) return;
    for (size_t tab = 0; tab < infos.size(); ++tab)
        UIMgr::CreateRedDotObjectsSub(&(*this)[int(tab)], contents[tab], values[tab]);
}

void UIDynamicTab::InitRedDotObjects(const std::vector<std::vector<eReddotContentsType>>& contents,
                                     const std::vector<std::vector<uint64_t>>& values) {
    if (contents.size() != values.size() || contents.size() > infos.size()) return;
    for (size_t tab = 0; tab < infos.size(); ++tab) {
        // Two lists on five tabs leave the last three with empty ones.
        const bool has = tab < contents.size();
        UIMgr::CreateReddotObject(&(*this)[int(tab)], has ? contents[tab] : std::vector<eReddotContentsType>(),
                                  has ? values[tab] : std::vector<uint64_t>());
    }
}
