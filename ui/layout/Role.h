#pragma once
#include <cstdint>

namespace ui {

// What a widget is for, where its name, kind and place among the others don't tell.
//     mainText.SetRole(ui::Role::Message);
enum class Role : uint8_t {
    Auto,
    Title,
    Message,  // centred, above everything else; in a row below its name
    Heading,
    Note,     // a small remark above the buttons
    Amount,   // in the header, with a sign
    Primary,  // the golden button
    Secondary,
    Danger,
    Close,
    Tab,
    Cover,  // over a row that is closed
    Badge,
    WholeRow,  // presses the row that it stands in
    Foot,      // from here on at the bottom of its section, however little stands above
    Nowhere,   // helpers without a place
};

// How a panel stands on the screen.
enum class Form : uint8_t {
    Auto,     // as its class says: full panels Full, popups Dialog, others Window
    Full,     // covers it, with a wide header
    Window,   // docked beside the world
    Dialog,   // in the middle, as high as its content
    Message,  // a small dialog without a title
    Hud,      // over the world, placed by a layout file
    Bare,     // no frame; as a layout file or the panel itself places it
};

enum class Dock : uint8_t { Centre, Left, Right };

}  // namespace ui
