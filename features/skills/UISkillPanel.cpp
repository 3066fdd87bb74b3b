/*
 * Lists the skills of a class, or those lent by souls, under tabs, and leads on to their details,
 * timer and enchanting. LateInit settles the group and its tabs first; ShowSkills then builds
 * rows, which the cells and the methods for the chosen skill read by index or id. Events redraw
 * the list through Refresh, and the choice survives that because selectSkillID is an id and not an
 * index. An open enchant panel changes what a press on a row does, and this window can't close
 * until that one has.
 */
#include "features/skills/UISkillPanel.h"

#include <algorithm>

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/presets/Presets.h"
#include "client/model/presets/QuickSlots.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "features/skills/UISkillEnchantPanel.h"
#include "features/skills/UISkillTimerPanel.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/TraitPoints.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Classes.h"
#include "ui/kit/QuickSlotRoom.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TabLeftIconSlot.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using GameCoreGroupLowData::GetLocaleByTid;
using projectvosk_enum::ePresetType;
using UILogic::Ask;

class CharacteristicPanel;
class UIBuffPanel;

static PanelFactory<UISkillPanel> factory;

// Class tabs go by a single bit each, and the tabs of souls by values from kPolymorphSouls up; the
// comparisons with kPolymorphSouls further down rely on that order.
static constexpr std::pair<uint32_t, const char*> kClassNames[] = {{1, "SkillList_0002"},
                                                                   {2, "SkillList_0005"},
                                                                   {4, "SkillList_0008"},
                                                                   {8, "SkillList_0011"},
                                                                   {32, "SkillList_0003"},
                                                                   {64, "SkillList_0004"},
                                                                   {128, "SkillList_0006"},
                                                                   {256, "SkillList_0007"},
                                                                   {512, "SkillList_0009"},
                                                                   {1024, "SkillList_0010"},
                                                                   {2048, "SkillList_0012"},
                                                                   {4096, "SkillList_0013"},
                                                                   {SkillList::kPolymorphSouls, "SkillList_0014"},
                                                                   {SkillList::kPetSouls, "SkillList_0015"}};

static std::string NameOfTab(uint32_t tab) {
    const auto found = std::ranges::find(kClassNames, tab, &std::pair<uint32_t, const char*>::first);
    // A tab without an entry gets an empty name.
    return found == std::end(kClassNames) ? std::string() : std::string(GetLocaleByTid(found->second));
}

UISkillPanel::UISkillPanel()
    : UIBasePanel({.form = Form::Window, .width = 584, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Centre}),
      characteristicBtn(this, "characteristicBtn", eContentsType::Characteristic, "ContentsMenu_147"),
      skillEnchant(this, "skillEnchant", eContentsType::SkillEnchant, "ContentsMenu_110") {}

void UISkillPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    skillEnchant.SetInit(ui::Sound::Press, [this] { OpenEnchant(); });
    characteristicBtn.SetInit(
        ui::Sound::Press,
        [this] {
            if (!UILogic::Passes(UILogic::MayOpen(eContentsType::Characteristic, {Ask::Content, Ask::Alive}))) return;
            // The enchant panel has to be gone before the next one opens, and this window closes
            // only if that one did open.
            if (EndEnchant() && UIMgr::OpenPanel<CharacteristicPanel>()) Close();
        },
        "CharacteristicPanel");
    classTransferInfo.OnClick(ui::Sound::Press, [this] {
        if (!UILogic::Passes(UILogic::MayOpen(0, {Ask::Alive}))) return;
        if (!EndEnchant()) return;
        UIMgr::Close<UIBuffPanel>();
        if (UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(group.classTid)) Close();
    });
    commonSkillInfoHelpBtn.OnClick(ui::Sound::Press, [this] {
        const bool isPet = Tab() == SkillList::kPetSouls;
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid(isPet ? "Pet_Help_001" : "Polymorph_Help_002"),
                                  GetLocaleByTid(isPet ? "Pet_Help_002" : "Polymorph_Help_003"));
    });
    ui::MarkForTutorial(*this, {.tag = "skillpanel_panel"});
    ui::MarkForTutorial(skillEnchant, {.button = "Skillpanel_Btn_SkillEnchant", .tag = "skillpanel_btn_skillenchant"});

    RefreshOn(events::RefreshSkillPanel, events::SkillInfoUpdate, events::LevelUp, events::LevelDown);
    // New souls can open or close a tab, which Refresh doesn't redraw, so the tabs are shown anew
    // here. Before LateInit there are none.
    for (const auto* souls : {&events::PolymorphSoulUpdateByRedDot, &events::PetSoulUpdateByRedDot})
        Listen(*souls, [this] {
            if (!tabs.empty()) ShowTabs();
            RefreshLater();
        });
    // Once a quick slot has been filled or changed, the choice is dropped along with its details.
    Listen(events::QuickSlotRegistUpdate, [this] { Unselect(); });
    Listen(events::BuffAddEventName, [this](uint32_t ability, uint64_t) {
        // Only abilities that the present rows watch matter, so other buffs don't rebuild the
        // list.
        if (std::ranges::count(rows.watched, ability)) RefreshLater();
    });
    Listen(events::PresetEvent, [this](ePresetType kind) { SoulsChanged(kind); });
    Listen(events::ShowFirstForTutorial, [this](uint64_t id) { SetFirstSkill(uint32_t(id)); });
}

