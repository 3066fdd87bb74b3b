/*
 * Checks how Node places, measures, arranges and releases widgets, on a root of 1280 by 720.
 * Bounds() counts from the upper left corner with y down, while anchors, pivots, positions and
 * ToCanvas() count upwards from the lower left, so expected values often switch between the two.
 * No test asks for a layout pass: each changes a node and reads its size or bounds, which settles
 * the tree first.
 */
#include "platform/ui/Node.h"

#include <gtest/gtest.h>

#include <ostream>

namespace ui {

void PrintTo(const Rect& r, std::ostream* out) {
    *out << "{" << r.x << ", " << r.y << ", " << r.width << ", " << r.height << "}";
}

namespace {

struct Canvas : Node {
    Canvas() { SetSizeDelta({1280, 720}); }
};

// A child of fixed size, as a widget with content is.
struct Block : Node {
    Block(Node* parent, float width, float height) : Node(parent, "block") { SetContent({width, height}); }
    void SetContent(Vector2 to) {
        content = to;
        ContentChanged();
    }
    // Ignores the width on offer, so a Block prefers the same size everywhere. The counter is
    // mutable because measuring is const.
    Vector2 Measure(float) const override {
        ++measured;
        return content;
    }
    Vector2 content;
    mutable int measured = 0;
};

TEST(Node, AGroupStandsWhereALayoutPutItsWidgets) {
    Canvas canvas;
    View group{&canvas, "group"};
    Node first{&group, "first"}, second{&group, "second"}, hidden{&group, "hidden"}, box{&canvas, "box"};
    for (Node* widget : {&first, &second, &hidden}) widget->SetParent(&box);
    first.Place({100, 50, 20, 20});
    second.Place({140, 60, 30, 40});
    hidden.SetActive(false);
    group.SetParent(nullptr);
    // Without a parent the group answers with the box around its declared widgets that show,
    // wherever they hang: x from 100 to 170, y from 50 to 100. The hidden one doesn't count.
    EXPECT_EQ(group.Bounds(), (Rect{100, 50, 70, 50}));
}

TEST(Node, StandsByItsAnchorsPivotAndScale) {
    Canvas canvas;
    Node child{&canvas, "child"};
    EXPECT_EQ(child.Bounds(), (Rect{0, 0, 1280, 720}));

    child.SetAnchors({1, 0});  // lower right
    child.SetPivot({1, 0});
    child.SetSizeDelta({100, 50});
    child.SetPosition({-10, 20});
    // The pivot lands 10 left of and 20 above the lower right corner, at x 1270 and, counted from
    // the top, y 700. The rectangle extends 100 to the left and 50 up from there.
    EXPECT_EQ(child.Bounds(), (Rect{1170, 650, 100, 50}));

    child.SetScale(2);  // about the pivot
    EXPECT_EQ(child.Bounds(), (Rect{1070, 600, 200, 100}));

    child.SetScale(1);
    child.SetRotation(90);  // counter-clockwise: what pointed left from the pivot now points down
    Rect turned = child.Bounds();
    // The width of 100 now runs down from y 700, and the height of 50 runs left from x 1270 to
    // 1220.
    EXPECT_NEAR(turned.x, 1220, 0.01);
    EXPECT_NEAR(turned.y, 700, 0.01);
    EXPECT_NEAR(turned.height, 100, 0.01);

    child.SetRotation(0);
    EXPECT_EQ(child.ToCanvas({0, 0}), (Vector2{1170, 20}));
    EXPECT_EQ(child.FromCanvas({1170, 20}), (Vector2{0, 0}));
    EXPECT_TRUE(child.Contains({1171, 21}));
    EXPECT_FALSE(child.Contains({1171, 19}));

    canvas.SetSizeDelta({800, 600});
    // Anchored to the corner, the child follows it: 800 - 10 - 100 = 690 and 600 - 20 - 50 = 530.
    EXPECT_EQ(child.Bounds(), (Rect{690, 530, 100, 50}));
    child.Fill(10);
    EXPECT_EQ(child.Bounds(), (Rect{10, 10, 780, 580}));
}

TEST(Node, ArrangesRowsColumnsAndGrids) {
    Canvas canvas;
    Node box{&canvas, "box"};
    box.Place({100, 100, 300, 200});
    Block a{&box, 50, 20}, b{&box, 70, 30}, c{&box, 40, 10};
    struct Case {
        const char* what;
        Layout layout;
        Rect a, b, c;
    } cases[] = {
        {"row",
         {.flow = Flow::Row, .spacing = 10, .padding = 5},
         {105, 105, 50, 190},
         {165, 105, 70, 190},
         {245, 105, 40, 190}},
        {"row at the end, centred",
         {.flow = Flow::Row, .along = Align::End, .across = Align::Centre},
         {240, 190, 50, 20},
         {290, 185, 70, 30},
         {360, 195, 40, 10}},
        {"column", {.flow = Flow::Column, .spacing = 4}, {100, 100, 300, 20}, {100, 124, 300, 30}, {100, 158, 300, 10}},
        {"grid",
         {.flow = Flow::Grid, .spacing = 20, .lineSpacing = 6, .columns = 2},
         {100, 100, 140, 30},
         {260, 100, 140, 30},
         {100, 136, 140, 10}},
        {"grid of cells that fit",
         {.flow = Flow::Grid, .cell = {120, 60}},
         {100, 100, 120, 60},
         {220, 100, 120, 60},
         {100, 160, 120, 60}},
        {"stack",
         {.flow = Flow::Stack, .along = Align::Centre, .across = Align::End},
         {350, 190, 50, 20},
         {330, 185, 70, 30},
         {360, 195, 40, 10}},
    };
    // All cases reuse one box, so each SetLayout must fully replace the last. In the first row, b
    // starts at 100 + 5 + 50 + 10 = 165. In the first grid, a column is (300 - 20) / 2 = 140 wide
    // and the first line is as high as its tallest cell, 30, so the second starts at 100 + 30 + 6
    // = 136.
    for (const Case& t : cases) {
        SCOPED_TRACE(t.what);
        box.SetLayout(t.layout);
        EXPECT_EQ(a.Bounds(), t.a);
        EXPECT_EQ(b.Bounds(), t.b);
        EXPECT_EQ(c.Bounds(), t.c);
    }
}

TEST(Node, FollowsItsContentUpToTheNodeThatFitsIt) {
    Canvas canvas;
    Node dialog{&canvas, "dialog"};
    dialog.SetAnchors({0.5f, 0.5f});
    dialog.SetSizeDelta({400, 0});
    dialog.SetLayout({.flow = Flow::Column, .spacing = 10, .padding = 20, .fitHeight = true});
    Node row{&dialog, "row"};
    row.SetLayout({.flow = Flow::Row, .spacing = 10});
    Block title{&row, 100, 30}, value{&row, 50, 30}, note{&dialog, 200, 40};
    value.SetWish({.grow = 1});
    // Height is 20 + 30 + 10 + 40 + 20 = 120. The row is 360 wide inside the padding, and value
    // grows into what title and the spacing leave: 360 - 100 - 10 = 250.
    EXPECT_EQ(dialog.Size(), (Vector2{400, 120}));
    EXPECT_EQ(value.Size().x, 250);

    title.SetContent({120, 60});
    EXPECT_EQ(dialog.Size(), (Vector2{400, 150}));
    EXPECT_EQ(value.Size().x, 230);
    note.SetActive(false);  // takes no room, nor its spacing
    EXPECT_EQ(dialog.Size().y, 100);
    title.SetContent({10, 10});
    note.SetActive(true);
    // The row is still 30 high, now because of value, although title shrank to 10.
    EXPECT_EQ(dialog.Size().y, 120);

    int before = note.measured;
    dialog.SetPosition({50, 0});
    value.Size();
    EXPECT_EQ(note.measured, before) << "moving a window measures nothing again";
}

TEST(Node, MembersAndMadeOnesLeaveTheTreeInAnyOrder) {
    Canvas canvas;
    struct Panel : View {
        using View::View;
        Node title{this, "title"};
        Many<Node, 3> tabs{this, "tabs"};
    };
    auto panel = std::make_unique<Panel>(&canvas, "panel");
    ASSERT_EQ(panel->Declared().size(), 4u);
    Node* box = panel->Add<Group>("box");
    panel->tabs[1].SetParent(box);
    NodeRef ref(box), tab(&panel->tabs[1]);
    // Moving a tab under the box changes its parent but not its place among the declared: title,
    // tabs[0], tabs[1].
    EXPECT_EQ(panel->Declared()[2], &panel->tabs[1]);
    EXPECT_EQ(panel->Find("tabs"), &panel->tabs[0]);
    box->SetParent(&panel->tabs[1]);  // would be a ring
    EXPECT_EQ(box->Parent(), panel.get());
    // Members go before the Node base, so tabs[1] leaves the box before the box itself is
    // destroyed.
    panel.reset();
    EXPECT_FALSE(ref);
    EXPECT_FALSE(tab);
    EXPECT_TRUE(canvas.Children().empty());
}

}  // namespace
}  // namespace ui
