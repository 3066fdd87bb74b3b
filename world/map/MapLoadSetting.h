#pragma once
#include <string>

#include "platform/math/Vector.h"

// Into which squares the loaders cut a stage.
namespace MapLoadSetting {

inline int EnableCellBase = 5;                // metres, for the scene's own pieces
inline int EnableCellDefault = 30;            // for the scenery
inline int EnableSearchCellDefaultValue = 1;  // so many squares around the player's are shown, and one more is kept

struct Cell {
    int x = 0, z = 0;
    bool operator==(const Cell&) const = default;
    std::string Key() const { return std::to_string(x) + "_" + std::to_string(z); }
};
// The one in the middle reaches to both sides of 0, so it is twice as wide.
inline Cell CellOf(platform::Vector3 at, int size) { return size ? Cell{int(at.x) / size, int(at.z) / size} : Cell(); }

}  // namespace MapLoadSetting
