#pragma once
#include <string>
#include <vector>

#include "ui/panel/PanelFactory.h"

namespace platform {
class TestWorld;
}

// For tests: opens panels as the player would see them and tells what is wrong with them.
//
//     TEST(Panels, AreSound) { EXPECT_THAT(PanelCheck(world).All(), testing::IsEmpty()); }
//
// VOSK_PICTURES=folder saves a picture and the printed layout of each there.
class PanelCheck {
public:
    explicit PanelCheck(platform::TestWorld& world) : world(world) {}

    // Every class that is registered in this program.
    std::vector<std::string> All();
    // Widgets without a place, buttons that can't be reached, texts and pictures that are cut off or covered, also with
    // every text that it may show; a panel that neither its cross nor the back key closes, or that leaves something
    // behind.
    std::vector<std::string> FaultsOf(const PanelFactoryBase& factory);
    std::vector<std::string_view> leadingOn;  // their closing opens another panel
    std::vector<std::string_view> crowded;    // their rows never show at once all that they may hold
    std::vector<std::string_view> needy;      // close at once when there is nothing to show

private:
    void Look(const UIBasePanel& panel);
    void PressCross(const UIBasePanel& panel);
    bool FillIn(const ui::Node& group);
    bool Stretch(const ui::Node& group, bool isRow = false);
    void Report(const std::string& what) { faults.push_back(panelClass + ": " + what); }

    platform::TestWorld& world;
    std::string panelClass;
    std::vector<std::string> faults;
    std::vector<const ui::Node*> sampled;  // lists that FillIn has filled
};