void UISkillPanel::LateInit(SkillView to) {
    view = to;
    // Without a class in the view, one's own character decides.
    group = SkillList::Group::Of(view.classTid ? view.classTid : NetData::GetCharInfoCharacterTid());
    if (!group.own) return Close();
    tabs = group.Tabs();
    // The names stay empty, as ShowTabs draws icons instead; it needs the tabs made here.
    classTab.SetNames(std::vector<std::string>(tabs.size()), [this](int index) { SelectTab(index); });
    selectSkillID = 0;
    const auto wanted = std::ranges::find(tabs, group.own);
    // A tab of 0 counts as none given and leads to the group's own class. Others are clamped: 9
    // among five tabs becomes 4.
    tab = view.tab ? std::clamp(view.tab, 0, int(tabs.size()) - 1) : int(wanted - tabs.begin());
    // Silent, because SelectTab would show the skills once more and could refuse.
    classTab.SelectSilent(tab);
    ShowTabs();
    ShowSkills();
    ShowCombatPower(true);
    skillScroll.ScrollToStart();
    // Looked up only now, since ShowSkills has just filled rows. A skill that isn't in this tab
    // leaves the list at its start.
    const auto seen =
        std::ranges::find_if(rows.skills, [&](const auto& skill) { return skill.row->TID == view.skillTid; });
    if (seen != rows.skills.end()) skillScroll.ScrollToCell(int(seen - rows.skills.begin()));
}

// Other classes' tabs look closed, but can be read.
void UISkillPanel::ShowTabs() {
    for (int each = 0; each < classTab.Count(); ++each) {
        const uint32_t type = tabs[size_t(each)];
        const bool isOfSouls = type >= SkillList::kPolymorphSouls;
        // The tabs of souls are closed while they lend no skill; of the class tabs, the first and
        // the group's own are open.
        const bool isClosed = isOfSouls ? SkillList::SoulSkills(type).empty() : each && type != group.own;
        TabLeftIconSlot::Of(classTab[each]).Init(type, isClosed);
        auto ids = SkillList::IdsOf(group, type);
        if (ids.empty()) ids = {~0ull};  // without any it would tell of all
        UIMgr::CreateReddotObject(&classTab[each], {})
            ->Init({eReddotContentsType::Skill}, std::move(ids),
                   isOfSouls ? eCheckValueType::SubValue : eCheckValueType::TotalValue);
    }
}

void UISkillPanel::SelectTab(int to) {
    const uint32_t type = tabs[size_t(to)];
    const char* refusal = nullptr;
    if (type >= SkillList::kPolymorphSouls) {
        // Skills of souls aren't for enchanting, so their tabs can't be entered while that panel
        // is open.
        if (UIMgr::isOpenPanel<UISkillEnchantPanel>())
            refusal = "CommonUI_1940";
        else if (SkillList::SoulSkills(type).empty())
            refusal = type == SkillList::kPetSouls ? "CommonUI_1255" : "CommonUI_1254";
    }
    if (refusal) {
        // The control has already moved to the pressed tab; tab still holds the old one and puts
        // it back.
        classTab.SelectSilent(tab);
        return UIMgr::Say(refusal);
    }
    // Set before ShowSkills and ShowCombatPower, which both go by the current tab.
    tab = to;
    Unselect();
    ShowSkills();
    ShowCombatPower(true);
    skillScroll.ScrollToStart();
}

void UISkillPanel::Refresh() {
    // Refresh can be asked for before LateInit has made the tabs.
    if (tabs.empty()) return;
    ShowSkills();
    ShowCombatPower(false);
}

