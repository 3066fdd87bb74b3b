#include "world/stage/GameInfoBase.h"

#include "client/requests/Ports.h"

bool GameInfoBase::InGameActive() { return ports::IsInGameActive(); }
