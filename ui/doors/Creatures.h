#pragma once
#include <cstdint>

#include "rules/creatures/PortraitCards.h"
#include "ui/panel/Doors.h"

// The windows of polymorphs and pets have the same tabs.
enum class CreatureContentType : int32_t { Info, Soul, Evolution, Potential, Collection, Encyclopedia, Dismantle };

class UIPolymorphNewPanel;
template <>
struct OpenArgs<UIPolymorphNewPanel> : Takes<CreatureContentType> {};

class UIPetNewPanel;
template <>
struct OpenArgs<UIPetNewPanel> : Takes<CreatureContentType> {};

// What potentials are good for: those of polymorphs, or of pets.
class UIPotentHelpPopup;
template <>
struct OpenArgs<UIPotentHelpPopup> : Takes<PortraitCardType> {};