void UISkillPanel::ShowSkills() {
    skillClassTitleText.Set("[" + NameOfTab(Tab()) + "] " + std::string(GetLocaleByTid("SkillList_0001")));
    commonSkillInfoHelpBtn.SetActive(IsOfSouls());
    // A view for a class change is for reading only, so the ways to enchanting, traits and class
    // info are hidden.
    const bool isOwnClass = !IsOfSouls() && !view.isClassChange;
    classTransferInfo.SetActive(isOwnClass);
    skillEnchant.SetWanted(isOwnClass);
    characteristicBtn.SetWanted(isOwnClass);
    characteristicBtn.Set(characteristicBtn.IsOpen() ? platform::Format("{0} ({1})", GetLocaleByTid("CommonUI_0506"),
                                                                        SkillLogic::GetFreeTraitPoints())
                                                     : std::string(GetLocaleByTid("CommonUI_0506")));

    // This replaces the rows, so pointers and references into the old ones no longer hold.
    rows = SkillList::Of(group, Tab(), view.isClassChange);
    // Cells keep an index and read rows when they are drawn or pressed. Whoever reorders rows must
    // therefore refresh the cells, or a press would reach another skill than the one shown.
    skillScroll.SetScrollItems(
        int(rows.skills.size()),
        [this](int index, UISkillListSlot& slot) {
            const auto& skill = rows.skills[size_t(index)];
            slot.SetData(skill, skill.row->SkillID == selectSkillID);
            slot.slotSelectBtn.OnClick(ui::Sound::Select, [this, index] { Select(index); });
            slot.skillTimeBtn.OnClick(ui::Sound::Press, [this, index] { OpenTimer(index); });
            UIMgr::CreateReddotObject(&slot.skillIcon, {eReddotContentsType::Skill}, {skill.row->SkillID});
            if (!index) ui::MarkForTutorial(slot, {.tag = "skillpanel_firstslot"});
        },
        false);
}

void UISkillPanel::ShowCombatPower(bool withEffect) {
    uint64_t power = 0;
    // Souls count with the skills listed in their tab. For a class tab the sum runs over the
    // skills one owns, so it stays the same when another class is being read.
    if (IsOfSouls())
        for (const auto& skill : rows.skills) power += SkillLogic::GetSkillCombatPowerBySkillTID(skill.row->TID);
    else
        for (const auto& skill : NetData::GetSkillInfos())
            power += SkillLogic::GetSkillCombatPowerBySkillIDNLevelNClassType(skill->SkillTid, skill->SkillLevel,
                                                                              NetData::GetMyClassType());
    combatPower.Init(power, withEffect);
}

// ---- the chosen one

const SkillList::SkillSlotData* UISkillPanel::Selected() const {
    const auto found =
        std::ranges::find_if(rows.skills, [&](const auto& skill) { return skill.row->SkillID == selectSkillID; });
    return found == rows.skills.end() ? nullptr : &*found;
}

void UISkillPanel::Select(int index) {
    const SkillList::SkillSlotData& skill = rows.skills.at(size_t(index));
    const uint32_t id = skill.row->SkillID;
    ui::PickedForTutorial(id);
    ReddotMgr::RemoveReddotContentsValueSub(eReddotContentsType::Skill, id);
    if (auto enchant = UIMgr::GetPanel<UISkillEnchantPanel>(); enchant && enchant->isActiveObj()) {
        // Left before selectSkillID changes, so that the list goes on marking the skill being
        // enchanted.
        if (enchant->IsBusy()) return;
        // A second press on the same skill clears the choice, and the enchant panel is emptied
        // with it.
        selectSkillID = selectSkillID == id ? 0 : id;
        selectSkillID ? enchant->SetData(id) : enchant->ResetPanel();
        return skillScroll.RefreshCells();
    }
    // The second press closes the details only if they are still open; otherwise it shows them
    // again.
    if (selectSkillID == id && UIMgr::isOpenPanel<UISkillDetailedInfoPanel>()) return Unselect();
    Choose(index);
    UIMgr::OpenPanel<UISkillDetailedInfoPanel>(skill.row->TID);
}

void UISkillPanel::Choose(int index) {
    const Skill_InfoTable& row = *rows.skills.at(size_t(index)).row;
    selectSkillID = row.SkillID;
    // The quick slots learn of the chosen skill before the event makes them look at it.
    UIQuickSlotMgr::SetCurrentSelectItem(
        {.isValid = true, .gsn = row.TID, .quickslotType = projectvosk_enum::eQuickSlotItemType::QuickSlotType_Skill});
    EventListner::TriggerEvent(events::QuickSlotFlickerEffectUpdate);
    skillScroll.RefreshCells();
}

