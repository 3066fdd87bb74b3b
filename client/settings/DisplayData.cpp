/*
 * Applies the window's size or full screen mode and undoes a change that isn't confirmed. The
 * inherited fields describe the present window, while `stored` holds what the next start shall
 * use; Save writes only the latter. Setters go through Change, which applies the value, saves it
 * and starts a routine that restores the former state if the player doesn't keep it.
 */
#include "client/settings/DisplayData.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <utility>

#include "client/model/session/NetClientData.h"
#include "platform/storage/StoredSettings.h"
#include "platform/window/Window.h"

using platform::StoredSettings;

static const char kFullMode[] = "DisplayDataByFullMode2";
static const char kDisplayType[] = "DisplayDataByDisplayType2";
static const char kOwnWidth[] = "DisplayDataByOwnWidth", kOwnHeight[] = "DisplayDataByOwnHeight";
// The position is the value of eDisplayType, so both lists must keep the same order: {1920, 1080}
// is at 2, as is eDisplayType_1920x1080.
static constexpr std::pair<int, int> kSizes[] = {{1280, 720},  {1600, 900},  {1920, 1080}, {2460, 1080},
                                                 {2560, 1080}, {2560, 1440}, {2560, 1600}, {3200, 1440},
                                                 {3440, 1440}, {3840, 1600}, {3840, 2160}};

template <class T>
void DisplayData::Change(T DisplayChoice::*what, T to, platform::Bound<void()> rollback) {
    // The window may have been resized by hand, so its real state is taken over first; otherwise
    // the rollback would return to an outdated size.
    Follow();
    const DisplayData before = *this;
    this->*what = stored.*what = to;
    stored.ownSize = ownSize;
    Save();
    if (before.*what == to) return;
    DisplayUpdate();
    // The state travels as parameters, which the coroutine keeps in its own frame; references to
    // locals of Change would dangle after the first wait.
    platform::Routines::Start(
        [](DisplayData& data, DisplayData before, platform::Bound<void()> rollback) -> platform::Routine {
            if (co_await NetClientData::KeepsDisplayChange()) co_return;
            // The copy includes `stored`, so saving it also takes the refused choice out of the
            // settings.
            data = before;
            data.Save();
            data.DisplayUpdate();
            rollback();
        }(*this, before, std::move(rollback)));
}
void DisplayData::SetFullMode(bool to, platform::Bound<void()> rollback) {
    Change(&DisplayData::FullMode, to, std::move(rollback));
}
void DisplayData::SetDisplayType(eDisplayType to, platform::Bound<void()> rollback) {
    Change(&DisplayData::DisplayType, to, std::move(rollback));
}

void DisplayData::Save() const {
    StoredSettings::SetInt(kFullMode, stored.FullMode);
    StoredSettings::SetInt(kDisplayType, int(stored.DisplayType));
    StoredSettings::SetInt(kOwnWidth, stored.ownSize.first);
    StoredSettings::SetInt(kOwnHeight, stored.ownSize.second);
    StoredSettings::Save();
}
void DisplayData::Load(bool applies) {
    if (!StoredSettings::Has(kFullMode) && !StoredSettings::Has(kDisplayType)) return;
    stored.FullMode = StoredSettings::GetInt(kFullMode, FullMode) == 1;
    const int type = StoredSettings::GetInt(kDisplayType, int(DisplayType));
    const std::pair own{StoredSettings::GetInt(kOwnWidth, 0), StoredSettings::GetInt(kOwnHeight, 0)};
    if (own.first > 0 && own.second > 0) stored.ownSize = own;
    // Own is -1 and passes only when a size was stored for it. Without one the lower bound is 0,
    // so -1 is dropped and the earlier type stays.
    if (type >= (stored.ownSize.first ? int(eDisplayType::Own) : 0) && type < int(std::size(kSizes)))
        stored.DisplayType = eDisplayType(type);
    static_cast<DisplayChoice&>(*this) = stored;
    if (applies) DisplayUpdate();
}
void DisplayData::DisplayUpdate() const {
    int width, height;
    GetCurSize(width, height);
    // The UI is laid out anew when the window tells its new size.
    if (platform::Window* window = platform::Window::Main()) window->SetSize(width, height, FullMode);
}
void DisplayData::Follow() {
    const platform::Window* window = platform::Window::Main();
    if (!window) return;
    FullMode = window->IsFullScreen();
    const auto size = window->Size();
    // In full screen the window type is left alone, so the size to return to isn't lost.
    if (FullMode || size == SizeOf(DisplayType)) return;
    const auto known = std::ranges::find(kSizes, size);
    DisplayType = known == std::end(kSizes) ? eDisplayType::Own : eDisplayType(known - kSizes);
    if (DisplayType == eDisplayType::Own) ownSize = size;
}
std::pair<int, int> DisplayData::SizeOf(eDisplayType type) const {
    return type == eDisplayType::Own ? ownSize : kSizes[int(type)];
}
void DisplayData::GetCurSize(int& width, int& height) const { std::tie(width, height) = SizeOf(DisplayType); }
