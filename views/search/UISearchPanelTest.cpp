/*
 * Opens the search panel on a small table of names and checks what it lists and whom it tells. The
 * fixture asks with two recent entries and three that can be found, and writes each answer into
 * said: the item's number, or an x when cancelled. D is recent but not among all, which the second
 * test relies on.
 */
#include "views/search/UISearchPanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "ui/panel/UIMgr.h"

using testing::ElementsAre;

namespace {

struct SearchTest : testing::Test, platform::Entity {
    gamedata::TestTables tables;
    ui::Screen screen;
    platform::TestWorld world;
    std::string said;
    UISearchPanel* panel;

    SearchTest() {
        ui::Screen::Main(&screen);
        tables.Set("Locale", R"([{"TID": "A", "Text": "abc"}, {"TID": "B", "Text": "bcd"},
                                 {"TID": "C", "Text": "xyz b"}, {"TID": "D", "Text": "gone"}])");
        panel = UIMgr::OpenPanel<UISearchPanel>();
        panel->InitPanel({.recent = {{3, "C"}, {4, "D"}},
                          .all = {{1, "A"}, {2, "B"}, {3, "C"}},
                          .emptyText = "nothing",
                          .found = {this, [this](const auto& one) { said += std::to_string(one.ItemTid); }},
                          .cancelled = {this, [this] { said += 'x'; }}});
        world.Frame();
    }
    // Runs before the members are destroyed, so the main screen is unset while it still exists.
    ~SearchTest() override { ui::Screen::Main(nullptr); }

    std::vector<std::string> Listed(std::string_view typed) {
        panel->searchInputField.Set(typed);
        world.Frame();
        std::vector<std::string> texts;
        for (auto* row : panel->searchRondo.GetItemList()) texts.push_back(row->text.Value());
        return texts;
    }
};

TEST_F(SearchTest, WhatIsTypedIsFoundAnywhereInANameAndEarlyOnesFirst) {
    // The letter stands at 0 in bcd, at 1 in abc and at 4 in xyz b.
    EXPECT_THAT(Listed("b"), ElementsAre("bcd", "abc", "xyz b"));
    // The blank at the end is cut off, or neither name would match.
    EXPECT_THAT(Listed("bc "), ElementsAre("bcd", "abc"));
    // Upper case counts: no name has a capital B.
    Listed("B");
    EXPECT_TRUE(panel->emptyText.IsVisible());
    // Blanks count as nothing typed, so the recent entries come, in the order given.
    EXPECT_THAT(Listed("  "), ElementsAre("xyz b", "gone"));
    EXPECT_FALSE(panel->emptyText.IsVisible());
}

TEST_F(SearchTest, AChoiceIsToldOnceAndClosesIt) {
    // Row 1 is "gone", which stands for D.
    ui::test::Press(panel->searchRondo.At(1)->btn);
    EXPECT_EQ(said, "") << "it can't be sought any more";
    ui::test::Press(panel->searchRondo.At(0)->btn);
    EXPECT_EQ(said, "3");
    world.Play(0.5);
    EXPECT_FALSE(UIMgr::isOpenPanel<UISearchPanel>());
}

}  // namespace