void UISkillPanel::Unselect() {
    selectSkillID = 0;
    // An empty item takes back what Choose set, and the event follows so that the quick slots
    // notice.
    UIQuickSlotMgr::SetCurrentSelectItem({});
    EventListner::TriggerEvent(events::QuickSlotFlickerEffectUpdate);
    UIMgr::Close<UISkillDetailedInfoPanel>();
    skillScroll.RefreshCells();
}

void UISkillPanel::OpenTimer(int index) {
    if (ports::IsTutorialActive() || view.isClassChange) return;
    Choose(index);
    // Choose leaves the details alone, so those of an earlier choice are closed here.
    UIMgr::Close<UISkillDetailedInfoPanel>();
    UIMgr::OpenPanel<UISkillTimerPanel>(rows.skills.at(size_t(index)));
}

bool UISkillPanel::EndEnchant() {
    UIMgr::Close<UISkillEnchantPanel>();
    // Close may be refused, so the answer comes from looking whether the panel is still open;
    // callers stop when it is.
    return !UIMgr::isOpenPanel<UISkillEnchantPanel>();
}

void UISkillPanel::OpenEnchant() {
    if (!UILogic::Passes(UILogic::MayOpen(eContentsType::SkillEnchant, {Ask::Content, Ask::Alive})) ||
        UIMgr::isOpenPanel<UISkillEnchantPanel>())
        return;
    // The details stand where the enchant panel will be.
    UIMgr::Close<UISkillDetailedInfoPanel>();
    const SkillList::SkillSlotData* skill = Selected();
    if (!skill && !rows.skills.empty()) {  // the first that can still grow
        const auto grows = std::ranges::find_if(rows.skills, [](const auto& each) {
            // At level 3, a table row of level 4 or more means the skill can grow. If none can,
            // the first in the list is taken.
            return std::ranges::any_of(GameCoreGroupLowData::GetSkillInfoByskillID(each.row->SkillID),
                                       [&](const Skill_InfoTable* row) { return row->SkillLevel > each.level; });
        });
        skill = grows == rows.skills.end() ? &rows.skills.front() : &*grows;
        // Marked in the list as well, so that both panels speak of the same skill.
        selectSkillID = skill->row->SkillID;
        skillScroll.RefreshCells();
    }
    UIMgr::OpenPanel<UISkillEnchantPanel>(selectSkillID);
}

void UISkillPanel::SetFirstSkill(uint32_t skillId) {
    const auto first =
        std::ranges::find_if(rows.skills, [=](const auto& skill) { return skill.row->SkillID == skillId; });
    if (first == rows.skills.end()) return;
    // Moves the one skill to the front and keeps the order of the rest: A B C D with C wanted
    // becomes C A B D. This lasts until ShowSkills fills rows again.
    std::rotate(rows.skills.begin(), first, first + 1);
    skillScroll.RefreshCells();
    skillScroll.ScrollToStart();
}

// Another preset of souls may lend nothing any more: then back to the class.
void UISkillPanel::SoulsChanged(ePresetType kind) {
    // Other kinds of preset don't change which skills the souls lend.
    if (kind != ePresetType::PresetType_PolymorphSoul && kind != ePresetType::PresetType_PetSoul) return;
    ShowTabs();
    // Not silent this time: SelectTab does the redrawing, so RefreshLater is needed only in the
    // other case.
    if (IsOfSouls() && SkillList::SoulSkills(Tab()).empty())
        classTab.Select(int(std::ranges::find(tabs, group.own) - tabs.begin()));
    else
        RefreshLater();
}

// ---- its life

void UISkillPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::SkillPanel);
}
void UISkillPanel::OnPanelDisable() {
    // Another panel may have put itself there in the meantime, and its entry must stay.
    if (*UIQuickSlotMgr::ShowingPanel == UIQuickSlotMgr::eShowingPanel::SkillPanel)
        UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::None);
    // Having had the list open counts as having seen its skills, so their badges go.
    ReddotMgr::AllRemoveContentsValueBySubValue(eReddotContentsType::Skill);
    UIBasePanel::OnPanelDisable();
}
void UISkillPanel::Close(float) {
    // While the enchant panel stays open this window does too, or a running attempt would lose the
    // list beside it.
    if (!EndEnchant()) return;
    UIMgr::Close<UISkillDetailedInfoPanel>();
    UIBasePanel::Close();
}
