/*
 * Edits a UTF-8 string by byte offsets that keep to the starts of characters, and draws it with
 * selection, caret and unfinished input. Typing, deleting and pasting all end in Replace, which
 * filters through Allowed, puts the caret behind the new text and tells the listeners last. Lay
 * builds the text as it shows and also moves the view after the caret, so painting, hit testing
 * and CaretBounds agree on one layout. The screen drives focus and blinking through the private
 * methods. Listeners may destroy the field, so code that goes on after them checks a NodeRef
 * first.
 */
#include "platform/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Canvas.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"

namespace ui {

// UTF-8 marks each byte after a character's first with the upper bits 10. Counting the others
// counts characters: "é" is two bytes but one character.
static bool Continues(char byte) { return (byte & 0xC0) == 0x80; }

static int CountCharacters(std::string_view text) {
    return int(std::count_if(text.begin(), text.end(), [](char c) { return !Continues(c); }));
}

// The base Text holds the placeholder; what the player writes is kept apart in value.
InputField::InputField(Node* parent, const char* name, const char* placeholderKey)
    : Text(parent, name, Kind::InputField, placeholderKey) {
    SetCatchesPointer(true);
}

// ---- settings

void InputField::SetPlaceholder(std::string_view text) { Text::Set(text); }

void InputField::SetLimit(int characters) {
    limit = characters;
    // Setting the value to itself sends it through Allowed again, which cuts it at the new limit
    // and tells the listeners.
    if (limit > 0 && CountCharacters(value) > limit) Set(value);
}

void InputField::SetAccepts(Accepts to) {
    accepts = to;
    // Password shows dots instead of letters, so the look can change while the value doesn't.
    Repaint();
}

void InputField::SetLines(bool several) {
    severalLines = several;
    scrolled = {};
    SetWrap(several);
}

void InputField::SetInteractable(bool on) {
    // Only a real change is announced, but the focus is given up whenever the field is off.
    if (std::exchange(interactable, on) != on) StateChanged();
    if (!on) Unfocus();
}

LookState InputField::State() const {
    return {.hover = hover && interactable, .disabled = !interactable, .focused = focused};
}

// ---- value

// What of it may stand in the field, in at most so many characters.
std::string InputField::Allowed(std::string_view characters, int room) const {
    // A room of -1 never reaches 0 and so means no limit. Refused characters cost no room: "a", a
    // tab and "b" with room 2 give "ab".
    std::string allowed;
    while (!characters.empty() && room != 0) {
        std::string_view before = characters;
        char32_t c = platform::TakeCharacter(characters);
        if (c == '\r') continue;
        if (c == '\n' && !severalLines) continue;
        if (c < ' ' && c != '\n') continue;
        bool digit = c >= '0' && c <= '9', letter = (c | 32) >= 'a' && (c | 32) <= 'z';
        if (accepts == Accepts::Digits && !digit) continue;
        // Letters lets digits through too, and everything beyond ASCII, since only ASCII is sorted
        // here. A space or a line break is refused.
        if (accepts == Accepts::Letters && !digit && !letter && c < 0x80) continue;
        // Copies the very bytes that were taken from the front, so nothing is encoded anew.
        allowed += before.substr(0, before.size() - characters.size());
        if (room > 0) --room;
    }
    return allowed;
}

int InputField::RoomBeside(std::string_view kept) const {
    return limit > 0 ? std::max(0, limit - CountCharacters(kept)) : -1;
}

void InputField::Replace(size_t from, size_t to, std::string_view with) {
    // Room is counted without the part that gives way, so a full field can still have its
    // selection replaced. With limit 5, "hello" and bytes 1 to 3 selected, "hlo" stays and 2
    // characters fit; "ey" gives "heylo" with the caret at 3.
    std::string kept = value.substr(0, from) + value.substr(to);
    std::string allowed = Allowed(with, RoomBeside(kept));
    std::string result = kept.insert(from, allowed);
    caret = mark = from + allowed.size();
    blink = 0;
    Repaint();
    // The caret has moved and the selection is gone even if nothing was allowed in, but listeners
    // hear only of a changed value.
    if (result == value) return;
    value = std::move(result);
    if (severalLines) ContentChanged();
    // Must stay last: a listener may destroy the field, and no member is touched after it.
    changed();
}

void InputField::Set(std::string_view text) {
    std::string with(text);  // it may be a part of the value
    Replace(0, value.size(), with);
}

void InputField::SetSilent(std::string_view text) {
    // The filtered copy is made before value is overwritten, so text may point into the value.
    std::string allowed = Allowed(text, RoomBeside({}));
    if (allowed != value) scrolled = {};
    value = std::move(allowed);
    caret = mark = value.size();
    ContentChanged();
}

// ---- focus

void InputField::Focus() {
    if (Screen* screen = GetScreen(); screen && interactable) screen->SetFocus(this);
}

void InputField::Unfocus() {
    if (Screen* screen = GetScreen(); screen && focused) screen->SetFocus(nullptr);
}

void InputField::GainFocus() {
    focused = true;
    blink = 0;
    StateChanged();
    focusGained();
}

void InputField::LoseFocus() {
    focused = false;
    // The last syllable usually is still being made when the player presses a button.
    NodeRef self(this);
    // The unfinished text is moved out first, because Type clears composing before it reads its
    // argument. Its change listeners may destroy the field, hence the check below.
    if (!composing.empty()) Type(std::exchange(composing, {}));
    if (!self) return;
    mark = caret;
    scrolled = {};
    StateChanged();
    ended();
}

void InputField::Blink(double seconds) {
    bool shown = blink < 0.5f;
    // One round lasts a second, and the caret shows in its first half. Repainting happens only
    // when it turns: from 0.45 to 0.55 it vanishes, and past 1 it starts again at 0.
    blink += float(seconds);
    if (blink >= 1) blink = 0;
    if (shown != (blink < 0.5f)) Repaint();
}

// ---- editing

std::pair<size_t, size_t> InputField::Selection() const { return {std::min(caret, mark), std::max(caret, mark)}; }

std::string_view InputField::Selected() const {
    auto [from, to] = Selection();
    return std::string_view(value).substr(from, to - from);
}

void InputField::Type(std::string_view characters) {
    composing.clear();
    auto [from, to] = Selection();
    Replace(from, to, characters);
}

void InputField::Compose(std::string_view unfinished) {
    composing = unfinished;
    Repaint();
    // What was selected gives way as soon as composing starts, and the listeners hear of that. The
    // composed text itself enters the value only through Type.
    if (auto [from, to] = Selection(); from != to && !unfinished.empty()) Replace(from, to, "");
}

// The place one character, or one word, further.
size_t InputField::Next(size_t from, int direction, bool word) const {
    auto step = [&](size_t at) {
        // Adding size_t(-1) wraps round to one less. Bytes inside a character are passed over, so
        // the result is at a character's start or at the end.
        do at += size_t(direction);
        while (at > 0 && at < value.size() && Continues(value[at]));
        return at;
    };
    auto end = [&](size_t at) { return direction < 0 ? at == 0 : at >= value.size(); };
    auto space = [&](size_t at) { return value[direction < 0 ? at - 1 : at] == ' '; };
    // Without this a step left from 0 would wrap to a huge offset.
    if (end(from)) return from;
    // A word step passes spaces first, then letters up to the next space. In "go on now" it goes
    // left from 6 to 3, and right from 2 to 5. Only the space parts words, not a line break.
    if (!word) return step(from);
    while (!end(from) && space(from)) from = step(from);
    while (!end(from) && !space(from)) from = step(from);
    return from;
}

void InputField::MoveCaret(size_t to, bool select) {
    caret = to;
    // With select the mark stays behind, and the selection spans from it to the caret.
    if (!select) mark = to;
    blink = 0;
    Repaint();
}

bool InputField::Press(EditKey key, bool select, bool word) {
    if (!composing.empty()) return true;  // the input method's keys
    auto [from, to] = Selection();
    switch (key) {
        case EditKey::Left:
        case EditKey::Right: {
            int direction = key == EditKey::Left ? -1 : 1;
            // With a selection, a plain arrow goes to that side of it and doesn't step further.
            if (from != to && !select)
                MoveCaret(direction < 0 ? from : to, false);
            else
                MoveCaret(Next(caret, direction, word), select);
            return true;
        }
        case EditKey::Up:
        case EditKey::Down: {
            if (!severalLines) return false;
            Rect at = CaretBounds();
            float height = GetScreen() ? GetScreen()->Size().y : 0;
            // Aims at the middle of the neighbouring line: a caret at 100 with height 20 looks for
            // 90 on the way up. Rects have y down and At wants y up, so the line is turned over by
            // the screen's height.
            float line = at.Centre().y + (key == EditKey::Up ? -at.height : at.height);
            MoveCaret(At({at.x, height - line}), select);
            return true;
        }
        case EditKey::Home:
        case EditKey::End: {
            size_t edge = key == EditKey::Home ? 0 : value.size();
            if (severalLines && !word) {
                // Lines end at line breaks here, not where the text wraps. In "ab\ncd" with the
                // caret at 4, Home finds the break at 2 and goes to 3; End finds none and goes to
                // 5. With word both go to the ends of the whole value.
                size_t line = key == EditKey::Home ? (caret ? value.rfind('\n', caret - 1) : std::string::npos)
                                                   : value.find('\n', caret);
                if (line != std::string::npos) edge = key == EditKey::Home ? line + 1 : line;
            }
            MoveCaret(edge, select);
            return true;
        }
        case EditKey::Backspace:
            // At the very start Next answers the same place, so an empty range is replaced and
            // nobody is told.
            Replace(from == to ? Next(from, -1, word) : from, to, "");
            return true;
        case EditKey::Delete:
            Replace(from, from == to ? Next(to, 1, word) : to, "");
            return true;
        case EditKey::Enter:
            if (severalLines) {
                Replace(from, to, "\n");
            } else {
                NodeRef self(this);
                submitted();
                if (self) Unfocus();
            }
            return true;
        case EditKey::Escape:
            Unfocus();
            return true;
        case EditKey::SelectAll:
            mark = 0;
            MoveCaret(value.size(), true);
            return true;
        case EditKey::Copy:
        case EditKey::Cut:
            // A password never reaches the clipboard, yet the key counts as taken.
            if (from == to || accepts == Accepts::Password) return true;
            // Must come before the cut, since Selected is a view into the value.
            WriteClipboard(Selected());
            if (key == EditKey::Cut) Replace(from, to, "");
            return true;
        case EditKey::Paste:
            Type(ReadClipboard());
            return true;
    }
    return false;
}

// ---- where its letters stand

struct InputField::Drawn {
    std::string text;
    size_t composedFrom, composedTo;
    TextLayout layout;
    Rect room;
    Vector2 origin;  // of the layout, in the node's own Rect
    float line;
    bool dots;

