#pragma once

// For whoever does something at the end of the game that mustn't be done if the player stays: he first reads what the
// server says holds, such as that nothing is kept, and may think better of it.
void AskBeforeTheEnd(void (*leave)());
