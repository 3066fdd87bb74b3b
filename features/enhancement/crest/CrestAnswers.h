#pragma once
#include "protocol/message_item.h"
#include "views/enhance/ShownFirst.h"

// Crests change once it was shown what came of them.
void KeepEnchantedCrest(projectvosk_messages::ResEnchantCrest& answer);
using CrestEnchantShownFirst = ShownFirst<projectvosk_messages::ResEnchantCrest, KeepEnchantedCrest>;
void KeepSmeltedCrest(projectvosk_messages::ResSmeltCrest& answer);
using CrestSmeltShownFirst = ShownFirst<projectvosk_messages::ResSmeltCrest, KeepSmeltedCrest>;
