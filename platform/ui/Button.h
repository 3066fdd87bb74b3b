#pragma once
#include "platform/ui/Sounds.h"
#include "platform/ui/Text.h"

namespace ui {

// Plays the sound of that id, as the program knows it.
inline platform::Port<void(uint32_t sound)> PlaySound{"PlaySound"};

// Its text is its caption. Switched off it does nothing, but still covers what lies under it.
class Button : public Text {
public:
    Button(Node* parent, const char* name, const char* textKey = nullptr)
        : Button(parent, name, Kind::Button, textKey) {}
    Button(Node& parent, const char* name, const char* textKey = nullptr) : Button(&parent, name, textKey) {}

    // The first sound, then the action. OnClick replaces what was there, AddClick adds to it.
    void OnClick(uint32_t sound, Callback<void()> action);
    void OnClick(Callback<void()> action) { OnClick(0, std::move(action)); }
    void AddClick(Callback<void()> action) { clicked.Add(std::move(action)); }
    void ClearClick() { clicked.Clear(); }
    void Click();  // as if pressed; nothing while it is off

    void SetInteractable(bool on);
    bool IsInteractable() const { return interactable; }
    void SetSelected(bool on);  // a look only
    LookState State() const override;

    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;

protected:
    Button(Node* parent, const char* name, Kind kind, const char* textKey);
    virtual void Clicked();

    bool selected = false;

private:
    Event<> clicked;
    uint32_t sound = 0;
    bool interactable = true, hover = false, pressed = false;
};

class ToggleGroup;

class Toggle : public Button {
public:
    Toggle(Node* parent, const char* name, const char* textKey = nullptr)
        : Button(parent, name, Kind::Toggle, textKey) {}
    Toggle(Node& parent, const char* name, const char* textKey = nullptr) : Toggle(&parent, name, textKey) {}
    ~Toggle() override;

    bool IsOn() const { return selected; }
    void SetOn(bool on);        // tells the listeners when it changes
    void SetOnSilent(bool on);  // tells nobody
    void OnChange(Callback<void(bool on)> action) { changed.Set(std::move(action)); }
    void OnChange(uint32_t sound, Callback<void(bool on)> action);
    void AddChange(Callback<void(bool on)> action) { changed.Add(std::move(action)); }

protected:
    void Clicked() override;

private:
    friend class ToggleGroup;
    void Change(bool on, bool tell);

    ToggleGroup* group = nullptr;
    Event<bool> changed;
    uint32_t changeSound = 0;
};

// At most one of its toggles is on.
class ToggleGroup {
public:
    ToggleGroup() = default;
    ToggleGroup(const ToggleGroup&) = delete;
    ~ToggleGroup();

    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    void AllowNone(bool to) { mayBeOff = to; }  // pressing the one that is on switches it off
    Toggle* On() const;
    std::span<Toggle* const> All() const { return toggles; }

private:
    friend class Toggle;
    std::vector<Toggle*> toggles;
    bool mayBeOff = false;
};

}  // namespace ui
