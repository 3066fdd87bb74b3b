/*
 * Paints the controls: buttons, tabs, options, sliders, switches, fields, gauges and scroll bars.
 * Each painter reads the state in its Brush, lays down a ground, then edges and signs over it, and
 * leaves no state behind for the next call. Hover and pressing mostly go through Touch, while some
 * painters change their own colours instead. Painters that need a value or the width of a caption
 * cast the node to its widget type without a check, so a look must be given to the right kind of
 * widget.
 */
#include <algorithm>

#include "platform/ui/ScrollArea.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Text.h"
#include "platform/ui/Theme.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/Names.h"
#include "ui/theme/Brush.h"

// What the player presses, drags and writes in.
namespace ui::paint {
namespace {

constexpr Shape kRound3{Corner::Round, 4}, kRound5{Corner::Round, 5}, kRound6{Corner::Round, 6};
constexpr Shape kCut{Corner::Cut, 7};

// The ground and the edge each run from a top to a bottom colour; shine is the opacity of the
// white light over the upper part.
struct ButtonColours {
    Color top, bottom, edgeTop, edgeBottom;
    float shine;
};

constexpr ButtonColours kGoldColours{Color::Hex(0xE9C983), Color::Hex(0xA97A36), Color::Hex(0xFFEDC0),
                                     Color::Hex(0x7A5420), 0.28f};
constexpr ButtonColours kBlueColours{Color::Hex(0x3A465E), Color::Hex(0x252E41), kGold.Faded(0.65f), kBrass.Faded(0.8f),
                                     0.07f};
constexpr ButtonColours kRedColours{Color::Hex(0xA5443A), Color::Hex(0x6B2520), kGold.Faded(0.65f), kBrass.Faded(0.8f),
                                    0.07f};
// Shared by all three big buttons, so a disabled one no longer shows which colour it had.
constexpr ButtonColours kOffColours{Color::Hex(0x2C3240), Color::Hex(0x232833), Color::Hex(0x3C4352),
                                    Color::Hex(0x333A47), 0.03f};

void BigButton(const Brush& brush, const ButtonColours& on) {
    const ButtonColours& colours = brush.state.disabled ? kOffColours : on;
    const Rect& rect = brush.rect;
    // The shadow is the same shape two units lower, and the ground then covers all but its lower
    // rim.
    brush.canvas.Fill(rect.Moved(0, 2), kCut, Black(0.45f));
    brush.canvas.Fill(rect, kCut, colours.top, colours.bottom);
    // On a button 40 high the shine covers the upper 18 units and fades out there.
    brush.canvas.Fill({rect.x, rect.y, rect.width, rect.height * 0.45f}, kCut, White(colours.shine), White(0));
    // Touch comes before the outline, so hover and pressing tint the ground but leave the edge its
    // full colour.
    Touch(brush, kCut);
    brush.canvas.Outline(rect, kCut, 1, colours.edgeTop, colours.edgeBottom);
}

// The width of the words alone: PreferredWidth counts the padding, which is taken off again here.
// The node must be a Text, as the cast is not checked.
float CaptionWidth(const Node& node) {
    Padding padding = Theme::Current().PaddingOf(node);
    return static_cast<const Text&>(node).PreferredWidth() - padding.left - padding.right;
}

}  // namespace

void GoldButton(const Brush& brush) {
    // The glow has to come before BigButton, whose ground then covers its middle and leaves a
    // halo. A disabled button has none.
    if (!brush.state.disabled) brush.canvas.Glow(brush.rect, 6, brush.state.hover ? 12 : 8, kGold.Faded(0.16f));
    BigButton(brush, kGoldColours);
}
void BlueButton(const Brush& brush) { BigButton(brush, kBlueColours); }
void RedButton(const Brush& brush) { BigButton(brush, kRedColours); }

// Without words: the sign that its name calls for.
void SignButton(const Brush& brush) {
    const Rect& rect = brush.rect;
    bool off = brush.state.disabled;
    brush.canvas.Fill(rect.Moved(0, 1), kRound6, Black(0.5f));
    // The margin grows with the button: 10 at a height of 48, 8 at 36 and 5 at 28. Heights of
    // exactly 30 and 40 both get 8.
    float inset = rect.height > 40 ? 10 : rect.height < 30 ? 5 : 8;
    // Selected is asked before off, so a selected button keeps its gold ground even when disabled;
    // Touch then adds nothing to it.
    if (brush.state.selected) {
        brush.canvas.Fill(rect, kRound6, Color::Hex(0xE4C27B), Color::Hex(0xA67A38));
        Touch(brush, kRound6);
        brush.canvas.Sign(rect.Inset(inset), brush.SignOr(brush.node.Name()), kInk3, kInk1);
        return;
    }
    brush.canvas.Fill(rect, kRound6, Color::Hex(off ? 0x2A303C : 0x414E69), Color::Hex(off ? 0x222731 : 0x28324A));
    Touch(brush, kRound6);
    brush.canvas.Outline(rect, kRound6, 1, kGold.Faded(off ? 0.15f : 0.7f), kBrass.Faded(off ? 0.2f : 0.7f));
    brush.canvas.Sign(rect.Inset(inset), brush.SignOr(brush.node.Name()), off ? kMute : kText, off ? kMute : kGold,
                      Black(0.6f));
}

void Tile(const Brush& brush) {
    const Rect& rect = brush.rect;
    bool off = brush.state.disabled;
    brush.canvas.Fill(rect, kRound5, Color::Hex(off ? 0x20252F : 0x33405A), Color::Hex(off ? 0x1B2029 : 0x222B3E));
    Touch(brush, kRound5);
    brush.canvas.Outline(rect, kRound5, 1, kGold.Faded(off ? 0.12f : 0.5f), kBrass.Faded(off ? 0.15f : 0.5f));
    Color dim = Color::Hex(0x565D6C);
    // The sign stands in the middle of the width, 8 units below the top, whatever the height, and
    // so leaves the lower part of the tile free.
    brush.canvas.Sign({rect.x + rect.width / 2 - 11, rect.y + 8, 22, 22}, brush.SignOr("u:2726"), off ? dim : kText,
                      off ? dim : kGold, Black(0.5f));
}

void CloseButton(const Brush& brush) {
    Vector2 centre = Centre(brush.rect);
    // The rectangle gives just the centre; the disc has a fixed radius of 15. Hover and pressing
    // choose its colours directly, since Touch would fill a rectangle.
    brush.canvas.Disc(centre, 15, brush.state.hover ? kInk4 : kInk3, brush.state.pressed ? kInk0 : kInk1);
    brush.canvas.Ring(centre, 15, 1, brush.state.hover ? kGlow : kGold.Faded(0.8f));
    brush.canvas.Sign(Around(centre, 18), "close", kText, kSoft);
}

void Segment(const Brush& brush) {
    // Touch fills the rectangle of the brush it gets, so the other case below passes a new brush
    // with this smaller one. Given the original, the light would spill into the 3 units between
    // the segment and its strip. SmallTab and Option do the same.
    Rect inner = brush.rect.Inset(3);
    if (brush.state.selected) {
        brush.canvas.Fill(inner, kRound3, Color::Hex(0x566788), Color::Hex(0x36435E));
        brush.canvas.Outline(inner, kRound3, 1, kGold.Faded(0.85f), kBrass.Faded(0.7f));
    } else
        Touch({brush.canvas, brush.node, inner, brush.state, {}}, kRound3);
}

// ---- tabs. Locked ones are switched off and carry a lock.

void TabStrip(const Brush& brush) {
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, kBrass.Faded(0.45f), kBrass.Faded(0.45f));
}
void BigTab(const Brush& brush) {
    const Rect& tab = brush.rect;
    float middle = tab.x + tab.width / 2;
    if (brush.state.selected) {
        brush.canvas.Fill(tab, kGold.Faded(0), kGold.Faded(0.17f));
        // Both lines are drawn without a gem, because the tab sets a larger one of its own over
        // them.
        Hairline(brush.canvas, tab.x, tab.Right(), tab.Bottom() - 2, kGold, false);
        Hairline(brush.canvas, tab.x + tab.width * 0.1f, tab.Right() - tab.width * 0.1f, tab.Bottom() - 1, kGlow,
                 false);
        Gem(brush.canvas, {middle, tab.Bottom() - 1}, 6, kGold);
    } else if (brush.state.hover && !brush.state.disabled)
        brush.canvas.Fill(tab, kGold.Faded(0), kGold.Faded(brush.state.pressed ? 0.12f : 0.07f));
    // The lock ends 5 units before the words: with the middle at 100 and a caption 80 wide it
    // starts at 42, ends at 55, and centred words begin at 60. CaptionWidth needs the tab to be a
    // Text.
    if (brush.state.disabled || brush.node.IsGrey())
        brush.canvas.Sign({middle - CaptionWidth(brush.node) / 2 - 18, tab.y + tab.height / 2 - 7, 13, 13}, "lock",
                          kMute);
    // The divider belongs to the left edge of a tab, so the first has none. A selected tab drops
    // its own, while the one after it still draws its line.
    if (!brush.state.selected && brush.node.SiblingIndex() > 0) {
        // 12 units stay free above and below, so the tab has to be higher than 24 for a line to
        // remain.
        Rect line{tab.x, tab.y + 12, Thin(brush.canvas), tab.height - 24};
        brush.canvas.Fill(line, kBrass.Faded(0), kBrass.Faded(0.5f));
    }
}

