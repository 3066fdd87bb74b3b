#pragma once

struct GameDefine {
    // Whether table files are read in their packed form or as JSON text.
    static inline bool LowDataBinaryLoad = false;
};
