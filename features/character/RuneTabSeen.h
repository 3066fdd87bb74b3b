#pragma once
// The runes' tab is new until the character has opened it once.
void SawRuneTab();
