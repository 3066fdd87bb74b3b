/*
 * Shows the options in tabs, one table entry for each, and rebuilds the visible list whenever
 * something in it may have changed. Selecting a tab leads through ShowTab to Refresh, which has
 * the tab's function make its lines anew and hands them to the scroll list. Close saves the
 * records, tells the others of the change, and shows a notice if graphic quality or shadows differ
 * from what was noted at the start.
 */
#include "features/settings/UISettingPanel.h"

#include "client/settings/SettingDataSet.h"
#include "features/settings/options/SettingTabs.h"
#include "gamedata/lookups/Locale.h"
#include "platform/window/Input.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

static PanelFactory<UISettingPanel> factory;

namespace {
struct Tab {
    const char* name;
    std::vector<OptionLine> (*lines)();
};
// The place in this table is the tab's number, as passed to ShowTab and kept in shownTab.
constexpr Tab kTabs[] = {{"Option_0003", BattleOptions}, {"Option_0004", ControlOptions},
                         {"Option_0005", GameOptions},   {"Option_0006", EnvironmentOptions},
                         {"Option_0007", NoticeOptions}, {"Option_0008", AccountOptions}};
}  // namespace

void UISettingPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    exitButton.OnClick(ui::Sound::Close, [this] { Close(); });
    std::vector<std::string> names;
    for (const Tab& tab : kTabs) names.emplace_back(GameCoreGroupLowData::GetLocaleByTid(tab.name));
    tabToggleGroup.SetNames(names, [this](int tab) { ShowTab(tab); });
    RefreshOn(events::OptionChanged);
    platform::Input::Listen({this, [this](const platform::InputEvent& event) {
                                 if (event.kind == platform::InputEvent::Kind::Resize) RefreshLater();  // it is shown
                             }});
    // Close compares with these two, so they are noted before the player can change anything here.
    const SettingEnvironmentData& screen = SettingDataSet::GetDefaultData().envData;
    qualityBefore = screen.graphicQual;
    shadowsBefore = screen.shadowEnable;
    tabToggleGroup.Select(0);
}

void UISettingPanel::ShowTab(int tab) {
    shownTab = tab;
    Refresh();
    optionList.ScrollToStart();
}

void UISettingPanel::Refresh() {
    lines = kTabs[shownTab].lines();
    // A line may open or close others.
    for (OptionLine& line : lines)
        if (line.kind != OptionLine::Kind::Share && line.kind != OptionLine::Kind::Heading)
            line = std::move(line).Then([this] { RefreshLater(); });
    optionList.SetScrollItems(
        int(lines.size()), [this](int index, UIOptionRow& row) { row.Show(lines[size_t(index)]); }, false);
}

void UISettingPanel::Close(float delayTime) {
    const SettingEnvironmentData& screen = SettingDataSet::GetDefaultData().envData;
    // The exchange hands back the old value and keeps the new one: if quality went from 2 to 3, it
    // gives 2, which differs from 3, so the notice is due and 3 is kept for the next comparison. A
    // panel that is not shown skips both.
    const bool isNoticeDue =
        isActiveObj() && (std::exchange(qualityBefore, screen.graphicQual) != screen.graphicQual ||
                          std::exchange(shadowsBefore, screen.shadowEnable) != screen.shadowEnable);
    if (isActiveObj()) SettingDataSet::SaveSettingPanelData();
    UIBasePanel::Close(delayTime);
    EventListner::TriggerEvent(events::OptionChanged);  // quick mode below shows some of them, too
    if (isNoticeDue) UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleByTid("Option_0421"), PopUpBtnStyle::OK);
}
