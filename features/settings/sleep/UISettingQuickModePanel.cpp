/*
 * Shows a short list of options in two groups, with the gold and the buttons to the full settings
 * and to the sleep screen. The option lines are made once in AwakeInit, each with a callback to
 * Save, and Refresh deals them out to the two lists by position. Save writes at once or after a
 * short rest, depending on the kind of line, and closing the panel writes whatever is still
 * waiting.
 */
#include "client/model/Model.h"
#include "client/model/items/Items.h"
#include "client/settings/SettingDataSet.h"
#include "features/settings/options/SettingTabs.h"
#include "features/settings/options/UIOptionRow.h"
#include "features/settings/sleep/LiftCurtain.h"
#include "rules/texts/CountTexts.h"
#include "startup/sound/SoundMgr.h"
#include "ui/doors/Settings.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/PanelFactory.h"
#include "world/HudPorts.h"

class UISettingSleepModePanel;

// What one changes most while the character hunts by itself, and the way into the sleep. Each change is written down at
// once.
class UISettingQuickModePanel : public UIBasePanel {
public:
    ui::Text TitleText{this, "TitleText", "CommonUI_1512"};
    ui::Text moneyText{this, "moneyText"};
    ui::Button CloseButton{this, "closeBtn"};
    ui::Section care{this, "care", "Option_0004"}, manner{this, "manner", "Option_0003"};
    RondoVerticalRect<UIOptionRow> careList{care, "careList"}, mannerList{manner, "mannerList"};
    ui::Button settingBtn{this, "settingBtn", "Option_0002"};
    ui::Button sleepBtn{this, "sleepBtn", "Option_0212"};

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        sleepBtn.SetRole(Role::Primary);
        settingBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UISettingPanel>(); });
        sleepBtn.OnClick(ui::Sound::Press, [this] {
            // The sleep screen is opened before this panel closes, and the curtain is asked for
            // last.
            UIMgr::OpenPanel<UISettingSleepModePanel>();
            Close();
            LiftCurtain(1);
        });
        RefreshOn(NetData::GoodsChangeEvent, events::OptionChanged);
        Listen(events::SleepModeBattleActive, [this] {
            Close();
            LiftCurtain();
        });
        lines = QuickOptions();
        for (OptionLine& line : lines) {
            // Share lines send many changes while they are dragged, so they take the delayed way
            // through Save.
            const bool isShare = line.kind == OptionLine::Kind::Share;
            line = std::move(line).Then([this, isShare] { Save(isShare); });
        }
    }
    void LateInit() {
        // Just the first LateInit of this object closes the other panels; the exchange clears the
        // flag in the same step.
        if (std::exchange(isFirst, false)) UIMgr::PanelsAllCloseExceptionSleepMode();
    }
    void OnPanelEnable() override {
        UIBasePanel::OnPanelEnable();
        SoundMgr::instance()->RemoveLayers({eSoundLayer::BGM});  // full panels give it back
    }
    void OnPanelDisable() override {
        // Catches a slider's change whose delay has not run out when the panel goes.
        SettingDataSet::SaveChanges();
        UIBasePanel::OnPanelDisable();
    }
    void Refresh() override {
        moneyText.Set(StringHelper::GetCountToString(GoodsInfo::CP()));
        // The manner lines are the last five: of 12 lines, 0 to 6 go to care and 7 to 11 to
        // manner.
        const int careLines = int(lines.size()) - kMannerLines;
        const auto show = [this](RondoVerticalRect<UIOptionRow>& list, int first, int count) {
            list.SetScrollItems(
                count, [this, first](int index, UIOptionRow& row) { row.Show(lines[size_t(first + index)]); }, false);
        };
        show(careList, 0, careLines);
        show(mannerList, careLines, kMannerLines);
    }

private:
    // Must agree with the number of manner lines at the end of QuickOptions, which has to give at
    // least this many.
    static constexpr int kMannerLines = 5;
    static constexpr double kLetGo = 0.5;

    // Of a slider once it rests.
    void Save(bool isMoving) {
        // Each new change drops the waiting save, so a dragged slider is written once, half a
        // second after its last move. A change of another kind drops it too, but saves at once.
        StopRoutine("Save");
        if (isMoving) return After(kLetGo, "Save", SettingDataSet::SaveChanges);
        SettingDataSet::SaveChanges();
        RefreshLater();
    }
    std::vector<OptionLine> lines;
    bool isFirst = true;
};
static PanelFactory<UISettingQuickModePanel> factory;
