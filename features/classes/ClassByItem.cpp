/*
 * Leads through a class change that is paid for with an item, in three windows that follow one
 * another. UIClassChangePanel picks the target, UISkillExtractPanel hands back the skills to give
 * up through a callback, and UIClassChangeLast gathers both into a Choice and sends them with
 * ChangeIdentity. Nothing is sent before that last OK, so cancelling earlier changes nothing. In
 * the first two windows LateInit gathers the rows and Refresh draws them.
 */
#include "features/classes/ClassByItem.h"

#include <algorithm>
#include <map>

#include "client/model/character/Skills.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/SpendItem.h"
#include "ui/actions/UseItem.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIClassChangePanel> classFactory;
static PanelFactory<UIClassChangeNoticePanel> noticeFactory;
static PanelFactory<UISkillExtractPanel> skillFactory;
static PanelFactory<UIClassChangeLast> lastFactory;

// Gives an empty name when there is no row for the tid.
static std::string_view NameOf(uint32_t characterTid) {
    const CharacterTable* row = GetCharacterByTid(characterTid);
    return row ? GetLocaleByTid(row->ClassName) : std::string_view();
}

// What the skills bring, a cell for each item.
static void ShowRewards(ui::Text& text, const char* textKey, RondoRect<InvenObject>& list,
                        const UISkillExtractPanel::Skills& skills) {
    // Summed by item, so that skills that bring the same item share one cell. If one skill gives 3
    // of an item and another 5, the cell shows 8. The map also puts the cells in order of tid.
    std::map<uint32_t, uint64_t> sum;
    for (const Skill_InfoTable* skill : skills)
        for (size_t i = 0; i < skill->ClassTypeChangeReward.size(); ++i)
            sum[skill->ClassTypeChangeReward[i]] += skill->ClassTypeChangeRewardCnt.Get(i);
    std::vector<InvenSlotData> items;
    uint64_t all = 0;
    for (const auto& [tid, count] : sum) {
        items.emplace_back(tid, count);
        // The text tells the total over all items, so 8 of one and 2 of another read as 10.
        all += count;
    }
    // Taken before items is moved into the lambda below, which leaves the vector without its
    // contents. With no rewards, the text and the list are both hidden.
    const int count = int(items.size());
    text.SetActive(count);
    text.Set(GetLocaleFormatByTid(textKey, all));
    list.SetActive(count);
    list.SetScrollItems(count,
                        [items = std::move(items)](int at, InvenObject& cell) { cell.Explain(items[size_t(at)]); });
}

// ---- the class

void UIClassChangePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnOk(); });
    cautionBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIClassChangeNoticePanel>(); });
}

void UIClassChangeNoticePanel::AwakeInit() {
    cautionTitleText.SetRole(Role::Heading);
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

void UIClassChangePanel::LateInit(uint32_t characterTid, uint32_t itemTid) {
    currentTid = characterTid;
    useItemTid = itemTid;
    currentClass.Set(NameOf(characterTid));
    // Cleared first, so that no choice or candidate from an earlier opening remains and OK starts
    // out disabled.
    changeTargetCharacterTid = 0;
    candidates.clear();
    // ChangeableClassType holds class types, not tids, so each is looked up by type. Types without
    // a row are left out, and candidates therefore holds no null.
    if (const CharacterTable* row = GetCharacterByTid(characterTid))
        for (const uint32_t type : row->ChangeableClassType)
            if (const CharacterTable* other = GetCharacterByClassType(type)) candidates.push_back(other);
    // With something to choose from, the notice opens on top at once. Otherwise the player is
    // refused and this window closes again.
    if (!candidates.empty()) return void(UIMgr::OpenPanel<UIClassChangeNoticePanel>());
    UIMgr::Refuse(said::NotAtTheMoment);
    Close();
}

void UIClassChangePanel::Refresh() {
    // A target of 0 means that nothing is chosen yet, and OK stays disabled until a card is
    // pressed.
    okBtn.SetInteractable(changeTargetCharacterTid);
    classes.SetScrollItems(
        int(candidates.size()),
        [this](int at, UIClassChangeTabSlot& slot) {
            const CharacterTable& row = *candidates[size_t(at)];
            slot.SetData(row, row.TID == changeTargetCharacterTid, row.TID == currentTid);
            // The tid is captured by value and drawn again through Refresh, which moves the
            // selection frame and enables OK.
            slot.button.OnClick(ui::Sound::Tab, [this, tid = row.TID] {
                changeTargetCharacterTid = tid;
                Refresh();
            });
        },
        false);
}

void UIClassChangePanel::OnOk() {
    if (ports::GetMainPlayer().isInBattle)  // it may be over by the last step, which asks again
        UIMgr::Refuse(said::NoClassChangeInBattle);
    // The callback runs when the skills window is confirmed. It reads the item, the current class
    // and the target from this panel at that moment and passes them on with the skills.
    UIMgr::OpenPanel<UISkillExtractPanel>(
        currentTid, platform::Bound<void(const UISkillExtractPanel::Skills&)>{
                        this, [this](const auto& skills) {
                            UIMgr::OpenPanel<UIClassChangeLast>(
                                UIClassChangeLast::Choice{useItemTid, currentTid, changeTargetCharacterTid, skills});
                        }});
}

// ---- the skills

void UISkillExtractPanel::AwakeInit() {
    extractClassSkillText.SetRole(ui::Role::Message);  // two long names
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        // All or nothing: the toggle gives up every learned skill in the list or none. An empty
        // choice still leads on to the last window.
        const Skills chosen = selectAllToggle.IsOn() ? learned : Skills();
        Close();
        done(chosen);
    });
    // The icons and the reward sum both depend on the toggle, so a change redraws both.
    selectAllToggle.OnChange(ui::Sound::Toggle, [this](bool) { Refresh(); });
}

