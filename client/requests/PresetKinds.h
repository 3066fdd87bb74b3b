#pragma once
#include <span>

#include "gamedata/Types.h"
#include "protocol/enum.h"

// One kind of presets: what unlocks it, which of its presets is in use, and how another comes into use.
struct PresetKind {
    projectvosk_enum::ePresetType type;
    eContentsType contents;  // None: open from the start
    uint32_t (*current)();
    double (*coolTime)();  // seconds after each change until the next
    void (*change)(const PresetKind& kind, uint32_t index);

    double Rest() const;  // seconds until it can be changed; 0 when it can
    // Asks the server, unless an answer to the last question is still due.
    void Change(uint32_t index) const;

    static std::span<const PresetKind> All();
    static const PresetKind* Find(projectvosk_enum::ePresetType type);  // null for what is none
};
