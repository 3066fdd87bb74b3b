/*
 * Listens for clicks and drags on the screen's world and hands clicks of button 0 to one of two
 * ports.
 */
#include "ui/panel/BackgroundInputField.h"

#include "platform/ui/Screen.h"
#include "ui/panel/Ports.h"

static void OnClickField() {
    // Asked at each tap, so a summon that starts after Cover is noticed.
    if (ports::IsGachaPlaying())
        ports::ClickGacha();
    else
        ports::ClickWorld();
}

void BackgroundInputField::Cover(ui::Screen& screen) {
    screen.world.Listen(ui::PointerAct::Click, [](const ui::PointerEvent& event) {
        if (event.button == 0) OnClickField();
    });
    screen.world.Listen(ui::PointerAct::Drag, [](const ui::PointerEvent&) {});  // looking around is no tap
}