void SmallTabStrip(const Brush& brush) { brush.canvas.Fill(brush.rect, kRound5, Black(0.3f), Black(0.22f)); }
void SmallTab(const Brush& brush) {
    Rect inner = brush.rect.Inset(3);
    if (brush.state.selected) {
        brush.canvas.Fill(inner, kRound3, Color::Hex(0x4A5A78), Color::Hex(0x313D55));
        brush.canvas.Outline(inner, kRound3, 1, kGold.Faded(0.7f), kBrass.Faded(0.6f));
    } else
        Touch({brush.canvas, brush.node, inner, brush.state, {}}, kRound3);
}

void OptionStrip(const Brush& brush) {
    brush.canvas.Fill(brush.rect, kRound5, Color::Hex(0x05070C, 0.6f), Color::Hex(0x0A0D14, 0.5f));
    brush.canvas.Outline(brush.rect, kRound5, 1, kBrass.Faded(0.35f), kBrass.Faded(0.25f));
}
void Option(const Brush& brush) {
    Rect inner = brush.rect.Inset(3);
    // This case must stand before the plain selected one, which would otherwise catch it and put
    // the gold ground under a disabled option.
    if (brush.state.selected && brush.state.disabled)  // its text is dim then
        brush.canvas.Fill(inner, kRound3, kInk4, kInk3);
    else if (brush.state.selected)
        brush.canvas.Fill(inner, kRound3, Color::Hex(0xE4C27B), Color::Hex(0xA67A38));
    else
        Touch({brush.canvas, brush.node, inner, brush.state, {}}, kRound3);
}

