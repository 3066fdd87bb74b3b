/*
 * Turns the main player's distance into one enter or leave call per change, with a flag that is
 * set before the call goes out.
 */
#include "world/map/Zone.h"

#include "world/units/UnitBase.h"
#include "world/units/Units.h"

void Zone::OnFrame() {
    // A replaced player leaves first, so a new one already inside enters within the same frame.
    if (player != CharacterMgr::m_MainPlayer) Set(false);
    player = CharacterMgr::m_MainPlayer;
    Set(player && (player->Position() - Owner()->Position()).SquareLength() <= radius * radius);
}

void Zone::OnDisable() { Set(false); }

void Zone::Set(bool to) {
    if (to == hasPlayer) return;
    hasPlayer = to;
    to ? OnPlayerEnter() : OnPlayerLeave();
}
