/*
 * Lets the player set which items, or which runes, are dismantled automatically. Each popup takes
 * a copy of the stored settings, shows it, and lets its toggles and sliders write straight into
 * that copy; only a confirmed, complete choice goes back to the store. The controls hold
 * references and pointers into the copy, so it may be given new contents but must stay in place
 * while the popup lives. Values are shown through the silent setters, so that showing them doesn't
 * count as a change by the player.
 */
#include "features/inventory/disposal/DisassembleSettings.h"

#include <algorithm>

#include "features/inventory/disposal/DisassemblePanelNew.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/items/ItemTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace InGameHelper;
using GameCoreGroupLowData::GetLocaleByTid;

// Static objects, one for each popup class; nothing else here mentions them by name.
static PanelFactory<UIDisassembleSettintPopup> factory;
static PanelFactory<UIRuneDisassembleSettintPopup> runeFactory;

// In the order of ItemTypeList: the entry at index n names the toggle whose stored number is n +
// 1.
static constexpr const char* kKinds[] = {"MakeItemMainCategory_100", "MakeItemMainCategory_200",
                                         "MakeItemMainCategory_300", "ContentsMenu_128", "CommonUI_0088"};
// An index, so crests are stored as number 4.
static constexpr int kCrests = 3;  // among them

// ---- ranges

RangeSliders::RangeSliders(ui::Node* parent, const char* name, const char* format, int least, int most, int step)
    : View(parent, name),
      min(this, "min", "CommonUI_1831"),
      max(this, "max", "CommonUI_1832"),
      format(format),
      step(step) {
    // The sliders count in steps, not in values. With 20 to 100 by 10 they run from 2 to 10, and
    // position 7 stands for 70. The range is set before the handlers are attached, so that this
    // can't reach Move while from and to are still null.
    for (End* end : {&min, &max}) end->slider.SetRange(float(least / step), float(most / step), true);
    // The handlers read from and to when they run, so Bind may point them elsewhere later.
    min.slider.OnChange([this](float value) { Move(from, value); });
    max.slider.OnChange([this](float value) { Move(to, value); });
}

// Neither pointer is owned. Both must be valid before a slider moves and for as long as this view
// is used.
void RangeSliders::Bind(int32_t* first, int32_t* last) {
    from = first;
    to = last;
    Show();
}

// Writes the moved end first, then drags the other one along if the two have crossed. With 40 to
// 60, moving the lower slider to position 8 stores 80 in from; as 80 > 60, to becomes 80 as well.
void RangeSliders::Move(int32_t* end, float value) {
    *end = int32_t(value) * step;
    // Which end moved is told by comparing addresses, not values, so the two pointers must differ.
    if (*from > *to) *(end == from ? to : from) = *end;
    // Both ends are shown again, since the other one may have been pushed.
    Show();
}

// Silent, otherwise showing a value would come back through Move. The slider gets the step, the
// text the real value: 70 gives position 7 and "Lv. 70".
void RangeSliders::Show() {
    const auto show = [this](End& end, int32_t value) {
        end.slider.SetValueSilent(float(value / step));
        end.endText.Set(platform::Format(format, value));
    };
    show(min, *from);
    show(max, *to);
}

// ---- what both popups do

// Number n of the toggles, from 1 on, is in the list while it is on.
template <class Toggles>
static void ShowChosen(Toggles& toggles, const std::vector<int32_t>& chosen) {
    // The count serves as a yes or no: a number that is missing gives 0, which is off.
    for (int at = 0; at < toggles.size(); ++at) toggles[at].SetOnSilent(std::ranges::count(chosen, at + 1));
}
template <class Toggles>
static bool AreAllOn(Toggles& toggles) {
    // A toggle that is not switched on, such as crests while that content is hidden, doesn't keep
    // "all" from being on.
    return std::ranges::all_of(toggles, [](const ui::Toggle& one) { return one.IsOn() || !one.IsSwitchedOn(); });
}
// Erasing first keeps a number from standing in the list twice, even if "on" is reported again.
// The list is in the order of choosing, not sorted.
static void Choose(std::vector<int32_t>& chosen, int number, bool on) {
    std::erase(chosen, number);
    if (on) chosen.push_back(number);
}
// Keeps the list in step with its toggles and, where there is one, the "all" toggle in step with
// both. The handlers keep references to the toggles and the list, so these must outlive them.
template <class Toggles>
static void ListenTo(Toggles& toggles, std::vector<int32_t>& chosen, ui::Toggle* all) {
    for (int at = 0; at < toggles.size(); ++at)
        toggles[at].OnChange(ui::Sound::Toggle, [&toggles, &chosen, all, at](bool on) {
            Choose(chosen, at + 1, on);
            // Silent, or setting "all" from a single toggle would switch all the others too.
            if (all) all->SetOnSilent(AreAllOn(toggles));
        });
    if (!all) return;
    // SetOn rather than the silent form: each toggle's own handler has to run to bring its number
    // into the list or out of it.
    all->OnChange(ui::Sound::Toggle, [&toggles](bool on) {
        for (ui::Toggle& one : toggles)
            if (one.IsSwitchedOn()) one.SetOn(on);
    });
}
// Grades are counted from 1, so the toggle at index 0 is named after grade 1.
static void NameGrades(auto& toggles) {
    for (int at = 0; at < toggles.size(); ++at) toggles[at].Set(ItemHelper::GetGradeName(uint32_t(at) + 1));
}
// The dismantling panel, if there is one, has to read the new settings before this popup goes.
static void Stored(UIBasePanel& popup) {
    if (DisassemblePanelNew* panel = UIMgr::GetPanel<DisassemblePanelNew>()) panel->RefreshUI();
    popup.Close();
}

