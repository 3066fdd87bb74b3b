/*
 * Arranges each sample panel on a real screen and checks the outcome in two ways: nothing in it
 * may be hidden, cut off or lost, and its printed layout, read back as a layout file, must put the
 * widgets where the rules had put them. A separate test builds one row several times with fewer
 * and more widgets. The fixture swaps the global theme, main screen and text lookup and puts them
 * back or clears them, so the cases don't depend on each other.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "platform/base/TypeName.h"
#include "platform/ui/Theme.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/LayoutFile.h"
#include "ui/layout/SamplePanels.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/theme/BrassTheme.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

class SamplePanels : public testing::TestWithParam<samples::Sample> {
protected:
    SamplePanels() {
        Theme::Use(&BrassTheme());
        Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        // Texts show their own keys, so the tests need no table of texts. The function that stood
        // here before is kept for the destructor.
        keys = TextOfKey.SetFunction([](std::string_view key) { return std::string(key); });
    }
    ~SamplePanels() override {
        Screen::Main(nullptr);
        TextOfKey.SetFunction(keys);
        Theme::Use(nullptr);
    }

    Screen screen;
    std::string (*keys)(std::string_view);
};

// Goes through groups and sections to the widgets inside and leaves out those not on a screen.
void CollectPlaces(const Node& group, std::map<const Node*, Rect>& into) {
    for (const Node* widget : group.Declared()) {
        if (widget->GetKind() == Kind::Group || widget->GetKind() == kSection)
            CollectPlaces(*widget, into);
        else if (widget->IsVisible() && widget->GetScreen())
            into[widget] = widget->Bounds();
    }
}

TEST_P(SamplePanels, GiveEveryWidgetAPlace) {
    auto panel = GetParam().make();
    panel->SetName(GetParam().name);
    panel->SetParent(&screen);
    Arrange(*panel, GetParam().frame);
    screen.SettleNow();
    // The matcher prints the list itself when it isn't empty, so a failure names the faults. It
    // doesn't end the test, and the picture is saved even then.
    EXPECT_THAT(test::FaultsIn(*panel, GetParam().frame.form), testing::IsEmpty());
    test::SavePicture(screen, GetParam().name);
}

// The lines that a panel is printed as place it just as it stood.
TEST_P(SamplePanels, StandTheSameByTheirPrintedLayout) {
    const ui::Frame& frame = GetParam().frame;
    if (frame.form == Form::Hud) return;  // has a file of its own
    auto panel = GetParam().make();
    panel->SetParent(&screen);
    Arrange(*panel, frame);
    std::map<const Node*, Rect> before, after;
    CollectPlaces(*panel, before);
    const std::string lines = PrintLayout(*panel);
    // typeid of this reference gives the class the panel was made as, which is the name
    // PlaceByFile looks for.
    const View& view = *panel;
    const std::string name = platform::TypeName(typeid(view));

    // Puts itself at the head of the list of files, so the second Arrange finds it before another
    // for the same class. It leaves the list when the test ends.
    LayoutFile file(name.c_str(), lines.c_str());
    Arrange(*panel, frame);
    CollectPlaces(*panel, after);
    for (const auto& [widget, place] : before) {
        // A widget without a place the second time gets a default Rect here, so it is still
        // compared.
        const Rect now = after[widget];
        const float moved = std::max({std::abs(now.x - place.x), std::abs(now.y - place.y),
                                      std::abs(now.width - place.width), std::abs(now.height - place.height)});
        EXPECT_LT(moved, 2) << widget->Name() << "\n" << lines;
    }
}

// The sample names become part of the test names, so they must be unique and hold just letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(All, SamplePanels, testing::ValuesIn(samples::kAll),
                         [](const auto& info) { return info.param.name; });

// As rows of lists do, which serve again for something that shows less.
TEST(Boxes, LeaveNothingBehindWhenTheyServeAgain) {
    Group row(nullptr, "row");
    Text reason(nullptr, "reason"), price(nullptr, "price");
    // Calls Build directly, without the HideOthers step of Arrange, so Build itself has to take
    // out what the last call had put in.
    const auto build = [&](std::initializer_list<Node*> shown) {
        std::vector<Box> boxes{Box::Row()};
        for (Node* widget : shown) boxes[0].Add(Shown(widget, look::kValue));
        Build(row, boxes);
    };
    build({&price, &reason});
    build({&price});
    EXPECT_TRUE(price.Parent());
    EXPECT_FALSE(reason.Parent());
    build({&price, &reason});
    EXPECT_EQ(reason.Parent(), price.Parent());
}

}  // namespace
}  // namespace ui