// ---- values

void SliderBar(const Brush& brush) {
    const auto& slider = static_cast<const Slider&>(brush.node);
    bool off = brush.state.disabled;
    // The bar is 9 units shorter at each end, which leaves room for the knob, whose centre travels
    // from one end of the bar to the other. At a height of 8, Bar leaves out its sheen.
    Rect bar{brush.rect.x + 9, brush.rect.y + brush.rect.height / 2 - 4, brush.rect.width - 18, 8};
    Bar(brush.canvas, bar, slider.Share(), off ? kMute : kProgress);
    // In a widget 218 wide the bar is 200, so a share of 0.25 puts the knob 50 units along it, 59
    // from the widget's left edge. The 4 is half the bar's height.
    Vector2 knob{bar.x + bar.width * slider.Share(), bar.y + 4};
    brush.canvas.Glow(Around(knob, 14), 7, brush.state.hover ? 8 : 5,
                      brush.state.hover ? kGlow.Faded(0.4f) : Black(0.6f));
    brush.canvas.Disc(knob, 10, off ? kMute : Color::Hex(0xFFEBB8), off ? kInk4 : Color::Hex(0x9A6F30));
    brush.canvas.Disc(knob, 4, kInk3, kInk1);
}

// The caption at the left, the switch behind it.
void Switch(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 14};
    Rect rect{brush.rect.Right() - 54, brush.rect.y + brush.rect.height / 2 - 14, 54, 28};  // behind its words
    bool on = brush.state.selected;
    brush.canvas.Fill(rect, kShape, Color::Hex(on ? 0x9C7536 : 0x0B0E15), Color::Hex(on ? 0xD9B468 : 0x1C2331));
    brush.canvas.Outline(rect, kShape, 1, brush.state.hover ? kGlow : kBrass.Faded(0.8f), kGold.Faded(0.5f));
    // The knob's centre is 14 from the end it rests at; with a radius of 11 that leaves a rim of 3
    // all round. Between off and on it moves 26 units.
    brush.canvas.Disc({on ? rect.Right() - 14 : rect.x + 14, rect.y + 14}, 11, Color::Hex(on ? 0xFFF6DE : 0x8E96A8),
                      Color::Hex(on ? 0xD8C08A : 0x525B6E));
}

void Check(const Brush& brush) {
    Rect box{brush.rect.x, brush.rect.y + brush.rect.height / 2 - 10, 20, 20};
    brush.canvas.Fill(box, kRound3, Color::Hex(0x05070C, 0.8f), Color::Hex(0x10141D, 0.8f));
    brush.canvas.Outline(box, kRound3, 1, brush.state.hover ? kGlow : kGold.Faded(0.7f), kBrass.Faded(0.7f));
    if (brush.state.selected) brush.canvas.Sign(box.Inset(2), "check", kGlow, kGold);
}

