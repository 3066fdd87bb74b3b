/*
 * Gives widgets their text style, padding, least size and painting from a table of looks. RowOf
 * finds a node's row by its look, or by DefaultLook if it has none, and the style, size and paint
 * methods start from that row. State such as disabled or selected is applied on top. Signs and
 * sprites without a picture are chosen from names.
 */
#include "ui/theme/BrassTheme.h"

#include <unordered_map>

#include "platform/draw/NamedPictures.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Theme.h"
#include "ui/kit/Kinds.h"
#include "ui/theme/Brush.h"
#include "ui/theme/LookTable.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

// The look of a widget that no layout has dressed.
std::string_view DefaultLook(const Node& node) {
    // A child of a tab strip or a choice follows its parent's look, whatever its own kind is. If
    // the strip has neither of the two tab looks, the parent's kind decides.
    if (const Node* parent = node.Parent(); parent && (parent->GetKind() == kTabs || parent->GetKind() == kChoice)) {
        std::string_view strip = parent->Look();
        return strip == look::kFullTabs       ? look::kFullTab
               : strip == look::kTabs         ? look::kTab
               : parent->GetKind() == kChoice ? look::kOption
                                              : look::kSmallTab;
    }
    switch (node.GetKind()) {
        case Kind::Text:
            return look::kBody;
        case Kind::Button:
            return look::kBlue;
        case Kind::Toggle:
            return look::kCheck;
        case Kind::InputField:
            return look::kInput;
        case Kind::Slider:
            return look::kSlider;
        case Kind::Gauge:
            return look::kGauge;
        case kTabs:
            return look::kSmallTabs;
        case kChoice:
            return look::kChoice;
        case kItem:
            return look::kItem;
        case kIcon:
            return look::kSymbol;
        case kMark:
            return look::kMark;
        case kStars:
            return look::kStars;
        case kDropDown:
            return look::kDropDown;
        default:
            return look::kNone;
    }
}

class Brass final : public Theme {
public:
    TextStyle StyleOf(const Text& text) const override {
        const LookRow& row = RowOf(text);
        // A copy, so the changes below stay with this text and don't reach the shared table.
        TextStyle style = row.text;
        LookState state = text.State();
        // Tested first, so a text both disabled and selected looks disabled.
        if (state.disabled) {
            style.color = kMute;
            style.shadow = Black(0.5f);
        } else if (state.selected && row.paint) {
            bool bigTab = row.name == look::kFullTab || row.name == look::kTab;
            bool onGold = row.name == look::kOption;
            if (row.name == look::kSegment || row.name == look::kSmallTab || bigTab || onGold) {
                style.face = Face::SansBold;
                // Selected, the two larger tabs turn gold, an option turns dark with a light
                // shadow, and segments and small tabs take the plain text colour.
                style.color = bigTab ? kGold : onGold ? kDark : kText;
                if (onGold) style.shadow = Color::Hex(0xFFF3CF, 0.4f);
            }
        }
        return style;
    }
    Padding PaddingOf(const Node& node) const override {
        const LookRow& row = RowOf(node);
        Padding padding = row.padding;
        // A line has more room above its letters than below: lifted, the letters stand in the middle.
        const float lift = row.text.face == Face::Serif ? 0 : row.text.size * 0.07f;
        // What the top loses the bottom gains, so the height stays the same: at size 20 the lift
        // is 1.4, and a padding of 10 above and below becomes 8.6 and 11.4. Serif rows aren't
        // lifted.
        padding.top -= lift;
        padding.bottom += lift;
        return padding;
    }
    Vector2 LeastSize(const Node& node) const override { return RowOf(node).least; }
    void Paint(const Node& node, Canvas& canvas) const override {
        const LookRow& row = RowOf(node);
        // A look without a paint function draws nothing here.
        if (!row.paint) return;
        Vector2 size = node.Size();
        row.paint({canvas, node, {0, 0, size.x, size.y}, node.State(), SignOf(node)});
    }
    void PaintSprite(const char* name, const Rect& rect, Color tint, Canvas& canvas) const override {
        if (const auto picture = platform::FindPicture(name))
            return canvas.Picture(rect, picture.texture, tint, picture.part);
        // Artwork that doesn't exist becomes a landscape, all else a sign.
        constexpr float kLargestSign = 100;
        // The name is tested before the size, so even a small portrait stays one. For a landscape
        // both sides must exceed 100: 120 by 110 is one, 120 by 90 gets a sign.
        if (std::string_view(name).starts_with("Portrait"))
            paint::Portrait(canvas, rect, name);
        else if (rect.width > kLargestSign && rect.height > kLargestSign)
            paint::Landscape(canvas, rect, name);
        else
            canvas.Thing(rect, SignOfSprite(name), tint);
    }

private:
    // Names of looks are kept once, so the pointer is enough.
    static const LookRow& RowOf(const Node& node) {
        // An undressed node has an empty look. Its default depends on kind and parent, so it is
        // worked out each time and not kept under that shared empty name.
        if (!node.Look()[0]) return FindLook(DefaultLook(node));
        static std::unordered_map<const char*, const LookRow*> known;
        // A look seen for the first time gets a null entry here, and the reference lets the next
        // line fill it in place.
        const LookRow*& row = known[node.Look()];
        if (!row) row = &FindLook(node.Look());
        return *row;
    }
    static std::string_view SignOf(const Node& node) {
        std::string_view look = node.Look();
        // What follows the first colon in a look names the sign and goes before sprite and widget
        // name: "a:b" gives "b".
        if (size_t at = look.find(':'); at != look.npos) return look.substr(at + 1);
        if (node.GetKind() == kIcon)
            if (std::string_view sprite = static_cast<const Picture&>(node).Sprite(); !sprite.empty())
                return SignOfSprite(sprite);
        // A box that the layout made speaks for the widget around it.
        const Node* named = &node;
        while (named->Parent() && named->Name() == std::string_view("box")) named = named->Parent();
        // For a box within a box within "okBtn" this asks for the sign of "okBtn".
        return platform::SignFor(named->Name());
    }
};

}  // namespace

Theme& BrassTheme() {
    // Made on the first call and shared from then on, so the reference stays valid for callers
    // that keep it.
    static Brass theme;
    return theme;
}

}  // namespace ui
