#pragma once
#include <cstdint>

#include "platform/base/Bound.h"
#include "ui/panel/Doors.h"

struct Stage_DungeonTable;

// The windows of the dungeons among themselves. All take the dungeon, by its row.
class UIDungeonAccessoryDungeonPopup;
class UIDungeonRuneDungeonPopup;
class UIDungeonEntryPopUp;
class UIDungeonInfoPopUp;
class UIDungeonChargePopUp;

template <>
struct OpenArgs<UIDungeonAccessoryDungeonPopup> : Takes<uint32_t, uint32_t> {};  // a step to begin with
template <>
struct OpenArgs<UIDungeonRuneDungeonPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIDungeonEntryPopUp> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIDungeonInfoPopUp> : Takes<uint32_t, uint32_t> {};  // a floor to begin with
template <>
struct OpenArgs<UIDungeonChargePopUp> : Takes<uint32_t> {};

// The window from which one goes in; it shows that step.
void OpenDungeonEntry(const Stage_DungeonTable& dungeon, uint32_t step = 0);
// No reward is left there: whether to go in all the same.
void AskToEnterForNothing(platform::Bound<void()> enter);
