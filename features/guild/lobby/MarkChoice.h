#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "ui/kit/Item.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"

// Puts an emblem together out of a sign and its ground. What needs a higher guild is locked.
struct MarkChoice : ui::View {
    MarkChoice(Node* parent, const char* name);
    void Begin(uint32_t icon, uint32_t background);  // 0: the first there is

    GuildMark preview{this, "preview"};
    ui::Tabs layers{this, "layers"};
    RondoRect<ui::Item> marks{this, "markScroll"};
    uint32_t icon = 0, background = 0;

private:
    void Show();
};
