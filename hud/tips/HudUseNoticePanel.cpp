/*
 * Shows the tips that are listed now, each with a button that leads to its window and one that
 * dismisses it. The panel keeps no list of its own: buttons change the shared tips or settings,
 * and the TipsUpdate event brings a refresh that reads them again.
 */
#include "hud/tips/HudUseNoticePanel.h"

#include "client/model/Model.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/ContentsTipAlertTable.h"
#include "hud/menu/HudPopups.h"
#include "ui/actions/OpenContent.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<HudUseNoticePanel> factory;

void HudUseNoticeSlot::Init(eContentsTipType tip) {
    text.Set(tips::TextOf(tip));
    // The handler outlives this call, so it keeps its own copy of the tip.
    moveBtn.OnClick(ui::Sound::Press, [tip] {
        const auto* row = GameCoreGroupLowData::GetContentsTipAlertDataByTipType(tip);
        DisableHudPopup();
        if (row) UIQuestHelper::OpenUIPanelType(row->OpenUIPanelType);
        UIMgr::Close<HudUseNoticePanel>();
    });
    deleteBtn.OnClick(ui::Sound::Press, [tip] { tips::Dismiss(tip); });
}

void HudUseNoticePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    deleteBtn.OnClick(ui::Sound::Select, tips::DismissAll);
    // Set before the change handler is attached, so that showing the saved value doesn't save it
    // again.
    viewToggle.SetOnSilent(SettingDataSet::GetSettingPanelData().useNociceData.IsSimpleMode);
    viewToggle.OnChange(ui::Sound::Toggle, [](bool on) {
        SettingDataSet::GetSettingPanelData().useNociceData.IsSimpleMode = on;
        SettingDataSet::SaveSettingPanelData();
        ::Tell(events::TipsUpdate);
    });
    RefreshOn(events::TipsUpdate);
}

void HudUseNoticePanel::Refresh() {
    const auto listed = tips::Listed();
    emptyText.SetActive(listed.empty());
    deleteBtn.SetInteractable(!listed.empty());
    // The list is copied into the callback, which therefore doesn't depend on this function's
    // local variable.
    scrollView.SetScrollItems(
        int(listed.size()), [listed](int index, HudUseNoticeSlot& slot) { slot.Init(listed[size_t(index)]); }, false);
}

void HudUseNoticePanel::OnPanelDisable() {
    tips::MarkSeen();
    UIBasePanel::OnPanelDisable();
}
