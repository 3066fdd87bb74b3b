#pragma once

struct GameDefine {
    // Whether table files are read in their packed form or as JSON text.
    static inline bool LowDataBinaryLoad = false;
    // The table converter reads JSON, and the texts of both editions.
    static inline bool isOnLowDataConverterScene = false;
};
