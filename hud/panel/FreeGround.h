#pragma once
#include "platform/ui/Picture.h"

// Where beginners are told to tap: ground that one can walk to, with nobody and nothing before it.
struct FreeGround : ui::Picture {
    using Picture::Picture;
    // Stays where it is as long as that is free.
    void Find();
};
