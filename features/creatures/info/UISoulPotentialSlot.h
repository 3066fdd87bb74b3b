/*
 * Writes a potential's name and value with a coloured difference from a base value, which stays
 * blank if both are equal.
 */
#pragma once
#include "platform/text/Format.h"
#include "rules/creatures/KindTables.h"
#include "ui/kit/FontColor.h"

// A form's potential, and by how much it differs from another.
struct UISoulPotentialSlot : ui::View {
    using View::View;
    void SetData(int potential, uint64_t baseValue, uint64_t curValue) {
        // The unsigned difference is read as a signed one, so 5 against 8 gives -3 and not a huge
        // number.
        const int64_t change = int64_t(curValue - baseValue);
        nameText.Set(creatures::TablesOf<creatures::Polymorphs>::potentialName(potential));
        valueText.Set(platform::Format("{0:N0}", curValue));
        changeText.SetText(change ? platform::Format(change > 0 ? "(+{0:N0})" : "({0:N0})", change) : "");
        if (change) changeText.OnColorChanger(change > 0 ? 2 : 1);
    }

    ui::Text nameText{this, "nameText"}, valueText{this, "valueText"};
    FontColor changeText{this, "changeText"};
};
