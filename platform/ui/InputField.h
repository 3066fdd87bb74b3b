#pragma once
#include "platform/ui/Button.h"

namespace ui {

// What the keyboard sends to the focused field. Other keys are the program's.
enum class EditKey : uint8_t {
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    Escape,
    SelectAll,
    Copy,
    Cut,
    Paste,
};

inline platform::Port<std::string()> ReadClipboard{"ReadClipboard"};
inline platform::Port<void(std::string_view)> WriteClipboard{"WriteClipboard"};

// A line, or several, that the player writes. Its text is always shown plain.
class InputField : public Text {
public:
    enum class Accepts : uint8_t { Anything, Digits, Letters, Password };

    InputField(Node* parent, const char* name, const char* placeholderKey = nullptr);
    InputField(Node& parent, const char* name, const char* placeholderKey = nullptr)
        : InputField(&parent, name, placeholderKey) {}

    const std::string& Value() const { return value; }
    bool IsEmpty() const { return value.empty(); }
    void Set(std::string_view text);        // tells the listeners when it changes
    void SetSilent(std::string_view text);  // tells nobody
    void SetPlaceholder(std::string_view text);
    void SetLimit(int characters);  // 0 for none
    int Limit() const { return limit; }
    void SetAccepts(Accepts to);
    void SetLines(bool several);
    void SetInteractable(bool on);
    bool IsInteractable() const { return interactable; }

    void OnChange(Callback<void()> action) { changed.Set(std::move(action)); }
    void AddChange(Callback<void()> action) { changed.Add(std::move(action)); }
    void OnEnd(Callback<void()> action) { ended.Set(std::move(action)); }         // the focus left
    void OnSubmit(Callback<void()> action) { submitted.Set(std::move(action)); }  // Enter
    void OnFocus(Callback<void()> action) { focusGained.Set(std::move(action)); }

    void Focus();
    void Unfocus();
    bool IsFocused() const { return focused; }

    // What the screen's owner hands on while the field has the focus.
    void Type(std::string_view characters);
    void Compose(std::string_view unfinished);  // what the input method is still making: shown, not yet the value
    bool Press(EditKey key, bool select = false, bool word = false);  // answers whether the field took it
    std::string_view Selected() const;
    Rect CaretBounds() const;  // on the canvas; there the input method shows its choices

    LookState State() const override;
    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;
    bool TakesDrag(Vector2 way) const override;  // along its line

protected:
    Vector2 Measure(float maxWidth) const override;
    void Paint(platform::Canvas& canvas) const override;

private:
    friend class Screen;
    void GainFocus();
    void LoseFocus();
    void Blink(double seconds);

    void Replace(size_t from, size_t to, std::string_view with);
    std::string Allowed(std::string_view characters, int room) const;
    int RoomBeside(std::string_view kept) const;  // characters; -1 without limit
    void MoveCaret(size_t to, bool select);
    size_t Next(size_t from, int direction, bool word) const;
    std::pair<size_t, size_t> Selection() const;

    // The text as it shows: with what is being composed, or in dots.
    struct Drawn;
    Drawn Lay() const;
    Padding Margins() const;
    size_t At(Vector2 canvasPoint) const;

    std::string value, composing;
    size_t caret = 0, mark = 0;  // bytes of the value; what lies between them is selected
    mutable Vector2 scrolled;    // so that the caret shows
    int limit = 0;
    float blink = 0;
    Accepts accepts = Accepts::Anything;
    bool severalLines = false, interactable = true, focused = false, hover = false;
    Event<> changed, ended, submitted, focusGained;
};

}  // namespace ui