void UISkillExtractPanel::LateInit(uint32_t characterTid, platform::Bound<void(const Skills&)> to) {
    done = std::move(to);
    listed.clear();
    learned.clear();
    std::vector<const CharacterTable*> second;
    if (const CharacterTable* row = GetCharacterByTid(characterTid))
        for (const CharacterTable* each : GetCharacterByClassGroup(row->ClassGroup))
            if (each->ClassGrade == 2) second.push_back(each);
    if (second.size() < 2) return Close();
    // Sorted by TID, so that the two names come in a fixed order.
    std::ranges::sort(second, {}, &CharacterTable::TID);
    extractClassSkillText.Set(GetLocaleFormatByTid("ClassTypeChange_0008", GetLocaleByTid(second[0]->ClassName),
                                                   GetLocaleByTid(second[1]->ClassName)));
    for (const Skill_InfoTable* skill : GetSkillInfoByIsRewardOnOff(true)) {
        // UseConditionClass is a set of class bits, and a skill stays if it has the bit of either
        // class. A SkillID that is already listed is not taken again.
        if (!(skill->UseConditionClass & (second[0]->ClassType | second[1]->ClassType)) ||
            std::ranges::count(listed, skill->SkillID, &Skill_InfoTable::SkillID))
            continue;
        const auto* owned = NetData::GetSkillInfo(skill->SkillID);
        // Skills have a row for a level, and one is picked: the level the character has, or level
        // 1 if the skill is not learned. For a skill learned at level 3, the rows of levels 1 and
        // 2 are skipped.
        if (skill->SkillLevel != (owned ? uint32_t(owned->SkillLevel) : 1)) continue;
        listed.push_back(skill);
        // Unlearned skills are listed to be seen, but only learned ones can be given up or counted
        // for rewards.
        if (owned) learned.push_back(skill);
    }
    // The toggle starts on if there is anything to give up. Otherwise it is off and locked, and OK
    // passes on an empty list.
    selectAllToggle.SetInteractable(!learned.empty());
    selectAllToggle.SetOnSilent(!learned.empty());
    extractSkillNoti.SetKey(learned.empty() ? "ClassTypeChange_0011" : "ClassTypeChange_0012");
}

void UISkillExtractPanel::Refresh() {
    const bool isOn = selectAllToggle.IsOn();
    skillList.SetScrollItems(
        int(listed.size()),
        [this, isOn](int at, UISkillIcon& icon) {
            const Skill_InfoTable* skill = listed[size_t(at)];
            const bool isLearned = std::ranges::count(learned, skill);
            icon.Init_View(skill->TID);
            ui::ItemFace face = icon.Face();
            face.unusable = !isLearned;
            face.chosen = isLearned && isOn;
            face.note = GetLocaleByTid(!isLearned ? "ClassTypeChange_0013" : isOn ? "ClassTypeChange_0014" : "");
            // A learned skill that is not chosen carries no note.
            if (isLearned && !isOn) face.note.clear();
            icon.Set(std::move(face));
        },
        false);
    ShowRewards(rewardText, "ClassTypeChange_0015", rewardList, isOn ? learned : Skills());
}

// ---- the last word

void UIClassChangeLast::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnOk(); });
}

void UIClassChangeLast::LateInit(Choice to) {
    choice = std::move(to);
    currentClassText.Set(platform::Format("{0} > {1}", NameOf(choice.currentTid), NameOf(choice.targetTid)));
    ShowRewards(rewardText, "ClassTypeChange_0107", rewardList, choice.skills);
}

void UIClassChangeLast::OnOk() {
    uint64_t target = 0;
    // The item is checked again here, since time has passed in the windows before. If the check
    // fails, nothing is sent and the window stays open.
    if (!UILogic::Passes(UILogic::OnTryUseStackItem(choice.itemTid, target, false))) return;
    std::vector<uint32_t> skills;
    // The request carries the TIDs of the rows, which stand for a skill at its level, rather than
    // SkillIDs.
    for (const Skill_InfoTable* skill : choice.skills) skills.push_back(skill->TID);
    UILogic::ChangeIdentity(choice.itemTid, {.characterTid = choice.targetTid, .extractedSkills = std::move(skills)});
}
