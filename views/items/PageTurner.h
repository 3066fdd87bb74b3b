/*
 * Declares a pair of arrows around a page number, for owners that keep the page themselves: they
 * pass OnTurn what a step does and call Show after each change.
 */
#pragma once
#include "platform/ui/Button.h"

// "2/5" between two arrows; nothing for a single page.
struct PageTurner : ui::View {
    PageTurner(Node* parent, const char* name) : View(parent, name) {}
    PageTurner(Node& parent, const char* name) : PageTurner(&parent, name) {}
    void OnTurn(platform::Callback<void(int by)> action);
    void Show(uint64_t page, uint64_t count);  // from 0 on

    ui::Button previousPageBtn{this, "previousPageBtn"};
    ui::Text pageText{this, "pageText"};
    ui::Button nextPageBtn{this, "nextPageBtn"};

private:
    platform::Callback<void(int)> turn;
};
