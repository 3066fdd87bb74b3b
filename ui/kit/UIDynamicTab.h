#pragma once
#include <climits>

#include "gamedata/Types.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/Tabs.h"

// One tab: its caption, the number by which it is known, and what opens it.
struct Record_DyanmicTabInfo {
    std::string TabName;
    int Index = 0;
    eContentsType contentsType = eContentsType::None;
    uint32_t openConditionLv = 0;  // without a content: the character's level; 0 is always open
    uint32_t TabClickSoundTid = ui::Sound::Tab;
};

// Tabs that may be locked until the character has come far enough. A tap on a locked one tells what is missing.
//
//     tabs.OnInit(UIDynamicTab::CreateDynamicTapInfoList({"Quests", "Missions"}), [this](int index) { Show(index); });
class UIDynamicTab : public ui::Tabs {
public:
    static constexpr int kNone = INT_MIN;

    UIDynamicTab(Node* parent, const char* name);
    UIDynamicTab(Node& parent, const char* name) : UIDynamicTab(&parent, name) {}

    static std::vector<Record_DyanmicTabInfo> CreateDynamicTapInfoList(const std::vector<std::string>& names);
    static std::vector<Record_DyanmicTabInfo> CreateDynamicTapInfoList(
        const std::vector<std::pair<std::string, eContentsType>>& contents);

    // Builds the tabs and taps one, the first when none has that index.
    void OnInit(std::vector<Record_DyanmicTabInfo> infos, platform::Callback<void(int index)> action,
                int selectIndex = -1, bool isTabOverlapClickCall = false);
    void OnInitNonFirstSelect(std::vector<Record_DyanmicTabInfo> infos, platform::Callback<void(int index)> action,
                              bool isTabOverlapClickCall = false);

    int PrevIndex() const { return selectedIndex; }  // of the one that is on; kNone without one
    void OnTabImageEnable(int index);                // selects the one with that index
    void SelectSilent(int position);                 // the same without telling; -1 for none
    void SetTabSelectByIdx(int position);            // taps it
    void SetTabPrevIndexSelect();                    // taps the one that is on again
    ui::Button* GetDynamicItemByIndex(int index);
    void SetTabText(int position, std::string_view text);
    void SetTabInteractable(int position, bool on) { (*this)[position].SetInteractable(on); }
    void SetTabOnEnableTab(int position, bool on);  // only looks on or off
    void LockCheckEvent();

    // One list for each tab.
    void CreateRedDotObjects(const std::vector<std::vector<eReddotContentsType>>& contents,
                             const std::vector<std::vector<uint64_t>>& values);
    // Only those with values.
    void CreateRedDotObjectsSub(const std::vector<std::vector<eReddotContentsType>>& contents,
                                const std::vector<std::vector<uint64_t>>& values);
    // The first tabs get these, all others none.
    void InitRedDotObjects(const std::vector<std::vector<eReddotContentsType>>& contents,
                           const std::vector<std::vector<uint64_t>>& values);

private:
    void Build(std::vector<Record_DyanmicTabInfo> infos, platform::Callback<void(int)> action, bool overlap);
    void Tap(int position);
    void LockRefresh(int position);
    int PositionOf(int index) const;

    std::vector<Record_DyanmicTabInfo> infos;
    platform::Callback<void(int)> callBack;
    int selectedIndex = kNone;
    bool tellsAgain = false;
};
