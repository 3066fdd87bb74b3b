/*
 * Shows the options of the scan in a window of its own. ScanOptions describes them as a list of
 * lines whose getters and setters work straight on the shared scanData, and the scroll list draws
 * one row from each line. A choice therefore changes the record at once. Closing the window saves
 * the record and then calls InitAutoScan.
 */
#include "client/settings/SettingDataSet.h"
#include "features/settings/options/UIOptionRow.h"
#include "gamedata/lookups/Locale.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"
#include "world/HudPorts.h"

using namespace option;

namespace {

// Fetched anew on each call, so the lines below keep no reference to the record between two uses.
SettingScanData& Scan() { return SettingDataSet::GetSettingPanelData().scanData; }

std::vector<OptionLine> ScanOptions() {
    // The first name stands for isDistance being true, hence the negation: true is read as choice
    // 0, and choice 0 is written back as true.
    std::vector<OptionLine> lines{
        {.kind = OptionLine::Kind::Choice,
         .caption = "HudUI_Scan_0002",
         .get = [] { return float(!Scan().isDistance); },
         .set = [](float to) { Scan().isDistance = to == 0; },
         .names = {"HudUI_Scan_0003", "HudUI_Scan_0004"}},
        Heading("HudUI_Scan_0005"),
    };
    // A name's place in its list is its bit number, counted from 0 again at each call:
    // HudUI_Scan_0008, third in its list, gets bit 2. Putting a new name anywhere but at the end
    // shifts the bits of those behind it, and values already saved would then mean something else.
    const auto add = [&](Field<int32_t> bits, std::initializer_list<const char*> names) {
        int bit = 0;
        for (const char* name : names) lines.push_back(Flag(name, bits, bit++));
    };
    add([]() -> int32_t& { return Scan().ScanMonsterTypeValue; },
        {"HudUI_Scan_0006", "HudUI_Scan_0007", "HudUI_Scan_0008", "HudUI_Scan_0009", "HudUI_Scan_0010",
         "HudUI_Scan_0011"});
    lines.push_back(Heading("HudUI_Scan_0012"));
    add([]() -> int32_t& { return Scan().ScanPlayerTypeValue; },
        {"HudUI_Scan_0013", "HudUI_Scan_0014", "HudUI_Scan_0015", "HudUI_Scan_0016", "HudUI_Scan_0017",
         "HudUI_Scan_0018", "HudUI_Scan_0024", "HudUI_Scan_0025"});
    lines.push_back(Heading("HudUI_Scan_0019"));
    lines.push_back(Switch("HudUI_Scan_0020", []() -> bool& { return Scan().isEnableAutoScan; }));
    lines.push_back(Switch("HudUI_Scan_0021", []() -> bool& { return Scan().isEnableAutoScanEffect; }));
    // Unlike the other names, these are finished texts with the seconds filled in, marked by a
    // leading "=".
    std::vector<std::string> pauses;
    for (const int seconds : {3, 5, 10, 15})
        pauses.push_back("=" + GameCoreGroupLowData::GetLocaleFormatByTid("HudUI_Scan_0023", seconds));
    lines.push_back(Choice("HudUI_Scan_0022", std::move(pauses), []() -> int32_t& { return Scan().AutoScanTerm; }));
    return lines;
}

}  // namespace

// Whom the scan looks for, in which order and how often.
class UIScanSettingPopupPanel : public UIBasePanel {
public:
    UIScanSettingPopupPanel() : UIBasePanel({.form = Form::Window, .width = 600}) {}

    ui::Text TextTitle{this, "TextTitle", "HudUI_Scan_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoVerticalRect<UIOptionRow> scanList{this, "scanList"};

private:
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // The lambda owns its copy of the lines, so they last as long as the list keeps it. The
        // number of rows comes from a second call, which agrees because ScanOptions makes the same
        // 21 lines each time.
        const auto fill = [lines = ScanOptions()](int index, UIOptionRow& row) { row.Show(lines[size_t(index)]); };
        scanList.SetScrollItems(int(ScanOptions().size()), fill);
    }
    void Close(float delayTime = 0) override {
        // Asked before the base class closes the panel. Closing one that is not shown neither
        // saves nor calls InitAutoScan.
        if (isActiveObj()) {
            SettingDataSet::SaveSettingPanelData();
            ports::InitAutoScan();
        }
        UIBasePanel::Close(delayTime);
    }
};
static PanelFactory<UIScanSettingPopupPanel> factory;
