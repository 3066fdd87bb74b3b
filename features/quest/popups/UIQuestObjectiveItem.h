#pragma once
#include "platform/text/Format.h"
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"

struct Quest_ObjectiveTable;

// A step of a quest, and how much of it is done.
struct UIQuestObjectiveItem : ui::View {
    ui::Icon CheckBoxObj{this, "CheckBoxObj"};
    ui::Text ObjectiveText{this, "ObjectiveText"}, ValueText{this, "ValueText"};
    void Show(const Quest_ObjectiveTable& objective, uint32_t value);
};
