#pragma once
#include <initializer_list>
#include <vector>

#include "platform/ui/Button.h"

class UIDynamicButtonGroup;

// A button that stays on when it is pressed, until another of its group is. Rows of a list may be such buttons.
class UIDynamicButton : public ui::Button {
public:
    UIDynamicButton() : UIDynamicButton(nullptr, "button") {}
    UIDynamicButton(Node* parent, const char* name, const char* textKey = nullptr) : Button(parent, name, textKey) {}
    UIDynamicButton(Node& parent, const char* name, const char* textKey = nullptr) : Button(parent, name, textKey) {}
    ~UIDynamicButton() override;

    void OnCallback(ui::Callback<void()> action) { onCallback.Set(std::move(action)); }
    void OffCallback(ui::Callback<void()> action) { offCallback.Set(std::move(action)); }
    void ClearAllCallback();
    bool needOverlapCallback = false;  // tells also when it is pressed while it is on

    bool isOn() const { return selected; }
    virtual void SetBtnState(bool on, bool callback = true);

protected:
    void Clicked() override;

private:
    friend class UIDynamicButtonGroup;
    UIDynamicButtonGroup* dynamicButtonGroup = nullptr;
    ui::Event<> onCallback, offCallback;
};

// At most one of its buttons is on.
class UIDynamicButtonGroup {
public:
    UIDynamicButtonGroup() = default;
    UIDynamicButtonGroup(const UIDynamicButtonGroup&) = delete;
    ~UIDynamicButtonGroup();

    void InitGroup(std::initializer_list<UIDynamicButton*> buttons);  // joins those that aren't in it yet
    void OnBtnEnable(const UIDynamicButton* button, bool callback = true);
    void OnBtnEnable(int index, bool callback = true);  // below 0: none
    UIDynamicButton* GetBtnByIdx(int index) const;

private:
    friend class UIDynamicButton;
    template <class F>
    void ForEach(F action);
    void CtrlOtherDynamicBtn(const UIDynamicButton* pressed);
    std::vector<UIDynamicButton*> buttons;
};
