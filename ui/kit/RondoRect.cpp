/*
 * Lets an active tutorial hold lists still, through ui::HoldsLists.
 */
#include "ui/kit/RondoRect.h"

#include "ui/panel/Ports.h"

static platform::Bind holdLists{ui::HoldsLists, [] { return ports::IsTutorialActive(); }};
