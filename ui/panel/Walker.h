#pragma once

// Walks through the game like a newcomer: once a second it presses the obvious button on the screen, the golden one,
// with the pointer, as a hand would. For pictures and for the run at the end of the tests.
class Walker {
public:
    void Step();

private:
    double next = 0;
    bool hasThrown = false;
};
