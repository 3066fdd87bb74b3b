/*
 * Keeps the id of the rune set that is filtered by and hands a choice to the callback given to
 * Init. A button, a text and a scrolled list of rows make up the view, and FilterTid lets the
 * owner read the current choice at any time.
 */
#pragma once
#include "ui/kit/Icon.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"

// Shows only the runes of a set: a button that opens the list of sets.
class UIRuneSetFilter : public ui::View {
public:
    UIRuneSetFilter(ui::Node* parent, const char* name);
    UIRuneSetFilter(ui::Node& parent, const char* name) : UIRuneSetFilter(&parent, name) {}

    void Init(platform::Callback<void(uint32_t filterTid)> clicked);  // 0 for all
    void Clear();
    void ShowList(bool open);
    uint32_t FilterTid() const { return curFilterTid; }

private:
    struct Row : ui::View {
        ui::Icon filterImg{this, "filterImg"};
        ui::Text filterNameText{this, "filterNameText"};
        ui::Button btn{this, "btn"};
    };
    void Choose(uint32_t filterTid);

    ui::Button runeFilterScrollOpenBtn{this, "runeFilterScrollOpenBtn"};
    ui::Text runeSetEffectText{this, "runeSetEffectText"};
    RondoRect<Row> runeSetFilterScrollRect{this, "runeSetFilterScrollRect"};
    // Starts at 0, the value for all, so a filter that nobody has touched holds nothing back.
    uint32_t curFilterTid = 0;
    platform::Callback<void(uint32_t)> clickCb;
};
