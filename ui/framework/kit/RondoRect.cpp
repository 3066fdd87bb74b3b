/*
 * Binds ui::HoldsLists to a function that tells whether a tutorial is active.
 */
#include "ui/framework/kit/RondoRect.h"

#include "ui/framework/panel/Ports.h"

static platform::Bind holdLists{ui::HoldsLists, [] { return ports::IsTutorialActive(); }};
