/*
 * Keeps the theme in use and draws a plain one when there is none. Current answers the installed
 * theme or the plain one, built on first use; Use swaps the pointer, raises the round and has the
 * main screen renew itself. The plain theme takes colours from a node's state and shapes from its
 * kind.
 */
#include "platform/ui/Theme.h"

#include "platform/draw/Canvas.h"
#include "platform/ui/Screen.h"
#include "platform/ui/ScrollArea.h"
#include "platform/ui/Slider.h"

namespace ui {

namespace {

// Grey boxes and plain letters, for tests and for programs without a theme of their own.
class PlainTheme final : public Theme {
    static bool IsControl(Kind kind) {
        return kind == Kind::Button || kind == Kind::Toggle || kind == Kind::InputField;
    }

    TextStyle StyleOf(const Text& text) const override {
        TextStyle style;
        style.size = 15;
        style.color = Color::Hex(0xEFE8D8, text.State().disabled ? 0.5f : 1);
        if (text.GetKind() == Kind::Button) style.along = Along::Centre;
        return style;
    }
    Padding PaddingOf(const Node& node) const override {
        return IsControl(node.GetKind()) ? Padding(12, 6) : Padding();
    }
    Vector2 LeastSize(const Node& node) const override {
        return IsControl(node.GetKind()) ? Vector2{34, 34} : Vector2{};
    }

    void Paint(const Node& node, platform::Canvas& canvas) const override {
        Vector2 size = node.Size();
        Rect all{0, 0, size.x, size.y};
        LookState state = node.State();
        Color edge = Color::Hex(state.focused || state.selected ? 0xE6C57E : 0x364259);
        // The first match wins: a disabled node under the pointer keeps the disabled colour.
        Color body = Color::Hex(state.disabled  ? 0x2C3240
                                : state.pressed ? 0x1A2130
                                : state.hover   ? 0x3A465E
                                                : 0x252E40);
        switch (node.GetKind()) {
            case Kind::Button:
            case Kind::Toggle:
            case Kind::InputField:
                canvas.Fill(all, edge);
                canvas.Fill(all.Inset(1), body);
                break;
            case Kind::Slider:
            case Kind::Gauge:
                canvas.Fill(all, Color::Hex(0x121722));
                // Both kinds are read as a Gauge, so a node of either must be one. A share of 0.25
                // fills 50 of a width of 200.
                canvas.Fill({0, 0, size.x * static_cast<const Gauge&>(node).Share(), size.y}, Color::Hex(0x8F7647));
                break;
            case Kind::ScrollBar:
                canvas.Fill(static_cast<const ScrollBar&>(node).Thumb(), Color::Hex(0x7E8494));
                break;
            default:
                if (*node.Look()) canvas.Fill(all, Color::Hex(0x1A2130));
        }
    }
    void PaintSprite(const char* name, const Rect& rect, Color tint, platform::Canvas& canvas) const override {
        canvas.Sign(rect, name, tint);
    }
};

Theme* used = nullptr;

}  // namespace

Theme& Theme::Current() {
    static PlainTheme plain;
    return used ? *used : plain;
}

Theme* Theme::Use(Theme* to) {
    // The pointer is only borrowed: nothing here deletes the old or the new theme, so the caller
    // must keep it alive while it is in use.
    Theme* before = std::exchange(used, to);
    // Raised before the renewal, so whatever compares rounds during it already sees the new one.
    ++round;
    if (Screen* screen = Screen::Main()) screen->Renew();
    return before;
}

}  // namespace ui
