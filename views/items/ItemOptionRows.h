#pragma once
#include "platform/ui/Text.h"
#include "rules/items/ItemOptions.h"
#include "ui/kit/RondoRect.h"

// A line of an item's options, with how it differs from the item it is compared with.
struct ItemInfoOptionGroup : ui::View {
    ui::Text optionText{this, "optionText"}, compareText{this, "compareText"};
    void SetData(const ItemInfoOptionData& line);
};

// Options under their heading; hidden without any.
//
//     OptionSection mainOption{this, "mainOption", "CommonUI_1848"};
//     mainOption.Show(options.main);
struct OptionSection : ui::View {
    OptionSection(ui::Node* parent, const char* name, const char* titleKey)
        : View(parent, name), optionTitleText(this, "optionTitleText", titleKey) {}
    void Show(std::vector<ItemInfoOptionData> lines);

    ui::Text optionTitleText;
    ui::List<ItemInfoOptionGroup> optionGroupList{this, "optionGroupList"};
};
