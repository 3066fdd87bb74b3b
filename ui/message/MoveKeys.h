#pragma once

class UIUpdate;

// Turns held movement keys into the thumb stick's directions. Of two opposite keys the later one counts, and the
// earlier resumes when that is let go.
class MoveKeys {
public:
    void Listen(UIUpdate* owner, bool on);
    bool IsListening() const { return listening; }
    void Update();  // once a frame
    void Clear() { across = down = {}; }
    bool IsAnyHeld() const { return across.now || across.before || down.now || down.before; }

private:
    struct Pair {
        int now = 0, before = 0;  // -1, 1 or none
        void Press(int key);
        void Release(int key);
    };
    Pair across, down;
    bool listening = false, moving = false;
};
