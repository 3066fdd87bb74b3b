/*
 * Shows a page number and passes presses of the arrows on as steps of -1 and 1. It doesn't change
 * the number itself: the owner answers a step by calling Show again.
 */
#include "views/items/PageTurner.h"

#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"PageTurner", R"(
    size    0x40
    centre  0,0  row 12  previousPageBtn~button.mini @36 pageText~text.cell 80x30 nextPageBtn~button.mini @36
)"};

void PageTurner::OnTurn(platform::Callback<void(int)> action) {
    turn = std::move(action);
    previousPageBtn.OnClick(ui::Sound::Up, [this] { turn(-1); });
    nextPageBtn.OnClick(ui::Sound::Up, [this] { turn(1); });
}

void PageTurner::Show(uint64_t page, uint64_t count) {
    SetActive(count > 1);
    // Pages count from 0 but are read from 1: page 1 of 5 becomes "2/5".
    pageText.Set(platform::Format("{0}/{1}", page + 1, count));
    previousPageBtn.SetInteractable(page > 0);
    nextPageBtn.SetInteractable(page + 1 < count);
}
