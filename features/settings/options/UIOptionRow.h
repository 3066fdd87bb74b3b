#pragma once
#include "features/settings/options/OptionLine.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Text.h"
#include "ui/kit/DropDown.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Tabs.h"

// Any line of the settings. Only the control that it needs shows.
struct UIOptionRow : ui::View {
    void Show(const OptionLine& line);

    ui::Text heading{this, "heading"}, caption{this, "caption"}, part{this, "part"};
    ui::Icon icon{this, "icon"};
    ui::Toggle toggle{this, "toggle"};
    ui::Choice choice{this, "choice"};
    ui::DropDown list{this, "list"};
    ui::Slider slider{this, "slider"};
    ui::Text value{this, "value"};
    ui::Button button{this, "button"};
    ui::Text fact{this, "fact"}, known{this, "known"};  // alone, and beside the button
};
