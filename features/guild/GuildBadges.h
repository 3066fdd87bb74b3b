#pragma once
#include <cstdint>

enum class eReddotContentsType : int32_t;

bool MayLeadGuild(uint32_t classType);  // the configuration names the classes that do

// The player has seen what its badge stands for: it is gone until the next day, or until there is something new.
void LookedAt(eReddotContentsType place);
void LookedAt(eReddotContentsType place, uint64_t id);  // at one of them

// What isn't there any more is news when it returns. For when all that is there is known.
void ForgetGone(eReddotContentsType place);
void FollowGuild();  // after joining or leaving one
