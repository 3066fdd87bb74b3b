#pragma once
#include <cstdint>

enum class eReddotContentsType : int32_t;

bool MayLeadGuild(uint32_t classType);  // the configuration names the classes that do

// The player has seen what its badge stands for: it is gone until the next day, or until there is something new.
void LookedAt(eReddotContentsType place);
void LookedAt(eReddotContentsType place, uint64_t id);  // at one of them

// It is gone, or comes anew: then it is news again.
void Forget(eReddotContentsType place, uint64_t id);
void ForgetGuild();  // for another one all of it is news
