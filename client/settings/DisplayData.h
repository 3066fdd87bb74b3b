#pragma once
#include <cstdint>
#include <utility>

#include "platform/base/Bound.h"

enum class eDisplayType : int32_t {
    Own = -1,  // asked for at the start, or drawn with the mouse
    eDisplayType_1280x720,
    eDisplayType_1600x900,
    eDisplayType_1920x1080,
    eDisplayType_2460x1080,
    eDisplayType_2560x1080,
    eDisplayType_2560x1440,
    eDisplayType_2560x1600,
    eDisplayType_3200x1440,
    eDisplayType_3440x1440,
    eDisplayType_3840x1600,
    eDisplayType_3840x2160,
};

struct DisplayChoice {
    bool FullMode = false;  // as the window opens
    eDisplayType DisplayType = eDisplayType::eDisplayType_1280x720;
    std::pair<int, int> ownSize;  // 0 for none
};

// The window's size, or the whole screen. A change that the player doesn't confirm is taken back, so that nobody is
// left with a picture that can't be seen.
class DisplayData : public DisplayChoice {
public:
    void SetFullMode(bool to, platform::Bound<void()> rollback = {});
    void SetDisplayType(eDisplayType to, platform::Bound<void()> rollback = {});

    void Save() const;
    void Load(bool applies = true);  // nothing when nothing is stored
    void Follow();                   // takes over what became of the window without this
    void DisplayUpdate() const;
    void GetCurSize(int& width, int& height) const;

private:
    std::pair<int, int> SizeOf(eDisplayType type) const;
    template <class T>
    void Change(T DisplayChoice::*what, T to, platform::Bound<void()> rollback);

    DisplayChoice stored;  // for the next start: what was chosen, not what this one was asked for
};

namespace NetClientData {
inline DisplayData g_DisplayData;
}