void Input(const Brush& brush) {
    brush.canvas.Fill(brush.rect, kRound5, Color::Hex(0x05070C, 0.8f), Color::Hex(0x0D111A, 0.7f));
    // Focus and hover share the bright edge; the thicker line is what tells a focused field from
    // one that is merely under the pointer.
    bool lit = brush.state.focused || brush.state.hover;
    brush.canvas.Outline(brush.rect, kRound5, brush.state.focused ? 1.5f : 1, lit ? kGold : kBrass.Faded(0.7f),
                         lit ? kGlow : kGold.Faded(0.5f));
}

void DropDown(const Brush& brush) {
    const Rect& rect = brush.rect;
    const bool off = brush.state.disabled, lit = brush.state.hover && !off;
    brush.canvas.Fill(rect, kRound5, Color::Hex(0x05070C, 0.8f), Color::Hex(0x0D111A, 0.7f));
    brush.canvas.Outline(rect, kRound5, 1, lit ? kGold : kBrass.Faded(0.7f), lit ? kGlow : kGold.Faded(0.5f));
    brush.canvas.Sign({rect.Right() - 30, rect.y + rect.height / 2 - 11, 22, 22}, "chevron-down", off ? kMute : kGold);
}
void DropFrame(const Brush& brush) {
    brush.canvas.Glow(brush.rect.Moved(0, 5), 5, 14, Black(0.7f));
    brush.canvas.Fill(brush.rect, kRound5, kInk3, kInk2);
    brush.canvas.Outline(brush.rect, kRound5, 1, kGold.Faded(0.8f), kBrass);
}

void GaugeBar(const Brush& brush) {
    const NameInfo& name = ReadName(brush.node.Name());
    // A name with both words counts as health, since that is asked first; a name with neither gets
    // the colour of progress.
    Color color = name.Has(Word::Health) ? kHealth : name.Has(Word::Mana) ? kMana : kProgress;
    Bar(brush.canvas, brush.rect, static_cast<const Gauge&>(brush.node).Share(), color);
}

// What goes on beyond the edge of the view fades there.
static void FadeEdges(const Brush& brush) {
    const auto& bar = static_cast<const ScrollBar&>(brush.node);
    // The fades are made for scrolling up and down, so a horizontal bar gets none.
    if (!bar.IsVertical()) return;
    constexpr float kFade = 26;
    // Canvas positions count from the bar's own corner here, so the view's corner lies at minus
    // place. With a bar at x 292 in a view 300 wide, the fade starts at -292 and spans all 300.
    const Rect place = bar.InParent(), thumb = bar.Thumb();
    const float width = bar.Parent()->Size().x;
    const Color shade = kInk1.Faded(0.85f);
    // A thumb away from the top means there is content above; the one unit of tolerance keeps
    // rounding from showing a fade at rest. The lower end is judged the same way.
    if (thumb.y > 1) brush.canvas.Fill({-place.x, -place.y, width, kFade}, shade, shade.Faded(0));
    if (thumb.Bottom() < brush.rect.height - 1)
        brush.canvas.Fill({-place.x, bar.Parent()->Size().y - place.y - kFade, width, kFade}, shade.Faded(0), shade);
}

void ScrollThumb(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 2};
    // The fades reach across the whole view, bar included, so they go first and the track and
    // thumb stay clear.
    FadeEdges(brush);
    brush.canvas.Fill(brush.rect, kShape, Black(0.4f));
    brush.canvas.Fill(static_cast<const ScrollBar&>(brush.node).Thumb(), kShape, brush.state.hover ? kGlow : kGold,
                      kBrass);
}

// Beside the words of a tab, in the corner of anything else.
void Dot(const Brush& brush) {
    // The dot has to be the child of what it marks, as the parent is used without a check.
    const Node& marked = *brush.node.Parent();
    const Rect& rect = brush.rect;
    const bool isTab = marked.Parent() && marked.Parent()->GetKind() == kTabs;
    constexpr float kSign = 24;  // on tabs without a caption
    // Beside a tab's caption of 60 the dot stands 39 right of the centre and 9 above it. A caption
    // of 10 counts as 24, which gives 21. The children of a kTabs node must be Texts for this.
    RedDot(brush.canvas, isTab ? Centre(rect) + Vector2{std::max(CaptionWidth(marked), kSign) / 2 + 9, -9}
                               : Vector2{rect.Right() - 7, rect.y + 7});
}

}  // namespace ui::paint
