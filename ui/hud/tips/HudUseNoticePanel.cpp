/*
 * Shows the listed tips as rows that lead to a window or dismiss the tip. The panel keeps no tips
 * of its own: it reads them from the tips functions at each refresh, and TipsUpdate asks for the
 * next one.
 */
#include "ui/hud/tips/HudUseNoticePanel.h"

#include "client/model/Model.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/ContentsTipAlertTable.h"
#include "ui/framework/actions/OpenContent.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/hud/menu/HudPopups.h"

static PanelFactory<HudUseNoticePanel> factory;

void HudUseNoticeSlot::Init(eContentsTipType tip) {
    text.Set(tips::TextOf(tip));
    // The callbacks hold the tip itself, not the slot, and are set anew at each Init, since a slot
    // can be filled with another tip.
    moveBtn.OnClick(40003, [tip] {
        const auto* row = GameCoreGroupLowData::GetContentsTipAlertDataByTipType(tip);
        // Comes before the window opens, as it could otherwise close that very window.
        DisableHudPopup();
        if (row) UIQuestHelper::OpenUIPanelType(row->OpenUIPanelType);
        UIMgr::Close<HudUseNoticePanel>();
    });
    deleteBtn.OnClick(40003, [tip] { tips::Dismiss(tip); });
}

void HudUseNoticePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(40002, [this] { Close(); });
    deleteBtn.OnClick(40024, tips::DismissAll);
    // Set silently, so that loading the stored choice doesn't save it again and send TipsUpdate.
    viewToggle.SetOnSilent(SettingDataSet::GetSettingPanelData().useNociceData.IsSimpleMode);
    viewToggle.OnChange(40001, [](bool on) {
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
    scrollView.SetScrollItems(
        int(listed.size()), [listed](int index, HudUseNoticeSlot& slot) { slot.Init(listed[size_t(index)]); }, false);
}

void HudUseNoticePanel::OnPanelDisable() {
    // Tips are marked as seen when the panel goes away, not when it opens.
    tips::MarkSeen();
    UIBasePanel::OnPanelDisable();
}
