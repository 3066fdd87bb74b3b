#pragma once
#include <vector>

#include "platform/base/Bound.h"
#include "protocol/message_item.h"
#include "ui/panel/Doors.h"
#include "views/enhance/ShownFirst.h"

// Runes that deserve another attempt: worn ones, and better ones of the same place that aren't far yet.
std::vector<uint64_t> RunesToEnchant();

void KeepRune(projectvosk_messages::ResEnchantRune& answer);
using RuneShownFirst = ShownFirst<projectvosk_messages::ResEnchantRune, KeepRune>;

// Until which grade? Tells the answer.
class UIPopRuneEnchantSelect;
template <>
struct OpenArgs<UIPopRuneEnchantSelect> : Takes<uint64_t, platform::Bound<void(uint32_t grade)>> {};  // the rune

// What every step brings: the main options, or what the sub-options may become.
class UIRuneOptionPanel;
template <>
struct OpenArgs<UIRuneOptionPanel> : Takes<uint64_t, bool> {};  // the rune, whether the main ones
