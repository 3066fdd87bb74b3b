/*
 * Places the text and the button of AskAgain around its centre.
 */
#include "ui/kit/AskAgain.h"

#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"AskAgain", R"(
    size   420x100+
    centre 0,-26  againText~text.muted.centre 420x30
    centre 0,20   againBtn~button.blue 180x42
)"};
