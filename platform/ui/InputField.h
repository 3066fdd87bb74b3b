#pragma once
#include "platform/ui/Button.h"

namespace ui {

// What the keyboard sends to the focused field. Other keys are the program's.
enum class EditKey : uint8_t { Left, Right, Home, End, Up, Down, Backspace, Delete, Enter, Escape, Tab };

// A line, or several, that the player writes. Its text is always shown plain.
class InputField : public Text {
public:
    enum class Accepts : uint8_t { Anything, Digits, Letters, Password };

    InputField(Node* parent, const char* name, const char* placeholderKey = nullptr);
    InputField(Node& parent, const char* name, const char* placeholderKey = nullptr)
        : InputField(&parent, name, placeholderKey) {}

    void Set(std::string_view text);        // tells the listeners when it changes
    void SetSilent(std::string_view text);  // tells nobody
    void SetPlaceholder(std::string_view text);
    std::string Placeholder() const;
    void SetLimit(int characters);  // 0 for none
    int Limit() const { return limit; }
    void SetAccepts(Accepts to) { accepts = to; }
    void SetLines(bool several) { severalLines = several; }
    void SetInteractable(bool on);
    bool IsInteractable() const { return interactable; }

    void OnChange(Callback<void()> action) { changed.Set(std::move(action)); }
    void AddChange(Callback<void()> action) { changed.Add(std::move(action)); }
    void OnEnd(Callback<void()> action) { ended.Set(std::move(action)); }         // the focus left
    void OnSubmit(Callback<void()> action) { submitted.Set(std::move(action)); }  // Enter
    void OnFocus(Callback<void()> action) { focusedEvent.Set(std::move(action)); }

    void Focus();
    void Unfocus();
    bool IsFocused() const { return focused; }

    // What the screen hands on while the field has the focus.
    void Type(std::string_view characters);
    void Compose(std::string_view unfinished);  // what the input method is still making; shown, not yet the value
    bool Press(EditKey key, bool select = false, bool word = false);  // answers whether the field took it
    void SelectAll();
    std::string Selected() const;
    Rect CaretBounds() const;  // on the canvas; where the input method shows its choices

    LookState State() const override;
    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;

protected:
    void Paint(Painter& painter) const override;

private:
    friend class Screen;
    void Replace(size_t from, size_t to, std::string_view with);
    void Show();
    void GainFocus();
    void LoseFocus();
    size_t At(Vector2 canvasPoint) const;

    std::string value, composing;
    mutable std::string placeholder;
    const char* placeholderKey;
    size_t caret = 0, mark = 0;  // bytes; what is between them is selected
    int limit = 0;
    Accepts accepts = Accepts::Anything;
    bool severalLines = false, interactable = true, focused = false, hover = false;
    Event<> changed, ended, submitted, focusedEvent;
};

}  // namespace ui
