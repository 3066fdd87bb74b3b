#pragma once
#include <vector>

#include "platform/base/Ref.h"

class UIBasePanel;

// From which window a panel was opened, so that it goes with that one:
//
//     void LateInit(uint32_t skill) { from.Note(*this); }
//     void OnLate() override {
//         UIBasePanel::OnLate();
//         if (from.IsGone()) Close();
//     }
class OpenedFrom {
public:
    static const UIBasePanel* Pressed();  // in which the press is that runs just now, if any

    // The pressed one, if any. What `isNeeded` belongs to the window behind a question, or else to the highest.
    void Note(const UIBasePanel& opened, bool isNeeded = false);
    // A question that closes as it opens something leaves it to the window behind.
    bool IsGone();

private:
    std::vector<platform::Ref<const UIBasePanel>> windows;  // that one, then those behind it
    bool isNew = false;
};
