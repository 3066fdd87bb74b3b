#pragma once

// For whoever has to say something before the program ends.
namespace platform {

// Forgets the wish to quit, and answers whether there was one. Who holds it up ends the program once all is said.
bool HoldUpQuitting();
// The program ends after this frame, and nobody holds it up any more. Signals may call this.
void QuitAtOnce();

}  // namespace platform
