/*
 * Finds the Key for what SDL tells of a pressed key. KeyOf decides whether the written character
 * or the place on the keyboard counts; a character that counts is itself the key's number. ByPlace
 * handles the rest, first by runs of neighbouring places, then by a table of single ones.
 */
#include "platform/window/SdlKeys.h"

#include <SDL.h>

namespace platform {

namespace {

struct Placed {
    SDL_Scancode place;
    Key key;
};
// Places that ByPlace's rows don't cover. Two of them share Key::Menu, which is why the search
// goes from place to key.
constexpr Placed kPlaced[] = {
    {SDL_SCANCODE_BACKSPACE, Key::Backspace},
    {SDL_SCANCODE_TAB, Key::Tab},
    {SDL_SCANCODE_CLEAR, Key::Clear},
    {SDL_SCANCODE_RETURN, Key::Return},
    {SDL_SCANCODE_PAUSE, Key::Pause},
    {SDL_SCANCODE_ESCAPE, Key::Escape},
    {SDL_SCANCODE_SPACE, Key::Space},
    {SDL_SCANCODE_APOSTROPHE, Key::Quote},
    {SDL_SCANCODE_COMMA, Key::Comma},
    {SDL_SCANCODE_MINUS, Key::Minus},
    {SDL_SCANCODE_PERIOD, Key::Period},
    {SDL_SCANCODE_SLASH, Key::Slash},
    {SDL_SCANCODE_0, Key::Alpha0},
    {SDL_SCANCODE_SEMICOLON, Key::Semicolon},
    {SDL_SCANCODE_EQUALS, Key::Equals},
    {SDL_SCANCODE_LEFTBRACKET, Key::LeftBracket},
    {SDL_SCANCODE_BACKSLASH, Key::Backslash},
    {SDL_SCANCODE_RIGHTBRACKET, Key::RightBracket},
    {SDL_SCANCODE_GRAVE, Key::BackQuote},
    {SDL_SCANCODE_DELETE, Key::Delete},
    {SDL_SCANCODE_KP_0, Key::Keypad0},
    {SDL_SCANCODE_KP_PERIOD, Key::KeypadPeriod},
    {SDL_SCANCODE_KP_DIVIDE, Key::KeypadDivide},
    {SDL_SCANCODE_KP_MULTIPLY, Key::KeypadMultiply},
    {SDL_SCANCODE_KP_MINUS, Key::KeypadMinus},
    {SDL_SCANCODE_KP_PLUS, Key::KeypadPlus},
    {SDL_SCANCODE_KP_ENTER, Key::KeypadEnter},
    {SDL_SCANCODE_KP_EQUALS, Key::KeypadEquals},
    {SDL_SCANCODE_UP, Key::UpArrow},
    {SDL_SCANCODE_DOWN, Key::DownArrow},
    {SDL_SCANCODE_RIGHT, Key::RightArrow},
    {SDL_SCANCODE_LEFT, Key::LeftArrow},
    {SDL_SCANCODE_INSERT, Key::Insert},
    {SDL_SCANCODE_HOME, Key::Home},
    {SDL_SCANCODE_END, Key::End},
    {SDL_SCANCODE_PAGEUP, Key::PageUp},
    {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
    {SDL_SCANCODE_NUMLOCKCLEAR, Key::Numlock},
    {SDL_SCANCODE_CAPSLOCK, Key::CapsLock},
    {SDL_SCANCODE_SCROLLLOCK, Key::ScrollLock},
    {SDL_SCANCODE_RSHIFT, Key::RightShift},
    {SDL_SCANCODE_LSHIFT, Key::LeftShift},
    {SDL_SCANCODE_RCTRL, Key::RightControl},
    {SDL_SCANCODE_LCTRL, Key::LeftControl},
    {SDL_SCANCODE_RALT, Key::RightAlt},
    {SDL_SCANCODE_LALT, Key::LeftAlt},
    {SDL_SCANCODE_RGUI, Key::RightMeta},
    {SDL_SCANCODE_LGUI, Key::LeftMeta},
    {SDL_SCANCODE_HELP, Key::Help},
    {SDL_SCANCODE_PRINTSCREEN, Key::Print},
    {SDL_SCANCODE_SYSREQ, Key::SysReq},
    {SDL_SCANCODE_MENU, Key::Menu},
    {SDL_SCANCODE_APPLICATION, Key::Menu},
};

Key ByPlace(int32_t place) {
    // Runs where places and key numbers rise together. Place 32 is two after SDL_SCANCODE_1, so it
    // gives 49 + 2 = 51, the digit 3. The zeros stand in kPlaced because SDL puts them after the
    // 9, while their key numbers come before the 1. The F keys need two rows, as SDL's places jump
    // after F12; F15 at 106 still gives 282 + 12 + 2 = 296.
    constexpr struct {
        int32_t first, last;
        int key;
    } kRows[] = {{SDL_SCANCODE_A, SDL_SCANCODE_Z, int(Key::A)},
                 {SDL_SCANCODE_1, SDL_SCANCODE_9, int(Key::Alpha0) + 1},
                 {SDL_SCANCODE_KP_1, SDL_SCANCODE_KP_9, int(Key::Keypad0) + 1},
                 {SDL_SCANCODE_F1, SDL_SCANCODE_F12, int(Key::F1)},
                 {SDL_SCANCODE_F13, SDL_SCANCODE_F15, int(Key::F1) + 12}};
    for (const auto& row : kRows)
        if (place >= row.first && place <= row.last) return Key(row.key + place - row.first);
    for (const Placed& placed : kPlaced)
        if (placed.place == place) return placed.key;
    // Reached for places in neither list, such as multimedia keys.
    return Key::None;
}

}  // namespace

// The character counts, so that letters are where the player's keyboard has them. Digits go by their place, as some
// keyboards write them only with Shift, and so does all where another script is written.
Key KeyOf(int32_t character, int32_t place) {
    // Blank, tab, Return and the like are not above ' ', so they go by place.
    bool letter = character >= 'a' && character <= 'z', printable = character > ' ' && character < 127;
    // SDL has the 0 after the 9, so this range spans all ten digits.
    bool inDigitRow = place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_0;
    // A z at place 28 stays z, number 122. An & at place 30 is in the digit row and becomes
    // Alpha1. The Hangul letter 0x3145 at place 23 is no ASCII, so the place makes it T.
    return letter || (printable && !inDigitRow) ? Key(character) : ByPlace(place);
}

}  // namespace platform