// ---- of items

void UIDisassembleSettintPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    for (int at = 0; at < ItemTypeList.size(); ++at) ItemTypeList[at].Set(GetLocaleByTid(kKinds[at]));
    // Only a hidden content takes the toggle away; in other states, crests can be chosen.
    ItemTypeList[kCrests].SetActive(GameCoreGroupLowData::GetContentsStateByContentsType(eContentsType::Crest) !=
                                    eContentsOpenState::Hide);
    NameGrades(GradeList);
    // From here on a copy is edited, so cancelling needs no undoing.
    SettintData = DisassembleSettintDataSet::GetData();
    Show();
    // After Show, and bound to the lists inside SettintData, which later assignments to
    // SettintData keep in place.
    ListenTo(ItemTypeList, SettintData.listIdxItemType, &ItemTypeAll);
    ListenTo(GradeList, SettintData.listIdxGrade, &GradeAll);
    btnEquipSpecCheck.OnChange(ui::Sound::Toggle, [this](bool on) { SettintData.isSpecCheck = on; });
    btnExeptClassNotSpecCheck.OnChange(ui::Sound::Toggle,
                                       [this](bool on) { SettintData.isNotCheckExeptClassSpec = on; });
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnOk(); });
    Listen(events::OnTutorialDataSetting, [this](int32_t kind, int32_t grade) { OnTutorialDataSetting(kind, grade); });
    ui::MarkForTutorial(okBtn, {.button = "DisassembleSetting_BtnOk", .tag = "disassemblesetting_btnok"});
    ui::MarkForTutorial(ItemTypeList[2], {.tag = "disassemblesetting_checkboxacc"});
    ui::MarkForTutorial(ItemTypeList[kCrests], {.tag = "disassemblesetting_checkboxcrest"});
    ui::MarkForTutorial(grades, {.tag = "disassemblesetting_optioncenter"});
    ui::MarkForTutorial(powers, {.tag = "disassemblesetting_checkcombatpower"});
}

void UIDisassembleSettintPopup::Show() {
    ShowChosen(ItemTypeList, SettintData.listIdxItemType);
    ShowChosen(GradeList, SettintData.listIdxGrade);
    ItemTypeAll.SetOnSilent(AreAllOn(ItemTypeList));
    GradeAll.SetOnSilent(AreAllOn(GradeList));
    // The sliders write directly into SettintData; binding them again also redraws them.
    enchantRange.Bind(&SettintData.idxEnchantGradeMin, &SettintData.idxEnchantGradeMax);
    levelRange.Bind(&SettintData.idxItemLvMin, &SettintData.idxItemLvMax);
    btnEquipSpecCheck.SetOnSilent(SettintData.isSpecCheck);
    btnExeptClassNotSpecCheck.SetOnSilent(SettintData.isNotCheckExeptClassSpec);
}

void UIDisassembleSettintPopup::OnOk() {
    // An empty list of kinds or of grades is refused, and the popup stays open with the choice as
    // it was.
    if (SettintData.listIdxItemType.empty() || SettintData.listIdxGrade.empty()) return UIMgr::Refuse("CommonSMG_0036");
    DisassembleSettintDataSet::SetData(SettintData);
    Stored(*this);
}

// Replaces the whole choice with the defaults plus at most one kind and one grade; 0 means none of
// that sort. It changes only the copy, so the player still has to confirm.
void UIDisassembleSettintPopup::OnTutorialDataSetting(int32_t kind, int32_t grade) {
    SettintData = {};
    if (kind) SettintData.listIdxItemType.push_back(kind);
    if (grade) SettintData.listIdxGrade.push_back(grade);
    Show();
}

// ---- of runes

void UIRuneDisassembleSettintPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    NameGrades(GradeList);
    SettintData = RuneDisassembleSettintDataSet::GetData();
    Show();
    // There is no "all" toggle for runes, hence the null.
    ListenTo(GradeList, SettintData.listIdxGrade, nullptr);
    btnEquipSpecCheck.OnChange(ui::Sound::Toggle, [this](bool on) { SettintData.isSpecCheck = on; });
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnOk(); });
    // The event carries a kind as well, which has no meaning for runes and is dropped.
    Listen(events::OnTutorialDataSetting, [this](int32_t, int32_t grade) { OnTutorialDataSetting(grade); });
    ui::MarkForTutorial(okBtn, {.button = "DisassembleSetting_BtnOk", .tag = "disassemblerunesetting_btnok"});
    ui::MarkForTutorial(GradeList[0], {.tag = "disassemblerunesetting_normalcheckbox"});
}

void UIRuneDisassembleSettintPopup::Show() {
    ShowChosen(GradeList, SettintData.listIdxGrade);
    enchantRange.Bind(&SettintData.idxEnchantGradeMin, &SettintData.idxEnchantGradeMax);
    btnEquipSpecCheck.SetOnSilent(SettintData.isSpecCheck);
}

void UIRuneDisassembleSettintPopup::OnOk() {
    // Runes have no kinds to choose, so a grade alone is enough.
    if (SettintData.listIdxGrade.empty()) return UIMgr::Refuse("CommonSMG_0037");
    RuneDisassembleSettintDataSet::SetData(SettintData);
    Stored(*this);
}

// As with items: defaults plus one grade, or no grade for 0, and nothing is stored yet.
void UIRuneDisassembleSettintPopup::OnTutorialDataSetting(int32_t grade) {
    SettintData = {};
    if (grade) SettintData.listIdxGrade.push_back(grade);
    Show();
}
