/*
 * Lets the player combine a sign and a ground into an emblem, with one tab for each layer. Begin
 * sets the starting pair, and Show draws the preview and the grid for the selected tab. A click in
 * the grid writes to icon or background and calls Show again, so the owner can read both fields at
 * any time after Begin.
 */
#include "features/guild/lobby/MarkChoice.h"

#include "client/model/guild/Guild.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_MarkTable.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;

// The grid starts 52 down, below the tabs with their height of 36, and ends at 52 + 196 = 248,
// within the height of 250.
static const ui::LayoutFile layout{"MarkChoice", R"(
    size      500x250
    topleft   0,20    preview~none 96x96
    topright  0,0     layers~tabs.small 384x36
    topright  0,52    markScroll~none 384x196
)"};

// Layers count from 0 like the tabs, the table's types from 1: layer 0 finds type 1, the signs,
// and layer 1 finds type 2, the grounds.
static std::vector<const Guild_MarkTable*> MarksOf(int layer) {
    std::vector<const Guild_MarkTable*> marks;
    for (const Guild_MarkTable* row : GetGuildMarkInfoDatasAll())
        if (row->GuildMarkType == layer + 1) marks.push_back(row);
    return marks;
}

MarkChoice::MarkChoice(Node* parent, const char* name) : View(parent, name) {
    layers.SetKeys({"CommonUI_0008", "CommonUI_0009"}, [this](int) { Show(); });
    marks.SetColumns(5);
}

void MarkChoice::Begin(uint32_t ofIcon, uint32_t ofBackground) {
    const auto firstOf = [](int layer) {
        const auto marks = MarksOf(layer);
        // With no marks in the table the choice stays 0.
        return marks.empty() ? 0 : uint32_t(marks[0]->TID);
    };
    icon = ofIcon ? ofIcon : firstOf(0);
    background = ofBackground ? ofBackground : firstOf(1);
    layers.SelectSilent(0);
    Show();
}

void MarkChoice::Show() {
    // The ground goes first here, the other way round from Begin.
    preview.Show(background, icon);
    const bool isGround = layers.Selected() == 1;
    // The flag doubles as the layer: false is 0, true is 1.
    const auto rows = MarksOf(isGround);
    const int count = int(rows.size());
    marks.SetScrollItems(
        count,
        [this, rows, isGround](int at, ui::Item& cell) {
            const Guild_MarkTable& row = *rows[size_t(at)];
            // Refers to the field of the layer being shown, so the click below changes that one
            // and leaves the other as it is.
            uint32_t& chosen = isGround ? background : icon;
            // A guild of level 3 sees a mark with MarkOpenLv 5 locked, with the note "Lv.5"; from
            // level 5 on it is open and without a note.
            const bool isOpen = NetData::GetGuildDataLevel() >= row.MarkOpenLv;
            cell.Set({.sprite = std::string(ResourcesLoader::GetGuildMarkSprite(row.TID)),
                      .grade = ResourcesLoader::GetGuildMarkTint(row.TID),
                      .locked = !isOpen,
                      .chosen = row.TID == chosen,
                      .note = isOpen ? std::string() : platform::Format("Lv.{0}", row.MarkOpenLv)});
            cell.SetInteractable(isOpen);
            cell.OnClick(ui::Sound::Press, [this, &chosen, tid = row.TID] {
                chosen = tid;
                Show();
            });
        },
        false);
}
