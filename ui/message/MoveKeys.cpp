/*
 * Turns the start and stop events of the movement keys into one direction for each axis. Listen
 * registers handlers that change the two pairs; Update reads them and tells the ports when
 * movement begins, goes on and ends.
 */
#include "ui/message/MoveKeys.h"

#include <utility>

#include "client/settings/ControlKeySetData.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/Ports.h"

void MoveKeys::Pair::Press(int key) {
    // Left, then right gives now = 1 and before = -1; letting go of right brings back -1.
    before = now;
    now = key;
}

void MoveKeys::Pair::Release(int key) {
    // Cleared first, so that a key pressed twice in a row doesn't resume itself when let go.
    if (before == key) before = 0;
    if (now == key) now = std::exchange(before, 0);
}

void MoveKeys::Listen(UIUpdate* owner, bool on) {
    struct Key {
        const Event<>&start, &stop;
        Pair MoveKeys::*pair;
        int direction;
    };
    // Static, because the handlers keep references to its entries after Listen returns.
    static const Key kKeys[] = {
        {events::StartMoveForward, events::StopMoveForward, &MoveKeys::down, 1},
        {events::StartMoveBack, events::StopMoveBack, &MoveKeys::down, -1},
        {events::StartMoveLeft, events::StopMoveLeft, &MoveKeys::across, -1},
        {events::StartMoveRight, events::StopMoveRight, &MoveKeys::across, 1},
    };
    const Event<>& clear = events::InputKeyValueDirtyCheckEvent;

    listening = on;
    Clear();
    // Removing before registering keeps a repeated call from adding handlers twice.
    EventListner::RemoveEvent(clear, owner);
    for (const Key& key : kKeys) {
        EventListner::RemoveEvent(key.start, owner);
        EventListner::RemoveEvent(key.stop, owner);
        if (!on) continue;
        EventListner::RegisterListner(key.start, {owner, [this, &key] { (this->*key.pair).Press(key.direction); }});
        EventListner::RegisterListner(key.stop, {owner, [this, &key] { (this->*key.pair).Release(key.direction); }});
    }
    if (on) EventListner::RegisterListner(clear, {owner, [this] { Clear(); }});
}

void MoveKeys::Update() {
    if (!listening) return;
    bool held = across.now || down.now;
    if (held && !moving) ports::BeginJoyStickEvent();
    if (!held && moving) ports::EndJoyStick();
    moving = held;
    if (held) ports::PhotoModeJoyStick(float(across.now), float(down.now));
}
