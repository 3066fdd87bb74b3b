/*
 * Keeps a text, its style and its layout, and works each of them out only when asked. Value, Style
 * and Laid compare round numbers or the room with what they last used, so a change of language or
 * theme needs no visit to each text. Setters clear laidKnown and then ask for a repaint, or for a
 * new layout where the size may change. Measure and Laid share one cached layout, which painting
 * then walks line by line.
 */
#include "platform/ui/Text.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Canvas.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"

namespace ui {

// Starts at 1, so that a keyRound of 0 means that the key was not asked for yet.
static uint32_t languageRound = 1;

void RefreshTextKeys() {
    ++languageRound;
    if (Screen* screen = Screen::Main()) screen->Renew();
}

Text::Text(Node* parent, const char* name, Kind kind, const char* textKey) : Node(parent, name, kind), key(textKey) {}

// ---- what it says

const std::string& Text::Value() const {
    if (key && keyRound != languageRound) {
        keyRound = languageRound;
        // A key that starts with '=' is its own text: "=OK" shows OK and is not looked up.
        text = *key == '=' ? key + 1 : TextOfKey.IsBound() ? TextOfKey(key) : std::string(key);
        laidKnown = false;
    }
    return text;
}

void Text::Show(std::string_view to, bool asPlain) {
    // While a key is set even an equal text must go on, or the next language change would replace
    // it.
    if (!key && text == to && plain == asPlain) return;
    key = nullptr;
    text = to;
    plain = asPlain;
    laidKnown = false;
    ContentChanged();
}

void Text::Set(std::string_view to) { Show(to, false); }

void Text::SetPlain(std::string_view to) { Show(to, true); }

void Text::SetKey(const char* textKey) {
    if (key == textKey) return;
    // Only the pointer is kept, so the characters must live as long as the key is in use.
    key = textKey;
    keyRound = 0;
    plain = false;
    if (!key) text.clear();
    laidKnown = false;
    ContentChanged();
}

// ---- how it looks

const TextStyle& Text::Style() const {
    if (styleRound != Theme::Round() || styledLook != Look()) {
        styleRound = Theme::Round();
        styledLook = Look();
        // The style member holds the theme's parts and the text's own together. The theme
        // overwrites them all, so the parts marked in own are put back from this copy.
        TextStyle before = style;
        style = Theme::Current().StyleOf(*this);
        padding = Theme::Current().PaddingOf(*this);
        if (own & kColor) style.color = before.color;
        if (own & kFontSize) style.size = before.size;
        if (own & kFace) style.face = before.face;
        if (own & kWrap) style.wrap = before.wrap;
        if (own & kAlign) style.along = before.along, style.down = before.down;
        if (!(style == before)) laidKnown = false;
    }
    return style;
}

void Text::StateChanged() {
    const platform::Face before = style.face;
    // Makes Style ask the theme again although neither its round nor the look has changed.
    styleRound = 0;
    if (Style().face != before)
        ContentChanged();  // bold letters need more room
    else
        Repaint();
}

void Text::StyleChanged(Own part) {
    own |= part;
    laidKnown = false;
    // Neither changes the size, so the parents needn't be laid out. The runs carry their colour,
    // though, which is why laidKnown was cleared.
    if (part == kColor || part == kAlign)
        Repaint();
    else
        ContentChanged();
}

void Text::SetColor(Color to) {
    // Equal isn't enough: a colour that came from the theme must still be marked as own, or the
    // next theme would change it.
    if ((own & kColor) && style.color == to) return;
    style.color = to;
    StyleChanged(kColor);
}

void Text::SetFontSize(float to) {
    if ((own & kFontSize) && style.size == to) return;
    style.size = to;
    StyleChanged(kFontSize);
}

void Text::SetWrap(bool on) {
    if ((own & kWrap) && style.wrap == on) return;
    style.wrap = on;
    StyleChanged(kWrap);
}

void Text::SetAlign(Along along, Down down) {
    if ((own & kAlign) && style.along == along && style.down == down) return;
    style.along = along;
    style.down = down;
    StyleChanged(kAlign);
}

void Text::ResetStyle() {
    own = 0;
    styleRound = 0;
    laidKnown = false;
    ContentChanged();
}

// ---- layout

Vector2 Text::Measure(float maxWidth) const {
    const std::string& value = Value();
    const TextStyle& how = Style();
    float across = padding.left + padding.right;
    Vector2 room{maxWidth > 0 ? std::max(1.f, maxWidth - across) : 0, 0};
    // A natural layout was neither broken, shrunk nor cut, so it serves any room that is wide
    // enough. Another one might come out differently in this room and is made anew.
    if (!(laidKnown && laid.natural && (room.x <= 0 || laid.size.x <= room.x))) {
        LayOut(value, plain, how, room, laid);
        laidRoom = room;
        laidKnown = true;
    }
    // Whole units, so that what follows stands on them too.
    Vector2 least = Theme::Current().LeastSize(*this);
    // The small deduction keeps rounding errors from adding a unit: 100.005 gives 100, but 100.2
    // gives 101.
    return {std::max(least.x, std::ceil(laid.size.x - 0.01f) + across),
            std::max(least.y, std::ceil(laid.size.y - 0.01f) + padding.top + padding.bottom)};
}

Rect Text::Room() const {
    Vector2 size = LaidSize();
    return {padding.left, padding.top, size.x - padding.left - padding.right, size.y - padding.top - padding.bottom};
}

const TextLayout& Text::Laid() const {
    const std::string& value = Value();
    const TextStyle& how = Style();
    Rect in = Room();
    // A text without a size of its own runs as far as it likes.
    Vector2 room{LaidSize().x > 0 ? std::max(1.f, in.width) : 0, LaidSize().y > 0 ? std::max(1.f, in.height) : 0};
    // A single line is not held to the height, just as LayOut doesn't cut it for that. A layout
    // that isn't natural can be used again only for the very room it was made for.
    bool fits = laid.natural && (room.x <= 0 || laid.size.x <= room.x + 0.05f) &&
                (laid.lines <= 1 || room.y <= 0 || laid.size.y <= room.y);
    if (!laidKnown || !(fits || laidRoom == room)) {
        LayOut(value, plain, how, room, laid);
        laidRoom = room;
        laidKnown = true;
    }
    return laid;
}

Rect Text::TextBounds() const {
    const TextLayout& layout = Laid();
    Rect in = Room();
    // Negative when the text is taller than its room; centred text then stands out equally at both
    // ends.
    float free = in.height - layout.size.y;
    return {in.x + AlongOffset(style.along, in.width, layout.size.x),
            in.y + (style.down == Down::Top      ? 0
                    : style.down == Down::Bottom ? free
                                                 : free / 2),
            layout.size.x, layout.size.y};
}

// ---- drawing

void Text::Paint(platform::Canvas& canvas) const {
    Node::Paint(canvas);
    PaintText(canvas);
}

void Text::PaintText(platform::Canvas& canvas, float alpha) const {
    // Must come first: it brings text, style and padding up to date, and the lines below read
    // those members directly.
    const TextLayout& layout = Laid();
    if (layout.runs.empty()) return;
    Rect in = Room();
    float top = TextBounds().y;
    platform::Pen pen;
    pen.shadow = style.shadow.Faded(alpha);
    pen.outlined = style.outlined;
    for (size_t i = 0; i < layout.runs.size();) {
        size_t end = i;
        while (end < layout.runs.size() && layout.runs[end].line == layout.runs[i].line) ++end;
        // The end of a line's last run is the line's width, so each line is aligned by itself.
        const TextRun& last = layout.runs[end - 1];
        float left = in.x + AlongOffset(style.along, in.width, last.x + last.width);
        for (; i < end; ++i) {
            const TextRun& run = layout.runs[i];
            if (!run.color.a) continue;  // it only keeps its place
            pen.face = run.face;
            pen.size = run.size;
            pen.color = run.color.Faded(alpha);
            pen.slanted = run.slanted;
            // A run of length 0 is the ellipsis that CutLine put in; it has no characters in the
            // text.
            std::string_view part = run.length ? std::string_view(text).substr(run.from, run.length) : "\u2026";
            canvas.Text({left + run.x, top + run.baseline}, part, pen);
        }
    }
}

}  // namespace ui
