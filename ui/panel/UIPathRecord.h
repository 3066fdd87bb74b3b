#pragma once
#include <cstdint>
#include <span>
#include <string_view>

enum class eSetSleepModeType : uint8_t {
    None,
    Mute,      // holds off the sleep mode while it is open
    NotClose,  // stays open when the sleep mode closes the others
};
enum class ePanelLoadPathType : int32_t { AssetBundle, ResourcesFolder };

// How the panel manager treats one panel class.
struct UIPathBase {
    std::string_view Type;
    std::string_view Path;
    bool IsCached = false;  // a closed one is hidden and used again
    bool IsSibling = true;  // comes to the top when it opens
    eSetSleepModeType sleepModeType = eSetSleepModeType::None;
    ePanelLoadPathType PanelLoadPathType = ePanelLoadPathType::AssetBundle;
    bool IsFullPanel = false;  // covers the world, which then rests
    float IsFullPanelEventDelay = 0;
    bool isPossibleKeyboardInput = false;  // the player may move while it is open

    // What its object is called: the last part of the path.
    std::string_view PrefabName() const { return Path.substr(Path.find_last_of('/') + 1); }
};

// One row for each panel class. A new panel gets its row in UIPathRecord.cpp.
namespace UIPathRecord {
std::span<const UIPathBase> All();
const UIPathBase* GetUIPathBase(std::string_view panelClass);  // none for a class without a row
}  // namespace UIPathRecord
