/*
 * Names the function that books an enchant result after its showing.
 */
#pragma once
#include "protocol/message_item.h"
#include "views/enhance/ShownFirst.h"

void KeepEnchantedEquip(projectvosk_messages::ResEnchantEquip& answer);
using EquipShownFirst = ShownFirst<projectvosk_messages::ResEnchantEquip, KeepEnchantedEquip>;
