#pragma once
#include <string>

#include "platform/text/Number.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Names.h"

// A line of a testers' panel: what it is, the field to fill in, and perhaps the button that uses it.
//
//     Field questId{questPage, "questId", "=Quest", "=Complete"};
struct Field {
    Field(ui::Node& parent, const char* name, const char* captionKey, const char* buttonKey = nullptr)
        : caption(parent, ui::Lasting(std::string(name) + "Text"), captionKey),
          input(parent, name),
          button(parent, ui::Lasting(std::string(name) + "Btn"), buttonKey) {
        button.SetActive(buttonKey);
    }

    template <class T>
    std::optional<T> Number() const {
        return platform::ReadNumber<T>(input.Value());
    }
    bool IsBlank() const { return platform::Trimmed(input.Value()).empty(); }

    ui::Text caption;
    ui::InputField input;
    ui::Button button;
};
