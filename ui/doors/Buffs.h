#pragma once
#include <memory>

#include "client/model/character/Buffs.h"
#include "ui/panel/Doors.h"

enum class BuffTap : int32_t { NONE, BUFF, PASSIVE, DEBUFF };

// What works on the main player.
class UIBuffPanel;
template <>
struct OpenArgs<UIBuffPanel> : Takes<BuffTap> {};

// One effect: at the left beside the list, or at the right.
class UIBuffInfo;
enum class BuffInfoPos : int32_t { Left, Right };
template <>
struct OpenArgs<UIBuffInfo> : Takes<std::shared_ptr<BuffData>, BuffInfoPos> {};
