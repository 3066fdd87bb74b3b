/*
 * Checks that the page number follows the list, whether it is moved by the arrows or by scrolling.
 * Shown fills the list with a number of rows, updates the pages and returns their text.
 */
#include "views/items/ListPages.h"

#include <gtest/gtest.h>

#include "platform/ui/Hand.h"
#include "platform/ui/Screen.h"

namespace {

struct Row : ui::View {
    ui::Text text{this, "text"};
};

struct ListPagesTest : testing::Test {
    ListPagesTest() {
        ui::Screen::Main(&screen);
        list.Place({0, 0, 400, 400});
        // Ten rows fit the view, half a page of 20. Scrolled to the end, 45 rows have row 35 on
        // top, which by division alone would be page 2 of 3.
        list.SetCell({400, 40});
    }
    // The screen is a member and dies after this body, so the global pointer to it is cleared
    // first.
    ~ListPagesTest() override { ui::Screen::Main(nullptr); }
    std::string Shown(int rows) {
        list.Fill(rows, [](int, Row&) {});
        pages.Update();
        return std::string(pages.pageText.Value());
    }
    ui::Screen screen;
    ui::List<Row> list{screen, "list"};
    ListPages pages{&screen, "pages", list, 20};
};

}  // namespace

TEST_F(ListPagesTest, FollowTheScrollingToTheVeryEnd) {
    EXPECT_EQ(Shown(0), "1/1");
    EXPECT_EQ(Shown(40), "1/2");
    EXPECT_EQ(Shown(45), "1/3");
    pages.nextPageBtn.Click();
    EXPECT_EQ(list.FirstVisible(), 20);
    EXPECT_EQ(pages.pageText.Value(), "2/3");
    list.SetNormalizedPosition({0, 1});
    EXPECT_EQ(pages.pageText.Value(), "3/3") << "though its five rows don't fill the view";
    EXPECT_FALSE(pages.nextPageBtn.IsInteractable());
    pages.previousPageBtn.Click();
    EXPECT_EQ(list.FirstVisible(), 20);
}

// Eleven rows can scroll by one row at most, so page 2 has row 1 on top instead of row 10.
TEST_F(ListPagesTest, LeadBackFromALastPageOfOneRow) {
    ListPages few{&screen, "few", list, 10};
    Shown(11);
    few.nextPageBtn.Click();
    EXPECT_EQ(few.pageText.Value(), "2/2");
    few.previousPageBtn.Click();
    EXPECT_EQ(few.pageText.Value(), "1/2");
}
