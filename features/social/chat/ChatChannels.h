#pragma once
#include <string>
#include <string_view>

#include "client/model/Model.h"

// Where a line can go, and what it takes to send one there.
namespace ChatChannels {

enum Channel : int { Normal, Server, World, Party, Raid, Guild, Whisper, Union, Count };

inline ModelValue<int> chosen;  // for the next line

std::string_view NameOf(int channel);
bool Exists(int channel);              // the server's own has no entry
bool IsOpen(int channel);              // one belongs there: to a party, a guild...
std::string_view WhyNot(int channel);  // of one that isn't open; the key of a text, or nothing to say
std::string LockOf(int channel);       // why nothing can be written there for now; empty: it can

// What a line to the whole world costs.
struct Price {
    uint32_t item = 0;
    uint64_t count = 0;
};
Price WorldPrice();
int MostLetters();

// Tells the player why not. True when the line went out, or was nothing: then the field is emptied.
bool Send(int channel, std::string_view text, std::string_view whisperTo);

}  // namespace ChatChannels
