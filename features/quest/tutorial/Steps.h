#pragma once
#include "gamedata/Types.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialScript.h"

// What tutorials have in common: what must hold before one starts, and steps that do something by themselves.
namespace tutorial {

using platform::Routine;

// ---- may it start?
bool IsOpen(gamedata::Number contentsType);
bool OwnsItem(const TutorialRun& run);  // the one to pick

// ---- steps
Routine ShowItem(TutorialRun& run);     // to the front of the bag, which it opens
Routine ShowSecond(TutorialRun& run);   // to the front of the list that is open
Routine ShowSources(TutorialRun& run);  // where one gets the item whose window is open

Routine CloseWindows(TutorialRun& run);  // that stand before the HUD

template <class Panel>
Routine Close(TutorialRun&) {
    UIMgr::Close<Panel>();
    co_return;
}

}  // namespace tutorial
