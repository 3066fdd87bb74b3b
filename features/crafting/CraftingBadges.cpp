/*
 * Works out which recipes carry a dot: those possible now, less those already looked at today. The
 * rule builds its whole list anew on its events, while LookAt and LookAtAll write to seenRecipes,
 * which the rule reads.
 */
#include "features/crafting/CraftingBadges.h"

#include <algorithm>

#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "features/crafting/CraftingRules.h"
#include "gamedata/lookups/Contents.h"

using namespace GameCoreGroupLowData;

static SeenToday seenRecipes{"MakingPanelShowDT_"};

using enum eEventType;
// The events follow what PossibleRecipes depends on, such as level, guild position, limits, gear
// and time. A new condition there needs its event here, or the dots go stale.
static ReddotMgr::Rule possible{
    eReddotContentsType::ItemMake,
    {TimeUpdate, LevelUp, MakeItemUpdate, MakeLimitUpdate, EquipAdd, EquipUpdate, EquipDelete, ItemAdd, ItemUpdate,
     ItemDelete, PositionChangeEquipAdd, PositionChangeEquipRemove, PresetChange, CharacterEquipUpdate, GuildJoin,
     LeaveGuild, GuildMemberAppoint},
    [] {
        ReddotMgr::Values values;
        if (!GetContentsIsOpenByContentsType(eContentsType::Making)) return values;
        values.main = Crafting::PossibleRecipes();
        std::erase_if(values.main, [](uint64_t recipe) { return seenRecipes.IsSeen(recipe); });
        return values;
    }};

void Crafting::LookAt(uint32_t recipe) {
    // One that can't be made yet shall have its dot when it can.
    if (!std::ranges::count(ReddotMgr::GetContenstUpdateValue(eReddotContentsType::ItemMake), recipe)) return;
    seenRecipes.Look(recipe);
    EventListner::TriggerEvent(events::SelectMakeItemByReddot, recipe);
}

// Marked as seen before the dots go, so that the next run of the rule doesn't bring them back.
void Crafting::LookAtAll() {
    const ReddotMgr::Ids recipes = ReddotMgr::GetContenstUpdateValue(eReddotContentsType::ItemMake);
    for (const uint64_t recipe : recipes) seenRecipes.Look(recipe);
    ReddotMgr::AllRemoveReddotContentsValue(eReddotContentsType::ItemMake);
}