    // The upper end of a caret before that byte.
    Vector2 Place(size_t byte) const {
        // Takes the last run that begins at or before the byte.
        const TextRun* run = nullptr;
        for (const TextRun& each : layout.runs)
            if (each.from <= byte) run = &each;
        if (!run) return {0, 0};
        std::string_view before = std::string_view(text).substr(run->from, byte - run->from);
        // After a line's end the caret stands at the start of the next one.
        bool below = before.size() > run->length && text[byte - 1] == '\n';
        // Each line break after the run's letters moves the caret one line down. For "ab\n\n" with
        // a run of 2 letters, byte 4 stands two lines below the run and byte 3 one.
        size_t ends = size_t(std::count(before.begin(), before.end(), '\n'));
        platform::Font& font = platform::Font::Of(run->face);
        float top = run->baseline - font.Ascent(run->size);
        if (below) return {0, top + float(ends) * line};
        // Bytes behind the run's letters, such as a space at which a line was wrapped, add no
        // width.
        return {run->x + font.Measure(before.substr(0, run->length), run->size), top};
    }
};

// While nobody writes, the rest can be read by scrolling.
static bool Overflows(const auto& drawn) { return drawn.layout.size.y > drawn.room.height; }

InputField::Drawn InputField::Lay() const {
    Drawn drawn;
    drawn.dots = accepts == Accepts::Password;
    if (drawn.dots) {
        for (int i = CountCharacters(value); i-- > 0;) drawn.text += "\u2022";
        // The dot takes 3 bytes in UTF-8, so a caret behind two characters stands at byte 6. Both
        // ends are equal, so text being composed doesn't show in a password.
        drawn.composedFrom = drawn.composedTo = size_t(CountCharacters(std::string_view(value).substr(0, caret))) * 3;
    } else {
        // Filtered like typed text, so the field shows only what it could take beside the value.
        const std::string unfinished = Allowed(composing, RoomBeside(value));
        drawn.text = value;
        drawn.text.insert(caret, unfinished);
        drawn.composedFrom = caret;
        drawn.composedTo = caret + unfinished.size();
    }
    const TextStyle& style = Style();
    TextStyle unfitted = style;
    unfitted.shrinkTo = 0;
    unfitted.wrap = severalLines;
    const Padding padding = Margins();
    Vector2 size = LaidSize();
    drawn.room = {padding.left, padding.top, size.x - padding.left - padding.right,
                  size.y - padding.top - padding.bottom};
    LayOut(drawn.text, true, unfitted, {severalLines ? std::max(1.f, drawn.room.width) : 0, 0}, drawn.layout);
    drawn.line = style.lineHeight > 0 ? style.lineHeight : platform::Font::Of(style.face).LineHeight(style.size);

    // While somebody writes the view follows the caret, which needs some room itself.
    const Vector2 view{drawn.room.width - 2, drawn.room.height}, text = drawn.layout.size;
    const Vector2 at = drawn.Place(drawn.composedTo);
    auto follow = [this](float& from, float caret, float caretEnd, float view, float text) {
        // Moves the view just as far as the caret needs: view 100 and caret at 130 turn 0 into 30.
        // The min keeps the lower bound from passing the upper one when the view is smaller than a
        // line.
        if (focused) from = std::clamp(from, std::min(caretEnd - view, caret), caret);
        from = std::clamp(from, 0.f, std::max(0.f, text - view));
    };
    follow(scrolled.x, at.x, at.x, view.x, text.x);
    if (severalLines) follow(scrolled.y, at.y, at.y + drawn.line, view.y, text.y);
    // Alignment counts only while the text fits; a longer one starts at the left and scrolls.
    const float left = text.x < view.x ? AlongOffset(style.along, view.x, text.x) : 0;
    const float top = severalLines ? 0 : (drawn.room.height - std::max(text.y, drawn.line)) / 2;
    drawn.origin = {drawn.room.x + left - scrolled.x, drawn.room.y + top - scrolled.y};
    return drawn;
}

Rect InputField::CaretBounds() const {
    Size();
    Drawn drawn = Lay();
    Vector2 at = drawn.Place(drawn.composedTo) + drawn.origin;
    Rect all = Bounds();
    // The caret is laid out in the node's own units. If 200 units cover 300 on the canvas, its
    // place and size grow by 1.5.
    float scale = LaidSize().x > 0 ? all.width / LaidSize().x : 1;
    return {all.x + at.x * scale, all.y + at.y * scale, 1.5f * scale, drawn.line * scale};
}

// Tries the start of each character and the end, and answers the nearest as an offset into the
// value. The layout also holds text being composed, so callers use the answer only while composing
// is empty.
size_t InputField::At(Vector2 canvasPoint) const {
    Vector2 point = FromCanvas(canvasPoint);
    Drawn drawn = Lay();
    point = Vector2{point.x, LaidSize().y - point.y} - drawn.origin;
    size_t best = 0;
    float nearest = 1e9f;
    size_t step = 0;
    for (size_t byte = 0;; ++step) {
        Vector2 at = drawn.Place(drawn.dots ? step * 3 : byte);
        bool sameLine = !severalLines || (point.y >= at.y && point.y < at.y + drawn.line);
        // Any place on another line costs at least 10000, so the line decides before the distance
        // along it. Above or below all lines, the line whose middle is nearest wins.
        float away =
            std::abs(at.x - point.x) + (sameLine ? 0 : 1e4f + std::abs(at.y + drawn.line / 2 - point.y) * 1e3f);
        if (away < nearest) nearest = away, best = byte;
        if (byte >= value.size()) break;
        byte = Next(byte, 1, false);
    }
    return best;
}

// ---- pointer

bool InputField::Hears(PointerAct act) const {
    // Laying out is the dear part and comes last. The wheel is wanted only where an unfocused
    // field has more lines than it shows.
    return act != PointerAct::Wheel || Node::Hears(act) || (severalLines && !focused && Overflows(Lay()));
}

bool InputField::TakesDrag(Vector2 way) const {
    // A disabled field takes only steep drags, to scroll through its text. An enabled single line
    // refuses them: a way of 3, -8 isn't its own.
    if (!interactable) return severalLines && std::abs(way.y) > std::abs(way.x) && Overflows(Lay());
    return severalLines || std::abs(way.x) >= std::abs(way.y);
}

void InputField::OnPointer(PointerAct act, const PointerEvent& event) {
    LookState before = State();
    if (act == PointerAct::Enter || act == PointerAct::Leave) hover = act == PointerAct::Enter;
    if (!(before == State())) StateChanged();
    if (severalLines && !focused && (act == PointerAct::Wheel || (act == PointerAct::Drag && !interactable))) {
        constexpr float kWheelStep = 40;
        // The offset may run past the text here; the next Lay brings it back into range. A drag of
        // 10 upwards adds 10, which moves the text up with the pointer.
        scrolled.y += act == PointerAct::Wheel ? -event.wheel.y * kWheelStep : event.delta.y;
        return Repaint();
    }
    if (!interactable || event.button != 0) return;
    NodeRef self(this);
    if (act == PointerAct::Down) {
        // Once focused, Lay shifts the view to the old caret, and the same point would then mean
        // another letter.
        const size_t pressed = At(event.position);  // before the view follows the caret
        Focus();
        // Listeners of the focus may have destroyed the field or shortened its value, hence the
        // check and the min.
        if (self && composing.empty()) MoveCaret(std::min(pressed, value.size()), false);
    }
    if (act == PointerAct::Drag && composing.empty()) MoveCaret(At(event.position), true);
    if (self) Node::OnPointer(act, event);
}

// ---- look

// Several lines begin below the frame; a single one stands in its middle anyway.
Padding InputField::Margins() const {
    constexpr float kAbove = 9;
    Padding padding = Theme::Current().PaddingOf(*this);
    if (severalLines) padding.top = padding.bottom = std::max(kAbove, padding.top);
    return padding;
}

Vector2 InputField::Measure(float maxWidth) const {
    Vector2 size = Text::Measure(maxWidth);
    const TextStyle& style = Style();
    const Padding padding = Margins();
    // Where there may be several, at least as many as so few letters may need.
    constexpr int kMostLines = 5, kLetters = 40;
    // A limit of 100 gives 1 + 100 / 40 = 3 lines, 20 gives the least of 2, and 400 or no limit
    // gives 5.
    const int count = !severalLines ? 1 : limit > 0 ? std::clamp(1 + limit / kLetters, 2, kMostLines) : kMostLines;
    const float lines = float(count) * platform::Font::Of(style.face).LineHeight(style.size);
    return {std::max(size.x, 120.f), std::max(size.y, lines + padding.top + padding.bottom)};
}

void InputField::Paint(platform::Canvas& canvas) const {
    Node::Paint(canvas);
    if (value.empty() && composing.empty()) {
        // The placeholder, where the first letter will stand.
        platform::DrawList words;
        platform::Canvas apart(words, canvas.PixelsPerUnit());
        PaintText(apart, 0.5f);
        const float above = severalLines ? TextBounds().y - Margins().top : 0;
        canvas.List().Append(words, {.y = -std::round(above * canvas.PixelsPerUnit())});
        // A focused field goes on, because its caret must show beside the placeholder.
        if (!focused) return;
    }
    Drawn drawn = Lay();
    const TextStyle& style = Style();
    float scale = canvas.PixelsPerUnit();
    Rect room = drawn.room;
    // The clip is given in pixels, while Fill and Text below take units. There must be no return
    // before PopClip.
    canvas.List().PushClip({room.x * scale, room.y * scale, room.width * scale, room.height * scale});

    auto [from, to] = Selection();
    // The selection counts bytes of the value, which match the drawn text neither in dots nor
    // while something is inserted by composing.
    if (from != to && !drawn.dots && composing.empty()) {
        for (const TextRun& run : drawn.layout.runs) {
            // Each run gets its own part: bytes 3 to 9 over runs 0 to 5 and 6 to 10 give 3 to 5
            // and 6 to 9.
            size_t first = std::max<size_t>(from, run.from), last = std::min<size_t>(to, run.from + run.length);
            if (first >= last) continue;
            Vector2 start = drawn.Place(first) + drawn.origin;
            float width = platform::Font::Of(run.face).Measure(std::string_view(drawn.text).substr(first, last - first),
                                                               run.size);
            canvas.Fill({start.x, start.y, width, drawn.line}, style.color.Faded(0.25f));
        }
    }
    platform::Pen pen;
    pen.face = style.face;
    pen.size = style.size;
    pen.color = style.color;
    for (const TextRun& run : drawn.layout.runs)
        canvas.Text({drawn.origin.x + run.x, drawn.origin.y + run.baseline},
                    std::string_view(drawn.text).substr(run.from, run.length), pen);
    if (drawn.composedFrom != drawn.composedTo) {
        Vector2 start = drawn.Place(drawn.composedFrom) + drawn.origin;
        Vector2 end = drawn.Place(drawn.composedTo) + drawn.origin;
        canvas.Fill({start.x, start.y + drawn.line - 2, end.x - start.x, 1}, style.color);
    }
    if (severalLines && !focused && Overflows(drawn)) {  // where one reads
        constexpr float kWide = 3;
        // With a room of 100 and a text of 400 the bar is 25 long, and scrolled by 200 it stands
        // at 50.
        const float share = room.height / drawn.layout.size.y;
        canvas.Fill({room.x + room.width - kWide, room.y + scrolled.y * share, kWide, room.height * share},
                    style.color.Faded(0.5f));
    }
    if (focused && blink < 0.5f) {
        // The caret stands behind the composed text, the same place that Lay keeps in view.
        Vector2 at = drawn.Place(drawn.composedTo) + drawn.origin;
        canvas.Fill({at.x, at.y, 1.5f, drawn.line}, style.color);
    }
    canvas.List().PopClip();
}

}  // namespace ui
